#pragma once

#include <string>

#include "standin/everyone.h"

namespace standin {

/// Keeps players and circles between runs of the server: a file for each player, and one for all circles.
class SavedGames {
 public:
  /// Without a folder nothing is kept.
  explicit SavedGames(std::string folder) : folder(std::move(folder)) {}
  void Load(Everyone& everyone, Instant now);
  /// What has changed since.
  void Save(Everyone& everyone);

 private:
  std::string folder, savedCircles;
};

}  // namespace standin
