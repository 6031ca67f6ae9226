/*
 * Turns the stored masters of a scene into sorted frames, and one such frame into what the stage,
 * the text box and the gate are given. GenerateFrames parses and numbers the frames once;
 * GenerateFrame runs for a single showing and depends on the play mode and on the frame before.
 * The helpers each translate one part, from milliseconds and thousandths to seconds and units. The
 * reasons that hold the frame come last, because they are read from the finished view model.
 */
#include "game_ui/scenario/frames/frame.h"

#include <algorithm>
#include <utility>

#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/log.h"
#include "base/text_format.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/services/scenario_service.h"

namespace {

constexpr int BehindOrder = 4, ForegroundOrder = 10;
constexpr double TransitionSeconds = 0.2, MouthSecondsPerLetter = 0.2;

constexpr double Thousandths(int value) { return value / 1000.0; }

// The choice and the condition are independent: a frame may offer answers, need an earlier one, do
// both or neither. Without a branch id the answers stay empty, and GenerateFrame takes that as no
// choice.
ScenarioBranchViewModel BranchOf(const IMemoryDB& db, const SceneFrameMaster& master) {
  ScenarioBranchViewModel branch;
  if (master.SceneBranchMasterId) {
    branch.BranchMaster = db.SceneBranchesMaster[*master.SceneBranchMasterId];
    auto answers = db.SceneBranchSelectionsMaster.GetBySceneBranchMasterId[*master.SceneBranchMasterId];
    branch.BranchSelectionMasters.assign(answers.begin(), answers.end());
  }
  if (auto needed = master.SelectedSceneBranchSelectionMasterId) branch.NeededSelectionMasterId = *needed;
  return branch;
}

// Everything comes from the script itself, without a look into the database, and the branch is
// marked so that it can be told from a real one.
ScenarioBranchViewModel BranchOf(const DummySceneBranch& dummy) {
  ScenarioBranchViewModel branch{.BranchMaster = dummy.BranchMaster,
                                 .NeededSelectionMasterId = dummy.SelectedBranchMasterSelectionId,
                                 .IsDummy = true};
  branch.BranchSelectionMasters.assign(dummy.BranchMasterSelections.begin(), dummy.BranchMasterSelections.end());
  return branch;
}

// ---- What stands on the stage

std::optional<ScenarioShakeViewModel> ShakeOf(const auto& configuration) {
  // The axes only decide whether there is a shake at all; which of them is set is not passed on. A
  // strength of 1500 becomes 1.5.
  if (configuration.ShakeAxisFlags == ScenarioAxisFlags::None) return std::nullopt;
  return ScenarioShakeViewModel{Thousandths(configuration.ShakeStrength), configuration.ShakeOnce};
}

// A delay alone counts as slow, even if the move after it takes no time. The path duration of -1
// that stands for an unset one does not count.
bool ComesSlowly(const ScenarioObjectConfiguration& object) {
  return (object.FadeInType != CharacterFadeInType::None && object.FadeInDuration > 0) ||
         (object.HasMove && std::max({object.MovePathDuration, object.MoveScaleDuration, object.MoveDelay}) > 0);
}
bool GoesSlowly(const ScenarioObjectConfiguration& object) {
  return object.FadeOutType != CharacterFadeOutType::None && object.FadeOutDuration > 0;
}

// `time` is the factor from milliseconds to seconds: a fade of 200 gives 0.2 with 0.001, and 0
// when the player skips, so everything is in place at once.
template <class ViewModel>
ViewModel ObjectOf(const ScenarioObjectConfiguration& from, double time) {
  ViewModel object;
  object.AssetId = from.AssetId;
  object.Place = {Thousandths(from.X), Thousandths(from.Y)};
  object.Scale = Thousandths(from.Scale);
  // Other fade types leave the duration at 0 here, even though the configuration has 200 by
  // default.
  if (from.FadeInType == CharacterFadeInType::FadeIn) object.FadeInDuration = from.FadeInDuration * time;
  if (from.FadeOutType == CharacterFadeOutType::FadeOut) object.FadeOutDuration = from.FadeOutDuration * time;
  object.Shake = ShakeOf(from);
  if (!from.HasMove) return object;
  auto& move =
      object.Move.emplace(ScenarioObjectMoveViewModel{.Scale = Thousandths(from.MoveScale),
                                                      .ScaleDuration = from.MoveScaleDuration * time,
                                                      .ScaleEase = from.MoveScaleEase,
                                                      .PathDuration = std::max(0, from.MovePathDuration) * time,
                                                      .PathEase = from.MovePathEase,
                                                      .Delay = from.MoveDelay * time});
  // A point needs both coordinates. With three Xs and two Ys the third X is dropped.
  for (std::size_t i = 0; i < std::min(from.MovePathXs.size(), from.MovePathYs.size()); ++i) {
    move.Paths.push_back({Thousandths(from.MovePathXs[i]), Thousandths(from.MovePathYs[i])});
  }
  return object;
}

ScenarioCharacterAnimationViewModel CharacterOf(const ScenarioCharacterConfiguration& from, int place, double time) {
  auto character = ObjectOf<ScenarioCharacterAnimationViewModel>(from, time);
  character.Position = static_cast<ScenarioCharacterPositionTypes>(place);
  bool isHidden = character.Position == ScenarioCharacterPositionTypes::Hidden;
  character.IsBack = from.IsBack && !isHidden;
  character.Deactivate = from.Deactivate;
  // An order in the script wins. Otherwise a figure seen from behind gets 4, the hidden place 10
  // and the rest 0. The script's own flag is asked here, so a hidden figure with IsBack set gets 4
  // and not 10.
  character.OrderInLayer = from.OrderInLayer.value_or(from.IsBack ? BehindOrder : isHidden ? ForegroundOrder : 0);
  // The casts go by number, so the values of both enumerations must stay in step.
  character.Face = static_cast<FaceStates>(from.FacialType);
  character.Emotion = static_cast<EmotionTypes>(from.EmotionType);
  return character;
}

ScenarioCockpitAnimationViewModel CockpitOf(const ScenarioCockpitConfiguration& from, int place, double time) {
  auto cockpit = ObjectOf<ScenarioCockpitAnimationViewModel>(from, time);
  cockpit.Position = static_cast<ScenarioCockpitPositionTypes>(place);
  cockpit.Deactivate = from.Deactivate;
  cockpit.AnimationType = static_cast<SkeletonController::AnimationTypes>(from.AnimationType);
  cockpit.Emotion = static_cast<EmotionTypes>(from.EmotionType);
  return cockpit;
}

// ---- What stands behind it

/// The movement that a figure begins, empty when it goes on with what it does.
std::string TriggerOf(const ScenarioBackgroundConfiguration& now, const ScenarioBackgroundConfiguration* before) {
  // All four must be equal for the figure to go on undisturbed. A new speed alone names the
  // movement again, and so does the first frame, which has none before it.
  if (before && before->AssetId == now.AssetId && before->Type == now.Type &&
      before->SpineAnimationType == now.SpineAnimationType && before->AnimationSpeed == now.AnimationSpeed) {
    return "";
  }
  return name_of(now.SpineAnimationType);
}

BackgroundManagerArgs BackgroundOf(const ScenarioBackgroundConfiguration& now,
                                   const ScenarioBackgroundConfiguration* before) {
  BackgroundManagerArgs args{.Type = BackgroundTypes::Texture, .Duration = TransitionSeconds};
  // No durations are given, so this is the place from which the picture starts. What happens over
  // time comes from MoveOf.
  args.Zoom = ZoomArgs{.MoveArgs = ZoomArgs::Move{.Paths = {{Thousandths(now.X), Thousandths(now.Y), 0}}},
                       .ScaleArgs = ZoomArgs::Scale{.To = Thousandths(now.Scale)}};
  if (!now.AssetId.empty()) {
    switch (now.Type) {
      case ScenarioBackgroundTypes::Texture: args.Key = AcquireAdventureBackgroundAssetKey(now.AssetId); return args;
      case ScenarioBackgroundTypes::Memory: args.Key = AcquireMemoryBackgroundKey(now.AssetId); return args;
      case ScenarioBackgroundTypes::Spine:
        args.Type = BackgroundTypes::Spine;
        args.Key = now.AssetId;
        args.Trigger = TriggerOf(now, before);
        args.AnimationSpeed = Thousandths(now.AnimationSpeed);
        return args;
      // No return here: an unknown kind goes on to the plain colour below, as does an empty asset,
      // but leaves a warning.
      default: Log::Warning("A story names a background of an unknown kind: " + now.AssetId);
    }
  }
  args.Type = BackgroundTypes::Color;
  args.Tint = now.ColorType == ScenarioBackgroundColorTypes::Black ? Color{0, 0, 0, 1} : Color{};
  return args;
}

std::optional<ZoomArgs> MoveOf(const ScenarioBackgroundConfiguration& from, double time) {
  if (!from.HasMove) return std::nullopt;
  return ZoomArgs{
      .MoveArgs = ZoomArgs::Move{.Paths = {{Thousandths(from.MoveX), Thousandths(from.MoveY), 0}},
                                 .Duration = from.MoveDuration * time,
                                 .Ease = from.MoveEase},
      .ScaleArgs = ZoomArgs::Scale{
          .To = Thousandths(from.MoveScale), .Duration = from.MoveScaleDuration * time, .Ease = from.MoveScaleEase}};
}

ScenarioFadeViewModel FadeOf(const ScenarioBackgroundConfiguration& from, bool isSkip) {
  ScenarioFadeViewModel fade{.Type = from.FadeType, .Timing = from.FadeTiming, .FlashCount = from.FadeFlashCount};
  if (isSkip) {
    // Both get -1, which sets a skipped fade apart from one that merely has a duration of 0. The
    // waits and the flash keep their zeros.
    fade.InDuration = fade.OutDuration = -1;
    return fade;
  }
  if (from.FadeType == ScenarioFadeTypes::None) return fade;  // its times mean nothing
  fade.WaitDurationBefore = Thousandths(from.FadeWaitDurationBefore);
  fade.InDuration = Thousandths(from.FadeInDuration);
  fade.WaitDuration = Thousandths(from.FadeWaitDuration);
  fade.OutDuration = Thousandths(from.FadeOutDuration);
  fade.FlashDuration = Thousandths(from.FadeFlashDuration);
  return fade;
}

// ---- What is said

std::optional<TextViewModel> TextOf(const ScenarioPhraseConfiguration& phrase, bool isSkip,
                                    const IScenarioService& names) {
  // A speaker or team name is enough for a text; the sentence may then be empty.
  if (!phrase.HasPhrase()) return std::nullopt;
  TextViewModel text{.Name = names.ReplaceUsernamePlaceholder(phrase.SpeakerName),
                     .Affiliation = names.ReplaceUsernamePlaceholder(phrase.TeamName),
                     .Sentence = names.ReplaceUsernamePlaceholder(phrase.Text),
                     .FontSize = phrase.TextSize,
                     .Speed = phrase.TextSpeed.value_or(ScenarioTextSpeedTypes::None),
                     .BackgroundAlpha = phrase.TextBackgroundAlpha};
  if (!isSkip) {
    text.EstimatedSecondsToRead = TextDefinition::EstimateSecondsToRead(static_cast<int>(LengthOf(text.Sentence)));
  }
  return text;
}

std::vector<VoiceViewModel> VoicesOf(const ScenarioPhraseConfiguration& phrase) {
  std::vector<VoiceViewModel> voices;
  for (auto& identifier : phrase.VoiceAssetIds) {
    auto& voice = voices.emplace_back(VoiceViewModel{.Identifier = identifier});
    // The voice is already in the list, so its own index is the size less one. With three voices
    // and two speakers the third voice has no speaker.
    if (voices.size() <= phrase.Speakers.size()) voice.Speaker = phrase.Speakers[voices.size() - 1];
  }
  return voices;
}

FlipFrameJammingFlags ReasonsFor(const ScenarioFrameViewModel& frame, bool hasPhrase, bool hasChoice, PlayModes mode) {
  using enum FlipFrameJammingFlags;
  // Raised for every frame, even an empty one, so somebody has to clear it before the gate can
  // open.
  auto reasons = FrameProcessing;
  auto holds = [&](bool is, FunctionFlags function, FlipFrameJammingFlags reason) {
    // A function that is switched off must not hold the frame.
    if (is && frame.Allows(function)) reasons = reasons | reason;
  };
  holds(!frame.Video.empty() && mode != PlayModes::Skip, FunctionFlags::Background, Video);
  holds(hasPhrase, FunctionFlags::Text, Texting);
  holds(hasChoice, FunctionFlags::Text, Choice);
  holds(!frame.Voices.empty(), FunctionFlags::Voice, PlayingVoice);
  holds(!frame.ScreenEffects.empty() && mode != PlayModes::Skip, FunctionFlags::Effect, Effect);
  // In plain mode this bit keeps the frame until the player moves on, unless it goes on by itself.
  if (!frame.FlipAtEnd && mode == PlayModes::Plain) reasons = reasons | DisableAuto;
  return reasons;
}

}  // namespace

std::vector<ScenarioFrame> GenerateFrames(const IMemoryDB& db, const list<one<SceneFrameMaster>>& masters,
                                          bool enableDummyBranch) {
  std::vector<ScenarioFrame> frames;
  for (auto& master : masters) {
    auto& frame = frames.emplace_back();
    frame.Order = master->Order;
    frame.Configuration = ScenarioConfiguration::Read(std::string_view(master->ConfigurationJson));
    auto& dummy = frame.Configuration.DummyBranch;
    // A dummy in the script is ignored unless it is asked for; the frame then has the branch of
    // its master.
    frame.Branch = enableDummyBranch && dummy ? BranchOf(*dummy) : BranchOf(db, *master);
  }
  // Stable, because several frames may share an order and must keep the sequence in which they
  // came. Orders 20, 10, 10 get the ids 3, 1, 2.
  std::ranges::stable_sort(frames, {}, &ScenarioFrame::Order);
  for (i64 place = 0; auto& frame : frames) frame.Id = ++place;
  return frames;
}

ScenarioFrameViewModel GenerateFrame(const ScenarioFrame& frame, const ScenarioFrame* previous, PlayModes mode,
                                     FunctionFlags disabled, const IScenarioService& names) {
  const bool isSkip = mode == PlayModes::Skip;
  const double time = isSkip ? 0 : 0.001;  // seconds for each millisecond
  auto& from = frame.Configuration;
  auto& phrase = from.Phrase;
  auto& background = from.Background;
  const bool hasChoice = !frame.Branch.BranchSelectionMasters.empty();

  ScenarioFrameViewModel now{.Id = frame.Id, .DisableFunctionFlags = disabled};
  // A frame without a sentence has nothing to wait for, even if it names a speaker. A choice stops
  // the story in every mode, also when skipping.
  now.FlipAtEnd = (!phrase.HasSpeach() || isSkip) && !hasChoice;
  now.TitleAssetId = phrase.TitleAssetId;

  now.BgmAssetId = background.BgmAssetId;
  // Whoever skips gets no voices, effects or camera shake. The music is set above in every mode,
  // so it still follows the story.
  if (!isSkip) {
    now.BackgroundVoice = background.VoiceAssetId;
    now.SoundEffect = background.SoundEffect;
    now.CameraShake = Thousandths(from.Camera.ShakeStrength);
    now.Voices = VoicesOf(phrase);
  }
  if (background.Type == ScenarioBackgroundTypes::Video) {
    now.Video = background.AssetId;
  } else {
    // The frame before is needed only to tell whether a Spine figure goes on with its movement.
    now.Background = BackgroundOf(background, previous ? &previous->Configuration.Background : nullptr);
  }
  now.BackgroundMove = MoveOf(background, time);
  now.BackgroundShake = ShakeOf(background);
  now.ScreenEffects = background.ScreenAssetIds;
  now.Fade = FadeOf(background, isSkip);

  int place = 0;
  // The index is also the position: 0 is Hidden and 3 is Center. Characters() and the enumeration
  // must therefore keep the same order. The cockpits have no hidden place, so there 0 is Leftmost.
  for (auto* one : from.Characters()) now.Characters[place] = CharacterOf(*one, place, time), ++place;
  place = 0;
  for (auto* one : from.Cockpits()) now.Cockpits[place] = CockpitOf(*one, place, time), ++place;
  now.Item = ObjectOf<ScenarioObjectViewModel>(from.Item1, time);
  // Things always fade.
  now.Item.FadeInDuration = from.Item1.FadeInDuration * time;
  now.Item.FadeOutDuration = from.Item1.FadeOutDuration * time;

  now.Speakers = phrase.Speakers;
  now.Text = TextOf(phrase, isSkip, names);
  // A sentence of 10 letters moves the mouth for 2 seconds. The length is that of the final
  // sentence, with the player's name already put in.
  now.RandomLipSyncDuration = now.Text ? LengthOf(now.Text->Sentence) * MouthSecondsPerLetter : 0;
  now.NeedsHideTextView = !phrase.HasPhrase() || phrase.HasTitle() || phrase.NeedsHideText;

  auto comes = [](auto* one) { return ComesSlowly(*one); };
  auto goes = [](auto* one) { return GoesSlowly(*one); };
  // Busy means that somebody arrives slowly now or that somebody from the frame before still
  // leaves slowly. Cockpits are not asked, and nothing is slow for one who skips.
  bool isStageBusy = !isSkip && (std::ranges::any_of(from.Characters(), comes) || ComesSlowly(from.Item1) ||
                                 !now.ScreenEffects.empty() ||
                                 (previous && (std::ranges::any_of(previous->Configuration.Characters(), goes) ||
                                               GoesSlowly(previous->Configuration.Item1))));
  // The plate stays only if the same speaker of the same team goes on talking on a quiet stage.
  now.NeedsClearNamePlate = isStageBusy || now.NeedsHideTextView || !previous ||
                            previous->Configuration.Phrase.SpeakerName != phrase.SpeakerName ||
                            previous->Configuration.Phrase.TeamName != phrase.TeamName;
  // Has to follow the lines above, since it reads the video, voices, screen effects and FlipAtEnd
  // from `now`. Skipping has left the voices empty, so they raise no reason then.
  now.JammingFlags = ReasonsFor(now, phrase.HasPhrase(), hasChoice, mode);
  return now;
}
