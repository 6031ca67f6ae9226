/*
 * Declares the records of the VIP ranks: each rank links to its reward, its product and its perks,
 * and VipRank is the player's own state. GAP takes up a key that has no field, so removing it
 * would shift Price to another key.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct PerkGroupMaster; struct RewardPackageMaster; struct VipRankProductMaster;

// VipRank holds a Rank number and no link to this row.
RECORD(VipRankMaster, master, 172)
  F(i64, Id) F(i32, Rank) F(i32, RequiredPoint) F(ref<RewardPackageMaster>, RewardPackageMasterId)
  F(ref<VipRankProductMaster>, VipRankProductMasterId) F(ref<PerkGroupMaster>, PerkGroupMasterId) END
RECORD(VipRankProductMaster, master, 174) F(i64, Id) GAP F(i32, Price) END
RECORD(VipRankProductThingMaster, master, 175)
  F(i64, Id) F(i64, VipRankProductMasterId) F(i32, Order) F(ThingTypes, ThingType) F(i64, ThingId) F(i32, ThingQuantity)
  END
RECORD(PerkMaster, master, 177)
  F(i64, Id) F(ref<PerkGroupMaster>, PerkGroupMasterId) F(AdditionalPerkTypes, Type) F(f32, Value) F(text, Description)
  F(opt<i64>, MItemId) END
RECORD(PerkGroupMaster, master, 178) F(i64, Id) END
/// The weekly reward and product can be had again from these times on.
RECORD(VipRank, user, 181)
  F(i64, Id) F(i32, Rank) F(i32, Point) F(opt<Instant>, RewardReceivableAt) F(opt<Instant>, ProductPurchasableAt) END

#include "api/records/end.h"
