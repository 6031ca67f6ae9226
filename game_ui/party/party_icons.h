#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/fields.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/party/slots.h"

class IMemoryDB;
class IUnlockFunctionService;
struct MemoryMaster;

// How those who stand in a party, its memories and its enemies look on the screens that show one.

// clang-format off
/// What the player has the icons show: a sign above, a number below.
ENUMERATION(TopIconSwitchTypes, Attribute = 0, Role = 1)
ENUMERATION(BottomTextSwitchTypes, Level = 0, CombatPower = 1)
// clang-format on

struct PartyIconOptions {
  TopIconSwitchTypes TopIcon{};
  /// What stands below the face. Without a value the place is left to something else.
  opt<BottomTextSwitchTypes> BottomText = BottomTextSwitchTypes::CombatPower;
  /// How an icon tells that its student fights better in the other row.
  enum class WrongRowMarks { None, Penalty, Caution } WrongRow{};
  /// A slot that can still be filled. In a full party it is locked.
  IconEmptyTypes EmptySlot = IconEmptyTypes::Plus;
  bool HidesLevelLink = false;
  std::vector<i64> BonusCharacterMasterIds{};
};

/// Who wears the sash of this quest or maze, and which maze explains it.
struct BonusCharacterArgs {
  opt<i64> MazeMasterId;
  std::vector<IconArgs> CharacterIcons;  // called by their `CharacterMaster`

  std::vector<i64> CharacterMasterIds() const;
};

PartyFrameTypes PartyFrameOf(int slot, bool isEnemy);
bool FightsInWrongRow(CharacterPositionTypes position, int slot);

IconArgs IconOfSlot(const CharacterSlots& slots, int slot, const PartyIconOptions& options);
/// In the list from which a slot is filled. The penalty is that of the slot's row.
IconArgs IconOfCandidate(const PartyMember& member, bool hasPenalty);
/// The icon of an enemy, or of an empty place where there is no such enemy.
IconArgs IconOfEnemy(i64 enemyMasterId, i32 level, i64 combatPower, int slot, const PartyIconOptions& options);
IconArgs IconOfMemory(const IMemoryDB& db, const MemoryMaster& master);

/// A slot as `PartySlots.qml` shows it. Those of memories are opened by features of the game.
struct PartySlotView {
  IconArgs Icon;
  std::string LockMessage{};         // none: it can be used
  bool PlayUnlockAnimation = false;  // it has just opened
  bool IsFaint = false;              // what the page is about does not concern it
  FIELDS(Icon, LockMessage, PlayUnlockAnimation, IsFaint)
};
std::vector<PartySlotView> ViewOf(const CharacterSlots& slots, const PartyIconOptions& options, opt<int> selected = {});
std::vector<PartySlotView> ViewOf(const IMemoryDB& db, const MemorySlots& slots,
                                  const IUnlockFunctionService& unlockFunctions, opt<int> selected = {});
UnlockFunctionTypes UnlockFunctionOfMemorySlot(int slot);
std::vector<int> JustOpened(const std::vector<PartySlotView>& slots);
