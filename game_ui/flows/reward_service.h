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

/// Shows what the player has received: first the students who are new to them, then everything.
///
///   co_await rewards.NavigateReward({{.ReceivedThings = *received}});
class IRewardService {
 public:
  virtual ~IRewardService() = default;
  virtual Task<> NavigateReward(NavigateRewardArgs args) = 0;
};

class RewardService : public Kept, public IRewardService {
 public:
  using Exposes = Interfaces<IRewardService>;
  Task<> NavigateReward(NavigateRewardArgs args) override;

 private:
  Task<> IntroduceNewStudents(const NavigateRewardArgs& args);

  IGachaService& gacha = Given();
  IGameNavigator& navigator = Given();
  IHeaderComponent& header = Given();
  IBackgroundManager& background = Given();
  IUiLayoutManager& layout = Given();
};
