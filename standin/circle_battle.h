#pragma once

#include "standin/contest.h"
#include "standin/routes.h"

struct EventMaster;
struct QuestMaster;

namespace standin {

/// The battle of all circles, while it lasts. Nobody leaves a circle then.
one<EventMaster> RunningCircleBattle(const Call& call);

/// A contest against a boss whom all members of a circle fight together.
void KeepCircleResult(Call& call, const QuestMaster& quest, const contest::Outcome& outcome);

}  // namespace standin
