/*
 * Holds timelines, posts and talks as definitions, and how far the player has come as rows of
 * their own. Posts name their `SnsTimelineMaster` and messages their `TalkMaster`; the parents
 * have no list of them, so they are gathered by that id and put in order by `Sequence` or `Order`.
 * Branches work likewise: selections name their `SnsPostBranchMaster`, and a
 * `SnsPostBranchSelection` row ties the player to one of them.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct CharacterMaster; struct EpisodeMaster; struct EventMaster; struct LocationNodeMaster;
// A missing `opt<ref>`, such as `EventMasterId` of a timeline, leads to an empty record without a
// lookup or a warning, while a plain `ref` with an unknown id is logged once. Use `Find()` where
// it matters whether the row exists.
struct RewardPackageMaster; struct SnsTimelineMaster;

// This list tells missing from empty: a fresh one is empty but not missing, one set from
// `std::nullopt` is missing, and it stops being so as soon as it holds an id.
RECORD(TimelineParametersPayload) F(list<i64>, SnsTimelineMasterIds) END
RECORD(SnsAccountMaster, master, 86)
  F(i64, Id) F(SnsAccountTypes, Type) F(text, DisplayName) F(text, Name) F(text, AssetId) END
RECORD(SnsCompanyPostMaster, master, 87)
  F(i64, Id) F(ref<SnsTimelineMaster>, SnsTimelineMasterId) F(ref<SnsAccountMaster>, SnsAccountMasterId)
  F(text, Message) F(opt<Instant>, OpenDate) F(opt<Instant>, CloseDate) F(bool, IsPinned) F(i32, Order) F(i32, Sequence)
  F(opt<ref<RewardPackageMaster>>, RewardPackageMasterId) F(text, PhotoAssetId) END
RECORD(SnsPostBranchMaster, master, 88) F(i64, Id) END
RECORD(SnsPostBranchSelectionMaster, master, 89)
  F(i64, Id) F(ref<SnsPostBranchMaster>, SnsPostBranchMasterId) F(text, Message) END
RECORD(SnsPostMaster, master, 90)
  F(i64, Id) F(ref<SnsTimelineMaster>, SnsTimelineMasterId) F(opt<ref<SnsPostBranchMaster>>, SnsPostBranchMasterId)
  F(opt<ref<SnsPostBranchSelectionMaster>>, SnsPostBranchSelectionMasterId) F(ref<SnsAccountMaster>, SnsAccountMasterId)
  F(text, Message) F(i32, Sequence) F(bool, IsReply) F(i32, LikeCount) F(text, PhotoAssetId) END
RECORD(SnsTimelineMaster, master, 91)
  F(i64, Id) F(TimelineTypes, Type) F(i32, Order) F(opt<ref<EventMaster>>, EventMasterId)
  F(opt<ref<CharacterMaster>>, CharacterMasterId) F(opt<i32>, AffectionLevel)
  F(opt<ref<LocationNodeMaster>>, LocationNodeMasterId) END
RECORD(SnsPostBranchSelection, user, 92)
  F(i64, Id) F(ref<SnsPostBranchMaster>, SnsPostBranchMasterId)
  F(ref<SnsPostBranchSelectionMaster>, SnsPostBranchSelectionMasterId) END
RECORD(SnsTimeline, user, 93)
  F(i64, Id) F(ref<SnsTimelineMaster>, SnsTimelineMasterId) F(i32, Sequence) F(bool, IsFinished) END
RECORD(TalkMaster, master, 94)
  F(i64, Id) F(ref<CharacterMaster>, CallCharacterMasterId) F(i32, Order) F(text, Title) F(bool, IsVideoTalk)
  F(opt<ref<CharacterMaster>>, CharacterMasterId) F(opt<i32>, AffectionLevel)
  F(opt<ref<LocationNodeMaster>>, LocationNodeMasterId) F(opt<ref<EpisodeMaster>>, EpisodeMasterId) END
RECORD(TalkMessageMaster, master, 95)
  F(i64, Id) F(ref<TalkMaster>, TalkMasterId) F(i32, Order) F(TalkSpeakerTypes, Speaker) F(text, Message)
  F(text, VoiceAssetId) F(text, VideoBackgroundAssetId) F(text, VideoSpineAssetId) END
RECORD(Talk, user, 96) F(i64, Id) F(ref<TalkMaster>, TalkMasterId) F(bool, IsFinish) END
RECORD(SnsCompanyPost, user, 97) F(i64, Id) F(ref<SnsCompanyPostMaster>, SnsCompanyPostMasterId) F(bool, IsReceived) END

#include "api/records/end.h"
