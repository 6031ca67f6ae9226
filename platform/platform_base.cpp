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
#include "base/same.h"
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
  player.Token = answer->String;
  if (std::exchange(player.WorldMasterId, worldMasterId) != worldMasterId) player.UserCode.clear();
  auto& [world, code] = lastPlayer;
  bool isKnown = !code.empty() && !player.UserCode.empty();  // who is new has no code yet
  bool isAnother = world != worldMasterId || (isKnown && code != player.UserCode);
  if (world && isAnother) SamePlayer::End();
  if (isAnother || !player.UserCode.empty()) lastPlayer = {worldMasterId, player.UserCode};
  co_return true;
}

void PlatformBase::CopyToClipboard(const std::string& text) { Device::CopyToClipboard(text); }

Task<std::optional<ApiError>> PlatformBase::PostPurchase(StorePurchase, bool) {
  co_return ApiError{FailureReasons::Refused, "this edition cannot have purchases credited"};
}

std::optional<ApiError> PlatformBase::RefusalOf(VantorProcessReceiptResults result) {
  using enum VantorProcessReceiptResults;
  if (result == Failed) return ApiError{FailureReasons::Refused, "the receipt is not accepted"};
  if (result == TemporaryIssuesTryAgain || result == CouldNotConfirm)
    return ApiError{FailureReasons::Failed, std::string(name_of(result))};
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
  auto earlier = co_await CreditPending();
  auto isCredited = [&](const Credited& credited) {
    auto credit = credited.find(productId);
    return credit != credited.end() && credit->second == Credits::Done;
  };
  if (isCredited(earlier)) co_return {None};          // by an attempt that was lost, or left
  if (Handler().IsUnsure()) co_return {Unconfirmed};  // nobody shall pay twice
  if (std::ranges::count(paidElsewhere, productId, &StorePurchase::ProductId)) {
    Log::Warning(productId + " was paid in another world, and has to be credited there first");
    co_return {CanNotPurchase};
  }

  auto check = co_await api(PostApiPaymentVantorCanStart,
                            {.ProductId = productId, .Price = product->Price, .Quantity = quantity});
  if (!check) co_return {ApiError};
  if (!check->CanStart) co_return {CanNotPurchase};
  auto lastWorld = Preferences::Get(PaidInWorld(productId));  // one may be paid that nobody has credited yet
  Preferences::Set(PaidInWorld(productId), std::to_string(player.WorldMasterId));
  auto paid = co_await Handler().Purchase(productId);
  if (!paid && paid.error() != PurchaseFailureReason::Unknown) {
    Preferences::Set(PaidInWorld(productId), lastWorld);
    co_return {paid.error() == PurchaseFailureReason::UserCancelled ? UserCanceled : PaymentError};
  }
  if (paid) {
    crediting = CreditAfter(crediting, *paid);
    auto credit = (co_await OnItsOwn(crediting)).at(paid->ProductId);
    if (credit != Credits::Unconfirmed) co_return {credit == Credits::Done ? None : ApiError};
  }
  // Where an answer was lost, the next one often comes.
  if (isCredited(co_await CreditPending())) co_return {None};
  co_return {Handler().IsUnsure() ? Unconfirmed : PaymentError};
}

Task<PlatformBase::Credits> PlatformBase::Credit(StorePurchase purchase, bool isQuiet) {
  auto world = Preferences::Get(PaidInWorld(purchase.ProductId));
  if (!world.empty() && world != std::to_string(player.WorldMasterId)) {
    paidElsewhere.push_back(std::move(purchase));
    co_return Credits::Refused;
  }
  if (auto refusal = co_await PostPurchase(purchase, isQuiet)) {
    Log::Error(refusal->Message);
    // It stays open at the store, which tells it again at the next start. One that the server has not heard of, or not
    // answered, is tried again before anything else is paid.
    if (refusal->Reason == FailureReasons::Refused) co_return Credits::Refused;
    Handler().KeepPending(std::move(purchase));
    co_return Credits::Unconfirmed;
  }
  Handler().ConfirmPendingTransaction(purchase);
  Preferences::Remove(PaidInWorld(purchase.ProductId));
  co_return Credits::Done;
}

Task<bool> PlatformBase::ProcessPendingTransactions() {
  auto credited = co_await CreditPending();
  co_return std::ranges::any_of(credited, [](auto& product) { return product.second == Credits::Done; });
}

Task<PlatformBase::Credited> PlatformBase::CreditPending() {
  if (crediting.IsDone()) crediting = CreditAllPending();
  return crediting;
}

Task<PlatformBase::Credited> PlatformBase::CreditAfter(Task<Credited> others, StorePurchase purchase) {
  co_await Until([&] { return others.IsDone(); });
  auto product = purchase.ProductId;
  co_return {{product, co_await Credit(std::move(purchase), false)}};
}

Task<PlatformBase::Credited> PlatformBase::CreditAllPending() {
  co_await Handler().CatchUp();
  auto paid = std::exchange(paidElsewhere, {});
  while (auto answer = Handler().GetPendingPurchaseOrDefault()) {
    if (*answer) paid.push_back(**answer);
  }
  Credited credited;
  for (auto& purchase : paid) {
    auto credit = co_await Credit(purchase, true);
    auto [product, isFirst] = credited.emplace(purchase.ProductId, credit);
    if (!isFirst && credit == Credits::Done) product->second = credit;
  }
  co_return credited;
}
