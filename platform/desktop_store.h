/*
 * Sells products through a service reached over HTTP and remembers unsettled business across runs
 * of the program. SignIn() has to come before Start(), because each question carries the player's
 * credentials. An order stays in Preferences until there is a clear answer, and a granted purchase
 * until the service has acknowledged it.
 */
#pragma once

#include <set>

#include "base/container.h"
#include "base/kept.h"
#include "base/value.h"
#include "platform/store.h"

class IApiClient;
class IHttp;

/// The platform's store on a desktop: a service that the environment document names.
class VantorDesktopStore : public Kept, public IVantorStore {
 public:
  using Exposes = Interfaces<IVantorStore>;
  VantorDesktopStore(IHttp& http, IApiClient& api) : http(http), api(api) {}

  void SignIn(Credentials player) override { this->player = std::move(player); }
  Task<std::expected<void, std::string>> Start(std::vector<std::string> productIds) override;
  // Goes by the ids handed to Start(), which are kept even if the service then fails to answer.
  bool IsForSale(const std::string& productId) const override { return products.contains(productId); }
  void Buy(std::string productId, std::string developerPayload) override;
  void Confirm(const StorePurchase& purchase) override;
  std::set<std::string> Unsure() const override;
  Task<> TellLost(std::string productId) override;
  std::string ViewerId() const override { return viewerId; }
  void SetProductIcon(std::string, std::string) override {}  // it has no dialog of its own

 private:
  Task<std::expected<Value, std::string>> Ask(std::string what, Value::Object question);
  void Tell(StorePurchase purchase);
  Task<> BuyNow(std::string productId, std::string developerPayload);
  Task<StoreOutcome> Recall(std::string productId);
  Task<> ConfirmUntilHeard(std::string transactionId);
  Task<bool> HasConfirmed(std::string transactionId);
  static StoreOutcome Read(const std::string& productId, const std::expected<Value, std::string>& answer);

  IHttp& http;
  IApiClient& api;
  Credentials player;
  // While a product is in beingSold, TellLost() leaves it alone: BuyNow() will report that sale
  // itself, and it would otherwise be told twice.
  std::set<std::string> products, beingSold;
  std::string viewerId;
};
