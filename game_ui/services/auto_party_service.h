#pragma once

#include <array>
#include <optional>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "game_ui/kit/game_const.h"

class IMemoryDB;
class IStatusService;
struct Character;
struct TrialPartyCharacterMaster;

ENUMERATION(AutoPartySettingTypes, Attack, Defense, Balance)

struct AutoPartyCharacter {
  i64 CharacterMasterId{};
  i64 CombatPower{};
  CharacterAttributes Attribute{};
  CharacterTypes Type{};
  CharacterRoleTypes Role{};
  CharacterPositionTypes Position{};
  one<::Character> Character;
};

/// One of the player's characters, or one that the quest lends; neither in an empty slot.
struct AutoPartySlot {
  one<::Character> Character;
  one<::TrialPartyCharacterMaster> TrialPartyCharacterMaster;
};
using AutoParty = std::array<AutoPartySlot, GameConst::PartySlotMaxCount>;

struct AutoPartyArgs {
  AutoPartySettingTypes AutoPartyType{};
  /// Without a quest there are neither enemies nor lent characters.
  opt<i64> QuestMasterId;
  opt<CharacterAttributes> AllowedAttribute;
  std::vector<i64> PreferredCharacterMasterIds;
  /// All of the player's characters unless others are given.
  std::optional<std::vector<AutoPartyCharacter>> AutoPartyCharacters;
};

/// Fills a party with characters that suit its quest.
class IAutoPartyService {
 public:
  virtual ~IAutoPartyService() = default;
  virtual AutoParty GenerateParty(const AutoPartyArgs& args) const = 0;
};

class AutoPartyService : public IAutoPartyService {
 public:
  using Exposes = Interfaces<IAutoPartyService>;
  AutoPartyService(IMemoryDB& db, IStatusService& statuses) : db(db), statuses(statuses) {}
  AutoParty GenerateParty(const AutoPartyArgs& args) const override;

 private:
  IMemoryDB& db;
  IStatusService& statuses;
};
