/*
 * Shows the phone's home screen and takes the player on from it. The table of apps drives both
 * halves: Return makes the buttons from it, and MoveTo finds a pressed button's row again to learn
 * whether it has a jump or needs its own case. The survey's button comes later, once the server
 * has answered. A press arrives as a place in the list last published, so the lists kept here must
 * match those on the screen.
 */
#include <algorithm>

#include "api/records/event.h"
#include "api/store/memory_db.h"
#include "game_ui/header/header_state.h"
#include "game_ui/help/help.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/web_page.h"
#include "game_ui/login_bonus/login_bonus.h"
#include "game_ui/maze/maze.h"
#include "game_ui/page/feature_buttons.h"
#include "game_ui/phone/phone_page.h"
#include "game_ui/services/banner_service.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/throttled_api_service.h"
#include "game_ui/type_equipment/type_equipment.h"
#include "game_ui/vip/vip.h"

namespace {

struct App {
  SmartDeviceTypes Type{};
  const char *Name, *Icon, *Tone;
  // Null for an app that has no badge.
  bool (IBadgeService::*HasBadge)() const {};
  // When set, MoveTo follows this jump and never reaches its switch.
  opt<JumpTypes> Jump{};
  // Without one the button does not pass through Gated.
  opt<UnlockFunctionTypes> Unlock{};
};
/// The reminiscence is not open yet.
const App Apps[] = {
    {SmartDeviceTypes::Talk, "トーク", "phone", "good", &IBadgeService::HasTalkBadge},
    {SmartDeviceTypes::Tweety, "つぶやき", "megaphone", "primary", &IBadgeService::HasTweetyBadge},
    {SmartDeviceTypes::SchoolLevel, "学園レベル", "school", "warm", &IBadgeService::CanLevelUpActuators,
     JumpTypes::SchoolLevel, UnlockFunctionTypes::SchoolLevel},
    {SmartDeviceTypes::ClassEquipment, "タイプ別装備", "backpack", "accent"},
    {SmartDeviceTypes::Encyclopedia, "図鑑", "book", "good", nullptr, JumpTypes::Encyclopedia},
    {SmartDeviceTypes::Vip, "VIPランク", "crown", "warm", &IBadgeService::CanReceiveVipRankRewards},
    {SmartDeviceTypes::LoginBonus, "ログインボーナス", "calendar", "accent", &IBadgeService::HasLoginBonus},
    {SmartDeviceTypes::Survey, "アンケート", "clipboard", "primary"},
};

/// One of the phone's apps, as it stands on its screen.
struct SmartDeviceButton : FeatureButton {
  SmartDeviceTypes Type{};
  std::string Tone;
  bool IsNews = false;  // its badge tells of something to read
  std::string BallonText;
  FIELDS_OF(FeatureButton, Type, Tone, IsNews, BallonText)
};

struct PhoneBanner {
  std::string Picture, Remaining;
  FIELDS(Picture, Remaining)
};

class SmartDeviceController : public PhoneController {
  IAdjustedTime& time = Given();
  IBannerService& bannerService = Given();
  IGameNavigator& navigator = Given();
  IJumpHelper& jumps = Given();
  IMemoryDB& db = Given();
  IThrottledApiService& throttled = Given();
  IToastComponent& toast = Given();
  IUnlockFunctionService& unlockFunctions = Given();

 public:
  void Show(const SmartDeviceArgs& next) {
    args = next;
    way = next.Way;
    StartClock();
    Return();
    banners = bannerService.AcquireBanners();
    // Dropped from the kept list, not just from the shown one, because PressBanner looks up the
    // place there. If the second of three goes, place 1 means the former third in both lists.
    std::erase_if(banners, [](auto& banner) { return banner.Type == JumpTypes::EventTop; });
    std::vector<PhoneBanner> shown;
    for (auto& banner : banners) shown.push_back({PictureOf(banner), banner.ExpireDate});
    Banners = std::move(shown);
  }
  /// What was due in an app may have been done there.
  void Return() {
    std::vector<SmartDeviceButton> buttons;
    for (auto& app : Apps) {
      // Left to ShowSurvey, which adds it only if there is a survey to answer.
      if (app.Type != SmartDeviceTypes::Survey) buttons.push_back(ButtonOf(app));
    }
    // Published before the survey is asked for, since ShowSurvey appends to the list that stands
    // then.
    Buttons = std::move(buttons);
    surveying.Run([this] { return ShowSurvey(); }).Forget();
  }

  Task<> MoveTo(std::size_t place) {
    if (place >= Buttons->size()) co_return;
    if (Buttons->at(place).IsLocked()) co_return toast.ThrowWarning(Buttons->at(place).LockMessage);
    auto type = Buttons->at(place).Type;
    // The app is already on the screen below the phone, so closing the phone is enough. This comes
    // before the jump, which would otherwise open it again.
    if (args.SmartDeviceFrom == opt(type)) co_return CloseWindow();
    // The search finds its row, because the buttons are built from this same table.
    auto jump = std::ranges::find(Apps, type, &App::Type)->Jump;
    if (jump) co_return Jump(*jump);
    switch (type) {
      case SmartDeviceTypes::Talk: co_return GoOn(DeviceShortcutTypes::Talk);
      case SmartDeviceTypes::Tweety: co_return GoOn(DeviceShortcutTypes::Tweety);
      case SmartDeviceTypes::ClassEquipment: co_return co_await OpenClassEquipment();
      case SmartDeviceTypes::Vip:
        CloseWindow();
        ::MoveTo(navigator, VipArgs{}).Forget();
        break;
      case SmartDeviceTypes::LoginBonus: co_return co_await Open(navigator, LoginBonusListArgs{});
      case SmartDeviceTypes::Survey:
        // Looked up again, as the survey may have ended since its button appeared.
        if (auto survey = OpenSurvey()) OpenWebPage(toast, survey->Url);
        break;
      default: break;
    }
  }
  void PressBanner(std::size_t place) {
    // A banner without a target value jumps with an empty target.
    if (place < banners.size())
      Jump(banners[place].Type, banners[place].TargetValue ? opt(*banners[place].TargetValue) : opt<i64>());
  }
  Task<> OpenHelp() { return OpenHelpWindow(navigator, GameGuideTypes::Talk); }

  Property<std::vector<SmartDeviceButton>> Buttons;
  Property<std::vector<PhoneBanner>> Banners;
  FIELDS_OF(PhoneController, Buttons, Banners)
  ACTIONS(MoveTo, PressBanner, OpenHelp, CloseWindow)

 private:
  SmartDeviceButton ButtonOf(const App& app) const {
    // The member pointer is tested first, since apps without a badge query have none to call.
    bool hasBadge = app.HasBadge && (badges.*app.HasBadge)();
    FeatureButton button{.Text = app.Name, .Icon = app.Icon, .HasBadge = hasBadge};
    // Gated receives the finished button, with text and badge, and returns the one to show.
    if (app.Unlock) button = Gated(unlockFunctions, *app.Unlock, std::move(button));
    bool isNews = app.Type == SmartDeviceTypes::Talk || app.Type == SmartDeviceTypes::Tweety;
    return {std::move(button), app.Type, app.Tone, isNews};
  }
  /// The server knows whether this player is still to be asked. The other apps do not wait for that.
  Task<> ShowSurvey() {
    auto open = co_await throttled.PostApiSurveyOpen();
    // Two things must agree: the server says that it is open, and the master data hold a survey
    // for this moment. A failed answer shows no button.
    auto survey = open && open->IsOpen ? OpenSurvey() : one<SurveyMaster>();
    if (!survey) co_return;
    auto button = ButtonOf(*std::ranges::find(Apps, SmartDeviceTypes::Survey, &App::Type));
    button.BallonText = survey->Description;
    // Added at the end, so the places of the others stay valid: the seven apps keep 0 to 6 and the
    // survey gets 7.
    Buttons.Update([&](auto& buttons) { buttons.push_back(std::move(button)); });
  }
  one<SurveyMaster> OpenSurvey() const {
    auto now = time.Now();
    return db.SurveysMaster.First([&](auto& survey) {
      // Both ends belong to the period. A survey lacking either date is never open.
      return survey.StartDate && survey.EndDate && *survey.StartDate <= now && now <= *survey.EndDate;
    });
  }

  /// Whoever has put the phone over their own screen goes there themselves.
  void Jump(JumpTypes type, opt<i64> target = {}) {
    CloseWindow();
    // A given model receives the jump and nothing is opened from here, even if the target is the
    // present screen. Without a model, a jump to where the player came from only closes the phone.
    if (args.ReactiveJumpModel) args.ReactiveJumpModel->SetAndNotify({type, target});
    else if (args.JumpFrom != opt(type)) GoTo(jumps, type, target, args.JumpFrom).Forget();
  }
  // Static and fed by its parameters alone, so it can run on after the window has closed without
  // touching the controller.
  static Task<> GoTo(IJumpHelper& jumps, JumpTypes type, opt<i64> target, opt<JumpTypes> from) {
    co_await jumps.MoveTo(type, target, from);
  }
  /// Its window leads on into the maze.
  Task<> OpenClassEquipment() {
    // Unless that window asks to go on, the phone stays open.
    if (!co_await Open(navigator, ClassEquipmentWindowArgs{})) co_return;
    CloseWindow();
    ::MoveTo(navigator, MazeArgs{}).Forget();
  }

  SmartDeviceArgs args;
  // Holds the type and target behind each banner shown, in the same order as Banners.
  std::vector<BannerArgs> banners;
  Latest surveying;
};

using SmartDeviceComponent = FeatureMenu<SmartDeviceController, SmartDeviceArgs>;

}  // namespace

void RegisterSmartDevice(Scope& root) { AddView<SmartDeviceComponent>(root, "game_ui/phone/SmartDeviceWindow.qml"); }
