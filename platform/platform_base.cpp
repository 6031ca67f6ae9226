/*
 * Turns the server's answers into the signed-in player, and takes purchases from the store's
 * payment to the server's credit. ProcessAuthResult replaces player as a whole; LoginWorld then
 * changes its token and world. A paid purchase waits in uncredited until the server accepts it,
 * and only then is it confirmed to the store. Preferences remember the world in which a product is
 * being paid, so a receipt that turns up after a restart does not go to another world's player.
 * StateOf judges open purchases by that note and by refused, and buying, retrying and reporting
 * follow its verdict.
 */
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
#include "engine/device.h"
#include "engine/preferences.h"

namespace {

std::optional<std::chrono::year_month_day> ParseBirthday(std::string date) {
  // FromIso gets dashes: "2000/01/31" becomes "2000-01-31". What it cannot read gives no birthday,
  // and the sign-in goes on.
  std::ranges::replace(date, '/', '-');
  auto at = FromIso(date);
  if (!at) return {};
  return std::chrono::floor<std::chrono::days>(std::chrono::sys_time(at->SinceUnix()));
}

/// Where a product is being paid. A receipt is credited to whoever shows it, and the store may tell of it only after the
/// next start, when somebody else plays: the player of another world.
std::string PaidInWorld(const std::string& productId) { return "PaidInWorld/" + productId; }
/// Whether the player knows that a payment can't be credited here. The store tells of it at each start.
std::string IsTold(const std::string& transactionId) { return "ToldOfPayment/" + transactionId; }

}  // namespace

SignInResult PlatformBase::ProcessAuthResult(const one<AuthResult>& authResult, const GetTokenResult& page) {
  if (!authResult || authResult->IsMaintenance) {
    // Drops token, world, name and birthday, so nothing goes on under the old sign-in. Only the
    // user code survives a failure.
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
  // The body may come as a quoted string. For "QUJD" with its quotes, begin is 1 and end is 4, so
  // substr(1, 4) leaves the bare text. With nothing but quotes begin is npos, and an empty text is
  // decoded.
  auto begin = data.find_first_not_of('"'), end = data.find_last_not_of('"');
  auto bytes = FromBase64(begin == data.npos ? "" : data.substr(begin, end - begin + 1));
  auto answer = bytes ? ReadApiResponse<one<AuthResult>>(*bytes) : std::unexpected("it is not Base64");
  if (!answer) {
    Log::Error("The sign-in data cannot be read: " + answer.error());
    return ProcessAuthResult({});
  }
  for (auto& fault : answer->Errors) Log::Info(fmt::format("{}: {}", fault->ErrorCode, fault->Message));
  // A result that comes together with errors is not used.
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
  // One retry at most, and only after a new sign-in, since the lost request may have ended the old
  // token. If the answer is still lost, nobody knows which token counts, so it is cleared.
  if (IsLost(answer) && (co_await SignInAsync()).IsSuccess()) answer = co_await api(PostApiWorldsLogin, worldMasterId);
  if (IsLost(answer)) ClearToken();
  if (!answer || answer->String.empty()) co_return false;
  player.Token = answer->String;
  // A user code belongs to one world and is dropped when the world changes. Entering the same
  // world again keeps it.
  if (std::exchange(player.WorldMasterId, worldMasterId) != worldMasterId) player.UserCode.clear();
  auto& [world, code] = lastPlayer;
  bool isKnown = !code.empty() && !player.UserCode.empty();  // who is new has no code yet
  // Codes are compared only when both are known. After {3, "A"}, world 3 without a code counts as
  // the same player and "A" stays remembered; world 3 with "B", or world 4, is another one and
  // ends what belonged to the last.
  bool isAnother = world != worldMasterId || (isKnown && code != player.UserCode);
  if (world && isAnother) SamePlayer::End();
  if (isAnother || !player.UserCode.empty()) lastPlayer = {worldMasterId, player.UserCode};
  co_return true;
}

void PlatformBase::CopyToClipboard(const std::string& text) { Device::CopyToClipboard(text); }

Task<VantorProcessReceiptResults> PlatformBase::PostPurchase(StorePurchase) {
  Log::Error("this edition cannot have purchases credited");
  co_return VantorProcessReceiptResults::Failed;
}

// ---- Purchases

Task<bool> PlatformBase::OpenStore() {
  if (Handler().Initialized()) co_return true;
  // A start still under way is joined. One that is done while the handler is not initialized has
  // failed, so a new one begins.
  if (opening.IsDone()) opening = StartStore();
  co_return co_await OnItsOwn(opening);
}

Task<Platform::PurchaseResult> PlatformBase::Purchase(std::int64_t platformProductMasterId, int quantity,
                                                      std::string productIcon) {
  using enum Platform::PurchaseFailedReason;
  SameGame isHere;
  if (!co_await OpenStore()) co_return {NotInitialized};
  auto product = db.PlatformProductsMaster[platformProductMasterId];
  std::string productId((*product).*ProductId());
  if (productId.empty()) {
    Log::Error(fmt::format("The product {} is not sold here", platformProductMasterId));
    co_return {CanNotPurchase};
  }
  Handler().SetProductIcon(productId, std::move(productIcon));
  // Earlier payments are settled before the server is asked whether a new one may start. If one is
  // credited now, that is the purchase the player wanted, and no second payment is made.
  if (co_await CreditPaid(productId)) co_return {None};                   // by an attempt that was lost, or left
  if (auto open = WhatIsOpen(productId); open != None) co_return {open};  // nobody shall pay twice

  if (!isHere) co_return {UserCanceled};  // and may be signed out by now
  auto check = co_await api(PostApiPaymentVantorCanStart,
                            {.ProductId = productId, .Price = product->Price, .Quantity = quantity});
  if (!check) co_return {ApiError};
  if (!check->CanStart) co_return {CanNotPurchase};
  if (!isHere) co_return {UserCanceled};                   // whoever has left buys nothing
  co_return co_await OnItsOwn(Pay(std::move(productId)));  // whoever leaves has paid all the same
}

Task<Platform::PurchaseResult> PlatformBase::Pay(std::string productId) {
  using enum Platform::PurchaseFailedReason;
  auto lastWorld = Preferences::Get(PaidInWorld(productId));  // the store may still tell of one from there
  // Written before the store is asked, because the game may end while the payment runs, and the
  // receipt would then come without its world.
  Preferences::Set(PaidInWorld(productId), std::to_string(player.WorldMasterId));
  auto paid = co_await Handler().Purchase(productId);
  if (paid) uncredited.push_back(*paid);
  bool isCredited = co_await CreditPaid(productId);
  // Where an answer was lost, the next one often comes.
  if (WhatIsOpen(productId) == Unconfirmed) isCredited |= co_await CreditPaid(productId);
  if (auto open = WhatIsOpen(productId); open != None) co_return {open};
  if (paid || isCredited) co_return {None};
  // Reached only when nothing was paid, credited or left open, so the note returns to its former
  // value and an older payment keeps its world. It also means that paid holds an error to read.
  Preferences::Set(PaidInWorld(productId), lastWorld);
  co_return {paid.error() == PurchaseFailureReason::UserCancelled ? UserCanceled : PaymentError};
}

Task<bool> PlatformBase::ProcessPendingTransactions() {
  std::vector<Task<bool>> all;
  // All are begun before the first is awaited. The |= below does not stop at the first true, so
  // each one is waited for.
  for (auto& product : Unsure()) all.push_back(CreditPaid(product));
  bool isCredited = false;
  for (auto& one : all) isCredited |= co_await std::move(one);
  co_return isCredited;
}

Task<bool> PlatformBase::CreditPaid(std::string productId) {
  auto& last = crediting[productId];
  // Callers for the same product share the attempt that is running, which keeps one receipt from
  // being posted twice at once.
  if (last.IsDone()) last = CreditPaidNow(std::move(productId));
  return last;
}

Task<bool> PlatformBase::CreditPaidNow(std::string productId) {
  co_await Handler().CatchUp(productId);
  TakePending();
  bool isCredited = false;
  // Walks over a copy: Credit erases from uncredited, and other products' attempts may change it
  // while this one waits.
  for (auto& purchase : std::vector(uncredited)) {
    if (purchase.ProductId == productId) isCredited |= co_await Credit(purchase);
  }
  co_return isCredited;
}

/// Whether this has credited it.
Task<bool> PlatformBase::Credit(StorePurchase purchase) {
  using enum VantorProcessReceiptResults;
  bool isSignedOut = player.Token.empty();  // and would be sent to the title again
  if (isSignedOut || StateOf(purchase) != Platform::PurchaseFailedReason::Unconfirmed) co_return false;
  auto result = co_await PostPurchase(purchase);
  // Only Failed is final. The other two bad results leave the purchase Unconfirmed, so a later
  // attempt posts it again.
  if (result == Failed) refused.insert(purchase.TransactionId);
  if (result == Failed || result == TemporaryIssuesTryAgain || result == CouldNotConfirm) {
    Log::Error(fmt::format("{} has not been credited: {}", purchase.ProductId, name_of(result)));
    co_return false;
  }
  // Comes after the server's acceptance. Confirmed earlier, the store could stop reporting a
  // payment that was never credited.
  Handler().ConfirmPendingTransaction(purchase);
  Preferences::Remove(IsTold(purchase.TransactionId));
  std::erase_if(uncredited, [&](auto& open) { return open.TransactionId == purchase.TransactionId; });
  // The world is noted per product, not per transaction, so it has to stay while another purchase
  // of the same product is open.
  if (!std::ranges::count(uncredited, purchase.ProductId, &StorePurchase::ProductId)) {
    Preferences::Remove(PaidInWorld(purchase.ProductId));
  }
  co_return true;
}

void PlatformBase::TakePending() {
  while (auto answer = Handler().GetPendingPurchaseOrDefault()) {
    // An entry without a purchase is skipped and does not end the loop; only an empty answer does.
    // Transactions already in the list, such as the one Pay has just added, are not added again.
    if (!*answer) continue;
    bool isKnown = std::ranges::count(uncredited, (*answer)->TransactionId, &StorePurchase::TransactionId);
    if (!isKnown) uncredited.push_back(std::move(**answer));
  }
}

Platform::PurchaseFailedReason PlatformBase::StateOf(const StorePurchase& purchase) const {
  using enum Platform::PurchaseFailedReason;
  auto world = Preferences::Get(PaidInWorld(purchase.ProductId));
  // With "3" noted and the player in world 5 it is PaidElsewhere, even if it was refused before.
  // Without a note the purchase counts as paid here.
  if (!world.empty() && world != std::to_string(player.WorldMasterId)) return PaidElsewhere;
  return refused.contains(purchase.TransactionId) ? NeverCredited : Unconfirmed;
}

Platform::PurchaseFailedReason PlatformBase::WhatIsOpen(const std::string& productId) {
  using enum Platform::PurchaseFailedReason;
  auto open = std::ranges::find(uncredited, productId, &StorePurchase::ProductId);
  if (open != uncredited.end()) return StateOf(*open);
  // With no purchase in hand the handler may still doubt one, and that blocks a new payment just
  // the same.
  return Handler().Unsure().contains(productId) ? Unconfirmed : None;
}

std::set<std::string> PlatformBase::Unsure() {
  auto unsure = Handler().Unsure();
  for (auto& purchase : uncredited) {
    // Stranded purchases are left out, since trying again in this world cannot credit them.
    if (StateOf(purchase) == Platform::PurchaseFailedReason::Unconfirmed) unsure.insert(purchase.ProductId);
  }
  return unsure;
}

std::vector<Platform::StrandedPayment> PlatformBase::StrandedPayments() const {
  std::vector<Platform::StrandedPayment> stranded;
  for (auto& purchase : uncredited) {
    auto state = StateOf(purchase);
    bool isStranded = state != Platform::PurchaseFailedReason::Unconfirmed;
    if (!isStranded || !Preferences::Get(IsTold(purchase.TransactionId)).empty()) continue;
    auto product =
        db.PlatformProductsMaster.First([&](auto& known) { return known.*ProductId() == purchase.ProductId; });
    bool isElsewhere = state == Platform::PurchaseFailedReason::PaidElsewhere;
    // PaidElsewhere implies a note that is not empty, and Pay writes it with std::to_string, so
    // stoll has a number to read. A refused purchase gets 0, as no world will credit it.
    auto world = isElsewhere ? std::stoll(Preferences::Get(PaidInWorld(purchase.ProductId))) : 0;
    stranded.push_back({purchase.TransactionId, product->Id, world});
  }
  return stranded;
}

void PlatformBase::HasTold(const Platform::StrandedPayment& payment) {
  // Any text but an empty one would do, as StrandedPayments only checks for that. Credit removes
  // the mark once the purchase is credited after all.
  Preferences::Set(IsTold(payment.TransactionId), "1");
}
