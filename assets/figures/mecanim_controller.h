#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "api/records/enumerations.h"
#include "assets/figures/figure_controller.h"
#include "base/signal.h"

// clang-format off
ENUMERATION(FaceStates, Normal, Shy, Delighted, Angry, Sad, Surprised, Confused, Scared, Custom)
ENUMERATION(MecanimTriggers,
  IdlingLoop, SequenceIn, Step_1, Step_2, Step_3, Step_4, Step_5, Step_6, Step_7, Step_8, Step_9, SequenceOut,
  DefeatedIn, DefeatedLoop, VictoryIn, VictoryLoop, DamageIn, DamageLoop, GuardingIn, GuardingLoop, GuardingEnd,
  Normal, Shy, Delighted, Angry, Sad, Surprised, Confused, Scared, Custom, EntryAnimation, FirstCameraIn,
  SecondCameraIn, ThirdCameraIn, Animation_1, Animation_2, Animation_3, Animation_4, Animation_5, Animation_6,
  Animation_7, Animation_8, Animation_9, Animation_2_Loop, Animation_3_Loop, Animation_4_Loop)
// clang-format on

/// A figure whose clips are states of an animator: a trigger leads from one to the next. Its clips call the game by
/// cues: see `Cue` in the .cpp file.
class MecanimController : public FigureController {
 public:
  explicit MecanimController(FigureFilePtr file);

  using Triggers = MecanimTriggers;
  enum class SkinTypes { Default, Icon, Battle, Mask_2, Mask_3, Mask_4, Mask_5 };
  enum class ActionTypes { None, Jump, SlideFromRight, SlideFromLeft, Boost };

  static constexpr std::string_view DefaultBoneFollowerKey = "default";
  static constexpr std::string_view DamageBoneFollowerKey = "damage";
  static constexpr std::string_view BoosterBoneFollowerKey = "booster";
  static constexpr std::string_view SkillActionPointBoneFollowerKey = "san_point";
  static constexpr std::string_view ExtraSkillActionPointBoneFollowerKey = "esan_point";
  static constexpr std::string_view VisualEffectBoneFollowerKey = "fx_point";
  static constexpr std::string_view EmitterBoneFollowerKey = "fx_barrel";
  static constexpr std::string_view TapPointCenterBoneFollowerKey = "tap_point_c";
  static constexpr std::string_view TapPointRadiusBoneFollowerKey = "tap_point_r";
  static constexpr std::string_view SpeechBubblePointBoneFollowerKey = "speech_bubble_point";
  static constexpr std::string_view CharacterFaceBoneFollowerKey = "chara_ctrl";
  static constexpr std::string_view CharacterLocatorBoneFollowerKey = "face_locator";
  static constexpr std::string_view RootBoneFollowerKey = "root";
  static constexpr std::string_view CameraFocusFollowerKey = "focus_point";
  static constexpr std::string_view StatusViewFollowerKey = "status_point";
  static constexpr std::string_view GuardBoosterBoneLabel = "guarding";
  static constexpr std::string_view ManualSequenceKey = "ManualSequence";

  // Spelt as in the authored data.
  static constexpr std::string_view MaterialLightColorPropertyName = "_LightColor";
  static constexpr std::string_view MaterialLightStrengthPropertyName = "_LightStrenght";
  static constexpr std::string_view MaterialColorOverlayPropertyName = "_ColorOverlay";
  static constexpr std::string_view MaterialOverlayStrenghPropertyName = "_OverlayStrenght";
  static constexpr std::string_view MaterialErosionPropertyName = "_Erosion";
  static constexpr std::string_view MaterialDitherPropertyName = "_DitherDistance";

  // ---- Settings of the figure's file. Clips may write them too.
  std::vector<std::string> VfxData;  // ids of the effects that the clips use
  Triggers trigger{};                // a change of it is fired in the next frame
  double ditherDistance = 20;
  FIELDS_OF(FigureController, VfxData, trigger, ditherDistance)

  // ---- Animations
  void SetTrigger(std::string_view triggerName, double animatorSpeed = 1);
  void SetTrigger(Triggers next, double animatorSpeed = 1) { SetTrigger(TriggerToTriggerName(next), animatorSpeed); }
  void SetAnimationTrigger(int index, double animatorSpeed = 1);
  /// Unless the body is in that state already.
  void SetTriggerIfNotTriggered(Triggers next, double animatorSpeed = 1);
  /// The whole face: brows here, eyes and mouth by the additional actions.
  void SetTriggerWithAdditionalActions(FaceStates state, double animatorSpeed = 1);
  std::vector<std::function<void(FaceStates, double animatorSpeed)>> AdditionalActions;

  void SetBool(std::string_view name, bool value);
  void SetManualSequence(bool value) { SetBool(ManualSequenceKey, value); }
  void ResetBoolValues();
  void ResetValues();

  double AnimatorSpeed = 1;
  /// While it is there, triggers leave the speed alone.
  std::optional<double> AnimatorSpeedOverride;
  /// Off freezes the pose.
  bool IsAnimatorEnabled = true;
  /// Goes on where it was when it is shown again.
  bool KeepAnimatorStateOnDisable = false;
  /// The name of the state in which the body is.
  std::string CurrentState();
  bool CurrentStateLoops();

  using FigureController::SetSkin;
  void SetSkin(SkinTypes skin) { SetSkin(SkinTypeToSkinName(skin)); }

  static std::string TriggerToTriggerName(Triggers trigger);
  static std::string FaceStateToTriggerName(FaceStates state);
  static std::string AnimationIndexToTriggerName(int index);
  static std::string_view SkinTypeToSkinName(SkinTypes skin);

  // ---- Material
  void ResetMaterial();
  void SetMaterialFloatValue(std::string_view keyword, double value);
  void SetMaterialColorValue(std::string_view keyword, Color value);
  double GetMaterialFloatValue(std::string_view keyword) const;
  Color GetMaterialColorValue(std::string_view keyword) const;
  Tween DOMaterialFloatValue(std::string keyword, double endValue, double duration);
  Tween DOMaterialColorValue(std::string keyword, Color endValue, double duration);
  double DitherDistance() const { return ditherDistance; }
  void SetDitherDistance(double value);

  // ---- What the clips tell
  struct ActionData {
    ActionTypes Type{};
    double Duration = 0.5, Power = 1;
    std::string VfxAssetKey, BoneLabel;
  };
  struct VisualEffectData {
    std::string VfxAssetKey;
    std::vector<std::string> BoneNames;
  };
  Signal<std::string> OnStartEvent, OnEndEvent;
  Signal<ActionData> OnPlaybackActionInEvent, OnPlaybackActionOutEvent;
  Signal<VisualEffectData> OnPlaybackVfxEvent;
  Signal<> OnPlaybackSkillVfxEvent, OnPlaybackExtraSkillVfxEvent;
  Signal<std::string> OnEndSequenceEvent;
  void ClearAllListeners();
  /// As if the clip had started a boost: the last one, or a plain one.
  void TrySimulateBoostEvent() { OnPlaybackActionInEvent(AcquireSimulatedBoostEventData()); }
  const ActionData& AcquireSimulatedBoostEventData();

  /// The jump by which a battle moves the figure just now.
  Tween JumpTween;

  void OnShown() override;
  void OnHidden() override;
  void OnDestroyed() override { ClearAllListeners(); }  // who may hold it

 private:
  void Animate(double seconds) override;
  void Write(const std::string& path, const Value& value) override;
  void Cue(const std::string& name, const Value& argument) override;
  void TellAction(const std::string& text);
  void TellEffect(const std::string& text);
  void ShowMaterial();

  std::vector<std::unique_ptr<Animator>> animators;
  CompositeDisposable gliding;
  Triggers activeTrigger{};
  std::map<std::string, double, std::less<>> numbers;
  std::map<std::string, Color, std::less<>> colors;
  std::optional<ActionData> lastBoost;
};
