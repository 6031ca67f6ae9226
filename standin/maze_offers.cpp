#include <algorithm>
#include <array>

#include "api/records/all.h"
#include "standin/maze_run.h"

// What the maze holds ready: relics and their prices, and what lies on each way.

namespace standin {

namespace {

constexpr i64 FirstRelic = 10001, Key = 10015, Notebook = 10002, Ticket = 20001;
constexpr double SalePrice = 0.7;
constexpr i32 GemsOfKeepers = 10, GemsInTheChest = 10;

bool HasKey(const MazeRun& run) { return std::ranges::find(run.Relics, Key) != run.Relics.end(); }

}  // namespace

i32 PriceOf(const MazeRelicMaster& relic) { return 15 * static_cast<i32>(relic.Rarity); }

RelicCategories CategoryOf(const MazeRelicMaster& relic) {
  using enum RelicCategories;
  constexpr std::array Kinds{Reward, Defense, Support, Heal, Debuff, Heal,    Defense, Other,
                             Attack, Debuff,  Reward,  Heal, Attack, Defense, Reward,  Attack};
  auto place = static_cast<std::size_t>(relic.Id - FirstRelic);
  return place < Kinds.size() ? Kinds[place] : Other;
}

opt<i32> DiscountedPriceOf(const MazeRelicMaster& relic, const MazeRun& run, i32 option) {
  if (option != run.Step % OfferedRelics + 1) return {};
  return static_cast<i32>(PriceOf(relic) * SalePrice);
}

i32 OreFor(const MazeRun& run, MazeRouteTypes way) {
  auto ore = 20 + 5 * run.Level;
  return way == MazeRouteTypes::BossBattle ? 4 * ore : way == MazeRouteTypes::EliteBattle ? 2 * ore : ore;
}

RelicCategories PromisedOn(const MazeRun& run, MazeRouteTypes way) {
  constexpr int Categories = 7;
  return static_cast<RelicCategories>(1 + (3 * run.Level + 2 * run.Step + static_cast<int>(way)) % Categories);
}

list<one<RouteReward>> RewardsFor(const MazeRun& run, MazeRouteTypes way) {
  switch (way) {
    case MazeRouteTypes::Battle: return {RouteReward{ThingTypes::Money, 0, 200 * run.Level}};
    case MazeRouteTypes::EliteBattle:
      return {RouteReward{ThingTypes::Money, 0, 500 * run.Level}, RouteReward{ThingTypes::Item, Notebook, run.Level}};
    case MazeRouteTypes::BossBattle:
      return {RouteReward{ThingTypes::FreeGem, 0, GemsOfKeepers + (HasKey(run) ? GemsInTheChest : 0)},
              RouteReward{ThingTypes::Item, Notebook, 2 * run.Level}, RouteReward{ThingTypes::Item, Ticket, 1}};
    default: return {};
  }
}

}  // namespace standin
