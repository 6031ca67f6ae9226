/*
 * Describes exchanges, what they offer and what a user has taken, as field lists that can be
 * expanded again when READ_AGAIN is defined before the first inclusion. An ExchangeThingMaster
 * belongs to one ExchangeMaster and holds both the price and the thing given; the user's
 * ExchangeThing points to both of them and adds a quantity. The thing given is named by ThingType
 * together with ThingId: the id is a plain number, since a ref is bound to one record type, and it
 * means nothing without the type beside it. Resets are set on two levels, by the timing and manual
 * switch of the exchange and by the two Allow switches of the offer.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct EventGroupMaster; struct ExchangeThingMaster; struct ItemMaster;

// Carries a count and nothing that names an offer, so the ExchangeThingMaster it applies to has to
// be told apart from this record. The count is that of the request; the amount given per offer is
// a separate field, ThingQuantity, and the two must not be mixed up.
RECORD(ExchangeThingParameterPayload) F(i32, Quantity) END
RECORD(ExchangeMaster, master, 80)
  F(i64, Id) F(text, Name) F(ExchangeTypes, Type) F(opt<ref<EventGroupMaster>>, EventGroupMasterId) F(i32, Order)
  F(opt<Instant>, StartDate) F(opt<Instant>, EndDate) F(bool, CanManualReset) F(opt<i32>, ManualResetGem)
  F(text, AssetId) F(ExchangeAutoResetTimings, ResetTiming) END
RECORD(ExchangeThing, user, 81)
  F(i64, Id) F(ref<ExchangeMaster>, ExchangeMasterId) F(ref<ExchangeThingMaster>, ExchangeThingMasterId)
  F(i32, Quantity) END
RECORD(ExchangeThingMaster, master, 82)
  F(i64, Id) F(ref<ExchangeMaster>, ExchangeMasterId) F(opt<Instant>, OpenDate) F(opt<Instant>, CloseDate)
  F(opt<ref<ItemMaster>>, RequiredItemMasterId) F(opt<i32>, RequiredGem) F(opt<i32>, RequiredMoney)
  F(i32, RequiredQuantity) F(i32, Order) F(opt<i32>, ExchangeLimit) F(bool, AllowAutoReset) F(bool, AllowManualReset)
  F(opt<i32>, DiscountRequiredQuantity) F(ThingTypes, ThingType) F(i64, ThingId) F(i32, ThingQuantity) END

#include "api/records/end.h"
