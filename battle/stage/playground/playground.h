#pragma once

#include "app/camera_manager.h"
#include "battle/stage/combat_text_overseer.h"
#include "battle/stage/playground/playground_hud.h"

/// The skill playground as a program of its own: the layers of the game, the services that a stage needs, and the
/// assets of the folder that GAME_PICTURES names. The engine must be there before it, and go after it.
class Playground {
 public:
  Playground();
  ~Playground();

  /// A part of the stage: `playground.Get<SkillPlayground>()`.
  template <class T>
  T& Get() {
    return view->Get<T>();
  }
  /// Lines up whom the playground names, and shows the panels.
  Task<> Start(bool withHud);

 private:
  Scope root;
  std::unique_ptr<Scope> view;
  Element layers;
  CompositeDisposable bindings;
};
