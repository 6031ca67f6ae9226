#pragma once

#include <set>

#include "api/records/record.h"

/// Features that begin with a story tell it at most once in a run of the game, also when the server hasn't noted that it
/// has been read.
class ToldIntroductions {
 public:
  /// True the first time.
  bool Begin(i64 episodeMasterId) { return told.insert(episodeMasterId).second; }
  /// Another player may follow.
  void ForgetPlayer() { told.clear(); }

 private:
  std::set<i64> told;
};
