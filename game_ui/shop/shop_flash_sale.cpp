/*
 * Shows the flash offers in a window, one page for each, and sells them. An offer is either a
 * single sale or a relay, whose steps are bought one after the other. FetchOffers gets the list,
 * Turn finds a page in it, and ShowPage builds the model for that page. After a purchase Renew
 * goes the same way again, or closes the window when nothing is left. A countdown runs beside this
 * and redraws a page whose time is up.
 */
#include "game_ui/shop/shop_flash_sale.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/connection/function_blocker.h"
#include "api/endpoints/goods.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "app/application_configuration.h"
#include "assets/textures.h"
#include "base/circular_data.h"
#include "base/text_format.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/help/legal_info.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/failure.h"
#include "game_ui/services/maintenance_gate.h"
#include "game_ui/shop/shop_counter.h"
#include "game_ui/shop/shop_parts.h"
#include "ui_framework/views.h"

namespace {

// Serves both as the toast after a late press and as the text in place of the remaining time.
constexpr auto SaleIsOver = "販売期間が終了しています";

/// One of several purchases that follow each other.
struct ShopFlashSaleCell {
  i32 Step{};
  std::vector<IconArgs> Icons;
  std::string PriceText, ButtonText;
  bool IsCurrentStep = false, IsFree = false, IsPurchased = false, IsLocked = false, IsCovered = false;
  FIELDS(Step, Icons, PriceText, ButtonText, IsCurrentStep, IsFree, IsPurchased, IsLocked, IsCovered)
};

// IsSale and IsRelay tell which fields are filled: one price with Icons, or Steps with the two
// characters. IsExpired is fixed when the model is built, so the end of an offer calls for a new
// model.
struct ShopFlashSaleModel {
  bool IsSale = false, IsRelay = false;
  std::string Title, Catchphrase, SubCatchphrase, PriceText, PriceIcon;
  std::vector<IconArgs> Icons;
  std::vector<ShopFlashSaleCell> Steps;
  std::string FirstCharacter, SecondCharacter;
  bool IsExpired = false;
  FIELDS(IsSale, IsRelay, Title, Catchphrase, SubCatchphrase, PriceText, PriceIcon, Icons, Steps, FirstCharacter,
         SecondCharacter, IsExpired)
};

std::string FigureOf(const text& character) {
  return character.empty() ? "" : AcquireCharacterStandSpineKey(character);
}

class ShopFlashSaleWindowController : public Controller<> {
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IApplicationConfiguration& configuration = Given();
  IFunctionBlocker& functionBlocker = Given();
  IGameNavigator& navigator = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  IPurchaseService& purchases = Given();
  IRewardService& rewards = Given();
  IToastComponent& toast = Given();
  ShopCounter counter;

 public:
  // args is a reference, so what is needed from it is copied before the first wait. Turn has to
  // follow FetchOffers, because it draws a page and needs at least one offer.
  Task<bool> Show(const ShopFlashSaleWindowArgs& args) {
    returnQuantity = args.ReturnQuantity;
    PaidGemNote = "※" + GameConst::PaidGemExpirationText;
    ShowsLawNotice = configuration.GamePlatform != GamePlatforms::Vantor;
    auto first = args.FlashMasterId;
    if (!co_await FetchOffers()) co_return false;
    Turn(first);
    clock.Run([this] { return CountDown(); }).Forget();
    co_return true;
  }

  /// Around in a circle.
  void SwitchToFlashSaleView(bool isNext) {
    // With three offers, next leads from page 2 to 0, and back from 0 to 2.
    if (!offers.empty()) ShowPage(int(Around(std::size_t(*CurrentViewIndex), isNext ? 1 : -1, offers.size())));
  }

  // The offer is taken after the maintenance check and held by the purchase itself, so turning the
  // page meanwhile doesn't change what is bought. The end is checked against the clock, as the
  // model may lag behind it until the next tick.
  Task<> SelectFlashSale() {
    if (!Model->IsSale || !co_await IsShopOpen()) co_return;
    auto offer = Offer();
    if (HasEnded(*offer)) co_return toast.ThrowWarning(SaleIsOver);
    co_await Buy([this, offer] {
      auto& sale = *offer->FlashSale;
      return purchases.PurchaseFlashSale(sale.PlatformProductMasterId, offer->FlashMasterId,
                                         std::string(sale.PlatformLogoAssetId));
    });
  }

  // The place is checked twice: against the model before the wait, and against the offer after it,
  // since another page may stand there by then. A step already bought is passed over in silence,
  // before the end of the sale or the order of the steps is spoken of.
  Task<> SelectFlashRelay(std::size_t place) {
    if (place >= Model->Steps.size() || !co_await IsShopOpen()) co_return;
    auto offer = Offer();
    if (place >= offer->RelaySale->RelaySaleSteps.size()) co_return;
    auto cell = Model->Steps[place];
    auto step = offer->RelaySale->RelaySaleSteps[place];
    if (cell.IsPurchased) co_return;
    if (HasEnded(*offer)) co_return toast.ThrowWarning(SaleIsOver);
    if (!cell.IsCurrentStep) co_return toast.ThrowWarning("一つ前の商品購入後に、購入が可能になります");
    if (!step->IsFree) {
      co_return co_await Buy([this, offer, step] {
        return purchases.PurchaseFlashRelay(step->PlatformProductMasterId, offer->FlashMasterId, step->Step,
                                            std::string(step->PlatformLogoAssetId));
      });
    }
    auto given = co_await purchases.TakeFlashStep(offer->FlashMasterId, step->Step);
    // A free step needs no platform purchase and doesn't go through Buy, so it shows and renews by
    // itself. A lost answer doesn't stop here as other failures do: Renew then fetches the offers
    // again and shows how far the relay has come.
    if (!IsLost(given) && HasFailed(toast, given)) co_return;
    if (given) co_await ShowBought(*given);
    co_await Renew();
  }

  Task<> OpenDetailWindow(std::size_t icon) {
    if (icon < Model->Icons.size()) co_await OpenDetails(Model->Icons[icon]);
  }
  Task<> OpenStepDetailWindow(std::size_t step, std::size_t icon) {
    if (step >= Model->Steps.size() || icon >= Model->Steps[step].Icons.size()) co_return;
    co_await OpenDetails(Model->Steps[step].Icons[icon]);
  }
  Task<> OpenLawNotice() { return OpenCommerceAndPaymentLawInfoWindow(navigator, IGameNavigator::DoNotCloseExisting); }
  void Leave() { Close(); }

  Property<ShopFlashSaleModel> Model;
  // The ids in the order of offers, so CurrentViewIndex fits both lists.
  Property<std::vector<i64>> Models;  // the pages
  Property<int> CurrentViewIndex;
  Property<std::string> RemainingTimeText, PaidGemNote;
  Property<bool> ShowsLawNotice;
  FIELDS(Model, Models, CurrentViewIndex, RemainingTimeText, PaidGemNote, ShowsLawNotice)
  ACTIONS(SwitchToFlashSaleView, SelectFlashSale, SelectFlashRelay, OpenDetailWindow, OpenStepDetailWindow,
          OpenLawNotice, Leave)

 private:
  // Null if the index fits no offer. Callers that read it unchecked need a list that isn't empty
  // and an index set by ShowPage.
  one<FlashInformation> Offer() const {
    auto place = static_cast<std::size_t>(CurrentViewIndex.Value());
    return place < offers.size() ? offers[place] : nullptr;
  }
  bool HasEnded(const FlashInformation& offer) const { return offer.CloseDateTime <= time.Now(); }
  Task<bool> IsShopOpen() {
    return ValidateMaintenance(navigator, functionBlocker, IFunctionBlocker::FeatureMaintenanceScopes::Shop);
  }

  /// False when there is nothing more to sell. The window closes then.
  Task<bool> FetchOffers() {
    // An empty answer leaves the old offers in place, so the page still has something to stand on
    // until the window closes. After a new list the caller turns to a page at once, since the old
    // index may point to another offer or past the end.
    auto told = co_await api(GetApiFlashes);
    if (told.Data.empty()) co_return false;
    offers = told.Data;
    std::vector<i64> pages;
    for (auto& offer : offers) pages.push_back(offer->FlashMasterId);
    Models = std::move(pages);
    co_return true;
  }
  /// To the page of an offer, or to the first one.
  void Turn(i64 flashMasterId) {
    // With offers 11, 12 and 13, an id of 12 gives page 1. An id that has gone from the list gives
    // page 0.
    auto offer = std::ranges::find(offers, flashMasterId, [](auto& row) { return row->FlashMasterId; });
    ShowPage(offer == offers.end() ? 0 : static_cast<int>(offer - offers.begin()));
  }
  void ShowPage(int page) {
    // Has to come first: Offer() and TextUntilEnd() read this index.
    CurrentViewIndex = page;
    Model = ModelOf(*Offer());
    RemainingTimeText = TextUntilEnd();
  }

  // ---- What stands on a page

  ShopFlashSaleModel ModelOf(const FlashInformation& offer) const {
    ShopFlashSaleModel model{.IsExpired = HasEnded(offer)};
    // A relay is known by its type and has to bring its RelaySale, which is read unchecked; a sale
    // is known by its data being there.
    if (offer.Type == FlashTypes::FlashRelay) {
      auto& relay = *offer.RelaySale;
      model.IsRelay = true;
      model.Title = std::string(relay.Title);
      model.FirstCharacter = FigureOf(relay.CharacterAssetId1);
      model.SecondCharacter = FigureOf(relay.CharacterAssetId2);
      for (auto& step : relay.RelaySaleSteps) {
        model.Steps.push_back(CellOf(*step, relay.BoughtRelaySaleStep, model.IsExpired));
      }
    } else if (offer.FlashSale) {
      auto& sale = *offer.FlashSale;
      model.IsSale = true;
      model.Title = std::string(sale.Title);
      model.Catchphrase = std::string(sale.Catchphrase);
      model.SubCatchphrase = std::string(sale.SubCatchphrase);
      model.PriceText = PriceOf(sale.PlatformProductMasterId);
      model.PriceIcon = LoadVantorPointIconTexture();
      model.Icons = IconsOf(sale.Things);
    }
    return model;
  }
  ShopFlashSaleCell CellOf(const RelaySaleStep& step, i32 bought, bool isExpired) const {
    // With bought at 2, steps 1 and 2 are purchased, step 3 is current and step 4 still has to
    // wait. Step 3 is the one left uncovered; IsLocked is true for 3 and 4, as it means not yet
    // bought while the sale runs. Once expired, no step is locked and all are covered. A free step
    // doesn't look up a price, so it needs no platform product.
    bool isCurrent = step.Step == bought + 1, isPurchased = step.Step <= bought;
    return {.Step = step.Step,
            .Icons = IconsOf(step.Things),
            .PriceText = step.IsFree ? "--" : PriceOf(step.PlatformProductMasterId),
            .ButtonText = step.IsFree ? "無料" : "購入",
            .IsCurrentStep = isCurrent,
            .IsFree = step.IsFree,
            .IsPurchased = isPurchased,
            .IsLocked = !isPurchased && !isExpired,
            .IsCovered = !isCurrent || isExpired};
  }
  std::string PriceOf(i64 product) const { return ToUiString(db.PlatformProductsMaster[product]->Price, true); }
  std::vector<IconArgs> IconsOf(const list<one<FlashSaleThing>>& things) const {
    std::vector<IconArgs> result;
    // Takes over MainArgs alone and leaves out the rest of what the icon service gives.
    for (auto& thing : things) result.push_back({.MainArgs = icons.From(*thing).Args.MainArgs});
    return result;
  }

  std::string TextUntilEnd() const {
    constexpr TimeFormat ThreeUnits{.MinUnitType = TimeUnits::Second, .MinUnitThreshold = 0, .UnitCount = 3};
    auto end = Offer()->CloseDateTime;
    if (end <= time.Now()) return SaleIsOver;
    return "残り時間：あと" + GetFormattedTimeUntilTarget(time.Now(), end, ThreeUnits);
  }
  Task<> CountDown() {
    // The first pass runs without a delay, and the token ends the loop when the window is gone. An
    // expired page is left alone. At the moment of the end the whole page is drawn again, not just
    // the time, so that the steps of a relay get covered.
    for (auto shown = Showing(); !shown.stop_requested(); co_await Delay(offers.empty() ? 0.1 : 1)) {
      if (offers.empty()) Close();  // as soon as it has opened
      if (offers.empty() || Model->IsExpired) continue;
      if (HasEnded(*Offer())) ShowPage(CurrentViewIndex.Value());
      else RemainingTimeText = TextUntilEnd();
    }
  }

  // ---- What was bought

  Task<> Buy(std::function<Task<PurchaseResult>()> purchase) {
    // Refresh just leaves a mark, and the offers are fetched after the presentation, so the page
    // doesn't change under it. A cancelled purchase leaves no mark and costs no request. The mark
    // may be captured by reference because Sell is awaited here, which keeps this frame alive.
    bool mayHaveChanged = false;
    PurchaseSteps steps{.Refresh = [&] { mayHaveChanged = true; },
                        .Present = [this](auto things) { return ShowBought(std::move(things)); }};
    co_await counter.Sell(std::move(purchase), std::move(steps));
    if (mayHaveChanged) co_await Renew();
  }
  Task<> ShowBought(list<one<ReceivedThing>> things) {
    // Unlike the counter's usual window, this one is opened with DoNotCloseExisting, so that the
    // sale stays open for the next step.
    return rewards.Show(
        {.Title = "購入完了", .Message = "以下のアイテムを獲得しました", .ReceivedThings = std::move(things)},
        IGameNavigator::DoNotCloseExisting);
  }
  Task<> Renew() {
    // Remembered by id, not by place, because the new list may be shorter or in another order.
    auto offer = Offer()->FlashMasterId;
    if (co_await FetchOffers()) Turn(offer);
    else Close();
  }
  Task<> OpenDetails(IconArgs icon) {
    return details.OpenDetailWindow(
        std::move(icon),
        {.ReturnQuantity = returnQuantity, .DisableItemLocation = true, .Flags = IGameNavigator::DoNotCloseExisting});
  }

  list<one<FlashInformation>> offers;
  int returnQuantity = 0;
  Latest clock;
};

}  // namespace

void RegisterShopFlashSale(Scope& root) {
  AddWindow<ShopFlashSaleWindowController, ShopFlashSaleWindowArgs>(root, "game_ui/shop/ShopFlashSaleWindow.qml");
}
