#pragma once

#include <string>
#include <vector>

#include "base/signal.h"
#include "game_ui/shop/shop_counter.h"
#include "game_ui/shop/shop_rules.h"

class IAdjustedTime;
class IApiClient;
class ITutorialService;
enum class ShopCategoryTypes : std::int32_t;

/// The pages of the shop that are cards on shelves: what is sold for a short time, what is there every day, and gems.
class ShopShelves : public Kept {
 public:
  struct Tab {
    std::string Text, Badge;
    FIELDS(Text, Badge)
  };
  struct Content {
    std::vector<Tab> Tabs;  // none where there is one shelf
    int Current = 0;
    std::vector<ShopCard> Cards;
    bool HasMemories = false;  // which have a page of their own
    std::string MemoryBadge;
    FIELDS(Tabs, Current, Cards, HasMemories, MemoryBadge)
  };
  Property<Content> View;

  /// So that whoever comes back finds the shelf that they left.
  void KeepShelfIn(ShopProductCategories& shelf) { current = &shelf; }
  /// Shows the shelf that was left, or the first.
  void Open(ShopCategoryTypes page);
  /// Keeps the shelf, unless it has been sold out.
  void Refresh();
  void CountDown();
  std::string BadgeOn(ShopCategoryTypes page) const;

  void SelectTab(std::size_t tab);
  Task<> SelectCell(std::size_t card);
  ACTIONS(SelectTab, SelectCell)

  /// Something was looked at or bought.
  Signal<> Changed;
  /// The player has bought on this page what the tutorial had them buy.
  Signal<ShopCategoryTypes> Taught;

 private:
  struct Shelf {
    ShopProductCategories Category;
    std::vector<ShopCard> Cards;
  };
  void Show(ShopProductCategories category);
  void TellChange();
  /// True when the tap belonged to the tutorial, whatever came of it.
  Task<bool> BuyForTutorial();

  ShopCategoryTypes page{};
  std::vector<Shelf> shelves;
  ShopProductCategories* current{};
  bool isRefused = false;  // the lesson's purchase: whoever can't have it buys what they like

  ShopCards cards;
  ShopCounter counter;
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IMemoryDB& db = Given();
  IGameNavigator& navigator = Given();
  IPurchaseService& purchases = Given();
  IToastComponent& toast = Given();
  ITutorialService& tutorials = Given();
};
