#pragma once

#include <string>
#include <vector>

#include "battle/core/battle_data_storage_model.h"
#include "battle/hud/actor_status_view.h"

/// All that can be told about somebody in the battle, as texts.
struct ActorDetails {
  struct Aura {
    std::string Description, TurnLeft;
    bool IsDebuff = false;
    FIELDS(Description, TurnLeft, IsDebuff)
  };
  ActorStatusView::Row Status;
  std::string Name, Role;
  std::string CurrentHp, TotalHp;
  std::string UniversalShield, PhysicShield, EnergyShield;
  std::string Attack, Defence, Speed, Critical;
  std::vector<Aura> Auras;
  bool CanScroll = false;  // to others of the same side
  FIELDS(Status, Name, Role, CurrentHp, TotalHp, UniversalShield, PhysicShield, EnergyShield, Attack, Defence, Speed,
         Critical, Auras, CanScroll)
};
ActorDetails DetailsOf(const Actor& actor, const BattleDataStorageModel& model);

/// A value, and below it in small letters how far it is from what it was at first.
std::string ConstructParameterValueText(i64 parameter, i64 base);
std::string ConstructParameterValueText(double parameter, double base);
