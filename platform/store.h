#pragma once

#include <expected>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "base/signal.h"
#include "base/task.h"

/// Why a store did not sell. The numbers are those of the stores' purchase library.
enum class PurchaseFailureReason {
  PurchasingUnavailable,
  ExistingPurchasePending,
  ProductUnavailable,
  SignatureInvalid,
  UserCancelled,
  PaymentDeclined,
  DuplicateTransaction,
  Unknown,
};

/// What was paid. It stays open at the store, and is told again at the next start, until it has been confirmed.
struct StorePurchase {
  std::string ProductId, TransactionId, Receipt;
  std::optional<std::string> Signature;
};
using StoreOutcome = std::expected<StorePurchase, PurchaseFailureReason>;

/// The purchase library of a store.
class IStore {
 public:
  virtual ~IStore() = default;
  /// Ends when the store is ready, or with what went wrong.
  virtual Task<std::expected<void, std::string>> Start(std::vector<std::string> productIds) = 0;
  virtual bool IsForSale(const std::string& productId) const = 0;
  /// The answer comes through `OnAnswered`.
  virtual void Buy(std::string productId, std::string developerPayload) = 0;
  virtual void Confirm(const StorePurchase& purchase) = 0;
  /// Products that are being sold, or whose answer was lost on its way, and with it maybe a purchase.
  virtual std::set<std::string> Unsure() const { return {}; }
  /// Asks once more. What was paid comes through `OnAnswered`.
  virtual Task<> TellLost(std::string) { co_return; }

  /// Also without being asked: purchases of an earlier run, or of another device.
  Signal<StoreOutcome> OnAnswered;
};

class IVantorStore : public IStore {
 public:
  struct Credentials {
    std::string OpenId, AccessToken, PurchaseToken;
    bool IsSandbox = false;
  };
  virtual void SignIn(Credentials player) = 0;
  /// Known once the store has started.
  virtual std::string ViewerId() const = 0;
  /// The picture of a product in the store's own dialog.
  virtual void SetProductIcon(std::string productId, std::string picture) = 0;
};

class IAppStore : public IStore {
 public:
  virtual bool CanMakePayments() const = 0;
  /// Tells all open purchases again.
  virtual Task<std::expected<void, std::string>> RestoreTransactions() = 0;
};

class IGooglePlayStore : public IStore {};
