#include "standin/file_lock.h"

#include <array>
#include <filesystem>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "base/error.h"

namespace standin {

FileLock::FileLock(const std::string& path) {
  std::filesystem::create_directories(std::filesystem::absolute(path).parent_path());
  file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
  if (file < 0) throw Error(Error::Kinds::InvalidOperation, path + " can't be written");
}

FileLock::~FileLock() { close(file); }

bool FileLock::Take() { return flock(file, LOCK_EX | LOCK_NB) == 0; }

std::string FileLock::Text() const {
  std::array<char, 1000> text;
  auto size = pread(file, text.data(), text.size(), 0);
  return {text.data(), static_cast<std::size_t>(std::max<ssize_t>(size, 0))};
}

void FileLock::Write(const std::string& text) {
  bool isWritten = ftruncate(file, 0) == 0 && pwrite(file, text.data(), text.size(), 0) == std::ssize(text);
  if (!isWritten) throw Error(Error::Kinds::InvalidOperation, "the lock can't be written");
}

}  // namespace standin
