#pragma once

#include <set>

#include "base/same.h"
#include "game_ui/services/episode_service.h"

/// Features that begin with a story tell it at most once in a run of the game, also when the server hasn't noted that it
/// has been read.
class ToldIntroductions : public Kept {
 public:
  bool IsTold(i64 episodeMasterId) const { return told.contains(episodeMasterId); }
  /// Answers whether the player has got there.
  Task<bool> Tell(i64 episodeMasterId) {
    bool begins = co_await episodes.MoveToScenario(episodeMasterId, true);
    if (begins) told.insert(episodeMasterId);
    co_return begins;
  }

 private:
  IEpisodeService& episodes = Given();
  std::set<i64> told;
  CompositeDisposable forgetting = SameGame::WhenOver([this] { told.clear(); });
};
