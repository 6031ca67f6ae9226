#include "api/records/login_bonus.h"

#include "api/connection/adjusted_time.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "assets/textures.h"
#include "base/log.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/login_bonus/login_bonus.h"
#include "game_ui/login_bonus/login_bonus_cells.h"
#include "game_ui/login_bonus/login_bonus_parts.h"
#include "ui_framework/views.h"

namespace {

struct LoginBonusViewModel {
  std::string Name, RemainingDateText;
  std::string Background, Logo, Figure;
  bool EnableStampAnimation = false;
  std::vector<LoginBonusRewardCell> Bonuses;
  int Today = -1;  // the place of the reward that is stamped
  FIELDS(Name, RemainingDateText, Background, Logo, Figure, EnableStampAnimation, Bonuses, Today)
};

/// A bonus of a great day, a campaign or a pass: all of them only show.
class LoginBonusController : public Controller<> {
  IMemoryDB& db = Given();
  IIconDetailNavigator& details = Given();

 public:
  bool Show(const LoginBonusArgs& args) {
    auto bonus = db.LoginBonuses[args.LoginBonusId];
    if (!bonus) return false;
    auto model = Describe(*bonus, args.EnableStampAnimation);
    for (std::size_t i = 0; i < model.Bonuses.size() && args.EnableStampAnimation; ++i) {
      if (model.Bonuses[i].DayCount == bonus->LoginCount) model.Today = static_cast<int>(i);
    }
    model.EnableStampAnimation = args.EnableStampAnimation;
    Model = std::move(model);
    return true;
  }
  Task<> OpenDetailWindow(std::size_t row, std::size_t icon) {
    if (row >= Model->Bonuses.size() || icon >= Model->Bonuses[row].Icons.size()) co_return;
    if (CanOpenDetails()) co_await details.OpenDetailWindow(Model->Bonuses[row].Icons[icon]);
  }
  void Leave() { Close(); }

  Property<LoginBonusViewModel> Model;
  FIELDS(Model)
  ACTIONS(OpenDetailWindow, Leave)

 protected:
  virtual LoginBonusViewModel Describe(const LoginBonus& bonus, bool withStamp) const = 0;
  virtual bool CanOpenDetails() const { return true; }
  LoginBonusCells cells;
};

struct SpecialLoginBonusController : LoginBonusController {
  LoginBonusViewModel Describe(const LoginBonus& bonus, bool withStamp) const override {
    auto master = bonus.LoginBonusMasterId;
    auto all = cells.OfLogins(bonus, withStamp);
    for (auto& cell : all) cell.Icons.resize(std::min<std::size_t>(cell.Icons.size(), 1));
    return {.RemainingDateText = cells.RemainingText(master->EndDate),
            .Background = LoadBackgroundOfLoginBonusTexture(master->AssetId),
            .Logo = LoadLoginBonusLogoTexture(master->AssetId),
            .Bonuses = std::move(all)};
  }
};

struct EventLoginBonusController : LoginBonusController {
  LoginBonusViewModel Describe(const LoginBonus& bonus, bool withStamp) const override {
    auto master = bonus.LoginBonusMasterId;
    return {.Name = std::string(master->Name),
            .RemainingDateText = cells.RemainingText(master->EndDate),
            .Background = LoadBackgroundOfLoginBonusTexture(master->BackgroundAssetId),
            .Figure = master->SpineAssetId.empty() ? "" : AcquireCharacterStandSpineKey(master->SpineAssetId),
            .Bonuses = cells.OfLogins(bonus, withStamp)};
  }
  bool CanOpenDetails() const override { return !Model->EnableStampAnimation; }
};

struct LoginPassLoginBonusController : LoginBonusController {
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();

  LoginBonusViewModel Describe(const LoginBonus& bonus, bool) const override {
    auto master = bonus.LoginBonusMasterId;
    LoginBonusViewModel model{.Background = LoadBackgroundOfLoginBonusTexture(master->AssetId),
                              .Logo = LoadLoginBonusLogoTexture(master->AssetId)};
    if (!bonus.EndAt) Log::Error("LoginPass EndAt must not be null. This is unexpected.");
    else model.RemainingDateText = "あと" + std::to_string(DaysUntil(*bonus.EndAt)) + "日";
    for (auto& row : db.LoginBonusDetailsMaster.GetByLoginBonusMasterId[master]) {
      if (row->Day != bonus.Day) continue;
      model.Bonuses.push_back(
          {.DayCount = row->Day ? *row->Day : 0, .Icons = cells.IconsOf(row->LoginBonusThingPackageMasterId)});
      break;
    }
    return model;
  }
  i64 DaysUntil(Instant end) const {
    return std::max<i64>(0, std::chrono::floor<std::chrono::days>(end - time.Now()).count());
  }
};

}  // namespace

Task<> OpenLoginBonusWindow(IGameNavigator& navigator, const LoginBonus& bonus, bool withStamp) {
  LoginBonusArgs args{bonus.Id, withStamp};
  switch (bonus.LoginBonusMasterId->Type) {
    case LoginBonusTypes::Month: co_return co_await Open(navigator, MonthlyLoginBonusArgs{args});
    case LoginBonusTypes::Campaign: co_return co_await Open(navigator, EventLoginBonusArgs{args});
    case LoginBonusTypes::Anniversary: co_return co_await Open(navigator, SpecialLoginBonusArgs{args});
    case LoginBonusTypes::LoginPass: co_return co_await Open(navigator, LoginPassLoginBonusArgs{args});
    default: Log::Error("no window shows this kind of login bonus");
  }
}

void RegisterLoginBonus(Scope& root) {
  RegisterMonthlyLoginBonus(root);
  RegisterLoginBonusList(root);
  AddWindow<SpecialLoginBonusController, SpecialLoginBonusArgs>(root,
                                                                "game_ui/login_bonus/SpecialLoginBonusWindow.qml");
  AddWindow<EventLoginBonusController, EventLoginBonusArgs>(root, "game_ui/login_bonus/EventLoginBonusWindow.qml");
  AddWindow<LoginPassLoginBonusController, LoginPassLoginBonusArgs>(
      root, "game_ui/login_bonus/LoginPassLoginBonusWindow.qml");
}
