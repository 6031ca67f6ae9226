#include "platform/purchase_handler.h"

#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "base/at_end.h"
#include "base/convert.h"
#include "base/json.h"
#include "base/log.h"
#include "engine/http.h"

namespace {

/// The products that are sold at one store, in the order of the game's definitions.
std::vector<std::string> ProductsOf(const IMemoryDB& db, text PlatformProductMaster::* idAtStore) {
  std::vector<std::string> ids;
  for (auto product : db.PlatformProductsMaster) {
    std::string id((*product).*idAtStore);
    if (!id.empty()) ids.push_back(std::move(id));
  }
  return ids;
}

}  // namespace

InAppPurchaseHandlerBase::InAppPurchaseHandlerBase(IStore& store) : store(store) {
  subscriptions += store.OnAnswered.Subscribe([this](const StoreOutcome& answer) { Receive(Read(answer)); });
}

Task<bool> InAppPurchaseHandlerBase::StartStore(std::vector<std::string> productIds) {
  Log::Info(fmt::format("Loaded {} products", productIds.size()));
  auto started = co_await store.Start(std::move(productIds));
  if (!started) Log::Error("The store did not start: " + started.error());
  initialized = started.has_value();
  co_return initialized;
}

std::optional<PurchaseFailureReason> InAppPurchaseHandlerBase::ValidatePurchase(const std::string&) const {
  if (!initialized) return PurchaseFailureReason::PurchasingUnavailable;
  if (!pending.empty() || active) return PurchaseFailureReason::ExistingPurchasePending;
  return {};
}

Task<StoreOutcome> InAppPurchaseHandlerBase::Purchase(std::string productId) {
  if (auto refusal = ValidatePurchase(productId)) {
    Log::Warning(fmt::format("{} cannot be bought now: reason {}", productId, static_cast<int>(*refusal)));
    co_return std::unexpected(*refusal);
  }
  Log::Info("Initiating purchase: " + productId);
  auto purchase = active.emplace();  // a store may answer at once
  wanted = productId;
  AtEnd forget([this] { active.reset(); });
  store.Buy(std::move(productId), DeveloperPayload());
  co_return co_await purchase;
}

void InAppPurchaseHandlerBase::Receive(StoreOutcome answer) {
  if (answer) {
    Log::Info(fmt::format("Processing purchase: {} of {}", answer->TransactionId, answer->ProductId));
  } else {
    Log::Error(fmt::format("Purchase Failed: {}", static_cast<int>(answer.error())));
  }
  bool isWanted = !answer || answer->ProductId == wanted;  // or one of before, whose answer was lost
  if (active && !active->IsCompleted() && isWanted) return active->Complete(std::move(answer));
  pending.push_back(std::move(answer));
}

std::optional<StoreOutcome> InAppPurchaseHandlerBase::GetPendingPurchaseOrDefault() {
  if (pending.empty()) return {};
  auto oldest = std::move(pending.front());
  pending.pop_front();
  return oldest;
}

std::set<std::string> InAppPurchaseHandlerBase::Unsure() const {
  auto unsure = store.Unsure();
  if (active) unsure.insert(wanted);
  for (auto& answer : pending) {
    if (answer) unsure.insert(answer->ProductId);
  }
  return unsure;
}

void InAppPurchaseHandlerBase::ConfirmPendingTransaction(const StorePurchase& purchase) {
  store.Confirm(purchase);
  Log::Info("Purchase: " + purchase.TransactionId + " Finished Validation");
}

Task<bool> VantorInAppPurchaseHandler::Initialize(IVantorStore::Credentials player, std::string productsUrl) {
  store.SignIn(std::move(player));
  auto products = productsUrl.empty() ? ProductsOf(db, &PlatformProductMaster::VantorProductId)
                                      : co_await LoadProducts(std::move(productsUrl));
  co_return co_await StartStore(std::move(products));
}

Task<std::vector<std::string>> VantorInAppPurchaseHandler::LoadProducts(std::string url) {
  auto answer = co_await http.Send(
      {.Url = url,
       .Headers = {{"Cache-Control", "no-cache, no-store, must-revalidate"}, {"Pragma", "no-cache"}, {"Expires", "0"}},
       .IsCall = true});
  if (answer.State != HttpState::Finished || answer.StatusCode != 200) {
    Log::Warning(fmt::format("Failed to download products from {}: Status code is {}", url, answer.StatusCode));
    co_return {};
  }
  std::vector<std::string> products;
  if (auto list = ReadJson(answer.Body)) {
    FromValue(*list, products);
  } else {
    Log::Error("Failed to deserialize products: " + list.error());
  }
  co_return products;
}

std::string VantorInAppPurchaseHandler::DeveloperPayload() const {
  // The store shows this page of terms with each purchase.
  std::string terms = std::string(api.Environment()->BackendUrl) + "/commerce.html";
  return WriteJson(Value::Object{{"VantorGamesTerms", Value::Object{{"PeriodTimeDescription", ""},
                                                                    {"TermOfDelivery", terms},
                                                                    {"TermOfPayment", terms},
                                                                    {"ReturnPolicy", terms}}}});
}

Task<> AppleAppStoreInAppPurchaseHandler::Initialize() {
  if (!co_await StartStore(ProductsOf(db, &PlatformProductMaster::AppStoreProductId))) co_return;
  if (auto restored = co_await store.RestoreTransactions(); !restored) {
    Log::Warning("Open purchases were not told: " + restored.error());
  }
}

std::optional<PurchaseFailureReason> AppleAppStoreInAppPurchaseHandler::ValidatePurchase(
    const std::string& productId) const {
  if (auto refusal = InAppPurchaseHandlerBase::ValidatePurchase(productId)) return refusal;
  if (!store.CanMakePayments()) return PurchaseFailureReason::PurchasingUnavailable;
  if (!store.IsForSale(productId)) return PurchaseFailureReason::ProductUnavailable;
  return {};
}

Task<> GooglePlayInAppPurchaseHandler::Initialize() {
  co_await StartStore(ProductsOf(db, &PlatformProductMaster::GooglePlayProductId));
}

std::optional<PurchaseFailureReason> GooglePlayInAppPurchaseHandler::ValidatePurchase(
    const std::string& productId) const {
  if (auto refusal = InAppPurchaseHandlerBase::ValidatePurchase(productId)) return refusal;
  if (!store.IsForSale(productId)) return PurchaseFailureReason::ProductUnavailable;
  return {};
}

StoreOutcome GooglePlayInAppPurchaseHandler::Read(StoreOutcome answer) const {
  if (!answer) return answer;
  // The receipt is JSON with a text that is JSON again, where what the game's server checks stands.
  auto receipt = ReadJson(answer->Receipt);
  auto signedText = receipt ? ReadJson((*receipt)["Payload"].AsText()) : receipt;
  if (!signedText || !signedText->IsObject()) {
    Log::Error("Unexpected receipt data");
    return std::unexpected(PurchaseFailureReason::Unknown);
  }
  answer->Receipt = (*signedText)["json"].AsText();
  answer->Signature = (*signedText)["signature"].AsText();
  return answer;
}
