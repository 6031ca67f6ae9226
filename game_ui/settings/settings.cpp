/*
 * Runs the settings window, where a change takes effect and is saved as soon as it is made. Edits
 * load the device's settings, alter them and pass them to one method that saves, publishes them to
 * the view and sets the audio channels and the quality level. Circle invitations take another
 * path: they are sent to the server through the queued writes and then read back from the store.
 * The text preview runs on the scenario page and starts again when that page is opened or one of
 * its values changes.
 */
#include "game_ui/settings/settings.h"

#include "api/connection/api_client.h"
#include "api/endpoints/account.h"
#include "api/records/by_name.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "app/audio_manager.h"
#include "app/entry.h"
#include "app/local_settings.h"
#include "assets/keys.h"
#include "engine/templates.h"
#include "game_ui/kit/typewriter.h"
#include "game_ui/services/record_writes.h"
#include "ui_framework/views.h"

namespace {

struct SettingsArgs {
  static constexpr auto Window = "GameUi/SystemSettingWindow";
  SystemViewFlags Pages = SystemViewFlags::All;
};

// `Flag` is not among the fields for the view: Show filters the pages by it, and Pick uses it to
// get from a tab's position to its page.
struct SettingsPage {
  std::string Text, Icon;
  SystemViewFlags Flag{};
  FIELDS(Text, Icon)
};

class SystemSettingWindowController : public Controller<> {
  IApiClient& api = Given();
  IAudioManager& audio = Given();
  ILocalSettingsManager& localSettings = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();
  RecordWrites& writes = Given();

 public:
  void Show(const SettingsArgs& args) {
    std::vector<SettingsPage> pages;
    for (auto& page : {SettingsPage{"システム", "settings", SystemViewFlags::System},
                       SettingsPage{"サウンド", "sound", SystemViewFlags::Sound},
                       SettingsPage{"シナリオ", "book", SystemViewFlags::Scenario}}) {
      // The tabs are packed without gaps, so a tab's position depends on what was asked for: with
      // System and Scenario alone, Scenario is tab 1, not 2.
      if (Has(args.Pages, page.Flag)) pages.push_back(page);
    }
    Pages = std::move(pages);
    PreviewPicture = AcquireAdventureBackgroundAssetKey("20012");
    tasks.Start(FollowInvitations());
    Publish();
    // A request for Notification alone (8) matches none of the flags 1, 2 and 4, so no tab is left
    // and that page is turned to directly.
    if (Pages->empty()) Turn(SystemViewFlags::Notification);
    else Pick(0);
  }
  void Pick(std::size_t page) {
    if (page >= Pages->size()) return;
    Current = static_cast<int>(page);
    Turn(Pages->at(page).Flag);
  }

  /// `act("Change", "Sound", "BgmVolume", 40)`: everybody sees it at once. The device keeps it when the window closes.
  void Change(std::string group, std::string name, Value value) {
    auto settings = localSettings.Load();
    // The change is wrapped in the shape of the settings themselves, here {"Sound": {"BgmVolume":
    // 40}}, so one method serves the different groups.
    FromValue(Value::Object{{group, Value::Object{{name, value}}}}, *settings);
    auto& sound = settings->Sound;
    // The common switch overwrites the three single ones in both directions: turning it off also
    // brings back a channel that had been muted by itself.
    if (name == "AllMute") sound.BgmMute = sound.SeMute = sound.VoiceMute = sound.AllMute;
    Keep(settings);
    if (group == "Scenario") ShowPreview();
  }
  /// Sets the page that is shown back to how the game began.
  void Reset() {
    auto settings = localSettings.Load();
    bool isSound = Shown.Value() == SystemViewFlags::Sound;
    if (isSound) settings->Sound = {};
    else settings->System = {};
    Keep(settings);
    // Off the sound page, invitations are switched on as well. The call does nothing if they are
    // on already or the player's record is not known yet.
    if (!isSound) ReceiveInvitations(true);
  }
  /// Circles may invite the player. That is the server's to keep.
  void ReceiveInvitations(bool on) {
    // An unchanged value ends here, so setting the switch to what it already shows sends no
    // request.
    if (!HasInvitations.Value() || ReceivesInvitations.Value() == on) return;
    // The switch moves before the server has answered; SaveInvitations corrects it afterwards if
    // need be.
    ReceivesInvitations = on;
    tasks.Start(SaveInvitations(on));
  }
  void Leave() { Close(); }

  Property<std::vector<SettingsPage>> Pages;
  Property<int> Current;
  Property<ByName<SystemViewFlags>> Shown;
  Property<SystemSettings> System;
  Property<SoundSettings> Sound;
  Property<ScenarioSettings> Scenario;
  Property<NotificationSettings> Notification;
  Property<bool> HasInvitations, ReceivesInvitations;  // not before the player has entered a world
  Typewriter Preview;                                  // of a story's lines
  Property<double> PreviewOpacity;
  Property<std::string> PreviewPicture;
  FIELDS(Pages, Current, Shown, System, Sound, Scenario, Notification, HasInvitations, ReceivesInvitations, Preview,
         PreviewOpacity, PreviewPicture)
  ACTIONS(Pick, Reset, Leave)
  CHANGES(Change, ReceiveInvitations)

 private:
  void Turn(SystemViewFlags page) {
    Shown = page;
    ShowPreview();
  }
  void ShowPreview() {
    auto& scenario = localSettings.Load()->Scenario;
    PreviewOpacity = OpacityOf(scenario.ScenarioBackgroundAlpha);
    // Clearing comes before the test of the page, so that leaving the scenario page also removes
    // the sample text.
    Preview.Clear();
    if (Shown.Value() != SystemViewFlags::Scenario) return;
    Preview.SetSpeed(scenario.ScenarioTextSpeed);
    Preview.Write("この画面で文字の表示速度、背景の不透明度を確認して下さい。");
  }
  /// What the player has chosen a moment ago may still be on its way.
  Task<> FollowInvitations() {
    co_await writes.Over();
    auto user = db.Users.First();
    HasInvitations = bool(user);
    ReceivesInvitations = user->IsReceiveCircleInvitation;
  }
  Task<> SaveInvitations(bool on) {
    // The call captures the client and the value rather than `this`, so running it does not touch
    // the controller.
    auto save = [&api = api, on] { return api(PostApiAccountUserProfile, {.IsReceiveCircleInvitation = on}); };
    co_await writes.Keep(toast, "設定を保存できませんでした", save);
    // Reading the record again leaves the switch on what the store holds, whether or not the write
    // went through.
    co_await FollowInvitations();
  }
  /// At once: the game may end with the settings open.
  void Keep(const std::shared_ptr<LocalSettings>& settings) {
    // Saving has to come first: Apply calls Publish, which loads the settings anew for the view.
    localSettings.Save(settings);
    Apply(*settings);
  }
  void Apply(const LocalSettings& settings) {
    Publish();
    auto& sound = settings.Sound;
    // A muted channel is set to 0 while its volume stays in the settings. With BgmVolume at 40,
    // muting plays at 0 and unmuting returns to 40.
    audio.SetBgmChannelVolume(sound.EnableBgm() ? sound.BgmVolume : 0);
    audio.SetSeChannelVolume(sound.EnableSe() ? sound.SeVolume : 0);
    audio.SetVoiceChannelVolume(sound.EnableVoice() ? sound.VoiceVolume : 0);
    // Background voices have no setting here and follow the switch and volume of the voices.
    audio.SetBackgroundVoiceChannelVolume(sound.EnableVoice() ? sound.VoiceVolume : 0);
    ApplyQualityLevel(settings.System.QualityLevel);
  }
  void Publish() {
    auto settings = localSettings.Load();
    System.SetAndNotify(settings->System);
    Sound.SetAndNotify(settings->Sound);
    Scenario.SetAndNotify(settings->Scenario);
    Notification.SetAndNotify(settings->Notification);
  }
};

}  // namespace

void RegisterSettings(Scope& root) {
  AddWindow<SystemSettingWindowController, SettingsArgs>(root, "game_ui/settings/SystemSettingWindow.qml");
}

Task<> OpenSystemSettingWindow(IGameNavigator& navigator, SystemViewFlags pages) {
  return Open(navigator, SettingsArgs{pages});
}
