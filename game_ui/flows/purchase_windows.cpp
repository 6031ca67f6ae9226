#include "game_ui/flows/purchase_windows.h"

#include <fmt/format.h>

#include "api/records/account.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "base/words.h"
#include "game_ui/flows/purchase_service.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/reward/reward.h"
#include "platform/platform.h"

namespace {

constexpr Words<PurchaseFailedReason> Reasons{
    .Rows = {{PurchaseFailedReason::NotInitialized, "初期化が完了していません"},
             {PurchaseFailedReason::UserCanceled, "購入をキャンセルしました"},
             {PurchaseFailedReason::CanNotPurchase, "この商品は購入できません"},
             {PurchaseFailedReason::Unconfirmed,
              "お支払いの結果を、まだ確認できていません。\nお支払い済みの商品は、確認でき次第お届けします。"},
             {PurchaseFailedReason::PaidElsewhere,
              "この商品は、別のワールドでお支払い済みです。\nそのワールドを選ぶと、お届けします。"},
             {PurchaseFailedReason::NeverCredited,
              "お支払いはストアに届いていますが、この商品はお届けできません。\nお手数ですが、お問い合わせください。"}},
    .Otherwise = "購入に失敗しました"};

}  // namespace

Task<> OpenPurchaseFailedWindow(IGameNavigator& navigator, PurchaseFailedReason reason) {
  if (reason != PurchaseFailedReason::Lost) co_await Tell(navigator, Reasons(reason));
}

Task<> OpenOwedPurchaseWindow(IGameNavigator& navigator, OwedPurchase purchase) {
  if (!purchase.Things.empty())
    co_return co_await OpenRewardModalWindow(navigator, {.ReceivedThings = purchase.Things});
  if (!purchase.Product) co_return;  // an offer that was empty
  auto args = std::make_shared<TextModalWindowArgs>(
      fmt::format("<size=36>{}\nを購入しました</size>", std::string_view(purchase.Product->Name)));
  args->FrameArgs = {.LocalizationTableTitleKey = "確認", .OkButton = ModalFrameArgs::CustomButton{"OK"}};
  co_await OpenCustomTextModalWindow(navigator, args);
}

Task<> OpenStrandedPaymentWindow(IGameNavigator& navigator, const IMemoryDB& db, Platform::StrandedPayment payment) {
  auto sold = db.ShopProductsMaster.Naming(ref<PlatformProductMaster>(payment.PlatformProductMasterId));
  auto name = sold.size() == 1 ? fmt::format("「{}」", std::string_view(sold.First()->Name)) : "ご購入の商品";
  auto world = db.WorldsMaster[payment.WorldMasterId];
  auto place = world ? fmt::format("は、\nワールド「{}」でお支払い済みです。\nそのワールドを選ぶと、お届けします。",
                                   std::string_view(world->Name))
                     : "のお支払いはストアに届いていますが、\nお届けできません。\nお手数ですが、お問い合わせください。";
  return Tell(navigator, name + place);
}
