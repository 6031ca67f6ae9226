#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "app/background_manager.h"
#include "assets/figures/face_animators.h"
#include "assets/figures/skeleton_controller.h"
#include "game_ui/scenario/frames/advance_gate.h"
#include "game_ui/scenario/frames/scenario_configuration.h"
#include "game_ui/services/episode_service.h"

class IMemoryDB;
class IScenarioService;

// clang-format off

ENUMERATION(ScenarioCharacterPositionTypes, Hidden, Leftmost, Left, Center, Right, Rightmost)
ENUMERATION(ScenarioCockpitPositionTypes, Leftmost, Left, Center, Right, Rightmost)
/// How the story goes on: when the player says so, by itself, or as fast as it can.
ENUMERATION(PlayModes, Plain, Auto, Skip)

// clang-format on

/// A point at which the player chooses.
struct ScenarioBranchViewModel {
  one<SceneBranchMaster> BranchMaster;
  std::vector<one<SceneBranchSelectionMaster>> BranchSelectionMasters;
  /// The frame is told only after this answer.
  opt<i64> NeededSelectionMasterId;
  bool IsDummy = false;  // nobody else hears of the answer
};

/// A frame as its script has it.
struct ScenarioFrame {
  i64 Id{};     // its place in the scene, from 1
  i64 Order{};  // by which its script knows it, maybe with others
  ScenarioConfiguration Configuration;
  ScenarioBranchViewModel Branch;
};

// What a frame becomes when its turn has come. Times are seconds, places units of the stage; whoever skips has no time.

struct ScenarioObjectMoveViewModel {
  double Scale = 1, ScaleDuration = 0;
  Ease ScaleEase{};
  std::vector<Vec2> Paths;
  double PathDuration = 0;
  Ease PathEase{};
  double Delay = 0;
};

struct ScenarioShakeViewModel {
  double Strength = 0;
  bool Once = false;
};

/// Somebody or something on the stage.
struct ScenarioObjectViewModel {
  std::string AssetId;  // empty where nobody stands
  Vec2 Place;
  double Scale = 1;
  double FadeInDuration = 0, FadeOutDuration = 0;
  std::optional<ScenarioObjectMoveViewModel> Move;
  std::optional<ScenarioShakeViewModel> Shake;
};
struct ScenarioCharacterAnimationViewModel : ScenarioObjectViewModel {
  ScenarioCharacterPositionTypes Position{};
  bool IsBack = false, Deactivate = false;
  int OrderInLayer = 0;
  FaceStates Face{};
  EmotionTypes Emotion{};
};
struct ScenarioCockpitAnimationViewModel : ScenarioObjectViewModel {
  ScenarioCockpitPositionTypes Position{};
  bool Deactivate = false;
  SkeletonController::AnimationTypes AnimationType{};
  EmotionTypes Emotion{};
};

struct ScenarioFadeViewModel {
  ScenarioFadeTypes Type{};
  ScenarioFadeTiming Timing{};
  double WaitDurationBefore = 0, InDuration = 0, WaitDuration = 0, OutDuration = 0, FlashDuration = 0;
  int FlashCount = 0;
};

struct TextViewModel {
  std::string Name, Affiliation, Sentence;
  ScenarioTextSize FontSize{};
  ScenarioTextSpeedTypes Speed{};  // the player's own, if none
  opt<ScenarioTextBackGroundAlphaTypes> BackgroundAlpha;
  double EstimatedSecondsToRead = 0;
};

struct VoiceViewModel {
  std::string Identifier;
  opt<SpeakerTypes> Speaker;
};

struct ScenarioFrameViewModel {
  i64 Id{};
  FunctionFlags DisableFunctionFlags{};
  FlipFrameJammingFlags JammingFlags{};
  bool FlipAtEnd = false;  // goes on by itself, whatever the mode

  std::string TitleAssetId, BgmAssetId, BackgroundVoice, SoundEffect;
  BackgroundManagerArgs Background;
  std::string Video;  // in its place
  std::optional<ZoomArgs> BackgroundMove;
  std::optional<ScenarioShakeViewModel> BackgroundShake;
  std::vector<std::string> ScreenEffects;
  double CameraShake = 0;
  ScenarioFadeViewModel Fade;

  std::array<ScenarioCharacterAnimationViewModel, 6> Characters;
  std::array<ScenarioCockpitAnimationViewModel, 5> Cockpits;
  ScenarioObjectViewModel Item;

  std::optional<TextViewModel> Text;
  bool NeedsHideTextView = false, NeedsClearNamePlate = false;
  std::vector<SpeakerTypes> Speakers;
  std::vector<VoiceViewModel> Voices;
  double RandomLipSyncDuration = 0;

  bool Allows(FunctionFlags function) const { return !Has(DisableFunctionFlags, function); }
};

/// All frames of a scene, in their order. With `enableDummyBranch` they may bring choices of their own.
std::vector<ScenarioFrame> GenerateFrames(const IMemoryDB& db, const list<one<SceneFrameMaster>>& masters,
                                          bool enableDummyBranch = false);

/// How a frame is shown after the one before it.
ScenarioFrameViewModel GenerateFrame(const ScenarioFrame& frame, const ScenarioFrame* previous, PlayModes mode,
                                     FunctionFlags disabled, const IScenarioService& names);
