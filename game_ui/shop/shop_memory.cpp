#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/records/party.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/page/page.h"
#include "game_ui/page/ticker.h"
#include "game_ui/party_memory/memory_detail.h"
#include "game_ui/shop/shop.h"
#include "game_ui/shop/shop_counter.h"
#include "game_ui/shop/shop_parts.h"
#include "game_ui/shop/shop_rules.h"

namespace {

/// A product with a memory in it.
struct MemorySale {
  i64 MemoryMasterId{};
  std::string MemoryName, Description, Background;
  IconArgs MemoryIcon;
  ShopCard Card;
  FIELDS(MemoryName, Description, Background, MemoryIcon, Card)
};

struct ShopMemoryTab {
  std::string Text, Badge;
  FIELDS(Text, Badge)
};

class ShopMemoryController : public PageController {
  IIconArgsFromThing& icons = Given();
  ShopCards cards;
  ShopCounter counter;

 public:
  void Show(ShopMemoryArgs& args) {
    kept = &args;
    using enum HeaderFlags;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = HeaderArgs{.EnableFlags = Title | Gem | Menu | GemDetail,
                                .TitleText = "メモリー特集",
                                .ShowPaidCore = true,
                                .GameGuideType = GameGuideTypes::Shop}});
    Current = args.Tab;
    Refresh();
    clock.Follow(Showing(), [this] { CountDown(); });
  }

  void SelectTab(std::size_t tab) {
    if (tab >= sales.size()) return;
    Current = kept->Tab = static_cast<int>(tab);
    Sale = sales[tab];
  }
  Task<> SelectProduct() {
    if (sales.empty()) co_return;
    co_await counter.Buy(Sale->Card.Id, {.Refresh = [this] { Refresh(); }});
  }
  Task<> OpenMemoryDetailWindow() {
    auto memory = Sale->MemoryMasterId;
    if (memory) co_await MoveTo(navigator, MemoryDetailArgs{memory, {memory}});
  }

  Property<std::vector<ShopMemoryTab>> Tabs;
  Property<int> Current;
  Property<MemorySale> Sale;
  FIELDS(Tabs, Current, Sale)
  ACTIONS(SelectTab, SelectProduct, OpenMemoryDetailWindow)

 private:
  ShopMemoryArgs* kept{};

  void Refresh() {
    sales.clear();
    std::vector<ShopMemoryTab> tabs;
    for (auto& card : cards.Of(ShopProductCategories::Limitation)) {
      if (!card.HasMemory()) continue;
      tabs.push_back({card.Name, card.IsBadgeActive ? "•" : ""});
      sales.push_back(SaleOf(std::move(card)));
    }
    Tabs = std::move(tabs);
    if (sales.empty()) Sale = MemorySale{};
    else SelectTab(std::min(static_cast<std::size_t>(Current.Value()), sales.size() - 1));
  }
  MemorySale SaleOf(ShopCard card) const {
    auto product = db.ShopProductsMaster[card.Id];
    auto& things = db.ShopProductThingsMaster.GetByShopProductPackageMasterId;
    auto thing = things[*product->ShopProductPackageMasterId].First(
        [](auto& row) { return row.ThingType == ThingTypes::Memory; });
    auto memory = db.MemoriesMaster[thing->ThingId];
    return {.MemoryMasterId = memory->Id,
            .MemoryName = std::string(memory->Name),
            .Description = std::string(memory->Description),
            .Background = LoadShopBackgroundTexture(product->AssetId),
            .MemoryIcon = {.MainArgs = icons.From(*thing).Args.MainArgs},
            .Card = std::move(card)};
  }
  void CountDown() {
    if (!Sale->Card.EndAt || Sale->Card.IsOver) return;
    std::vector<ShopCard> card{Sale->Card};
    cards.CountDown(card);
    Sale.Update([&](MemorySale& sale) { sale.Card = card.front(); });
  }

  std::vector<MemorySale> sales;
  Ticker clock;
};

}  // namespace

void RegisterShopMemory(Scope& root) {
  AddPage<ShopMemoryController, ShopMemoryArgs>(root, "game_ui/shop/ShopMemory.qml");
}
