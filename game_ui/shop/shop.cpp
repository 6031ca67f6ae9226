/*
 * Runs the shop page with its five tabs. One controller takes the wishes of the player, of the
 * header and of whoever opened the page, and leads them to ShowPage, which fills the shelves, the
 * passes or the subscriptions, marks the tab and sets the header. Show has to run first, since
 * turning to a tab writes into the args it keeps. The component around it starts the guides and,
 * once the page stands, offers the product somebody came for.
 */
#include "api/records/shop.h"

#include "api/connection/adjusted_time.h"
#include "api/records/by_name.h"
#include "api/store/memory_db.h"
#include "app/local_settings.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/page/arrival.h"
#include "game_ui/page/new_day.h"
#include "game_ui/page/ticker.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/jump.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/period.h"
#include "game_ui/services/products.h"
#include "game_ui/shop/passes.h"
#include "game_ui/shop/shop.h"
#include "game_ui/shop/shop_parts.h"
#include "game_ui/shop/shop_top.h"
#include "game_ui/shop/subscriptions.h"
#include "game_ui/tutorial_guide/guide.h"
#include "platform/platform.h"

using Page = ShopCategoryTypes;

namespace {

struct ShopCategory {
  ShopCategoryTypes Type;
  std::vector<ShopProductCategories> Products;  // whose news are told on the tab
  std::string Text, Icon, Badge;
  FIELDS(Text, Icon, Badge)
};
// The place in this list is the number of the tab, both in SelectCategory and in Current.
// LimitedTime has to stay first: RefreshBadges writes the remaining time on front(), and
// NearestExpirationText reads its products. Where Products is empty, a badge can come from
// Shelves.BadgeOn alone.
const std::vector<ShopCategory> Categories{
    {Page::LimitedTime,
     {ShopProductCategories::Beginner, ShopProductCategories::Event, ShopProductCategories::Limitation},
     "期間限定",
     "timer"},
    {Page::General,
     {ShopProductCategories::Daily, ShopProductCategories::Weekly, ShopProductCategories::Monthly},
     "通常",
     "shop"},
    {Page::MissionPass, {}, "パス", "ticket"},
    {Page::Subscription, {}, "サブスク", "calendar"},
    {Page::Gem, {ShopProductCategories::Gem}, "ジェム", "gem"}};

class ShopController : public PageController {
  IAdjustedTime& time = Given();
  IBadgeService& badges = Given();
  IJumpHelper& jumps = Given();
  ILocalSettingsManager& settings = Given();
  IPlatform& platform = Given();
  ShopCounter counter;

 public:
  // ShowPage lends the header the addresses of ShopPageType and JumpModel, so a choice made up
  // there arrives here as a change of a property.
  ShopController() {
    ShopPageType.Changed().Subscribe(disposables, [this](auto page) { tasks.Start(SelectPageType(page)); });
    JumpModel.Changed().Subscribe(disposables, [this](auto& jump) { tasks.Start(MoveTo(jump)); });
    Shelves.Changed.Subscribe(disposables, [this] { RefreshBadges(); });
  }

  // The same args mean the same visit: the category is still known, and ShowPage refreshes the
  // shelves. Other args reset it to None, so that ShowPage takes its page for a new one and opens
  // the shelves from the start.
  void Show(ShopArgs& args) {
    // Not a copy: SelectCategoryType writes the chosen tab into these args, and a return reads it
    // from there.
    kept = &args;
    Shelves.KeepShelfIn(args.Shelf);
    wanted = std::exchange(args.ShopProductMasterId, std::nullopt);  // asked for once, not on every return
    Stand({.Music = music.GetHomeBgmArgs(), .Background = BuiltIn(BuiltInBackgroundTypes::Lobby)});
    if (args.CategoryType == Page::None) args.CategoryType = Page::LimitedTime;
    if (std::exchange(visit, ShownWith) != ShownWith) {
      category = {};  // a new one begins anew
      tasks.Start(OpenStore());
    }
    ShowPage(args.CategoryType);
    auto stored = settings.Load();
    stored->Shop.LastViewedAt = StoredDate{time.Now()};
    settings.Save(stored);
    clock.Follow(Showing(), [this] { Shelves.CountDown(); });
    newDay.Follow(Showing(), [this] { ShowPage(category); });  // what was sold out yesterday is there again
  }

  void SelectCategory(std::size_t tab) {
    if (tab < Categories.size()) SelectCategoryType(Categories[tab].Type);
  }

  /// A product that somebody came here for.
  Task<> OpenShopProductPurchaseWindow() {
    // Emptied before the first wait, so a second call finds nothing to do. An ended sale and a
    // sold-out product are left to Buy, which tells the player why it refuses.
    auto id = std::exchange(wanted, std::nullopt);
    if (!id || !IsOpen(*db.ShopProductsMaster[*id], time.Now(), Bounds::Start)) co_return;
    co_await counter.Buy(*id, {.Refresh = [this] { ShowPage(category); }});
  }

  // The leading :: is needed, as the member MoveTo for jumps hides the free function.
  Task<> MoveToMemories() { return ::MoveTo(navigator, ShopMemoryArgs{}); }

  /// The player has turned to a page.
  Signal<> Entered;
  bool IsAtLimitedTime() const { return category == Page::LimitedTime; }

  Property<std::vector<ShopCategory>> Tabs;
  Property<int> Current;
  Property<ByName<ShopCategoryTypes>> Shown;
  ShopShelves Shelves;
  MissionPasses Passes;
  ShopSubscriptions Subscriptions;
  FIELDS(Tabs, Current, Shown, Shelves, Passes, Subscriptions)
  ACTIONS(SelectCategory, MoveToMemories)

 private:
  /// What the player has in the game pays without it.
  Task<> OpenStore() {
    bool isOpen = co_await EndWaitOn(Showing(), platform.OpenStore());
    if (!isOpen) toast.ThrowWarning("ストアに接続できないため、有料商品は購入できません");
  }

  // For a page that was turned to, by a press or a jump. A refresh after a purchase or on a new
  // day calls ShowPage directly, so Entered doesn't ask for the guide again.
  void SelectCategoryType(ShopCategoryTypes type) {
    kept->CategoryType = type;
    ShowPage(type);
    Entered();
  }
  void ShowPage(ShopCategoryTypes type) {
    bool isNew = std::exchange(category, type) != type;
    // Gem gives 4, the last tab. A type that isn't in the list would give 5, one past the end;
    // Show has replaced None before it gets here.
    Current = static_cast<int>(std::ranges::find(Categories, type, &ShopCategory::Type) - Categories.begin());
    Shown = type;
    if (type == Page::MissionPass) Passes.Refresh();
    else if (type == Page::Subscription) Subscriptions.Refresh();
    else if (isNew) Shelves.Open(type);
    else Shelves.Refresh();
    RefreshBadges();
    using enum HeaderFlags;
    // Set anew with the page, because MoveToShopFrom depends on the tab. The header gets plain
    // pointers into this controller, which has to live as long as they are used.
    Stand({.Header = HeaderArgs{.EnableFlags = Title | HeaderFlags::Gem | Menu | Footer | GemDetail | VipRank,
                                .TitleText = "ショップ",
                                .ShowPaidCore = true,
                                .AtPresent = FooterButtonFlags::Shop,
                                .EnabelButtonAtPresent = true,
                                .JumpFrom = JumpTypes::Shop,
                                .ReactiveJumpModel = &JumpModel,
                                .MoveToShopFrom = type == Page::LimitedTime ? ShopPageTypes::Limited
                                                  : type == Page::Gem       ? ShopPageTypes::Gem
                                                                            : ShopPageTypes::None,
                                .ReactiveShopPageType = &ShopPageType,
                                .MoveToGemShop = [this] { SelectCategoryType(Page::Gem); },
                                .GameGuideType = GameGuideTypes::Shop}});
  }

  void RefreshBadges() {
    // A fresh copy at each call: the remaining time is appended to Text, and on the old tabs a
    // second line would join the first.
    auto tabs = Categories;
    for (auto& tab : tabs) {
      bool hasNews = std::ranges::any_of(
          tab.Products, [this](auto products) { return badges.HasShopBadgeFromShopProductCategories(products); });
      tab.Badge = Shelves.BadgeOn(tab.Type);
      // What the shelves say on the tab goes first; the dot just fills an empty badge.
      if (hasNews && tab.Badge.empty()) tab.Badge = "•";
    }
    if (auto remaining = NearestExpirationText(); !remaining.empty()) {
      tabs.front().Text += "\n" + Colored(UiColor::TropicalOrange, "あと" + remaining);
    }
    Tabs = std::move(tabs);
  }
  /// How long the nearest offer of a limited time still stands: "2日".
  std::string NearestExpirationText() const {
    opt<Instant> nearest;
    for (auto products : Categories.front().Products) {
      for (auto& product : db.ShopProductsMaster.GetByShopProductCategory[products]) {
        // An offer counts if it has an end, is on sale now and isn't sold out. With two such
        // offers ending in 2 and in 5 days, the first one sets the text.
        if (!product->EndDate || !IsOnSale(db, *product, time.Now()) || IsSoldOut(db, time, *product)) continue;
        if (!nearest || *product->EndDate < *nearest) nearest = product->EndDate;
      }
    }
    if (!nearest) return "";
    return GetFormattedTimeUntilTarget(time.Now(), *nearest, {.MinUnitType = TimeUnits::Second, .UnitCount = 1});
  }

  // ---- Where the header's windows lead

  Task<> SelectPageType(ShopPageTypes page) {
    if (page == ShopPageTypes::Limited) SelectCategoryType(Page::LimitedTime);
    else if (page == ShopPageTypes::Gem) SelectCategoryType(Page::Gem);
    else co_await jumps.MoveToFromShopTop(page);
  }
  // Goals inside the shop turn the page here; the rest leave through the helper. A plain jump to
  // the shop leads to General, although args without a category start at LimitedTime.
  Task<> MoveTo(JumpViewModel jump) {
    if (jump.JumpType == JumpTypes::LimitedTimeShop) SelectCategoryType(Page::LimitedTime);
    else if (jump.JumpType == JumpTypes::GemShop) SelectCategoryType(Page::Gem);
    else if (jump.JumpType == JumpTypes::Shop) SelectCategoryType(Page::General);
    else co_await jumps.MoveTo(jump, JumpTypes::Shop);
  }

  Property<ShopPageTypes> ShopPageType;
  Property<JumpViewModel> JumpModel;
  ShopArgs* kept{};
  ArgsPtr visit;
  ShopCategoryTypes category{};
  opt<i64> wanted;
  Ticker clock;
  NewDay newDay;
};

struct ShopComponent : TellingPage<ShopController, ShopArgs> {
  Use<IGuideComponent> guide;

  // Subscribes before the base class goes on, so that a signal raised while it creates the page is
  // heard too.
  Task<bool> ProcessOnCreate(std::shared_ptr<ShopArgs> args) override {
    auto& shop = GetController();
    shop.Entered.Subscribe(bindings, [this] { Greet(); });
    shop.Shelves.Taught.Subscribe(bindings, [this](auto page) {
      if (page == Page::LimitedTime) Guide(GuidePerformanceAt::ShopLimitedTimeCompletePurcase);
    });
    return TellingPage::ProcessOnCreate(std::move(args));
  }
  Task<> ProcessOnSuspend() override {
    around.audio->StopVoice();
    return TellingPage::ProcessOnSuspend();
  }

 private:
  Task<> Tell() override {
    Greet();
    // Nobody leaves before they have read what came of it, as after a press. The press that led here ends first.
    for (;; co_await NextFrame()) {
      // Tried once per frame until it is free. The local holds it while the purchase is awaited,
      // because the scope ends after that wait.
      auto lock = Lock::TryAcquire(Lock::Component);
      if (lock) co_return co_await GetController().OpenShopProductPurchaseWindow();
    }
  }
  void Greet() {
    if (GetController().IsAtLimitedTime()) Guide(GuidePerformanceAt::ShopLimitedTime);
  }
  void Guide(std::string point) {
    GuideUiViewModel ui{
        .Screen = Owner(),
        .Holes = {{"guideGeneralCateogryHole", "guideGeneralCategoryHole"}},  // two guides, two spellings
        .Owner = Hold()};
    ui.Callbacks["GUIDE_TriggerHeaderGuide"] = [this](auto&) { around.header->Guide(); };
    // Not awaited, so Tell can go on to the wanted product in the meantime.
    guide->PerformIfRequired(std::move(point), std::move(ui)).Forget();
  }
};

}  // namespace

void RegisterShop(Scope& root) {
  AddView<ShopComponent>(root, "game_ui/shop/Shop.qml");
  RegisterShopCounter(root);
  RegisterShopTop(root);
  RegisterShopSubscriptions(root);
  RegisterShopMemory(root);
  RegisterShopFlashSale(root);
}
