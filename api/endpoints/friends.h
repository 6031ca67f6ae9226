#pragma once

#include "api/endpoints/op.h"

// Friends.
// clang-format off

struct FriendAcceptResult; struct FriendCancelResult; struct FriendPayload; struct FriendRejectResult;
struct FriendRemoveResult; struct FriendRequestResult; struct UserProfile;

OP(GetApiFriends, "/api/friends", list<one<UserProfile>>())
OP(GetApiFriendsSearch, "/api/friends/search?userCode", one<UserProfile>(text))
OP(GetApiFriendsSentRequests, "/api/friends/sentRequests", list<one<UserProfile>>())
OP(GetApiFriendsReceivedRequests, "/api/friends/receivedRequests", list<one<UserProfile>>())
OP(PostApiFriendsRemove, "/api/friends/remove", one<FriendRemoveResult>(FriendPayload))
OP(PostApiFriendsSendRequest, "/api/friends/sendRequest?userCode", one<FriendRequestResult>(text))
OP(PostApiFriendsCancelRequest, "/api/friends/cancelRequest", one<FriendCancelResult>(FriendPayload))
OP(PostApiFriendsAcceptRequest, "/api/friends/acceptRequest", one<FriendAcceptResult>(FriendPayload))
OP(PostApiFriendsRejectRequest, "/api/friends/rejectRequest", one<FriendRejectResult>(FriendPayload))
