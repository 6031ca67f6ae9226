#pragma once

#include <cstdint>
#include <string>

#include "base/fields.h"
#include "ui_framework/navigator.h"

class IMemoryDB;
class Scope;

/// The world that the player will enter; none before the first sign-in.
struct WorldViewModel {
  std::int64_t WorldMasterId{};
  std::string Name;
  bool operator==(const WorldViewModel&) const = default;
  FIELDS(WorldMasterId, Name)
};

WorldViewModel WorldOf(const IMemoryDB& db, std::int64_t worldMasterId);

/// Lets the player choose among the worlds, and begin in another one. It stays the same when the window is closed
/// without a choice.
Task<WorldViewModel> ChooseWorld(IGameNavigator& navigator, IMemoryDB& db, WorldViewModel selected);

void RegisterWorldSelection(Scope& root);
