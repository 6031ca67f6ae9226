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
  constexpr auto Unknown = PurchaseFailureReason::Unknown;
  if (unsure.contains(productId)) {
    if (auto paid = co_await FindWhatWasPaid(productId)) co_return Tell(*paid);
    if (unsure.contains(productId)) co_return OnAnswered(std::unexpected(Unknown));
  }
  auto sold = co_await Ask("buy", {{"productId", productId}, {"developerPayload", developerPayload}});
  if (!sold) {
    Log::Error("The store did not answer: " + sold.error());
    unsure.insert(productId);
    if (auto paid = co_await FindWhatWasPaid(productId)) co_return Tell(*paid);
    co_return OnAnswered(std::unexpected(Unknown));
  }
  if (auto& failure = (*sold)["failure"]; !failure.IsNothing()) {
    co_return OnAnswered(std::unexpected(static_cast<PurchaseFailureReason>(failure.AsWhole())));
  }
  Tell(PurchaseFrom(*sold));
}

/// When an answer was lost, only the store knows whether it has sold. Nobody shall pay twice.
Task<std::optional<StorePurchase>> VantorDesktopStore::FindWhatWasPaid(std::string productId) {
  auto welcome = co_await Ask("start", {});
  if (!welcome) co_return std::nullopt;
  unsure.erase(productId);
  for (auto& open : (*welcome)["open"].Items()) {
    auto purchase = PurchaseFrom(open);
    if (purchase.ProductId == productId && !told.contains(purchase.TransactionId)) co_return purchase;
  }
  co_return std::nullopt;
}

void VantorDesktopStore::Confirm(const StorePurchase& purchase) {
  [](Task<std::expected<Value, std::string>> asking) -> Task<> {
    auto confirmed = co_await std::move(asking);
    if (!confirmed) Log::Warning("A purchase stays open at the store: " + confirmed.error());
  }(Ask("confirm",
        {{"transactionId", purchase.TransactionId}})).Forget();
}
