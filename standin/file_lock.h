#pragma once

#include <filesystem>
#include <string>

namespace standin {

/// A file by which programs agree on who has something. Whoever ends, however suddenly, lets go of it.
class FileLock {
 public:
  explicit FileLock(const std::string& path);
  FileLock(const FileLock&) = delete;
  ~FileLock();

  /// False while anybody else has it, alone or together with others.
  bool Take();
  /// The process that has it for itself; 0 where the system doesn't tell.
  int Owner() const;
  /// What its owner has written for the others, and when.
  std::string Text() const;
  std::filesystem::file_time_type Written() const;
  void Write(const std::string& text);

 private:
  std::string path;
  int file;
};

}  // namespace standin
