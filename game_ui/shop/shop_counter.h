#pragma once

#include <functional>

#include "api/records/item.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/task.h"
#include "game_ui/flows/purchase_service.h"

class IAdjustedTime;
class IGameNavigator;
class IGameNotificationsMessageBroker;
class IRewardService;
class IToastComponent;
struct ShopProductMaster;

/// What differs between the pages when something is bought there.
struct PurchaseSteps {
  bool MarkViewed = true;
  /// What the page offers may have changed.
  std::function<void()> Refresh = [] {};
  /// Shows what was bought, in place of the usual window.
  std::function<Task<>(list<one<ReceivedThing>>)> Present{};
};

/// The one way in which the shop sells, on all of its pages:
///
///   co_await counter.Buy(card.Id, {.Refresh = [this] { Refresh(); }});
class ShopCounter : public Kept {
 public:
  /// Asks the player first. True when they have it.
  Task<bool> Buy(i64 shopProductMasterId, PurchaseSteps steps);
  /// The last part alone, for what is sold in another way.
  Task<bool> Sell(std::function<Task<PurchaseResult>()> purchase, PurchaseSteps steps);
  /// "購入完了", with what the shop has handed out.
  Task<> ShowPurchase(list<one<ReceivedThing>> things);

 private:
  /// Says why a product can't be bought any more.
  bool IsRefused(const ShopProductMaster& product, const PurchaseSteps& steps);

  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IGameNavigator& navigator = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IPurchaseService& purchases = Given();
  IRewardService& rewards = Given();
  IToastComponent& toast = Given();
};
