#include "game_ui/flows/purchase_failure.h"

#include "base/words.h"
#include "game_ui/flows/purchase_service.h"
#include "game_ui/kit/text_modal.h"

namespace {

constexpr Words<PurchaseFailedReason> Reasons{
    .Rows = {{PurchaseFailedReason::NotInitialized, "初期化が完了していません"},
             {PurchaseFailedReason::UserCanceled, "購入をキャンセルしました"},
             {PurchaseFailedReason::CanNotPurchase, "この商品は購入できません"}},
    .Otherwise = "購入に失敗しました"};

}  // namespace

Task<> OpenPurchaseFailedWindow(IGameNavigator& navigator, PurchaseFailedReason reason) {
  if (reason != PurchaseFailedReason::Unconfirmed) co_await Tell(navigator, Reasons(reason));
}
