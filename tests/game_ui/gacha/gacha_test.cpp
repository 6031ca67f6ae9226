/*
 * Checks a gacha draw from its rates to its staging: how lucky a result is, which calls and cards
 * lead up to it, how the chances are worded and how a wishlist fills. Random choices are made
 * repeatable by a scripted source of numbers, so the order in which the code draws them is part of
 * what is tested. The rate tests share a pair of boxes, nine ordinary prizes and one that is Ssr
 * for certain.
 */
#include <gmock/gmock.h>

#include "api/records/all.h"
#include "base/random.h"
#include "game_ui/gacha/draw_results.h"
#include "game_ui/gacha/gacha_rate.h"
#include "game_ui/gacha/wishlist.h"
#include "game_ui/gacha_draw/calling_plan.h"

using enum CharacterRarities;
using testing::ElementsAre;

namespace {

/// These numbers in their order, and then 0.
struct Chances {
  explicit Chances(std::vector<double> numbers) {
    // The source is set for the whole program, so the destructor has to take it away again, or the
    // script would go on in later tests. The lambda keeps its own copy of the numbers and its
    // place in them.
    Random::SetSource(
        [numbers, next = std::size_t()]() mutable { return next < numbers.size() ? numbers[next++] : 0.0; });
  }
  ~Chances() { Random::SetSource({}); }
};

// Leaving out cards makes the student new to the player. A count of 0 does not.
DrawnStudent Student(i64 id, CharacterRarities rarity, opt<i32> cards = {}) {
  return {.CharacterMasterId = id, .Rarity = rarity, .StyleCardCount = cards};
}

// Student 3 is featured in both boxes, student 1 is in the first alone, and student 2 is listed in
// the second with a chance of 0.
list<one<GachaLineupBox>> TwoBoxes() {
  auto thing = [](i64 id, f32 chance, bool canWish = false) {
    return one(GachaLineupBoxThing{
        .ThingType = ThingTypes::Character, .ThingId = id, .Probability = chance, .CanSelectWish = canWish});
  };
  return {
      one(GachaLineupBox{.RarityProbabilities = rarity_rates{{GachaRarities::Ssr, 0.03f}, {GachaRarities::R, 0.97f}},
                         .PrizeCount = 9,
                         .ThingProbabilities = {thing(1, 0.97f), thing(2, 0.02f)},
                         .PickupThingProbabilities = {thing(3, 0.01f)}}),
      one(GachaLineupBox{.RarityProbabilities = rarity_rates{{GachaRarities::Ssr, 1.f}},
                         .PrizeCount = 1,
                         .ThingProbabilities = {thing(2, 0)},
                         .PickupThingProbabilities = {thing(3, 1)}})};
}

// The space stays even when the caption is empty, hence the " 97.00%" expected below.
std::vector<std::string> Read(const std::vector<PrizeRateText>& rates) {
  std::vector<std::string> texts;
  for (auto& rate : rates) texts.push_back(rate.Caption + " " + rate.Rate);
  return texts;
}

}  // namespace

TEST(Gacha, LuckIsToldByTheBestStudent) {
  DrawResult result{.PickUpCharacterMasterIds = {7}};
  auto luck = [&](DrawnStudent student) {
    result.Characters = {Student(1, R), student};
    return result.LuckOutcome();
  };
  // Being featured doesn't help a student below Ssr.
  EXPECT_EQ(luck(Student(7, Sr)), LuckOutcomeTypes::Miss);
  EXPECT_EQ(luck(Student(7, Ssr, 20)), LuckOutcomeTypes::HasSsr);
  EXPECT_EQ(luck(Student(2, Ssr, 0)), LuckOutcomeTypes::HasSsr) << "a count of zero is no new student either";
  EXPECT_EQ(luck(Student(2, Ssr)), LuckOutcomeTypes::HasNewSsr);
  EXPECT_EQ(luck(Student(7, Ssr)), LuckOutcomeTypes::HasNewPickUp);
}

TEST(Gacha, WeightsNeedNotAddUpToOne) {
  // Weights 8 and 2 meet at 8 / 10 = 0.8, and that border belongs to the second place.
  for (auto [number, place] : {std::pair(0.0, 0), {0.79, 0}, {0.8, 1}, {0.999, 1}}) {
    Chances chances({number});
    EXPECT_EQ(ChooseByProbabilities({8, 2}), place) << number;
  }
}

/// Each choice takes one number, and those that aren't made take none.
TEST(Gacha, OnlyFeaturedStudentsCall) {
  DrawResult result{.Characters = {Student(1, R), Student(2, Ssr), Student(3, Ssr, 20)}, .SsrOnlyPrizeCounts = {3}};
  {
    Chances chances({0.6, 0, 0.9, 0, 0.7});  // cyber, balloon, delivery, look, card 2
    auto plan = Generate(result);
    EXPECT_EQ(plan.IntroTriggerType, IntroTriggerTypes::Intro1);
    // Two Ssr students were drawn, but none is featured yet, so nobody calls.
    EXPECT_FALSE(plan.Caller);
    EXPECT_TRUE(plan.CyberStart);
    EXPECT_EQ(plan.DeliveryTriggerType, DeliveryTriggerTypes::Delivery5);
    // Student 2 is Ssr, yet 0.7 gives her an Sr card: a card may promise less than it holds.
    EXPECT_THAT(plan.CardRarities, ElementsAre(R, Sr, Ssr)) << "the last card could be nothing else";
  }
  result.PickUpCharacterMasterIds = {3};
  // One number more than above, because a featured student brings one more choice. The 0.7 for
  // card 2 therefore moves to the sixth place.
  Chances chances({0.9, 0, 0, 0, 0, 0.7});  // she calls, although the player knows her
  auto plan = Generate(result);
  EXPECT_EQ(plan.IntroTriggerType, IntroTriggerTypes::Intro2);
  // Stops the test here, since the next line reads through Caller.
  ASSERT_TRUE(plan.Caller);
  EXPECT_EQ(plan.Caller->CharacterMasterId, 3);
  EXPECT_THAT(plan.CardRarities, ElementsAre(R, Sr, Ssr));
}

TEST(Gacha, RatesAreToldForEachPartOfADraw) {
  auto boxes = TwoBoxes();
  // The ranges come from adding up the prize counts: 9 prizes are places 1 to 9, and the next one
  // is place 10.
  EXPECT_THAT(Read(TextsOf(RarityRatesOf(boxes, GachaRarities::Ssr))), ElementsAre("1～9枠目 3.00%", "10枠目 100.00%"));
  EXPECT_THAT(Read(TextsOf(RarityRatesOf(boxes, GachaRarities::Sr))), ElementsAre("1～9枠目 0.00%", "10枠目 0.00%"));
  auto rates = CharacterRatesOf(boxes);
  ASSERT_EQ(rates.size(), 3u);
  EXPECT_EQ(rates[0].CharacterMasterId, 3);
  // The second argument replaces the text for a chance of 0, which is otherwise told as 0.00%.
  EXPECT_THAT(Read(TextsOf(rates[1].PrizeRates, "--%")), ElementsAre("1～9枠目 2.00%", "10枠目 --%"));
  // Student 1 is in one box alone, so there is one rate and no caption.
  EXPECT_THAT(Read(TextsOf(rates[2].PrizeRates, "--%")), ElementsAre(" 97.00%"));

  auto info = GenerateProbabilityInfo({.Boxes = boxes});
  EXPECT_THAT(info.PickUpCharacterMasterIds, ElementsAre(3));
  EXPECT_THAT(info.SsrOnlyPrizeCounts, ElementsAre(1)) << "the smallest box is counted first";
}

TEST(Gacha, WishesFillTheChosenPlaceAndThenTheFirstEmptyOne) {
  WishSlots slots{.Selected = 2};
  // Places count from 1. Student 10 takes place 2, then 11 takes the first empty place, 1, and 12
  // takes place 3, which leaves place 4 selected.
  for (i64 student : {10, 11, 12}) slots.Choose(student);
  EXPECT_THAT(slots.CharacterMasterIds, ElementsAre(11, 10, 12, 0));
  slots.Choose(10);
  EXPECT_THAT(slots.CharacterMasterIds, ElementsAre(11, 0, 12, 0));
  EXPECT_EQ(slots.Selected, 4) << "whoever is taken out moves nothing";
  // 13 goes to place 4, which was still selected, and the selection then moves to the gap at place
  // 2.
  slots.Choose(13);
  EXPECT_EQ(slots.Selected, 2);
  slots.Choose(14);
  slots.Choose(15);
  EXPECT_THAT(slots.CharacterMasterIds, ElementsAre(11, 15, 12, 13)) << "the last one to be filled is replaced";
}
