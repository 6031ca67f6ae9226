#pragma once

#include "ui_framework/navigator.h"

/// The pages of the settings window; those without a flag are not offered.
enum class SystemViewFlags { All = -1, System = 1, Sound = 2, Scenario = 4, Notification = 8 };

Task<> OpenSystemSettingWindow(IGameNavigator& navigator, SystemViewFlags pages = SystemViewFlags::All);

void RegisterSettings(Scope& root);
