#pragma once

#include <functional>

#include "base/container.h"
#include "base/kept.h"
#include "game_ui/celebration/celebration.h"
#include "game_ui/gacha_draw/bio.h"
#include "game_ui/reward/reward.h"
#include "game_ui/services/notifications_broker.h"

class IBackgroundManager;
class IGachaService;
class IGameNavigator;
class IHeaderComponent;
class IUiLayoutManager;

struct NavigateRewardArgs {
  using Callback = std::function<Task<>()>;
  RewardModalWindowArgs RewardModel;

  // While new students are introduced the screen steps aside, unless it does so itself.
  bool GenerateHeaderAndBackgroundRestorationAutomatically = true;
  bool GenerateUiRestorationAutomatically = true;
  /// Whether students introduce themselves. Without it they only make their entrances.
  bool EnableCharacterBioOnScreen = true;

  Callback CallbackAtCharacterBioFirst{}, CallbackAtCharacterBioLast{};
  Callback CallbackAtCharacterIntroStart{}, CallbackAtCharacterIntroEnd{};
  std::function<Task<>(const GachaAnimationBioArgs&)> CallbackAtCharacterBioStart{};
  Callback CallbackAtCharacterBioEnd{};
};

/// Tells what a place in a ranking has brought, or a beaten boss, as soon as the player can look, wherever they are by then.
/// Ends when they have read it.
Task<> TellOfResult(IGameNotificationsMessageBroker& notifications, LevelUpWindowArgs result);

/// Shows what the player has received. Where they leave the page before they have read it, they are told on the next one.
///
///   co_await rewards.NavigateReward({{.ReceivedThings = *received}});
class IRewardService {
 public:
  virtual ~IRewardService() = default;
  virtual Task<> Show(RewardModalWindowArgs args, IGameNavigator::Flags flags = IGameNavigator::None) = 0;
  /// The same, after the students who are new to them.
  virtual Task<> NavigateReward(NavigateRewardArgs args) = 0;
  /// The same, for whoever has no page to show it on: as soon as the player can look, wherever they are by then.
  virtual void TellLater(list<one<ReceivedThing>> things) = 0;
};

/// Each view has its own, with the view's navigator.
class RewardService : public Kept, public IRewardService {
 public:
  using Exposes = Interfaces<IRewardService>;
  Task<> Show(RewardModalWindowArgs args, IGameNavigator::Flags flags) override;
  Task<> NavigateReward(NavigateRewardArgs args) override;
  void TellLater(list<one<ReceivedThing>> things) override;

 private:
  NewsWindow WindowOf(RewardModalWindowArgs things);
  /// Whether the player has read it, and is still here.
  Task<bool> ShowHereOrLater(Task<> window, NewsWindow elsewhere);
  Task<> Navigate(IGameNavigator& from, NavigateRewardArgs args);
  Task<> IntroduceNewStudents(IGameNavigator& from, const NavigateRewardArgs& args);

  IGachaService& gacha = Given();
  IGameNavigator& navigator = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IHeaderComponent& header = Given();
  IBackgroundManager& background = Given();
  IUiLayoutManager& layout = Given();
};
