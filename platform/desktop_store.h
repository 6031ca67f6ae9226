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
  bool IsForSale(const std::string& productId) const override { return products.contains(productId); }
  void Buy(std::string productId, std::string developerPayload) override;
  void Confirm(const StorePurchase& purchase) override;
  bool IsUnsure() const override { return !unsure.empty(); }
  Task<> TellLost() override { co_await FindLost(); }
  std::string ViewerId() const override { return viewerId; }
  void SetProductIcon(std::string, std::string) override {}  // it has no dialog of its own

 private:
  Task<std::expected<Value, std::string>> Ask(std::string what, Value::Object question);
  Task<> BuyNow(std::string productId, std::string developerPayload);
  Task<std::set<std::string>> FindLost();
  void Tell(StorePurchase purchase);

  IHttp& http;
  IApiClient& api;
  Credentials player;
  std::set<std::string> products;
  std::string viewerId;
  std::set<std::string> told;    // transactions that `OnAnswered` has told
  std::set<std::string> unsure;  // products that may have been paid, since the answer to the sale was lost
};
