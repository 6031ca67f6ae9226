#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/signal.h"
#include "engine/element.h"

/// A top-level part of the game: a template under the window's root. The items directly in it are its root objects.
struct Scene {
  std::string Name;
  Element Root;

  std::vector<Element> Roots() const { return Root.Children(); }
};

namespace Scenes {

const std::vector<Scene>& Loaded();
/// The scene on which the game stands; an empty one before the first.
Scene Active();
void SetActive(std::string_view name);

/// Makes the scene's template and, when that worked, replaces every loaded scene. None after a fault.
Scene Load(std::string_view key, const Element& parent);

const Signal<Scene>& WasLoaded();
/// Told before the scene's items go.
const Signal<Scene>& WillUnload();

}  // namespace Scenes
