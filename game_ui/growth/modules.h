#pragma once

#include <string>
#include <vector>

#include "api/records/module.h"
#include "game_ui/icons/icon_args.h"

class IMemoryDB;

// The modules that a student wears, and the gears in them.

/// In the order in which they are shown.
std::vector<one<Module>> ModulesOf(const IMemoryDB& db, i64 characterId);
/// With the ranks of its gears as soon as they can be customised.
std::vector<IconArgs> ModuleIconsOf(const IMemoryDB& db, const std::vector<one<Module>>& modules, int selected);

/// What a module adds at a tier and a level: one status, and a share of it.
struct ModuleStatus {
  std::string Name;  // "HP", "攻撃力", "防御力"
  i64 Value{};
  double Percent{};
};
ModuleStatus StatusOf(const IMemoryDB& db, const Module& module, i32 tier, i32 level);
/// The last level of a tier.
i32 MaxLevelOfTier(const IMemoryDB& db, i32 tier);

/// One gear, as `GearLine.qml` shows it. Without an id it is an empty place.
struct GearLine {
  i64 ModuleGearId{};
  i32 Order{};
  GearEffectTypes EffectType = GearEffectTypes::None;
  std::string Title, Value, RankPicture, SlotPicture;
  bool IsLocked = false;
  FIELDS(ModuleGearId, Title, Value, RankPicture, SlotPicture, IsLocked)

  GearLine& WithRank(GearEffectRanks rank);
};
GearLine LineOf(const ModuleGear& gear);
/// With empty places up to the number that a module has.
std::vector<GearLine> GearLinesOf(const IMemoryDB& db, const Module& module);
