#pragma once

#include <functional>

#include "api/connection/function_blocker.h"
#include "base/container.h"
#include "ui_framework/hosts.h"

/// Keeps players out of the features that the server has closed, and tells them why.
class ClosedFeatures : public IUCSGatekeeper {
 public:
  using Exposes = Interfaces<IUCSGatekeeper>;
  Task<bool> MayEnter(IGameNavigator& navigator, std::string key) override;

 private:
  IFunctionBlocker& functionBlocker = Given();
};

/// Before the player pays or saves: the server may have closed the feature while they were in it. Then they are told,
/// and led home. `closeWindow` closes the window in which they stand.
Task<bool> IsStillOpen(IGameNavigator& navigator, const IFunctionBlocker& functionBlocker,
                       IFunctionBlocker::FeatureMaintenanceScopes feature, std::function<void()> closeWindow = {});
/// The same on the way into battle. Here they are led to the hall of quests.
Task<bool> IsQuestStillOpen(IGameNavigator& navigator, const IFunctionBlocker& functionBlocker,
                            IFunctionBlocker::FeatureMaintenanceScopes feature);
