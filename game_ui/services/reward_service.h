#pragma once

#include <functional>

#include "game_ui/gacha/bio.h"
#include "game_ui/reward/reward.h"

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
