#include "platform/platform_base.h"

#include <fmt/format.h>

#include "api/endpoints/account.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/goods.h"
#include "api/records/response.h"
#include "api/store/lost_answers.h"
#include "api/store/memory_db.h"
#include "base/base64.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/turns.h"
#include "engine/device.h"
#include "engine/preferences.h"

namespace {

std::optional<std::chrono::year_month_day> ParseBirthday(std::string date) {
  std::ranges::replace(date, '/', '-');
  auto at = FromIso(date);
  if (!at) return {};
  return std::chrono::floor<std::chrono::days>(std::chrono::sys_time(at->SinceUnix()));
}

/// Where a product is being paid. A receipt is credited to whoever shows it, and the store may tell of it only after the
/// next start, when somebody else plays: the player of another world.
std::string PaidInWorld(const std::string& productId) { return "PaidInWorld/" + productId; }

}  // namespace

void IPlatform::SignOut() {
  player.Token.clear();
  player.NickName.clear();
  player.Birthday.reset();
}

SignInResult PlatformBase::ProcessAuthResult(const one<AuthResult>& authResult, const GetTokenResult& page) {
  if (!authResult || authResult->IsMaintenance) {
    player = {.UserCode = player.UserCode};
    return {authResult ? SignInFailedReasonTypes::Maintenance : SignInFailedReasonTypes::NotAuthenticated};
  }
  player = {.Token = authResult->Token,
            .NickName = page.nickname,
            .UserCode = authResult->UserCode,
            .WorldMasterId = authResult->WorldId,
            .Birthday = ParseBirthday(page.birthday),
            .IsPrologueClear = authResult->IsPrologueClear};
  return {};
}

SignInResult PlatformBase::SignIn(std::string_view data, const GetTokenResult& page) {
  auto begin = data.find_first_not_of('"'), end = data.find_last_not_of('"');
  auto bytes = FromBase64(begin == data.npos ? "" : data.substr(begin, end - begin + 1));
  auto answer = bytes ? ReadApiResponse<one<AuthResult>>(*bytes) : std::unexpected("it is not Base64");
  if (!answer) {
    Log::Error("The sign-in data cannot be read: " + answer.error());
    return ProcessAuthResult({});
  }
  for (auto& fault : answer->Errors) Log::Info(fmt::format("{}: {}", fault->ErrorCode, fault->Message));
  return answer->Errors.empty() ? ProcessAuthResult(answer->Result, page) : ProcessAuthResult({});
}

Task<SignInResult> PlatformBase::SignIn(std::string viewerId, std::string oneTimeToken) {
  auto answer = co_await api(PostApiAccountVantorAuthClient, {.ViewerId = viewerId, .OnetimeToken = oneTimeToken});
  for (auto& error : answer.Errors) Log::Error(fmt::format("{}: {}", error.ErrorCode, error.Message));
  co_return ProcessAuthResult(answer.Data);
}

Task<SignInResult> PlatformBase::SignInByDeviceUniqueIdentifier() {
  auto answer = co_await api(PostApiDebugGetToken, Device::UniqueIdentifier());
  co_return ProcessAuthResult(answer.Data);
}

Task<SignInResult> PlatformBase::SignInThroughFrame(IJSInterop& page) {
  auto token = co_await page.GetTokenAsync();
  co_return token.success ? SignIn(token.data, token) : ProcessAuthResult({});
}

/// The server ends the sign-in by which it is asked. Where its answer is lost, the player signs in anew.
Task<bool> PlatformBase::LoginWorld(std::int64_t worldMasterId) {
  auto answer = co_await api(PostApiWorldsLogin, worldMasterId);
  if (IsLost(answer) && (co_await SignInAsync()).IsSuccess()) answer = co_await api(PostApiWorldsLogin, worldMasterId);
  if (IsLost(answer)) ClearToken();
  if (!answer || answer->String.empty()) co_return false;
  // What somebody else wanted to have written would now be written into this player's records.
  if (std::exchange(enteredWorld, worldMasterId) != worldMasterId) Turns::DropWaiting();
  player.Token = answer->String;
  if (std::exchange(player.WorldMasterId, worldMasterId) != worldMasterId) player.UserCode.clear();
  co_return true;
}

void PlatformBase::CopyToClipboard(const std::string& text) { Device::CopyToClipboard(text); }

Task<std::optional<ApiError>> PlatformBase::PostPurchase(StorePurchase) {
  co_return ApiError{.ErrorCode = "edition", .Message = "this edition cannot have purchases credited"};
}

/// Without a code it is no answer yet, and the receipt is shown again.
std::optional<ApiError> PlatformBase::RefusalOf(VantorProcessReceiptResults result) {
  using enum VantorProcessReceiptResults;
  if (result == Failed) return ApiError{.ErrorCode = name_of(result), .Message = "the receipt is not accepted"};
  if (result == TemporaryIssuesTryAgain || result == CouldNotConfirm) return ApiError{.Message = name_of(result)};
  return std::nullopt;
}

Task<Platform::PurchaseResult> PlatformBase::Purchase(std::int64_t platformProductMasterId, int quantity,
                                                      std::string productIcon) {
  using enum Platform::PurchaseFailedReason;
  if (!Handler().Initialized()) co_return {NotInitialized};
  auto product = db.PlatformProductsMaster[platformProductMasterId];
  std::string productId((*product).*ProductId());
  if (productId.empty()) {
    Log::Error(fmt::format("The product {} is not sold here", platformProductMasterId));
    co_return {CanNotPurchase};
  }
  Handler().SetProductIcon(productId, std::move(productIcon));
  auto credited = co_await CreditPending();
  if (std::ranges::count(credited, productId)) co_return {None};  // by an attempt that was lost, or left
  if (std::ranges::count(paidElsewhere, productId, &StorePurchase::ProductId)) {
    Log::Warning(productId + " was paid in another world, and has to be credited there first");
    co_return {CanNotPurchase};
  }

  auto check = co_await api(PostApiPaymentVantorCanStart,
                            {.ProductId = productId, .Price = product->Price, .Quantity = quantity});
  if (!check) co_return {ApiError};
  if (!check->CanStart) co_return {CanNotPurchase};
  auto earlier = Preferences::Get(PaidInWorld(productId));  // one may be paid that nobody has credited yet
  Preferences::Set(PaidInWorld(productId), std::to_string(player.WorldMasterId));
  auto paid = co_await Handler().Purchase(productId);
  if (!paid) {
    bool isUnpaid = paid.error() != PurchaseFailureReason::Unknown;
    if (isUnpaid) Preferences::Set(PaidInWorld(productId), earlier);
    co_return {paid.error() == PurchaseFailureReason::UserCancelled ? UserCanceled : PaymentError};
  }
  crediting = CreditAfter(crediting, *paid);
  credited = co_await OnItsOwn(crediting);
  co_return {credited.empty() ? ApiError : None};
}

Task<bool> PlatformBase::Credit(StorePurchase purchase) {
  auto world = Preferences::Get(PaidInWorld(purchase.ProductId));
  if (!world.empty() && world != std::to_string(player.WorldMasterId)) {
    paidElsewhere.push_back(std::move(purchase));
    co_return false;
  }
  if (auto refusal = co_await PostPurchase(purchase)) {
    Log::Error(refusal->Message);
    // It stays open at the store, which tells it again at the next start. One that the server has not heard of, or not
    // answered, is tried again before anything else is paid.
    bool isAnswered = !refusal->ErrorCode.empty() && refusal->IsTold();
    if (!isAnswered) Handler().KeepPending(std::move(purchase));
    co_return false;
  }
  Handler().ConfirmPendingTransaction(purchase);
  Preferences::Remove(PaidInWorld(purchase.ProductId));
  co_return true;
}

Task<bool> PlatformBase::ProcessPendingTransactions() { co_return !(co_await CreditPending()).empty(); }

Task<std::vector<std::string>> PlatformBase::CreditPending() {
  if (crediting.IsDone()) crediting = CreditAllPending();
  return crediting;
}

Task<std::vector<std::string>> PlatformBase::CreditAfter(Task<std::vector<std::string>> others,
                                                         StorePurchase purchase) {
  co_await Until([&] { return others.IsDone(); });
  if (!co_await Credit(purchase)) co_return {};
  co_return {purchase.ProductId};
}

Task<std::vector<std::string>> PlatformBase::CreditAllPending() {
  auto paid = std::exchange(paidElsewhere, {});
  while (auto answer = Handler().GetPendingPurchaseOrDefault()) {
    if (*answer) paid.push_back(**answer);
  }
  std::vector<std::string> credited;
  for (auto& purchase : paid) {
    if (co_await Credit(purchase)) credited.push_back(purchase.ProductId);
  }
  co_return credited;
}
