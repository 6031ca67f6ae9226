#include <algorithm>
#include <array>

#include "api/records/all.h"
#include "standin/maze_run.h"
#include "standin/periods.h"
#include "standin/routes.h"

// What the maze holds ready: relics and their prices, what lies on each way, and who would help.

namespace standin {

namespace {

constexpr i64 FirstRelic = 10001, Key = 10015, Notebook = 10002, Ticket = 20001;
constexpr double SalePrice = 0.7;
constexpr i32 GemsOfKeepers = 10, GemsInTheChest = 10, LevelsAbove = 5;  // helpers are stronger than the player's rank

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

bool IsHelpByType(const MazeRun& run) { return run.Step % 2 == 0; }

std::vector<i64> HelpersOf(Call& call, i32 kind) {
  auto& run = call.player.Remembered().Maze;
  std::vector<i64> helpers;
  for (auto& style : call.world.All<CharacterMaster>()) {
    bool isHere = std::ranges::any_of(run.Members, [&](auto& m) { return m.CharacterMasterId == style->Id; });
    auto own = IsHelpByType(run) ? static_cast<i32>(style->Type) : static_cast<i32>(style->Attribute);
    if (!isHere && own == kind) helpers.push_back(style->Id);
  }
  return helpers;
}

bool IsRecommended(Call& call, i64 style) {
  auto current = call.world.First<MazeRecommendedPartyMaster>(
      [&](auto& party) { return IsBetween(call.now, party.StartDate, party.EndDate); });
  return std::ranges::find(current->CharacterMasterIds, style) != current->CharacterMasterIds.end();
}

std::string LenderOf(Call& call, i64 style) {
  for (auto& [code, other] : call.everyone.Players) {
    if (&other != &call.player && other.With<&Character::CharacterMasterId>(style))
      return other.Only<User>()->Name.Raw();
  }
  return "番人";
}

Character Lent(Call& call, i64 style) {
  return {.CharacterMasterId = style,
          .CharacterRarity = call.world.Find<CharacterMaster>(style)->DefaultRarity,
          .Level = call.player.Only<User>()->PlayerRank + LevelsAbove,
          .AffectionLevel = 1};
}

}  // namespace standin
