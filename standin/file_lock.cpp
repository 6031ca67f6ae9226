/*
 * Keeps a file open as long as the object lives and uses flock on it as a lock between processes.
 * The file also carries a note of two lines, a text and the writer's process id, from which Owner
 * answers before it asks the system. Write does not check who holds the lock; that is up to the
 * caller.
 */
#include "standin/file_lock.h"

#include <array>
#include <cstdio>
#include <fstream>
#include <sstream>

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/sysmacros.h>
#include <unistd.h>

#include "base/error.h"

namespace standin {

FileLock::FileLock(const std::string& path) : path(path) {
  std::filesystem::create_directories(std::filesystem::absolute(path).parent_path());
  // O_CLOEXEC keeps programs started from here from inheriting the file, and with it the lock.
  file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
  if (file < 0) throw Error(Error::Kinds::InvalidOperation, path + " can't be written");
}

FileLock::~FileLock() { close(file); }

// LOCK_NB makes it return at once instead of waiting.
bool FileLock::Take() { return flock(file, LOCK_EX | LOCK_NB) == 0; }

/// The system lists locks like this: "1: FLOCK  ADVISORY  WRITE 2310 fe:00:10956372 0 EOF". That is for owners who have
/// not written who they are, since some file systems have other numbers in this list than in their files.
int FileLock::Owner() const {
  if (auto writer = Read().writer) return writer;
  struct stat own{};
  fstat(file, &own);
  auto place = fmt::format("{:02x}:{:02x}:{}", major(own.st_dev), minor(own.st_dev), own.st_ino);
  std::ifstream locks("/proc/locks");
  for (std::string line; std::getline(locks, line);) {
    int owner = 0;
    std::array<char, 100> where{};
    // 99 characters leave room for the closing zero in `where`.
    bool isOne = std::sscanf(line.c_str(), "%*d: FLOCK ADVISORY WRITE %d %99s", &owner, where.data()) == 2;
    if (isOne && where.data() == place) return owner;
  }
  return 0;
}

FileLock::Note FileLock::Read() const {
  std::array<char, 1000> bytes;
  auto size = pread(file, bytes.data(), bytes.size(), 0);
  // A failed read gives -1, which counts as empty: no text, and writer 0.
  std::istringstream lines({bytes.data(), static_cast<std::size_t>(std::max<ssize_t>(size, 0))});
  Note note;
  std::getline(lines, note.text);
  lines >> note.writer;
  return note;
}

std::filesystem::file_time_type FileLock::Written() const { return std::filesystem::last_write_time(path); }

void FileLock::Write(const std::string& line) {
  auto text = fmt::format("{}\n{}\n", line, getpid());
  bool isWritten = ftruncate(file, 0) == 0 && pwrite(file, text.data(), text.size(), 0) == std::ssize(text);
  if (!isWritten) throw Error(Error::Kinds::InvalidOperation, "the lock can't be written");
}

}  // namespace standin
