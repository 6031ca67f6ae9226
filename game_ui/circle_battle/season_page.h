#pragma once

#include "api/connection/adjusted_time.h"
#include "game_ui/circle_battle/season_problem.h"
#include "game_ui/page/arrival.h"
#include "game_ui/page/ticker.h"
#include "game_ui/services/circle_battle.h"

// The pages of the battle are there while its season is on, and go on with it while somebody looks.

class SeasonController : public PageController {
 public:
  SeasonProblems Problem() const { return problem; }
  /// There is something new to tell, as on arrival.
  Signal<> WentOn;

  Property<bool> IsShown;
  FIELDS(IsShown)

 protected:
  virtual Task<SeasonProblems> Refresh() = 0;
  virtual void ShowTimeLeft() = 0;

  Task<> Arrive() {
    co_await Look();
    clock.Follow(Showing(), [this] { Tick(); });
  }
  Task<> GoOn() {
    auto left = Showing();
    co_await Look();
    if (!left.stop_requested()) WentOn();
  }

  IAdjustedTime& time = Given();

 private:
  Task<> Look() {
    problem = co_await Refresh();
    IsShown = problem == SeasonProblems::None;
    nextPhase = CurrentCircleBattle(db, time.Now()).NextPhase(time.Now());
  }
  void Tick() {
    if (!nextPhase || time.Now() < *nextPhase) return ShowTimeLeft();
    nextPhase = {};
    tasks.Start(GoOn());
  }

  SeasonProblems problem{};
  opt<Instant> nextPhase;
  Ticker clock;
};

template <class TController, class TArgs>
class SeasonPage : public TellingPage<TController, TArgs> {
 protected:
  virtual Task<> TellNews() = 0;
  /// Whether the words for a problem say that it leads home.
  virtual bool AnnouncesHome() const { return false; }

  Task<bool> ProcessOnCreate(std::shared_ptr<TArgs> args) override {
    this->GetController().WentOn.Subscribe(this->bindings,
                                           [this] { this->telling.Run([this] { return Tell(); }).Forget(); });
    return TellingPage<TController, TArgs>::ProcessOnCreate(std::move(args));
  }

  Use<IGameNavigator> navigator;

 private:
  Task<> Tell() final {
    auto problem = this->GetController().Problem();
    if (problem == SeasonProblems::None) return TellNews();
    return TellAndGoHome(*navigator, problem, AnnouncesHome());
  }
};
