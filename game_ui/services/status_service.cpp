/*
 * Works out the battle values of characters and enemies. For a character, the base from level
 * growth and the flat gains from affection, rarity, equipment, actuators and modules are summed in
 * Totals, while modules and gears collect shares in Rates. ResultOf applies the shares once, when
 * all flat gains are in, and derives the combat power from the finished values. Enemies grow by a
 * fixed amount per level and have a power formula of their own. StatusArgsOf prepares the input
 * for a character from the player's records.
 */
#include "game_ui/services/status_service.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>

#include "api/records/character.h"
#include "api/records/module.h"
#include "api/records/quest.h"
#include "api/records/school.h"
#include "api/records/skill.h"
#include "api/store/memory_db.h"
#include "game_ui/services/gear_custom_value_service.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/type_equipment_service.h"
#include "game_ui/services/unlock_function_service.h"

// Whatever is a fraction is single precision here, and cut off where it becomes whole: the server shows the same.

namespace {

// Sums before any share is applied. The critical rate is still a fraction here and becomes percent
// in ResultOf.
struct Totals {
  i64 Hp{}, Attack{}, Defence{}, Speed{};
  f32 CriticalRate{};
  i32 ActionPoint{}, PassivePoint{};
};

/// What modules and gears add as shares of the totals: 0.1 is a tenth more.
struct Rates {
  f32 Hp{}, Attack{}, Defence{}, Speed{}, CriticalRate{};
};

struct Growth {
  f32 Share{};        // of the way from the lowest to the highest values
  i32 ExtraLevels{};  // beyond the last level that has a share
};

// One pass finds both the row of this level and the highest row, so the order of rows does not
// matter. If the last row is 100, level 103 takes its share and has 3 extra levels. A gap below
// the last row also takes the last share, with no extra levels.
Growth GrowthAt(const IMemoryDB& db, i32 level) {
  i32 last = 0;
  one<CharacterStatusLerpAmountMaster> atLevel, atLast;
  for (auto row : db.CharacterStatusLerpAmountsMaster) {
    if (!atLevel && row->Level == level) atLevel = row;
    if (!atLast || row->Level > last) {
      atLast = row;
      last = row->Level;
    }
  }
  if (!atLast) {
    TellMissing("shares of status values by level");
    return {};
  }
  return {std::clamp((atLevel ? atLevel : atLast)->Amount, 0.f, 1.f), std::max(level - last, 0)};
}

// With 100 lowest, 1100 highest, a share of 0.25, 2 extra levels and a bonus of 10, the result is
// 350 + 20 = 370. The part from the share is cut to a whole number before the bonus is added.
Totals BaseOf(const CharacterMaster& master, Growth growth) {
  auto between = [&](f32 lowest, f32 highest) { return lowest + growth.Share * (highest - lowest); };
  auto at = [&](i32 lowest, i32 highest, i32 bonusPerLevel) {
    return static_cast<i64>(between(f32(lowest), f32(highest))) + i64{growth.ExtraLevels} * bonusPerLevel;
  };
  return {
      .Hp = at(master.MinHp, master.MaxHp, master.BonusHpPerLevel),
      .Attack = at(master.MinAttack, master.MaxAttack, master.BonusAttackPerLevel),
      .Defence = at(master.MinDefence, master.MaxDefence, master.BonusDefencePerLevel),
      .Speed = at(master.MinSpeed, master.MaxSpeed, master.BonusSpeedPerLevel),
      .CriticalRate = between(master.MinCriticalRate, master.MaxCriticalRate) +
                      master.BonusCriticalRatePerLevel * f32(growth.ExtraLevels),
      .ActionPoint = master.ActionPoint,
      .PassivePoint = master.PassivePoint,
  };
}

/// Affection and rarity add the same things.
template <class Row>
void AddGrade(Totals& totals, const Row& row) {
  totals.Hp += row.AdditionalHp;
  totals.Attack += row.AdditionalAttack;
  totals.Defence += row.AdditionalDefence;
  totals.Speed += row.AdditionalSpeed;
  totals.ActionPoint += row.AdditionalActionPoint;
  totals.PassivePoint += row.AdditionalPassivePoint;
}

void AddActuator(const IMemoryDB& db, Totals& totals, const one<ActuatorMaster>& actuator) {
  if (!actuator) return TellMissing("actuator for some type or attribute");
  auto own = db.Actuators.Naming(actuator).First();
  // An actuator that the player does not own adds nothing and is no missing data, unlike a level
  // without a status row.
  if (!own) return;
  auto status =
      db.ActuatorStatusesMaster.GetByActuatorStatusGroupMasterId[actuator->ActuatorStatusGroupMasterId][own->Level];
  if (!status) return TellMissing(fmt::format("status of actuator {} at level {}", actuator->Id, own->Level));
  totals.Hp += status->Hp;
  totals.Attack += status->Attack;
  totals.Defence += status->Defence;
}

/// A module strengthens the first of the three for which its tier has a base.
void AddModule(const IMemoryDB& db, Totals& totals, Rates& rates, const Module& module) {
  auto status =
      db.ModuleStatusesMaster.Naming(module.ModuleMasterId).First([&](auto& row) { return row.Tier == module.Tier; });
  // Returns false without a base, so that the chain of || below goes on to the next value and
  // stops at the first that counts. Level 1 gives the bare base: 50 with 5 per level is 65 at
  // level 4.
  auto add = [&](i32 base, i32 perLevel, f32 rate, i64& total, f32& totalRate) {
    if (base <= 0) return false;
    total += base + perLevel * (i64{module.Level} - 1);
    totalRate += rate;
    return true;
  };
  bool hasBase = add(status->HpBase, status->HpPerLevel, status->HpRate, totals.Hp, rates.Hp) ||
                 add(status->AttackBase, status->AttackPerLevel, status->AttackRate, totals.Attack, rates.Attack) ||
                 add(status->DefenseBase, status->DefensePerLevel, status->DefenseRate, totals.Defence, rates.Defence);
  if (!hasBase) TellMissing(fmt::format("status of module {} at tier {}", i64{module.ModuleMasterId}, module.Tier));
}

void AddGear(Rates& rates, const ModuleGear& gear, const IGearCustomValueService& gears) {
  // The value is a share, added to those of other gears and modules; shares do not multiply each
  // other.
  auto value = gears.GetGearCustomEffectValue(gear, ValueType::Actual);
  switch (gear.ModuleGearEffectMasterId->ModuleGearMasterId->EffectType) {
    case GearEffectTypes::HpRateMultiplier: rates.Hp += value; break;
    case GearEffectTypes::AttackMultiplier: rates.Attack += value; break;
    case GearEffectTypes::DefenseMultiplier: rates.Defence += value; break;
    case GearEffectTypes::SpeedMultiplier: rates.Speed += value; break;
    case GearEffectTypes::CriticalRateMultiplier: rates.CriticalRate += value; break;
    default: break;  // the others count in battle alone
  }
}

i64 CombatPowerOf(const StatusCalculateResult& status, i64 totalSkillLevel) {
  f32 sum = f32(status.Hp) * 0.77f + f32(status.Attack) * 1.07f + f32(status.Defence) * 1.17f + f32(status.Speed) * 7.f;
  auto whole = static_cast<i64>(std::floor(sum));
  return static_cast<i64>(std::floor(double(whole) * (double(totalSkillLevel) / 40.0 + 4.0) * 0.25));
}

StatusCalculateResult ResultOf(const Totals& totals, const Rates& rates, i64 totalSkillLevel) {
  // A total of 1000 with a share of 0.25 becomes 1250. Single precision holds every whole number
  // only up to 16777216, so larger totals may lose units.
  auto raised = [](i64 total, f32 rate) { return static_cast<i64>(rate * f32(total) + f32(total)); };
  // The critical rate is a sum, not a product: 0.25 and a share of 0.125 give 37.5, cut to 37
  // percent.
  StatusCalculateResult result{
      .Hp = raised(totals.Hp, rates.Hp),
      .Attack = raised(totals.Attack, rates.Attack),
      .Defence = raised(totals.Defence, rates.Defence),
      .Speed = raised(totals.Speed, rates.Speed),
      .CriticalRate = std::trunc((totals.CriticalRate + rates.CriticalRate) * 100),
      .ActionPoint = totals.ActionPoint,
      .PassivePoint = totals.PassivePoint,
  };
  // Must come last, since it reads the raised values from the result.
  result.CombatPower = CombatPowerOf(result, totalSkillLevel);
  return result;
}

}  // namespace

// Leaves ModuleGears and EquipmentLevel empty, so Calculate takes the gears that the modules hold
// and passes on no equipment level of her own.
StatusCalculateArgs::Character StatusArgsOf(const IMemoryDB& db, const Character& character, i32 level) {
  StatusCalculateArgs::Character args{
      .CharacterMasterId = character.CharacterMasterId,
      .Level = level,
      .AffectionLevel = character.AffectionLevel,
      .CharacterRarity = character.CharacterRarity,
  };
  auto skills = db.CharacterSkills.Naming(character.CharacterMasterId);
  for (auto& master : db.CharacterSkillsMaster.Naming(character.CharacterMasterId)) {
    auto own = skills.First([&](auto& skill) { return skill.CharacterSkillMasterId == master->Id; });
    // A skill that the player has no record of counts as level 1.
    args.TotalSkillLevel += own ? own->Level : 1;
  }
  // Modules name the player's own character record, not the master, hence the other id.
  auto modules = db.Modules.Naming(ref<Character>(character.Id));
  args.Modules.assign(modules.begin(), modules.end());
  return args;
}

StatusCalculateResult StatusService::Calculate(const StatusCalculateArgs::Character& character) const {
  auto master = ref<CharacterMaster>(character.CharacterMasterId).Find();
  if (!master) {
    TellMissing(fmt::format("character {}", character.CharacterMasterId));
    return {};
  }
  auto totals = BaseOf(*master, GrowthAt(db, character.Level));
  auto affection = db.CharacterAffectionStatusesMaster.GetByCharacterType[master->Type].First(
      [&](auto& row) { return row.AffectionLevel == character.AffectionLevel; });
  if (!affection) TellMissing(fmt::format("status of affection level {}", character.AffectionLevel));
  AddGrade(totals, *affection);
  auto rarity = db.CharacterRarityStatusesMaster.Naming(master).First(
      [&](auto& row) { return row.Rarity == character.CharacterRarity; });
  AddGrade(totals, *rarity);
  // AddGrade leaves out the critical rate, so that of rarity is added here.
  totals.CriticalRate += rarity->AdditionalCriticalRate;

  auto equipment = equipments.GetTotalTypeEquipmentStatus(master->Type, character.EquipmentLevel);
  totals.Hp += equipment.Hp;
  totals.Attack += equipment.Attack;
  totals.Defence += equipment.Defense;
  if (!character.IsActuatorStatusIgnored) {
    auto ofAttribute = [&](auto& actuator) { return actuator.CharacterAttribute == master->Attribute; };
    auto ofType = [&](auto& actuator) { return actuator.CharacterType == master->Type; };
    // Two actuators can count: the first for her attribute and the first for her type.
    AddActuator(db, totals, db.ActuatorsMaster.First(ofAttribute));
    AddActuator(db, totals, db.ActuatorsMaster.First(ofType));
  }

  Rates rates;
  // Without modules, or while the function is locked, the gears in the arguments do not count
  // either.
  if (!character.Modules.empty() && unlockFunctions.CanAccess(UnlockFunctionTypes::Module)) {
    for (auto& module : character.Modules) {
      AddModule(db, totals, rates, *module);
      // Given gears replace those of all modules. They are added after the loop, since inside it
      // they would count once for each module.
      if (!character.ModuleGears.empty()) continue;
      for (auto& gear : db.ModuleGears.Naming(module)) AddGear(rates, *gear, gears);
    }
    for (auto& gear : character.ModuleGears) AddGear(rates, *gear, gears);
  }
  return ResultOf(totals, rates, character.TotalSkillLevel);
}

/// Unlike that of characters, the combat power of enemies is cut off only at its end.
StatusCalculateResult StatusService::Calculate(const StatusCalculateArgs::Enemy& enemy) const {
  auto master = ref<EnemyMaster>(enemy.EnemyMasterId).Find();
  if (!master) {
    TellMissing(fmt::format("enemy {}", enemy.EnemyMasterId));
    return {};
  }
  i64 skillLevels = 0;
  for (auto& skill : db.EnemySkillsMaster.GetByEnemyMasterId[master->Id]) skillLevels += skill->Level;

  // Level 1 has the plain master values: 500 with 20 per level is 700 at level 11.
  auto rise = i64{enemy.Level} - 1;
  // The critical rate in percent keeps its fraction here, while that of characters is cut.
  StatusCalculateResult result{
      .Hp = master->Hp + master->HpPerLevel * rise,
      .Attack = master->Attack + master->AttackPerLevel * rise,
      .Defence = master->Defense + master->DefensePerLevel * rise,
      .Speed = master->Speed + master->SpeedPerLevel * rise,
      .CriticalRate = master->CriticalRate * 100,
      .ActionPoint = master->ActionPoint,
      .PassivePoint = master->PassivePoint,
  };
  auto sum = double(result.Hp) * 0.77 + double(result.Attack) * 1.07 + double(result.Defence) * 1.17 +
             double(result.Speed * 7);
  auto skillFactor = (f32(skillLevels) / 40 + 4) * 0.25f;
  result.CombatPower = static_cast<i64>(sum * skillFactor);
  return result;
}
