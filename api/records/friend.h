#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

RECORD(FriendMemoryResult)
  F(i64, UserId) F(i64, ThumbnailFrameMasterId) F(opt<i64>, ThumbnailCharacterMasterId)
  F(opt<i64>, ThumbnailMemoryMasterId) F(i64, RentalMemoryId) END
RECORD(FriendPayload) F(list<text>, UserCodes) END
RECORD(FriendLocationResult)
  F(text, UserCode) F(i64, LocationMasterId) F(i32, ClearedSequence) F(player_text, UserName) F(i32, PlayerRank)
  F(i64, ThumbnailFrameMasterId) F(opt<i64>, ThumbnailCharacterMasterId) F(opt<i64>, ThumbnailMemoryMasterId) END
RECORD(FriendRemoveResult) F(FriendRemoveResultTypes, Type) END
RECORD(FriendRequestResult) F(FriendRequestResultTypes, Type) END
RECORD(FriendCancelResult) F(FriendCancelResultTypes, Type) END
RECORD(FriendAcceptResult) F(FriendAcceptResultTypes, Type) END
RECORD(FriendRejectResult) F(FriendRejectResultTypes, Type) END

#include "api/records/end.h"
