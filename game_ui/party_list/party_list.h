#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game_ui/party/party_strength.h"

class IUnlockFunctionService;
struct QuestClearPartyResult;

/// A party that can be copied, by its masters: that of another player becomes one of the player's own students.
struct ListedParty {
  i64 Id{};  // of the player's `Party`, or the place among those of other players
  PlayerText Name;
  CharacterSlots Characters;
  MemorySlots MemoryMasterIds;
  std::string UserCode{};  // of the other player
  std::optional<IconArgs> Avatar{};
};

ListedParty PartyOf(const PartyStrength& strength, i64 partyId);
/// Those that the player has saved, in their order.
std::vector<ListedParty> SavedParties(const IMemoryDB& db, const PartyStrength& strength);
ListedParty ClearedParty(const QuestClearPartyResult& result, i64 place);

/// Why a party can not be copied, or an empty text.
std::string SaveRefusal(const ListedParty& source);
std::string LoadRefusal(const IMemoryDB& db, const ListedParty& source, opt<CharacterAttributes> specifiedAttribute,
                        bool hasTrialParty);

/// The player's own of these masters. Whom they don't have leaves an empty place, as does a memory whose place is
/// closed.
CharacterSlots OwnCharacters(const IMemoryDB& db, const CharacterSlots& slots);
MemorySlots OwnMemories(const IMemoryDB& db, const MemorySlots& masterIds,
                        const IUnlockFunctionService& unlockFunctions);

/// What `PartyCell.qml` shows.
struct PartyCellView {
  i64 Id{};
  PlayerText Name;
  std::string BuffPicture, Power;
  std::vector<IconArgs> Characters, Memories;
  std::optional<IconArgs> Avatar;
  bool IsCurrent = false;  // the one with which the player sets out
  std::string TypedName;   // while it is given a new one
  bool CanSave = true, CanLoad = true;
  FIELDS(Id, Name, BuffPicture, Power, Characters, Memories, Avatar, IsCurrent, TypedName, CanSave, CanLoad)
};
/// `marksMissing`: what the player doesn't own says so.
PartyCellView CellOf(const IMemoryDB& db, const PartyStrength& strength, const ListedParty& party,
                     bool marksMissing = false);
