#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct InboxMaster; struct InboxMessageMaster;

/// Holds what `InboxMaster` says, or a thing and a message of its own.
RECORD(Inbox, user, 142)
  F(i64, Id) F(opt<ref<InboxMaster>>, InboxMasterId) F(opt<ref<InboxMessageMaster>>, InboxMessageMasterId)
  F(opt<ThingTypes>, ThingType) F(opt<i64>, ThingId) F(opt<i32>, Quantity) F(Instant, SentAt)
  F(opt<Instant>, ReceivedAt) F(Instant, ExpiredAt) F(text, Message) END
RECORD(InboxMaster, master, 143) F(i64, Id) F(ref<InboxMessageMaster>, InboxMessageMasterId) F(text, AssetId) END
RECORD(InboxMessageMaster, master, 144) F(i64, Id) F(InboxTypes, InboxType) F(text, Message) END
RECORD(InboxThingMaster, master, 145)
  F(i64, Id) F(ref<InboxMaster>, InboxMasterId) F(i32, Order) F(ThingTypes, ThingType) F(i64, ThingId)
  F(i32, ThingQuantity) END

#include "api/records/end.h"
