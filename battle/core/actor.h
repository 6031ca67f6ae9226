#pragma once

#include <map>
#include <memory>
#include <string>

#include "api/records/battle.h"
#include "assets/figures/spine_asset_provider.h"
#include "base/world/node.h"

class ActorStatusView;
class VfxHandler;

// clang-format off
FLAGS(ActorStates, Normal = 0, ControlEffect = 1, Emergency = 2, Guarding = 4, Conflagration = 8, Freeze = 16)
// clang-format on

/// Players are seen from behind.
inline std::string BattleModelOf(std::string_view model, Teams team) {
  return std::string(model) + (team == Teams::Enemy ? "_F" : "_B");
}

/// What a player sees of somebody's auras at a glance.
struct AuraSummary {
  i32 Buffs{}, Debuffs{};
  bool HasAbnormalState = false, HasShield = false;
};

/// One pawn of the battle, as the player sees it. The actor overseer makes it when the pawn comes, and the directors
/// keep it in step with the server's story.
struct Actor {
  PawnId Id;
  std::string AssetId;    // of the student or enemy, also for its voices
  std::string CockpitId;  // empty without a cockpit
  CharacterAttributes Attribute{};
  bool IsEnemyActor = false;
  bool IsHpSecret = false;  // how many hit points it has is never told as a number
  bool IsDead = false;

  // On the field: its feet stand on `Place`.
  SpineMecanimPtr MecanimReference;
  Node Place;
  int FieldPositionIndex = 0;  // its slot among the field's places
  int PositionIndex = 0;       // its place in lists, where front and back row take turns
  double CameraFocusDistance = 50;
  bool LargeScaleMecanim = false;

  // What the player sees of its condition.
  std::shared_ptr<ActorStatusView> ActorIcon;
  std::shared_ptr<ActorStatusView> WorldIcon;  // above enemies that are no boss
  SpineMecanimPtr Cockpit;                     // of the player's side
  std::map<std::string, VfxHandler*> AttachedVfx;

  one<StatusView> Status;
  std::map<i32, one<AuraView>> AppliedAuras;  // by the aura's id
  ActorStates State{};
  bool SustainsControlEffect = false;
  /// While a voice of it plays, most others wait for another occasion.
  bool VoiceIsPlaying = false;

  MecanimController& Mecanim() const { return *MecanimReference->MecanimController; }

  AuraSummary SumUpAuras() const;

  bool Is(ActorStates states) const { return Has(State, states); }
  void SetState(ActorStates states, bool on);
  /// Emergency begins at 30 % of the hit points.
  void UpdateHudEmergencyState(const StatusView& status);
};
using ActorPtr = std::shared_ptr<Actor>;
using Actors = std::vector<ActorPtr>;
