#pragma once

#include "base/container.h"
#include "ui_framework/hosts.h"

class IFunctionBlocker;

/// Keeps players out of the features that the server has closed, and tells them why.
class ClosedFeatures : public IUCSGatekeeper {
 public:
  using Exposes = Interfaces<IUCSGatekeeper>;
  Task<bool> MayEnter(IGameNavigator& navigator, std::string key) override;

 private:
  IFunctionBlocker& functionBlocker = Given();
};
