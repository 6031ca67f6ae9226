#pragma once

#include <functional>
#include <string>

#include "base/task.h"

/// The files behind the keys by which the game asks for pictures, figures and effects.
namespace AssetFiles {

/// Gives the contents, or nothing when there is no such file. Other failures are thrown, with their reason. Until it is
/// set, keys are files below the folder that the environment variable GAME_PICTURES names.
using Source = std::function<Task<std::string>(std::string key)>;
void SetSource(Source source);
/// Whoever asked for a file has left, will need it, or waits for it now.
enum class Need { Left, Soon, Now };
/// What is needed later may come after other files.
Task<std::string> Read(std::string key, std::function<Need()> need = {});
/// By whoever reads it.
Need NeedOf(const std::string& key);
/// Somebody waits for a picture that no item shows yet.
class Awaited {
 public:
  explicit Awaited(std::string key);
  Awaited(const Awaited&) = delete;
  ~Awaited();

 private:
  std::string key;
};

/// Whether it failed the last time, and not because there is no such file.
bool WasLost(const std::string& key);
/// For whoever had to do without a file that was lost on its way: asks again, from time to time and while somebody can
/// see it, until the file is there.
Task<> AskAgain(std::string key, std::function<bool()> isSeen, std::function<Task<>()> ask);

}  // namespace AssetFiles
