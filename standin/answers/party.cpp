/*
 * Changes the name, the students and the memories of a player's parties, and lists the memories
 * that friends lend. An edit names slots by position; CheckPlaces refuses a bad list before any
 * slot is written, and a place that the list leaves out is emptied. SetCharacters checks the whole
 * team first and then hands it to Place, which also copies a main story team to the parties
 * remembered as followers.
 */
#include <set>

#include "api/endpoints/character.h"
#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/profiles.h"
#include "standin/progress.h"

namespace standin {

namespace {

constexpr std::size_t MostStudents = 5;
constexpr i32 Places = 6;

void CheckPlaces(const EditPartyParametersPayload& payload) {
  std::set<i32> places;
  for (auto& slot : payload.SlotParameters) {
    // Positions run from 1 to 6. The insert comes last, so it sees valid positions alone, and it
    // fails on a repeat: 2, 3, 2 is refused at the second 2.
    bool isOne = slot->Position >= 1 && slot->Position <= Places && places.insert(slot->Position).second;
    if (!isOne) throw Refusal{"party", "編成が正しくありません。"};
  }
}

std::set<i64> GuestsIn(const Player& player, i64 party) {
  std::set<i64> guests;
  for (auto& place : player.AllWith<&PartyCharacter::PartyId>(party)) {
    if (place->TrialPartyCharacterMasterId) guests.insert(*place->TrialPartyCharacterMasterId);
  }
  return guests;
}

void Place(Player& player, i64 party, const EditPartyParametersPayload& payload) {
  for (auto& place : player.AllWith<&PartyCharacter::PartyId>(party)) {
    auto slot = std::ranges::find(payload.SlotParameters, place->Position, [](auto& s) { return s->Position; });
    auto next = slot == payload.SlotParameters.end() ? one<EditSlotParametersPayload>() : *slot;
    player.Edit(place, [&](PartyCharacter& p) {
      p.CharacterId = LinkTo<Character>(next->CharacterId);
      p.TrialPartyCharacterMasterId = LinkTo<TrialPartyCharacterMaster>(next->TrialPartyCharacterMasterId);
    });
  }
}

/// Replaces all slots of a party: those that are not named become empty, and nobody stands in two.
one<BooleanResult> SetCharacters(Call& call, i64 partyId, const EditPartyParametersPayload& payload) {
  auto party = call.player.Find<Party>(partyId);
  CheckPlaces(payload);
  std::set<i64> placed, guests;
  for (auto& slot : payload.SlotParameters) {
    if (!slot->CharacterId && !slot->TrialPartyCharacterMasterId) continue;
    // Doubles are found by CharacterMasterId, so a student of the player's own and a lent one with
    // the same master id cannot stand together.
    auto style =
        slot->CharacterId
            ? call.player.Find<Character>(*slot->CharacterId)->CharacterMasterId
            : call.world.Find<TrialPartyCharacterMaster>(*slot->TrialPartyCharacterMasterId)->CharacterMasterId;
    if (!slot->CharacterId) guests.insert(*slot->TrialPartyCharacterMasterId);
    if (!placed.insert(style).second) throw Refusal{"party", "同じ生徒を二度編成することはできません。"};
  }
  // Six may stand together if all of them are guests. Five guests and one own student make 6
  // placed and 5 guests, which is refused; six guests make 6 and 6, which passes.
  if (placed.size() > MostStudents && guests.size() < placed.size())
    throw Refusal{"party", "一度に編成できる生徒は5人までです。"};

  // Whoever has chosen a team for the main story goes everywhere with it, until they choose another one there. Guests come
  // and go with their quests: that is nobody's choice, and they go nowhere else.
  auto& followers = call.player.Remember().PartiesLikeTheFirst;
  // This has to come before Place, which overwrites the guests that GuestsIn reads. If the guests
  // stay the same, the edit counts as the player's choice and the party stops following; if a
  // guest comes or goes, it remains a follower.
  if (guests == GuestsIn(call.player, partyId)) std::erase(followers, partyId);
  Place(call.player, partyId, payload);
  if (party->Type == PartyTypes::MainQuest && guests.empty()) {
    for (auto follower : followers) Place(call.player, follower, payload);
  }
  if (party->Type == PartyTypes::ShowOff) Count(call, MissionConditionTypes::SetFavoriteCharacter);
  return Done();
}

one<BooleanResult> SetMemories(Call& call, i64 partyId, const EditPartyParametersPayload& payload) {
  CheckPlaces(payload);
  std::set<i64> placed;
  for (auto& place : call.player.AllWith<&PartyMemory::PartyId>(partyId)) {
    auto slot = std::ranges::find(payload.SlotParameters, place->Position, [](auto& s) { return s->Position; });
    opt<ref<Memory>> memory;
    if (slot != payload.SlotParameters.end()) memory = LinkTo<Memory>((*slot)->MemoryId);
    // A place without a memory is no double, so several may stay empty.
    if (memory && !placed.insert(*memory).second) throw Refusal{"party", "同じメモリーを二度つけることはできません。"};
    call.player.Edit(place, [&](PartyMemory& p) { p.MemoryId = memory; });
  }
  return Done();
}

/// The memories that friends lend.
list<one<FriendMemoryResult>> LentMemories(Call& call) {
  list<one<FriendMemoryResult>> lent;
  for (auto& code : call.player.Remembered().Friends) {
    auto* other = call.everyone.Find(code);
    // A friend who is not found, or who has set no memory to lend, is left out.
    auto memory = other ? other->Only<User>()->FriendMemoryMasterId : opt<ref<MemoryMaster>>();
    if (memory)
      lent.push_back(
          WithFace(FriendMemoryResult{.UserId = other->Only<User>()->Id, .RentalMemoryId = *memory}, *other));
  }
  return lent;
}

}  // namespace

void AddPartyAnswers(Routes& routes) {
  routes.On(GetApiPartyRental, LentMemories);
  routes.On(PostApiPartyName, [](Call& call, i64 party, const text& name) {
    call.player.Edit(call.player.Find<Party>(party), [&](Party& p) { p.Name = PlayerText(name); });
    return Done();
  });
  routes.On(PostApiPartyCharacters, SetCharacters);
  routes.On(PostApiPartyMemories, SetMemories);
}

}  // namespace standin
