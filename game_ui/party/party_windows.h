#pragma once

#include <optional>
#include <vector>

#include "base/container.h"
#include "base/kept.h"
#include "engine/element.h"
#include "game_ui/character/character.h"
#include "game_ui/party/party_strength.h"

class IGameNavigator;
class IMemoryDB;
class ITouchBlockComponent;
class IUnlockFunctionService;

/// What a window tells of a student whom a quest lends.
CharacterDetailEntity LentEntity(const IMemoryDB& db, i64 trialPartyCharacterMasterId);

/// The windows that tell more of those who stand on a party's page. What there is nothing to tell of opens none.
class PartyWindows : public Kept {
 public:
  Task<> OpenCharacterDetail(CharacterDetailWindowArgs args);
  Task<> OpenEnemyDetail(const std::optional<EnemyParty>& enemies, int slot);
  /// What the members earn together.
  Task<> OpenBuffDetail(std::vector<i64> characterMasterIds, bool isEnemy);
  Task<> OpenBonus(const BonusCharacterArgs& bonus, const CharacterSlots& slots);
  /// Opens the profile of another player.
  Task<> OpenProfile(const std::string& userCode);
  /// Places for memories that have just opened: their locks spring open together, while nothing can be touched, and then
  /// a window tells of each. `memories` is the `PartySlots` in which they stand.
  Task<> TellOpened(std::vector<int> slots, Element memories, ITouchBlockComponent& touchBlock, StopToken stop);
  /// Explains the signs that the icons show.
  Task<> OpenTips(TopIconSwitchTypes topIcon);

 private:
  IGameNavigator& navigator = Given();
  IUnlockFunctionService& unlockFunctions = Given();
};
