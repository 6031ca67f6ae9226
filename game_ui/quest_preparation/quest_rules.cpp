/*
 * Works out who fights in a quest's party and what the player is told about the quest.
 * PlaceLentMembers and FillUp change the given slots in place, and both compare students by
 * CharacterMasterId, so that neither adds a student who is already there. The other functions only
 * read the database; NameOf and TriesLeft both reach the quest's map through LocationOf.
 */
#include "game_ui/quest_preparation/quest_rules.h"

#include <algorithm>

#include "api/records/item.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/icons/icon_args_from_thing.h"

// Works in three passes: lent members of another quest go, this quest's members come in, and then
// the party is cut to size. The cut comes last because a member put on a free place can make the
// party too large.
bool PlaceLentMembers(CharacterSlots& slots, const std::vector<LentMember>& lent) {
  bool hasChanged = false;
  for (auto& slot : slots) {
    auto belongsHere = [&](auto& other) { return slot->Is(other.Member); };
    if (slot && slot->IsTrial() && std::ranges::none_of(lent, belongsHere)) slot.reset(), hasChanged = true;
  }
  for (auto& [member, place] : lent) {
    // The player's own copy of a lent student leaves first, wherever she stands. A match found
    // after that is a trial member, who keeps her place, so a second call with the same list
    // changes nothing here.
    auto isSameStudent = [&](auto& other) { return other.CharacterMasterId == member.CharacterMasterId; };
    for (auto& slot : slots) {
      if (slot && !slot->IsTrial() && isSameStudent(*slot)) slot.reset(), hasChanged = true;
    }
    if (!IsSlot(place) || FindSlot(slots, isSameStudent)) continue;
    slots[place] = member;
    hasChanged = true;
  }
  // Trial members are passed over, so only the player's own students make room for the lent ones.
  for (int slot = GameConst::PartySlotMaxCount - 1; slot >= 0; --slot) {
    if (CountFilled(slots) <= GameConst::PartyCharacterOrganizableCount) break;
    if (slots[slot] && !slots[slot]->IsTrial()) slots[slot].reset(), hasChanged = true;
  }
  return hasChanged;
}

void FillUp(CharacterSlots& slots, const CharacterSlots& reserve) {
  for (int slot = 0; slot < std::ssize(reserve); ++slot) {
    // This reads reserve[slot] only when FindSlot calls it, and the check for an empty slot comes
    // before that.
    auto isSameStudent = [&](auto& other) { return other.CharacterMasterId == reserve[slot]->CharacterMasterId; };
    if (IsFull(slots) || !reserve[slot] || FindSlot(slots, isSameStudent)) continue;
    // With B on place 0 and a reserve of A, B, A finds place 0 taken and goes to the first free
    // one; B is skipped as already present.
    auto isFree = [](auto& place) { return !place; };
    (slots[slot] ? *std::ranges::find_if(slots, isFree) : slots[slot]) = reserve[slot];
  }
}

// The first node that names the quest decides; without a node the answer is an empty location.
one<LocationMaster> LocationOf(const IMemoryDB& db, const QuestMaster& quest) {
  auto node = db.LocationNodesMaster.Naming(ref<QuestMaster>(quest.Id)).First();
  return node ? node->LocationMasterId.Find() : one<LocationMaster>();
}

std::string NameOf(const IMemoryDB& db, const QuestMaster& quest) {
  auto location = LocationOf(db, quest);
  return location->Name.empty() ? std::string(quest.Name) : location->Name + " " + quest.Name;
}

opt<i32> TriesLeft(const IMemoryDB& db, const QuestMaster& quest) {
  auto location = LocationOf(db, quest);
  if (!location->DailyTryCount) return {};
  // The map holds the daily limit and the player's own record the tries used: a limit of 3 with 1
  // used leaves 2.
  return *location->DailyTryCount - db.Locations.Naming(location).First()->DailyTryCount;
}

std::vector<IconArgs> RewardIcons(const IMemoryDB& db, const QuestMaster& quest, const IIconArgsFromThing& icons) {
  std::vector<IconArgs> rewards;
  auto add = [&](const opt<ref<RewardPackageMaster>>& package, QuestRewardIconTasukiTypes sash) {
    // A quest may have no package for one of the two cases, which then adds no icons.
    if (!package || !*package) return;
    for (auto& reward : db.RewardsMaster.GetByRewardPackageMasterId[*package]) {
      if (!HasIcon(reward->ThingType)) continue;
      auto& icon = rewards.emplace_back(icons.From(*reward, true).Args);
      // A quantity below 1 leaves the corner text empty.
      auto quantity = reward->ThingQuantity < 1 ? "" : ToUiString(reward->ThingQuantity);
      icon.PartsArgs = {{.Type = IconPartTypes::Tasuki, .Name = EnumToAssetId::From(sash)},
                        {.Type = IconPartTypes::LowerRightText, .Name = quantity}};
      icon.DisableAutoGenerateParts = true;
    }
  };
  add(quest.FirstClearRewardPackageMasterId, QuestRewardIconTasukiTypes::FirstClear);
  add(quest.RepeatableMRewardPackageId, QuestRewardIconTasukiTypes::Repeatable);
  return rewards;
}
