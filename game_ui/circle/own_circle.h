#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/signal.h"
#include "base/turns.h"
#include "game_ui/circle/circle_rules.h"

class IAdjustedTime;
class IApiClient;
class IBadgeService;
class IMemoryDB;
class IRewardService;
class IThrottledApiService;
class IToastComponent;
class RecordWrites;

/// How the circle stands in the battle that all circles fight now.
struct CircleBattleSummary {
  std::string Period, CurrentRanking, ProgressLabel, Progress;
  bool IsReceivableReward = false;
  FIELDS(Period, CurrentRanking, ProgressLabel, Progress, IsReceivableReward)
};

struct OwnCircleView {
  /// A student whom the player lends to the others, or the place for one.
  struct Support {
    std::string Name;    // of the place, while it is empty
    std::string Figure;  // who stands there
    IconArgs Icon;
    FIELDS(Name, Figure, Icon)
  };
  CirclePanel Circle;
  PlayerText CircleMessage;
  std::string TypedMessage;
  bool IsLeader = false, Invited = false;
  i32 RankPoint{}, RequiredPoint{};  // none at the highest rank
  double RankRatio{};
  i32 HelpPointsToReceive{};
  bool CanReceiveMissionRewards = false;
  std::vector<Support> Supports;
  std::optional<CircleBattleSummary> Battle;
  FIELDS(Circle, CircleMessage, TypedMessage, IsLeader, Invited, RankPoint, RequiredPoint, RankRatio,
         HelpPointsToReceive, CanReceiveMissionRewards, Supports, Battle)
};

/// The circle that the player belongs to. Its leader can write its texts anew.
class OwnCircle {
 public:
  Property<OwnCircleView> View;
  /// Called after something by which the player may have left the circle.
  std::function<Task<>()> Changed;
  /// The window that explains the lent students has been read.
  Signal<> Informed;

  /// False when the server did not tell.
  Task<bool> Load();

  Task<> EditName(std::string text);
  Task<> EditMessage(std::string text);
  Task<> OpenInformation();
  Task<> ChooseEmblem();

  Task<> ChooseSupport(std::size_t place);
  Task<> OpenSupportInformation();
  Task<> ReceiveHelpPoints();
  Task<> OpenInvitations();

  Task<> MoveToManagement();
  Task<> MoveToMembers();
  Task<> MoveToMission();
  Task<> MoveToExchange();
  Task<> MoveToRanking();
  Task<> MoveToBattle();
  ACTIONS(OpenInformation, ChooseEmblem, ChooseSupport, OpenSupportInformation, ReceiveHelpPoints, OpenInvitations,
          MoveToManagement, MoveToMembers, MoveToMission, MoveToExchange, MoveToRanking, MoveToBattle)
  WRITES(EditName, EditMessage)

 private:
  /// Whether it was refused, and can be written on.
  Task<bool> Save(std::function<void(CirclePayload&)> change);
  Task<bool> Reload();
  Task<bool> IsStillMember();
  Task<std::optional<CircleBattleSummary>> LoadBattle();

  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IBadgeService& badges = Given();
  IGameNavigator& navigator = Given();
  IMemoryDB& db = Given();
  IRewardService& rewards = Given();
  IThrottledApiService& throttledApi = Given();
  IToastComponent& toast = Given();
  RecordWrites& writes = Given();

  CircleResult circle;  // as the server gave it
  Turns changes;        // each is made to the circle that the last one has brought back
};
