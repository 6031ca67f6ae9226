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

OP(GetApiCircleCurrentStatus, "/api/circle/current-status", one<CircleCurrentStatusResult>())
OP(GetApiCircleRecommendations, "/api/circle/recommendations", list<one<CircleResult>>())
OP(GetApiCircleInvitations, "/api/circle/invitations", list<one<CircleResult>>())
OP(GetApiCircleSearch, "/api/circle/search?circleCode", one<CircleResult>(text))
OP(GetApiCircleMyCircle, "/api/circle/my-circle", one<CircleResult>())
OP(GetApiCircleMembers, "/api/circle/members", list<one<CircleMemberResult>>())
OP(GetApiCircleRequests, "/api/circle/requests", list<one<CircleMemberResult>>())
OP(GetApiCircleAvailableThumbnails, "/api/circle/available-thumbnails", one<CircleThumbnailResult>())
OP(GetApiCircleInvitedMembers, "/api/circle/invited-members", list<one<CircleMemberResult>>())
OP(PostApiCircleCreate, "/api/circle/create", one<CircleResult>(CirclePayload))
OP(PostApiCircleJoinRequest, "/api/circle/join-request?circleCode", one<CircleJoinRequestResult>(text))
OP(PostApiCircleCancelJoinRequest, "/api/circle/cancel-join-request", one<CircleCancelJoinRequestResult>())
OP(PostApiCircleLeave, "/api/circle/leave", one<CircleLeaveResult>())
OP(PostApiCircleReceiveReward, "/api/circle/receive-reward", list<one<ReceivedThing>>())
OP(PostApiCircleSetSupportCharacters, "/api/circle/set-support-characters",
   one<BooleanResult>(CircleSupportCharactersPayload))
OP(PostApiCircleApprove, "/api/circle/approve?userCode", one<CircleApproveRequestResult>(text))
OP(PostApiCircleBulkApprove, "/api/circle/bulk-approve", one<CircleApproveRequestResult>())
OP(PostApiCircleReject, "/api/circle/reject?userCode", one<BooleanResult>(text))
OP(PostApiCircleBulkReject, "/api/circle/bulk-reject", one<BooleanResult>())
OP(PostApiCircleInvite, "/api/circle/invite", one<CircleInviteResult>(CircleUserCodesPayload))
OP(PostApiCircleCancelInvite, "/api/circle/cancel-invite", one<CircleCancelInviteResult>(CircleUserCodesPayload))
OP(PostApiCircleEditInformation, "/api/circle/edit-information", one<BooleanResult>(CirclePayload))
OP(PostApiCircleExpulsion, "/api/circle/expulsion", one<CircleExpulsionResult>(CircleMemberIdsPayload))
OP(PostApiCircleDisband, "/api/circle/disband", one<CircleDisbandResult>())
OP(PostApiCircleTransferLeader, "/api/circle/transfer-leader?uCircleMemberId",
   one<CircleTransferLeaderResult>(opt<i64>))
OP(PostApiCircleHelpPointsReceive, "/api/circle/help-points-receive", list<one<CircleMemberResult>>())

OP(PostApiCircleBattleGet, "/api/circle-battle/get", one<CircleBattleResult>())
OP(PostApiCircleBattleGetReward, "/api/circle-battle/get/reward", one<CircleBattleRewardResult>())
OP(GetApiCircleBattleCheck, "/api/circle-battle/{mQuestId}/check", one<BooleanResult>(i64))
OP(GetApiCircleBattleRankingInCircle, "/api/circle-battle/{mCircleBattleId}/ranking/inCircle",
   list<one<CircleBattleUserDataResult>>(i64))
OP(PostApiCircleBattleRankingGetReward, "/api/circle-battle/{mCircleBattleId}/ranking/getReward", one<RawRanking>(i64))

OP(GetApiRankings, "/api/rankings", list<one<RankingResult>>())
OP2(PostApiRankingsReceivePost, "/api/rankings/receive", list<one<ReceivedThing>>(),
    "/api/rankings/{rankingMasterId}/receive", list<one<ReceivedThing>>(i64))

OP(GetApiTacticRankings, "/api/tactic-rankings", list<one<RankingResult>>())

OP(GetApiCircleRankings, "/api/circle-rankings", list<one<RankingResult>>())

OP(GetApiCircleBattleRankings, "/api/circle-battle-rankings", list<one<RankingResult>>())

OP(PostApiTacticRankingGetReward, "/api/tactic/{mTacticId}/ranking/getReward", one<RawRanking>(i64))
OP(PostApiTacticRankingGetData, "/api/tactic/{mTacticId}/ranking/getData?rankInConfirmationFlag",
   one<RawRanking>(i64, opt<bool>))
OP(PostApiTacticSetDraw, "/api/tactic/{mTacticId}/{groupId}/setDraw?drawFlag",
   one<BooleanResult>(i64, i32, opt<TacticDrawFlags>))
