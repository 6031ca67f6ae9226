/*
 * Lists the exchanges as tabs and the offers of the picked one as cards, and lets the player
 * exchange things or have the shelves refilled for gems. Daily exchanges share one tab, which
 * opens a second row of tabs. Whatever is picked ends in ShowExchange, which builds the whole
 * model anew from the store; it therefore also runs after an exchange, after a refill and on a new
 * day. It notes the place in the page's arguments as well, from which Show starts when the player
 * returns.
 */
#include "game_ui/exchange/exchange.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/records/item.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "game_ui/currency/currency.h"
#include "game_ui/exchange/exchange_parts.h"
#include "game_ui/exchange/exchange_rules.h"
#include "game_ui/flows/closed_features.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/failure.h"
#include "game_ui/page/new_day.h"
#include "game_ui/page/page.h"
#include "game_ui/services/event_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/period.h"
#include "game_ui/services/price.h"
#include "game_ui/shop/shop.h"

namespace {

// Only for the question put to the player: the request itself names the exchange and no price.
constexpr i64 GemsForReset = 100;

struct ExchangeTab {
  i64 Id{};  // none for all that are there every day
  std::string Text, Icon;
  FIELDS(Text, Icon)
};

/// What is collected for the exchange that is shown, and how much the player has.
struct TradeItem {
  i64 ItemMasterId{};
  std::string Picture, StockText;
  FIELDS(Picture, StockText)
};

// ExchangeMasterId is left out of FIELDS, as it serves the controller, which needs it to show the
// same exchange again.
struct ExchangeViewModel {
  i64 ExchangeMasterId{};
  std::string RemainingDateText;
  std::vector<TradeItem> TradeItems;
  std::vector<ExchangeCard> Cards;
  // The first says that the exchange can be refilled at all, the second that at least one card has
  // something to refill.
  bool AllowManualReset = false, CanExecuteManualReset = false;
  FIELDS(RemainingDateText, TradeItems, Cards, AllowManualReset, CanExecuteManualReset)
};

// A type without a sign of its own gets that of the shop, so every tab has an icon.
const char* SignOf(ExchangeTypes type) {
  using enum ExchangeTypes;
  switch (type) {
    case Gacha: return "sparkle";
    case Event: return "star";
    case Pvp: return "sword";
    case Circle: return "users";
    case Tactical: return "medal";
    case Subscription: return "ticket";
    default: return "shop";
  }
}

class ExchangeController : public PageController {
 public:
  void Show(ExchangeArgs& args) {
    // Held by pointer and written to by ShowExchange, so the arguments have to live as long as the
    // page does.
    kept = &args;
    // Without an active event exchange the page falls back to the ordinary ones, title included.
    isEventExclusive = args.IsEventExclusive && events.HasActiveEventExchange();
    using enum HeaderFlags;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = isEventExclusive ? "イベント交換所" : "交換所",
                                .AtPresent = FooterButtonFlags::Shop,
                                .EnabelButtonAtPresent = true,
                                .MoveToShopFrom = ShopPageTypes::Exchange,
                                .GameGuideType = GameGuideTypes::Exchange}});
    // Read before Pick, because ShowExchange overwrites FirstExchangeMasterId with whatever it
    // shows first.
    auto wanted = args.FirstExchangeMasterId;
    Pick(ListTabs(args));
    // A daily exchange has no tab in the first row, so ListTabs can't point to it and it is looked
    // up in the second. An id that isn't there gives the size of the list, which PickRegular
    // ignores: among three daily ones the second gives 1, a foreign id gives 3.
    if (wanted)
      PickRegular(std::size_t(std::ranges::find(*RegularTabs, *wanted, &ExchangeTab::Id) - RegularTabs->begin()));
    // Counts and remaining times change with the day, so the exchange on view is built again.
    newDay.Follow(Showing(), [this] { ShowExchange(Model->ExchangeMasterId); });
  }

  // The shared tab, known by its Id of 0, fills the second row and goes on to its first exchange.
  // Each other tab empties that row and is shown directly.
  void Pick(std::size_t tab) {
    Current = static_cast<int>(tab);
    bool isRegular = tab < Tabs->size() && !Tabs->at(tab).Id;
    RegularTabs = isRegular ? regular : std::vector<ExchangeTab>();
    if (isRegular) return PickRegular(0);
    ShowExchange(tab < Tabs->size() ? Tabs->at(tab).Id : 0);
  }
  void PickRegular(std::size_t tab) {
    if (tab >= RegularTabs->size()) return;
    CurrentRegular = static_cast<int>(tab);
    ShowExchange(RegularTabs->at(tab).Id);
  }

  Task<> SelectCard(std::size_t card) {
    if (card >= Model->Cards.size() || Model->Cards[card].IsSoldOut) co_return;
    // Lives to the end of the method, so notifications stay paused through the window and the
    // rewards that follow.
    auto quiet = notifications.Pause();
    auto result = co_await Open(navigator, ExchangeConfirmationWindowArgs{Model->Cards[card].Id});
    if (result.LeadsToShop) co_return co_await MoveTo(navigator, ShopArgs{});
    // Also after turning back, since time has passed and an offer may have closed or become too
    // dear.
    ShowExchange(Model->ExchangeMasterId);
    if (result.ReceivedThings.empty()) co_return;
    co_await rewards.NavigateReward({{.ReceivedThings = result.ReceivedThings, .From = JumpTypes::Exchange}});
  }

  Task<> OpenThing(std::size_t card) {
    if (card < Model->Cards.size())
      co_await details.OpenDetailWindow(Model->Cards[card].Icon, {.JumpFrom = JumpTypes::Exchange});
  }
  Task<> OpenTradeItem(std::size_t item) {
    if (item >= Model->TradeItems.size()) co_return;
    IconArgs icon{.MainArgs = IconItemArgs{.MasterId = Model->TradeItems[item].ItemMasterId}};
    co_await details.OpenDetailWindow(std::move(icon), {.JumpFrom = JumpTypes::Exchange});
  }

  /// Fills the shelves up again, for gems.
  Task<> ResetExchange() {
    constexpr auto Scope = IFunctionBlocker::FeatureMaintenanceScopes::Exchange;
    // Asked again at the press, as the exchange may have been closed while the page stood open.
    if (!co_await IsStillOpen(navigator, functionBlocker, Scope)) co_return;
    // Checked before the gems are brought up, so that nobody pays for shelves that are still full.
    if (!Model->CanExecuteManualReset) co_return toast.ThrowWarning("リセット対象の商品がありません");
    auto answer = co_await OpenCurrencyConsumptionWindow(
        navigator,
        {.HeadText = "ジェムを消費して商品を補充しますか？\n割引・期間限定は対象外となります",
         .OkButtonText = "OK",
         .Items = {{.Type = CurrencyTypes::Gem, .RequiredQuantity = GemsForReset, .GemType = GemTypes::Free},
                   {.Type = CurrencyTypes::Gem, .RequiredQuantity = GemsForReset, .GemType = GemTypes::Paid}}});
    if (answer == CurrencyConsumptionWindowReturnTypes::Shop) {
      co_return co_await MoveTo(navigator, ShopArgs{.CategoryType = ShopCategoryTypes::Gem});
    }
    // Anything but a clear consent ends here, before a request is sent.
    if (answer != CurrencyConsumptionWindowReturnTypes::UseCurrency) co_return;
    // Remembered across the request, so that the exchange that was refilled is the one shown
    // afterwards.
    auto exchange = Model->ExchangeMasterId;
    auto reset = co_await api(PostApiExchangeManualReset, opt<i64>(exchange));
    // Comes before the answer is judged, so that the cards match the store after a failure, too.
    ShowExchange(exchange);
    if (!HasFailed(toast, reset, "商品を更新できませんでした")) toast.ThrowMessage("商品を更新しました");
  }

  Property<std::vector<ExchangeTab>> Tabs, RegularTabs;
  Property<int> Current, CurrentRegular;
  Property<ExchangeViewModel> Model;
  FIELDS(Tabs, RegularTabs, Current, CurrentRegular, Model)
  ACTIONS(Pick, PickRegular, SelectCard, OpenThing, OpenTradeItem, ResetExchange)

 private:
  /// Those that are there every day share the first tab. Returns the one to begin with.
  std::size_t ListTabs(const ExchangeArgs& args) {
    using enum ExchangeTypes;
    // Emptied first, as a second call would otherwise list the daily ones twice.
    regular.clear();
    std::vector<ExchangeTab> tabs;
    opt<std::size_t> first;
    for (auto exchange : db.ExchangesMaster) {
      if (exchange->Type == Daily) regular.push_back({exchange->Id, exchange->Name, ""});
    }
    // Comes before all others, so it has place 0, which is also where the page begins when nothing
    // else is wanted.
    if (!regular.empty() && !isEventExclusive) tabs.push_back({0, "定期交換", "shop"});
    for (auto exchange : db.ExchangesMaster) {
      // Event exchanges and the others never stand side by side. On the ordinary page an event
      // exchange gives true against false and is skipped, while a gacha exchange gives false
      // against false and stays.
      if (exchange->Type == Daily || (exchange->Type == Event) != isEventExclusive) continue;
      if (!IsOpen(*exchange, time.Now(), Bounds::None)) continue;
      // A wanted type counts before a wanted id.
      bool isWanted = args.FirstExchangeType       ? exchange->Type == *args.FirstExchangeType
                      : args.FirstExchangeMasterId ? exchange->Id == *args.FirstExchangeMasterId
                                                   : false;
      // The size before the push is the place the tab is about to get: 1 for the first one after
      // the shared tab. Of several that match, the first stays.
      if (isWanted && !first) first = tabs.size();
      tabs.push_back({exchange->Id, exchange->Name, SignOf(exchange->Type)});
    }
    Tabs = std::move(tabs);
    return first.value_or(0);
  }

  void ShowExchange(i64 id) {
    // ListTabs would prefer the type to the id, so it is cleared; otherwise a return would lead to
    // the first choice again instead of the last.
    kept->FirstExchangeType = {};
    kept->FirstExchangeMasterId = id;
    auto exchange = db.ExchangesMaster[id];
    ExchangeViewModel model{.ExchangeMasterId = id,
                            .RemainingDateText = PeriodText(*exchange),
                            .TradeItems = TradeItemsOf(id),
                            .Cards = cards.Of(id),
                            .AllowManualReset = exchange->CanManualReset};
    // Set after the rest, because it looks through the finished cards.
    model.CanExecuteManualReset =
        exchange->CanManualReset && std::ranges::any_of(model.Cards, &ExchangeCard::CanBeRefilled);
    Model = std::move(model);
  }
  // An event exchange counts down to its end, all others to their next refill. The subscription's
  // exchange tells of the pass instead, as long as the player has none that is running.
  std::string PeriodText(const ExchangeMaster& exchange) const {
    if (isEventExclusive) return TimeLeftText(time.Now(), exchange.EndDate);
    bool hasPass = bool(db.Subscriptions.First([](auto& pass) { return !pass.IsClosed; }));
    if (exchange.Type == ExchangeTypes::Subscription && !hasPass) return "放課後パスポートの期間中に交換できます";
    return ResetText(exchange.ResetTiming);
  }
  std::string ResetText(ExchangeAutoResetTimings timing) const {
    using enum ExchangeAutoResetTimings;
    if (timing == None) return "";
    // Whatever is neither daily nor weekly is taken as monthly, so a new timing needs a branch of
    // its own here.
    auto next = timing == Daily    ? time.NextDailyResetTime()
                : timing == Weekly ? time.NextWeeklyResetTime()
                                   : time.NextMonthlyResetTime();
    return GetFormattedTimeUntilTarget(time.Now(), next, {.AboveMinUnitPrefixText = "商品更新まで：残り"});
  }
  std::vector<TradeItem> TradeItemsOf(i64 exchange) const {
    std::vector<TradeItem> items;
    for (auto& offer : db.ExchangeThingsMaster.Naming(ref<ExchangeMaster>(exchange))) {
      // Offers for money or gems are passed over; the header has a place for both.
      if (!offer->RequiredItemMasterId) continue;
      i64 id = *offer->RequiredItemMasterId;
      // Each item is listed once, where it first turns up: offers that ask for items 7, 7 and 9
      // give 7 and 9.
      if (std::ranges::count(items, id, &TradeItem::ItemMasterId)) continue;
      items.push_back({id, LoadItemIconTexture(offer->RequiredItemMasterId->AssetId), ToUiString(StockOf(db, id))});
    }
    return items;
  }

  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IEventService& events = Given();
  IFunctionBlocker& functionBlocker = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IIconDetailNavigator& details = Given();
  IRewardService& rewards = Given();
  ExchangeCards cards;
  NewDay newDay;

  ExchangeArgs* kept{};  // where the player is, for their return
  bool isEventExclusive = false;
  std::vector<ExchangeTab> regular;
};

}  // namespace

void RegisterExchange(Scope& root) {
  AddPage<ExchangeController, ExchangeArgs>(root, "game_ui/exchange/Exchange.qml");
  RegisterExchangeConfirmation(root);
}
