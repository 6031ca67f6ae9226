#include "ui_framework/lock.h"

namespace {

int lockedScopes = Lock::None;

}  // namespace

Lock::ScopeTypes Lock::ActiveScope = Lock::None;

Lock Lock::TryAcquire(ScopeTypes scope) {
  bool taken = lockedScopes != None && (scope & ~lockedScopes) == 0;
  if (taken) return {None, false};
  lockedScopes |= scope;
  return {scope, true};
}

void Lock::Unlock(ScopeTypes bits) { lockedScopes &= ~bits; }
