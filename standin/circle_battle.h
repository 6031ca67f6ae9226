#pragma once

#include "standin/contest.h"
#include "standin/routes.h"

struct QuestMaster;

namespace standin {

/// A contest against a boss whom all members of a circle fight together.
void KeepCircleResult(Call& call, const QuestMaster& quest, const contest::Outcome& outcome);

}  // namespace standin
