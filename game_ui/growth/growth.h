#pragma once

#include <functional>

#include "api/records/enumerations.h"
#include "ui_framework/open.h"

// The windows in which students grow. Each posts what it sells by itself, unless it says that it only asks.

/// Has the student say something to her progress. The page below a window speaks, since it lasts longer.
using SayLine = std::function<void(CharacterVoiceTypes)>;

/// The next rarity, for style cards. Answers whether it has been reached.
struct LimitBreakArgs {
  static constexpr auto Window = "GameUi/LimitBreakWindow";
  using Result = bool;
  i64 CharacterId{};
  bool DisableCancel = false;  // a guide waits for it
  FIELDS(CharacterId, DisableCancel)
};
/// One skill, level by level.
struct SkillEnhanceArgs {
  static constexpr auto Window = "GameUi/SkillEnhanceWindow";
  i64 CharacterId{}, CharacterSkillMasterId{};
  SayLine Say{};
  FIELDS(CharacterId, CharacterSkillMasterId)
};
/// The operating system, which lets all skills rise further.
struct OsEnhanceArgs {
  static constexpr auto Window = "GameUi/OsEnhanceWindow";
  i64 CharacterId{};
  FIELDS(CharacterId)
};
/// Asks whether the student shall begin anew and all that her levels cost comes back. Nothing is posted here.
enum class LevelResetResults { None, Shop, LevelReset };
struct LevelResetArgs {
  static constexpr auto Window = "GameUi/LevelResetWindow";
  using Result = LevelResetResults;
  i64 CharacterId{};
  FIELDS(CharacterId)
};
/// Asks up to which level the student shall rise in one go. Nothing is posted here.
struct BulkEnhanceArgs {
  static constexpr auto Window = "GameUi/BulkEnhanceWindow";
  using Result = opt<i32>;
  i64 CharacterId{};
  i32 UpperLimitOfLevelUp{};  // as far as the player can pay
  bool DisableCancel = false;
  FIELDS(CharacterId, UpperLimitOfLevelUp, DisableCancel)
};
/// The student's modules, by levels and then by a tier.
struct ModuleEnhanceArgs {
  static constexpr auto Window = "GameUi/ModuleEnhanceWindow";
  i64 CharacterId{};
  int SelectSlotIndex{};
  SayLine Say{};
  FIELDS(CharacterId, SelectSlotIndex)
};
/// Draws new effects for the gears of a module. The choices stay in the arguments.
struct GearCustomArgs {
  static constexpr auto Window = "GameUi/GearCustomWindow";
  i64 CharacterId{};
  int SelectedModuleIndex{}, SelectedItemIndex{};
  FIELDS(CharacterId, SelectedModuleIndex, SelectedItemIndex)
};
