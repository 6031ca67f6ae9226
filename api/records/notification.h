/*
 * Declares the notifications, each a small record that carries its own values. Links to other
 * records are plain numbers here, not `ref`, and what the player received comes along as a list of
 * `ReceivedThing`.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

// What an answer, or the hub, tells the player besides.

struct ReceivedThing;

// These numbers form a series apart from that of the master and user records: 0 is also the number
// of `User`. The series is not continuous, as 7 is not used here, so a number cannot be derived
// from the position in the list.
RECORD(NewChatMessageNotificationContent, notification, 0) F(text, ChannelId) F(i64, Timestamp) END
RECORD(MiningLevelUp, notification, 1)
  F(bool, IsLevelUp) F(i32, BeforeLevel) F(i32, AfterLevel) F(list<one<ReceivedThing>>, ReceivedThings) END
RECORD(PlayerRankUp, notification, 2)
  F(bool, IsRankUp) F(i32, BeforeRank) F(i32, AfterRank) F(list<one<ReceivedThing>>, ReceivedThings) END
RECORD(ReceiveMiningReward, notification, 3) GAP F(list<one<ReceivedThing>>, ReceivedThings) END
RECORD(TalkCreate, notification, 4) F(i64, TalkId) END
RECORD(ReceiveEpisodeReward, notification, 5) GAP F(list<one<ReceivedThing>>, ReceivedThings) END
RECORD(VipRankUp, notification, 6) F(i32, BeforeRank) F(i32, AfterRank) END
RECORD(MissionUpdate, notification, 8) F(i64, MissionMasterId) F(i64, MissionStageMasterId) END
RECORD(AffectionLevelUp, notification, 9)
  F(i64, UCharacterId) F(i32, BeforeLevel) F(i32, AfterLevel) F(i32, AddPoint) F(opt<bool>, IsSelectSuccess)
  F(::AffectionActionType, AffectionActionType) F(list<one<ReceivedThing>>, Things) END
RECORD(UnlockFunctionOpen, notification, 10) F(i64, UnlockFunctionMasterId) END
RECORD(ActivatedSubscription, notification, 11) F(list<i64>, SubscriptionMasterIds) END

#include "api/records/end.h"
