#include "tests/walk/watch.h"

#include <algorithm>
#include <set>

#include "app/audio_manager.h"
#include "app/background_manager.h"
#include "game_ui/header/header.h"
#include "game_ui/kit/backdrop.h"
#include "game_ui/present_box/present_box.h"
#include "game_ui/services/notifications_broker.h"
#include "ui_framework/lock.h"
#include "ui_framework/views.h"

bool Watch::LeadsAway(std::string_view way) {
  auto button = Hand::Find(way);
  if (!button) return false;
  auto top = engine.TopmostAt(button.OnCanvas().Center());
  while (top && top != button) top = top.Parent();
  return top && bool(Lock::ForPressOn(button));
}

void Watch::LookOn(double seconds) {
  constexpr double Frame = 1 / 60., Moment = 0.08;  // what an answer of the server brings later, waits for home
  double held = 0, free = 0;                        // for how long, by a page change or by a window
  for (double passed = 0; passed < seconds; passed += Frame) {
    engine.Step(Frame);
    if (!HasWindow() && (LeadsAway("menuButton") || LeadsAway("footerGacha") || LeadsAway("BackButton"))) {
      free += Frame;
      continue;
    }
    bool isToldAgain = PageInFront() == "Home" || Get<IGameNotificationsMessageBroker>().HasPending();
    if (!IsLineBad && !isToldAgain && HasWindow() && held > Moment && free > 0 && free < Moment) {
      ADD_FAILURE() << "one could have left " << free << " s before " << WindowInFront().Name();
    }
    if (free > 0) held = free = 0;
    held += Frame;
  }
}

std::string Watch::PageInFront() {
  std::string page = "Home";
  for (auto& view : engine.Canvas().Find("foreground").Children()) {
    if (view.IsActive()) page = view.Name();
  }
  return page;
}

bool Watch::IsQuiet() {
  auto& notifications = Get<IGameNotificationsMessageBroker>();
  return !HasWindow() && notifications.Enabled() && !notifications.HasPending() && LeadsAway("menuButton");
}

Watch::Look Watch::LookAround() {
  auto& background = Get<IBackgroundManager>();
  auto& header = Get<IHeaderComponent>().Args();
  Look look{{"background", background.Args().Key + " " + std::to_string(int(background.Args().Type))},
            {"header", header.TitleText + " " + std::to_string(int(header.EnableFlags))},
            {"music", Get<IAudioManager>().GetCurrentBgmTimeSamples() ? "plays" : "is silent"}};
  for (auto* panel : {"background/panel#0", "background/panel#1"}) {
    auto image = engine.Canvas().Find(panel).Find("image");
    if (image && image.Get("blur").AsNumber() > 0) look["background"] += " out of focus";
  }
  if (auto students = Hand::Find("spineContainer")) look["student"] = students.Opacity() == 1 ? "is there" : "is away";
  constexpr int Columns = 24, Lines = 14;
  auto size = engine.Canvas().Size();
  std::set<std::string> met;
  for (int column = 0; column < Columns; ++column) {
    for (int line = 0; line < Lines; ++line) {
      auto top = engine.TopmostAt({(column + 0.5) * size.X / Columns, (line + 0.5) * size.Y / Lines});
      if (top) met.insert(top.Name());
    }
  }
  for (auto& name : met) look["touches"] += name + " ";
  return look;
}

void Watch::CompareWithCalmVisit() {
  constexpr double Quiet = 16;  // also what tells of other rooms after a film has faded by then
  engine.Pass(Quiet);
  auto page = PageInFront();
  auto search = Hand::Find("SearchInput");
  bool isSearching = search && !search.Get("text").AsText().empty();  // which counts for one visit
  if (!IsQuiet() || isSearching || page == "PresentBox") return;
  auto now = LookAround();
  MoveTo(Navigator(), PresentBoxArgs{}).Forget();
  engine.Pass(5);
  Navigator().MoveBack().Forget();
  engine.Pass(Quiet);
  if (!IsQuiet() || PageInFront() != page) return;
  for (auto& [part, calm] : LookAround()) EXPECT_EQ(now[part], calm) << part << " of " << page;
}
