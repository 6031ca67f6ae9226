#pragma once

#include <memory>
#include <string>

#include "base/fields.h"
#include "ui_framework/navigator.h"

struct StartArgs {
  static constexpr auto Page = "GameUi/Start";
  bool IsClearToken = false;  // the player signs in anew
  FIELDS(IsClearToken)
};

/// Back to the title, from anywhere.
Task<> MoveToStartScene(IGameNavigator& navigator, std::shared_ptr<StartArgs> args = nullptr);

void RegisterTitle(Scope& root);
