/*
 * Checks the plan behind the tune-up buttons. OfferFor works out what one press would buy, what it
 * costs and why it may be refused; Take carries a press out on ore, levels, stock and daily limits
 * and notes it in Chosen.
 */
#include <gmock/gmock.h>

#include "game_ui/maze_tune_up/tune_up_plan.h"

using Refusals = TuneUpRefusals;
using testing::ElementsAre;

namespace {

TuneUpItem Levels(std::vector<i32> costs, double fill = 0) {
  // The size is read before the vector is moved from; inside the braces Costs comes first and
  // MaxLevel would see what the move left behind.
  auto most = static_cast<i32>(costs.size());
  return {.OptionId = 1, .Costs = std::move(costs), .MaxLevel = most, .Fill = fill};
}
/// 5 of them are there already.
TuneUpItem Pieces(i32 price, i64 most, opt<i64> group = {}) {
  // Room is MaxStock less the 5 in stock, so a limit of 7 leaves room for two.
  return {
      .OptionId = 2, .IsPurchase = true, .Costs = {price}, .Stock = 5, .MaxStock = most, .DailyLimitGroupId = group};
}

}  // namespace

TEST(TuneUpPlan, APressBuysWhatTheOreAndTheLimitsAllow) {
  using enum Magnifications;
  struct Case {
    const char* name;
    TuneUpItem item;
    i32 ore;
    Magnifications magnification;
    i32 count, cost;
    Refusals refusal;
    const char* text;
  };
  for (auto& c : {
           // 350 ore pays 100 + 200 but not the 300 after it, hence two levels for 300. Levels may
           // also be paid in part, as with 50 of 100 in the next case, while pieces cannot: 20 ore
           // against a price of 30 is refused.
           Case{"ten levels, as far as it goes", Levels({100, 200, 300}), 350, Times10, 2, 300, Refusals::None,
                "強化×2"},
           Case{"less than a level", Levels({100, 200}), 50, Max, 1, 50, Refusals::None, "投入"},
           Case{"no ore", Levels({100}), 0, Single, 1, 0, Refusals::Shortage, "投入"},
           Case{"at the end", Levels({}), 100, Single, 0, 0, Refusals::MaxLevel, "強化"},
           Case{"as many as can be paid", Pieces(30, 99), 100, Max, 3, 90, Refusals::None, "最大購入"},
           Case{"too dear", Pieces(30, 99), 20, Max, 1, 30, Refusals::OverCost, "最大購入"},
           Case{"room for two", Pieces(10, 7), 100, Max, 2, 20, Refusals::None, "最大購入"},
           Case{"three a day", Pieces(10, 99, 7), 100, Times10, 3, 30, Refusals::None, "購入×3"},
           Case{"a gift", Pieces(0, 2'000'000'000), 0, Max, 1'999'999'995, 0, Refusals::None, "最大購入"},
           Case{"no room", Pieces(10, 5, 7), 100, Single, 0, 10, Refusals::OverStock, "購入"},
       }) {
    // The limit of three is in each plan but binds just the items that name group 7.
    TuneUpPlan plan{.Items = {c.item}, .Ore = c.ore, .DailyLimits = {{7, 3}}};
    auto offer = plan.OfferFor(c.item, c.magnification);
    EXPECT_EQ(offer.Count, c.count) << c.name;
    EXPECT_EQ(offer.Cost, c.cost) << c.name;
    EXPECT_EQ(offer.Refusal, c.refusal) << c.name;
    EXPECT_EQ(ButtonText(c.item, offer, c.magnification), c.text) << c.name;
  }
}

TEST(TuneUpPlan, PressesAddUpAndTheRestOfTheOreCountsTowardsTheNextLevel) {
  TuneUpPlan plan{.Items = {Levels({100, 200, 300}, 0.5), Pieces(20, 99, 7)}, .Ore = 370, .DailyLimits = {{7, 3}}};
  plan.Take(1, 1);
  plan.Take(1, 1);
  plan.Take(2, 1);
  // 370 - 100 - 200 - 20 leaves 50. The half fill at the start does not lower the first price.
  EXPECT_EQ(plan.Ore, 50);
  plan.Take(1, 1);
  EXPECT_EQ(plan.Ore, 0);
  EXPECT_EQ(plan.Items[0].Level, 2);
  // The third press on the levels pays the remaining 50 towards a cost of 300, so the level stays
  // at 2 and the fill becomes a sixth.
  EXPECT_NEAR(plan.Items[0].Fill, 50. / 300, 1e-6);
  EXPECT_EQ(plan.Items[1].Stock, 6);
  EXPECT_EQ(plan.DailyLimits[0].Left, 2);
  std::vector<std::pair<i32, i32>> sent;
  for (auto& press : plan.Chosen) sent.emplace_back(press->OptionId, press->Amount);
  // Presses in a row on the same option are joined into one entry. After another option a new
  // entry begins, which keeps the order in which things were bought.
  EXPECT_THAT(sent, ElementsAre(std::pair(1, 2), std::pair(2, 1), std::pair(1, 1)));
}
