#include "ui_framework/lock.h"

#include <algorithm>
#include <vector>

#include "base/loop.h"
#include "ui_framework/screen_component.h"
#include "ui_framework/takes_presses.h"

namespace {

struct Locks {
  SameGame IsInGame;
  int Scopes = Lock::None;
  std::vector<std::weak_ptr<Element>> OnTheWay;
  double LastPress = -TakesPresses::Never;
};

/// They hold nothing in the next game.
Locks& Held() {
  static Locks locks;
  if (!locks.IsInGame) locks = {};
  std::erase_if(locks.OnTheWay, [](auto& way) { return way.expired(); });
  return locks;
}

double Now() { return Loop::Main().Time(TimeKind::Unscaled); }

/// Whether a page may take presses: nobody is on the way to another one.
bool IsReached(const Element& page) {
  return std::ranges::all_of(Held().OnTheWay, [&](auto& way) { return *way.lock() == page; });
}

/// What comes at once is what the player has pressed for.
Lock Press(Lock::ScopeTypes scope) {
  auto lock = Lock::TryAcquire(scope);
  if (lock) Held().LastPress = Now();
  return lock;
}

}  // namespace

Lock Lock::TryAcquire(ScopeTypes scope) {
  auto& locked = Held().Scopes;
  bool taken = locked != None && (scope & ~locked) == 0;
  if (taken) return {None, false};
  locked |= scope;
  return {scope, true};
}

Lock Lock::ForPressOn(const Element& item) {
  for (auto place = item; place; place = place.Parent()) {
    auto* view = place.Get<UcsComponent>();
    if (!view || view->LockedAs == None) continue;
    if (view->LockedAs == Component && !IsReached(place)) break;
    auto* window = place.Get<TakesPresses>();
    bool isReady = !window || (Now() >= window->From && !place.Get("isComing").AsBool() && window->Last.expired());
    if (!isReady) return {None, false};
    auto lock = Press(view->LockedAs);
    if (window && lock) {
      window->Last = lock.press = std::make_shared<char>();
      window->HasTaken = true;
    }
    return lock;
  }
  if (IsOnTheWay()) return {None, false};
  return Press(Component);  // the header and its like share the lock of the screen
}

bool HasJustPressed() {
  constexpr double AMoment = 0.5;
  return Now() < Held().LastPress + AMoment;
}

std::shared_ptr<Element> OnTheWay() {
  auto way = std::make_shared<Element>();
  Held().OnTheWay.push_back(way);
  return way;
}

bool IsOnTheWay() { return !Held().OnTheWay.empty(); }

void Lock::Unlock(ScopeTypes bits) { Held().Scopes &= ~bits; }
