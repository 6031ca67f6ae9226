#include "platform/desktop_store.h"

#include "api/connection/api_client.h"
#include "api/records/response.h"
#include "base/convert.h"
#include "base/json.h"
#include "base/log.h"
#include "engine/http.h"

namespace {

StorePurchase PurchaseFrom(const Value& told) {
  return {.ProductId = told["productId"].AsText(),
          .TransactionId = told["transactionId"].AsText(),
          .Receipt = told["receipt"].AsText(),
          .Signature = told["signature"].AsText()};
}

}  // namespace

Task<std::expected<Value, std::string>> VantorDesktopStore::Ask(std::string what, Value::Object question) {
  std::string service(api.Environment()->PaymentHandlerUrl);
  if (service.empty()) co_return std::unexpected("the environment names no store");
  question.emplace_back("openId", player.OpenId);
  question.emplace_back("accessToken", player.AccessToken);
  auto answer = co_await http.Send({.Method = HttpMethod::Post,
                                    .Url = service + what,
                                    .Headers = {{"Content-Type", "application/json"}},
                                    .Body = WriteJson(question),
                                    .IsCall = true});
  if (answer.State != HttpState::Finished) co_return std::unexpected(answer.Error);
  if (answer.StatusCode != 200) co_return std::unexpected("status " + std::to_string(answer.StatusCode));
  co_return ReadJson(answer.Body);
}

Task<std::expected<void, std::string>> VantorDesktopStore::Start(std::vector<std::string> productIds) {
  products = {productIds.begin(), productIds.end()};
  auto welcome = co_await Ask("start", {});
  if (!welcome) co_return std::unexpected(welcome.error());
  viewerId = (*welcome)["viewerId"].AsText();
  for (auto& open : (*welcome)["open"].Items()) Tell(PurchaseFrom(open));
  co_return {};
}

void VantorDesktopStore::Tell(StorePurchase purchase) {
  told.insert(purchase.TransactionId);
  OnAnswered(std::move(purchase));
}

void VantorDesktopStore::Buy(std::string productId, std::string developerPayload) {
  BuyNow(std::move(productId), std::move(developerPayload)).Forget();
}

Task<> VantorDesktopStore::BuyNow(std::string productId, std::string developerPayload) {
  using enum PurchaseFailureReason;
  if (unsure.contains(productId)) {
    if ((co_await FindLost()).contains(productId)) co_return;
    if (unsure.contains(productId)) co_return OnAnswered(std::unexpected(Unknown));
  }
  auto sold = co_await Ask("buy", {{"productId", productId}, {"developerPayload", developerPayload}});
  if (!sold) {
    Log::Error("The store did not answer: " + sold.error());
    unsure.insert(productId);
    if ((co_await FindLost()).contains(productId)) co_return;
    co_return OnAnswered(std::unexpected(unsure.contains(productId) ? Unknown : PurchasingUnavailable));
  }
  if (auto& failure = (*sold)["failure"]; !failure.IsNothing()) {
    co_return OnAnswered(std::unexpected(static_cast<PurchaseFailureReason>(failure.AsWhole())));
  }
  Tell(PurchaseFrom(*sold));
}

/// When an answer was lost, only the store knows whether it has sold. Nobody shall pay twice. Yields what it tells.
Task<std::set<std::string>> VantorDesktopStore::FindLost() {
  auto lost = unsure;
  std::set<std::string> found;
  if (lost.empty()) co_return found;
  auto welcome = co_await Ask("start", {});
  if (!welcome) co_return found;
  for (auto& product : lost) unsure.erase(product);
  for (auto& open : (*welcome)["open"].Items()) {
    auto purchase = PurchaseFrom(open);
    if (!lost.contains(purchase.ProductId) || told.contains(purchase.TransactionId)) continue;
    found.insert(purchase.ProductId);
    Tell(std::move(purchase));
  }
  co_return found;
}

void VantorDesktopStore::Confirm(const StorePurchase& purchase) {
  [](Task<std::expected<Value, std::string>> asking) -> Task<> {
    auto confirmed = co_await std::move(asking);
    if (!confirmed) Log::Warning("A purchase stays open at the store: " + confirmed.error());
  }(Ask("confirm",
        {{"transactionId", purchase.TransactionId}})).Forget();
}
