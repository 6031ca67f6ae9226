#pragma once

#include "api/connection/api_client.h"
#include "api/endpoints/debug.h"
#include "tests/walk/walk.h"

/// Walks along the maps of quests and stories.
struct RoadWalk : Walk {
  /// Everything up to this place of a map is behind the player.
  void SetProgress(i64 location, i32 sequence) {
    Ask(PostApiDebugModifyLocation, opt<i64>(location), opt<i32>(sequence));
  }
  void TapThroughStory() {
    Await("advance");
    for (int i = 0; i < 4000 && IsSeen("advance"); ++i) {
      (void)Hand::Tap(IsSeen("choice0") ? "choice0" : "advance");
      engine.Pass(0.05);
    }
  }
};
