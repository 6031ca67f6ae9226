#pragma once

#include <utility>

#include "base/signal.h"

/// Things from a pool tell only their newest user.
template <class... A, class Tell>
void ListenAlone(Signal<A...>& signal, Tell tell) {
  signal = {};
  (void)signal.Subscribe(std::move(tell));
}
