#include <algorithm>

#include <fmt/core.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/connection/game_zone.h"
#include "api/endpoints/home.h"
#include "api/records/item.h"
#include "api/records/login_bonus.h"
#include "api/store/memory_db.h"
#include "game_ui/currency/currency.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/login_bonus/login_bonus.h"
#include "game_ui/login_bonus/login_bonus_cells.h"
#include "game_ui/login_bonus/login_bonus_parts.h"
#include "game_ui/services/login_bonus_service.h"
#include "game_ui/shop/shop.h"
#include "ui_framework/views.h"

namespace {

struct MonthlyLoginBonusViewModel {
  std::string Title, RemainingDate;
  bool EnableStampAnimation = false;  // the day has just been received: there is nothing to choose
  std::vector<LoginBonusRewardCell> MonthlyLoginBonuses, TotalBonuses;
  i32 TotalLoginCount{};
  int Today = -1;  // the place of the day that is stamped
  FIELDS(Title, RemainingDate, EnableStampAnimation, MonthlyLoginBonuses, TotalBonuses, TotalLoginCount, Today)
};

/// Days that were missed, and how many of them may still be collected.
struct HistoricalRewardCountViewModel {
  i32 AvailableCount{};
  bool IsIncrementReceiveCountEnabled = false;
  FIELDS(AvailableCount, IsIncrementReceiveCountEnabled)
};

class MonthlyLoginBonusController : public Controller<> {
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IGameNavigator& navigator = Given();
  IIconDetailNavigator& details = Given();
  ILoginBonusService& bonuses = Given();
  IRewardService& rewards = Given();
  IToastComponent& toast = Given();
  LoginBonusCells cells;

 public:
  bool Show(const LoginBonusArgs& args) {
    id = args.LoginBonusId;
    if (!db.LoginBonuses[id]) return false;
    Refresh(args.EnableStampAnimation);
    Selected = -1;
    return true;
  }
  void Return() {
    if (!Model->EnableStampAnimation) Refresh(false);
  }

  void Select(std::size_t day) {
    if (Model->EnableStampAnimation || day >= Model->MonthlyLoginBonuses.size()) return;
    if (!Model->MonthlyLoginBonuses[day].IsReceived) Selected = static_cast<int>(day);
  }
  Task<> OpenDetailWindow(std::size_t day) {
    if (day < Model->MonthlyLoginBonuses.size()) co_await OpenDetail(Model->MonthlyLoginBonuses[day]);
  }
  Task<> OpenTotalDetailWindow(std::size_t row) {
    if (row < Model->TotalBonuses.size()) co_await OpenDetail(Model->TotalBonuses[row]);
  }

  /// Another missed day, for gems.
  Task<> AddHistoricalRewardAvailableCount() {
    auto claimable = Claimable();
    if (!claimable) co_return toast.ThrowWarning("受取可能な報酬がない為、受取回数を増やせません");
    auto next = NextPrice();
    if (!next) co_return toast.ThrowWarning("今月の過去報酬の受取回数が上限に達しています");
    if (HistoricalRewardCount->AvailableCount >= claimable) {
      co_return toast.ThrowWarning("受取可能なログインボーナス数を超えるため、追加できません");
    }
    auto answer = co_await Open(navigator, CurrencyConsumptionWindowArgs{
                                               .HeadText = RiseText(HistoricalRewardCount->AvailableCount),
                                               .OkButtonText = "OK",
                                               .Items = {{CurrencyTypes::Gem, next->GemQuantity, {}, GemTypes::Free},
                                                         {CurrencyTypes::Gem, next->GemQuantity, {}, GemTypes::Paid}}});
    if (answer == CurrencyConsumptionWindowReturnTypes::Shop) {
      co_return co_await MoveTo(navigator, ShopArgs{ShopCategoryTypes::Gem});
    }
    if (answer != CurrencyConsumptionWindowReturnTypes::UseCurrency) co_return;
    auto raised = co_await api(PostApiLoginBonusesReceiveCountUp, Bonus()->LoginBonusMasterId);
    (void)HasFailed(toast, raised);
    CountHistoricalRewards();
  }

  Task<> ReceiveHistoricalReward() {
    if (Selected.Value() < 0) co_return toast.ThrowWarning("報酬を選択してください");
    auto day = Model->MonthlyLoginBonuses.at(std::size_t(Selected.Value()));
    if (!day.CanReceiveReward) co_return toast.ThrowWarning("選択中の報酬は受け取ることができません");
    auto left = HistoricalRewardCount->AvailableCount;
    if (left <= 0) co_return toast.ThrowWarning("過去報酬の受取回数がない為、受け取ることができません");
    auto question = fmt::format(
        "<size=36>マンスリーログインボーナスの\n過去受け取りを行いますか？\n\n今月の残り "
        "<color={}><size=44>{}</color></size> 回",
        UiColor::Azure, left);
    if (!co_await Ask(navigator, question, {.Ok = "決定"})) co_return;

    auto received = co_await api(PostApiLoginBonusesReceive, Bonus()->LoginBonusMasterId, day.DayCount);
    Refresh(false);
    Selected = -1;
    if (HasFailed(toast, received)) co_return;
    list<one<ReceivedThing>> things;
    for (auto& result : *received) std::ranges::copy(result->ReceivedThings, std::back_inserter(things));
    if (!things.empty()) co_await rewards.Show({.ReceivedThings = things});
  }
  void Leave() { Close(); }

  Property<MonthlyLoginBonusViewModel> Model;
  Property<HistoricalRewardCountViewModel> HistoricalRewardCount;
  Property<int> Selected;  // a day, or -1
  FIELDS(Model, HistoricalRewardCount, Selected)
  ACTIONS(Select, OpenDetailWindow, OpenTotalDetailWindow, AddHistoricalRewardAvailableCount, ReceiveHistoricalReward,
          Leave)

 private:
  one<LoginBonus> Bonus() const { return db.LoginBonuses[id]; }

  void Refresh(bool withStamp) {
    auto bonus = Bonus();
    auto month = bonus->LoginBonusMasterId;
    MonthlyLoginBonusViewModel model{.Title = std::string(month->Name),
                                     .RemainingDate = cells.RemainingText(month->EndDate),
                                     .EnableStampAnimation = withStamp,
                                     .MonthlyLoginBonuses = DaysOf(*bonus, withStamp),
                                     .TotalBonuses = cells.OfAllLogins(*bonus, withStamp),
                                     .TotalLoginCount = bonus->LoginCount};
    if (withStamp && bonus->Day) {
      auto today = std::ranges::find(model.MonthlyLoginBonuses, *bonus->Day, &LoginBonusRewardCell::DayCount);
      if (today != model.MonthlyLoginBonuses.end()) {
        model.Today = static_cast<int>(today - model.MonthlyLoginBonuses.begin());
      }
    }
    Model = std::move(model);
    CountHistoricalRewards();
  }

  /// Days up to today are stamped, except those that were missed.
  std::vector<LoginBonusRewardCell> DaysOf(const LoginBonus& bonus, bool withStamp) const {
    std::vector<LoginBonusRewardCell> days;
    auto month = GameDate::From(time.StartOfDay()).Month;
    for (auto& row : db.LoginBonusDetailsMaster.GetByLoginBonusMasterId[bonus.LoginBonusMasterId]) {
      if (row->Month && *row->Month != month) continue;  // one table can hold several months
      LoginBonusRewardCell day{.Id = row->Id,
                               .DayCount = row->Day ? *row->Day : 0,
                               .Icons = cells.IconsOf(row->LoginBonusThingPackageMasterId)};
      bool wasMissed = row->Day && std::ranges::count(bonus.CollectableDays, *row->Day) > 0;
      bool hasCome = row->Day && bonus.Day && *bonus.Day >= *row->Day;
      day.CanReceiveReward = wasMissed && !withStamp;
      Stamp(day, hasCome && !wasMissed, withStamp && bonus.Day == row->Day);
      days.push_back(std::move(day));
    }
    std::ranges::stable_sort(days, {}, &LoginBonusRewardCell::DayCount);
    return days;
  }

  i32 Claimable() const {
    return static_cast<i32>(
        std::ranges::count(Model->MonthlyLoginBonuses, true, &LoginBonusRewardCell::CanReceiveReward));
  }
  /// What the next visit costs. There is no price when no more can be bought this month.
  one<LoginBonusAdditionalCollectionMaster> NextPrice() const {
    auto bought = db.LoginBonusCollections.Naming(Bonus()->LoginBonusMasterId).First()->AdditionalCount;
    return db.LoginBonusAdditionalCollectionsMaster.First([&](auto& row) { return row.AdditionalCount == bought + 1; });
  }
  void CountHistoricalRewards() {
    auto available = bonuses.RemainingCollections(*Bonus()->LoginBonusMasterId);
    HistoricalRewardCount = HistoricalRewardCountViewModel{available, Claimable() > available && NextPrice()};
  }
  static std::string RiseText(i32 count) {
    return fmt::format(
        "ジェムを消費して過去報酬の受取回数を1増やします\n<color={}>受取可能回数</color>\n{}    <size=24><sprite "
        "name=\"{}\" color={}></size>   <color={}>{}</color>",
        UiColor::AuroMetalSaurus, count, TextSpriteName::RightArrow, UiColor::WildBlueYonder, UiColor::TropicalOrange,
        count + 1);
  }
  Task<> OpenDetail(const LoginBonusRewardCell& cell) {
    if (!Model->EnableStampAnimation && !cell.Icons.empty()) co_await details.OpenDetailWindow(cell.Icons.front());
  }

  i64 id{};
};

}  // namespace

void RegisterMonthlyLoginBonus(Scope& root) {
  AddWindow<MonthlyLoginBonusController, MonthlyLoginBonusArgs>(root,
                                                                "game_ui/login_bonus/MonthlyLoginBonusWindow.qml");
}
