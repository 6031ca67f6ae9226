#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/records/login_bonus.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/login_bonus/cells.h"
#include "game_ui/login_bonus/login_bonus_parts.h"
#include "game_ui/services/destination_args.h"
#include "game_ui/services/login_bonus_service.h"
#include "game_ui/services/period.h"
#include "ui_framework/views.h"

namespace {

struct LoginBonusListArgs {
  static constexpr auto Window = "GameUi/LoginBonusListWindow";
};

struct LoginBonusListCell {
  i64 LoginBonusId{};
  LoginBonusTypes Type{};
  std::string Banner, Name, RemainingDate, Badge;
  FIELDS(Banner, Name, RemainingDate, Badge)
};

class LoginBonusListWindowController : public ModalController<> {
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IGameNavigator& navigator = Given();
  ILoginBonusService& bonuses = Given();
  LoginBonusCells cells;

 public:
  void Show() {
    Frame = ClosingFrame("ログインボーナス一覧");
    std::vector<one<LoginBonusMaster>> masters;
    for (const auto& master : db.LoginBonusesMaster) {
      bool isListed = master->Type != LoginBonusTypes::LoginPass && IsOpen(*master, time.Now(), Bounds::None);
      if (isListed && db.LoginBonuses.Naming(master).First()) masters.push_back(master);
    }
    std::ranges::stable_sort(masters, {}, [](auto& master) { return master->Order; });
    std::vector<LoginBonusListCell> list;
    for (auto& master : masters) {
      list.push_back({.LoginBonusId = db.LoginBonuses.Naming(master).First()->Id,
                      .Type = master->Type,
                      .Banner = LoadLoginBonusBannerTexture(master->AssetId),
                      .Name = std::string(master->Name),
                      .RemainingDate = cells.RemainingText(master->EndDate),
                      .Badge = bonuses.HasActiveBadge(*master) ? "!" : ""});
    }
    Cells = std::move(list);
  }
  Task<> OpenLoginBonusWindow(std::size_t row) {
    if (row >= Cells->size()) co_return;
    auto type = Cells->at(row).Type;
    auto* window = type == LoginBonusTypes::Month      ? "GameUi/MonthlyLoginBonusWindow"
                   : type == LoginBonusTypes::Campaign ? "GameUi/EventLoginBonusWindow"
                                                       : "GameUi/SpecialLoginBonusWindow";
    co_await navigator.OpenWindow(window, std::make_shared<LoginBonusWindowArgs>(Cells->at(row).LoginBonusId, false));
  }

  Property<std::vector<LoginBonusListCell>> Cells;
  FIELDS_OF(ModalController, Cells)
  ACTIONS_OF(ModalController, OpenLoginBonusWindow)
};

}  // namespace

void RegisterLoginBonusList(Scope& root) {
  AddWindow<LoginBonusListWindowController, LoginBonusListArgs>(root, "game_ui/login_bonus/LoginBonusListWindow.qml");
}
