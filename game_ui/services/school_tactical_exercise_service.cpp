/*
 * Works out from the rows of the store whether the exercise is open, which rewards a fight has
 * earned, how many tries are left and how damage is written. Nothing is remembered between calls,
 * so each answer follows the store as it is then. Both counts of tries start from TodaysLocation,
 * which goes from the player's tactic to the quest, its node and its map.
 */
#include "game_ui/services/school_tactical_exercise_service.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>

#include "api/records/item.h"
#include "api/records/quest.h"
#include "api/records/tactic.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"

namespace {

/// The map of the boss that the player fights now.
one<LocationMaster> TodaysLocation(const IMemoryDB& db) {
  auto tactic = db.Tactics.First();
  auto quest = db.TacticCycleQuestsMaster.First([&](auto& row) {
    return row.GroupNumber == tactic->TryCycleQuestGroupNumber && row.Order == tactic->TryCycleQuestOrder;
  });
  if (!tactic || !quest) return {};
  auto node = db.LocationNodesMaster.Naming(quest->QuestMasterId).First();
  return node ? node->LocationMasterId.Find() : one<LocationMaster>();
}

/// "1,234.5%": at most two digits behind the point.
std::string ToPercentText(f32 share) {
  // Rounded before it is split, so that a carry reaches the whole part: a share of 0.99999 gives
  // 10000 hundredths and thus 100%.
  auto hundredths = std::llround(double(share * 100) * 100);
  auto text = ToUiString(hundredths / 100, true);
  // A rest of 5 becomes ".05", 50 becomes ".5", and 0 adds nothing.
  if (auto rest = hundredths % 100) text += rest % 10 ? fmt::format(".{:02}", rest) : fmt::format(".{}", rest / 10);
  return text + "%";
}

}  // namespace

bool IsExerciseOpen(const IMemoryDB& db, Instant now) {
  return bool(
      db.TacticsMaster.First([now](auto& tactic) { return tactic.StartDate <= now && now < tactic.LastReceiveDate; }));
}

std::vector<ExerciseReward> SchoolTacticalExerciseService::GenerateSchoolTacticalExerciseRewardArgs(
    i64 questMasterId) const {
  auto best = db.TacticStageResults.First([&](auto& result) { return result.QuestMasterId == questMasterId; });
  std::vector<ExerciseReward> rewards;
  for (auto& row : db.TacticStageRewardsMaster.GetByQuestMasterId[questMasterId]) {
    // One of the two thresholds is enough. A row that has neither is never reached.
    bool isReached = (row->MinDamage && best->Damage >= *row->MinDamage) ||
                     (row->MinDamagePercent && best->DamagePercent >= *row->MinDamagePercent);
    // The comparison above uses shares, while the reward carries percent: 0.25 becomes 25. At
    // least 1 damage is asked for as well, or a threshold of 0 would be earned without a hit.
    rewards.push_back({
        .MinDamagePercent = row->MinDamagePercent ? opt<f32>(*row->MinDamagePercent * 100) : opt<f32>(),
        .MinDamage = row->MinDamage,
        .Reward = db.RewardsMaster.GetByRewardPackageMasterId[row->RewardPackageMasterId].First(),
        .IsEarned = best->Damage >= 1 && isReached,
    });
  }
  return rewards;
}

i32 SchoolTacticalExerciseService::GetAvailableTryCount() const {
  auto location = TodaysLocation(db);
  if (!location) return 0;
  // Tries allowed less tries used, 3 - 1 = 2, and never below 0 should more have been used than
  // are allowed.
  return std::max(*location->DailyTryCount - db.Locations.Naming(location).First()->DailyTryCount, 0);
}

opt<i32> SchoolTacticalExerciseService::GetMaxTryCount() const { return TodaysLocation(db)->DailyTryCount; }

std::string SchoolTacticalExerciseService::GetDamageRewardText(ExerciseDifficulties difficulty,
                                                               const one<TacticStageResult>& result) const {
  if (!result) return "--";
  return difficulty == ExerciseDifficulties::Endless ? ToUiString(result->Damage)
                                                     : ToPercentText(result->DamagePercent);
}

bool SchoolTacticalExerciseService::IsMaxDifficulty(i64 questMasterId) const {
  auto& quests = db.TacticCycleQuestsMaster;
  auto quest = quests.First([&](auto& row) { return row.QuestMasterId == questMasterId; });
  // The hardest is the one with no higher Order in its own group: of 1, 2 and 3 only 3. An unknown
  // quest yields false.
  return quest && !quests.First([&](auto& other) {
    return other.GroupNumber == quest->GroupNumber && other.Order > quest->Order;
  });
}
