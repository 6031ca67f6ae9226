#include "platform/desktop_store.h"

#include "api/connection/api_client.h"
#include "api/records/response.h"
#include "base/ask_again.h"
#include "base/convert.h"
#include "base/json.h"
#include "base/log.h"
#include "engine/device.h"
#include "engine/http.h"
#include "engine/preferences.h"

namespace {

/// The number under which a product has been ordered, as long as nobody knows what came of it. The program may end
/// meanwhile.
constexpr auto Orders = "Order/";
std::string OrderOf(const std::string& productId) { return Orders + productId; }
/// Whether a purchase has been granted, as long as the store doesn't know it.
std::string IsGranted(const std::string& transactionId) { return "Granted/" + transactionId; }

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
  if (viewerId.empty()) co_return std::unexpected("it is no store, or does not know the player");
  for (auto& open : (*welcome)["open"].Items()) Tell(PurchaseFrom(open));
  co_return {};
}

/// What has been granted belongs to whoever played then, and only has to be closed.
void VantorDesktopStore::Tell(StorePurchase purchase) {
  if (Preferences::Get(IsGranted(purchase.TransactionId)).empty()) OnAnswered(std::move(purchase));
  else Confirm(purchase);
}

void VantorDesktopStore::Buy(std::string productId, std::string developerPayload) {
  BuyNow(std::move(productId), std::move(developerPayload)).Forget();
}

Task<> VantorDesktopStore::BuyNow(std::string productId, std::string developerPayload) {
  auto order = std::to_string(Device::Now().Ticks);
  Preferences::Set(OrderOf(productId), order);
  beingSold.insert(productId);
  auto sold = co_await Ask("buy", {{"productId", productId}, {"developerPayload", developerPayload}, {"order", order}});
  if (!sold) Log::Error("The store did not answer: " + sold.error());
  auto outcome = Read(productId, sold);
  if (!outcome && outcome.error() == PurchaseFailureReason::Unknown) outcome = co_await Recall(productId);
  beingSold.erase(productId);
  OnAnswered(std::move(outcome));
}

/// When an answer was lost, only the store knows whether it has sold. It tells what it has sold by this order, and if that
/// is nothing, it never will.
Task<StoreOutcome> VantorDesktopStore::Recall(std::string productId) {
  co_return Read(productId, co_await Ask("recall", {{"order", Preferences::Get(OrderOf(productId))}}));
}

/// An answer that says neither yes nor no leaves the order open. A store that is still selling gives such a one.
StoreOutcome VantorDesktopStore::Read(const std::string& productId, const std::expected<Value, std::string>& answer) {
  using enum PurchaseFailureReason;
  if (!answer) return std::unexpected(Unknown);
  StoreOutcome outcome = PurchaseFrom(*answer);
  if (auto& failure = (*answer)["failure"]; !failure.IsNothing()) {
    outcome = std::unexpected(static_cast<PurchaseFailureReason>(failure.AsWhole()));
  }
  bool isClear = outcome ? !outcome->TransactionId.empty()
                         : outcome.error() != ExistingPurchasePending && outcome.error() != Unknown;
  if (!isClear) return std::unexpected(Unknown);
  Preferences::Remove(OrderOf(productId));
  return outcome;
}

std::set<std::string> VantorDesktopStore::Unsure() const {
  auto ordered = Preferences::Below(Orders);
  return {ordered.begin(), ordered.end()};
}

Task<> VantorDesktopStore::TellLost(std::string productId) {
  if (beingSold.contains(productId) || Preferences::Get(OrderOf(productId)).empty()) co_return;
  if (auto sold = co_await Recall(std::move(productId))) Tell(std::move(*sold));
}

void VantorDesktopStore::Confirm(const StorePurchase& purchase) {
  Preferences::Set(IsGranted(purchase.TransactionId), "1");
  ConfirmUntilHeard(purchase.TransactionId).Forget();
}

Task<> VantorDesktopStore::ConfirmUntilHeard(std::string transactionId) {
  constexpr int Most = 10;  // the next start goes on
  auto confirm = [this, transactionId] { return HasConfirmed(transactionId); };
  if (!co_await confirm()) co_await AskAgainUntil(confirm, Most);
}

Task<bool> VantorDesktopStore::HasConfirmed(std::string transactionId) {
  auto confirmed = co_await Ask("confirm", {{"transactionId", transactionId}});
  if (confirmed) Preferences::Remove(IsGranted(transactionId));
  else Log::Warning("A purchase stays open at the store: " + confirmed.error());
  co_return confirmed.has_value();
}
