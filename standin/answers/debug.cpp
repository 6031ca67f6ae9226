/*
 * Answers debug requests by changing the player's state directly, without the play that would
 * normally lead there. AddDebugAnswers ties the routes to the helpers above it. Gifts go through
 * the local Give, which checks the amount before anything is handed over. Where levels or gear are
 * edited, the combat power has to be refreshed afterwards.
 */
#include "api/endpoints/debug.h"

#include <fmt/core.h>

#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/goods.h"
#include "standin/income.h"
#include "standin/perks.h"
#include "standin/progress.h"
#include "standin/status.h"

namespace standin {

namespace {

// A signed 32-bit count has room for 214 gifts of this size.
constexpr i64 Most = 10'000'000;
constexpr i32 Plenty = 100, EnoughForAllLevels = 100'000;

/// A sum that can be given again and again before a count overflows.
i64 Checked(i64 amount) {
  // Zero and the limit itself both pass; a negative amount or 10'000'001 is refused.
  if (amount < 0 || amount > Most) throw Refusal{"amount", "数が正しくありません。"};
  return amount;
}

void Give(Call& call, ThingTypes type, i64 id, i64 quantity) {
  // The shared Give wants a list for what was received. It is dropped here, since these answers
  // report success alone.
  Things received;
  Give(call, received, type, id, Checked(quantity));
}

template <class Master>
void GiveAll(Call& call, ThingTypes type, i64 quantity) {
  // One gift for each row of the master table, so the quantity is per kind and not a total.
  for (auto& master : call.world.All<Master>()) Give(call, type, master->Id, quantity);
}

one<BooleanResult> GiveEverything(Call& call) {
  GiveAll<CharacterMaster>(call, ThingTypes::Character, 1);
  GiveAll<MemoryMaster>(call, ThingTypes::Memory, 1);
  GiveAll<ItemMaster>(call, ThingTypes::Item, Plenty);
  // Exactly the limit of Checked; a larger sum here would make the whole answer fail, after the
  // gifts above were made.
  Give(call, ThingTypes::Money, 0, 10'000'000);
  Give(call, ThingTypes::FreeGem, 0, 100'000);
  return Done();
}

one<BooleanResult> GiveGrownStudents(Call& call) {
  GiveAll<CharacterMaster>(call, ThingTypes::Character, 1);
  // Runs after the gifts, so it covers new characters and those owned before alike.
  for (auto& character : call.player.All<Character>()) {
    // The highest level depends on the rarity this character has now, not on the master's row.
    auto limit = call.world.With<&CharacterLevelLimitMaster::Rarity>(static_cast<i64>(character->CharacterRarity));
    call.player.Edit(character, [&](Character& c) { c.Level = limit->MaxLevel; });
  }
  // Once for all, after the last level is set; earlier it would reckon with old levels.
  RefreshCombatPower(call.world, call.player, call.player.All<Character>());
  return Done();
}

one<BooleanResult> SetGear(Call& call, opt<i64> style, opt<i64> master, opt<i32> order, opt<i64> effect,
                           opt<i64> item) {
  // Follows the ownership downwards: the style leads to the player's character, that to its
  // module, and the module with the order to one gear slot.
  auto character = Known(call.player.With<&Character::CharacterMasterId>(*style));
  auto module = Known(call.player.First<Module>(
      [&](auto& m) { return m.CharacterId == character->Id && m.ModuleMasterId == *master; }));
  // Looked up for the check alone, before a gear row is added or edited, so an unknown id leaves
  // the gear as it was.
  Known(call.world.Find<ModuleGearEffectMaster>(*effect));
  Known(call.world.Find<ModuleGearItemMaster>(*item));
  auto gear = call.player.First<ModuleGear>([&](auto& g) { return g.ModuleId == module->Id && g.Order == *order; });
  // A filled slot is reused, so setting the same order twice replaces the gear instead of adding a
  // second one.
  if (!gear) gear = call.player.Add(ModuleGear{.ModuleId = module->Id, .Order = *order});
  call.player.Edit(gear,
                   [&](ModuleGear& g) { g.ModuleGearEffectMasterId = *effect, g.ModuleGearItemMasterId = *item; });
  RefreshCombatPower(call.world, call.player, {character});
  return Done();
}

/// Replaces the volunteers' offers by these. Those who are under way stay.
one<BooleanResult> SetVolunteers(Call& call, const list<i64>& masters) {
  for (auto& work : call.player.All<Volunteer>()) {
    if (!work->StartedAt) call.player.Remove(work);
  }
  // Added as listed: an id that occurs twice makes two offers.
  for (auto id : masters) call.player.Add(Volunteer{.VolunteerMasterId = id});
  return Done();
}

/// Everything up to this place of a map is behind the player; without one, all of it.
one<BooleanResult> SetProgress(Call& call, opt<i64> location, opt<i32> sequence) {
  for (auto& map : call.world.All<LocationMaster>()) {
    if (location && map->Id != *location) continue;
    // The highest Sequence among the map's nodes marks its end; a map without nodes ends at 0.
    i32 last = 0;
    for (auto& node : call.world.AllWith<&LocationNodeMaster::LocationMasterId>(map->Id)) {
      last = std::max(last, node->Sequence);
    }
    call.player.Edit(call.player.For<&Location::LocationMasterId>(map->Id), [&](Location& l) {
      // On a map with 12 places, 99 becomes 12 and -3 becomes 0. A sequence without a location
      // goes to all maps, cut to the length of each.
      l.ClearedSequence = sequence ? std::clamp(*sequence, 0, last) : last;
      l.SequenceUpdatedAt = call.now;
    });
  }
  // Comes after the loop, so that it works from the new progress.
  OpenFunctions(call);
  return Done();
}

bool ResetTries(Call& call) {
  for (auto& location : call.player.All<Location>()) {
    call.player.Edit(location, [](Location& l) { l.DailyTryCount = 0; });
  }
  return true;
}

// Without an id it opens all functions. An id that matches none changes nothing and still answers
// true.
bool Open(Call& call, opt<i64> only) {
  for (auto& function : call.world.All<UnlockFunctionMaster>()) {
    if (only && function->Id != *only) continue;
    call.player.Edit(call.player.For<&UnlockFunction::UnlockFunctionMasterId>(function->Id),
                     [](UnlockFunction& f) { f.UnlockFunctionViewPhase = UnlockFunctionViewPhases::OpenViewed; });
  }
  return true;
}

text ActivateOffers(Call& call, const list<i64>& offers) {
  for (auto id : offers) {
    auto hours = call.world.Find<FlashMaster>(id)->ActiveHours;
    // Counted from now, so a repeated call moves the closing time instead of adding the hours to
    // it.
    call.player.Edit(call.player.For<&Flash::FlashMasterId>(id),
                     [&](Flash& flash) { flash.CloseDateTime = call.now + std::chrono::hours(hours); });
  }
  return "";
}

// Two depths of forgetting: the current run goes in either case, while the wares and the best
// level go only with the progress.
one<BooleanResult> ForgetMaze(Call& call, bool withProgress) {
  call.player.Remember().Maze = {};
  if (!withProgress) return Done();
  call.player.Remember().MazeWares.clear();
  call.player.Edit(call.player.Only<Maze>(), [](Maze& maze) {
    maze.MaxClearedLevelMasterId = std::nullopt;
    maze.CanReceiveDailyRewards = false;
  });
  return Done();
}

one<BooleanResult> Unsubscribe(Call& call, i64 id) {
  for (auto& subscription : call.player.AllWith<&Subscription::SubscriptionMasterId>(id)) {
    // The row stays and is marked as closed, for each subscription the player has under this id.
    call.player.Edit(subscription, [](Subscription& s) { s.IsClosed = true; });
  }
  return Done();
}

list<text> Describe(Call& call, i64 id) {
  // Reckoned anew from the character and what is linked to it, so the lines show the state at this
  // moment.
  auto status = StatusOf(call.world, call.player, Linked(call.player, *call.player.Find<Character>(id)));
  return {fmt::format("HP {}", status.Hp), fmt::format("攻撃 {}", status.Attack),
          fmt::format("防御 {}", status.Defence), fmt::format("行動速度 {}", status.Speed),
          fmt::format("戦闘力 {}", status.CombatPower)};
}

}  // namespace

void AddDebugAnswers(Routes& routes) {
  // Type and id must be given, as they are read without a fallback; a missing quantity means 1.
  routes.On(PostApiDebugGiveThing, [](Call& call, opt<ThingTypes> type, opt<i64> id, opt<i32> quantity) {
    Give(call, *type, *id, quantity ? *quantity : 1);
    return Done();
  });
  routes.On(PostApiDebugGiveItem, [](Call& call, i64 item, opt<i32> quantity) {
    Give(call, ThingTypes::Item, item, quantity ? *quantity : 1);
    return Done();
  });
  auto give = [&](auto& op, ThingTypes type) {
    // The type is captured by value because the handler is kept in the routes after this call of
    // give has returned.
    routes.On(op, [type](Call& call, i32 amount) {
      Give(call, type, 0, amount);
      return Done();
    });
  };
  give(PostApiDebugGiveMoney, ThingTypes::Money);
  give(PostApiDebugGivePaidGem, ThingTypes::PaidGem);
  give(PostApiDebugGiveMiningLevelPoint, ThingTypes::MiningLevelPoint);
  routes.On(PostApiDebugGiveConsumableItems, [](Call& call) {
    GiveAll<ItemMaster>(call, ThingTypes::Item, Plenty);
    return Done();
  });
  routes.On(PostApiDebugGiveCharacters, [](Call& call) {
    GiveAll<CharacterMaster>(call, ThingTypes::Character, 1);
    return Done();
  });
  routes.On(PostApiDebugGiveMemories, [](Call& call) {
    GiveAll<MemoryMaster>(call, ThingTypes::Memory, 1);
    return Done();
  });
  routes.On(PostApiDebugYokubari, GiveEverything);
  routes.On(PostApiDebugGiveEnhanceCharacters, GiveGrownStudents);
  routes.On(PostApiDebugSetModuleGear, SetGear);
  routes.On(PostApiDebugCharactersStatus, Describe);
  routes.On(PostApiDebugCharactersMaxAffection, [](Call& call) {
    for (auto& character : call.player.All<Character>()) {
      AddAffection(call, character, EnoughForAllLevels, AffectionActionType::None);
    }
    return true;
  });

  routes.On(PostApiDebugsSetMissionCount, [](Call& call, i64 mission, i64 count) {
    // Sets the count rather than adding to it, within the same limits as a gift.
    SetCount(call, Known(call.player.With<&Mission::MissionMasterId>(mission)), Checked(count));
    return Done();
  });
  routes.On(PostApiDebugCreateUVolunteers, [](Call& call) {
    AskForVolunteers(call);
    return Done();
  });
  routes.On(PostApiDebugSetVolunteers, SetVolunteers);
  routes.On(PostApiDebugModifyLocation, SetProgress);
  routes.On(PostApiDebugResetDailyTryCount, ResetTries);
  routes.On(PostApiDebugUnlockFunctionOpen, Open);
  routes.On(PostApiDebugTutorialAllComplete, [](Call& call) {
    call.player.Edit(call.player.Only<Tutorial>(), [](Tutorial& tutorial) { tutorial.ClearedStages = {-1, -1}; });
    return Done();
  });
  routes.On(PostApiDebugFlashesActivate, ActivateOffers);
  routes.On(PostApiDebugCircleAddPoint, [](Call& call, opt<i32> points) {
    // The cast back to 32 bits loses nothing, because Checked lets through at most 10'000'000.
    AddCirclePoints(call, static_cast<i32>(Checked(*points)));
    return Done();
  });
  // Both maze routes accept an id and ignore it; they differ in whether the progress goes too.
  routes.On(PostApiDebugMazeResetCurrent, [](Call& call, i64) { return ForgetMaze(call, false); });
  routes.On(PostApiDebugMazeReset, [](Call& call, i64) { return ForgetMaze(call, true); });
  auto subscribe = [](Call& call, i64 subscription) {
    Subscribe(call, subscription);
    return Done();
  };
  routes.On(PostApiDebugSubscriptionStart, subscribe);
  routes.On(PostApiDebugSubscriptionsSubscribe, subscribe);
  routes.On(PostApiDebugSubscriptionCancel, Unsubscribe);
}

}  // namespace standin
