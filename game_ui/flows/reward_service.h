#pragma once

#include "base/container.h"
#include "base/kept.h"
#include "game_ui/services/reward_service.h"

class IBackgroundManager;
class IGachaService;
class IGameNavigator;
class IHeaderComponent;
class IUiLayoutManager;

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
