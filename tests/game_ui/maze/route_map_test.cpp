/*
 * Turns the phase data of a route selection into columns of cards and a shop offer into what its
 * button shows. Route maps are drawn as short strings, one per column, so that cards, marks and
 * lines can be compared together.
 */
#include "game_ui/maze/route_map.h"

#include <gmock/gmock.h>

#include "game_ui/maze/encounters.h"

using testing::ElementsAre;

namespace {

/// "T* CB": the chosen card stands above and leads to the middle and the lower place of the next column.
std::vector<std::string> Drawn(const std::vector<RouteMapColumn>& map) {
  // The first letter of the place is enough to tell the three places apart.
  auto letter = [](auto& place) { return place.ToValue().AsText()[0]; };
  std::vector<std::string> columns;
  for (auto& column : map) {
    std::string text;
    for (auto& card : column.Cards) {
      text += letter(card.Place);
      if (card.IsSelected) text += "*";
      if (card.IsPassed) text += "x";
      if (card.IsAhead) text += "?";
      for (auto& line : card.Lines) text += std::string(">") + letter(line.To);
      text += " ";
    }
    columns.push_back(text);
  }
  return columns;
}

}  // namespace

TEST(RouteMap, ItShowsTheWayThatWasWalkedAndWhereTheChosenOneLeads) {
  RouteSelectionPhaseData phase;
  phase.Steps = {MazeStep{{MazePath{.Type = MazeRouteTypes::Battle, .WasSelected = true}}},
                 MazeStep{{MazePath{.Type = MazeRouteTypes::Shop},
                           MazePath{.Type = MazeRouteTypes::Battle, .WasSelected = true}}}};
  RouteSelectionOption next{.Type = MazeRouteTypes::BossBattle, .AssetId = "boss"};
  phase.Options = {RouteSelectionOption{.OptionId = 1, .NextRoutes = {next, next, next}},
                   RouteSelectionOption{.OptionId = 2}};
  // The walked steps come first, then the options, then the routes ahead of the chosen option. "x"
  // marks the shop, which was not taken; lines start from the cards on the chosen way and lead to
  // every card of the next column.
  EXPECT_THAT(Drawn(RouteMapOf(phase, 1)), ElementsAre("C>T>B ", "Tx B>T>B ", "T*>T>C>B B ", "T? C? B? "));
  // Option 2 has no next routes, so the column ahead is left out and its card has no lines.
  EXPECT_THAT(Drawn(RouteMapOf(phase, 2)), ElementsAre("C>T>B ", "Tx B>T>B ", "T B* "));
  EXPECT_EQ(RouteMapOf(phase, 1).back().Cards[0].Picture, "TZRT/boss_nc");
}

TEST(MazeShop, ADiscountCountsAndIsRoundedUp) {
  struct Case {
    i32 price, discounted, ore;
    const char* discount;
    bool isTooDear;
  };
  // From 3 to 2 is 33.3 percent off, shown as 34. A price of 0 gives 0 percent. Whether it is too
  // dear depends on the discounted price: 90 is within 100 ore although the full price is 120.
  for (auto& c : {Case{120, 90, 100, "25%OFF", false}, Case{3, 2, 1, "34%OFF", true}, Case{100, 99, 99, "1%OFF", false},
                  Case{0, 0, 0, "0%OFF", false}}) {
    auto shown = CommodityOf({.Price = c.price, .PriceDiscounted = c.discounted}, c.ore);
    EXPECT_EQ(shown.Discount, c.discount);
    EXPECT_EQ(shown.IsTooDear, c.isTooDear) << c.price;
  }
  // With no discounted price given, the full price is compared, and having exactly enough is not
  // too dear.
  EXPECT_TRUE(CommodityOf({.Price = 100}, 99).IsTooDear);
  EXPECT_FALSE(CommodityOf({.Price = 100}, 100).IsTooDear);
}
