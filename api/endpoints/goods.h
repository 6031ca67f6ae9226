#pragma once

#include "api/endpoints/op.h"

// What is drawn, bought, exchanged and used.
// clang-format off

struct BooleanResult; struct CanStartVantorPaymentPayload; struct CanStartVantorPaymentResult;
struct ConsumeItemParameterPayload; struct ExchangeThingParameterPayload; struct FlashInformation; struct GachaLineup;
struct GachaRollResult; struct ProcessGamePlayerReceiptPayload; struct ProcessGamePlayerReceiptResult;
struct ProcessVantorAndroidReceiptPayload; struct ProcessVantorAndroidReceiptResult;
struct ProcessVantorWebReceiptPayload; struct ProcessVantorWebReceiptResult; struct ReceivedThing;
struct VantorConfirmationResponse; struct WishListParameterPayload;

OP(PostApiGachasRoll, LookedAfter, "/api/gachas/{mGachaDetailsId}/roll", one<GachaRollResult>(i64))
OP(PostApiGachasWishList, Repeatable, "/api/gachas/{mGachaId}/wishList",
   one<BooleanResult>(i64, WishListParameterPayload))
OP(GetApiGachasWishListPickup, Reads, "/api/gachas/{mGachaId}/wishListPickup", list<one<GachaLineup>>(i64))

OP(PostApiExchangeManualReset, Once, "/api/exchange/manualReset?mExchangeId", one<BooleanResult>(opt<i64>))
OP(PostApiExchangeExchangeThing, LookedAfter, "/api/exchange/exchangeThing?mExchangeThingId",
   list<one<ReceivedThing>>(opt<i64>, ExchangeThingParameterPayload))

OP(PostApiItemsConsume, LookedAfter, "/api/items/consume", list<one<ReceivedThing>>(ConsumeItemParameterPayload))

OP(PostApiShopPurchase, LookedAfter, "/api/shop/{shopProductMasterId}/purchase", list<one<ReceivedThing>>(i64))
OP(PostApiShopViewed, Repeatable, "/api/shop/{shopProductMasterId}/viewed", one<BooleanResult>(i64))

OP(GetApiFlashes, Reads, "/api/flashes", list<one<FlashInformation>>())
OP(PostApiFlashesGive, LookedAfter, "/api/flashes/{flashMasterId}/give", list<one<ReceivedThing>>(i64))
OP(PostApiFlashesStepsGive, LookedAfter, "/api/flashes/{flashMasterId}/steps/{step}/give",
   list<one<ReceivedThing>>(i64, i32))

OP(PostApiSubscriptionUpdate, LookedAfter, "/api/subscription/update", list<one<ReceivedThing>>())
OP(GetApiSubscriptionVantorSubscribe, Repeatable, "/api/subscription/vantor/subscribe?payment_id&user_id&status&product&ordered_datetime&expire_datetime&transaction_id&monthly_service_id",
   one<VantorConfirmationResponse>(text, text, text, text, text, text, text, text))
OP(GetApiSubscriptionVantorUnsubscribe, Repeatable, "/api/subscription/vantor/unsubscribe?payment_id&status&user_id&product&ordered_datetime&expire_datetime&transaction_id&monthly_service_id",
   one<VantorConfirmationResponse>(text, text, text, text, text, text, text, text))

OP(PostApiVipRankReceive, Once, "/api/vipRank/receive", list<one<ReceivedThing>>())
OP(PostApiVipRankPurchase, LookedAfter, "/api/vipRank/purchase", list<one<ReceivedThing>>())
OP(PostApiVipRankLevelUp, Repeatable, "/api/vipRank/levelUp", one<BooleanResult>())

OP(PostApiPaymentVantorAndroidProcessReceipt, Repeatable, "/api/payment/vantor-android/process-receipt",
   one<ProcessVantorAndroidReceiptResult>(ProcessVantorAndroidReceiptPayload))
OP(PostApiPaymentVantorGameplayerProcessReceipt, Repeatable, "/api/payment/vantor-gameplayer/process-receipt",
   one<ProcessGamePlayerReceiptResult>(ProcessGamePlayerReceiptPayload))
OP(PostApiPaymentVantorWebProcessReceipt, Repeatable, "/api/payment/vantor-web/process-receipt",
   one<ProcessVantorWebReceiptResult>(ProcessVantorWebReceiptPayload))
OP(PostApiPaymentVantorCanStart, Repeatable, "/api/payment/vantor/canStart",
   one<CanStartVantorPaymentResult>(CanStartVantorPaymentPayload))
