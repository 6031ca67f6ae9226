/*
 * Shows how many gems the player has and when the paid ones run out. The first window adds up free
 * and paid gems and leads on to the second only if there are paid ones. The second groups the
 * purchases by the moment they expire and lists one card for each such moment. Both read the store
 * in Show, so the figures are those at the time of opening.
 */
#include <algorithm>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/game_zone.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "engine/templates.h"
#include "game_ui/currency/currency.h"
#include "game_ui/currency/currency_parts.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/services/price.h"
#include "ui_framework/views.h"

namespace {

struct GemDetailWindowArgs {
  static constexpr auto Window = "GameUi/GemDetailWindow";
};
struct PaidGemExpirationDateWindowArgs {
  static constexpr auto Window = "GameUi/PaidGemExpirationDateWindow";
};

const std::vector<std::string> Policies{
    GameConst::PaidGemExpirationText + "。尚、ゲーム内日付の更新は5:00です。",
    "有償ジェム、無償ジェムの両方を所持していた場合、「無償ジェム」から優先的に消費されます。",
    "有償ジェムは購入日の古いものから先に消費されます。",
    "有償ジェムの払い戻しはできません。",
};

struct GemDetailWindowViewModel {
  std::string TotalAmount, PaidAmount, FreeAmount;
  // Set when there are paid gems; decides whether the window with the dates can be opened.
  bool EnablePaidGemExpirationDate = false;
  std::vector<std::string> Policies;
  FIELDS(TotalAmount, PaidAmount, FreeAmount, EnablePaidGemExpirationDate, Policies)
};

class GemDetailWindowController : public ModalController<> {
 public:
  void Show() {
    auto free = FreeGemsOf(db), paid = PaidGemsOf(db);
    Frame = ClosingFrame("確認");
    Model = GemDetailWindowViewModel{.TotalAmount = ToUiString(free + paid, true),
                                     .PaidAmount = ToUiString(paid, true),
                                     .FreeAmount = ToUiString(free, true),
                                     .EnablePaidGemExpirationDate = paid > 0,
                                     .Policies = Policies};
  }
  Task<> OpenExpiredDateWindow() {
    // Without paid gems there would be no dates to list, so a warning takes the place of an empty
    // window.
    if (!Model->EnablePaidGemExpirationDate) co_return toast.ThrowWarning("有償ジェムを所持していません");
    co_await OpenPaidGemExpirationDateWindow(navigator);
  }

  Property<GemDetailWindowViewModel> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, OpenExpiredDateWindow)

 private:
  IMemoryDB& db = Given();
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
};

struct PaidGemExpirationDateCard {
  std::string ExpiredDateText, Amount;
  FIELDS(ExpiredDateText, Amount)
};

/// The last second of the game day that lies so many days after that of the purchase.
Instant ExpiryOf(Instant received) {
  // Counting from the next reset makes all purchases of one game day end at the same instant. With
  // a reset at 5:00 and a span of 10 days, something bought on 1 March at 12:00 meets its reset on
  // 2 March at 5:00 and can be used until 12 March, 4:59:59.
  return IAdjustedTime::GetNextDailyResetTime(received) + std::chrono::days(GameConst::PaidGemExpireDays) -
         std::chrono::seconds(1);
}

// Seconds are dropped, not rounded: an expiry at 4:59:59 reads 04:59.
std::string TextOf(Instant expiry) {
  auto date = GameDate::From(expiry);
  return fmt::format("{:04}/{:02}/{:02} {:02}:{:02}まで", date.Year, date.Month, date.Day, date.Hour, date.Minute);
}

class PaidGemExpirationDateWindowController : public ModalController<> {
 public:
  void Show() {
    // The map is ordered by its key, so the cards come out with the earliest expiry first. A new
    // key starts at 0, which lets the sum begin without a check.
    std::map<Instant, i64> amounts;  // what was bought on one game day expires together
    // Purchases of 100 and 50 on the same game day become one card of 150.
    for (const auto& bought : db.PaidGems) amounts[ExpiryOf(bought->ReceivedDate)] += bought->Gem;
    std::vector<PaidGemExpirationDateCard> cards;
    for (auto& [expiry, amount] : amounts) cards.push_back({TextOf(expiry), ToUiString(amount, true)});
    Frame = ClosingFrame("有償ジェム利用期限詳細");
    Cards = std::move(cards);
  }

  Property<std::vector<PaidGemExpirationDateCard>> Cards;
  FIELDS_OF(ModalController, Cards)

 private:
  IMemoryDB& db = Given();
};

}  // namespace

void RegisterGemDetails(Scope& root) {
  AddWindow<GemDetailWindowController, GemDetailWindowArgs>(root, "game_ui/currency/GemDetailWindow.qml");
  AddWindow<PaidGemExpirationDateWindowController, PaidGemExpirationDateWindowArgs>(
      root, "game_ui/currency/PaidGemExpirationDateWindow.qml");
}

Task<> OpenGemDetailWindow(IGameNavigator& navigator) { return Open(navigator, GemDetailWindowArgs{}); }
Task<> OpenPaidGemExpirationDateWindow(IGameNavigator& navigator) {
  return Open(navigator, PaidGemExpirationDateWindowArgs{});
}
