/*
 * Describes what is sold and what a player has bought. A `ShopProductMaster` gives the category,
 * the limits and the price, and has optional links to a package, a quest pass or a login bonus.
 * `ShopProduct` notes a purchase with its date and count, while `SubscriptionMaster`, its rewards
 * and `Subscription` cover what runs over time. Flash sales come as a `FlashInformation`, whose
 * parts are nested in it and not linked by id. The payloads and results of payments stand on their
 * own, with receipts and their signatures marked `SECRET`.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct EventMaster; struct FlashSaleInformation; struct FlashSaleThing; struct LoginBonusMaster;
// Nested parts and linked rows are named here before their definitions, which `one` and `ref`
// allow: the first holds a pointer, the second an id. In `FlashInformation`, test `RelaySale` and
// `FlashSale` before use: the absent one does not fail but reads as defaults, so
// `RelaySale->OfferPercentage` gives 0 and looks like a real offer. `PlatformProductMasterId` is a
// plain `i64` in the flash sales and cannot be followed with `->`, unlike the link of the same
// name in `ShopProductMaster`.
struct PerkGroupMaster; struct PlatformSubscriptionMaster; struct RelaySaleInformation; struct RelaySaleStep;
// `ShopProductPackageMaster` has only an `Id`. Its contents are the `ShopProductThingMaster` rows
// that carry this id, so they are found by going through those rows and not by following a link:
// for package 40, the rows whose `ShopProductPackageMasterId` is 40, sorted by `Order`. A
// product's limits and prices are `opt`: a missing `DailyLimit` gives 0 with `*`, just as a limit
// of 0 does, so ask `has_value()` before comparing it with a count. The same goes for
// `ReceivableDays`.
struct RewardPackageMaster; struct ShopProductPackageMaster;

/// A relay sale or a sale of one product; the other one is missing.
RECORD(FlashInformation, notification, 7)
  F(i64, FlashMasterId) F(FlashTypes, Type) F(Instant, CloseDateTime) F(one<RelaySaleInformation>, RelaySale)
  F(one<FlashSaleInformation>, FlashSale) END
RECORD(RelaySaleInformation)
  F(text, Title) F(i32, OfferPercentage) F(i32, BoughtRelaySaleStep) F(text, IconAssetId) F(text, CharacterAssetId1)
  F(text, CharacterAssetId2) F(list<one<RelaySaleStep>>, RelaySaleSteps) END
RECORD(RelaySaleStep)
  F(i32, Step) F(bool, IsFree) F(i64, PlatformProductMasterId) F(list<one<FlashSaleThing>>, Things)
  F(text, PlatformLogoAssetId) END
RECORD(FlashSaleThing) F(i32, Order) F(ThingTypes, ThingType) F(i64, ThingId) F(i32, Quantity) F(bool, IsBonus) END
RECORD(FlashSaleInformation)
  F(text, Title) F(text, Catchphrase) F(text, SubCatchphrase) F(i32, OfferPercentage) F(text, IconAssetId)
  F(i64, PlatformProductMasterId) F(list<one<FlashSaleThing>>, Things) F(text, PlatformLogoAssetId) END
RECORD(CanStartVantorPaymentPayload) F(text, ProductId) F(i32, Price) F(i32, Quantity) END
// Read from JSON alone.
RECORD(VantorConfirmationResponse) F(text, Response_code) F(text, PaymentId) END
RECORD(CanStartVantorPaymentResult) F(bool, CanStart) END
RECORD(ProcessVantorAndroidReceiptPayload)
  F(i64, ApplicationId) SECRET(text, Receipt) SECRET(text, ReceiptSignature) END
RECORD(ProcessVantorAndroidReceiptResult) F(VantorProcessReceiptResults, Result) END
RECORD(ProcessGamePlayerReceiptPayload) F(i64, ApplicationId) SECRET(text, Receipt) SECRET(text, ReceiptSignature) END
RECORD(ProcessGamePlayerReceiptResult) F(VantorProcessReceiptResults, Result) END
RECORD(ProcessVantorWebReceiptPayload) F(i64, ApplicationId) SECRET(text, Receipt) SECRET(text, ReceiptSignature) END
RECORD(ProcessVantorWebReceiptResult) F(VantorProcessReceiptResults, Result) END
RECORD(PaidGem, user, 131) F(i64, Id) F(Instant, ReceivedDate) F(i64, Gem) END
RECORD(PlatformProductMaster, master, 153)
  F(i64, Id) F(text, VantorProductId) F(text, GooglePlayProductId) F(text, AppStoreProductId)
  F(PlatformProductTypes, Type) F(i32, Price) END
RECORD(QuestPassMaster, master, 155) F(i64, Id) END
/// One with a `BeforeShopProductMasterId` is offered once that product has been bought.
RECORD(ShopProductMaster, master, 156)
  F(i64, Id) F(ShopProductCategories, Category) F(i32, Order) F(ShopProductFlags, Flags) F(text, Name)
  F(text, Description) F(text, AssetId) F(opt<ref<EventMaster>>, EventMasterId) F(opt<Instant>, StartDate)
  F(opt<Instant>, EndDate) F(opt<i32>, DailyLimit) F(opt<i32>, WeeklyLimit) F(opt<i32>, MonthlyLimit)
  F(opt<i32>, OverallLimit) F(bool, IsFree) F(opt<i32>, PriceMoney) F(GemTypes, AcceptableGemType) F(opt<i32>, PriceGem)
  F(opt<ref<PlatformProductMaster>>, PlatformProductMasterId)
  F(opt<ref<ShopProductPackageMaster>>, ShopProductPackageMasterId) F(opt<ref<QuestPassMaster>>, QuestPassMasterId)
  F(opt<ref<LoginBonusMaster>>, LoginBonusMasterId) F(opt<i64>, BeforeShopProductMasterId) END
RECORD(ShopProductThingMaster, master, 157)
  F(i64, Id) F(i64, ShopProductPackageMasterId) F(i32, Order) F(bool, IsBonus) F(ThingTypes, ThingType) F(i64, ThingId)
  F(i32, ThingQuantity) END
RECORD(ShopProductPackageMaster, master, 158) F(i64, Id) END
RECORD(SubscriptionMaster, master, 159)
  F(i64, Id) F(opt<ref<PlatformSubscriptionMaster>>, PlatformSubscriptionMasterId) F(i32, DaysOfAvailable)
  F(text, AssetId) F(text, Name) END
RECORD(SubscriptionRewardMaster, master, 160)
  F(i64, Id) F(i32, Order) F(SubscriptionRewardTypes, Type) F(text, Name) F(text, Description)
  F(opt<ref<RewardPackageMaster>>, RewardPackageMasterId) F(opt<ref<PerkGroupMaster>>, PerkGroupMasterId)
  F(text, AssetId) F(ref<SubscriptionMaster>, SubscriptionMasterId) F(opt<i32>, ReceivableDays) END
RECORD(QuestPass, user, 161)
  F(i64, Id) F(ref<QuestPassMaster>, QuestPassMasterId) F(Instant, StartedAt) F(bool, IsFinish) END
RECORD(ShopProduct, user, 162)
  F(i64, Id) F(ref<ShopProductMaster>, ShopProductMasterId) F(Instant, BoughtDate) F(i32, BoughtCount) END
RECORD(Subscription, user, 163)
  F(i64, Id) F(ref<SubscriptionMaster>, SubscriptionMasterId) F(Instant, StartedAt) F(opt<Instant>, LastReceivedAt)
  F(i32, DailyRewardReceivedCount) F(bool, IsClosed) END
RECORD(ViewedShopProduct, user, 182) F(i64, Id) F(ref<ShopProductMaster>, ShopProductMasterId) END
RECORD(FlashMaster, master, 179) F(i64, Id) F(FlashTypes, Type) F(i32, ActiveHours) END
RECORD(Flash, user, 180) F(i64, Id) F(ref<FlashMaster>, FlashMasterId) F(Instant, CloseDateTime) END
RECORD(PendingShopProduct, user, 247) F(i64, Id) F(ref<ShopProductMaster>, ShopProductMasterId) END
RECORD(PendingFlashRelay, user, 249) F(i64, Id) F(i64, FlashMasterId) F(i32, Step) END
RECORD(PendingFlashSegment, user, 250) F(i64, Id) F(i64, FlashMasterId) END
RECORD(PendingFlashTier, user, 251) F(i64, Id) F(i64, FlashMasterId) END
RECORD(PlatformSubscriptionMaster, master, 252)
  F(i64, Id) F(i32, Price) F(text, VantorWebGlNormalUrl) F(text, VantorWebGlAdultUrl) F(text, VantorAndroidNormalUrl)
  F(text, VantorAndroidAdultUrl) F(text, VantorClientNormalUrl) F(text, VantorClientAdultUrl) END

#include "api/records/end.h"
