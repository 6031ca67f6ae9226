/*
 * Reckons the status and combat power of students and enemies, and keeps the stored powers and the
 * level link up to date. StatusOf gathers whole amounts and rates in Sums, applies each rate once
 * at the end and derives the power from the result. It takes the level it is given, so callers
 * that want the linked level pass a student through Linked first. RefreshLevelLink updates the
 * leaders, then has RefreshCombatPower recompute those who depend on them.
 */
#include "standin/status.h"

#include <cmath>

#include "api/records/all.h"

namespace standin {

namespace {

/// Sums and factors before they become one status. All of it is reckoned in single precision, as clients do.
struct Sums {
  // Whole amounts are added up here from all origins before any rate touches them, so the order of
  // adding doesn't matter.
  i32 hp{}, attack{}, defence{}, speed{};
  f32 hpRate{}, attackRate{}, defenceRate{}, speedRate{}, critical{}, criticalDamage{}, advantageDamage{};
};

// Adds nothing as long as the player doesn't have this actuator. Otherwise the row is found by the
// group of the master and the level that the player has reached.
void AddActuator(Sums& sums, const GameWorld& world, const Player& player, const one<ActuatorMaster>& master) {
  auto actuator = player.With<&Actuator::ActuatorMasterId>(master->Id);
  if (!actuator) return;
  auto status = world.First<ActuatorStatusMaster>([&](auto& row) {
    return row.ActuatorStatusGroupMasterId == master->ActuatorStatusGroupMasterId && row.Level == actuator->Level;
  });
  sums.hp += status->Hp, sums.attack += status->Attack, sums.defence += status->Defence;
}

void AddGear(Sums& sums, const GameWorld& world, const ModuleGear& gear) {
  auto effect = world.Find<ModuleGearEffectMaster>(gear.ModuleGearEffectMasterId);
  auto loss = world.Find<ModuleGearItemMaster>(gear.ModuleGearItemMasterId)->LossRate;
  // Cuts the effect to four decimals after the loss. An effect of 0.0333 with a loss of 0.25 is
  // 0.024975, which counts as 0.0249.
  auto value = std::floor(effect->EffectValue * (1 - loss) * 10'000) / 10'000;
  switch (world.Find<ModuleGearMaster>(effect->ModuleGearMasterId)->EffectType) {
    case GearEffectTypes::HpRateMultiplier: sums.hpRate += value; break;
    case GearEffectTypes::AttackMultiplier: sums.attackRate += value; break;
    case GearEffectTypes::DefenseMultiplier: sums.defenceRate += value; break;
    case GearEffectTypes::SpeedMultiplier: sums.speedRate += value; break;
    case GearEffectTypes::CriticalRateMultiplier: sums.critical += value; break;
    case GearEffectTypes::CriticalDamageMultiplier: sums.criticalDamage += value; break;
    case GearEffectTypes::AttributeDamageMultiplier: sums.advantageDamage += value; break;
    default: break;
  }
}

// Level 1 gives the bare base: with a base of 100 and 10 a level, level 5 gives 100 + 10 * 4 =
// 140. A rate is taken only along with a base above zero, so a module without a base for attack
// doesn't raise attack by its rate. Gears are added whatever the bases are.
void AddModules(Sums& sums, const GameWorld& world, const Player& owner, i64 character) {
  for (auto& module : owner.AllWith<&Module::CharacterId>(character)) {
    auto status = world.First<ModuleStatusMaster>(
        [&](auto& row) { return row.ModuleMasterId == module->ModuleMasterId && row.Tier == module->Tier; });
    auto levels = module->Level - 1;
    if (status->HpBase > 0) sums.hp += status->HpBase + status->HpPerLevel * levels, sums.hpRate += status->HpRate;
    if (status->AttackBase > 0) {
      sums.attack += status->AttackBase + status->AttackPerLevel * levels, sums.attackRate += status->AttackRate;
    }
    if (status->DefenseBase > 0) {
      sums.defence += status->DefenseBase + status->DefensePerLevel * levels, sums.defenceRate += status->DefenseRate;
    }
    for (auto& gear : owner.AllWith<&ModuleGear::ModuleId>(module->Id)) AddGear(sums, world, *gear);
  }
}

// Without a trigger there is nothing to unlock, so modules are open to all. With one, the player's
// own phase decides.
bool ModulesAreOpen(const GameWorld& world, const Player& player) {
  auto function = world.With<&UnlockFunctionMaster::UnlockFunctionType>(static_cast<i64>(UnlockFunctionTypes::Module));
  if (!world.With<&UnlockFunctionTriggerMaster::UnlockFunctionMasterId>(function->Id)) return true;
  return player.With<&UnlockFunction::UnlockFunctionMasterId>(function->Id)->UnlockFunctionViewPhase !=
         UnlockFunctionViewPhases::None;
}

i32 CombatPowerOf(const Status& status, int skillLevels) {
  auto sum = static_cast<f32>(status.Hp) * 0.77f + static_cast<f32>(status.Attack) * 1.07f +
             static_cast<f32>(status.Defence) * 1.17f + static_cast<f32>(status.Speed) * 7.0f;
  // Rounds down twice. Hp 1000, attack 150, defence 110 and speed 10 sum to 1129.2, so 1129; four
  // skill levels give a factor of (0.1 + 4) * 0.25 = 1.025, and 1157.225 becomes 1157.
  return static_cast<i32>(std::floor(static_cast<double>(std::floor(sum)) * (skillLevels / 40.0 + 4.0) * 0.25));
}

/// Students in a slot of the level link have the level that it gives. Nobody loses a level when it is locked.
i32 LevelOf(const Player& player, const Character& character) {
  auto link = player.First<LevelLink>([](auto&) { return true; });
  auto sources = player.All<LevelLinkSyncLevel>();
  bool isLinked = static_cast<bool>(player.With<&LevelLinkSlot::CharacterMasterId>(character.CharacterMasterId));
  // Under a lock the level comes from MaxLevel for leaders and slots alike, and the larger of it
  // and the student's own counts. Students in neither role keep theirs.
  if (link->IsLock) {
    bool isSource = std::ranges::any_of(
        sources, [&](auto& source) { return source->CharacterMasterId == character.CharacterMasterId; });
    return isLinked || isSource ? std::max(character.Level, link->MaxLevel) : character.Level;
  }
  if (!isLinked || sources.empty()) return character.Level;
  // The lowest leader sets the level: leaders at 80, 72 and 65 give 65. Unlike under a lock, the
  // student's own level isn't compared.
  return std::ranges::min(sources, {}, [](auto& source) { return source->Level; })->Level;
}

}  // namespace

// Works on a copy, so the stored student keeps their own level.
Character Linked(const Player& player, Character character) {
  character.Level = LevelOf(player, character);
  return character;
}

list<one<SkillAndLevel>> SkillsOf(const GameWorld& world, const Player& owner, i64 style) {
  list<one<SkillAndLevel>> skills;
  for (auto& skill : world.AllWith<&CharacterSkillMaster::CharacterMasterId>(style)) {
    auto known = owner.With<&CharacterSkill::CharacterSkillMasterId>(skill->Id);
    // A skill stored at level 0 counts as level 1, both in the list and in the combat power.
    skills.push_back(SkillAndLevel{skill->SkillMasterId, std::max(1, known->Level)});
  }
  return skills;
}

// With a lender, modules, gears and skill levels come from the lender. Type equipment, actuators
// and the question whether modules are open still go by the player.
Status StatusOf(const GameWorld& world, const Player& player, const Character& character, const Player* lender) {
  auto& owner = lender ? *lender : player;
  auto style = world.Find<CharacterMaster>(character.CharacterMasterId);
  auto levels = world.All<CharacterStatusLerpAmountMaster>();
  // Takes the last row for the highest level, so the table must end with it.
  auto highest = levels.back();
  auto row = world.With<&CharacterStatusLerpAmountMaster::Level>(std::min<i32>(character.Level, highest->Level));
  // Amount is the share of the way from min to max: from 100 to 1100 with 0.25 it gives 350.
  auto between = [&](auto min, auto max) {
    return static_cast<f32>(min) + row->Amount * (static_cast<f32>(max) - static_cast<f32>(min));
  };
  auto affection = world.First<CharacterAffectionStatusMaster>(
      [&](auto& a) { return a.Type == style->Type && a.AffectionLevel == character.AffectionLevel; });
  auto rarity = world.First<CharacterRarityStatusMaster>(
      [&](auto& r) { return r.CharacterMasterId == style->Id && r.Rarity == character.CharacterRarity; });
  // Levels past the end of the table add a fixed bonus each. If it ends at 100, level 103 uses row
  // 100 and adds three bonuses.
  auto more = std::max(0, character.Level - highest->Level);

  Sums sums;
  // The interpolated part loses its fraction here, before whole amounts are added. Moving the cast
  // to the whole sum would do the adding in floats.
  sums.hp = static_cast<i32>(between(style->MinHp, style->MaxHp)) + affection->AdditionalHp + rarity->AdditionalHp +
            more * style->BonusHpPerLevel;
  sums.attack = static_cast<i32>(between(style->MinAttack, style->MaxAttack)) + affection->AdditionalAttack +
                rarity->AdditionalAttack + more * style->BonusAttackPerLevel;
  sums.defence = static_cast<i32>(between(style->MinDefence, style->MaxDefence)) + affection->AdditionalDefence +
                 rarity->AdditionalDefence + more * style->BonusDefencePerLevel;
  sums.speed = static_cast<i32>(between(style->MinSpeed, style->MaxSpeed)) + affection->AdditionalSpeed +
               rarity->AdditionalSpeed + more * style->BonusSpeedPerLevel;
  // Stays a fraction and isn't multiplied by a rate; gears add to it directly.
  sums.critical = between(style->MinCriticalRate, style->MaxCriticalRate) + rarity->AdditionalCriticalRate +
                  static_cast<f32>(more) * style->BonusCriticalRatePerLevel;

  for (auto& piece : player.All<TypeEquipment>()) {
    if (world.Find<TypeEquipmentMaster>(piece->TypeEquipmentMasterId)->CharacterType != style->Type) continue;
    sums.hp += piece->Hp, sums.attack += piece->Attack, sums.defence += piece->Defense;
  }
  // Two actuators can count for one student, one by attribute and one by type.
  AddActuator(sums, world, player, world.With<&ActuatorMaster::CharacterAttribute>(static_cast<i64>(style->Attribute)));
  AddActuator(sums, world, player, world.With<&ActuatorMaster::CharacterType>(static_cast<i64>(style->Type)));
  if (ModulesAreOpen(world, player)) AddModules(sums, world, owner, character.Id);

  auto raised = [](i32 value, f32 rate) {
    // Drops the fraction: 1001 with a rate of 0.25 is 1251.25 and becomes 1251.
    return static_cast<i32>(rate * static_cast<f32>(value) + static_cast<f32>(value));
  };
  Status status{
      .Hp = raised(sums.hp, sums.hpRate),
      .Attack = raised(sums.attack, sums.attackRate),
      .Defence = raised(sums.defence, sums.defenceRate),
      .Speed = raised(sums.speed, sums.speedRate),
      .ActionPoint = style->ActionPoint + affection->AdditionalActionPoint + rarity->AdditionalActionPoint,
      .PassivePoint = style->PassivePoint + affection->AdditionalPassivePoint + rarity->AdditionalPassivePoint,
      .CriticalRate = sums.critical,
      .CriticalDamage = sums.criticalDamage,
      .AdvantageDamage = sums.advantageDamage};
  int skillLevels = 0;
  for (auto& skill : SkillsOf(world, owner, style->Id)) skillLevels += skill->Level;
  // Needs the raised values, so it follows once the rest of the status is complete.
  status.CombatPower = CombatPowerOf(status, skillLevels);
  return status;
}

// Unlike for students, this is reckoned in double precision and cut once, at the end. Level 1 has
// the bare base values, and the growth is multiplied in 64 bits so that high levels don't
// overflow.
i32 CombatPowerOf(const GameWorld& world, const EnemyMaster& enemy, i32 level) {
  auto rise = level - 1;
  int skillLevels = 0;
  for (auto& skill : world.AllWith<&EnemySkillMaster::EnemyMasterId>(enemy.Id)) skillLevels += skill->Level;
  auto at = [&](auto base, i32 perLevel) { return static_cast<double>(base + i64(perLevel) * rise); };
  auto sum = at(enemy.Hp, enemy.HpPerLevel) * 0.77 + at(enemy.Attack, enemy.AttackPerLevel) * 1.07 +
             at(enemy.Defense, enemy.DefensePerLevel) * 1.17 + at(enemy.Speed, enemy.SpeedPerLevel) * 7;
  return static_cast<i32>(sum * (skillLevels / 40.0 + 4) * 0.25);
}

// Recomputes the students handed in, but sums the stored powers of all. Whoever changes something
// that affects others must pass those too, or the total keeps their old values. Records are edited
// only where a number differs.
void RefreshCombatPower(const GameWorld& world, Player& player, const std::vector<one<Character>>& characters) {
  for (auto& character : characters) {
    auto power = StatusOf(world, player, Linked(player, *character)).CombatPower;
    if (power != character->CombatPower) player.Edit(character, [&](Character& c) { c.CombatPower = power; });
  }
  i64 total = 0;
  for (auto& character : player.All<Character>()) total += character->CombatPower;
  if (total != player.Only<User>()->TotalCombatPower) {
    player.Edit(player.Only<User>(), [&](User& user) { user.TotalCombatPower = total; });
  }
}

void RefreshLevelLink(const GameWorld& world, Player& player) {
  auto characters = player.All<Character>();
  // Students in a slot can't lead. Otherwise a level that is itself borrowed could feed the link.
  std::erase_if(characters,
                [&](auto& c) { return player.With<&LevelLinkSlot::CharacterMasterId>(c->CharacterMasterId); });
  // Stable, so students of equal level keep their order and the leaders don't swap places without
  // need.
  std::ranges::stable_sort(characters, std::greater{}, [](auto& c) { return c->Level; });
  auto sources = player.All<LevelLinkSyncLevel>();
  for (std::size_t i = 0; i < std::min<std::size_t>(characters.size(), LinkLeaders); ++i) {
    if (i >= sources.size()) sources.push_back(player.Add(LevelLinkSyncLevel{}));
    // Leaves a record alone when both the student and the level are the same, which spares an
    // edit.
    if (sources[i]->CharacterMasterId == characters[i]->CharacterMasterId &&
        sources[i]->Level == characters[i]->Level) {
      continue;
    }
    player.Edit(sources[i], [&](LevelLinkSyncLevel& source) {
      source.CharacterMasterId = characters[i]->CharacterMasterId;
      source.Level = characters[i]->Level;
    });
  }
  std::vector<one<Character>> linked;
  for (auto& slot : player.All<LevelLinkSlot>()) {
    // Slots may be empty; those have nobody to recompute.
    if (slot->CharacterMasterId) linked.push_back(player.With<&Character::CharacterMasterId>(*slot->CharacterMasterId));
  }
  // Must follow the update of the leaders, because LevelOf reads their stored levels for everybody
  // in a slot.
  RefreshCombatPower(world, player, linked);
}

}  // namespace standin
