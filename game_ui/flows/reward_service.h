#pragma once

#include <functional>

#include "base/container.h"
#include "base/kept.h"
#include "game_ui/gacha_draw/bio.h"
#include "game_ui/reward/reward.h"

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

/// Takes what the player has received and no page can show them any more. Home tells of it.
class IUnseenRewards {
 public:
  virtual ~IUnseenRewards() = default;
  virtual void Keep(const list<one<ReceivedThing>>& things) = 0;
};

/// Shows what the player has received. Where they have left the page meanwhile, home tells them.
///
///   co_await rewards.NavigateReward({{.ReceivedThings = *received}});
class IRewardService {
 public:
  virtual ~IRewardService() = default;
  virtual Task<> Show(RewardModalWindowArgs args, IGameNavigator::Flags flags = IGameNavigator::None) = 0;
  /// The same, after the students who are new to them.
  virtual Task<> NavigateReward(NavigateRewardArgs args) = 0;
};

/// Each view has its own, with the view's navigator.
class RewardService : public Kept, public IRewardService {
 public:
  using Exposes = Interfaces<IRewardService>;
  Task<> Show(RewardModalWindowArgs args, IGameNavigator::Flags flags) override;
  Task<> NavigateReward(NavigateRewardArgs args) override;

 private:
  Task<> Navigate(NavigateRewardArgs args);
  Task<> KeepUnlessSeen(Task<> window, list<one<ReceivedThing>> things);
  Task<> IntroduceNewStudents(const NavigateRewardArgs& args);

  IGachaService& gacha = Given();
  IGameNavigator& navigator = Given();
  IUnseenRewards& unseen = Given();
  IHeaderComponent& header = Given();
  IBackgroundManager& background = Given();
  IUiLayoutManager& layout = Given();
};
