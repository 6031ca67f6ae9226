#include "ui_framework/lock.h"

#include "ui_framework/screen_component.h"
#include "ui_framework/takes_presses.h"

namespace {

int lockedScopes = Lock::None;
std::weak_ptr<Element> nextPage;

}  // namespace

Lock Lock::TryAcquire(ScopeTypes scope) {
  bool taken = lockedScopes != None && (scope & ~lockedScopes) == 0;
  if (taken) return {None, false};
  lockedScopes |= scope;
  return {scope, true};
}

Lock Lock::ForPressOn(const Element& item) {
  auto next = nextPage.lock();
  for (auto place = item; place; place = place.Parent()) {
    auto* view = place.Get<UcsComponent>();
    if (!view || view->LockedAs == None) continue;
    if (next && view->LockedAs == Component && place != *next) break;
    auto* window = place.Get<TakesPresses>();
    if (window && (!window->Now || !window->Last.expired())) return {None, false};
    auto lock = TryAcquire(view->LockedAs);
    if (window && lock) {
      window->Last = lock.press = std::make_shared<char>();
      ++TakesPresses::Taken;
    }
    return lock;
  }
  if (next) return {None, false};
  return TryAcquire(Component);  // the header and its like share the lock of the screen
}

std::shared_ptr<Element> OnTheWay() {
  auto next = nextPage.lock();
  if (next) *next = {};  // the page that has come is left, or has something to tell first
  else nextPage = next = std::make_shared<Element>();
  return next;
}

bool IsOnTheWay() { return !nextPage.expired(); }

void Lock::Unlock(ScopeTypes bits) { lockedScopes &= ~bits; }

void Lock::ForgetAll() {
  ++games;
  lockedScopes = None;
  nextPage.reset();
}
