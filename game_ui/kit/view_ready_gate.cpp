/*
 * Gathers flags and a container through chained Register calls, then waits until the flags are up
 * together. Initialize must come first, as it drops what was registered before.
 */
#include "game_ui/kit/view_ready_gate.h"

#include <algorithm>

#include "base/loop.h"

ViewReadyGate& ViewReadyGate::Initialize(bool setFlagsFalse) {
  *this = {};
  this->setFlagsFalse = setFlagsFalse;
  return *this;
}

ViewReadyGate& ViewReadyGate::Register(Element content, bool setAlphaZero) {
  container = std::move(content);
  if (setAlphaZero) container.SetOpacity(0);
  return *this;
}

ViewReadyGate& ViewReadyGate::Register(Flag& flag, opt<bool> setFalse) {
  if (setFalse.value_or(setFlagsFalse)) flag = false;
  // Kept as a pointer, so the flag must outlive the wait.
  readyFlags.push_back(&flag);
  return *this;
}

ViewReadyGate& ViewReadyGate::Register(const std::vector<Flag*>& flags) {
  for (auto* flag : flags) Register(*flag);
  return *this;
}

Task<> ViewReadyGate::WhenAllReady(StopToken stop) const {
  // Copies, because Initialize may empty the members while this wait goes on.
  auto shown = container;
  auto areReady = [flags = readyFlags] { return std::ranges::all_of(flags, [](auto* flag) { return flag->Value(); }); };
  co_await Until(areReady, std::move(stop));
  if (shown) shown.SetOpacity(1);
}
