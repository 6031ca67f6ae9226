#pragma once

#include <string>

#include "api/connection/function_blocker.h"
#include "base/task.h"

class IGameNavigator;

/// Whether a feature may be entered. When the server has closed it, the player is told first; `okButtonLabel` then says
/// where the caller leads them: "ホームへ".
Task<bool> ValidateMaintenance(IGameNavigator& navigator, const IFunctionBlocker& functionBlocker,
                               IFunctionBlocker::FeatureMaintenanceScopes functionScope,
                               std::string okButtonLabel = "");

std::string GetFunctionMaintenanceMessage(IFunctionBlocker::FeatureMaintenanceScopes functionScope);
