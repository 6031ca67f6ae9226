#pragma once

#include <functional>
#include <optional>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/same.h"
#include "base/task.h"

class IActuatorService;
class IAdjustedTime;
class IApiClient;
class ILocalSettingsManager;
class ILocationService;
class ILoginBonusService;
class IMemoryDB;
class ISchoolTacticalExerciseService;
class ISnsService;
class IThrottledApiService;
class IUnlockFunctionService;
struct Character;
struct GradualMissionGroup;

/// One that can still be received.
bool HasWaitingPresent(const IMemoryDB& db, Instant now);
/// One that costs nothing and can be taken.
bool HasFreeShopProduct(const IMemoryDB& db, const IAdjustedTime& time);

/// Where something waits for the player: the red dots of menus and buttons.
class IBadgeService {
 public:
  virtual ~IBadgeService() = default;

  // The smartphone.
  virtual bool CanLevelUpActuators() const = 0;
  virtual bool CanReceiveVipRankRewards() const = 0;
  virtual bool HasLoginBonus() const = 0;
  virtual bool HasTweetyBadge() const = 0;
  virtual bool HasTalkBadge() const = 0;
  /// Any of these, or an open survey.
  virtual Task<bool> HasSmartDeviceBadge() = 0;

  // Quests.
  virtual bool IsNewAddtionalMainQuests() const = 0;
  virtual bool CanReceiveMazeRewards() const = 0;
  virtual bool IsRemainingTacticChallengeCount() const = 0;
  virtual bool HasVolunteerBadge() const = 0;

  // Characters and their stories.
  virtual bool HasSpotBadge() const = 0;
  virtual bool HasCharacterLimitBreakBadge() const = 0;
  virtual bool CanCharacterLimitBreakBadge(const Character& character) const = 0;
  virtual bool HasLevelLinqBadge() const = 0;
  virtual bool IsMaxAffectionLevel(const Character& character) const = 0;
  virtual bool HasAffectionLevelUpBadge(const Character& character) const = 0;
  virtual bool HasViewableUnreadCharacterEpisodes() const = 0;
  virtual bool HasViewableUnreadMemoryEpisodes() const = 0;

  // Missions, items and what can be bought.
  virtual bool HasGradualMissionBadge(const one<GradualMissionGroup>& group) const = 0;
  virtual bool CanReceiveEventMissionRewards(i64 eventGroupMasterId) const = 0;
  virtual bool CanConsumeItem() const = 0;
  /// When the latest banner of this kind has opened, if that was after the player last looked.
  virtual opt<Instant> GetLatestGachaStartDate(GachaTypes type) const = 0;
  virtual bool HasShopBadge() const = 0;
  virtual bool HasShopBadgeFromShopProductCategories(ShopProductCategories category) const = 0;
  virtual bool IsShopNewLineup() const = 0;

  // Circles and rankings. The server's answers hold for five minutes, or until a screen replaces or clears them.
  virtual bool IsOpenCircleBattle() const = 0;
  virtual bool CanReceiveCircleMissionRewards() const = 0;
  virtual Task<bool> HasJoinedCircle() = 0;
  /// One that can be accepted. Who has a circle is only told once that there is a new one.
  virtual Task<bool> HasReceivedCircleInvitation() = 0;
  /// Keeps what is known. Without a value the next question goes to the server again.
  virtual void UpdateReceivedCircleInvitation(opt<bool> isReceivedInvitation) = 0;
  virtual Task<bool> CanReceiveRankingRewards() = 0;
  virtual void ClearRankingRewardsBadge() = 0;
  virtual Task<bool> CanReceiveCircleBattleRewards() = 0;
  virtual void ClearCircleBattleRewardsBadge() = 0;
};

/// What the server said, as long as it holds, or until a screen replaces or clears it. A failed call is no answer, so
/// that the server is asked again (`AskAgainAt`).
class RememberedAnswer {
 public:
  explicit RememberedAnswer(const IAdjustedTime& time) : time(time) {}
  void Set(opt<bool> next);
  /// `ask` yields none where the server gave no answer. One that is overtaken by a screen is not kept.
  Task<bool> Get(std::function<Task<opt<bool>>()> ask);

 private:
  Task<bool> Renew(std::function<Task<opt<bool>>()> ask);

  const IAdjustedTime& time;
  opt<bool> answer;
  Instant until;
  Instant::Duration pause{};  // after a failure
  int changes = 0;
};

class BadgeService : public Kept, public IBadgeService {
 public:
  using Exposes = Interfaces<IBadgeService>;

  bool CanLevelUpActuators() const override;
  bool CanReceiveVipRankRewards() const override;
  bool HasLoginBonus() const override;
  bool HasTweetyBadge() const override;
  bool HasTalkBadge() const override;
  Task<bool> HasSmartDeviceBadge() override;
  bool IsNewAddtionalMainQuests() const override;
  bool CanReceiveMazeRewards() const override;
  bool IsRemainingTacticChallengeCount() const override;
  bool HasVolunteerBadge() const override;
  bool HasSpotBadge() const override;
  bool HasCharacterLimitBreakBadge() const override;
  bool CanCharacterLimitBreakBadge(const Character& character) const override;
  bool HasLevelLinqBadge() const override;
  bool IsMaxAffectionLevel(const Character& character) const override;
  bool HasAffectionLevelUpBadge(const Character& character) const override;
  bool HasViewableUnreadCharacterEpisodes() const override;
  bool HasViewableUnreadMemoryEpisodes() const override;
  bool HasGradualMissionBadge(const one<GradualMissionGroup>& group) const override;
  bool CanReceiveEventMissionRewards(i64 eventGroupMasterId) const override;
  bool CanConsumeItem() const override;
  opt<Instant> GetLatestGachaStartDate(GachaTypes type) const override;
  bool HasShopBadge() const override;
  bool HasShopBadgeFromShopProductCategories(ShopProductCategories category) const override;
  bool IsShopNewLineup() const override;
  bool IsOpenCircleBattle() const override;
  bool CanReceiveCircleMissionRewards() const override;
  Task<bool> HasJoinedCircle() override;
  Task<bool> HasReceivedCircleInvitation() override;
  void UpdateReceivedCircleInvitation(opt<bool> isReceived) override { isReceivedInvitation.Set(isReceived); }
  Task<bool> CanReceiveRankingRewards() override;
  void ClearRankingRewardsBadge() override { canReceiveRankingRewards.Set({}); }
  Task<bool> CanReceiveCircleBattleRewards() override;
  void ClearCircleBattleRewardsBadge() override { isReceivableCircleBattleRewards.Set({}); }

 private:
  Task<opt<bool>> AskForInvitations();
  Task<opt<bool>> AskForRankings();
  Task<opt<bool>> AskForCircleBattle();

  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IThrottledApiService& throttledApi = Given();
  ILocalSettingsManager& settings = Given();
  IUnlockFunctionService& unlockFunctions = Given();
  ILocationService& locations = Given();
  IActuatorService& actuators = Given();
  ILoginBonusService& loginBonuses = Given();
  ISnsService& sns = Given();
  ISchoolTacticalExerciseService& exercises = Given();
  RememberedAnswer isReceivedInvitation{time}, canReceiveRankingRewards{time}, isReceivableCircleBattleRewards{time};
  CompositeDisposable forgetting = SameGame::WhenOver([this] {
    for (auto* known : {&isReceivedInvitation, &canReceiveRankingRewards, &isReceivableCircleBattleRewards})
      known->Set({});
  });
};
