/*
 * Lists the calls for story scenes, episodes, posts, talks and meet-ups, with the same checks in
 * the compiler as for other operations. `OP2` joins two addresses under one name: placeholders do
 * not count towards a name, so both paths of `PostApiEpisodesReadPost` give "ApiEpisodesRead", and
 * the "Post" that is left over is the one ending that `Follows` lets stand.
 */
#pragma once

#include "api/endpoints/op.h"

// Stories, posts and meet-ups.
// clang-format off

struct BooleanResult; struct ReceivedThing; struct SpotMeetingParameterPayload; struct SpotOpenAreaPayload;
// C++ lets a struct be declared repeatedly, so `BooleanResult` and `ReceivedThing` can be named
// here and in quest.h alike.
struct StringResult; struct TimelineParametersPayload;

// Arguments fill the places from left to right. Where two are `i64`, as in the branch selections,
// the compiler does not notice a swap. `PostApiSnsPostsReads` has no place in its path, so its
// list of numbers is the body.
OP(GetApiEpisodeScenesDataSource, Reads, "/api/episode/scenes/{mSceneId}/dataSource", one<StringResult>(i64))
OP(PostApiEpisodeScenesBranchSelection, Repeatable, "/api/episode/scenes/{mSceneId}/branchSelection/{mSceneBranchSelectionId}",
   one<BooleanResult>(i64, i64))

OP2(PostApiEpisodesReadPost, LookedAfter, "/api/episodes/{mEpisodeId}/read", one<BooleanResult>(i64),
    "/api/episodes/{mLocationId}/{mEpisodeId}/read", one<BooleanResult>(i64, i64))
// A second one switches back.
OP(PostApiEpisodesSwitchFavorite, LookedAfter, "/api/episodes/{mEpisodeId}/switchFavorite", one<BooleanResult>(i64))

OP(GetApiEventSetFirstViewed, Repeatable, "/api/event/{mEventGroupId}/setFirstViewed", one<BooleanResult>(i64))

OP(PostApiSnsCompanyPostsGetReward, Once, "/api/sns/companyPosts/{mSnsCompanyPostId}/getReward",
   list<one<ReceivedThing>>(i64))
OP(PostApiSnsPostsBranchesBranchSelection, Repeatable, "/api/sns/posts/branches/{mSnsPostBranchId}/branchSelection/{mSnsPostBranchSelectionId}",
   one<BooleanResult>(i64, i64))
OP2(PostApiSnsTimeLinesReadsPost, Repeatable, "/api/sns/timeLines/{mSnsTimelineId}/reads", one<BooleanResult>(i64),
    "/api/sns/timeLines/reads", one<BooleanResult>(TimelineParametersPayload))
OP(PostApiSnsPostsRead, Repeatable, "/api/sns/posts/{mSnsPostId}/read", one<BooleanResult>(i64))
OP(PostApiSnsPostsReads, Repeatable, "/api/sns/posts/reads", one<BooleanResult>(list<i64>))
OP(PostApiSnsTalksFinish, Repeatable, "/api/sns/talks/{mTalkId}/finish", one<BooleanResult>(i64))

OP(PostApiSpotMeetingCharacter, Repeatable, "/api/spot/meeting/character",
   one<BooleanResult>(SpotMeetingParameterPayload))
OP(PostApiSpotSkip, Once, "/api/spot/{mSpotCharacterId}/skip", one<BooleanResult>(i64))
OP(PostApiSpotAreaFirstView, Repeatable, "/api/spot/area-first-view", one<BooleanResult>(SpotOpenAreaPayload))
