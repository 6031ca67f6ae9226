#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct CharacterMaster; struct EpisodeMaster; struct EventGroupMaster; struct MgBattleRankGroupMaster;
// Declarations are enough for the types that the fields below name inside ref. Some are not
// defined in this header at all, such as RewardPackageMaster; others come too late for their first
// use: EventMaster refers to EventGroupMaster, and MgBattleMaster to MgBattleRankGroupMaster,
// before those records are defined. A new reference to a type defined further down or elsewhere
// needs its declaration here, while code that reads the fields of such a type needs its full
// definition.
struct RewardPackageMaster; struct SpoilerAlertMaster;

// RECORD takes a name alone, as here, or a name with a kind and a number, as in the records that
// follow; the numbers differ from record to record and do not follow the order of the file, so a
// new one must be compared with all of them. A field in opt may be absent and has to be tested
// before use: the three dates of an EventMaster are of this sort, whereas an EventGroupMaster has
// all three. A rank names its group by a plain i64, not by a ref as MgBattleMaster does, so it has
// to be looked up by that number.
RECORD(SurveyOpenResult) F(bool, IsOpen) END
RECORD(EventMaster, master, 103)
  F(i64, Id) F(opt<ref<EventGroupMaster>>, EventGroupMasterId) F(text, Name) F(EventTypes, Type)
  F(opt<Instant>, StartDate) F(opt<Instant>, QuestCloseDate) F(opt<Instant>, EndDate) F(i32, Order) F(text, LogoAssetId)
  F(text, BackgroundAssetId) F(opt<ref<SpoilerAlertMaster>>, SpoilerAlertMasterId)
  F(opt<BackgroundAssetTypes>, BackgroundAssetType) F(text, BgmAssetId) END
RECORD(EventGroupMaster, master, 210)
  F(i64, Id) F(text, Name) F(EventActivateTypes, ActivateType) F(Instant, StartDate) F(Instant, QuestCloseDate)
  F(Instant, EndDate) F(i32, Order) F(text, LogoAssetId) F(text, LogoFrameAssetId) F(text, MovieAssetId) END
RECORD(EventGroup, user, 280) F(i64, Id) F(ref<EventGroupMaster>, EventGroupMasetrId) F(bool, IsFirstViewed) END
RECORD(SurveyMaster, master, 279)
  F(i64, Id) F(text, Name) F(opt<Instant>, StartDate) F(opt<Instant>, EndDate) F(text, Url)
  F(opt<ref<RewardPackageMaster>>, RewardPackageMasterId) F(text, Description) END
RECORD(MgBattleMaster, master, 273)
  F(i64, Id) F(ref<EventMaster>, EventMasterId) F(ref<MgBattleRankGroupMaster>, MgBattleRankGroupMasterId)
  F(opt<ref<EpisodeMaster>>, EpisodeMasterId) F(i32, DailyTryCount) END
RECORD(MgBattleRankGroupMaster, master, 274) F(i64, Id) END
RECORD(MgBattleRankMaster, master, 275)
  F(i64, Id) F(i64, MgBattleRankGroupMasterId) F(i32, Order) F(opt<i32>, RequiredRankUpPoint) F(text, Name)
  F(text, IconAssetId) F(opt<ref<RewardPackageMaster>>, RankUpRewardPackageMasterId)
  F(opt<ref<RewardPackageMaster>>, SeasonRewardPackageMasterId) END
RECORD(MgBattleRecoveryTryCountMaster, master, 276) F(i64, Id) F(i32, TriedCount) F(i32, RequiredGemQuantity) END
RECORD(MgBattleUnusableCharacterMaster, master, 277)
  F(i64, Id) F(ref<MgBattleMaster>, MgBattleMasterId) F(ref<CharacterMaster>, CharacterMasterId) END
RECORD(MgBattle, user, 278)
  F(i64, Id) F(i64, UserId) F(ref<MgBattleMaster>, MgBattleMasterId) F(ref<MgBattleRankMaster>, MgBattleRankMasterId)
  F(i32, CurrentTryPoint) F(i32, BestPoint) F(i32, TriedCount) F(bool, IsRankUpped) END

#include "api/records/end.h"
