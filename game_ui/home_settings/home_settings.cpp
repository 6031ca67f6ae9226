/*
 * Puts up the page from which the player goes on to change the looks or the music of home, with a
 * preview of both as they are now. Show fills the published properties from the store, and the two
 * move actions lead to pages that RegisterHomeSettings registers along with this one. HasArrived
 * is false after Show and turns true in the component's ProcessOnComplete.
 */
#include "game_ui/home_settings/home_settings.h"

#include "api/records/home.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "game_ui/home/home_background.h"
#include "game_ui/page/page.h"
#include "game_ui/services/home_speech_service.h"
#include "game_ui/services/scenario_service.h"

namespace {

class HomeSettingsController : public PageController {
  IHomeSpeechService& speeches = Given();
  IScenarioService& scenarios = Given();

 public:
  void Show() {
    using enum HeaderFlags;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = "ホーム設定",
                                .AtPresent = FooterButtonFlags::Home,
                                .EnabelButtonAtPresent = true,
                                .SettingsAtPresent = SettingsButtonFlags::HomeSetting}});
    auto track = db.HomeSoundtrackConfigurations.First()->HomeSoundtrackMasterId.Find();
    TrackName = track->Name;
    TrackPicture = track ? AcquireTrackTextureKey(track->AssetId) : "";
    RoomPicture = PictureOfHome();
    // Put back to false here so that a controller shown again does not keep the true from last
    // time.
    HasArrived = false;
  }
  Task<> MoveToDisplaySetting() { return MoveTo(navigator, HomeDisplaySettingArgs{}); }
  Task<> MoveToBgmSetting() { return MoveTo(navigator, HomeBgmSettingArgs{}); }

  Property<std::string> RoomPicture, TrackPicture, TrackName;  // how home is now
  Property<bool> HasArrived;
  FIELDS(RoomPicture, TrackPicture, TrackName, HasArrived)
  ACTIONS(MoveToDisplaySetting, MoveToBgmSetting)

 private:
  /// The picture that home shows. There is none where home shows something that moves.
  std::string PictureOfHome() const {
    auto backgrounds = HomeBackgrounds(db, speeches, scenarios);
    // LastSeen picks an index into this list, so an empty list has to be turned away before the
    // lookup.
    if (backgrounds.empty()) return "";
    auto stage = backgrounds[LastSeen(backgrounds, db)].Stage();
    return stage.Type == BackgroundTypes::Texture ? stage.Key : "";
  }
};

struct HomeSettingsComponent : PageComponent<HomeSettingsController, HomeSettingsArgs> {
  Task<> ProcessOnComplete() override {
    GetController().HasArrived = true;
    co_return;
  }
};

}  // namespace

void RegisterHomeSettings(Scope& root) {
  AddView<HomeSettingsComponent>(root, "game_ui/home_settings/HomeSettings.qml");
  RegisterHomeDisplaySetting(root);
  RegisterHomeBgmSetting(root);
}
