#include "standin/lineups.h"

#include <algorithm>
#include <array>
#include <map>

#include "api/records/character.h"

namespace standin {

namespace {

using Chances = list<one<GachaLineupBoxThing>>;

struct RarityChance {
  CharacterRarities rarity;
  double chance;
};
/// The rarest first. The last ones make room for those who are featured.
using Mixture = std::vector<RarityChance>;
constexpr double SsrChance = 0.03, SrChance = 0.185;
const Mixture Everybody{{CharacterRarities::Ssr, SsrChance},
                        {CharacterRarities::Sr, SrChance},
                        {CharacterRarities::R, 1 - SsrChance - SrChance}};
const Mixture AtLeastSr{{CharacterRarities::Ssr, SsrChance}, {CharacterRarities::Sr, 1 - SsrChance}};
const Mixture OnlySsr{{CharacterRarities::Ssr, 1}};
constexpr int StepWithSsr = 3;
/// How many times as often as others those who are featured come, where the draw says nothing of it.
constexpr double UsualPickup = 2;

GachaRarities RarityOf(const GameWorld& world, const GachaLineupBoxThing& thing) {
  switch (world.Find<CharacterMaster>(thing.ThingId)->DefaultRarity) {
    case CharacterRarities::Ssr: return GachaRarities::Ssr;
    case CharacterRarities::Sr: return GachaRarities::Sr;
    default: return GachaRarities::R;
  }
}

/// What is told of each rarity is the sum of what is told of its students.
void SumUp(const GameWorld& world, GachaLineupBox& box) {
  std::map<GachaRarities, double> sums;
  for (auto* things : {&box.PickupThingProbabilities, &box.ThingProbabilities}) {
    for (auto& thing : *things) sums[RarityOf(world, *thing)] += thing->Probability;
  }
  rarity_rates rates;
  for (auto& [rarity, sum] : sums) rates[rarity] = static_cast<f32>(sum);
  box.RarityProbabilities = rates;
}

struct Plan {
  const GameWorld& world;
  std::vector<i64> featured;
  double pickup;
  bool takesWishes;

  GachaLineupBox Box(i64 id, i32 prizes, const Mixture& mixture) const {
    GachaLineupBox box{.GachaBoxMasterId = id, .PrizeCount = prizes};
    double rest = 1;
    for (auto& [rarity, chance] : mixture) {
      auto styles = world.AllWith<&CharacterMaster::DefaultRarity>(static_cast<i64>(rarity));
      if (styles.empty()) continue;
      auto isFeatured = [&](auto& style) { return std::ranges::count(featured, style->Id) > 0; };
      auto weight = [&](auto& style) { return isFeatured(style) ? pickup : 1; };
      double weights = 0;
      for (auto& style : styles) weights += weight(style);
      bool isLast = &rarity == &mixture.back().rarity;
      auto usual = isLast ? rest / weights : chance / static_cast<double>(styles.size());
      for (auto& style : styles) {
        auto& things = isFeatured(style) ? box.PickupThingProbabilities : box.ThingProbabilities;
        things.push_back(GachaLineupBoxThing{.ThingType = ThingTypes::Character,
                                             .ThingId = style->Id,
                                             .Quantity = 1,
                                             .Probability = static_cast<f32>(usual * weight(style)),
                                             .CanSelectWish = takesWishes});
      }
      rest -= usual * weights;
    }
    SumUp(world, box);
    return box;
  }
};

/// Of the four wishes for each attribute, the first ones weigh most. What they gain comes from others of their rarity,
/// never from who is featured.
void Favour(const GameWorld& world, GachaLineupBox& box, const std::vector<i64>& wishes) {
  constexpr std::array<f32, 4> Weights{4, 3, 2, 1};
  std::map<GachaRarities, f32> before, after;
  for (auto& thing : box.ThingProbabilities) {
    auto rarity = RarityOf(world, *thing);
    auto wish = std::ranges::find(wishes, thing->ThingId);
    before[rarity] += thing->Probability;
    if (wish != wishes.end()) {
      thing.Edit().Probability *= Weights[static_cast<std::size_t>(wish - wishes.begin()) % Weights.size()];
    }
    after[rarity] += thing->Probability;
  }
  for (auto& thing : box.ThingProbabilities) {
    auto rarity = RarityOf(world, *thing);
    thing.Edit().Probability *= before[rarity] / after[rarity];
  }
}

/// Somebody new: one of the rarest while there is one, then anybody. Who knows all of them meets one of the rarest.
void LeaveOutKnown(const GameWorld& world, const Player& player, GachaLineupBox& box) {
  auto places = std::array{&box.PickupThingProbabilities, &box.ThingProbabilities};
  auto keep = [&](auto stays) {
    if (std::ranges::none_of(places, [&](auto* things) { return std::ranges::any_of(*things, stays); })) return false;
    for (auto* things : places) std::erase_if(*things, [&](auto& thing) { return !stays(thing); });
    return true;
  };
  auto isNew = [&](auto& thing) { return !player.With<&Character::CharacterMasterId>(thing->ThingId); };
  auto isRarest = [&](auto& thing) { return RarityOf(world, *thing) == GachaRarities::Ssr; };
  keep(isNew), keep(isRarest);
  f32 left = 0;
  for (auto* things : places) {
    for (auto& thing : *things) left += thing->Probability;
  }
  for (auto* things : places) {
    for (auto& thing : *things) thing.Edit().Probability /= left;
  }
}

bool IsForStrangers(const GameWorld& world, const GachaDetailMaster& detail) {
  return world.Find<GachaMaster>(detail.GachaMasterId)->Type == GachaTypes::NotPossessionTicket;
}

}  // namespace

void AddGachaLineups(GameWorld& world) {
  for (auto& detail : world.All<GachaDetailMaster>()) {
    auto type = world.Find<GachaMaster>(detail->GachaMasterId)->Type;
    auto written = std::atof(std::string(detail->PickupText).c_str());
    Plan plan{.world = world,
              .featured = {},
              .pickup = written > 0 ? written : UsualPickup,
              .takesWishes = type == GachaTypes::Normal};
    for (auto& thing : world.With<&GachaPickup::GachaMasterId>(detail->GachaMasterId)->Things) {
      plan.featured.push_back(*thing->CharacterMasterId);
    }
    GachaLineup lineup{.Id = detail->Id, .GachaDetailMasterId = detail->Id};
    if (type == GachaTypes::Ticket) {
      lineup.Boxes.push_back(plan.Box(1, 1, OnlySsr));
    } else if (detail->DisplayPrizeCount == 1) {
      lineup.Boxes.push_back(plan.Box(1, 1, Everybody));
    } else {
      bool endsWithSsr = type == GachaTypes::Tutorial || *detail->Step == StepWithSsr;
      lineup.Boxes.push_back(plan.Box(1, detail->DisplayPrizeCount - 1, Everybody));
      lineup.Boxes.push_back(plan.Box(2, 1, endsWithSsr ? OnlySsr : AtLeastSr));
    }
    world.Put(lineup);
  }
}

GachaLineup LineupFor(const GameWorld& world, const Player& player, const GachaDetailMaster& detail) {
  auto lineup = *Known(world.With<&GachaLineup::GachaDetailMasterId>(detail.Id));
  auto wishes = WishesOf(*player.With<&GachaWish::GachaMasterId>(detail.GachaMasterId));
  bool isForStrangers = IsForStrangers(world, detail);
  if (wishes.empty() && !isForStrangers) return lineup;
  for (auto& each : lineup.Boxes) {
    auto& box = each.Edit();
    if (isForStrangers) LeaveOutKnown(world, player, box);
    if (!wishes.empty()) Favour(world, box, wishes);
    SumUp(world, box);
  }
  return lineup;
}

void RefreshLineups(const GameWorld& world, Player& player) {
  for (auto& detail : world.All<GachaDetailMaster>()) {
    if (!IsForStrangers(world, *detail)) continue;
    auto lineup = LineupFor(world, player, *detail);
    if (auto own = player.Find<GachaLineup>(lineup.Id)) player.Edit(own, [&](GachaLineup& row) { row = lineup; });
    else player.Add(lineup);
  }
}

std::vector<i64> WishesOf(GachaWish wish) {
  std::vector<i64> wishes;
  for (auto* place : PlacesOf(wish)) {
    if (!*place) return {};
    wishes.push_back(**place);
  }
  return wishes;
}

}  // namespace standin
