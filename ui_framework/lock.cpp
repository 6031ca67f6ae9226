#include "ui_framework/lock.h"

#include "ui_framework/screen_component.h"
#include "ui_framework/takes_presses.h"

namespace {

int lockedScopes = Lock::None;
constexpr auto Closed = static_cast<Lock::ScopeTypes>(4);  // nobody gets this one

}  // namespace

Lock::ScopeTypes Lock::ScopeOf(const Element& item) {
  for (auto place = item; place; place = place.Parent()) {
    if (auto* window = place.Get<TakesPresses>(); window && !window->Now) return Closed;
    auto* view = place.Get<UcsComponent>();
    if (view && view->LockedAs != None) return view->LockedAs;
  }
  return Component;  // the header and its like, which share the lock of the screen
}

Lock Lock::TryAcquire(ScopeTypes scope) {
  bool taken = scope == Closed || (lockedScopes != None && (scope & ~lockedScopes) == 0);
  if (taken) return {None, false};
  lockedScopes |= scope;
  return {scope, true};
}

void Lock::Unlock(ScopeTypes bits) { lockedScopes &= ~bits; }
