/*
 * Keeps one dimming element in a layer, right behind its front window, and one list of the open
 * windows of all layers. BackdropIn enters its window when it is shown, which fades the dimming
 * in. BackdropOut's playback or OnHidden takes the window out again, whichever comes first. When
 * the last window of a layer has left, the dimming lingers for a moment, so that a window that
 * follows finds it still there.
 */
#include "game_ui/kit/backdrop.h"

#include <vector>

#include "base/loop.h"
#include "base/motion/moves.h"
#include "engine/templates.h"

namespace {

std::vector<Element> openWindows;  // of all layers, the last one is in front
// Ends the lingering of any backdrop at once; the next window that enters, in whatever layer,
// clears it.
bool comesAnotherPage = false;

double Now() { return Loop::Main().Time(TimeKind::Unscaled); }

class Backdrop : public Component {
 public:
  static Backdrop* In(const Element& layer) {
    for (auto& element : layer.Children()) {
      if (auto* backdrop = element.Get<Backdrop>()) return backdrop;
    }
    return nullptr;
  }
  static Backdrop& MadeIn(const Element& layer) {
    if (auto* backdrop = In(layer)) return *backdrop;
    auto element = Templates::MakeFile("game_ui/kit/Backdrop.qml", layer, true);
    element.SetOpacity(0);
    return element.Add<Backdrop>();
  }

  int Staying = 0;  // how many want it to

  void Enter(const Element& window) {
    leaving.Stop();
    comesAnotherPage = false;
    for (auto* list : {&windows, &openWindows}) {
      std::erase(*list, window);
      list->push_back(window);
    }
    StandBehind(window);
    fade = FadeTo(Owner(), 1, InTransition::DefaultDuration);
  }

  void Leave(const Element& window) {
    // Both the way out and OnHidden come here; the second finds nothing to erase and changes
    // nothing.
    if (!std::erase(windows, window)) return;
    std::erase(openWindows, window);
    if (windows.empty()) {
      leaving.Run([this] { return GoWhenNothingFollows(); }).Forget();
    } else {
      // The leaving window goes back on top afterwards, or the backdrop would cover it while it
      // plays its way out.
      StandBehind(windows.back());
      window.MoveLast();
    }
  }

 private:
  /// The next window may still be on its way, long in coming, or have nothing to tell after all.
  Task<> GoWhenNothingFollows() {
    constexpr double Breath = 0.2, Patience = 1.5;
    double start = Now(), stayed = start;
    // Without a stay this ends after 0.2 s. A stay given up at 0.5 s ends it at about 0.7 s, and
    // one held on to ends it at 1.5 s.
    co_await Until([&] {
      if (Staying) stayed = Now();
      return comesAnotherPage || Now() > std::min(stayed + Breath, start + Patience);
    });
    fade = FadeTo(Owner(), 0, OutTransition::DefaultDuration);
  }
  void StandBehind(const Element& window) {
    Owner().MoveLast();
    window.MoveLast();
  }

  std::vector<Element> windows;  // the last one is in front
  TweenSlot fade;
  Latest leaving;
};

}  // namespace

BackdropStays::BackdropStays(Element layer) : layer(std::move(layer)) { ++Backdrop::MadeIn(this->layer).Staying; }
BackdropStays::~BackdropStays() {
  auto* backdrop = layer ? Backdrop::In(layer) : nullptr;
  if (backdrop) --backdrop->Staying;
}

Element WindowInFront() {
  std::erase(openWindows, Element());  // some went with their layer
  return openWindows.empty() ? Element() : openWindows.back();
}

void NoBackdropStays() { comesAnotherPage = true; }
void ShowsNoBackdrop::OnShown() { NoBackdropStays(); }

void BackdropIn::OnShown() {
  Owner().Set("dims", false);
  Backdrop::MadeIn(Owner().Parent()).Enter(Owner());
}

void BackdropIn::OnHidden() {
  if (auto* backdrop = Backdrop::In(Owner().Parent())) backdrop->Leave(Owner());
}

Task<> BackdropOut::Playback() {
  if (auto* backdrop = Backdrop::In(Owner().Parent())) backdrop->Leave(Owner());
  co_return;
}
