#pragma once

#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IGearCustomValueService;
class IMemoryDB;
class ITypeEquipmentService;
class IUnlockFunctionService;
struct Character;
struct Module;
struct ModuleGear;

struct StatusCalculateArgs {
  struct Character {
    i64 CharacterMasterId{};
    i32 Level{};
    i32 AffectionLevel{};
    CharacterRarities CharacterRarity{};
    bool IsActuatorStatusIgnored = false;
    opt<i32> EquipmentLevel{};  // of what she brings herself, in place of the player's
    i64 TotalSkillLevel{};      // counts for the combat power alone
    std::vector<one<Module>> Modules;
    /// Count in place of the gears that the modules hold.
    std::vector<one<ModuleGear>> ModuleGears;
  };
  struct Enemy {
    i64 EnemyMasterId{};
    i32 Level{};
  };
};

struct StatusCalculateResult {
  i64 Hp{}, Attack{}, Defence{}, Speed{};
  f32 CriticalRate{};  // percent
  i32 ActionPoint{}, PassivePoint{};
  i64 CombatPower{};
};

/// What a character or an enemy brings into battle.
class IStatusService {
 public:
  virtual ~IStatusService() = default;
  virtual StatusCalculateResult Calculate(const StatusCalculateArgs::Character& character) const = 0;
  virtual StatusCalculateResult Calculate(const StatusCalculateArgs::Enemy& enemy) const = 0;
};

/// All that counts for one of the player's characters. The level is that of the level link, or one that a quest sets.
StatusCalculateArgs::Character StatusArgsOf(const IMemoryDB& db, const Character& character, i32 level);

class StatusService : public IStatusService {
 public:
  using Exposes = Interfaces<IStatusService>;
  StatusService(IMemoryDB& db, IGearCustomValueService& gears, ITypeEquipmentService& equipments,
                IUnlockFunctionService& unlockFunctions)
      : db(db), gears(gears), equipments(equipments), unlockFunctions(unlockFunctions) {}

  StatusCalculateResult Calculate(const StatusCalculateArgs::Character& character) const override;
  StatusCalculateResult Calculate(const StatusCalculateArgs::Enemy& enemy) const override;

 private:
  IMemoryDB& db;
  IGearCustomValueService& gears;
  ITypeEquipmentService& equipments;
  IUnlockFunctionService& unlockFunctions;
};
