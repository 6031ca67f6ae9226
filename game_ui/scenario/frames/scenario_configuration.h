#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "api/records/story.h"
#include "app/local_settings.h"
#include "base/fields.h"
#include "base/motion/ease.h"

// What a frame of a story says: its whole stage, since nothing is carried over from the frame before. Names and numbers
// are a stored format. Times are milliseconds; places, sizes, strengths and speeds are thousandths.

// clang-format off

ENUMERATION(SpeakerTypes,
  HiddenCharacter, Character1, Character2, Character3, Character4, Character5,
  Cockpit1, Cockpit2, Cockpit3, Cockpit4, Cockpit5)
ENUMERATION(ScenarioTextSize, Normal, Medium, Large)
ENUMERATION(ScenarioBackgroundTypes, Texture, Spine, AdultStill, Video, Memory, AdultIllust)
ENUMERATION(ScenarioBackgroundColorTypes, White, Black)
ENUMERATION(ScenarioSpineAnimationTypes, IdlingLoop, FirstCameraIn, SecondCameraIn, ThirdCameraIn)
ENUMERATION(ScenarioFadeTypes, None, White, Black, Curtain, CurtainDiagonal)
/// Before the frame's picture is there, or after its line has begun.
ENUMERATION(ScenarioFadeTiming, First, Last)
ENUMERATION(ScenaioCharacterTypes, Character, MobCharacter, Player, Intro)
ENUMERATION(CharacterFacialType, Normal, Shy, Delighted, Angry, Sadness, Surprise, Confusion, Fear, Special)
ENUMERATION(CharacterEmotionType,
  None, Note, Shock, Angry, ExclamationMark, Sweat1, Sweat2, Heart, QuestionMark, Surprise, Sigh, Sparkle, Silence,
  Laugh, Dissatisfaction, Inspiration)
ENUMERATION(CharacterFadeInType, None, FadeIn)
ENUMERATION(CharacterFadeOutType, None, FadeOut, FadeGoOut)
ENUMERATION(CockpitAnimationTypes, IdlingLoop, SequenceIn, DamageIn, DamageLoop, VictoryIn, VictoryLoop)
FLAGS(ScenarioAxisFlags, None = 0, X = 1, Y = 2, Z = 4)

// clang-format on

struct ScenarioPhraseConfiguration {
  std::string TitleAssetId;  // shows a title in place of the text box
  std::string Text, SpeakerName, TeamName;
  std::vector<std::string> VoiceAssetIds;  // one for each speaker
  std::vector<SpeakerTypes> Speakers;      // the first one is also the face in the backlog
  ScenarioTextSize TextSize{};
  // In place of what the player has chosen.
  opt<ScenarioTextSpeedTypes> TextSpeed;
  opt<ScenarioTextBackGroundAlphaTypes> TextBackgroundAlpha;
  bool NeedsHideText = false;
  FIELDS(TitleAssetId, Text, SpeakerName, TeamName, VoiceAssetIds, Speakers, TextSize, TextSpeed, TextBackgroundAlpha,
         NeedsHideText)

  bool HasTitle() const { return !TitleAssetId.empty(); }
  bool HasSpeach() const { return !Text.empty(); }
  bool HasPhrase() const { return HasSpeach() || !SpeakerName.empty() || !TeamName.empty(); }
};

struct ScenarioBackgroundConfiguration {
  ScenarioBackgroundTypes Type{};
  std::string AssetId;  // none is a plain colour
  ScenarioBackgroundColorTypes ColorType{};
  std::string BgmAssetId, VoiceAssetId, SoundEffect;
  std::vector<std::string> ScreenAssetIds;  // effects in front of all
  ScenarioSpineAnimationTypes SpineAnimationType{};
  int AnimationSpeed = 1000;

  ScenarioFadeTypes FadeType{};
  ScenarioFadeTiming FadeTiming{};
  int FadeWaitDurationBefore = 0, FadeInDuration = 0, FadeWaitDuration = 0, FadeOutDuration = 0, FadeFlashDuration = 0,
      FadeFlashCount = 0;

  int X = 0, Y = 0, Scale = 1000;  // at once
  bool HasMove = false;            // and then over time
  int MoveX = 0, MoveY = 0, MoveDuration = 0;
  Ease MoveEase{};
  int MoveScale = 1000, MoveScaleDuration = 0;
  Ease MoveScaleEase{};
  ScenarioAxisFlags ShakeAxisFlags{};
  int ShakeStrength = 0;
  bool ShakeOnce = false;
  FIELDS(Type, AssetId, ColorType, BgmAssetId, VoiceAssetId, SoundEffect, ScreenAssetIds, SpineAnimationType,
         AnimationSpeed, FadeType, FadeTiming, FadeWaitDurationBefore, FadeInDuration, FadeWaitDuration,
         FadeOutDuration, FadeFlashDuration, FadeFlashCount, X, Y, Scale, HasMove, MoveX, MoveY, MoveDuration, MoveEase,
         MoveScale, MoveScaleDuration, MoveScaleEase, ShakeAxisFlags, ShakeStrength, ShakeOnce)
};

/// What all that stands on the stage has in common. Without an asset the place stays empty.
struct ScenarioObjectConfiguration {
  std::string AssetId;
  int X = 0, Y = 0, Scale = 1000;
  CharacterFadeInType FadeInType{};
  int FadeInDuration = 200;
  CharacterFadeOutType FadeOutType{};
  int FadeOutDuration = 200;

  bool HasMove = false;
  int MoveScale = 1000, MoveScaleDuration = 0;
  Ease MoveScaleEase{};
  std::vector<int> MovePathXs, MovePathYs;
  int MovePathDuration = -1;
  Ease MovePathEase{};
  int MoveDelay = 0;

  ScenarioAxisFlags ShakeAxisFlags{};
  int ShakeStrength = 0;
  bool ShakeOnce = false;
  FIELDS(AssetId, X, Y, Scale, FadeInType, FadeInDuration, FadeOutType, FadeOutDuration, HasMove, MoveScale,
         MoveScaleDuration, MoveScaleEase, MovePathXs, MovePathYs, MovePathDuration, MovePathEase, MoveDelay,
         ShakeAxisFlags, ShakeStrength, ShakeOnce)
};

struct ScenarioCharacterConfiguration : ScenarioObjectConfiguration {
  ScenaioCharacterTypes Type{};
  bool IsBack = false;  // seen from behind
  opt<int> OrderInLayer;
  CharacterFacialType FacialType{};
  CharacterEmotionType EmotionType{};
  bool Deactivate = false;  // loaded, but not to be seen
  FIELDS_OF(ScenarioObjectConfiguration, Type, IsBack, OrderInLayer, FacialType, EmotionType, Deactivate)
};

/// A face on a panel, as in a call.
struct ScenarioCockpitConfiguration : ScenarioObjectConfiguration {
  CockpitAnimationTypes AnimationType{};
  CharacterEmotionType EmotionType{};
  bool Deactivate = false;
  FIELDS_OF(ScenarioObjectConfiguration, AnimationType, EmotionType, Deactivate)
};

struct ScenarioCameraConfiguration {
  int ShakeStrength = 0;
  FIELDS(ShakeStrength)
};

/// A choice within a frame that somebody tries out.
struct DummySceneBranch {
  SceneBranchMaster BranchMaster;
  std::vector<SceneBranchSelectionMaster> BranchMasterSelections;
  opt<i64> SelectedBranchMasterSelectionId;
  void FromValue(const Value& from);
  Value ToValue() const;
};

struct ScenarioConfiguration {
  ScenarioPhraseConfiguration Phrase;
  ScenarioBackgroundConfiguration Background;
  ScenarioCharacterConfiguration HiddenCharacter, Character1, Character2, Character3, Character4, Character5;
  ScenarioCockpitConfiguration Cockpit1, Cockpit2, Cockpit3, Cockpit4, Cockpit5;
  ScenarioObjectConfiguration Item1;
  ScenarioCameraConfiguration Camera;
  std::optional<DummySceneBranch> DummyBranch;
  FIELDS(Phrase, Background, HiddenCharacter, Character1, Character2, Character3, Character4, Character5, Cockpit1,
         Cockpit2, Cockpit3, Cockpit4, Cockpit5, Item1, Camera, DummyBranch)

  /// By their places: the hidden one, then from left to right.
  std::array<const ScenarioCharacterConfiguration*, 6> Characters() const {
    return {&HiddenCharacter, &Character1, &Character2, &Character3, &Character4, &Character5};
  }
  std::array<const ScenarioCockpitConfiguration*, 5> Cockpits() const {
    return {&Cockpit1, &Cockpit2, &Cockpit3, &Cockpit4, &Cockpit5};
  }

  /// A text that cannot be read leaves a line in the log, and a frame without anything.
  static ScenarioConfiguration Read(std::string_view json);
};
