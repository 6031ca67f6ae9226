#include "game_ui/school_tactical_exercise/exercise.h"

#include "api/records/exchange.h"
#include "api/records/quest.h"
#include "api/records/ranking.h"
#include "api/records/tactic.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"

namespace {

using enum ExerciseDifficulties;

/// In the order of `ExerciseDifficulties`, with what notes that a boss has reached them.
constexpr struct {
  const char* Name;
  TacticDrawFlags Reached;
} Difficulties[] = {
    {"", TacticDrawFlags::None},
    {"ノーマル", TacticDrawFlags::None},
    {"ハード", TacticDrawFlags::EnemyLevelUpFirst},
    {"エキスパート", TacticDrawFlags::EnemyLevelUpSecond},
    {"レジェンド", TacticDrawFlags::EnemyLevelUpThird},
    {"エンドレス", TacticDrawFlags::EnemyLevelUpFourth},
};

}  // namespace

TacticalExercise CurrentExercise(const IMemoryDB& db) {
  TacticalExercise now{.Tactic = db.Tactics.First()};
  auto& tactic = *now.Tactic;
  auto due = db.TacticCycleQuestsMaster.First([&](auto& row) {
    return row.GroupNumber == tactic.TryCycleQuestGroupNumber && row.Order == tactic.TryCycleQuestOrder;
  });
  if (!now.Tactic || !due || due->Order < 1 || due->Order > int(Endless)) return now;
  now.QuestMasterId = due->QuestMasterId;
  now.Difficulty = ExerciseDifficulties(due->Order);
  now.Node = db.LocationNodesMaster.Naming(due->QuestMasterId).First();
  now.Best = db.TacticStageResults.First([&](auto& result) { return result.QuestMasterId == now.QuestMasterId; });
  now.Boss = LeaderOf(*due->QuestMasterId->EnemyPartyMasterId);
  now.Shown =
      db.TacticCycleQuests.First([&](auto& group) { return group.GroupNumber == tactic.TryCycleQuestGroupNumber; })
          ->TacticDrawFlag;
  if (auto& story = tactic.TacticMasterId->IntroductionEpisodeMasterId) now.Introduction = i64(*story);
  return now;
}

std::string PlaceText(const RawRanking& ranking) {
  if (ranking.Rank) return ToUiString(*ranking.Rank) + "位";
  return ranking.Percent ? fmt::format("TOP{}%", static_cast<int>(*ranking.Percent)) : "";
}

std::optional<BossLevelUp> UntoldLevelUp(ExerciseDifficulties difficulty, TacticDrawFlags shown) {
  auto& now = Difficulties[int(difficulty)];
  if (now.Reached == TacticDrawFlags::None || Has(shown, now.Reached)) return {};
  return BossLevelUp{Difficulties[int(difficulty) - 1].Name, now.Name, now.Reached};
}

std::string NameOf(ExerciseDifficulties difficulty) { return Difficulties[int(difficulty)].Name; }

i64 ExerciseCurrency(const IMemoryDB& db) {
  auto exchange = db.ExchangesMaster.First([](auto& exchange) { return exchange.Type == ExchangeTypes::Tactical; });
  auto line = db.ExchangeThingsMaster.Naming(exchange).First();
  return exchange && line->RequiredItemMasterId ? i64(*line->RequiredItemMasterId) : 0;
}
