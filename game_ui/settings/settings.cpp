#include "game_ui/settings/settings.h"

#include "app/audio_manager.h"
#include "app/entry.h"
#include "app/local_settings.h"
#include "engine/templates.h"
#include "game_ui/kit/typewriter.h"
#include "ui_framework/views.h"

namespace {

struct SettingsArgs {
  static constexpr auto Window = "GameUi/SystemSettingWindow";
  SystemViewFlags Pages = SystemViewFlags::All;
};

struct SettingsPage {
  std::string Text, Icon;
  int Flag = 0;
  FIELDS(Text, Icon, Flag)
};

struct SystemSettingWindowController : Controller<> {
  SystemSettingWindowController(ILocalSettingsManager& localSettings, IAudioManager& audio)
      : localSettings(localSettings), audio(audio) {}

  Property<std::vector<SettingsPage>> Pages;
  Property<int> Current, Shown;  // the tab, and the flag of its page
  Property<SystemSettings> System;
  Property<SoundSettings> Sound;
  Property<ScenarioSettings> Scenario;
  Property<NotificationSettings> Notification;
  Typewriter Preview;  // of a story's lines
  Property<double> PreviewOpacity;
  FIELDS(Pages, Current, Shown, System, Sound, Scenario, Notification, Preview, PreviewOpacity)

  void Show(const SettingsArgs& args) {
    auto wanted = static_cast<int>(args.Pages);
    std::vector<SettingsPage> pages{
        {"システム", "settings", 1}, {"サウンド", "sound", 2}, {"シナリオ", "book", 4}, {"通知", "bell", 8}};
    std::erase_if(pages, [&](auto& page) { return !(page.Flag & wanted); });
    Pages = std::move(pages);
    Pick(0);
    Publish();
  }
  /// `act("Change", "Sound", "BgmVolume", 40)`
  void Change(std::string group, std::string name, Value value) {
    auto settings = localSettings.Load();
    FromValue(Value::Object{{group, Value::Object{{name, value}}}}, *settings);
    localSettings.Save(settings);
    Publish();
    auto& sound = settings->Sound;
    audio.SetBgmChannelVolume(sound.EnableBgm() ? sound.BgmVolume : 0);
    audio.SetSeChannelVolume(sound.EnableSe() ? sound.SeVolume : 0);
    audio.SetVoiceChannelVolume(sound.EnableVoice() ? sound.VoiceVolume : 0);
    audio.SetBackgroundVoiceChannelVolume(sound.EnableVoice() ? sound.VoiceVolume : 0);
    if (group == "System") ApplyQualityLevel(settings->System.QualityLevel);
    if (group == "Scenario") ShowPreview();
  }
  void Pick(int page) {
    Current = page;
    Shown = Pages->at(page).Flag;
    ShowPreview();
  }
  void Leave() { Close(); }
  ACTIONS(Pick, Leave)
  CHANGES(Change)

 private:
  void ShowPreview() {
    auto& scenario = localSettings.Load()->Scenario;
    PreviewOpacity = OpacityOf(scenario.ScenarioBackgroundAlpha);
    Preview.Clear();
    if (Shown.Value() != static_cast<int>(SystemViewFlags::Scenario)) return;
    Preview.SetSpeed(scenario.ScenarioTextSpeed);
    Preview.Write("この画面で文字の表示速度、背景の不透明度を確認して下さい。");
  }
  void Publish() {
    auto settings = localSettings.Load();
    System.SetAndNotify(settings->System);
    Sound.SetAndNotify(settings->Sound);
    Scenario.SetAndNotify(settings->Scenario);
    Notification.SetAndNotify(settings->Notification);
  }

  ILocalSettingsManager& localSettings;
  IAudioManager& audio;
};

}  // namespace

void RegisterSettings(Scope& root) {
  AddWindow<SystemSettingWindowController, SettingsArgs>(root, "game_ui/settings/SystemSettingWindow.qml");
}

Task<> OpenSystemSettingWindow(IGameNavigator& navigator, SystemViewFlags pages) {
  return Open(navigator, SettingsArgs{pages});
}
