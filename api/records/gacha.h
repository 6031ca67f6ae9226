/*
 * Describes gachas from their setup to what a user has rolled, as field lists that can be expanded
 * again when READ_AGAIN is defined before the first inclusion. A GachaMaster has details, which
 * name it by GachaMasterId, and a detail has costs, each of them one way to pay. The chances form
 * a tree of their own: a GachaLineup belongs to a detail and holds boxes, and a box holds its
 * things with their probabilities. The user's records point back into the setup: steps and wishes
 * to the GachaMaster, rolled and pending gachas to the detail.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct CharacterMaster; struct ExchangeMaster; struct GachaDetailMaster; struct GachaLineupBox;
// The lineup is written from the outside in, so GachaLineup names GachaLineupBox, and that names
// GachaLineupBoxThing, before either is defined; GachaPickup does the same with GachaPickupThing.
// Without these declarations the first use would not compile, unless the records were put in the
// reverse order.
struct GachaLineupBoxThing; struct GachaPickupThing; struct ItemMaster; struct PlatformProductMaster;
// Neither of these is defined in this header. RewardPackageMaster is named only inside ref, while
// ReceivedThing is named inside one, in the lists of GachaRollResult; code that looks into the
// received things needs the full definition of ReceivedThing as well as this header.
struct ReceivedThing; struct RewardPackageMaster;

// Rarity is a CharacterRarities here, while the RarityProbabilities of a lineup box are keyed by
// GachaRarities, and the numbers of the two do not agree: Ssr is 5 in the first and 3 in the
// second, and 3 in the first is Sr. Going from one to the other has to be done member by member; a
// cast of GachaRarities::Ssr would give CharacterRarities::Sr. The rates of a box are also
// optional as a whole, so the map must be tested before a rarity is looked up, and being shares of
// 1, a rate of 0.03 is shown as 3 percent.
RECORD(GachaSimulateResult) F(i64, Id) F(text, Name) F(CharacterRarities, Rarity) F(i32, Count) END
RECORD(GachaRollResult)
  F(list<one<ReceivedThing>>, ReceivedThings) F(list<one<ReceivedThing>>, ReceivedBonusThings)
  F(list<one<ReceivedThing>>, ReceivedPointRewards) END
RECORD(WishListParameterPayload)
  F(i64, AggressiveCharacterMasterId1) F(i64, AggressiveCharacterMasterId2) F(i64, AggressiveCharacterMasterId3)
  F(i64, AggressiveCharacterMasterId4) F(i64, SmartCharacterIdMaster1) F(i64, SmartCharacterIdMaster2)
  F(i64, SmartCharacterIdMaster3) F(i64, SmartCharacterIdMaster4) F(i64, ShyCharacterMasterId1)
  F(i64, ShyCharacterMasterId2) F(i64, ShyCharacterMasterId3) F(i64, ShyCharacterMasterId4)
  F(i64, CuteCharacterMasterId1) F(i64, CuteCharacterMasterId2) F(i64, CuteCharacterMasterId3)
  F(i64, CuteCharacterMasterId4) END
RECORD(GachaLineup, stored, 149)
  F(i64, Id) F(ref<GachaDetailMaster>, GachaDetailMasterId) F(list<one<GachaLineupBox>>, Boxes) END
/// Chances are shares of 1.
RECORD(GachaLineupBox)
  F(i64, GachaBoxMasterId) F(opt<rarity_rates>, RarityProbabilities) F(i32, PrizeCount)
  F(list<one<GachaLineupBoxThing>>, ThingProbabilities) F(list<one<GachaLineupBoxThing>>, PickupThingProbabilities) END
RECORD(GachaLineupBoxThing)
  F(ThingTypes, ThingType) F(i64, ThingId) F(i64, Quantity) F(f32, Probability) F(bool, CanSelectWish) END
RECORD(GachaMaster, master, 121)
  F(i64, Id) F(GachaTypes, Type) F(text, Name) F(text, Description) F(opt<Instant>, StartDate) F(opt<Instant>, EndDate)
  F(i32, Order) F(text, BannerAssetId) F(text, BackgroundAssetId) F(opt<ref<ExchangeMaster>>, ExchangeMasterId)
  F(text, LogoAssetId) F(opt<GachaAssetTypes>, BackgroundAssetType) F(bool, IsLimitCountInvisible) END
RECORD(GachaDetailMaster, master, 122)
  F(i64, Id) F(i64, GachaMasterId) F(opt<i32>, Step) F(i32, Order) F(i32, DisplayPrizeCount) F(opt<i32>, DailyRollLimit)
  F(opt<i32>, OverallRollLimit) F(i32, RollCost) F(bool, IsFree) F(bool, IsPaidOnly)
  F(opt<ref<RewardPackageMaster>>, PointRewardPackageMasterId)
  F(opt<ref<RewardPackageMaster>>, BonusRewardPackageMasterId) F(text, PickupText) F(text, PlatformLogoAssetId) END
RECORD(GachaStep, user, 124) F(i64, Id) F(ref<GachaMaster>, GachaMasterId) F(i32, Step) END
RECORD(GachaWish, user, 125)
  F(i64, Id) F(ref<GachaMaster>, GachaMasterId) F(bool, IsUnlocked)
  F(opt<ref<CharacterMaster>>, AggressiveCharacterMasterId1) F(opt<ref<CharacterMaster>>, AggressiveCharacterMasterId2)
  F(opt<ref<CharacterMaster>>, AggressiveCharacterMasterId3) F(opt<ref<CharacterMaster>>, AggressiveCharacterMasterId4)
  F(opt<ref<CharacterMaster>>, SmartCharacterMasterId1) F(opt<ref<CharacterMaster>>, SmartCharacterMasterId2)
  F(opt<ref<CharacterMaster>>, SmartCharacterMasterId3) F(opt<ref<CharacterMaster>>, SmartCharacterMasterId4)
  F(opt<ref<CharacterMaster>>, ShyCharacterMasterId1) F(opt<ref<CharacterMaster>>, ShyCharacterMasterId2)
  F(opt<ref<CharacterMaster>>, ShyCharacterMasterId3) F(opt<ref<CharacterMaster>>, ShyCharacterMasterId4)
  F(opt<ref<CharacterMaster>>, CuteCharacterMasterId1) F(opt<ref<CharacterMaster>>, CuteCharacterMasterId2)
  F(opt<ref<CharacterMaster>>, CuteCharacterMasterId3) F(opt<ref<CharacterMaster>>, CuteCharacterMasterId4) END
/// One way to pay: with an item, with gems, or through the store.
RECORD(GachaDetailCostMaster, master, 148)
  F(i64, Id) F(ref<GachaDetailMaster>, GachaDetailMasterId) F(i32, Cost) F(opt<GemTypes>, GemType) F(opt<i32>, Gem)
  F(opt<i32>, ItemPriority) F(opt<ref<ItemMaster>>, ItemMasterId) F(opt<i32>, ItemQuantity)
  F(opt<ref<PlatformProductMaster>>, PlatformProductMasterId) END
RECORD(GachaPickup, stored, 150)
  F(i64, Id) F(ref<GachaMaster>, GachaMasterId) F(list<one<GachaPickupThing>>, Things) END
RECORD(GachaPickupThing) F(opt<i64>, CharacterMasterId) F(i64, Quantity) END
RECORD(Gacha, user, 207) F(i64, Id) F(ref<GachaDetailMaster>, GachaDetailMasterId) F(Instant, RolledAt) END
RECORD(PendingGacha, user, 248) F(i64, Id) F(ref<GachaDetailMaster>, GachaDetailMasterId) END

#include "api/records/end.h"
