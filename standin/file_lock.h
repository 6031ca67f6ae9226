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
  /// The process that has it for itself; 0 where nobody tells.
  int Owner() const;
  /// What its owner has written for the others, and when.
  std::string Text() const { return Read().text; }
  std::filesystem::file_time_type Written() const;
  /// One line. Who has written it stands in the next one.
  void Write(const std::string& line);

 private:
  struct Note {
    std::string text;
    int writer{};
  };
  Note Read() const;

  std::string path;
  int file;
};

}  // namespace standin
