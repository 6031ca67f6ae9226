#pragma once

#include <memory>
#include <set>
#include <string>

#include "base/container.h"
#include "base/fields.h"
#include "ui_framework/navigator.h"

struct StartArgs {
  static constexpr auto Page = "GameUi/Start";
  bool IsClearToken = false;  // the player signs in anew
  // Tutorials that have led on from the title, for whoever comes back from there.
  std::set<i64> Followed{};
  bool HasTriedAgain = false;
  FIELDS(IsClearToken)
};

/// Back to the title, from anywhere.
Task<> MoveToStartScene(IGameNavigator& navigator, std::shared_ptr<StartArgs> args = nullptr);

void RegisterTitle(Scope& root);
