#include "api/records/story.h"
#include "app/audio_manager.h"
#include "app/camera_manager.h"
#include "base/log.h"
#include "engine/templates.h"
#include "game_ui/header/header.h"
#include "game_ui/kit/while.h"
#include "game_ui/scenario/foresight.h"
#include "game_ui/scenario/late_parts.h"
#include "game_ui/scenario/scenario_controller.h"
#include "game_ui/scenario/stage/scenario_fade.h"
#include "game_ui/scenario/stage/scenario_stage.h"
#include "game_ui/scenario/voices.h"
#include "game_ui/services/bgm_service.h"
#include "game_ui/services/notifications_broker.h"
#include "ui_framework/views.h"

namespace {

/// Tells stories: brings each frame onto the stage and lets it sound, in the order in which a player takes it in.
struct ScenarioComponent : ScreenComponent<ScenarioController, ScenarioArgs> {
  ScenarioStage* stage{};
  ScenarioFade* fade{};
  FIELDS(stage, fade)

  Use<IAudioManager> audio;
  Use<IBackgroundManager> background;
  Use<IBgmService> music;
  Use<ICameraManager> cameras;
  Use<IGameNotificationsMessageBroker> notifications;
  Use<IHeaderComponent> header;

  Task<bool> ProcessOnCreate(std::shared_ptr<ScenarioArgs> args) override {
    auto& story = GetController();
    story.OnHurry.Subscribe(bindings, [this] {
      stage->Hurry();
      late.Hurry();
    });
    story.OnCaution.Subscribe(bindings, [this] { audio->PlaySe(AcquireSoundEffectKey("notice_branch")).Forget(); });
    late.OnWait.Subscribe(bindings, [this] { return UncoverStage(); });
    return ProcessOnRestore(std::move(args));
  }

  Task<bool> ProcessOnRestore(std::shared_ptr<ScenarioArgs> args) override {
    auto covered = CoverStage();
    bool isThere = co_await GetController().Refresh(*args);
    co_await std::move(covered);
    if (!isThere) {
      co_await UncoverStage();
      co_return false;
    }
    bool hasPlaces = !Has(args->DisableFlags, FunctionFlags::Background);
    if (hasPlaces) co_await background->TransitionToEmpty(Color{0, 0, 0, 1}, 0);  // until its first one is there
    header->Apply().Forget();
    quiet.emplace(notifications->Pause());
    telling.Run([this] { return TellStory(); }).Forget();
    co_return true;
  }

  Task<> ProcessOnSuspend() override {
    telling.Stop();
    presenting.Stop();
    ahead.Stop();
    shaking.Stop();
    ChangeAmbience("");
    EndFrame();
    stage->Clear();  // nobody waits any more for those who still move
    co_await UncoverStage();
    quiet.reset();
  }

 private:
  // ---- The story

  /// Whatever goes wrong, it leads back to where the story was chosen.
  Task<> TellStory() {
    auto& story = GetController();
    bool leadsElsewhere = false;
    try {
      do {
        ahead.BeginScene();
        while (auto frame = co_await story.NextFrame()) co_await TellFrame(std::move(*frame));
      } while (co_await HasNextScene());
      leadsElsewhere = co_await story.LeadsElsewhere();
    } catch (const Cancelled&) {
      throw;
    } catch (...) {
      Log::Exception(std::current_exception(), "a story broke off");
      story.BreakOff();
    }
    if (leadsElsewhere) co_return;
    co_await CoverStage();
    co_await story.Leave();
  }

  Task<bool> HasNextScene() {
    While loading(GetController().IsLoading);
    co_return co_await GetController().RefreshNextScene();
  }

  /// Until the player or the story itself goes on. A frame that goes early, as after a choice, is not shown to its end.
  Task<> TellFrame(ScenarioFrameViewModel frame) {
    auto& story = GetController();
    EndFrame();
    late.Begin(story.Mode() == PlayModes::Skip && !Has(frame.JammingFlags, FlipFrameJammingFlags::Choice));
    auto turn = story.Begin(frame);
    presenting.Run([&] { return Present(std::move(frame), turn); }).Forget();
    co_await NextFrame();
    co_await Until([&story] { return story.Gate.IsOpen(); });
    presenting.Stop();
  }

  /// What it lets sound ends with it, and what has not come yet. Its picture stays until the next one is there.
  void EndFrame() {
    late.Stop();
    voices.Stop();
    watching.Stop();
    audio->StopSe();
  }

  // ---- A frame

  Task<> Present(ScenarioFrameViewModel frame, AdvanceGate::Turn turn) {
    auto& story = GetController();
    try {
      co_await Play(frame, turn);
    } catch (const Cancelled&) {
      throw;
    } catch (...) {  // what is said matters more than what is seen
      Log::Exception(std::current_exception(), "a frame of a story cannot be shown");
      story.Speak(frame);
      story.Gate.Hurry(turn);
    }
    story.Gate.ClearOnceRead(turn, FlipFrameJammingFlags::FrameProcessing);
    ahead.LookAhead();
  }

  /// First goes who is not wanted any more, then comes the place, and then those who are there and what they say.
  Task<> Play(const ScenarioFrameViewModel& frame, AdvanceGate::Turn turn) {
    auto& story = GetController();
    auto has = [&frame](FunctionFlags function) { return frame.Allows(function); };
    using enum FunctionFlags;

    if (has(Text)) story.ClearText(frame);
    if (has(Model)) co_await stage->Hide(frame);
    if (has(Effect)) stage->HideEffects(frame.ScreenEffects);
    if (has(Camera) && frame.CameraShake > 0) Shake(frame.CameraShake);

    const bool coversFirst = has(Fade) && frame.Fade.Timing == ScenarioFadeTiming::First;
    if (coversFirst && frame.Fade.Type != ScenarioFadeTypes::None) {
      co_await late.Arrives(Prepare(frame.Background));  // under the cover nobody could pass it over
      co_await fade->FadeIn(frame.Fade);
    }
    ChangeSounds(frame);
    if (has(Background)) co_await ChangeBackground(frame, turn);
    if (has(Fade)) co_await fade->FadeOut(coversFirst ? frame.Fade : ScenarioFadeViewModel());

    if (has(Effect) && !frame.TitleAssetId.empty()) {
      co_await late.Bring(
          stage->PrepareTitle(frame.TitleAssetId),
          stage->PlayTitle(frame.TitleAssetId, std::string(story.Episode()->Title), std::string(story.Scene()->Title)));
    }
    if (has(Effect)) PlayEffects(frame.ScreenEffects, turn).Forget();
    if (has(Background) && frame.BackgroundMove) co_await background->Zoom(*frame.BackgroundMove);
    if (has(Model)) co_await late.Bring(stage->PrepareCast(frame), Enter(frame));
    if (has(Text)) story.Speak(frame);
    if (has(Voice) && !frame.Voices.empty()) co_await late.Arrives(voices.Speak(frame, turn));
    if (has(Fade) && !coversFirst) {
      co_await fade->FadeIn(frame.Fade);
      co_await fade->FadeOut(frame.Fade);
    }
  }

  Task<> Enter(ScenarioFrameViewModel frame) {
    co_await stage->ShowCharacters(frame);
    co_await stage->MoveCharacters(frame);
    co_await stage->ShowCockpits(frame);
    co_await stage->MoveCockpits(frame);
    co_await stage->ShowItem(frame);
    co_await stage->MoveItem(frame);
    stage->Light(frame.Speakers);
  }

  /// They go on while the frame is read.
  Task<> PlayEffects(std::vector<std::string> ids, AdvanceGate::Turn turn) {
    auto& gate = GetController().Gate;
    co_await stage->ShowEffects(std::move(ids));
    gate.ClearOnceRead(turn, FlipFrameJammingFlags::Effect);
  }

  void Shake(double strength) {
    constexpr double CanvasUnits = 30;
    stage->Shake(strength * CanvasUnits / StageProp::Unit);
    background->Zoom({.ShakeStrength = strength * CanvasUnits}).Forget();
  }

  // ---- Where it plays

  /// They join in when they are there: nobody waits for them.
  void ChangeSounds(const ScenarioFrameViewModel& frame) {
    if (frame.Allows(FunctionFlags::BGM)) {
      if (frame.BgmAssetId.empty()) audio->StopBgm();
      else audio->PlayBgm(music->GetBgmArgsByAssetId(frame.BgmAssetId)).Forget();
    }
    if (frame.Allows(FunctionFlags::Background) && !frame.SoundEffect.empty()) {
      late.Join(audio->PlaySe(AcquireScenarioSoundEffectKey(frame.SoundEffect)));
    }
    if (frame.Allows(FunctionFlags::Voice)) ChangeAmbience(frame.BackgroundVoice);
  }

  /// What can be heard there goes on as long as the frames say so.
  void ChangeAmbience(const std::string& next) {
    if (std::exchange(ambience, next) == next) return;
    audio->StopBackgroundVoice();
    if (!next.empty()) audio->PlayBackgroundVoice(AcquireScenarioVoiceKey(next)).Forget();
  }

  Task<> ChangeBackground(const ScenarioFrameViewModel& frame, AdvanceGate::Turn turn) {
    shaking.Stop();
    if (frame.Video.empty()) {
      co_await late.Arrives(background->TransitionTo(frame.Background));
    } else {
      co_await ShowVideo(frame.Video, turn);
    }
    if (frame.BackgroundShake) shaking.Run([&] { return ShakeBackground(*frame.BackgroundShake); }).Forget();
    co_await UncoverStage();
  }
  Task<> ShakeBackground(ScenarioShakeViewModel shake) {
    do co_await background->Zoom({.ShakeStrength = shake.Strength});
    while (!shake.Once);
  }

  /// The frame goes on at its end, or when the player has had enough, also of waiting for it. One that cannot be played
  /// holds nobody up.
  Task<> ShowVideo(std::string id, AdvanceGate::Turn turn) {
    auto coming = ahead.Film(std::move(id));
    if (!co_await late.Arrives([](this auto, auto film) -> Task<> { (void)co_await OnItsOwn(film); }(coming))) {
      coming.Stop();
      co_return GetController().Gate.Clear(turn, FlipFrameJammingFlags::Video);
    }
    auto address = co_await std::move(coming);
    if (address && !address->empty()) co_await background->TransitionToVideo(*address, false);
    watching.Run([&] { return Watch(background->ShownVideo(), turn); }).Forget();
  }
  Task<> Watch(Video film, AdvanceGate::Turn turn) {
    if (film.IsPlaying()) (void)co_await film.Ended();
    GetController().Gate.Hurry(turn);
  }

  // ---- The sky over the way in and out

  Task<> CoverStage() {
    constexpr double Seconds = 0.2;
    isCovered = true;
    return cameras->BlendToLoadingFade({BlendStyle::EaseInOut, Seconds});
  }
  /// As soon as there is something to see; from then on nothing covers the story any more.
  Task<> UncoverStage() {
    constexpr double Seconds = 0.5;
    if (!std::exchange(isCovered, false)) co_return;
    co_await cameras->BlendToDefaultUi({BlendStyle::EaseInOut, Seconds});
  }

  LateParts late;
  Foresight ahead{stage};
  Voices voices{stage};
  Latest telling, presenting, watching, shaking;
  std::string ambience;
  bool isCovered = false;
  std::optional<IGameNotificationsMessageBroker::Paused> quiet;
};

}  // namespace

void RegisterScenario(Scope& root) {
  Templates::Part<Cockpit>("ScenarioCockpit");
  Templates::Part<ScenarioStage>("ScenarioStage");
  Templates::Part<ScenarioFade>("ScenarioFade");
  AddView<ScenarioComponent>(root, "game_ui/scenario/Scenario.qml");
}
