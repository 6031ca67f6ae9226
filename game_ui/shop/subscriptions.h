#pragma once

#include <string>
#include <vector>

#include "api/records/record.h"
#include "base/container.h"
#include "base/fields.h"
#include "base/kept.h"
#include "base/signal.h"
#include "base/task.h"

class IAdjustedTime;
class IGameNavigator;
class IMemoryDB;
class IToastComponent;
struct PlatformSubscriptionMaster;

/// The page on which subscriptions are offered. They are taken out on the platform's own page, not in the game.
class ShopSubscriptions : public Kept {
 public:
  struct Panel {
    i64 SubscriptionMasterId{}, PlatformSubscriptionMasterId{};
    std::string Name, Picture, PriceText, PriceIcon, DaysText;
    std::vector<std::string> Benefits;
    bool IsActive = false;
    std::string RemainingText;  // of one that the player has
    FIELDS(SubscriptionMasterId, Name, Picture, PriceText, PriceIcon, DaysText, Benefits, IsActive, RemainingText)
  };
  struct Content {
    std::vector<Panel> Panels;
    std::string ItemPicture, StockText;  // of what subscribers can exchange
    FIELDS(Panels, ItemPicture, StockText)
  };
  Property<Content> View;
  void Refresh();

  Task<> SelectProduct(std::size_t panel);
  Task<> OpenItemDetailWindow();
  Task<> MoveToExchange();
  ACTIONS(SelectProduct, OpenItemDetailWindow, MoveToExchange)

 private:
  Panel PanelOf(const PlatformSubscriptionMaster& offer) const;

  i64 exchangeItem{};
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
};
