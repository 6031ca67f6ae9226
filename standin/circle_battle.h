#pragma once

#include <optional>
#include <string>

#include "standin/contest.h"
#include "standin/routes.h"

struct QuestMaster;

namespace standin {

/// Whether all circles fight. Nobody leaves a circle then.
bool IsCircleBattle(const Call& call);

/// Refuses opponents whom the circle has beaten already. All other quests pass.
void CheckCircleQuest(Call& call, const QuestMaster& quest);
/// What others have left of the boss whom all members of a circle fight together, as a share of 1.
double BossHpIn(Call& call, const QuestMaster& quest);
void KeepCircleResult(Call& call, const QuestMaster& quest, const contest::Outcome& outcome);

/// Sends the player what is left to them of battles that are over: others may have won after their last visit.
void PayCircleBattles(Call& call);

/// Brings all circles into a phase of the season: "firstHalf", "waiting", "secondHalf" or "ended". Tells when that is;
/// none for another word.
opt<Instant> EnterCircleBattle(Call call, const std::string& phase);

}  // namespace standin
