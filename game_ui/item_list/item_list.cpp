/*
 * Shows what the player owns on three tabs: items to use, materials and memories. RefreshView
 * reads the stock, splits the items into two kept lists and sets the tabs; ShowCells then
 * publishes the list of the current tab. Memories are built anew each time, because they go
 * through the sort and filter bar, whose changes call ShowCells directly. Selecting a cell uses
 * the item, opens its details or moves to the memory's page, depending on the tab. The current tab
 * lives in the args that Show receives, not in the controller.
 */
#include "game_ui/item_list/item_list.h"

#include <algorithm>

#include "api/records/by_name.h"
#include "api/records/mining.h"
#include "api/records/party.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/item_detail/item_detail.h"
#include "game_ui/page/page.h"
#include "game_ui/party/party_icons.h"
#include "game_ui/party_memory/memory_detail.h"
#include "game_ui/services/item_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/sorting/memory_sort_filter.h"

std::string ClockTextOf(const IMemoryDB& db, i64 itemMasterId) {
  auto bonus = db.ItemMiningBonusesMaster.First([&](auto& row) { return row.ItemMasterId == itemMasterId; });
  return bonus ? GetFormattedTime(std::chrono::minutes(bonus->Minutes), {.UnitCount = 1}) : "";
}

namespace {

struct ItemListTab {
  std::string Text, Icon, Badge;
  FIELDS(Text, Icon, Badge)
};
struct ItemListCell {
  i64 Id{};  // of what the player has
  // Of the master row, by which the windows and the memory page are opened.
  i64 MasterId{};
  IconArgs Icon;
  std::string Name;
  FIELDS(Icon, Name)
};

class ItemListController : public PageController {
 public:
  ItemListController() {
    Bar.Changed.Subscribe(disposables, [this] { ShowCells(); });
  }

  // Keeps a pointer to the args, which must outlive their use here: Pick writes the chosen tab
  // into them.
  void Show(ItemListArgs& next) {
    args = &next;
    using enum HeaderFlags;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Cyber),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = "アイテム一覧",
                                .AtPresent = FooterButtonFlags::Item,
                                .JumpFrom = JumpTypes::ItemList,
                                .GameGuideType = GameGuideTypes::Item}});
    // Must come before RefreshView, as the memory cells are sorted and filtered through the bar.
    Bar.Restore(next.Tools);
    RefreshView();
  }

  void Pick(int tab) {
    // The enumeration begins with None, so tab 0 is Consumable and tab 2 is Memory. ShowCells
    // subtracts the 1 again, and the tabs in RefreshView have to follow the same order.
    args->Type = static_cast<ItemListTypes>(tab + 1);
    ShowCells();
  }

  Task<> SelectCell(std::size_t place) {
    // The list may have become shorter since the player saw it, so a place beyond its end is
    // ignored.
    if (place >= Cells->size()) co_return;
    auto cell = Cells->at(place);
    using enum ItemListTypes;
    if (args->Type == Consumable) co_return co_await Use(cell.MasterId);
    if (args->Type == Material) {
      co_return co_await OpenItemDetailWindow(navigator, {.ThingType = ThingTypes::Item, .ThingId = cell.MasterId});
    }
    MemoryDetailArgs detail{.SelectedMemoryMasterId = cell.MasterId};
    // The page gets the ids of all listed memories in the order shown here, after sorting and
    // filtering.
    for (auto& memory : *Cells) detail.OrderedMemoryMasterIds.push_back(memory.MasterId);
    co_await MoveTo(navigator, std::move(detail));
  }

  SortFilterBarOf<MemorySortFilterModel> Bar{MemorySortFilter, MemoryBar(), Given(), Given()};
  Property<std::vector<ItemListTab>> Tabs;
  Property<int> Current;
  Property<ByName<ItemListTypes>> Shown;
  Property<std::vector<ItemListCell>> Cells;
  FIELDS(Bar, Tabs, Current, Shown, Cells)
  ACTIONS(Pick, SelectCell)

 private:
  Task<> Use(i64 item) {
    // Held until the coroutine ends, so notifications stay paused through the window and the
    // rewards.
    auto quiet = notifications.Pause();
    auto received = co_await Open(navigator, ItemContainerWindowArgs{item});
    if (received.empty()) co_return;
    // Done before the rewards are shown, so the list behind them already has the new stock.
    RefreshView();
    co_await rewards.NavigateReward({{.ReceivedThings = received, .From = JumpTypes::ItemList}});
  }

  void RefreshView() {
    std::vector<one<Item>> held;
    for (auto item : db.Items) {
      // Rows with nothing left remain among the player's items and are skipped.
      if (item->Stock > 0) held.push_back(item);
    }
    // Sorting before the split gives both lists the master's order in one go.
    std::ranges::stable_sort(held, {}, [](auto& item) { return item->ItemMasterId->Order; });
    consumables.clear();
    materials.clear();
    for (auto& item : held) {
      bool isUsed = item->ItemMasterId->Category == ItemCategories::Consume;
      (isUsed ? consumables : materials).push_back(CellOf(*item));
    }
    // std::get throws for any other kind of icon. Both lists hold only cells from CellOf, which
    // makes IconItemArgs.
    auto wantsUse = [](auto& cell) { return std::get<IconItemArgs>(cell.Icon.MainArgs).HasNotification; };
    bool hasBadge = std::ranges::any_of(consumables, wantsUse) || std::ranges::any_of(materials, wantsUse);
    Tabs = {{"消費アイテム", "gift", hasBadge ? "!" : ""}, {"育成素材", "puzzle", ""}, {"メモリー", "image", ""}};
    ShowCells();
  }

  void ShowCells() {
    // The bar is subscribed to in the constructor and can report a change before the first Show.
    if (!args) return;
    Current = static_cast<int>(args->Type) - 1;
    Shown = args->Type;
    Cells = args->Type == ItemListTypes::Consumable ? consumables
            : args->Type == ItemListTypes::Material ? materials
                                                    : MemoryCells();
  }

  // The notification is for items of which one use takes several, once there are enough: with 10
  // needed, a stock of 10 sets it and 9 doesn't. An item that needs only 1 never gets it.
  ItemListCell CellOf(const Item& item) const {
    auto master = item.ItemMasterId.Find();
    auto detail = items.RetrieveDetails(item.Id);
    i64 needed = *master->ConsumeRequiredQuantity;
    return {.Id = item.Id,
            .MasterId = master->Id,
            .Icon = {.Id = item.Id,
                     .MainArgs = IconItemArgs{.MasterId = master->Id,
                                              .ItemRarity = master->Rarity,
                                              .Quantity = item.Stock,
                                              .AssetId = detail.AssetId,
                                              .ItemCategory = master->Category,
                                              .CharacterAttribute = detail.Attribute,
                                              .ClockText = ClockTextOf(db, master->Id),
                                              .HasNotification = needed >= 2 && item.Stock >= needed}},
            .Name = detail.Name};
  }
  // The bar receives a model for each memory and gives back those to show, in order; the id leads
  // from the model back to the player's memory.
  std::vector<ItemListCell> MemoryCells() const {
    std::vector<MemorySortFilterModel> models;
    for (auto memory : db.Memories) models.emplace_back(db, *memory);
    std::vector<ItemListCell> cells;
    for (auto& model : Bar.Acquire(std::move(models))) {
      auto master = db.Memories[model.Id]->MMemoryId.Find();
      cells.push_back(
          {.Id = model.Id, .MasterId = master->Id, .Icon = IconOfMemory(db, *master), .Name = master->Name});
    }
    return cells;
  }

  IGameNotificationsMessageBroker& notifications = Given();
  IItemService& items = Given();
  IRewardService& rewards = Given();

  ItemListArgs* args{};
  // Filled by RefreshView alone, so changing tabs doesn't read the items again.
  std::vector<ItemListCell> consumables, materials;
};

}  // namespace

void RegisterItemList(Scope& root) {
  AddPage<ItemListController, ItemListArgs>(root, "game_ui/item_list/ItemList.qml");
  RegisterItemContainer(root);
}
