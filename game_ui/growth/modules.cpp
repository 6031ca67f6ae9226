#include "game_ui/growth/modules.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/services/gear_custom_value_service.h"

namespace {

std::vector<one<ModuleGear>> GearsOf(const IMemoryDB& db, i64 moduleId) {
  std::vector<one<ModuleGear>> gears;
  for (auto& gear : db.ModuleGears.Naming(ref<Module>(moduleId))) gears.push_back(gear);
  std::ranges::stable_sort(gears, {}, [](auto& gear) { return gear->Order; });
  return gears;
}

std::string PictureOf(const ModuleTierMaster& tier, ModuleTypes type) {
  if (type == ModuleTypes::Hp) return tier.HpModuleAssetId;
  return type == ModuleTypes::Attack ? tier.AttackModuleAssetId : tier.DefenseModuleAssetId;
}

}  // namespace

std::vector<one<Module>> ModulesOf(const IMemoryDB& db, i64 characterId) {
  std::vector<one<Module>> modules;
  for (auto& module : db.Modules.Naming(ref<Character>(characterId))) modules.push_back(module);
  std::ranges::stable_sort(modules, {}, [](auto& module) { return module->ModuleMasterId->Order; });
  return modules;
}

std::vector<IconArgs> ModuleIconsOf(const IMemoryDB& db, const std::vector<one<Module>>& modules, int selected) {
  auto custom = db.UnlockFunctionsMaster.GetByUnlockFunctionType[UnlockFunctionTypes::GearCustom];
  bool hasGears = bool(db.UnlockFunctions.Naming(ref<UnlockFunctionMaster>(custom->Id)).First());
  std::vector<IconArgs> icons;
  for (auto& module : modules) {
    auto type = module->ModuleMasterId.Find();
    auto tier = db.ModuleTiersMaster.First(
        [&](auto& row) { return row.CharacterType == type->CharacterType && row.Tier == module->Tier; });
    IconModuleArgs args{.Level = module->Level, .AssetId = PictureOf(*tier, type->ModuleType)};
    if (hasGears) {
      for (auto& gear : GearsOf(db, module->Id)) args.Ranks.push_back(gear->ModuleGearEffectMasterId->Rank);
      args.Ranks.resize(std::max<std::size_t>(args.Ranks.size(), GameConst::GearCustomMaxCount));
    }
    IconArgs icon{.Id = module->Id, .MainArgs = std::move(args)};
    if (std::ssize(icons) == selected) icon.OverlayArgs.Flags = IconOverlayFlags::Select;
    icons.push_back(std::move(icon));
  }
  return icons;
}

ModuleStatus StatusOf(const IMemoryDB& db, const Module& module, i32 tier, i32 level) {
  auto row = db.ModuleStatusesMaster.Naming(module.ModuleMasterId).First([&](auto& row) { return row.Tier == tier; });
  auto at = [level](const char* name, i64 base, i64 perLevel, double rate) {
    return ModuleStatus{name, base + perLevel * (level - 1), rate * 100};
  };
  if (row->HpBase > 0) return at("HP", row->HpBase, row->HpPerLevel, row->HpRate);
  if (row->AttackBase > 0) return at("攻撃力", row->AttackBase, row->AttackPerLevel, row->AttackRate);
  return at("防御力", row->DefenseBase, row->DefensePerLevel, row->DefenseRate);
}

i32 MaxLevelOfTier(const IMemoryDB& db, i32 tier) {
  i32 most = 0;
  for (auto& row : db.ModuleLevelsMaster.GetByTier[tier]) most = std::max(most, row->Level);
  return most;
}

GearLine& GearLine::WithRank(GearEffectRanks rank) {
  auto id = EnumToAssetId::From(rank);
  RankPicture = LoadCharacterEvaluationTexture(id);
  SlotPicture = LoadModuleSlotTexture(id);
  return *this;
}

GearLine LineOf(const ModuleGear& gear) {
  auto effect = gear.ModuleGearEffectMasterId.Find();
  auto percent = GearCustomValueService().GetGearCustomEffectValue(gear, ValueType::Percentage);
  return GearLine{.ModuleGearId = gear.Id,
                  .Order = gear.Order,
                  .EffectType = effect->ModuleGearMasterId->EffectType,
                  .Title = effect->ModuleGearMasterId->Title,
                  .Value = ShareText(percent) + "%",
                  .IsLocked = gear.IsLocked}
      .WithRank(effect->Rank);
}

std::vector<GearLine> GearLinesOf(const IMemoryDB& db, const Module& module) {
  std::vector<GearLine> lines;
  for (auto& gear : GearsOf(db, module.Id)) lines.push_back(LineOf(*gear));
  auto none = db.ModuleGearEffectsMaster.First(
      [](auto& effect) { return effect.ModuleGearMasterId->EffectType == GearEffectTypes::None; });
  while (std::ssize(lines) < GameConst::GearCustomMaxCount) {
    lines.push_back(GearLine{.Title = none ? none->ModuleGearMasterId->Title : "なし",
                             .Value = ShareText(none->EffectValue * 100) + "%"}
                        .WithRank(none->Rank));
  }
  return lines;
}
