#pragma once

#include <deque>
#include <expected>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "api/records/by_name.h"
#include "base/fields.h"
#include "base/value.h"

// How the game's data describe a guide: the `EffectJson` of tutorials and features.

ENUMERATION(GuideArrowDirection, None = 0, Upward = 1, Downward = 2)
ENUMERATION(NarrationPositionTypes, Top = 0, Center = 1, Bottom = 2)
ENUMERATION(NarrationCharacterTypes, Character = 0, Player = 1, Tips = 2)

/// Something on the screen that a step shows, by the name that the screen gives it.
struct GuideHoleConfiguration {
  std::string Name;
  std::optional<ByName<GuideArrowDirection>> ArrowDirection;  // chosen by its place on the screen when missing
  bool DisableBind = false;                                   // a tap on it does not lead on
  bool Block = false;                                         // it cannot be tapped at all
  FIELDS(Name, ArrowDirection, DisableBind, Block)
};

/// One step. A callback that the screen offers takes the place of everything that it would show.
struct GuideFrame {
  std::string Text;
  ByName<NarrationPositionTypes> PositionType;
  opt<int> Position;  // thousandths of the screen's height above its middle, in place of the type
  std::string Character;
  ByName<NarrationCharacterTypes> CharacterType;
  std::string VoiceAssetId;
  std::optional<GuideHoleConfiguration> Hole1, Hole2, Hole3, Hole4, Hole5;
  bool UseDragArrow = false;
  opt<int> OrderInLayer;
  bool DisableBackground = false;
  bool DisableBackgroundButton = false;
  std::string Callback;
  bool DisableNextOnCallback = false;
  bool Complete = false;  // the guide counts as over as soon as this step is seen
  std::string Validator, ReverseValidator;
  FIELDS(Text, PositionType, Position, Character, CharacterType, VoiceAssetId, Hole1, Hole2, Hole3, Hole4, Hole5,
         UseDragArrow, OrderInLayer, DisableBackground, DisableBackgroundButton, Callback, DisableNextOnCallback,
         Complete, Validator, ReverseValidator)
};

/// The steps that are shown at one point of the game.
struct GuidePerformance {
  std::string PerformAt;
  std::vector<GuideFrame> Frames;
  std::string CallbackAtStart, CallbackAtEnd;
  std::string Validator;
  opt<int> BranchGroup;   // of these only the one that begins first takes place
  opt<int> Group;         // within a branch, these follow each other
  bool OnTheWay = false;  // only goes on with a guide, and never begins one
  opt<std::int64_t> ConditionLocationNodeMasterId;
  FIELDS(PerformAt, Frames, CallbackAtStart, CallbackAtEnd, Validator, BranchGroup, Group, OnTheWay,
         ConditionLocationNodeMasterId)
};

struct GuideConfiguration {
  std::deque<GuidePerformance> Performances;
  std::vector<TutorialStageTypes> Conditions;         // to be cleared before
  std::vector<TutorialStageTypes> ProgressTutorials;  // cleared with the last performance
  bool EnableAutoPlayUnlockFunction = false;          // otherwise a feature's guide only comes when it is asked for
  FIELDS(Performances, Conditions, ProgressTutorials, EnableAutoPlayUnlockFunction)
};

/// The error says what is wrong with the text.
std::expected<GuideConfiguration, std::string> ReadGuideConfiguration(std::string_view json);
