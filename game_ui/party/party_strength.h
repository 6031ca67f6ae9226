#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game_ui/party/party_icons.h"
#include "game_ui/party/slots.h"
#include "game_ui/services/auto_party_service.h"

class ILevelLinkService;
class IMemoryDB;
class IPartyBuffService;
class IStatusService;
struct Character;
struct EnemyPartyMaster;
struct TrialPartyCharacterMaster;

/// The levels at which students fight: their own, unless a quest sets one for all, or a highest one.
struct LevelRule {
  opt<i32> FixedLevel{}, MaxCharacterLevel{};

  bool IsSet() const { return FixedLevel || MaxCharacterLevel; }
  i32 operator()(i32 own) const;
};

/// A party as `PartyLine.qml` shows it.
struct PartyLine {
  std::vector<PartySlotView> Slots;
  std::string BuffPicture, Power;
  bool IsWeak = false;  // against those whom it is to meet
  FIELDS(Slots, BuffPicture, Power, IsWeak)
};

/// Whom the party meets, as `EnemyLine.qml` shows them.
struct EnemyParty {
  struct Enemy {
    i64 EnemyMasterId{};  // 0: nobody stands there
    i32 Level{};
    i64 CombatPower{};
    IconArgs Icon;
    FIELDS(EnemyMasterId, Icon)
  };
  i64 QuestMasterId{};
  i64 CombatPower{};
  std::vector<Enemy> Slots;
  std::string BuffPicture, Power;
  FIELDS(Slots, BuffPicture, Power)

  std::vector<i64> EnemyMasterIds() const;
};

/// Parties as the store has them, and how strong everyone in them is.
class PartyStrength {
 public:
  PartyStrength(IMemoryDB& db, ILevelLinkService& levelLinks, IStatusService& statuses, IPartyBuffService& buffs)
      : db(db), levelLinks(levelLinks), statuses(statuses), buffs(buffs) {}

  PartyMember MemberOf(const Character& character, const LevelRule& levels = {}) const;
  PartyMember MemberOf(const TrialPartyCharacterMaster& trial) const;
  CharacterSlots CharactersOf(i64 partyId, const LevelRule& levels = {}) const;
  /// The members of a party that the game has filled.
  CharacterSlots MembersOf(const AutoParty& party, const LevelRule& levels = {}) const;
  MemorySlots MemoriesOf(i64 partyId) const;
  PartyLine LineOf(const CharacterSlots& slots, const PartyIconOptions& options, opt<int> selected,
                   i64 recommendedPower) const;
  /// Whom the party meets: nobody without a quest, or where it has no enemies.
  std::optional<EnemyParty> EnemiesOf(opt<i64> questMasterId, const PartyIconOptions& options) const;

 private:
  IMemoryDB& db;
  ILevelLinkService& levelLinks;
  IStatusService& statuses;
  IPartyBuffService& buffs;
};

/// Who stands in a party, in the order of the slots.
std::vector<i64> CharacterMasterIdsOf(const CharacterSlots& slots);
