#pragma once

#include "api/records/login_bonus.h"
#include "ui_framework/navigator.h"

/// What home has to tell when the player arrives. It forgets what has been told.
struct HomeArgs {
  static constexpr auto Page = "GameUi/Home";
  bool ShouldShowNews = false, ShouldVerifySubscription = false;
  /// Claimed and not shown yet, in the order in which the server gave them.
  list<one<LoginBonusResult>> LoginBonusResults;
  FIELDS(ShouldShowNews, ShouldVerifySubscription)
};

Task<> MoveToHome(IGameNavigator& navigator, std::shared_ptr<HomeArgs> args = nullptr);

void RegisterHome(Scope& root);
