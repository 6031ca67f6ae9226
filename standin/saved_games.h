#pragma once

#include <optional>
#include <string>

#include "standin/everyone.h"
#include "standin/sessions.h"
#include "standin/till.h"

namespace standin {

constexpr std::chrono::days SeasonLength{21};  // by then all is over that the world's calendar holds
struct Season {
  Instant begun;
  opt<Instant> lastBegun;  // the one before it
};

/// Keeps what must outlast a run of the server: a file for each player, one for all circles, one for who is signed in,
/// one for what was paid in the store and not credited yet, and the beginning of the season.
class SavedGames {
 public:
  /// Without a folder nothing is kept.
  explicit SavedGames(std::string folder) : folder(std::move(folder)) {}
  /// The season from which the world's calendar counts. It goes on while nobody plays, for three weeks; without a folder
  /// each run has its own.
  Season CurrentSeason(Instant now);
  /// Where clients found the server the last time. Their copies of what it sends are named after its address.
  int Port() const;
  void KeepPort(int port);
  /// Damaged files are set aside, and whoever they belong to begins anew.
  void Load(Everyone& everyone, Sessions& sessions, Till& till, Instant now);
  /// What has changed since. False where not all of it could be written; that is tried again the next time.
  bool Save(Everyone& everyone, const Sessions& signedIn, const Till& till);
  void Forget(const std::string& userCode);

 private:
  template <class T>
  bool SaveAll(const char* file, const T& things, std::optional<T>& written);

  std::string folder;
  // As they stand in their files. Nothing before the first time.
  std::optional<decltype(Everyone::Circles)> circles;
  std::optional<decltype(Sessions::All)> sessions;
  std::optional<decltype(Till::Open)> sales;
};

}  // namespace standin
