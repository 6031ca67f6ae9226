/*
 * Runs the phone window in which students ring the player, going from a list of students to the
 * calls of one of them and on to a single call. Ring loads the lines of a call and keeps it
 * ringing; StartTalk then plays them one after another while a clock counts, and reports the call
 * to the server. Ringing, talking and timing are separate runs that can be stopped. SelectView
 * goes through HangUp before it changes the view, so nothing of an earlier call sounds on in the
 * next one.
 */
#include <algorithm>

#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/endpoints/story.h"
#include "api/records/by_name.h"
#include "api/records/character.h"
#include "api/records/sns.h"
#include "api/store/memory_db.h"
#include "app/audio_manager.h"
#include "base/loop.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/phone/phone_page.h"
#include "game_ui/services/scenario_service.h"

namespace {

// The three seconds run from the start of one ring to the start of the next, as KeepRinging does
// not wait for the sound.
constexpr double SecondsOfASilentLine = 5, SecondsBetweenRings = 3;

ENUMERATION(TalkStates, None, Missed, Finished)
/// Somebody who has called, or one of their calls.
struct TalkCell {
  i64 Id{};  // of the student, or of the call
  std::string CharacterName{}, CharacterTwoName{}, MessageText{};
  IconArgs Icon{};
  ByName<TalkStates> State{};
  bool IsUnread = false;
  FIELDS(CharacterName, CharacterTwoName, MessageText, Icon, State, IsUnread)
};

ENUMERATION(TalkViews, Students, Calls, Call)
ENUMERATION(TalkTypes, None, IncomingCall, Talking, TalkEnds)

struct TalkLine {
  std::string Voice, Text;
  bool IsOwn = false;  // of the player
};

IconArgs FaceOf(std::string_view assetId) {
  return {.MainArgs = IconAvatarArgs{.IllustType = IconAvatarIllustAssetTypes::Character,
                                     .IllustAssetId = std::string(assetId)}};
}

/// Students call the player. What they say is heard and read, line by line.
class TalkWindowController : public PhoneController {
  IApiClient& api = Given();
  IAudioManager& audio = Given();
  ILocalSettingsManager& settings = Given();
  IMemoryDB& db = Given();
  IScenarioService& scenarios = Given();

 public:
  void Show(const TalkArgs& args) {
    way = args.Way;
    StartClock();
    DisableCancel = args.DisableCancel;
    isDirect = args.TalkMasterId > 0;
    RefreshStudents();
    EnableSubtitle = true;
    SwitchVoice(true);
    if (!isDirect) return SelectView(TalkViews::Students);
    student = StudentOf(args.TalkMasterId);
    RefreshCalls();
    Ring(args.TalkMasterId);
  }
  /// Whoever was called away from a call is called again.
  void Return() {
    // HangUp leaves Shown and Type as they are, so a call broken off while talking still says
    // Talking here and rings again, to be heard from its first line. One that reached TalkEnds
    // stays quiet.
    if (Shown.Value() == TalkViews::Call && *Type != TalkTypes::TalkEnds) Ring(talk);
  }
  /// The window goes away, also in the middle of a call.
  void Leave() {
    HangUp();
    // Muting sets the voice channels themselves to 0, so they go back to the player's settings
    // before the window is left.
    SwitchVoice(true);
  }

  void SelectStudent(std::size_t place) {
    if (place >= Students->size()) return;
    student = (*Students)[place].Id;
    RefreshCalls();
    SelectView(TalkViews::Calls);
  }
  void SelectCall(std::size_t place) {
    if (place < Calls->size()) Ring((*Calls)[place].Id);
  }
  void Back() { SelectView(Shown.Value() == TalkViews::Call ? TalkViews::Calls : TalkViews::Students); }

  /// A call counts as taken from here on, whether the server can be told now or the next time.
  void StartTalk() {
    StopRinging();
    Type = TalkTypes::Talking;
    LowerMusic(true);
    talking.Run([this] { return Talk(); }).Forget();
    timing.Run([this] { return CountTime(); }).Forget();
    // Kept apart from the talking run, so hanging up does not call the report off.
    tasks.Start(ReportAsTaken(talk));
  }

  void SwitchSubtitle() { EnableSubtitle = !*EnableSubtitle; }
  void SwitchVoiceVolume() { SwitchVoice(!*EnableTalkVoice); }
  void OpenWindow(ByName<DeviceShortcutTypes> type) {
    if (type != DeviceShortcutTypes::Talk) GoOn(type);
  }

  Property<ByName<TalkViews>> Shown;
  Property<std::vector<TalkCell>> Students, Calls;
  Property<ByName<TalkTypes>> Type;
  Property<std::string> CharacterName, Subtitle, Timer;
  Property<IconArgs> Icon;
  Property<float> Loudness;
  Property<bool> EnableSubtitle, EnableTalkVoice, DisableCancel, IsOwnLine;
  FIELDS_OF(PhoneController, Shown, Students, Calls, Type, CharacterName, Subtitle, Timer, Icon, Loudness,
            EnableSubtitle, EnableTalkVoice, DisableCancel, IsOwnLine)
  ACTIONS(SelectStudent, SelectCall, Back, StartTalk, OpenWindow, CloseWindow)
  CHANGES(SwitchSubtitle, SwitchVoiceVolume)

 private:
  void SelectView(TalkViews view) {
    HangUp();
    Shown = view;
    ShowShortcuts(!isDirect && view != TalkViews::Call, badges.HasTweetyBadge());
  }

  Task<> ReportAsTaken(i64 call) {
    auto held = db.Talks.Naming(ref<TalkMaster>(call)).First();
    if (!held || held->IsFinish) co_return;
    (void)co_await api.Meanwhile(PostApiSnsTalksFinish, call);
    RefreshCalls();
    RefreshStudents();
  }

  // ---- Who has called

  static i64 StudentOf(i64 talkMasterId) {
    return ref<TalkMaster>(talkMasterId)->CallCharacterMasterId->CharacterBaseMasterId;
  }
  // Folds the calls into one cell per student: the first call found makes the cell, later ones
  // only add to IsUnread. A finished call followed by a missed one takes the flag from false to
  // true, and it stays true.
  void RefreshStudents() {
    std::vector<TalkCell> cells;
    for (auto call : db.Talks) {
      auto base = StudentOf(call->TalkMasterId);
      auto known = std::ranges::find(cells, base, &TalkCell::Id);
      if (known == cells.end()) known = cells.insert(cells.end(), StudentCell(*call->TalkMasterId));
      known->IsUnread |= !call->IsFinish;
    }
    Students = std::move(cells);
  }
  static TalkCell StudentCell(const TalkMaster& talk) {
    auto& style = *talk.CallCharacterMasterId;
    auto& base = *style.CharacterBaseMasterId;
    std::string team = base.CharacterTeamMasterId ? std::string(base.CharacterTeamMasterId->Name) + "所属\n" : "";
    return {.Id = base.Id,
            .CharacterName = std::string(base.Name),
            .MessageText = team + "すきなものは、" + std::string(base.Hobby),
            .Icon = FaceOf(style.CustomStandAssetId.empty() ? style.AssetId : style.CustomStandAssetId)};
  }
  void RefreshCalls() {
    std::vector<TalkCell> cells;
    for (auto call : db.Talks) {
      // Compared by the base character, so calls from different styles of one student share a
      // list.
      if (StudentOf(call->TalkMasterId) != student) continue;
      auto& master = *call->TalkMasterId;
      auto& style = *master.CallCharacterMasterId;
      cells.push_back({.Id = master.Id,
                       .CharacterName = std::string(style.CharacterBaseMasterId->Name),
                       .CharacterTwoName = std::string(style.Name),
                       .MessageText = std::string(master.Title),
                       .Icon = FaceOf(style.AssetId),
                       .State = call->IsFinish ? TalkStates::Finished : TalkStates::Missed,
                       .IsUnread = !call->IsFinish});
    }
    Calls = std::move(cells);
  }

  // ---- A call

  void Ring(i64 talkMasterId) {
    // Has to come first: it stops a talk that is still going, which reads lines and talk again
    // after each wait. Filling them under it would make it go on with another call's lines.
    SelectView(TalkViews::Call);
    talk = talkMasterId;
    auto& style = *ref<TalkMaster>(talk)->CallCharacterMasterId;
    lines.clear();
    for (auto& line : db.TalkMessagesMaster.GetByTalkMasterId[talk]) {
      lines.push_back({std::string(line->VoiceAssetId),
                       scenarios.ReplaceUsernamePlaceholder(std::string(line->Message)),
                       line->Speaker == TalkSpeakerTypes::Player});
    }
    CharacterName = std::string(style.CharacterBaseMasterId->Name);
    Icon = FaceOf(style.AssetId);
    Type = TalkTypes::IncomingCall;
    ringing.Run([this] { return KeepRinging(); }).Forget();
  }
  Task<> KeepRinging() {
    for (;;) {
      audio.PlaySe(AcquireSoundEffectKey(AudioSoundEffectTypes::GachaCall)).Forget();
      co_await Delay(SecondsBetweenRings);
    }
  }
  void StopRinging() {
    // HangUp runs at each change of view; without this test it would also cut off sound effects
    // that are not the ringing.
    if (!ringing.IsRunning()) return;
    ringing.Stop();
    audio.StopSe();
  }

  Task<> Talk() {
    audio.StopVoice();
    for (std::size_t i = 0; i < lines.size(); ++i) {
      Subtitle = lines[i].Text;
      IsOwnLine = lines[i].IsOwn;
      co_await Speak(lines[i].Voice);
    }
    // A call without lines skips the loop and ends at once.
    Type = TalkTypes::TalkEnds;
    EndTalk();
  }
  /// A line stays as long as its voice, or long enough to be read.
  Task<> Speak(std::string voice) {
    // Time is taken before the voice is fetched, so loading counts towards the length. A silent
    // line waits 5 seconds; a voice that took 2 seconds to start but brought no loudness leaves 5
    // - 2 = 3. A clip of 4 seconds, fetched in 1 and played out, gives 4 - 5 = -1 and no further
    // wait.
    double began = Loop::Main().Time(TimeKind::Unscaled), length = SecondsOfASilentLine;
    CompositeDisposable following;
    SyncVoice heard;
    if (!voice.empty()) heard = co_await audio.StartSyncVoice(AcquireTalkVoiceKey(std::to_string(talk), voice));
    if (heard.Loudness) {
      length = heard.Source->Clip()->Seconds();
      heard.Loudness->Subscribe(following, [this](float loudness) { Loudness = loudness; });
      co_await audio.WaitWhilePlaying(heard.Source);
    }
    auto left = length - (Loop::Main().Time(TimeKind::Unscaled) - began);
    if (left > 0) co_await Delay(left, TimeKind::Unscaled);
    // Otherwise a silent line after this one would keep the last loudness.
    Loudness = 0;
  }
  Task<> CountTime() {
    double began = Loop::Main().Time(TimeKind::Unscaled);
    for (;;) {
      // Seconds are cut off, not rounded: 75.9 gives 01:15. Minutes run on past the hour, so 3700
      // seconds read 61:40.
      auto seconds = static_cast<int>(Loop::Main().Time(TimeKind::Unscaled) - began);
      Timer = fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
      co_await Delay(0.1, TimeKind::Unscaled);
    }
  }
  // Shared by a talk that runs out and one that is cut off. Talk calls it from inside the talking
  // run, so stopping that run is left to HangUp.
  void EndTalk() {
    timing.Stop();
    Loudness = 0;
    LowerMusic(false);
  }
  void HangUp() {
    StopRinging();
    // Ringing alone has neither lowered the music nor started the clock, so without a talk there
    // is nothing more to undo.
    if (!talking.IsRunning()) return;
    talking.Stop();
    audio.StopVoice();
    EndTalk();
  }

  // ---- How loud it is

  void LowerMusic(bool isLow) {
    // Read anew each time, so the music comes back at the volume set by then: 80 goes down to 40
    // and returns to 80.
    auto sound = settings.Load()->Sound;
    if (sound.EnableBgm()) audio.SetBgmChannelVolume(isLow ? sound.BgmVolume / 2 : sound.BgmVolume);
  }
  void SwitchVoice(bool isOn) {
    auto sound = settings.Load()->Sound;
    // The settings win: with voices off there, the volume is 0 even while EnableTalkVoice says
    // true.
    int volume = isOn && sound.EnableVoice() ? sound.VoiceVolume : 0;
    EnableTalkVoice = isOn;
    audio.SetVoiceChannelVolume(volume);
    audio.SetBackgroundVoiceChannelVolume(volume);
  }

  bool isDirect = false;
  i64 student{}, talk{};
  std::vector<TalkLine> lines;
  Latest ringing, talking, timing;
};

struct TalkWindowComponent : WindowComponent<TalkWindowController, TalkArgs> {
  Task<> ProcessOnSuspend() override {
    GetController().Leave();
    co_return;
  }
};

}  // namespace

void RegisterTalk(Scope& root) { AddView<TalkWindowComponent>(root, "game_ui/phone/TalkWindow.qml"); }
