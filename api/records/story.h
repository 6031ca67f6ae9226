/*
 * Declares the records of the story as lists of fields: a chapter group holds chapters, a chapter
 * holds episodes, and an episode holds scenes, each child linking to its parent by a ref. Master
 * records are the game's definitions and user records are the player's rows, which link to them; a
 * SceneBranch, for example, ties a branch to the selection taken there. The number behind master
 * or user is the record's key, and both kinds share one union, so no number may be used twice
 * among them. With READ_AGAIN defined, the lists can be included more than once.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct ChapterGroupMaster; struct ChapterMaster; struct CharacterMaster; struct EndingFactorMaster;
// A link needs only the name of its record, so the records below can stand in any order:
// EpisodeMaster links to ChapterMaster, which is defined after it. A link to a type that is
// defined later or in another header needs that name declared here first.
struct EpisodeMaster; struct EventMaster; struct MemoryMaster; struct RewardPackageMaster;
struct SceneBranchSelectAffectionMaster; struct SceneBranchSelectionMaster; struct SpotCharacterMaster;

/// Read from a file of its own for each scene.
RECORD(SceneFrameMaster)
  F(i32, Order) F(i64, SceneMasterId) F(opt<i64>, SceneBranchMasterId) F(opt<i64>, SelectedSceneBranchSelectionMasterId)
  F(text, ConfigurationJson) END
RECORD(Episode, user, 7) F(i64, Id) F(ref<EpisodeMaster>, EpisodeMasterId) F(bool, IsRead) END
RECORD(EpisodeMaster, master, 8)
  F(i64, Id) F(ref<ChapterMaster>, ChapterMasterId) F(text, Title) F(text, SubTitle) F(i32, Order)
  F(opt<ref<CharacterMaster>>, CharacterMasterId) F(opt<i32>, AffectionLevel) F(opt<ref<MemoryMaster>>, MemoryMasterId)
  F(opt<ref<SpotCharacterMaster>>, SpotCharacterMasterId) F(text, AssetId)
  F(opt<ref<RewardPackageMaster>>, RewardPackageMasterId) END
RECORD(FavoriteEpisode, user, 9) F(i64, Id) F(ref<EpisodeMaster>, EpisodeMasterId) F(bool, IsFavorite) END
RECORD(SceneBranchMaster, master, 10) F(i64, Id) F(SceneBranchTypes, Type) F(bool, IsRequireSelection) END
RECORD(SceneBranch, user, 11)
  F(i64, Id) F(text, UserCode) F(ref<SceneBranchMaster>, SceneBranchMasterId)
  F(ref<SceneBranchSelectionMaster>, SceneBranchSelectionMasterId) END
RECORD(SceneBranchSelectionMaster, master, 12)
  F(i64, Id) F(ref<SceneBranchMaster>, SceneBranchMasterId) F(text, Answer) F(opt<bool>, IsSelectSuccess)
  F(opt<ref<SceneBranchSelectAffectionMaster>>, SceneBranchSelectAffectionMasterId) END
RECORD(SceneMaster, master, 13)
  F(i64, Id) F(ref<EpisodeMaster>, EpisodeMasterId) F(EpisodeSceneTypes, Types) F(i32, Order) F(bool, IsAdult)
  F(text, Title) F(text, AssetId) END
RECORD(EndingFactor, user, 14)
  F(i64, Id) F(text, UserCode) F(ref<EndingFactorMaster>, EndingFactorMasterId) F(i32, Quantity) END
RECORD(EndingFactorMaster, master, 15) F(i64, Id) END
RECORD(ChapterMaster, master, 16)
  F(i64, Id) F(text, Title) F(text, SubTitle) F(i32, Order) F(opt<ref<EventMaster>>, EventMasterId) F(text, AssetId)
  F(text, Overview) F(ref<ChapterGroupMaster>, ChapterGroupMasterId) F(text, Interlude) END
RECORD(SceneBranchSelectAffectionMaster, master, 227)
  F(i64, Id) F(ref<CharacterMaster>, CharacterMasterId) F(i32, AffectionLevelPoint) END
RECORD(ChapterGroupMaster, master, 271)
  F(i64, Id) F(text, Title) F(text, SubTitle) F(text, Description) F(i32, Order) F(text, BannerAssetId)
  F(opt<BackgroundAssetTypes>, BackgroundAssetType) F(text, BackgroundAssetId) END
RECORD(SpoilerAlertMaster, master, 265) F(i64, Id) F(text, Text) END
RECORD(SpoilerAlert, user, 266) F(i64, Id) F(ref<SpoilerAlertMaster>, SpoilerAlertMasterId) END

#include "api/records/end.h"
