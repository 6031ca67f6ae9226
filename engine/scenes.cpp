/*
 * Keeps the loaded scenes and the name of the active one; `Load` swaps them and tells the signals,
 * and lookups first drop scenes whose root is gone.
 */
#include "engine/scenes.h"

#include "engine/templates.h"

namespace Scenes {
namespace {

std::vector<Scene> loaded;
std::string active;
Signal<Scene> wasLoaded, willUnload;

}  // namespace

const std::vector<Scene>& Loaded() {
  std::erase_if(loaded, [](const Scene& scene) { return !scene.Root; });
  return loaded;
}

Scene Active() {
  for (auto& scene : Loaded()) {
    if (scene.Name == active) return scene;
  }
  return {};
}

void SetActive(std::string_view name) { active = name; }

Scene Load(std::string_view key, const Element& parent) {
  // Hidden until the handlers of `WasLoaded` have seen it.
  Scene next{std::string(key), Templates::MakeScene(key, parent)};
  if (!next.Root) return {};
  // The list is emptied first, so a handler of `WillUnload` that asks `Loaded` finds none of the
  // old scenes.
  for (auto& old : std::exchange(loaded, {})) {
    willUnload(old);
    old.Root.Destroy();
  }
  loaded = {next};
  active = next.Name;
  wasLoaded(next);
  next.Root.SetActive(true);
  return next;
}

const Signal<Scene>& WasLoaded() { return wasLoaded; }
const Signal<Scene>& WillUnload() { return willUnload; }

}  // namespace Scenes
