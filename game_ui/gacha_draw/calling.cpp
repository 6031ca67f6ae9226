/*
 * Plays the stage on which the result of a draw is delivered. Play makes a plan from the result,
 * lays out the view, starts the clips and then follows Deliver to its end. Deliver sets triggers
 * and waits for cues by name, while Cue receives the same cues and answers them with sounds,
 * changes to the view and, after a start clip, the next trigger. The player's input arrives
 * through one-shots that are renewed before the view offers it. Whichever way Play ends, the stage
 * is hidden again.
 */
#include "game_ui/gacha_draw/calling.h"

#include <array>

#include "assets/figures/spine_asset_provider.h"
#include "assets/textures.h"
#include "base/at_end.h"
#include "base/json.h"
#include "base/log.h"
#include "engine/sound.h"
#include "game_ui/gacha_draw/introduction.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/sound_effects.h"

namespace Sounds = AudioSoundEffectTypes;

namespace {

/// What can happen, and what each of it tells at which second. `CallingStage.qml` shows the clips by their names.
constexpr auto Clips = R"({
  "entry": "Default",
  "states": {"Default": {}, "Intro1": {}, "Intro2": {}, "ScreenNoise": {}, "Start": {}, "Start1": {}, "Start2": {},
             "Start3": {}, "A1": {}, "A5": {}, "Talk": {}},
  "ways": [{"to": "Intro1", "trigger": "Intro1"}, {"to": "Intro2", "trigger": "Intro2"},
           {"to": "ScreenNoise", "trigger": "ScreenNoise"}, {"to": "Start", "trigger": "Start"},
           {"to": "Start1", "trigger": "Start1"}, {"to": "Start2", "trigger": "Start2"},
           {"to": "Start3", "trigger": "Start3"}, {"to": "A1", "trigger": "A1"}, {"to": "A5", "trigger": "A5"},
           {"to": "Talk", "trigger": "Talk"}],
  "clips": {
    "Default": {"length": 0.7, "cues": [[0.7, "ANIM_Default_End"]]},
    "Intro1": {"length": 3.2, "cues": [[0.1, "ANIM_Intro_Zoom"], [0.3, "PlayOneCardSeIfActive"],
                                       [1.3, "ANIM_Intro_Comment"], [1.7, "ANIM_Intro_SpecialComment"],
                                       [2.4, "ANIM_Intro_Folder"], [3.2, "ANIM_Intro_End"]]},
    "Intro2": {"length": 1.2, "cues": [[0.6, "ANIM_Intro2_Start"]]},
    "ScreenNoise": {"length": 1.6, "cues": [[1.1, "ANIM_Intro2_Start"], [1.6, "ANIM_Freeze_End"]]},
    "Start": {"length": 1.0, "cues": [[1.0, "ANIM_Start_End"]]},
    "Start1": {"length": 1.0, "cues": [[1.0, "ANIM_Start_End"]]},
    "Start2": {"length": 1.0, "cues": [[1.0, "ANIM_Start_End"]]},
    "Start3": {"length": 1.0, "cues": [[1.0, "ANIM_Start_End"]]},
    "A1": {"length": 1.7, "cues": [[1.7, "ANIM_Message_End"]]},
    "A5": {"length": 2.9, "cues": [[1.3, "ANIM_Message_Flash"], [2.9, "ANIM_Message_End"]]},
    "Talk": {"length": 4.5, "cues": [[4.5, "ANIM_Talk_End"]]}
  }
})";

/// The card that lies at each place of the stage. A single one lies in the middle.
constexpr std::array CardAt{6, 1, 9, 5, 2, 4, 8, 0, 7, 3};

// Deliver indexes this with the number of the plan's IntroTriggerType, so the order must follow
// that enumeration.
constexpr const char* IntroTriggers[] = {"Intro1", "Intro2", "ScreenNoise"};
constexpr const char* StartTriggers[] = {"Start", "Start1", "Start2", "Start3"};

}  // namespace

CallingStage::CallingStage() : clips(AnimatorPlan::From(ReadJson(Clips).value()), *this) {
  // The view takes the name of each clip entered. Hide also reads it, to tell whether a clip has
  // been shown.
  clips.Entered.Subscribe(listening,
                          [this](const std::string& clip) { View.Update([&](auto& view) { view.Clip = clip; }); });
}

// The plan has to be made first, since Lay, Deliver and Cue all read it.
Task<> CallingStage::Play(DrawResult& result) {
  plan = Generate(result);
  View.Update([](auto& view) { view.IsOnItsWay = true; });
  try {
    co_await WhenAll(figures.PreloadAdventureMecanim(AssetIds::Lumo),
                     plan.Caller ? figures.PreloadAdventureMecanim(plan.Caller->StandSpineAssetId) : Task<>());
  } catch (const Cancelled&) {
    throw;
  } catch (...) {
    Log::Exception(std::current_exception(), "a figure of the draw is missing");
  }
  // Nobody waits for this, so the students' figures load while the stage plays. Hide does not stop
  // it; Clear does.
  loading.Run([&] { return LoadStudents(result.Characters); }).Forget();
  Lay(result);
  AtEnd hide([this] { Hide(); });
  clips.Activate();
  co_await playing.Run([this] { return Deliver(); });
}

// Takes the students by value, so the loading does not depend on the caller's result staying
// alive.
Task<> CallingStage::LoadStudents(std::vector<DrawnStudent> drawn) {
  for (auto& student : drawn) co_await PreloadFigures(figures, student.Bio, student.BioIntro);
}

void CallingStage::Clear() {
  loading.Stop();
  Hide();
}

void CallingStage::Hide() {
  clips.Deactivate();
  Speaks(nullptr);
  // Asked before the view is reset below, which would lose the clip's name. On a stage that has
  // shown no clip, other voices are left alone.
  if (!View->Clip.empty()) audio.StopVoice();
  View = CallingView();
}

void CallingStage::Lay(const DrawResult& result) {
  CallingView view{.Count = static_cast<int>(result.Characters.size()),
                   .HasSpecialBalloon = plan.FukidashiType == FukidashiTypes::Special,
                   .LumoFace = std::string(name_of(FaceStates::Normal)),
                   .HasSkip = result.Characters.size() > 1};
  // A place whose card was not drawn gets 0. With a single card only the eighth place, which holds
  // card 0, shows a rarity; with ten, the first place shows card 6.
  for (std::size_t card : CardAt) {
    view.Letters.push_back({card < plan.CardRarities.size() ? static_cast<int>(plan.CardRarities[card]) : 0});
  }
  if (plan.Caller) {
    view.Caller = AcquireCharacterStandSpineKey(plan.Caller->StandSpineAssetId);
    view.CallBackground = LoadAdventureBackgroundTexture(plan.Caller->TalkBackgroundAssetId);
  }
  View = std::move(view);
}

/// Whoever is called hears her, and the letters come by themselves.
Task<> CallingStage::Deliver() {
  co_await clips.Awaited("ANIM_Default_End");
  // For the other intros the call comes at once, and the player is never asked to start.
  if (plan.IntroTriggerType != IntroTriggerTypes::Intro1) {
    co_await WaitForCall(IntroTriggers[static_cast<int>(plan.IntroTriggerType)]);
    co_return co_await Talk();
  }
  int number = co_await AskToStart();
  if (plan.FreezeWhenStart) {
    co_await WaitForCall("ScreenNoise");
    co_return co_await Talk();
  }
  View.Update([](auto& view) { view.CanGoOn = true; });
  Sound::Cues()(Sounds::GachaChoise);
  // Numbers 1 to 3 have clips of their own and anything else plays the plain one: 2 gives Start2,
  // 7 gives Start.
  Go(StartTriggers[number >= 1 && number <= 3 ? number : 0]);
  co_await clips.Awaited("ANIM_Start_End");
  // Cue sets A1 or A5 when the start clip ends, and this waits for the end of either. After the
  // start clip's 1.0 seconds that takes 1.7 seconds for A1 and 2.9 for A5.
  co_await clips.Awaited("ANIM_Message_End");
}

Task<int> CallingStage::AskToStart() {
  // Renewed before CanStart is set, so a press cannot complete the one-shot of an earlier draw.
  started = OneShot<int>();
  Sound::Cues()(Sounds::GachaStart);
  Go("Intro1");
  View.Update([this](auto& view) {
    view.IsCyber = plan.CyberStart;
    view.CanStart = true;
  });
  auto start = started;
  int number = co_await start;
  View.Update([](auto& view) { view.CanStart = false; });
  co_return number;
}

// The answer is offered only when the clip reaches ANIM_Intro2_Start, at 0.6 seconds in Intro2 and
// 1.1 in ScreenNoise. A clip used here needs that cue, or CanAnswer is never set.
Task<> CallingStage::WaitForCall(std::string trigger) {
  answered = OneShot<>();
  if (trigger == "ScreenNoise") Sound::Cues()(Sounds::GachaFreeze);
  Go(trigger);
  auto answer = answered;
  co_await answer;
}

// Needs a plan with a caller, whose voice is played here.
Task<> CallingStage::Talk() {
  View.Update([](auto& view) {
    view.CanAnswer = false;
    view.CanGoOn = true;
  });
  // Ends the call sound that Cue started at ANIM_Intro2_Start.
  audio.StopSe(AcquireSoundEffectKey(Sounds::GachaCall)).Forget();
  Go("Talk");
  auto line =
      AcquireCharacterSystemVoiceKey(plan.Caller->CharacterAssetId, name_of(CharacterSystemVoiceTypes::ReceiveCall));
  auto voice = co_await audio.StartSyncVoice(line);
  Speaks(voice.Loudness);
  co_await clips.Awaited("ANIM_Talk_End");
  // The longer of the two decides: a line of 6 seconds holds the stage beyond the clip's 4.5,
  // while without a voice the clip alone counts.
  if (voice.Source) co_await audio.WaitWhilePlaying(voice.Source);
}

void CallingStage::Start(int number) {
  // Presses before the question or after its answer are dropped.
  if (View->CanStart) started.Complete(number);
}

void CallingStage::Go(std::string_view trigger) {
  clips.SetTrigger(trigger);
  (void)clips.CurrentState();  // uses it at once, so that waits belong to the new clip
}

// Names without a branch, such as ANIM_Talk_End, do nothing here and serve only those who wait for
// them.
void CallingStage::Cue(const std::string& name, const Value&) {
  auto& sound = Sound::Cues();
  if (name == "ANIM_Intro_Zoom") {
    sound(Sounds::GachaZoom);
  } else if (name == "PlayOneCardSeIfActive") {
    sound(plan.CardRarities.size() > 1 ? Sounds::Gacha10Cards : Sounds::GachaOneCard);
  } else if (name == "ANIM_Intro_Comment") {
    View.Update([](auto& view) { view.IsCyber = false; });
    sound(Sounds::GachaComment);
  } else if (name == "ANIM_Intro_SpecialComment") {
    // The clip gives this cue in every draw, so the sound depends on whether the balloon is there.
    if (View->HasSpecialBalloon) sound(Sounds::GachaComment);
  } else if (name == "ANIM_Intro_Folder") {
    sound(Sounds::GachaFolder);
    // Until this cue, 2.4 seconds into Intro1, the face stays the normal one set by Lay, so it
    // tells nothing about the draw earlier.
    View.Update([this](auto& view) {
      view.LumoFace = name_of(plan.LumoFacialType);
      view.LumoEmotion = static_cast<int>(plan.LumoEmotion);
    });
  } else if (name == "ANIM_Intro2_Start") {
    sound(Sounds::GachaCall);
    View.Update([](auto& view) { view.CanAnswer = true; });
  } else if (name == "ANIM_Start_End") {
    bool isGreat = plan.DeliveryTriggerType == DeliveryTriggerTypes::Delivery5;
    clips.SetTrigger(isGreat ? "A5" : "A1");
    sound(Sounds::GachaKiraKira);
    if (isGreat) sound(Sounds::GachaChance);
  }
}
