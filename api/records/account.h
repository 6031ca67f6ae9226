#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct OwnUser; struct ReceivedThing; struct World; struct WorldGroup;

/// An introduction is shown as long as `IsPrologueClear` is false.
RECORD(AuthResult)
  SECRET(text, Token) F(bool, IsMaintenance) F(bool, IsPrologueClear) F(i64, WorldId) F(text, UserCode) END
RECORD(AuthenticateVantorClientPayload) F(text, ViewerId) SECRET(text, OnetimeToken) END
RECORD(SignInPayload) F(SignInProviders, Provider) SECRET(text, Parameter1) SECRET(text, Parameter2) END
RECORD(UpgradeGuestAccountPayload) F(SignInProviders, Provider) SECRET(text, Parameter1) SECRET(text, Parameter2) END
RECORD(GetAccessTokenPayload) SECRET(text, RefreshToken) END
RECORD(SerialCodeResult) F(SerialCodeUseResultStatuses, Status) F(list<one<ReceivedThing>>, ReceivedThings) END
RECORD(WorldResult) F(list<one<WorldGroup>>, WorldGroups) F(i32, JoinedWorldCount) F(opt<Instant>, LastJoinedAt) END
RECORD(WorldGroup)
  F(i32, Order) F(WorldGroupViewTypes, ViewType) F(text, Name) F(text, LogoAssetId) F(list<one<World>>, Worlds) END
RECORD(World)
  F(i32, Order) F(WorldViewType, ViewType) F(i64, WorldMasterId) F(text, Name) F(text, LogoAssetId)
  F(one<OwnUser>, User) END
RECORD(OwnUser)
  F(player_text, Name) F(i32, PlayerRank) F(i64, ThumbnailFrameMasterId) F(opt<i64>, CharacterMasterId)
  F(opt<i64>, MemoryMasterId) END
RECORD(WorldGroupMaster, master, 234) F(i64, Id) F(text, Name) F(i32, Order) F(text, LogoAssetId) END
RECORD(WorldMaster, master, 235)
  F(i64, Id) F(ref<WorldGroupMaster>, WorldGroupMasterId) F(text, Name) F(i32, Order) F(text, LogoAssetId) END
RECORD(Account, user, 272) F(i64, Id) F(i32, BirthdayMonth) F(i32, BirthdayDay) F(bool, IsPrologueCleared) END
RECORD(SerialCodeStatus, user, 267) F(i64, Id) F(opt<Instant>, LockedAt) F(bool, IsPermanentlyLocked) END

#include "api/records/end.h"
