#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "base/task.h"
#include "engine/element.h"

/// Stands on the view's root element.
class Transition : public Component {
 public:
  static constexpr double DefaultDuration = 0.1;
  virtual void Kill() = 0;
  virtual Task<> Playback() = 0;
  virtual void Prepare() = 0;
  void OnDestroyed() override { Kill(); }
};
/// What a view does when it comes onto the screen, and when it leaves.
class InTransition : public Transition {};
class OutTransition : public Transition {};

namespace Transitions {

using AddTo = std::function<void(const Element&)>;
/// Views without transitions of their own get these.
void ApplyDefaultIn(AddTo add);
void ApplyDefaultOut(AddTo add);
void ClearDefaults();

/// Shows a view and completes it.
Task<> TransitionInAndComplete(Element view);
/// Hides a view and suspends it.
Task<> SuspendAndTransitionOut(Element view);
/// Hides a window behind the one that comes.
Task<> CoverAndTransitionOut(Element view);

}  // namespace Transitions
