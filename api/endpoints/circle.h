#pragma once

#include "api/endpoints/op.h"

// Circles, their battles and the rankings.
// clang-format off

struct BooleanResult; struct CircleApproveRequestResult; struct CircleBattleResult; struct CircleBattleRewardResult;
struct CircleBattleUserDataResult; struct CircleCancelInviteResult; struct CircleCancelJoinRequestResult;
struct CircleCurrentStatusResult; struct CircleDisbandResult; struct CircleExpulsionResult; struct CircleInviteResult;
struct CircleJoinRequestResult; struct CircleLeaveResult; struct CircleMemberIdsPayload; struct CircleMemberResult;
struct CirclePayload; struct CircleResult; struct CircleSupportCharactersPayload; struct CircleThumbnailResult;
struct CircleTransferLeaderResult; struct CircleUserCodesPayload; struct RankingResult; struct RawRanking;
struct ReceivedThing;

OP(GetApiCircleCurrentStatus, Reads, "/api/circle/current-status", one<CircleCurrentStatusResult>())
OP(GetApiCircleRecommendations, Reads, "/api/circle/recommendations", list<one<CircleResult>>())
OP(GetApiCircleInvitations, Reads, "/api/circle/invitations", list<one<CircleResult>>())
OP(GetApiCircleSearch, Reads, "/api/circle/search?circleCode", one<CircleResult>(text))
OP(GetApiCircleMyCircle, Reads, "/api/circle/my-circle", one<CircleResult>())
OP(GetApiCircleMembers, Reads, "/api/circle/members", list<one<CircleMemberResult>>())
OP(GetApiCircleRequests, Reads, "/api/circle/requests", list<one<CircleMemberResult>>())
OP(GetApiCircleAvailableThumbnails, Reads, "/api/circle/available-thumbnails", one<CircleThumbnailResult>())
OP(GetApiCircleInvitedMembers, Reads, "/api/circle/invited-members", list<one<CircleMemberResult>>())
OP(PostApiCircleCreate, Repeatable, "/api/circle/create", one<CircleResult>(CirclePayload))
OP(PostApiCircleJoinRequest, Repeatable, "/api/circle/join-request?circleCode", one<CircleJoinRequestResult>(text))
OP(PostApiCircleCancelJoinRequest, Repeatable, "/api/circle/cancel-join-request", one<CircleCancelJoinRequestResult>())
OP(PostApiCircleLeave, Repeatable, "/api/circle/leave", one<CircleLeaveResult>())
OP(PostApiCircleReceiveReward, Once, "/api/circle/receive-reward", list<one<ReceivedThing>>())
OP(PostApiCircleSetSupportCharacters, Repeatable, "/api/circle/set-support-characters",
   one<BooleanResult>(CircleSupportCharactersPayload))
OP(PostApiCircleApprove, Repeatable, "/api/circle/approve?userCode", one<CircleApproveRequestResult>(text))
OP(PostApiCircleBulkApprove, Repeatable, "/api/circle/bulk-approve", one<CircleApproveRequestResult>())
OP(PostApiCircleReject, Repeatable, "/api/circle/reject?userCode", one<BooleanResult>(text))
OP(PostApiCircleBulkReject, Repeatable, "/api/circle/bulk-reject", one<BooleanResult>())
OP(PostApiCircleInvite, Repeatable, "/api/circle/invite", one<CircleInviteResult>(CircleUserCodesPayload))
OP(PostApiCircleCancelInvite, Repeatable, "/api/circle/cancel-invite",
   one<CircleCancelInviteResult>(CircleUserCodesPayload))
OP(PostApiCircleEditInformation, Repeatable, "/api/circle/edit-information", one<BooleanResult>(CirclePayload))
OP(PostApiCircleExpulsion, Repeatable, "/api/circle/expulsion", one<CircleExpulsionResult>(CircleMemberIdsPayload))
OP(PostApiCircleDisband, Repeatable, "/api/circle/disband", one<CircleDisbandResult>())
OP(PostApiCircleTransferLeader, Repeatable, "/api/circle/transfer-leader?uCircleMemberId",
   one<CircleTransferLeaderResult>(opt<i64>))
OP(PostApiCircleHelpPointsReceive, Once, "/api/circle/help-points-receive", list<one<CircleMemberResult>>())

OP(PostApiCircleBattleGet, Reads, "/api/circle-battle/get", one<CircleBattleResult>())
OP(PostApiCircleBattleGetReward, LookedAfter, "/api/circle-battle/get/reward", one<CircleBattleRewardResult>())
OP(GetApiCircleBattleCheck, Reads, "/api/circle-battle/{mQuestId}/check", one<BooleanResult>(i64))
OP(GetApiCircleBattleRankingInCircle, Reads, "/api/circle-battle/{mCircleBattleId}/ranking/inCircle",
   list<one<CircleBattleUserDataResult>>(i64))
OP(PostApiCircleBattleRankingGetReward, LookedAfter, "/api/circle-battle/{mCircleBattleId}/ranking/getReward",
   one<RawRanking>(i64))

OP(GetApiRankings, Reads, "/api/rankings", list<one<RankingResult>>())
OP2(PostApiRankingsReceivePost, Once, "/api/rankings/receive", list<one<ReceivedThing>>(),
    "/api/rankings/{rankingMasterId}/receive", list<one<ReceivedThing>>(i64))

OP(GetApiTacticRankings, Reads, "/api/tactic-rankings", list<one<RankingResult>>())

OP(GetApiCircleRankings, Reads, "/api/circle-rankings", list<one<RankingResult>>())

OP(GetApiCircleBattleRankings, Reads, "/api/circle-battle-rankings", list<one<RankingResult>>())

OP(PostApiTacticRankingGetReward, LookedAfter, "/api/tactic/{mTacticId}/ranking/getReward", one<RawRanking>(i64))
OP(PostApiTacticRankingGetData, Repeatable, "/api/tactic/{mTacticId}/ranking/getData?rankInConfirmationFlag",
   one<RawRanking>(i64, opt<bool>))
OP(PostApiTacticSetDraw, Repeatable, "/api/tactic/{mTacticId}/{groupId}/setDraw?drawFlag",
   one<BooleanResult>(i64, i32, opt<TacticDrawFlags>))
