#include "game_ui/kit/backdrop.h"

#include <vector>

#include "base/motion/moves.h"
#include "engine/templates.h"

namespace {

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

  void Enter(const Element& window) {
    std::erase(windows, window);
    windows.push_back(window);
    StandBehind(window);
    fade = FadeTo(Owner(), 1, InTransition::DefaultDuration);
  }

  void Leave(const Element& window) {
    if (!std::erase(windows, window)) return;
    if (windows.empty()) {
      fade = FadeTo(Owner(), 0, OutTransition::DefaultDuration);
    } else {
      StandBehind(windows.back());
      window.MoveLast();
    }
  }

 private:
  void StandBehind(const Element& window) {
    Owner().MoveLast();
    window.MoveLast();
  }

  std::vector<Element> windows;  // the last one is in front
  TweenSlot fade;
};

}  // namespace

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
