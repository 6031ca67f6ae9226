#pragma once

#include <memory>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "ui_framework/navigator.h"

struct HelpArgs {
  static constexpr auto Window = "GameUi/HelpWindow";
  opt<GameGuideTypes> GameGuideType{};  // the first article without it
  FIELDS(GameGuideType)
};

/// The game's guide.
Task<> OpenHelpWindow(IGameNavigator& navigator, opt<GameGuideTypes> topic = {});

void RegisterHelp(Scope& root);
