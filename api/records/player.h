/*
 * Declares the player's own records, the masters they refer to and the profile in which a player
 * is shown. `User`, `UserThumbnail`, `Trophy` and `ThumbnailFrame` point to masters by `ref`, and
 * a `TrophyMaster` can in turn point to a frame and an indicator. `UserProfile` repeats much of
 * this in one piece, with plain numbers in place of references.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct CharacterMaster; struct MemoryMaster; struct ShowOffCharacter; struct ThumbnailFrameMaster;
// `User` and `UserThumbnail` refer to trophies and frames before these get their `RECORD`, and
// `TrophyMaster` does the same with its frame and indicator.
struct TrophyFrameMaster; struct TrophyIndicatorMaster; struct TrophyMaster;

// The thumbnail has a frame in any case, while its character and memory can each be missing. In
// `ShowOffCharacters` only `Position` is certain; character, rarity and level are optional, so an
// entry can stand for an empty place.
RECORD(UserProfile)
  F(text, UserCode) F(text, WorldName) F(player_text, UserName) F(player_text, CircleName) GAP
  F(i64, ThumbnailFrameMasterId) F(opt<i64>, ThumbnailCharacterMasterId) F(opt<i64>, ThumbnailMemoryMasterId)
  F(player_text, Comment) F(i32, PlayerRank) F(i32, RankPoint) F(i32, VipRank) F(opt<i64>, FriendMemoryMasterId)
  F(opt<i64>, TrophyMasterId) F(opt<Instant>, LastPlayedAt) F(list<one<ShowOffCharacter>>, ShowOffCharacters)
  F(i64, AllCombatPower) F(text, ChatChannelId) F(bool, IsReceiveCircleInvitation) END
RECORD(ShowOffCharacter)
  F(i32, Position) F(opt<i64>, CharacterMasterId) F(opt<CharacterRarities>, CharacterRarity) F(opt<i32>, Level) END
/// What is missing stays as it is.
RECORD(UserProfileParameterPayload)
  F(opt<PlayerText>, Name) F(opt<PlayerText>, Comment) F(opt<bool>, IsReceiveCircleInvitation) END
RECORD(User, user, 0)
  F(i64, Id) F(player_text, Name) F(player_text, Comment) F(i32, PlayerRank) F(i32, RankPoint) F(i32, VipRank)
  F(opt<ref<MemoryMaster>>, FriendMemoryMasterId) F(opt<ref<TrophyMaster>>, TrophyMasterId) F(text, Code)
  F(bool, IsTutorialCompleted) F(i64, TotalCombatPower) F(bool, IsReceiveCircleInvitation) F(i64, WorldMasterId) END
RECORD(UserThumbnail, user, 1)
  F(i64, Id) F(ref<ThumbnailFrameMaster>, ThumbnailFrameMasterId) F(opt<ref<CharacterMaster>>, CharacterMasterId)
  F(opt<ref<MemoryMaster>>, MemoryMasterId) END
RECORD(PlayerRankMaster, master, 2) F(i64, Id) F(i32, Rank) F(i32, PointToLevelUp) F(i64, RewardPackageMasterId) END
RECORD(Trophy, user, 23) F(i64, Id) F(ref<TrophyMaster>, TrophyMasterId) F(bool, IsNew) END
RECORD(ThumbnailFrame, user, 24) F(i64, Id) F(ref<ThumbnailFrameMaster>, ThumbnailFrameMasterId) END
RECORD(ThumbnailFrameMaster, master, 25)
  F(i64, Id) F(i32, Order) F(text, AssetId) F(bool, IsInitialOwnership) F(text, Name) F(text, Description) END
RECORD(Currency, user, 26) F(i64, Id) F(i64, Money) F(i64, FreeGem) END
RECORD(TrophyMaster, master, 27)
  F(i64, Id) F(text, Name) F(i32, GroupNumber) F(i32, Order) F(TrophyTypes, Type) F(i32, Rank)
  F(text, UnlockDescription) F(text, FlavorText) F(opt<ref<TrophyFrameMaster>>, TrophyFrameMasterId)
  F(opt<ref<TrophyIndicatorMaster>>, TrophyIndicatorMasterId) F(text, IllustrationAssetId)
  F(opt<TrophyIllustrationTypes>, IllustrationType) END
RECORD(TrophyFrameMaster, master, 127) F(i64, Id) F(text, AssetId) END
RECORD(TrophyIndicatorMaster, master, 128) F(i64, Id) F(i32, Progress) F(text, AssetId) END

#include "api/records/end.h"
