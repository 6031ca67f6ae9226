#include "ui_framework/lock.h"

#include "ui_framework/screen_component.h"
#include "ui_framework/takes_presses.h"

namespace {

int lockedScopes = Lock::None;
constexpr auto Never = static_cast<Lock::ScopeTypes>(4);  // is this one free

}  // namespace

Lock::ScopeTypes Lock::ScopeOf(const Element& item) {
  for (auto place = item; place; place = place.Parent()) {
    if (auto* window = place.Get<TakesPresses>(); window && !window->Now) return Never;
    auto* view = place.Get<UcsComponent>();
    if (view && view->LockedAs != None) return view->LockedAs;
  }
  return Component;  // the header and its like, which share the lock of the screen
}

Lock Lock::TryAcquire(ScopeTypes scope) {
  bool taken = scope == Never || (lockedScopes != None && (scope & ~lockedScopes) == 0);
  if (taken) return {None, false};
  lockedScopes |= scope;
  return {scope, true};
}

void Lock::Unlock(ScopeTypes bits) { lockedScopes &= ~bits; }
