/*
 * Brings views onto the screen and takes them off, and calls their component at the right point.
 * Coming in prepares the transitions, activates the view, lets it settle, plays them together,
 * sets when it takes presses and then completes it. Going out plays and deactivates first, and
 * only then suspends or covers the component.
 */
#include "ui_framework/transitions.h"

#include "base/loop.h"
#include "ui_framework/screen_component.h"
#include "ui_framework/takes_presses.h"

namespace Transitions {
namespace {

/// A view that has just become active gets this time before anything moves, and two frames on the slowest device.
constexpr double SecondsBeforePlayback = 1.0 / 6;
constexpr int FramesBeforePlayback = 2;
/// What comes unexpectedly can't be read sooner, and a press was meant for something else.
constexpr double SecondsToRead = 0.5;

std::vector<AddTo> defaultIn, defaultOut;

template <class Way>
std::vector<Way*> On(const Element& view, const std::vector<AddTo>& defaults) {
  auto found = view.GetAll<Way>();
  if (!found.empty()) return found;
  // The defaults put their transitions on the view itself, so the next call finds them there and
  // adds none.
  for (auto& add : defaults) add(view);
  return view.GetAll<Way>();
}

template <class Way>
Task<> PlayAll(const std::vector<Way*>& transitions) {
  std::vector<Task<>> all;
  for (auto* transition : transitions) all.push_back(transition->Playback());
  return WhenAll(std::move(all));
}

Task<> TransitionOut(Element view) {
  auto transitions = On<OutTransition>(view, defaultOut);
  for (auto* transition : transitions) transition->Prepare();
  co_await PlayAll(transitions);
  view.SetActive(false);
}

}  // namespace

void ApplyDefaultIn(AddTo add) { defaultIn.push_back(std::move(add)); }
void ApplyDefaultOut(AddTo add) { defaultOut.push_back(std::move(add)); }
void ClearDefaults() {
  defaultIn.clear();
  defaultOut.clear();
}

Task<> TransitionInAndComplete(Element view) {
  auto transitions = On<InTransition>(view, defaultIn);
  for (auto* transition : transitions) transition->Prepare();
  view.SetActive(true);
  // Asked before the waits below, after which the press might no longer count as a moment ago.
  bool isExpected = HasJustPressed();
  auto now = [] { return Loop::Main().Time(TimeKind::Unscaled); };
  auto isTime = [now, since = now()] {
    constexpr double Rounding = 1e-6;
    return now() - since >= SecondsBeforePlayback - Rounding;
  };
  co_await Frames(FramesBeforePlayback);
  co_await Until(isTime);
  if (!view) co_return;
  auto seenAt = now();
  co_await PlayAll(transitions);
  if (!view.IsActiveSelf()) co_return;  // it has left meanwhile
  if (auto* presses = view.Get<TakesPresses>()) {
    // Counted from before the playback, which is thus part of the time to read: a window seen at
    // 10.0 takes presses from 10.5 when unexpected, and from 10.0 after a press.
    presses->From = isExpected || presses->HasTaken ? seenAt : seenAt + SecondsToRead;
  }
  if (auto* component = view.Get<UcsComponent>()) co_await component->Complete();
}

Task<> SuspendAndTransitionOut(Element view) {
  co_await TransitionOut(view);
  if (auto* component = view.Get<UcsComponent>()) co_await component->Suspend();
}

Task<> CoverAndTransitionOut(Element view) {
  co_await TransitionOut(view);
  if (auto* component = view.Get<UcsComponent>()) co_await component->Cover();
}

}  // namespace Transitions
