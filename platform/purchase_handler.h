#pragma once

#include <deque>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "base/disposable.h"
#include "base/kept.h"
#include "platform/store.h"

class IApiClient;
class IHttp;
class IMemoryDB;

/// The edition's way to its store: one purchase at a time, and a queue of answers that nobody waited for.
class IInAppPurchaseHandler {
 public:
  virtual ~IInAppPurchaseHandler() = default;
  virtual bool Initialized() const = 0;
  virtual void SetProductIcon(std::string productId, std::string picture) = 0;
  virtual Task<StoreOutcome> Purchase(std::string productId) = 0;
  /// The oldest answer that came while no purchase ran. While there is one, nothing else can be bought.
  virtual std::optional<StoreOutcome> GetPendingPurchaseOrDefault() = 0;
  /// Products that may have been paid, or were, and nobody has taken the answer yet.
  virtual std::set<std::string> Unsure() const { return {}; }
  /// Has the store tell whether it has sold a product while its answers were lost.
  virtual Task<> CatchUp(std::string) { co_return; }
  /// Closes a purchase at the store, once the game's server has granted it.
  virtual void ConfirmPendingTransaction(const StorePurchase& purchase) = 0;
};

class InAppPurchaseHandlerBase : public Kept, public IInAppPurchaseHandler {
 public:
  bool Initialized() const override { return initialized; }
  void SetProductIcon(std::string, std::string) override {}
  Task<StoreOutcome> Purchase(std::string productId) override;
  std::optional<StoreOutcome> GetPendingPurchaseOrDefault() override;
  std::set<std::string> Unsure() const override;
  Task<> CatchUp(std::string productId) override { return store.TellLost(std::move(productId)); }
  void ConfirmPendingTransaction(const StorePurchase& purchase) override;

 protected:
  explicit InAppPurchaseHandlerBase(IStore& store);
  /// False, with a line in the log, when the store does not start. Purchases are refused then.
  Task<bool> StartStore(std::vector<std::string> productIds);

  /// Why this purchase must not even be tried.
  virtual std::optional<PurchaseFailureReason> ValidatePurchase(const std::string& productId) const;
  virtual std::string DeveloperPayload() const { return ""; }
  /// The store's answer as the game's server reads it.
  virtual StoreOutcome Read(StoreOutcome answer) const { return answer; }

 private:
  void Receive(StoreOutcome answer);

  IStore& store;
  bool initialized = false;
  std::optional<OneShot<StoreOutcome>> active;
  std::string wanted;  // by the active purchase
  std::deque<StoreOutcome> pending;
  CompositeDisposable subscriptions;
};

class VantorInAppPurchaseHandler : public InAppPurchaseHandlerBase {
 public:
  VantorInAppPurchaseHandler(IVantorStore& store, IApiClient& api, IMemoryDB& db, IHttp& http)
      : InAppPurchaseHandlerBase(store), store(store), api(api), db(db), http(http) {}
  /// With an address, the list of products comes from there; otherwise it is that of the game's definitions.
  Task<bool> Initialize(IVantorStore::Credentials player, std::string productsUrl = {});
  std::string ViewerId() const { return store.ViewerId(); }
  void SetProductIcon(std::string productId, std::string picture) override {
    store.SetProductIcon(std::move(productId), std::move(picture));
  }

 protected:
  std::string DeveloperPayload() const override;

 private:
  Task<std::vector<std::string>> LoadProducts(std::string url);

  IVantorStore& store;
  IApiClient& api;
  IMemoryDB& db;
  IHttp& http;
};

class AppleAppStoreInAppPurchaseHandler : public InAppPurchaseHandlerBase {
 public:
  AppleAppStoreInAppPurchaseHandler(IAppStore& store, IMemoryDB& db)
      : InAppPurchaseHandlerBase(store), store(store), db(db) {}
  Task<> Initialize();

 protected:
  std::optional<PurchaseFailureReason> ValidatePurchase(const std::string& productId) const override;

 private:
  IAppStore& store;
  IMemoryDB& db;
};

class GooglePlayInAppPurchaseHandler : public InAppPurchaseHandlerBase {
 public:
  GooglePlayInAppPurchaseHandler(IGooglePlayStore& store, IMemoryDB& db)
      : InAppPurchaseHandlerBase(store), store(store), db(db) {}
  Task<> Initialize();

 protected:
  std::optional<PurchaseFailureReason> ValidatePurchase(const std::string& productId) const override;
  StoreOutcome Read(StoreOutcome answer) const override;

 private:
  IGooglePlayStore& store;
  IMemoryDB& db;
};

/// For editions without a store of their own.
class EditorInAppPurchaseHandler : public IInAppPurchaseHandler {
 public:
  bool Initialized() const override { return false; }
  void SetProductIcon(std::string, std::string) override {}
  Task<StoreOutcome> Purchase(std::string) override {
    co_return std::unexpected(PurchaseFailureReason::PurchasingUnavailable);
  }
  std::optional<StoreOutcome> GetPendingPurchaseOrDefault() override { return {}; }
  void ConfirmPendingTransaction(const StorePurchase&) override {}
};
