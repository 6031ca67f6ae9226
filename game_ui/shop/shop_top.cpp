#include "game_ui/shop/shop_top.h"

#include <algorithm>

#include "api/records/by_name.h"
#include "api/records/shop.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/page/ticker.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/products.h"
#include "game_ui/services/tutorial_service.h"
#include "game_ui/shop/shop.h"
#include "game_ui/shop/shop_parts.h"
#include "ui_framework/views.h"

using enum ShopProductCategories;

namespace {

struct Place {
  ShopCategoryTypes Page;
  ShopProductCategories Category;
  const char* Name;
};
constexpr Place Places[] = {
    {ShopCategoryTypes::LimitedTime, Beginner, "おすすめ"},   {ShopCategoryTypes::LimitedTime, Event, "イベント"},
    {ShopCategoryTypes::LimitedTime, Limitation, "メモリー"}, {ShopCategoryTypes::General, Daily, "デイリー"},
    {ShopCategoryTypes::General, Weekly, "ウィークリー"},     {ShopCategoryTypes::General, Monthly, "マンスリー"},
    {ShopCategoryTypes::Gem, ShopProductCategories::Gem, ""}};

const char* NameOf(ShopProductCategories category) {
  return std::ranges::find(Places, category, &Place::Category)->Name;
}

}  // namespace

void ShopShelves::Open(ShopCategoryTypes next) {
  page = next;
  isRefused = false;
  Refresh();
}

void ShopShelves::Refresh() {
  shelves.clear();
  for (auto& place : Places) {
    if (place.Page != page) continue;
    auto offered = cards.Of(place.Category);
    // Every day has its shelf, also an empty one. What is gone for good leaves none.
    if (!offered.empty() || page != ShopCategoryTypes::LimitedTime) {
      shelves.push_back({place.Category, std::move(offered)});
    }
  }
  bool isThere = std::ranges::find(shelves, *current, &Shelf::Category) != shelves.end();
  Show(isThere ? *current : shelves.empty() ? ShopProductCategories{} : shelves.front().Category);
}

void ShopShelves::TellChange() {
  Refresh();
  Changed();
}

void ShopShelves::Show(ShopProductCategories category) {
  *current = category;
  Content content;
  for (auto& shelf : shelves) {
    if (shelf.Category == category) {
      content.Current = static_cast<int>(&shelf - shelves.data());
      content.Cards = shelf.Cards;
    }
    if (shelves.size() > 1 || page != ShopCategoryTypes::Gem) {
      content.Tabs.push_back({NameOf(shelf.Category), BadgeOf(shelf.Cards)});
    }
  }
  std::vector<ShopCard> memories;
  std::ranges::copy_if(content.Cards, std::back_inserter(memories), &ShopCard::HasMemory);
  content.HasMemories = !memories.empty();
  content.MemoryBadge = BadgeOf(memories);
  View = std::move(content);
}

void ShopShelves::CountDown() {
  if (std::ranges::none_of(View->Cards, [](auto& card) { return card.EndAt && !card.IsOver; })) return;
  View.Update([this](Content& content) { cards.CountDown(content.Cards); });
}

std::string ShopShelves::BadgeOn(ShopCategoryTypes asked) const {
  std::vector<ShopCard> all;
  for (auto& place : Places) {
    if (place.Page == asked) std::ranges::move(cards.Of(place.Category), std::back_inserter(all));
  }
  return BadgeOf(all);
}

void ShopShelves::SelectTab(std::size_t tab) {
  if (tab < shelves.size()) Show(shelves[tab].Category);
}

Task<> ShopShelves::SelectCell(std::size_t place) {
  if (co_await BuyForTutorial()) co_return;
  if (place >= View->Cards.size() || View->Cards[place].IsSoldOut) co_return;
  auto id = View->Cards[place].Id;
  bool keepsItsBadge = page == ShopCategoryTypes::LimitedTime && db.ShopProductsMaster[id]->IsFree;
  co_await counter.Buy(id, {.MarkViewed = !keepsItsBadge, .Refresh = [this] { TellChange(); }});
}

Task<bool> ShopShelves::BuyForTutorial() {
  if (page == ShopCategoryTypes::Gem) co_return false;
  auto stage = page == ShopCategoryTypes::LimitedTime ? TutorialStageTypes::ShopLimitedPoduct
                                                      : TutorialStageTypes::ShopDailyProduct;
  auto tutorial = tutorials.HasCleared(stage) ? nullptr : tutorials.TryGetTutorialMaster(stage);
  if (!tutorial || !tutorial->ShopProductMasterId || isRefused) co_return false;
  if (IsSoldOut(db, time, *tutorial->ShopProductMasterId.Find())) {  // nothing is left to be learnt
    co_await PostTutorialProgress(api, tutorial);
    bool isOver = tutorials.HasCleared(stage);
    if (isOver) Taught(page);
    co_return isOver;
  }
  auto bought = co_await purchases.TakeShopProduct(*tutorial->ShopProductMasterId);
  isRefused = !IsLost(bought) && HasFailed(toast, bought);
  if (isRefused) co_return true;
  TellChange();
  if (bought) co_await counter.ShowPurchase(*bought);
  Taught(page);
  co_return true;
}

// ---- The shop's door

namespace {

class ShopTopWindowController : public ModalController<ShopPageTypes> {
  IBadgeService& badges = Given();
  ShopCards cards;
  ShopCounter counter;

 public:
  void Show(const ShopTopWindowArgs&) {
    Frame = ModalFrameArgs{.LocalizationTableTitleKey = "ショップ"};
    Return();
    clock.Follow(Showing(), [this] { Pickups.Update([this](auto& pickups) { cards.CountDown(pickups); }); });
  }
  void Return() {
    Pickups = cards.Pickups();
    HasLimitedShopBadge =
        std::ranges::any_of(std::initializer_list{Beginner, Event, Limitation},
                            [this](auto category) { return badges.HasShopBadgeFromShopProductCategories(category); });
  }
  void SelectMoveType(ByName<ShopPageTypes> page) { Close(page); }
  Task<> SelectCell(std::size_t place) {
    if (place >= Pickups->size()) co_return;
    co_await counter.Buy(Pickups->at(place).Id, {.MarkViewed = false});
  }

  Property<std::vector<ShopCard>> Pickups;
  Property<bool> HasLimitedShopBadge;
  FIELDS_OF(ModalController, Pickups, HasLimitedShopBadge)
  ACTIONS_OF(ModalController, SelectMoveType, SelectCell)

 private:
  Ticker clock;
};

}  // namespace

void RegisterShopTop(Scope& root) {
  AddWindow<ShopTopWindowController, ShopTopWindowArgs>(root, "game_ui/shop/ShopTopWindow.qml");
}
