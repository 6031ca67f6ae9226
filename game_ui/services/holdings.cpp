/*
 * Works out what the player has gained by comparing two counts of their holdings instead of
 * relying on a server answer. Holdings counts once when it is built and again in Gains, reading
 * the same database by reference, so it has to be built before the change arrives. MissedGains
 * keeps such a count across a return to the title, and ReceiveTutorialRewards uses one around a
 * single request.
 */
#include "game_ui/services/holdings.h"

#include "api/connection/api_client.h"
#include "api/connection/connection_manager.h"
#include "api/endpoints/home.h"
#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/party.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "game_ui/services/price.h"

// Count reads db, so db has to stay declared before `before` in the class: members are initialised
// in that order.
Holdings::Holdings(const IMemoryDB& db) : db(db), before(Count()) {}

std::map<std::pair<ThingTypes, i64>, i64> Holdings::Count() const {
  std::map<std::pair<ThingTypes, i64>, i64> held{{{ThingTypes::Money, 0}, MoneyOf(db)},
                                                 {{ThingTypes::FreeGem, 0}, FreeGemsOf(db)},
                                                 {{ThingTypes::PaidGem, 0}, PaidGemsOf(db)}};
  for (auto item : db.Items) held[{ThingTypes::Item, i64(item->ItemMasterId)}] = item->Stock;
  for (auto student : db.Characters) held[{ThingTypes::Character, i64(student->CharacterMasterId)}] = 1;
  // Memories are added up, as several rows may name the same one; characters, frames and trophies
  // simply count as 1.
  for (auto memory : db.Memories) ++held[{ThingTypes::Memory, i64(memory->MMemoryId)}];
  for (auto frame : db.ThumbnailFrames) held[{ThingTypes::ThumbnailFrame, i64(frame->ThumbnailFrameMasterId)}] = 1;
  for (auto trophy : db.Trophies) held[{ThingTypes::Trophy, i64(trophy->TrophyMasterId)}] = 1;
  return held;
}

list<one<ReceivedThing>> Holdings::Gains() const {
  list<one<ReceivedThing>> gains;
  // Walks over what is held now, so a thing that is gone altogether does not appear. One that was
  // not there before counts from 0: 3 then and 5 now give 2.
  for (auto& [thing, now] : Count()) {
    auto held = before.find(thing);
    auto gain = now - (held == before.end() ? 0 : held->second);
    if (gain > 0) {
      gains.push_back(ReceivedThing{.Type = thing.first, .Id = thing.second, .Quantity = static_cast<i32>(gain)});
    }
  }
  return gains;
}

opt<bool> IsOwned(const IMemoryDB& db, ThingTypes type, i64 id) {
  switch (type) {
    case ThingTypes::ThumbnailFrame: return !db.ThumbnailFrames.Naming(ref<ThumbnailFrameMaster>(id)).empty();
    case ThingTypes::Memory: return !db.Memories.Naming(ref<MemoryMaster>(id)).empty();
    case ThingTypes::Trophy: return !db.Trophies.Naming(ref<TrophyMaster>(id)).empty();
    // Empty rather than false, so that callers can tell "not owned" from "a kind this does not
    // answer for".
    default: return {};
  }
}

MissedGains::MissedGains() {
  connection.OnChangeMissed.Subscribe(missing, [this] { Remember(); });
}

/// Whoever enters for the first time has missed nothing.
void MissedGains::Remember() {
  // A count that is already kept is not replaced, so after several missed changes the gains are
  // measured from the first one.
  if (!before && !db.Users.empty()) before.emplace(db);
}

void MissedGains::EnterAnew() {
  // A change still under way has to be counted now, before the entry ends and the rows are read
  // anew.
  if (*connection.IsChanging) Remember();
  SameEntry::End();
}

list<one<ReceivedThing>> MissedGains::Take() {
  auto gains = before ? before->Gains() : list<one<ReceivedThing>>();
  // Dropped once used, so a second call yields nothing and also sets haveCome back to false.
  before.reset();
  haveCome = !gains.empty();
  return gains;
}

Task<Result<list<one<ReceivedThing>>>> ReceiveTutorialRewards(IApiClient& api, const IMemoryDB& db,
                                                              i64 tutorialMasterId) {
  Holdings before(db);
  auto received = co_await api(PostApiTutorialProgress, tutorialMasterId);
  // When it was sent again, only the first answer would have told.
  if (received && received->empty()) received.Data = before.Gains();
  co_return received;
}
