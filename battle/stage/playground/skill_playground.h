#pragma once

#include <string>
#include <vector>

#include "battle/stage/skill_motion_overseer.h"

/// One fighter, as a developer describes her.
struct ActorData {
  std::string AssetKey;  // of the model; nobody without one
  int PositionIndex = 0;
  double Scale = Constants::MecanimScale;
  double CameraDistance = Constants::CameraFocusDistance;
  FIELDS(AssetKey, PositionIndex, Scale, CameraDistance)
  bool operator==(const ActorData&) const = default;
};

/// What a skill is made of.
struct SkillSettings {
  std::string vfxAssetKey, motionName = "Default", subsequentMotionName, jumpActionOverride, extraSkillAssetKey,
                           cameraAssetKey, eventVfxAssetKey, cutInAssetKey, cockpitAssetId;
  std::string fieldJson;
  FIELDS(vfxAssetKey, motionName, subsequentMotionName, jumpActionOverride, extraSkillAssetKey, cameraAssetKey,
         eventVfxAssetKey, cutInAssetKey, cockpitAssetId, fieldJson)
  bool operator==(const SkillSettings&) const = default;
};

/// Plays any skill on the battle's own stage, without a server and without a list of events.
class SkillPlayground : public Kept, public IDisposable {
 public:
  void Dispose() override;

  // ---- What is played. Triggers wait until the one before is over.
  std::vector<ActorData> players, enemies;
  SkillSettings settings;
  bool triggerPlayerSkill = false, triggerEnemySkill = false, reloadMecanims = false;
  bool IsProcessing() const { return processing > 0; }
  /// Each hit, at its moment.
  Signal<SkillUse> OnHit;

  Task<> Start();
  Task<> LoadField();
  void ResetCamera() { camera.TransitionTo(CameraTypes::Field); }
  void ToggleLegend();

 private:
  struct TargetData {
    SpineMecanimPtr Figure;  // none when there is no such model
    Node Place;
    ::ActorData ActorData;
  };
  using Mechas = std::vector<TargetData>;

  void Update();
  void Clear();
  Task<> LoadMecanims();
  Task<Mechas> Create(std::vector<ActorData> actors, std::string suffix);
  Task<> ProcessSkillUse(bool isEnemyActor);
  Task<SkillUse> CreateSkillData(const TargetData& actor, const Mechas& targets, bool isEnemyActor);
  void ShowHit(const SkillUse& use);
  void Process(Task<> work);

  Stage& stage = Given();
  VisualEffectsOverseer& effects = Given();
  CameraOverseer& camera = Given();
  FieldOverseer& field = Given();
  CockpitOverseer& cockpits = Given();
  SkillMotionOverseer& skills = Given();
  BattleDataStorageModel& model = Given();
  Metronome& metronome = Given();
  ISpineAssetProvider& figures = Given();

  Mechas playerMechas, enemyMechas;
  SpineMecanimPtr cockpit;
  std::string cockpitId;
  int processing = 0;
  bool isFieldShown = true;
  CompositeDisposable frames;
  TaskOwner tasks;
};
