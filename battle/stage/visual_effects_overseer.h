#pragma once

#include <map>
#include <string>
#include <vector>

#include "app/audio_manager.h"
#include "assets/effects/projectiles.h"
#include "battle/stage/cache.h"
#include "battle/stage/camera_overseer.h"
#include "battle/stage/field_material.h"

/// Owns all effects of a battle: places them, does what they ask for at their moments, and colours those who are on the
/// field.
class VisualEffectsOverseer : public Kept, public IDisposable {
 public:
  void Dispose() override;

  // ---- Effects by their bare keys. None when there is no such effect. Who acquires one shows it.
  Task<VfxHandler*> TryAquireVfxHandler(std::string key);
  /// An effect on a bone of a figure, or at its feet, for as long as the figure is shown.
  Task<VfxHandler*> TryAquireVfxHandler(std::string key, MecanimController& on, std::string bone = "");
  /// An effect in front of the world, in its middle.
  Task<VfxHandler*> TryAquireVfxHandlerOnOverlayLayer(std::string key) { return InFront("VE/", std::move(key)); }
  /// There, too, and with places for what it presents.
  Task<VfxHandler*> TryAquireVfxAnimationHandler(std::string key) { return InFront("VA/", std::move(key)); }
  Task<VfxHandler*> TryTriggerVfxAt(std::string key, Vec3 position, double scale = 1);
  /// Loads an effect ahead, with those that follow it.
  Task<> Preload(std::string key);
  /// Effects name others by their whole keys, the server by the bare ones.
  static std::string KeyToVfxKey(std::string_view key) {
    return key.starts_with("VE/") ? std::string(key) : "VE/" + std::string(key);
  }
  /// Shots and beams fly through the world.
  void LetFly(ProjectileEmitter& emitter);
  void LetFly(LineSegmentHandler& beam);
  void Place(VfxHandler& effect, Vec3 position, double scale = 1, bool isMirrored = false);
  /// Some effects keep to the ground, or above all heads.
  static Vec3 AcquireYOffsetedPosition(const VfxHandler& effect, Vec3 position);

  // ---- Those who are on the field, by the ids of their pawns
  void AddActorRenderer(i64 id, MecanimController& renderer);
  void RemoveActorRenderer(i64 id);
  void ClearActorRenderers();
  /// Dissolves somebody, or lets him appear again.
  void PlaybackErosionIn(i64 id, double duration) { Erode(id, 1, duration); }
  void PlaybackErosionOut(i64 id, double duration) { Erode(id, -0.1, duration); }
  void PlaybackColorPunch(const Actor& actor);
  void PlaybackConflagration(const Actor& actor, Color color);
  void PlaybackFreeze(const Actor& actor, Color color);
  void PlaybackBetweenState(const Actor& actor, Color firstColor, Color secondColor);
  void StopConflagration(const Actor& actor) { StopColors(actor); }
  void StopFreeze(const Actor& actor) { StopColors(actor); }
  /// While a skill is shown, nobody stands before those who have a part in it. None for a view of the whole field.
  void SetInvolved(std::vector<const MecanimController*> figures) { involved = std::move(figures); }
  /// Whoever stands nearer to the camera than this goes out of its way.
  double ClearUntil() const { return clearUntil; }
  /// Every frame.
  void Update();

  // ---- Sound, light and time
  /// What many do in the same frame is heard once.
  void PlayOnce(const std::string& sound);
  void AddFieldMaterial(FieldMaterialPtr material) { fieldMaterials.push_back({material, material->Main}); }
  void ClearFieldMaterials() { fieldMaterials.clear(); }
  void PlaybackLightFlash(LightFlashParameters parameters);
  void PlaybackDarkFlash(DarkFlashParameters parameters);
  /// The battle goes on at its own speed afterwards, whatever happens.
  Task<> PlaybackTimeStop(TimeStopParameters parameters);

 private:
  struct RendererParameters {
    MecanimController* Renderer;
    std::shared_ptr<const void> Kept;
    Node Plane;  // on which it is drawn
    int Shadow;  // the bone that stays on the ground
    double Erosion = 1;
    double Presence = 1;  // 0 for those through whom the camera sees
    Color OverlayColor;
    double OverlayStrength = 0;
    bool IgnoresLight = false;
    TweenSlot ErosionTween, PunchTween, ColorSequence;
  };
  struct MaterialParameters {
    FieldMaterialPtr Material;
    Color OriginalColor;
  };

  /// An effect that goes along with a bone, until it serves somewhere else.
  struct Carried {
    Element Item;
    Node Plane;
    MecanimController* By;
    std::shared_ptr<const void> Kept;
    int Bone;
    void Follow(const Stage& stage) const;
  };

  RendererParameters* Find(const Actor& actor);
  Task<VfxHandler*> InFront(std::string folder, std::string key);
  void Listen(VfxHandler& effect);
  void Erode(i64 id, double to, double duration);
  void MakeRoomForTheCamera();
  void ThinOutNearEffects();
  static void KeepShadowOnGround(RendererParameters& one);
  void StopColors(const Actor& actor);
  static Tween CycleColors(RendererParameters& one, std::vector<Color> colors);
  void LightPulse(const LightFlashParameters& parameters);
  void DarkPulse(const DarkFlashParameters& parameters);

  Stage& stage = Given();
  Cache& cache = Given();
  IAudioManager& audio = Given();
  CameraOverseer& camera = Given();
  BattleDataStorageModel& model = Given();

  std::map<i64, RendererParameters> renderers;
  std::vector<MaterialParameters> fieldMaterials;
  std::vector<Carried> carried;
  std::map<std::string, double> heard;  // when
  std::vector<Element> placed;          // effects that have stood in the world
  std::vector<const MecanimController*> involved;
  double clearUntil = 0;
  TweenSlot lightSequence, darkSequence;
  double lightStrength = 0, overlayStrength = 0;
  Color lightColor, overlayColor;
  TaskOwner tasks;
};
