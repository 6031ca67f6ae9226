#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct ExtraLoginBonusMaster; struct LoginBonusThingPackageMaster; struct ReceivedThing;

/// `LoginBonusId` is that of the player's `LoginBonus`.
RECORD(LoginBonusResult) F(i64, LoginBonusId) F(list<one<ReceivedThing>>, ReceivedThings) END
RECORD(LoginBonusMaster, master, 110)
  F(i64, Id) F(text, Name) F(LoginBonusTypes, Type) F(i32, Order) F(opt<Instant>, StartDate)
  F(opt<Instant>, StartDeadlineDate) F(opt<Instant>, EndDate)
  F(opt<ref<ExtraLoginBonusMaster>>, ExtraLoginBonusMasterId) F(bool, IsLoop) F(text, AssetId) F(text, SpineAssetId)
  F(text, BackgroundAssetId) END
RECORD(LoginBonusDetailMaster, master, 111)
  F(i64, Id) F(ref<LoginBonusMaster>, LoginBonusMasterId) F(opt<i32>, Month) F(opt<i32>, Day) F(opt<i32>, LoginCount)
  F(ref<LoginBonusThingPackageMaster>, LoginBonusThingPackageMasterId) END
RECORD(LoginBonusThingMaster, master, 112)
  F(i64, Id) F(i32, Order) F(ref<LoginBonusThingPackageMaster>, LoginBonusThingPackageMasterId) F(ThingTypes, ThingType)
  F(i64, ThingId) F(i32, ThingQuantity) END
RECORD(LoginBonusThingPackageMaster, master, 113) F(i64, Id) END
RECORD(LoginBonusAdditionalCollectionMaster, master, 114) F(i64, Id) F(i32, AdditionalCount) F(i32, GemQuantity) END
RECORD(ExtraLoginBonusMaster, master, 115) F(i64, Id) F(text, Name) END
RECORD(ExtraLoginBonusDetailMaster, master, 116)
  F(i64, Id) F(ref<ExtraLoginBonusMaster>, ExtraLoginBonusMasterId) F(i32, LoginCount)
  F(ref<LoginBonusThingPackageMaster>, LoginBonusThingPackageMasterId) END
RECORD(LoginBonus, user, 117)
  F(i64, Id) F(ref<LoginBonusMaster>, LoginBonusMasterId) F(i32, LoginCount) F(opt<i32>, Day)
  F(list<i32>, CollectableDays) F(bool, IsFinish) F(opt<Instant>, EndAt) END
RECORD(LoginBonusCollection, user, 118)
  F(i64, Id) F(ref<LoginBonusMaster>, LoginBonusMasterId) F(i32, CollectedCount) F(i32, AdditionalCount) END

#include "api/records/end.h"
