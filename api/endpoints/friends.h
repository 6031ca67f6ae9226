#pragma once

#include "api/endpoints/op.h"

// Friends.
// clang-format off

struct FriendAcceptResult; struct FriendCancelResult; struct FriendPayload; struct FriendRejectResult;
struct FriendRemoveResult; struct FriendRequestResult; struct UserProfile;

OP(GetApiFriends, Reads, "/api/friends", list<one<UserProfile>>())
OP(GetApiFriendsSearch, Reads, "/api/friends/search?userCode", one<UserProfile>(text))
OP(GetApiFriendsSentRequests, Reads, "/api/friends/sentRequests", list<one<UserProfile>>())
OP(GetApiFriendsReceivedRequests, Reads, "/api/friends/receivedRequests", list<one<UserProfile>>())
OP(PostApiFriendsRemove, Repeatable, "/api/friends/remove", one<FriendRemoveResult>(FriendPayload))
OP(PostApiFriendsSendRequest, Repeatable, "/api/friends/sendRequest?userCode", one<FriendRequestResult>(text))
OP(PostApiFriendsCancelRequest, Repeatable, "/api/friends/cancelRequest", one<FriendCancelResult>(FriendPayload))
OP(PostApiFriendsAcceptRequest, Repeatable, "/api/friends/acceptRequest", one<FriendAcceptResult>(FriendPayload))
OP(PostApiFriendsRejectRequest, Repeatable, "/api/friends/rejectRequest", one<FriendRejectResult>(FriendPayload))
