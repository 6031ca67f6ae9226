#pragma once

#include <map>

#include "api/connection/api_client.h"
#include "api/records/account.h"
#include "api/records/shop.h"
#include "platform/browser_page.h"
#include "platform/platform.h"
#include "platform/purchase_handler.h"

class IMemoryDB;

/// What all editions share: what a sign-in gives, worlds, and purchases from the first question to the confirmation.
class PlatformBase : public Kept, public IPlatform {
 public:
  Task<> Initialize() override { co_return; }
  Task<bool> ProcessPendingTransactions() override;
  bool IsPaymentUnsure() override { return Handler().IsUnsure(); }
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
  /// Gives the server a receipt. An error when it has not credited it. `isQuiet` where no player waits.
  virtual Task<std::optional<ApiError>> PostPurchase(StorePurchase purchase, bool isQuiet);

  template <class Payload, class Answer>
  Task<std::optional<ApiError>> PostReceipt(const Op<one<Answer>(Payload)>& endpoint, StorePurchase purchase,
                                            bool isQuiet) {
    if (!purchase.Signature) co_return ApiError{FailureReasons::Refused, "Signature must not be null"};
    Payload payload{.ApplicationId = api.Environment()->AppId,
                    .Receipt = purchase.Receipt,
                    .ReceiptSignature = *purchase.Signature};
    auto answer = co_await (isQuiet ? api.Quietly(endpoint, payload) : api(endpoint, payload));
    if (!answer) co_return answer.Error();
    co_return RefusalOf(answer->Result);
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

 private:
  static std::optional<ApiError> RefusalOf(VantorProcessReceiptResults result);
  enum class Credits { Done, Refused, Unconfirmed };
  using Credited = std::map<std::string, Credits>;  // what became of each product
  Task<Credits> Credit(StorePurchase purchase, bool isQuiet);
  /// Credits the purchases whose answers came when nobody waited for them. It goes on when whoever asked for it leaves,
  /// and whoever asks meanwhile hears of the same ones.
  Task<Credited> CreditPending();
  Task<Credited> CreditAllPending();
  Task<Credited> CreditAfter(Task<Credited> others, StorePurchase purchase);

  std::pair<std::int64_t, std::string> lastPlayer;  // world and code
  Task<Credited> crediting;
  std::vector<StorePurchase> paidElsewhere;  // in other worlds, until the player is there again
};
