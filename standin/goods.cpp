/*
 * Gives players things and takes payment from them. Give is the way in for rewards: it sorts by
 * kind, turns students and memories that are owned already into items, and sends what doesn't fit
 * in the bags to the inbox. GivePackage hands a whole reward package to it and collects what was
 * received, while Send puts things straight into the inbox. On the paying side, Pay checks the
 * full price through CanPay before it takes anything, and PayEither works out a mixed price and
 * leaves the taking to Pay.
 */
#include "standin/goods.h"

#include <numeric>
#include <tuple>

#include "api/records/all.h"
#include "standin/lineups.h"
#include "standin/progress.h"
#include "standin/spots.h"
#include "standin/status.h"

namespace standin {

namespace {

constexpr int MedalsForAKnownMemory = 10;
constexpr i64 Medal = 21002, PresentForFullBags = 3;

/// Style cards for somebody who is there already.
int CardsFor(CharacterRarities rarity) {
  // Any rarity other than R and Sr gives 50.
  return rarity == CharacterRarities::R ? 10 : rarity == CharacterRarities::Sr ? 20 : 50;
}

/// As many as there is room for. The others wait among the presents.
void GiveItem(Call& call, Things& received, ReceivedThing thing) {
  auto& player = call.player;
  auto item = player.For<&Item::ItemMasterId>(Known(call.world.Find<ItemMaster>(*thing.Id))->Id);
  auto others = thing.Quantity;
  // With 30 given and room for 20, 20 go into the stock and 10 become a present. The list of
  // received things then has two entries, the second marked as sent to the inbox.
  thing.Quantity = static_cast<i32>(std::min<i64>(others, RoomFor(call, *thing.Id)));
  others -= thing.Quantity;
  if (thing.Quantity > 0) {
    player.Edit(item, [&](Item& i) { i.Stock += thing.Quantity, i.OverallStock += thing.Quantity; });
    received.push_back(thing);
  }
  if (others <= 0) return;
  Send(call, PresentForFullBags, ThingTypes::Item, *thing.Id, others);
  thing.Quantity = others, thing.SentInbox = true;
  received.push_back(thing);
}

/// A student brings skills at their first level and three modules.
void GiveCharacter(Call& call, ReceivedThing& thing) {
  auto& [world, player, now, everyone] = call;
  auto style = Known(world.Find<CharacterMaster>(*thing.Id));
  // Somebody known becomes cards by changing the thing itself, which Give then hands to GiveItem.
  // Two more of an Sr style make 20 * 2 = 40 cards, and the original type and id stay noted for
  // display.
  if (player.With<&Character::CharacterMasterId>(style->Id)) {
    auto card = world.With<&CharacterLimitBreakItemMaster::CharacterMasterId>(style->Id)->ItemMasterId;
    thing = {.Type = ThingTypes::Item,
             .Id = i64(card),
             .Quantity = CardsFor(style->DefaultRarity) * thing.Quantity,
             .OriginalType = ThingTypes::Character,
             .OriginalId = style->Id};
    return;
  }
  // Added before the modules, which refer to the id of this row.
  auto character = player.Add(Character{.CharacterMasterId = style->Id,
                                        .CharacterRarity = style->DefaultRarity,
                                        .Level = 1,
                                        .AffectionLevel = 1,
                                        .OperatingSystemLevel = 1});
  for (auto& skill : world.AllWith<&CharacterSkillMaster::CharacterMasterId>(style->Id)) {
    player.Add(CharacterSkill{.CharacterMasterId = style->Id, .CharacterSkillMasterId = skill->Id, .Level = 1});
  }
  for (auto& module : world.AllWith<&ModuleMaster::CharacterType>(static_cast<i64>(style->Type))) {
    player.Add(Module{.CharacterId = character->Id, .ModuleMasterId = module->Id, .Tier = 1, .Level = 1});
  }
  // Several styles can share one base. It is added with the first of them, whose costume it wears,
  // and later styles leave it as it is.
  if (!player.With<&CharacterBase::CharacterBaseMasterId>(style->CharacterBaseMasterId)) {
    player.Add(
        CharacterBase{.CharacterBaseMasterId = style->CharacterBaseMasterId, .CostumeCharacterMasterId = style->Id});
  }
  ShowUpAtSpots(call, *style);
  // Power, level link and lineups are worked out from the rows, so they come after all of them
  // have been added.
  RefreshCombatPower(world, player, {character});
  RefreshLevelLink(world, player);
  RefreshLineups(world, player);
}

void GiveMemory(Call& call, ReceivedThing& thing) {
  if (!call.player.With<&Memory::MMemoryId>(*thing.Id)) {
    call.player.Add(Memory{.MMemoryId = Known(call.world.Find<MemoryMaster>(*thing.Id))->Id, .ReceivedAt = call.now});
    return Count(call, MissionConditionTypes::GetMemoryCount);
  }
  // Three of a known memory give 30 medals. The right side is complete before it is assigned, so
  // the original id is still the memory's.
  thing = {.Type = ThingTypes::Item,
           .Id = Medal,
           .Quantity = MedalsForAKnownMemory * thing.Quantity,
           .OriginalType = ThingTypes::Memory,
           .OriginalId = thing.Id};
}

/// Whether this is a student or a memory that the player doesn't have yet. Further ones turn into something else.
bool IsNew(const Player& player, ThingTypes type, i64 id) {
  return (type == ThingTypes::Character && !player.With<&Character::CharacterMasterId>(id)) ||
         (type == ThingTypes::Memory && !player.With<&Memory::MMemoryId>(id));
}

}  // namespace

void Give(Call& call, Things& received, ThingTypes type, i64 id, i64 quantity) {
  auto& player = call.player;
  // One is given alone first, so that only the others turn into items: 3 of a new Sr style make
  // one student and 40 cards. After the first, the thing is no longer new and the split doesn't
  // repeat.
  if (quantity > 1 && IsNew(player, type, id)) {
    Give(call, received, type, id, 1);
    return Give(call, received, type, id, quantity - 1);
  }
  // Kinds such as money have no id; a 0 is passed on as none.
  ReceivedThing thing{.Type = type, .Id = id ? opt<i64>(id) : std::nullopt, .Quantity = static_cast<i32>(quantity)};
  switch (type) {
    case ThingTypes::Character: GiveCharacter(call, thing); break;
    case ThingTypes::Memory: GiveMemory(call, thing); break;
    case ThingTypes::Money: player.Edit(player.Only<Currency>(), [&](Currency& c) { c.Money += quantity; }); break;
    case ThingTypes::FreeGem: player.Edit(player.Only<Currency>(), [&](Currency& c) { c.FreeGem += quantity; }); break;
    case ThingTypes::PaidGem: player.Add(PaidGem{.ReceivedDate = call.now, .Gem = quantity}); break;
    // Looking the row up this way creates it where it is lacking, so nothing else is needed, and
    // giving a frame twice changes nothing.
    case ThingTypes::ThumbnailFrame: player.For<&ThumbnailFrame::ThumbnailFrameMasterId>(id); break;
    case ThingTypes::Trophy:
      if (!player.With<&Trophy::TrophyMasterId>(id)) player.Add(Trophy{.TrophyMasterId = id, .IsNew = true});
      break;
    case ThingTypes::HomeSoundtrack: player.For<&HomeSoundtrack::HomeSoundtrackMasterId>(id); break;
    case ThingTypes::PlayerRankPoint: AddRankPoints(call, static_cast<i32>(quantity)); break;
    case ThingTypes::MissionPoint: AddMissionPoints(call, id, static_cast<i32>(quantity)); break;
    case ThingTypes::MiningLevelPoint: AddMiningPoints(call, static_cast<i32>(quantity)); break;
    case ThingTypes::CircleRankPoint: AddCirclePoints(call, static_cast<i32>(quantity)); break;
    case ThingTypes::LocationUnlockPoint:
      player.Edit(player.For<&LocationUnlockPoint::LocationUnlockPointMasterId>(id),
                  [&](LocationUnlockPoint& points) { points.Quantity += static_cast<i32>(quantity); });
      break;
    default: break;  // an item, or nothing that a player could hold
  }
  // Asks for the type of the thing, not the one passed in, because a known student or memory has
  // become an item by now.
  if (thing.Type == ThingTypes::Item) GiveItem(call, received, thing);
  else received.push_back(thing);
}

Things GivePackage(Call& call, i64 rewardPackage) {
  Things received;
  auto rewards = call.world.AllWith<&RewardMaster::RewardPackageMasterId>(rewardPackage);
  // Rewards of equal order stay in the order of the definitions.
  std::ranges::stable_sort(rewards, {}, [](auto& reward) { return reward->Order; });
  for (auto& reward : rewards) Give(call, received, reward->ThingType, reward->ThingId, reward->ThingQuantity);
  return received;
}

void Add(Things& all, const Things& more) {
  // Two things are equal if all but their quantity agrees. What went to the inbox is therefore
  // listed apart from what is in the bags, even for the same item.
  auto kind = [](const ReceivedThing& t) {
    return std::tuple(t.Type, *t.Id, *t.OriginalType, *t.OriginalId, *t.AfterPhase, t.SentInbox);
  };
  for (auto& thing : more) {
    auto equal = std::ranges::find(all, kind(*thing), [&](auto& other) { return kind(*other); });
    if (equal == all.end()) all.push_back(thing);
    else equal->Edit().Quantity += thing->Quantity;
  }
}

bool CanBeSent(ThingTypes type) {
  using enum ThingTypes;
  // These points can't wait in the inbox. The Send for packages leaves them out without a word.
  return type != MissionPoint && type != LocationUnlockPoint && type != CircleRankPoint;
}

void Send(Call& call, i64 message, const std::vector<i64>& rewardPackages) {
  // Equal things from all packages become one present: 100 and 50 of the same item arrive as 150.
  std::map<std::pair<ThingTypes, i64>, i64> sums;
  for (auto package : rewardPackages) {
    for (auto& reward : call.world.AllWith<&RewardMaster::RewardPackageMasterId>(package)) {
      if (CanBeSent(reward->ThingType)) sums[{reward->ThingType, reward->ThingId}] += reward->ThingQuantity;
    }
  }
  for (auto& [thing, quantity] : sums) Send(call, message, thing.first, thing.second, quantity);
}

void Send(Call& call, i64 message, ThingTypes type, i64 id, i64 quantity) {
  call.player.Add(Inbox{.InboxMessageMasterId = message,
                        .ThingType = type,
                        .ThingId = id,
                        .Quantity = static_cast<i32>(quantity),
                        .SentAt = call.now,
                        .ExpiredAt = call.now + PresentsStay});
}

i64 StockOf(const Player& player, i64 item) { return player.With<&Item::ItemMasterId>(item)->Stock; }

i64 RoomFor(const Call& call, i64 item) {
  // A stock above the maximum gives 0 and not a negative room, so that GiveItem never takes
  // anything away.
  return std::max<i64>(0, call.world.Find<ItemMaster>(item)->MaxStock - StockOf(call.player, item));
}

i64 GemsOf(const Player& player, GemTypes type) {
  i64 gems = 0;
  // The type is a set of flags, so a price open to both kinds counts free and paid gems together.
  if (Has(type, GemTypes::Free)) gems += player.First<Currency>([](auto&) { return true; })->FreeGem;
  if (Has(type, GemTypes::Paid)) {
    for (auto& lot : player.All<PaidGem>()) gems += lot->Gem;
  }
  return gems;
}

bool CanPay(const Player& player, const Price& price) {
  // One item may stand in the price twice. With 50 in stock, two entries of 30 would each pass
  // alone, but their sum of 60 doesn't.
  std::map<i64, i64> needed;
  for (auto& [item, quantity] : price.items) needed[item] += quantity;
  return player.First<Currency>([](auto&) { return true; })->Money >= price.money &&
         GemsOf(player, price.gemType) >= price.gems &&
         std::ranges::all_of(needed, [&](auto& need) { return StockOf(player, need.first) >= need.second; });
}

void Pay(Call& call, const Price& price) {
  auto& player = call.player;
  // Everything is checked before the first change, so a refused price takes nothing.
  if (!CanPay(player, price)) throw Refusal{"shortage", "必要なアイテムが足りません。"};
  for (auto& [item, quantity] : price.items) {
    player.Edit(player.With<&Item::ItemMasterId>(item), [&](Item& i) { i.Stock -= quantity; });
  }
  auto rest = price.gems;
  if (price.money || (rest && Has(price.gemType, GemTypes::Free))) {
    player.Edit(player.Only<Currency>(), [&](Currency& currency) {
      currency.Money -= price.money;
      // Free gems go first and paid lots cover the rest. For 100 gems with 70 free, 30 remain: a
      // lot of 20 is used up and removed, and a lot of 50 shrinks to 40.
      auto free = Has(price.gemType, GemTypes::Free) ? std::min(rest, currency.FreeGem) : 0;
      currency.FreeGem -= free;
      rest -= free;
    });
  }
  for (auto& lot : player.All<PaidGem>()) {
    if (rest == 0) break;
    auto paid = std::min(rest, lot->Gem);
    rest -= paid;
    if (paid == lot->Gem) player.Remove(lot);
    else player.Edit(lot, [&](PaidGem& l) { l.Gem -= paid; });
  }
}

void PayEither(Call& call, const std::vector<Alternative>& alternatives) {
  i64 whole = 1;
  // The price is split into shares that each way can express in whole pieces. For 2 of A or 3 of B
  // there are 6 shares, so an A is worth 3 and a B 2.
  for (auto& way : alternatives) whole = std::lcm(whole, way.quantity);
  if (whole == 0) return;  // one of them costs nothing
  auto rest = whole;
  Price price{.gemType = GemTypes{}};
  for (auto& way : alternatives) {
    auto worth = whole / way.quantity;
    bool isLast = &way == &alternatives.back();
    // Owning one A, the player pays it and has 3 shares left. B is the last way, so 3 / 2 is
    // rounded up and 2 are taken. Earlier ways round down, leaving the remainder to those after
    // them.
    auto wanted = rest / worth + (isLast && rest % worth > 0);  // a whole piece for what is less than one
    auto taken = std::min(wanted, way.item ? StockOf(call.player, way.item) : GemsOf(call.player, way.gemType));
    rest -= std::min(rest, taken * worth);
    if (way.item) price.AddItem(way.item, taken);
    else price.gems += taken, price.gemType = price.gemType | way.gemType;
  }
  // Nothing has been taken up to here. An empty list of ways ends here too, since its one share
  // stays unpaid.
  if (rest > 0) throw Refusal{"shortage", "必要なアイテムが足りません。"};
  Pay(call, price);
}

}  // namespace standin
