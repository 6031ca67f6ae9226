#pragma once

#include "api/records/enumerations.h"
#include "ui_framework/navigator.h"

/// The pages of the settings window; those without a flag are not offered. That of notifications has no tab, and shows
/// only when it is the one that is asked for.
FLAGS(SystemViewFlags, All = -1, System = 1, Sound = 2, Scenario = 4, Notification = 8)

Task<> OpenSystemSettingWindow(IGameNavigator& navigator, SystemViewFlags pages = SystemViewFlags::All);

void RegisterSettings(Scope& root);
