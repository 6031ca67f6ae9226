#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/records/login_bonus.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/login_bonus/login_bonus.h"
#include "game_ui/login_bonus/login_bonus_parts.h"
#include "game_ui/services/login_bonus_service.h"
#include "game_ui/services/period.h"
#include "ui_framework/views.h"

namespace {

struct LoginBonusListCell {
  i64 LoginBonusId{};
  std::string Banner, Name, RemainingDate, Badge;
  FIELDS(Banner, Name, RemainingDate, Badge)
};

class LoginBonusListWindowController : public ModalController<> {
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IGameNavigator& navigator = Given();
  ILoginBonusService& bonuses = Given();

 public:
  void Show() {
    Frame = ClosingFrame("ログインボーナス一覧");
    Return();
  }
  void Return() {
    std::vector<one<LoginBonusMaster>> masters;
    for (const auto& master : db.LoginBonusesMaster) {
      bool isListed = master->Type != LoginBonusTypes::LoginPass && IsOpen(*master, time.Now(), Bounds::None);
      if (isListed && db.LoginBonuses.Naming(master).First()) masters.push_back(master);
    }
    std::ranges::stable_sort(masters, {}, [](auto& master) { return master->Order; });
    std::vector<LoginBonusListCell> list;
    for (auto& master : masters) {
      list.push_back({.LoginBonusId = db.LoginBonuses.Naming(master).First()->Id,
                      .Banner = LoadLoginBonusBannerTexture(master->AssetId),
                      .Name = std::string(master->Name),
                      .RemainingDate = RemainingText(*master),
                      .Badge = bonuses.HasActiveBadge(*master) ? "!" : ""});
    }
    Cells = std::move(list);
  }
  Task<> OpenLoginBonusWindow(std::size_t row) {
    if (row >= Cells->size()) co_return;
    co_await ::OpenLoginBonusWindow(navigator, *db.LoginBonuses[Cells->at(row).LoginBonusId], false);
  }

  Property<std::vector<LoginBonusListCell>> Cells;
  FIELDS_OF(ModalController, Cells)
  ACTIONS_OF(ModalController, OpenLoginBonusWindow)

 private:
  std::string RemainingText(const LoginBonusMaster& bonus) const {
    if (!bonus.EndDate) return "";
    return "あと" + GetFormattedTimeUntilTarget(time.Now(), *bonus.EndDate, {.MinUnitType = TimeUnits::Hour});
  }
};

}  // namespace

void RegisterLoginBonusList(Scope& root) {
  AddWindow<LoginBonusListWindowController, LoginBonusListArgs>(root, "game_ui/login_bonus/LoginBonusListWindow.qml");
}
