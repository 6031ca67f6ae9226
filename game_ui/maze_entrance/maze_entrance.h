#pragma once

#include <optional>
#include <string>
#include <vector>

#include "api/records/maze_run.h"
#include "base/signal.h"
#include "game_ui/header/header.h"
#include "game_ui/icons/icon_args.h"
#include "ui_framework/open.h"

class IAdjustedTime;
class IApiClient;
class IEpisodeService;
class IFunctionBlocker;
class IGameNotificationsMessageBroker;
class IGuideComponent;
class IIconArgsFromThing;
class IIconDetailNavigator;
class IMazeStateService;
class IMemoryDB;

/// The area in which a search begins. Closes with its number, or with none.
struct MazeAreaSelectionArgs {
  static constexpr auto Window = "GameUi/MazeAreaSelectionWindow";
  using Result = opt<i32>;
  i64 MazeMasterId{};
  i32 Level{};  // the one that is chosen already
  FIELDS(MazeMasterId, Level)
};
/// What can be achieved in the maze.
struct MazeAchievementArgs {
  static constexpr auto Page = "GameUi/MazeAchievement";
};
struct MazeAchievementUnlockedArgs {
  static constexpr auto Window = "GameUi/MazeAchievementUnlockedWindow";
  using Result = bool;
  struct Card {
    std::string Summary, Detail;
    FIELDS(Summary, Detail)
    bool operator==(const Card&) const = default;
  };
  std::vector<Card> Cards{};
};

/// The highest level up to which all equipment of the player has come.
i32 LowestEquipmentLevel(const IMemoryDB& db);

struct MazeEntranceView {
  i32 Level{};
  bool CanAccessNext{}, CanAccessPrevious{};
  bool CanLevelUpEquipment{};  // an area that pays off for it
  std::string RankingText, PlayerRank, NextRewardText;
  std::vector<IconArgs> Rewards, NextRewards;
  FIELDS(Level, CanAccessNext, CanAccessPrevious, CanLevelUpEquipment, RankingText, PlayerRank, NextRewardText, Rewards,
         NextRewards)
};

/// The place from which every search starts.
class MazeEntrance {
 public:
  void Show(const NoActiveMazePhaseData& phase);
  /// What has to be told on arrival, one thing after another: a story at the first visit, the guide, what was received
  /// and achieved. False when the player has been led elsewhere.
  Task<bool> TellNews(GuideUiViewModel ui);
  static HeaderArgs Header(GuideUiViewModel ui);

  void SelectPrevious() { Select(View->Level - 1); }
  void SelectNext() { Select(View->Level + 1); }
  Task<> OpenAreaSelection();
  Task<> OpenReward(std::size_t place);
  Task<> OpenNextReward(std::size_t place);
  Task<> MoveToRanking();
  Task<> MoveToTuneUp();
  Task<> MoveToAchievement();
  Task<> Begin();

  Property<MazeEntranceView> View;
  ACTIONS(SelectPrevious, SelectNext, OpenAreaSelection, OpenReward, OpenNextReward, MoveToRanking, MoveToTuneUp,
          MoveToAchievement, Begin)

 private:
  void Select(i32 level);
  Task<> ShowRanking();
  std::vector<IconArgs> RewardsOf(i64 package) const;
  Task<> OpenDetail(const std::vector<IconArgs>& icons, std::size_t place);

  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IEpisodeService& episodes = Given();
  IFunctionBlocker& functions = Given();
  IGameNavigator& navigator = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IGuideComponent& guide = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  IMazeStateService& maze = Given();

  // The server tells them once.
  std::vector<list<one<MazeReceivedThing>>> dailyRewards;
  std::vector<MazeAchievementUnlockedArgs::Card> achievements;
  bool isFirstVisit = false;
  opt<i64> rankingMasterId;
  Latest ranking;
};
