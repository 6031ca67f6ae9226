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
                                    .Body = WriteJson(question)});
  if (answer.State != HttpState::Finished) co_return std::unexpected(answer.Error);
  if (answer.StatusCode != 200) co_return std::unexpected("status " + std::to_string(answer.StatusCode));
  co_return ReadJson(answer.Body);
}

Task<std::expected<void, std::string>> VantorDesktopStore::Start(std::vector<std::string> productIds) {
  products = {productIds.begin(), productIds.end()};
  auto welcome = co_await Ask("start", {});
  if (!welcome) co_return std::unexpected(welcome.error());
  viewerId = (*welcome)["viewerId"].AsText();
  for (auto& open : (*welcome)["open"].Items()) OnAnswered(PurchaseFrom(open));
  co_return {};
}

void VantorDesktopStore::Buy(std::string productId, std::string developerPayload) {
  BuyNow(std::move(productId), std::move(developerPayload)).Forget();
}

Task<> VantorDesktopStore::BuyNow(std::string productId, std::string developerPayload) {
  auto sold = co_await Ask("buy", {{"productId", productId}, {"developerPayload", developerPayload}});
  if (!sold) {
    Log::Error("The store did not answer: " + sold.error());
    OnAnswered(std::unexpected(PurchaseFailureReason::Unknown));
  } else if (auto& failure = (*sold)["failure"]; !failure.IsNothing()) {
    OnAnswered(std::unexpected(static_cast<PurchaseFailureReason>(failure.AsWhole())));
  } else {
    OnAnswered(PurchaseFrom(*sold));
  }
}

void VantorDesktopStore::Confirm(const StorePurchase& purchase) {
  [](Task<std::expected<Value, std::string>> asking) -> Task<> {
    auto confirmed = co_await std::move(asking);
    if (!confirmed) Log::Warning("A purchase stays open at the store: " + confirmed.error());
  }(Ask("confirm",
        {{"transactionId", purchase.TransactionId}})).Forget();
}
