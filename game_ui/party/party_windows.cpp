/*
 * Turns slots and ids into the arguments of the windows that a party's page can open. Several
 * requests are tested first and end quietly without a window, so callers need not test them.
 * `TellOpened` is the one with stages: it plays the unlock effects under a touch block and then
 * opens windows in turn.
 */
#include "game_ui/party/party_windows.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/records/maze_run.h"
#include "api/records/party.h"
#include "api/records/skill.h"
#include "api/store/memory_db.h"
#include "game_ui/character/character.h"
#include "game_ui/character_tips/character_tips.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/unlock_effect.h"
#include "game_ui/party_bonus/party_bonus.h"
#include "game_ui/profile/user_profile.h"
#include "game_ui/services/unlock_function_service.h"

CharacterDetailEntity LentEntity(const IMemoryDB& db, i64 trialPartyCharacterMasterId) {
  auto lent = db.TrialPartyCharactersMaster[trialPartyCharacterMasterId];
  CharacterDetailEntity entity{.CharacterMasterId = i64(lent->CharacterMasterId),
                               .Level = lent->Level,
                               .Rarity = lent->CharacterMasterId->DefaultRarity,
                               .AffectionLevel = lent->AffectionLevel,
                               .EquipmentLevel = lent->EquipmentLevel};
  // Each skill of the character's master is listed, all at the one `SkillLevel` of the lent
  // student.
  for (auto& skill : db.CharacterSkillsMaster.Naming(lent->CharacterMasterId)) {
    entity.CharacterSkills.push_back(SkillAndLevel{skill->SkillMasterId, lent->SkillLevel});
  }
  return entity;
}

Task<> PartyWindows::OpenCharacterDetail(CharacterDetailWindowArgs args) {
  // If the feature is closed, the task simply ends, and the caller is not told that no window
  // came.
  if (unlockFunctions.CanAccess(UnlockFunctionTypes::Detail)) co_await Open(navigator, std::move(args));
}

Task<> PartyWindows::OpenEnemyDetail(const std::optional<EnemyParty>& enemies, int slot) {
  // The order counts: the slot is read only after the optional and the slot number have been
  // tested.
  if (!enemies || !IsSlot(slot) || !enemies->Slots[slot].EnemyMasterId) co_return;
  CharacterDetailWindowArgs args{.QuestMasterId = enemies->QuestMasterId};
  for (auto& enemy : enemies->Slots) {
    // Noted before the push, so the size is the index that the chosen enemy is about to get. Empty
    // places are left out of `Entities`: with enemies in slots 0, 2 and 3 and slot 2 chosen, the
    // index is 1. Using `slot` itself would point at the wrong enemy.
    if (&enemy == &enemies->Slots[slot]) args.SelectedIndex = i32(args.Entities.size());
    if (enemy.EnemyMasterId) args.Entities.push_back({.EnemyMasterId = enemy.EnemyMasterId, .Level = enemy.Level});
  }
  co_await Open(navigator, std::move(args));
}

Task<> PartyWindows::OpenBuffDetail(std::vector<i64> characterMasterIds, bool isEnemy) {
  return Open(navigator, PartyBuffDetailArgs{std::move(characterMasterIds), isEnemy});
}

Task<> PartyWindows::OpenBonus(const BonusCharacterArgs& bonus, const CharacterSlots& slots) {
  PartyBonusArgs args{.MazeMasterId = bonus.MazeMasterId};
  for (auto& slot : slots) {
    // Empty slots are left out, as are members that are neither the player's own nor lent.
    if (slot && (slot->CharacterId || slot->IsTrial())) args.CharacterMasterIds.push_back(slot->CharacterMasterId);
  }
  return Open(navigator, std::move(args));
}

Task<> PartyWindows::OpenProfile(const std::string& userCode) {
  if (!userCode.empty()) co_await Open(navigator, UserProfileArgs{userCode});
}

Task<> PartyWindows::TellOpened(std::vector<int> slots, Element memories, ITouchBlockComponent& touchBlock,
                                StopToken stop) {
  {
    // The inner scope ends the hold once the effects are over. Kept any longer, it would still
    // block touches when the windows below open.
    auto block = touchBlock.Hold();
    std::vector<Task<>> effects;
    for (auto& seat : memories.Children()) {
      // The name is tested first, so `index` is read only from children that are slots.
      bool isOpened = seat.Name() == "slot" && std::ranges::count(slots, seat.Get("index").AsWhole()) > 0;
      if (isOpened) effects.push_back(PlayUnlockEffect(seat.Find("unlock"), stop));
    }
    co_await WhenAll(std::move(effects));
  }
  // Each window is awaited before the next is opened, in the order of `slots`.
  for (int slot : slots) co_await unlockFunctions.OpenUnlockWindow(UnlockFunctionOfMemorySlot(slot));
}

Task<> PartyWindows::OpenTips(TopIconSwitchTypes topIcon) {
  if (topIcon == TopIconSwitchTypes::Role) return Open(navigator, CharacterRoleTipsArgs{});
  return Open(navigator, TipsTextureArgs{});
}
