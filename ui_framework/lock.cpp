#include "ui_framework/lock.h"

#include "ui_framework/screen_component.h"

namespace {

int lockedScopes = Lock::None;

}  // namespace

Lock::ScopeTypes Lock::ScopeOf(const Element& item) {
  for (auto place = item; place; place = place.Parent()) {
    auto* view = place.Get<UcsComponent>();
    if (view && view->LockedAs != None) return view->LockedAs;
  }
  return Component;  // the header and its like, which share the lock of the screen
}

Lock Lock::TryAcquire(ScopeTypes scope) {
  bool taken = lockedScopes != None && (scope & ~lockedScopes) == 0;
  if (taken) return {None, false};
  lockedScopes |= scope;
  return {scope, true};
}

void Lock::Unlock(ScopeTypes bits) { lockedScopes &= ~bits; }
