#include "game_ui/maze_entrance/maze_entrance.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/maze.h"
#include "api/records/party.h"
#include "api/records/player.h"
#include "api/records/ranking.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "game_ui/flows/closed_features.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/maze_status/recommended_students.h"
#include "game_ui/maze_tune_up/maze_tune_up.h"
#include "game_ui/quest_preparation/quest_preparation.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/reward/reward.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/maze_progress.h"
#include "game_ui/services/maze_state_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/tutorial_guide/guide.h"

namespace {

std::string PlaceText(const MyInformation& place) {
  if (place.RankNumber) return fmt::format("{}位", *place.RankNumber);
  if (place.RankRange) return fmt::format("上位{}％", static_cast<int>(*place.RankRange));
  return "圏外";
}

}  // namespace

i32 LowestEquipmentLevel(const IMemoryDB& db) {
  opt<i32> lowest;
  for (auto piece : db.TypeEquipments) lowest = std::min(lowest.value_or(piece->Level), piece->Level);
  return lowest.value_or(0);
}

HeaderArgs MazeEntrance::Header(GuideUiViewModel ui) {
  using enum HeaderFlags;
  return {.EnableFlags = Title | Money | Gem | Menu | Footer,
          .TitleText = "メイズ探索",
          .Guide = HeaderTitleGuide{.PerformAt = GuidePerformanceAt::Maze, .UiModel = std::move(ui)},
          .AtPresent = FooterButtonFlags::Quest,
          .EnabelButtonAtPresent = true,
          .GameGuideType = GameGuideTypes::MazeExploration};
}

void MazeEntrance::Show(const NoActiveMazePhaseData& phase) {
  auto progress = MazeProgressOf(db, maze.MazeMasterId());
  auto rank = ToUiString(db.Users.First()->PlayerRank);
  MazeEntranceView view{.RankingText = View->RankingText, .PlayerRank = rank};

  // What the deepest area that is cleared pays, and the next one that pays something else.
  i64 reward = progress.Cleared ? i64(progress.Cleared->RewardPackageId) : 0;
  if (reward) view.Rewards = RewardsOf(reward);
  auto better = progress.Levels.First([&](auto& level) {
    return (!progress.Cleared || level.LevelNumber > progress.Cleared->LevelNumber) && level.RewardPackageId != reward;
  });
  if (better) view.NextRewards = RewardsOf(better->RewardPackageId);
  view.NextRewardText = better ? fmt::format("<size=36>{}</size>\n<size=28>エリア突破</size>", better->LevelNumber)
                               : "<size=28>coming soon...</size>";
  View = std::move(view);

  auto replayed = maze.LastReplayedLevelNumber();
  auto first = replayed && progress.At(*replayed) ? progress.At(*replayed) : progress.Reachable();
  Select(first ? first->LevelNumber : 0);
  ranking.Run([this] { return ShowRanking(); }).Forget();

  if (!phase.DailyRewards.empty()) dailyRewards.push_back(phase.DailyRewards);
  for (auto& achieved : phase.UnlockedAchievements) {
    auto stage = db.MazeMissionStagesMaster.First([&](auto& stage) {
      return stage.MazeMissionMasterId == achieved->MazeMissionMasterId && stage.Order == achieved->StageOrder;
    });
    if (stage) achievements.push_back({stage->Name, stage->Description});
  }
  isFirstVisit = phase.IsFirstVisit;
}

Task<> MazeEntrance::ShowRanking() {
  auto rankings = co_await api(GetApiRankings);
  std::string text = "圏外";
  if (rankings) {
    auto own = std::ranges::find(*rankings, RankingGroupCategories::Maze,
                                 [](auto& ranking) { return ranking->RankingCategory; });
    if (own != rankings->end()) {
      text = PlaceText(*(*own)->MyRecord);
      rankingMasterId = (*own)->RankingMasterId;
    }
  }
  View.Update([&](auto& view) { view.RankingText = text; });
}

Task<bool> MazeEntrance::TellNews(GuideUiViewModel ui) {
  auto quiet = std::optional(notifications.Pause());  // while the guide speaks
  for (auto& things : std::exchange(dailyRewards, {})) {
    RewardModalWindowArgs reward{.MazeReceivedThings = things, .From = JumpTypes::Maze};
    notifications.Tell([reward](IGameNavigator& from) { return OpenRewardModalWindow(from, reward); }).Forget();
  }
  if (MazeAchievementUnlockedArgs achieved{.Cards = std::exchange(achievements, {})}; !achieved.Cards.empty())
    notifications.Tell([achieved](this auto, IGameNavigator& from) -> Task<> { co_await Open(from, achieved); })
        .Forget();
  auto introduction = db.MazesMaster[maze.MazeMasterId()]->IntroductionEpisodeMasterId;
  if (isFirstVisit && !episodes.IsReadEpisode(introduction)) {
    isFirstVisit = false;  // whoever turns back from the story is not led there again at once
    if (co_await episodes.MoveToScenario(introduction, true)) co_return false;
  }
  co_await guide.PerformIfRequired(GuidePerformanceAt::Maze, std::move(ui), {}, true);
  quiet.reset();
  co_await notifications.AllTold();
  co_return true;
}

std::vector<IconArgs> MazeEntrance::RewardsOf(i64 package) const {
  std::vector<IconArgs> rewards;
  for (auto& reward : db.RewardsMaster.GetByRewardPackageMasterId[package]) rewards.push_back(icons.From(*reward).Args);
  return rewards;
}

// ---- The area

void MazeEntrance::Select(i32 level) {
  auto progress = MazeProgressOf(db, maze.MazeMasterId());
  auto area = progress.At(level);
  if (!area) return;
  View.Update([&](auto& view) {
    view.Level = level;
    view.CanAccessPrevious = bool(progress.At(level - 1));
    view.CanAccessNext = progress.CanBeginAt(level + 1);
    view.CanLevelUpEquipment = LowestEquipmentLevel(db) < area->EquipmentMaxLevel;
  });
}

Task<> MazeEntrance::OpenAreaSelection() {
  auto chosen =
      co_await Open(navigator, MazeAreaSelectionArgs{.MazeMasterId = maze.MazeMasterId(), .Level = View->Level});
  if (chosen) Select(*chosen);
}

// ---- Where it leads

Task<> MazeEntrance::OpenDetail(const std::vector<IconArgs>& icons, std::size_t place) {
  if (place < icons.size()) co_await details.OpenDetailWindow(icons[place], {.JumpFrom = JumpTypes::Maze});
}
Task<> MazeEntrance::OpenReward(std::size_t place) { return OpenDetail(View->Rewards, place); }
Task<> MazeEntrance::OpenNextReward(std::size_t place) { return OpenDetail(View->NextRewards, place); }

Task<> MazeEntrance::MoveToRanking() {
  return MoveTo(navigator, RankingDetailsArgs{RankingGroupCategories::Maze, rankingMasterId});
}
Task<> MazeEntrance::MoveToTuneUp() { return MoveTo(navigator, MazeTuneUpArgs()); }
Task<> MazeEntrance::MoveToAchievement() { return MoveTo(navigator, MazeAchievementArgs()); }

Task<> MazeEntrance::Begin() {
  constexpr auto Scope = IFunctionBlocker::FeatureMaintenanceScopes::Maze;
  if (!co_await IsQuestStillOpen(navigator, functions, Scope)) co_return;
  auto id = maze.MazeMasterId();
  auto rank = db.Users.First()->PlayerRank;
  QuestPreparationArgs search{
      .PartyId = db.Parties.First([](auto& party) { return party.Type == PartyTypes::Maze; })->Id,
      .BackgroundAssetKey = AcquireAdventureBackgroundAssetKey(db.MazesMaster[id]->BackgroundAssetId),
      .BgmType = BgmTypes::BravePreBattle2,
      .QuestName = fmt::format("エリア{}", View->Level),
      .HasClearParties = false,
      .HasRewards = false,
      .BonusCharacters = RecommendedStudents(db, id, time.Now()),
      .Maze =
          QuestPreparationArgs::MazeStart{.MazeMasterId = id, .LevelNumber = View->Level, .MaxCharacterLevel = rank}};
  search.RankingRecord =
      QuestPreparationArgs::Ranking{.RankingText = View->RankingText,
                                    .RecordTitle = "上限レベル",
                                    .RecordValue = ToUiString(rank),
                                    .Page = RankingDetailsArgs::Page,
                                    .Args = std::make_shared<RankingDetailsArgs>(RankingGroupCategories::Maze)};
  co_await MoveTo(navigator, std::move(search));
}
