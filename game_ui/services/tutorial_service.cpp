#include "game_ui/services/tutorial_service.h"

#include <algorithm>
#include <chrono>
#include <utility>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/home.h"
#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/mining.h"
#include "api/records/mission.h"
#include "api/records/player.h"
#include "api/records/quest.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/character_limit_break_service.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/mission_service.h"

namespace {

/// Stages as the server stores them: stage s is bit (s - 1) % 32 of word (s - 1) / 32. Missing words are empty.
class StageSet {
 public:
  explicit StageSet(std::vector<i32> words) : words(std::move(words)) {}

  bool Has(TutorialStageTypes stage) const {
    constexpr int FirstStage = 1, BitsInInt = 32;
    auto place = std::size_t(int(stage) - FirstStage);
    return Word(place / BitsInInt) >> place % BitsInInt & 1;
  }
  bool HasAll(const StageSet& others) const {
    for (std::size_t i = 0; i < others.words.size(); ++i) {
      if (others.Word(i) & ~Word(i)) return false;
    }
    return true;
  }

 private:
  std::uint32_t Word(std::size_t place) const {
    return place < words.size() ? static_cast<std::uint32_t>(words[place]) : 0;
  }
  std::vector<i32> words;
};

StageSet ClearedStages(const IMemoryDB& db) { return StageSet(db.Tutorials.First()->ClearedStages); }

/// Whether the first step of any character could be paid, also where it has been made already.
bool CanMakeFirstLimitBreak(const IMemoryDB& db) {
  return bool(db.Characters.First([&](auto character) {
    character.CharacterRarity = character.CharacterMasterId->DefaultRarity;
    return CanLimitBreak(db, character);
  }));
}

/// How long the mine works before the player is sent there.
constexpr std::chrono::minutes MiningTime(60);

}  // namespace

RequiredTutorial TutorialService::TryGetRequiredTutorial(std::string_view performAt) const {
  auto point = db.TutorialsMaster.GetByPerformAt(performAt);
  auto cleared = ClearedStages(db);
  RequiredTutorial found;
  if (cleared.HasAll(StageSet(point.Stages))) return found;
  for (auto& candidate : point.Candidates) {
    if (!cleared.HasAll(StageSet(candidate.Conditions))) continue;
    found = TryGetRequiredTutorial(candidate.Tutorial->StageType);
    if (found.IsRequired) break;
  }
  return found;
}

RequiredTutorial TutorialService::TryGetRequiredTutorial(TutorialStageTypes stage) const {
  if (ClearedStages(db).Has(stage)) return {};
  auto master = TryGetTutorialMaster(stage);
  return {.IsRequired = master && CanBegin(*master), .Master = master};
}

/// Whether the player stands where this stage plays.
bool TutorialService::CanBegin(const TutorialMaster& tutorial) const {
  using enum TutorialStageTypes;
  switch (tutorial.StageType) {
    case Episode0_1:
    case Episode0_2:
    case Episode0_3:
    case Episode0_4:
    case Episode0_5:
    case Episode0_6:
    case Episode1_1: return locations.CanAceessEpisode(*tutorial.EpisodeMasterId).CanAccess;
    case Gacha: return ClearedStages(db).Has(Episode0_5);
    case CharacterLimitBreak: return CanMakeFirstLimitBreak(db);
    case BattleExSkill:
    case BattlePositionChange:
    case BattlePassiveSkill:
    case Battle1_1:
    case Battle1_2:
    case Battle1_3:
    case Battle1_4:
    case Battle1_5:
    case BattleBoss:
    case BattleBossVictory: return locations.CanAccessQuest(*tutorial.QuestMasterId);
    default: return true;
  }
}

bool TutorialService::HasCleared(TutorialStageTypes stage) const {
  return ClearedStages(db).Has(stage) || !TryGetTutorialMaster(stage);
}

std::vector<TutorialStageTypes> TutorialService::GetClearedStages() const {
  std::vector<TutorialStageTypes> stages;
  auto cleared = ClearedStages(db);
  for (int stage = int(TutorialStageTypes::Birthday); stage <= int(TutorialStageTypes::OverLimit); ++stage) {
    if (cleared.Has(TutorialStageTypes(stage))) stages.push_back(TutorialStageTypes(stage));
  }
  return stages;
}

one<TutorialMaster> TutorialService::TryGetTutorialMaster(TutorialStageTypes stage) const {
  return db.TutorialsMaster.GetByStageType[stage];
}

bool TutorialService::HasCompleted() const {
  return db.Users.First()->IsTutorialCompleted || HasCleared(TutorialStageTypes::AffectionTalk);
}

bool TutorialService::CanSkipEpisodeConfirm(i64 episodeMasterId) const {
  return std::ranges::count(db.TutorialsMaster.EpisodeMasterIds(), episodeMasterId) > 0;
}

/// The arrows lead from the end of the main tutorial to that of the second chapter.
bool TutorialService::IsFreeNavigationTime() const {
  if (!HasCompleted()) return false;
  auto last = db.LocationNodesMaster.GetByChapterMasterId[db.ChaptersMaster.SecondMainChapterMasterId()].Last();
  if (!last) TellMissing("map node in the second main chapter");
  auto progress = db.Locations.Naming(last->LocationMasterId).First();
  return last && (!progress || progress->ClearedSequence < last->Sequence);
}

bool TutorialService::NeedsShowFreeNavigation(TutorialFreeNavigationTypes type) const {
  if (!IsFreeNavigationTime()) return false;
  auto now = time.Now();
  auto mining = db.MiningMinutes.First();
  switch (type) {
    case TutorialFreeNavigationTypes::Mining: return mining && mining->StartedAt < now - MiningTime;
    case TutorialFreeNavigationTypes::Mission: return missions.ExistsUnreceivedMission(CommonMissions);
    case TutorialFreeNavigationTypes::Present: return HasWaitingPresent(db, now);
    case TutorialFreeNavigationTypes::SevenDays: {
      auto groups = missions.GetProcessingGradualMissionGroups();
      auto oldest = std::ranges::min_element(groups, {}, [](auto& group) { return group->Id; });
      return oldest != groups.end() && badges.HasGradualMissionBadge(*oldest);
    }
    case TutorialFreeNavigationTypes::Quest: return !mining || mining->StartedAt > now - MiningTime;
  }
  throw Error(Error::Kinds::Argument, fmt::format("unexpected type {}", int(type)));
}

Task<> PostTutorialProgress(IApiClient& api, one<TutorialMaster> tutorial) {
  (void)co_await api(PostApiTutorialProgress, tutorial ? opt<i64>(tutorial->Id) : std::nullopt);
}
