#pragma once

#include <string>
#include <vector>

#include "battle/core/actor.h"
#include "battle/hud/actor_status_view.h"

/// A portrait in the row of those who act next. It stays with its actor, so that it can glide from place to place.
struct QueueIcon {
  i64 ActorId{};
  std::string Picture;
  bool IsEnemy = false;
  ByName<ActorFrames> Frame;
  int Place = -1;  // 0 acts now; below that it waits unseen for its next turn
  FIELDS(ActorId, Picture, IsEnemy, Frame, Place)
};

/// The one who acts comes first. Somebody can be in it more than once.
std::vector<QueueIcon> UpdateQueue(const std::vector<QueueIcon>& before, const Actors& actors);
/// The first goes to the end.
std::vector<QueueIcon> Advance(std::vector<QueueIcon> icons);
