/*
 * Turns slots, enemies and memories into icon arguments, and rows of slots into views for a page.
 * `FaceOf` fills in what students and enemies share, and its callers add rarity, pins and marks.
 * Both `ViewOf` overloads make one view for each slot in slot order, so an index into the result
 * is the slot's number. `JustOpened` reads such views back to find the slots whose opening is
 * still to be played.
 */
#include "game_ui/party/party_icons.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/services/unlock_function_service.h"

namespace {

constexpr auto Shape = IconFrameShapeTypes::HorizontalRectangle;

/// What students and enemies have in common.
template <class Master>
IconCharacterArgs FaceOf(const Master& master, i32 level, i64 combatPower, PartyFrameTypes frame,
                         const PartyIconOptions& options) {
  // An empty list counts 0, so without bonus characters nobody gets the sash.
  bool hasBonus = std::ranges::count(options.BonusCharacterMasterIds, master.Id) > 0;
  IconCharacterArgs face{.MasterId = master.Id,
                         .TasukiType = hasBonus ? IconPartTasukiTypes::Bonus : IconPartTasukiTypes::None,
                         .FrameShapeType = Shape,
                         .AssetId = master.AssetId,
                         .FrameAssetId = EnumToAssetId::From(frame)};
  // At most one sign and one number are set. An empty `BottomText` equals neither value, so level
  // and power then both stay unset.
  if (options.TopIcon == TopIconSwitchTypes::Attribute) face.CharacterAttribute = master.Attribute;
  if (options.TopIcon == TopIconSwitchTypes::Role) face.CharacterRole = master.RoleType;
  if (options.BottomText == BottomTextSwitchTypes::Level) face.Level = level;
  if (options.BottomText == BottomTextSwitchTypes::CombatPower) face.CombatPower = combatPower;
  return face;
}

}  // namespace

std::vector<i64> BonusCharacterArgs::CharacterMasterIds() const {
  std::vector<i64> ids;
  // Order and duplicates are kept as the icons have them.
  for (auto& icon : CharacterIcons) ids.push_back(icon.Id);
  return ids;
}

PartyFrameTypes PartyFrameOf(int slot, bool isEnemy) {
  if (isEnemy) return IsBackRow(slot) ? PartyFrameTypes::EnemyBack : PartyFrameTypes::EnemyFront;
  return IsBackRow(slot) ? PartyFrameTypes::PlayerBack : PartyFrameTypes::PlayerFront;
}

bool FightsInWrongRow(CharacterPositionTypes position, int slot) {
  // `FrontBack` suits either row. Any other position must equal that of the slot's row, so a
  // `Back` student in a front slot gives true.
  if (position == CharacterPositionTypes::FrontBack) return false;
  return position != (IsBackRow(slot) ? CharacterPositionTypes::Back : CharacterPositionTypes::Front);
}

IconArgs IconOfSlot(const CharacterSlots& slots, int slot, const PartyIconOptions& options) {
  auto& member = slots[slot];
  if (!member) {
    // The lock depends on the whole party, so a change in one slot can alter the icons of the
    // empty ones. Showing only the changed slot again would leave the others out of date.
    auto empty = IsFull(slots) ? IconEmptyTypes::Locked : options.EmptySlot;
    return {.MainArgs = IconEmptyArgs{.EmptyType = empty, .FrameShapeType = Shape}};
  }
  auto master = ref<CharacterMaster>(member->CharacterMasterId).Find();
  auto face = FaceOf(*master, member->Level, member->Power, PartyFrameOf(slot, false), options);
  face.CharacterRarity = member->Rarity;
  face.IsLevelLinked = member->IsLevelLinked && !options.HidesLevelLink;
  if (member->IsTrial())
    face.EventArgs = EventCharacterArgs{EventIconPartTypes::Pin, member->TrialPartyCharacterMasterId};
  if (FightsInWrongRow(master->PositionType, slot)) {
    // `WrongRow` holds a single value, so a student in the wrong row gets the penalty, the caution
    // or, with `None`, neither. In the right row both flags keep their defaults.
    face.HasPenalty = options.WrongRow == PartyIconOptions::WrongRowMarks::Penalty;
    face.HasCaution = options.WrongRow == PartyIconOptions::WrongRowMarks::Caution;
  }
  return {.Id = *member->CharacterId, .MainArgs = std::move(face)};
}

// Built by `IconOfStudent` instead of `FaceOf`, so the player's choice of sign and number has no
// effect here.
IconArgs IconOfCandidate(const PartyMember& member, bool hasPenalty) {
  auto icon =
      IconOfStudent(*ref<CharacterMaster>(member.CharacterMasterId),
                    {.CharacterRarity = member.Rarity,
                     .TasukiType = member.IsSupporter ? IconPartTasukiTypes::Support : IconPartTasukiTypes::None,
                     .Level = member.Level,
                     .IsLevelLinked = member.IsLevelLinked,
                     .HasPenalty = hasPenalty});
  // The icon is called by the character's id, not by its master's, which is what lets a pick be
  // traced to one student.
  icon.Id = *member.CharacterId;
  return icon;
}

IconArgs IconOfEnemy(i64 enemyMasterId, i32 level, i64 combatPower, int slot, const PartyIconOptions& options) {
  auto master = ref<EnemyMaster>(enemyMasterId).Find();
  // An id without a master gives a blank icon of the same shape, so the place stays visible in the
  // row and its `Id` stays unset.
  if (!master) return {.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Blank, .FrameShapeType = Shape}};
  auto face = FaceOf(*master, level, combatPower, PartyFrameOf(slot, true), options);
  face.CharacterRarity = master->Rarity;
  return {.Id = master->Id, .MainArgs = std::move(face)};
}

IconArgs IconOfMemory(const IMemoryDB& db, const MemoryMaster& master) {
  // This is the master's id, while memory slots hold ids of the player's own memories. The one
  // can't stand in for the other.
  return {.Id = master.Id,
          .MainArgs = IconMemoryArgs{.MasterId = master.Id,
                                     .MemoryRarity = master.Rarity,
                                     .SkillKinds = SkillKindsOf(db, master.Id),
                                     .AssetId = master.AssetId}};
}

std::vector<PartySlotView> ViewOf(const CharacterSlots& slots, const PartyIconOptions& options, opt<int> selected) {
  std::vector<PartySlotView> views;
  for (int slot = 0; slot < std::ssize(slots); ++slot) views.push_back({.Icon = IconOfSlot(slots, slot, options)});
  // `selected` is used as an index without a test, so it must be a slot of this party.
  if (selected) views[*selected].Icon.OverlayArgs.Flags = IconOverlayFlags::Select;
  return views;
}

std::vector<PartySlotView> ViewOf(const IMemoryDB& db, const MemorySlots& slots,
                                  const IUnlockFunctionService& unlockFunctions, opt<int> selected) {
  constexpr IconEmptyArgs Empty{.EmptyType = IconEmptyTypes::Plus};
  std::vector<PartySlotView> views;
  for (int slot = 0; slot < std::ssize(slots); ++slot) {
    auto state = unlockFunctions.Retrieve(UnlockFunctionOfMemorySlot(slot));
    // A slot may still hold an id whose memory is not found. That gives null, and the slot shows
    // the plus like an empty one.
    auto memory = slots[slot] ? ref<Memory>(*slots[slot]).Find() : one<Memory>();
    // Two facts decide the lock. With neither access nor a viewed opening, the message is set.
    // With access but no viewed opening, there is no message and the animation is due. Once the
    // opening has been viewed, message and animation both stay off, whatever `CanAccess` says.
    views.push_back({.Icon = memory ? IconOfMemory(db, *memory->MMemoryId.Find()) : IconArgs{.MainArgs = Empty},
                     .LockMessage = state.HasOpenViewed || state.CanAccess ? "" : state.UnlockMessage,
                     .PlayUnlockAnimation = state.CanAccess && !state.HasOpenViewed});
  }
  if (selected) views[*selected].Icon.OverlayArgs.Flags = IconOverlayFlags::Select;
  return views;
}

UnlockFunctionTypes UnlockFunctionOfMemorySlot(int slot) {
  // Relies on the unlock types for memory slots following one another in slot order: slot 0 gives
  // `PartyMemory1`, and slot 2 the value two above it. Another value put between them would shift
  // the later slots.
  return UnlockFunctionTypes(i32(UnlockFunctionTypes::PartyMemory1) + slot);
}

// Gives slot numbers in ascending order, in the form that `PartyWindows::TellOpened` takes. Views
// of characters leave the flag at false, so for them the result is empty.
std::vector<int> JustOpened(const std::vector<PartySlotView>& slots) {
  std::vector<int> opened;
  for (int slot = 0; slot < std::ssize(slots); ++slot) {
    if (slots[slot].PlayUnlockAnimation) opened.push_back(slot);
  }
  return opened;
}
