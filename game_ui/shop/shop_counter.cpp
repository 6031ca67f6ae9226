/*
 * Takes a product from the first press to the sight of what was bought. Buy checks it, asks the
 * player in a window, checks again and hands the purchase to Sell, which runs it, refreshes the
 * page and shows the result. The window answers yes or no and spends nothing. What differs between
 * pages comes in as PurchaseSteps: Refresh runs when the offer may have changed, and Present
 * replaces the usual reward window.
 */
#include "game_ui/shop/shop_counter.h"

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/connection/function_blocker.h"
#include "api/endpoints/goods.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/flows/closed_features.h"
#include "game_ui/flows/purchase_windows.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/currency_card.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/page/ticker.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/products.h"
#include "game_ui/shop/shop.h"
#include "game_ui/shop/shop_parts.h"
#include "game_ui/shop/shop_rules.h"
#include "ui_framework/views.h"

// ---- From the first look to what was bought

Task<bool> ShopCounter::Buy(i64 id, PurchaseSteps steps) {
  auto product = db.ShopProductsMaster[id];
  if (IsRefused(*product, steps)) co_return false;
  // A product that hasn't been viewed yet is reported before the window opens, so a look counts
  // even if the player declines. The page is refreshed for it once the window has closed, whatever
  // the answer.
  bool wasNew = steps.MarkViewed && db.ViewedShopProducts.Naming(product).empty();
  if (wasNew) api.Note(PostApiShopViewed, id).Forget();
  bool isWanted = co_await Open(navigator, ShopProductPurchaseWindowArgs{id});
  if (wasNew) steps.Refresh();
  if (!isWanted) co_return false;
  if (IsRefused(*product, steps)) co_return false;  // the player has taken their time
  // A pass is told of through TellOf instead of the reward window. This replaces a Present that
  // the caller may have given.
  if (IsPass(*product)) {
    steps.Present = [this, product](auto things) {
      purchases.TellOf({product, std::move(things)});
      return Task<>();
    };
  }
  // Whoever leaves meanwhile is told on the next page.
  co_return co_await OnItsOwn(Sell([this, id] { return purchases.PurchaseShop(id); }, std::move(steps)));
}

Task<bool> ShopCounter::Sell(std::function<Task<PurchaseResult>()> purchase, PurchaseSteps steps) {
  auto quiet = notifications.Pause();  // until the player has seen what came of it
  auto bought = co_await purchase();
  if (!bought) {
    // A cancel changes nothing on offer, so the page stays as it is. After another failure it may
    // show something out of date, and is refreshed before the player is told why.
    if (bought.error() != PurchaseFailedReason::UserCanceled) steps.Refresh();
    co_await OpenPurchaseFailedWindow(navigator, bought.error());
    co_return false;
  }
  // Called before the presentation, so the page doesn't wait for the player to finish looking.
  steps.Refresh();
  co_await (steps.Present ? steps.Present(*bought) : ShowPurchase(*bought));
  co_return true;
}

Task<> ShopCounter::ShowPurchase(list<one<ReceivedThing>> things) {
  return rewards.Show({.Title = "購入完了",
                       .Message = "以下のアイテムを獲得しました",
                       .ReceivedThings = std::move(things),
                       .From = JumpTypes::Shop});
}

// A product without EndDate doesn't run out; one that ends at this very moment is over. One that
// has ended and is sold out gets the first message. The start isn't checked here, so a caller who
// may come too early has to do it. A refusal refreshes the page, since it still offered the
// product.
bool ShopCounter::IsRefused(const ShopProductMaster& product, const PurchaseSteps& steps) {
  if (product.EndDate && *product.EndDate <= time.Now()) {
    toast.ThrowWarning("販売期間が終了しています");
  } else if (IsSoldOut(db, time, product)) {
    toast.ThrowWarning("この商品はすでに購入済みです");
  } else {
    return false;
  }
  steps.Refresh();
  return true;
}

// ---- The question before it

namespace {

struct ShopProductPurchaseModel {
  std::string Name, Description, Picture, PriceText, CurrencyPicture, LimitText;
  std::vector<ShopThing> Contents;
  std::vector<CurrencyCard> Currency;  // what the player has of it; none where money or nothing is asked for
  // Stays true for money and for free products, as AddCurrency is skipped there.
  bool IsEnough = true;
  std::string Note;
  FIELDS(Name, Description, Picture, PriceText, CurrencyPicture, LimitText, Contents, Currency, IsEnough, Note)
};

class ShopProductPurchaseWindowController : public ModalController<bool> {
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  ICurrencyService& currencies = Given();
  IFunctionBlocker& functionBlocker = Given();
  IGameNavigator& navigator = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  IToastComponent& toast = Given();

 public:
  // False for an id without a product. Return reads product unchecked, so it has to come after
  // that test. The time is shown once before the clock follows, so it doesn't depend on the first
  // tick.
  bool Show(const ShopProductPurchaseWindowArgs& args) {
    product = db.ShopProductsMaster[args.ShopProductMasterId];
    if (!product) return false;
    Frame = QuestionFrame("購入確認", "購入");
    Return();
    ShowTimeLeft();
    clock.Follow(Showing(), [this] { ShowTimeLeft(); });
    return true;
  }
  // Builds the model from the master and what the player has now, and sets it in one piece at the
  // end. An amount of 0 shows price.Text() in place of a number.
  void Return() {
    auto price = PriceOf(*product);
    ShopProductPurchaseModel model{.Name = std::string(product->Name),
                                   .Description = std::string(product->Description),
                                   .Picture = ThumbnailOf(*product),
                                   .PriceText = price.Amount ? ToUiString(price.Amount, true) : price.Text(),
                                   .CurrencyPicture = price.Picture(),
                                   .LimitText = AllowanceOf(db, time, *product).Text(),
                                   .Contents = ContentsOf(db, icons, *product),
                                   .Note = OwnedMemoryNote(db, *product)};
    if (price.Currency != CurrencyTypes::Unknown) AddCurrency(price, model);
    // Puts the note on a line of its own: alone it begins with the sign, after the note on an
    // owned memory with a line break.
    if (HasPaidGems(*product)) model.Note += (model.Note.empty() ? "※" : "\n※") + GameConst::PaidGemExpirationText;
    Model = std::move(model);
  }

  // Buttons other than Ok answer no. A lack of currency gives a warning and leaves the window
  // open. Yes is just an answer; Buy does the rest.
  Task<> Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) co_return Close(false);
    constexpr auto Scope = IFunctionBlocker::FeatureMaintenanceScopes::Shop;
    if (!co_await IsStillOpen(navigator, functionBlocker, Scope, [this] { Close(false); })) co_return;
    if (!Model->IsEnough) co_return toast.ThrowWarning("アイテムが不足しています");
    Close(true);
  }
  Task<> OpenDetailWindow(std::size_t icon) {
    if (icon < Model->Contents.size()) {
      co_await details.OpenDetailWindow(Model->Contents[icon].Icon, {.JumpFrom = JumpTypes::Shop});
    }
  }

  Property<ShopProductPurchaseModel> Model;
  Property<std::string> RemainingTimeText;
  FIELDS_OF(ModalController, Model, RemainingTimeText)
  ACTIONS_OF(ModalController, OpenDetailWindow)

 private:
  /// Gems must be paid ones.
  void AddCurrency(const ProductPrice& price, ShopProductPurchaseModel& model) const {
    bool isGem = price.Currency == CurrencyTypes::Gem;
    CurrencyCalculateArgs::Item cost{.Type = price.Currency, .RequiredQuantity = price.Amount};
    if (isGem) cost.GemType = GemTypes::Paid;
    auto payment = currencies.Calculate({{cost}});
    model.IsEnough = payment.Enough;
    // Without a line in the answer the card is left out, but IsEnough already holds what was
    // calculated.
    if (payment.Items.empty()) return;
    auto& line = payment.Items.front();
    model.Currency = {CardOf({isGem ? "有償" : "", price.Picture(), line.BeforeQuantity, line.AfterQuantity})};
  }
  bool HasPaidGems(const ShopProductMaster& product) const {
    auto package = product.ShopProductPackageMasterId;
    auto& things = db.ShopProductThingsMaster.GetByShopProductPackageMasterId;
    return package && things[*package].First([](auto& thing) { return thing.ThingType == ThingTypes::PaidGem; });
  }
  void ShowTimeLeft() { RemainingTimeText = product->EndDate ? RemainingText(time.Now(), *product->EndDate) : ""; }

  one<ShopProductMaster> product;
  Ticker clock;
};

}  // namespace

void RegisterShopCounter(Scope& root) {
  AddWindow<ShopProductPurchaseWindowController, ShopProductPurchaseWindowArgs>(
      root, "game_ui/shop/ShopProductPurchaseWindow.qml", {.ShopProductMasterId = 302});
}
