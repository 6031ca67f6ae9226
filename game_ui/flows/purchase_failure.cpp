#include "game_ui/flows/purchase_failure.h"

#include "base/words.h"
#include "game_ui/flows/purchase_service.h"
#include "game_ui/kit/text_modal.h"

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
