#pragma once

#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "app/entry.h"

enum class SignInFailedReasonTypes { Unknown, NotAuthenticated, Maintenance, NotImplemented };

struct SignInResult {
  std::optional<SignInFailedReasonTypes> FailedReason;
  bool IsSuccess() const { return !FailedReason; }
};

namespace Platform {

enum class PurchaseFailedReason {
  None,
  NotInitialized,
  UserCanceled,
  CanNotPurchase,
  ApiError,
  PaymentError,
  /// It may have been paid, or was. As soon as the store and the server tell, it is credited.
  Unconfirmed = 7,  // 6 is the game's own server's
  /// It was paid in another world, and is credited there.
  PaidElsewhere,
  /// It was paid, and the server refuses the receipt for good.
  NeverCredited,
};

struct PurchaseResult {
  PurchaseFailedReason FailedReason = PurchaseFailedReason::None;
  bool IsSuccess() const { return FailedReason == PurchaseFailedReason::None; }
};

/// The store has the money for something that can't come to this player.
struct StrandedPayment {
  std::string TransactionId;
  std::int64_t PlatformProductMasterId = 0;  // 0 when it is gone
  std::int64_t WorldMasterId = 0;            // where it was paid, and is credited; 0 for nowhere
};

}  // namespace Platform

/// Pages that a platform shows over the game.
class IPlatformPages {
 public:
  virtual ~IPlatformPages() = default;
  virtual void OpenVantorStore() = 0;
  virtual void OpenVantorTerm() = 0;
  virtual void OpenVantorContact() = 0;
  virtual void OpenVantorSubscription() = 0;
  virtual void OpenVantorPointCharge() = 0;
};

/// The edition that the game runs as: how the player signs in, pays and gets a newer client.
class IPlatform : public IPlatformOnEntry {
 public:
  std::string Token() const override { return player.Token; }
  const std::string& NickName() const { return player.NickName; }
  /// In the world of the sign-in: empty before the first one, and in any other world.
  const std::string& UserCode() const { return player.UserCode; }
  std::int64_t WorldMasterId() const { return player.WorldMasterId; }
  std::optional<std::chrono::year_month_day> Birthday() const { return player.Birthday; }
  bool IsPrologueClear() const { return player.IsPrologueClear; }

  bool IsBulkAssetDownloadSupported = true;
  bool IsCashClearSupported = true;

  virtual Task<SignInResult> SignInAsync() = 0;
  /// After the sign-in, when the game's definitions are there.
  virtual Task<> InitializeInAppPurchaseHandler() = 0;
  /// Whether the store sells. One that was not to be reached is asked once more.
  virtual Task<bool> OpenStore() { co_return true; }
  /// Credits what was paid and never confirmed. True when there was something.
  virtual Task<bool> ProcessPendingTransactions() = 0;
  /// Whether there may still be something, which neither the store nor the server has told yet.
  virtual bool IsPaymentUnsure() { return false; }
  /// Until the player knows of them.
  virtual std::vector<Platform::StrandedPayment> StrandedPayments() const { return {}; }
  virtual void HasTold(const Platform::StrandedPayment&) {}
  virtual Task<Platform::PurchaseResult> Purchase(std::int64_t platformProductMasterId, int quantity,
                                                  std::string productIcon) = 0;
  /// False when the server did not let the player in: token and world stay as they were. Where nobody knows whether it did,
  /// the token is gone.
  virtual Task<bool> LoginWorld(std::int64_t worldMasterId) = 0;
  virtual void CopyToClipboard(const std::string& text) = 0;
  virtual void NavigateNewVersion() = 0;
  /// The next start signs in again.
  void ClearToken() { player.Token.clear(); }
  /// The platform's own pages. Not every platform has them.
  virtual IPlatformPages* Pages() { return nullptr; }

 protected:
  struct Player {
    std::string Token, NickName, UserCode;
    std::int64_t WorldMasterId{};
    std::optional<std::chrono::year_month_day> Birthday;
    bool IsPrologueClear = false;
  };
  Player player;
};
