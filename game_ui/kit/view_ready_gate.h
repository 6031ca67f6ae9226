#pragma once

#include <optional>
#include <vector>

#include "base/signal.h"
#include "engine/element.h"

/// Keeps a screen's content invisible until all its parts have loaded, so that nobody sees half of it. Each part has a
/// flag in the controller, which it raises when it is there or has failed. Each time the screen is shown:
///
///   gate.Initialize(true).Register(container, true).Register({&controller.IsListReady, &controller.IsBannerReady});
///   tasks.Start(gate.WhenAllReady(controller.Showing()));
class ViewReadyGate {
 public:
  using Flag = Property<bool>;

  /// Forgets the showing before. With `setFlagsFalse` every flag is lowered when it is registered.
  ViewReadyGate& Initialize(bool setFlagsFalse = false);
  ViewReadyGate& Register(Element container, bool setAlphaZero);
  ViewReadyGate& Register(Flag& flag, opt<bool> setFalse = {});
  ViewReadyGate& Register(const std::vector<Flag*>& flags);

  /// Ends when all flags are up at the same time, and shows the container.
  Task<> WhenAllReady(StopToken stop) const;

 private:
  std::vector<Flag*> readyFlags;
  bool setFlagsFalse = false;
  Element container;
};
