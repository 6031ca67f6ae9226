/*
 * Builds, checks and shows parties that can be copied. PartyOf and ClearedParty bring the player's
 * parties and those of others into one form that names masters, so the rest needn't know where a
 * party came from. OwnCharacters and OwnMemories go the other way and find the player's rows to
 * write. The refusals return the reason for the player, or an empty text when the copy may go
 * ahead. Nothing is kept between calls: each reads the store as it is then.
 */
#include "game_ui/party_list/party_list.h"

#include <algorithm>
#include <set>

#include "api/records/character.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "game_ui/icons/avatar_icon.h"
#include "game_ui/services/unlock_function_service.h"

namespace {

// Empty when the player doesn't have the character, which callers use as the test for owning it.
one<Character> OwnCharacter(const IMemoryDB& db, i64 masterId) {
  return db.Characters.First([&](auto& character) { return character.CharacterMasterId == masterId; });
}
bool OwnsMemory(const IMemoryDB& db, i64 masterId) {
  return bool(db.Memories.First([&](auto& memory) { return memory.MMemoryId == masterId; }));
}

void MarkMissing(IconArgs& icon) { icon.OverlayArgs = {.Flags = IconOverlayFlags::GrayOut, .Text = "未所持"}; }

}  // namespace

ListedParty PartyOf(const PartyStrength& strength, i64 partyId) {
  ListedParty party{.Id = partyId, .Name = ref<Party>(partyId)->Name, .Characters = strength.CharactersOf(partyId)};
  // Clear keeps the members for whom this is true, so places of trial members become empty and are
  // never copied.
  Clear(party.Characters, [](auto& member) { return !member.IsTrial(); });  // lent for one quest
  auto memories = strength.MemoriesOf(partyId);
  // The strength service gives ids of the player's memory rows, but a listed party holds masters,
  // so each is looked up and empty slots stay empty.
  std::ranges::transform(memories, party.MemoryMasterIds.begin(), [](auto& memory) {
    return memory ? opt<i64>(ref<Memory>(*memory)->MMemoryId) : std::nullopt;
  });
  return party;
}

std::vector<ListedParty> SavedParties(const IMemoryDB& db, const PartyStrength& strength) {
  std::vector<one<Party>> rows;
  for (auto party : db.Parties) {
    if (party->Type == PartyTypes::General) rows.push_back(party);
  }
  // Parties with the same Order keep the sequence in which the store gave them.
  std::ranges::stable_sort(rows, {}, [](auto& party) { return party->Order; });
  std::vector<ListedParty> parties;
  for (auto& party : rows) parties.push_back(PartyOf(strength, party->Id));
  return parties;
}

ListedParty ClearedParty(const QuestClearPartyResult& result, i64 place) {
  ListedParty party{.Id = place,
                    .Name = result.Name,
                    .UserCode = result.UserCode,
                    .Avatar = AvatarIconArgsFactory::CreateFrom(result).Args};
  for (auto& member : result.QuestClearPartyCharacterResults) {
    // Positions count from 1 and slots from 0, so position 4 fills slot 3. Position 0, one past
    // the last place or a row without a character is skipped, which also guards the index below.
    if (!IsPosition(member->Position) || !member->CharacterMasterId) continue;
    // CharacterId stays empty, as the student belongs to someone else; OwnCharacters later
    // searches by master.
    party.Characters[member->Position - 1] = PartyMember{.CharacterMasterId = *member->CharacterMasterId,
                                                         .Power = member->CombatPower,
                                                         .Level = *member->Level,
                                                         .Rarity = member->Rarity};
  }
  opt<i64> memories[] = {result.MemoryMasterId1, result.MemoryMasterId2, result.MemoryMasterId3,
                         result.MemoryMasterId4, result.MemoryMasterId5, result.MemoryMasterId6};
  // The number of the column decides the slot. An id of 0 or less means no memory.
  std::ranges::transform(memories, party.MemoryMasterIds.begin(),
                         [](auto& memory) { return *memory > 0 ? opt<i64>(*memory) : std::nullopt; });
  return party;
}

std::string SaveRefusal(const ListedParty& source) {
  return CountFilled(source.Characters) ? "" : "編成しているキャラクターがいません";
}

// The tests run from the party itself to what the player owns and then to the quest. Only the
// first reason that applies is returned, so their order decides which message the player sees.
std::string LoadRefusal(const IMemoryDB& db, const ListedParty& source, opt<CharacterAttributes> specifiedAttribute,
                        bool hasTrialParty) {
  if (auto no = SaveRefusal(source); !no.empty()) return no;
  // One member of another attribute is enough to refuse the whole party.
  bool isOfAnother = FindSlot(source.Characters, [&](auto& member) {
                       return ref<CharacterMaster>(member.CharacterMasterId)->Attribute != *specifiedAttribute;
                     }).has_value();
  if (specifiedAttribute && isOfAnother) return "属性不一致のため編成を呼び出せません";
  // Owning a single character will do. The others leave empty places in the copy.
  if (!CountFilled(OwnCharacters(db, source.Characters)))
    return "キャラクターを1体も所持していない為、編成を呼び出せません";
  return hasTrialParty ? "出撃固定キャラクターがいる為、編成を呼び出せません" : "";
}

// Keeps each character in its slot. Only the ids are filled in, while power and level stay 0, so
// the result is for writing and not for display.
CharacterSlots OwnCharacters(const IMemoryDB& db, const CharacterSlots& slots) {
  CharacterSlots own;
  for (int slot = 0; slot < std::ssize(slots); ++slot) {
    auto character = slots[slot] ? OwnCharacter(db, slots[slot]->CharacterMasterId) : one<Character>();
    if (character)
      own[slot] = PartyMember{.CharacterMasterId = character->CharacterMasterId, .CharacterId = character->Id};
  }
  return own;
}

MemorySlots OwnMemories(const IMemoryDB& db, const MemorySlots& masterIds,
                        const IUnlockFunctionService& unlockFunctions) {
  MemorySlots own;
  std::set<i64> used;  // who wants a memory twice needs two of them
  for (int slot = 0; slot < std::ssize(masterIds); ++slot) {
    // A closed slot is passed over before the search, so it doesn't use up a memory that a later
    // slot could take.
    if (!masterIds[slot] || !unlockFunctions.CanAccess(UnlockFunctionOfMemorySlot(slot))) continue;
    // Skips rows already given to an earlier slot. If slots 0 and 1 want the same master and the
    // player has one such memory, slot 0 gets it and slot 1 stays empty.
    auto memory = db.Memories.First(
        [&](auto& memory) { return memory.MMemoryId == *masterIds[slot] && !used.contains(memory.Id); });
    // The insertion marks the row as used and hands back its id for the slot.
    if (memory) own[slot] = *used.insert(memory->Id).first;
  }
  return own;
}

PartyCellView CellOf(const IMemoryDB& db, const PartyStrength& strength, const ListedParty& party, bool marksMissing) {
  PartyIconOptions options{.BottomText = BottomTextSwitchTypes::Level, .EmptySlot = IconEmptyTypes::Blank};
  // One call gives the icons of all slots together with the power and the buff picture, so these
  // agree with each other.
  auto line = strength.LineOf(party.Characters, options, {}, 0);
  PartyCellView cell{
      .Id = party.Id, .Name = party.Name, .BuffPicture = line.BuffPicture, .Power = line.Power, .Avatar = party.Avatar};
  for (int slot = 0; slot < std::ssize(party.Characters); ++slot) {
    auto& icon = cell.Characters.emplace_back(line.Slots[slot].Icon);
    auto& member = party.Characters[slot];
    // An empty slot is not marked: nobody is missing there.
    if (marksMissing && member && !OwnCharacter(db, member->CharacterMasterId)) MarkMissing(icon);
  }
  for (auto& masterId : party.MemoryMasterIds) {
    // An empty slot and a master that can't be found both end up as a blank icon.
    auto master = masterId ? ref<MemoryMaster>(*masterId).Find() : one<MemoryMaster>();
    auto& icon = cell.Memories.emplace_back(
        master ? IconOfMemory(db, *master) : IconArgs{.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Blank}});
    if (marksMissing && master && !OwnsMemory(db, master->Id)) MarkMissing(icon);
  }
  return cell;
}
