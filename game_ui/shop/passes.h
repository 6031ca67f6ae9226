#pragma once

#include "game_ui/shop/shop_counter.h"
#include "game_ui/shop/shop_rules.h"

class IIconDetailNavigator;
class IMissionService;
struct MissionMaster;

/// The page that sells passes: those that pay for what is done in quests, and those that pay for coming every day.
class MissionPasses : public Kept {
 public:
  /// One step of a pass, as long as its reward waits.
  struct Stage {
    i64 MissionMasterId{};
    std::string Title, Message;
    bool IsCleared = false;
    IconArgs RewardIcon;
    FIELDS(MissionMasterId, Title, Message, IsCleared, RewardIcon)
  };
  struct Pass {
    i64 ShopProductMasterId{};
    i32 Tab{};  // a pass that follows another one can have its tab
    std::string Name, Description, Background, StatusText, ButtonText, PriceText, PriceIcon;
    bool IsPurchased = false, CanPurchase = false;
    std::vector<Stage> Stages;
    std::vector<IconArgs> Contents;
    FIELDS(ShopProductMasterId, Name, Description, Background, StatusText, ButtonText, PriceText, PriceIcon,
           IsPurchased, CanPurchase, Stages, Contents)
  };
  struct Content {
    std::vector<std::string> Tabs;  // none when no pass is sold
    int Current = 0;
    Pass Shown;
    FIELDS(Tabs, Current, Shown)
  };
  Property<Content> View;
  void Refresh();

  void SelectTab(std::size_t tab);
  Task<> SelectProduct();
  Task<> SelectCell(std::size_t stage);
  Task<> OpenDetailWindow(std::size_t stage);
  ACTIONS(SelectTab, SelectProduct, SelectCell, OpenDetailWindow)

 private:
  bool IsListed(const ShopProductMaster& product) const;
  Pass PassOf(const ShopProductMaster& product) const;
  std::vector<Stage> StagesOf(const ShopProductMaster& product, bool isPurchased) const;

  std::vector<Pass> passes;
  ShopCounter counter;
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  IMissionService& missions = Given();
  IToastComponent& toast = Given();
};
