#pragma once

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
  /// What its owner has written for the others.
  std::string Text() const;
  void Write(const std::string& text);

 private:
  int file;
};

}  // namespace standin
