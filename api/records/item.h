#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct ItemBundleItemMaster; struct RewardPackageMaster;

/// `Id` is that of the thing's master row; money and points have none.
RECORD(ReceivedThing)
  F(ThingTypes, Type) F(opt<i64>, Id) F(i32, Quantity) F(opt<ThingTypes>, OriginalType) F(opt<i64>, OriginalId)
  F(opt<i32>, AfterPhase) F(bool, SentInbox) END
/// `ItemBundleMasterId` is the `Id` of the chosen `ItemBundleItemMaster`.
RECORD(ConsumeItemParameterPayload) F(i64, ItemMasterId) F(i32, Quantity) F(opt<i64>, ItemBundleMasterId) END
RECORD(RewardMaster, master, 5)
  F(i64, Id) F(ref<RewardPackageMaster>, RewardPackageMasterId) F(i32, Order) F(ThingTypes, ThingType) F(i64, ThingId)
  F(i32, ThingQuantity) END
/// Its things are the `RewardMaster` rows that name it.
RECORD(RewardPackageMaster, master, 6) F(i64, Id) END
RECORD(ItemMaster, master, 17)
  F(i64, Id) F(ItemCategories, Category) F(ItemRarities, Rarity) F(text, Name) F(text, Description) F(i64, MaxStock)
  F(bool, Consumable) F(opt<i32>, ExpireDays) F(ConsumeTypes, ConsumeType) F(opt<i32>, ConsumeRequiredQuantity)
  F(text, AssetId) F(opt<i64>, ItemAcquisitionLocationGroupMasterId) F(i32, Order) END
RECORD(Item, user, 18) F(i64, Id) F(ref<ItemMaster>, ItemMasterId) F(i64, Stock) F(i64, OverallStock) END
RECORD(ItemAcquisitionLocationGroupMaster, master, 129) F(i64, Id) END
RECORD(ItemAcquisitionLocationMaster, master, 130)
  F(i64, Id) F(i64, ItemAcquisitionLocationGroupMasterId) F(i32, Order) F(text, Location) F(opt<JumpTypes>, JumpType)
  F(opt<i64>, JumpTargetId) END
RECORD(ItemBundleMaster, master, 147)
  F(i64, Id) F(ref<ItemMaster>, ItemMasterId) F(list<one<ItemBundleItemMaster>>, Items) END
RECORD(ItemBundleItemMaster)
  F(i64, Id) F(i32, Order) F(opt<Instant>, OpenDate) F(opt<Instant>, CloseDate) F(ThingTypes, ThingType) F(i64, ThingId)
  F(i32, ThingQuantity) END
RECORD(ItemCharacterWeightMaster, master, 245)
  F(i64, Id) F(ref<ItemMaster>, ItemMasterId) F(opt<rarity_rates>, RarityProbabilities) F(list<i64>, CharacterMasterIds)
  END

#include "api/records/end.h"
