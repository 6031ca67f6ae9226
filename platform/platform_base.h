#pragma once

#include <map>
#include <set>

#include "api/connection/api_client.h"
#include "api/records/account.h"
#include "api/records/shop.h"
#include "base/same.h"
#include "platform/browser_page.h"
#include "platform/platform.h"
#include "platform/purchase_handler.h"

class IMemoryDB;

/// What all editions share: what a sign-in gives, worlds, and purchases from the first question to the confirmation.
class PlatformBase : public Kept, public IPlatform {
 public:
  Task<> Initialize() override { co_return; }
  Task<bool> OpenStore() override;
  Task<bool> ProcessPendingTransactions() override;
  bool IsPaymentUnsure() override { return !opening.IsDone() || !Unsure().empty(); }
  std::vector<Platform::StrandedPayment> StrandedPayments() const override;
  void HasTold(const Platform::StrandedPayment& payment) override;
  Task<Platform::PurchaseResult> Purchase(std::int64_t platformProductMasterId, int quantity,
                                          std::string productIcon) override;
  Task<bool> LoginWorld(std::int64_t worldMasterId) override;
  void CopyToClipboard(const std::string& text) override;

 protected:
  PlatformBase(IApplicationConfiguration& configuration, IApiClient& api, IMemoryDB& db)
      : configuration(configuration), api(api), db(db) {}

  virtual IInAppPurchaseHandler& Handler() = 0;
  /// What this edition's store calls a product.
  virtual text PlatformProductMaster::* ProductId() const = 0;
  /// Gives the server a receipt, and says what has become of it. It can be given again, so no player is asked.
  virtual Task<VantorProcessReceiptResults> PostPurchase(StorePurchase purchase);
  /// Asks the edition's store to sell. Not every edition has one that can be asked again.
  virtual Task<bool> StartStore() { co_return Handler().Initialized(); }

  template <class Payload, class Answer>
  Task<VantorProcessReceiptResults> PostReceipt(const Op<one<Answer>(Payload)>& endpoint, StorePurchase purchase) {
    if (!purchase.Signature) {
      Log::Error("Signature must not be null");
      co_return VantorProcessReceiptResults::Failed;
    }
    Payload payload{.ApplicationId = api.Environment()->AppId,
                    .Receipt = purchase.Receipt,
                    .ReceiptSignature = *purchase.Signature};
    auto answer = co_await api.Meanwhile(endpoint, payload);
    co_return answer ? answer->Result : VantorProcessReceiptResults::CouldNotConfirm;
  }

  /// `data` is what a platform hands over: a packed answer of the game's server.
  SignInResult SignIn(std::string_view data, const GetTokenResult& page = {});
  Task<SignInResult> SignIn(std::string viewerId, std::string oneTimeToken);
  Task<SignInResult> SignInByDeviceUniqueIdentifier();
  Task<SignInResult> SignInThroughFrame(IJSInterop& page);
  SignInResult ProcessAuthResult(const one<AuthResult>& authResult, const GetTokenResult& page = {});

  IApplicationConfiguration& configuration;
  IApiClient& api;
  IMemoryDB& db;
  Task<bool> opening;  // of the store, by the last that has asked

 private:
  Task<Platform::PurchaseResult> Pay(std::string productId);
  /// Credits what was paid for a product, and is true when there was something. It goes on when whoever asked for it
  /// leaves, and whoever asks meanwhile hears of the same.
  Task<bool> CreditPaid(std::string productId);
  Task<bool> CreditPaidNow(std::string productId);
  Task<bool> Credit(StorePurchase purchase);
  void TakePending();
  /// Why one that has not been credited is still open, and so can't be paid again.
  Platform::PurchaseFailedReason StateOf(const StorePurchase& purchase) const;
  Platform::PurchaseFailedReason WhatIsOpen(const std::string& productId);
  /// Products whose payment may still be credited by itself.
  std::set<std::string> Unsure();

  std::pair<std::int64_t, std::string> lastPlayer;  // world and code
  std::vector<StorePurchase> uncredited;            // The store has the money, and tells of it again at the next start.
  std::set<std::string> refused;                    // of these, by their transactions: for good
  std::map<std::string, Task<bool>> crediting;      // by product
  /// What still hangs holds up nothing in the next game: a receipt can be given again.
  CompositeDisposable leaving = SameGame::WhenOver([this] { crediting.clear(); });
};
