/*
 * Checks whether a feature is under maintenance at two moments: when a screen is about to be
 * entered, and again when a player inside it is about to act. Both ask ValidateMaintenance, and
 * true means go on. A refused entry is only answered with false, whereas the two later checks
 * first take the player elsewhere.
 */
#include "game_ui/flows/closed_features.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "game_ui/circle_battle/circle_battle_top.h"
#include "game_ui/exchange/exchange.h"
#include "game_ui/gacha/gacha.h"
#include "game_ui/home/home.h"
#include "game_ui/maze/maze.h"
#include "game_ui/quest_top/quest_top.h"
#include "game_ui/school_tactical_exercise/school_tactical_exercise.h"
#include "game_ui/services/maintenance_gate.h"
#include "game_ui/shop/shop.h"
#include "game_ui/simulation/simulate.h"

namespace {

using Scopes = IFunctionBlocker::FeatureMaintenanceScopes;

/// The screens by which players come into a feature.
constexpr std::pair<std::string_view, Scopes> Entrances[] = {
    {GachaArgs::Page, Scopes::Gacha},
    {ShopArgs::Page, Scopes::Shop},
    {ExchangeArgs::Page, Scopes::Exchange},
    {MazeArgs::Page, Scopes::Maze},
    {SimulateArgs::Page, Scopes::Simulation},
    {SimulateStageSelectionArgs::Page, Scopes::Simulation},
    {SchoolTacticalExerciseArgs::Page, Scopes::Tactics},
    {CircleBattleTopArgs::Page, Scopes::CircleBattle},
};

}  // namespace

Task<bool> ClosedFeatures::MayEnter(IGameNavigator& navigator, std::string key) {
  auto entrance = std::ranges::find(Entrances, key, &std::pair<std::string_view, Scopes>::first);
  // A key outside the table is let in without asking. Both simulation pages carry the same scope,
  // so they close together.
  if (entrance == std::end(Entrances)) co_return true;
  co_return co_await ValidateMaintenance(navigator, functionBlocker, entrance->second);
}

Task<bool> IsStillOpen(IGameNavigator& navigator, const IFunctionBlocker& functionBlocker, Scopes feature,
                       std::function<void()> closeWindow) {
  if (co_await ValidateMaintenance(navigator, functionBlocker, feature, "ホームへ")) co_return true;
  // The window closes before the move, so it isn't left standing over home. The default
  // closeWindow is empty, and calling an empty std::function would throw.
  if (closeWindow) closeWindow();
  co_await MoveToHome(navigator);
  co_return false;
}

Task<bool> IsQuestStillOpen(IGameNavigator& navigator, const IFunctionBlocker& functionBlocker, Scopes feature) {
  if (co_await ValidateMaintenance(navigator, functionBlocker, feature, "クエストTOPへ")) co_return true;
  co_await MoveTo(navigator, QuestTopArgs{});
  co_return false;
}
