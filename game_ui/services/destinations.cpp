/*
 * Checks the maintenance state of a feature before leading to its screen or window. MoveTo and
 * Open both pass through CanEnter first, and when it refuses they finish normally without going
 * anywhere, so a caller can't tell from the task.
 */
#include "game_ui/services/destinations.h"

#include <algorithm>
#include <iterator>

#include "game_ui/services/maintenance_gate.h"

namespace {

using Scopes = IFunctionBlocker::FeatureMaintenanceScopes;

/// Screens of the features that the server can close by themselves.
constexpr std::pair<std::string_view, Scopes> Guarded[] = {
    {"GameUi/Gacha", Scopes::Gacha},
    {"GameUi/Shop", Scopes::Shop},
    {"GameUi/Exchange", Scopes::Exchange},
    {"GameUi/Maze", Scopes::Maze},
    {"GameUi/Simulate", Scopes::Simulation},
    {"GameUi/SimulateStageSelection", Scopes::Simulation},
    {"GameUi/SchoolTacticalExercise", Scopes::Tactics},
    {"GameUi/CircleBattleTop", Scopes::CircleBattle},
};

}  // namespace

Task<bool> Destinations::CanEnter(std::string key) {
  // Keys are compared whole, and one that isn't listed is let in without asking. The test for the
  // end must come first, as only a found row has a scope to read.
  auto guarded = std::ranges::find(Guarded, key, &std::pair<std::string_view, Scopes>::first);
  co_return guarded == std::end(Guarded) || co_await ValidateMaintenance(navigator, functionBlocker, guarded->second);
}

Task<> Destinations::MoveTo(std::string key, ArgsPtr args) {
  if (co_await CanEnter(key)) co_await navigator.MoveToComponent(std::move(key), std::move(args));
}

Task<> Destinations::Open(std::string key, ArgsPtr args) {
  if (co_await CanEnter(key)) co_await navigator.OpenWindow(std::move(key), std::move(args));
}
