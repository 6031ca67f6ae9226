#pragma once

#include <optional>
#include <vector>

#include "base/fields.h"
#include "base/task.h"
#include "game_ui/icons/icon_args.h"

class IIconDetailNavigator;
class IMemoryDB;
struct MazeCharacter;
struct MazeMemory;
struct MazeRelic;

// Those who walk the maze, and what they have found, as all of its screens show them.

/// Of a relic that somebody has, or that is offered.
template <class Relic>
IconArgs IconOfRelic(const Relic& relic) {
  return {.MainArgs = IconExtraItemArgs{
              .ExtraItemType = ExtraItemTypes::Relic, .RelicRarity = relic.Rarity, .AssetId = relic.AssetId}};
}
IconArgs IconOfRelicCategory(RelicCategories category);
IconArgs IconOfOre(opt<i64> quantity = {});
/// Tells what ore is good for.
Task<> OpenOreDetail(IIconDetailNavigator& details);

/// One icon for each kind, with how many there are; what was found first comes first.
std::vector<IconArgs> RelicsByCategory(const list<one<MazeRelic>>& relics);
std::vector<IconArgs> IconsOf(const list<one<MazeRelic>>& relics);
std::vector<IconArgs> IconsOf(const IMemoryDB& db, const list<one<MazeMemory>>& memories);

/// Any of those who can still stand, by the name of her figure and voice. Empty when nobody can.
std::string OneWhoStands(const list<one<MazeCharacter>>& characters);

/// A student with how much of her strength is left. An empty place has neither.
struct MazeMemberView {
  IconArgs Icon;
  opt<double> HpPercent;
  FIELDS(Icon, HpPercent)
};
/// Those who fight, in the order of their places.
std::vector<MazeMemberView> FightersOf(const list<one<MazeCharacter>>& characters);
/// The six places, and after them whoever has none.
std::vector<MazeMemberView> PlacesOf(const list<one<MazeCharacter>>& characters);
