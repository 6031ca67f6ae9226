/*
 * Connects players to the realtime hub and checks who may speak, who hears it and what counts as
 * unread. A Talker signs in as a client and opens a hub with the same token; callbacks from the
 * hub fill its list and counters, which the tests then read. Friendships and circles are made over
 * the ordinary endpoints and decide which rooms are open. A player has to subscribe to a channel
 * before sending there.
 */
#include "api/connection/hub/realtime_hub.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/friends.h"
#include "tests/standin/client.h"

namespace {

/// A player in the chat.
struct Talker {
  // Declared before hub, so it is destroyed after this Talker's share of the hub, whose token
  // provider reads it.
  Client client;
  std::vector<std::string> heard;
  int notifications = 0, shutdowns = 0;
  std::shared_ptr<RealtimeHub> hub;

  // The callbacks and the token provider hold a pointer to this object, so a Talker has to stay
  // where it was made.
  Talker(ServerTest& test, const std::string& viewer)
      : client(test, viewer),
        hub(MakeKept<RealtimeHub>(
            SignalRHubConfiguration{.HubUri = test.Url("/realtime"),
                                    .AuthenticationTokenProvider = [this] { return client.token; }},
            RealtimeHub::Callbacks{.OnMessage = [this](this auto, ChatMessage message) -> Task<> {
                                     // Taking the closure itself by value puts a copy of it into
                                     // the coroutine, so the captured pointer outlives the call
                                     // that started it.
                                     heard.push_back(message.SenderCode + ": " + message.Content.Raw());
                                     co_return;
                                   },
                                   .OnShutdown = [this](this auto) -> Task<> {
                                     ++shutdowns;
                                     co_return;
                                   },
                                   .OnNotificationReceived = [this](this auto, Notification) -> Task<> {
                                     ++notifications;
                                     co_return;
                                   }})) {
    // Nobody waits for the connection here, so it may still be opening when the constructor
    // returns.
    hub->ConnectAsync().Forget();
  }
  ~Talker() { hub->CloseAsync().Forget(); }
};

}  // namespace

using HubTest = ServerTest;

TEST_F(HubTest, PlayersTalkToEachOther) {
  Talker anna(*this, "anna"), ben(*this, "ben");
  EXPECT_TRUE(Await(anna.hub->InitializeAsync()).Success);
  EXPECT_TRUE(Await(anna.hub->SubscribeAsync({.ChannelId = "w-1"})).Success);
  EXPECT_FALSE(Await(ben.hub->SendMessageAsync({.ChannelId = "w-1", .Message = PlayerText("too early")})).Success);
  EXPECT_TRUE(Await(ben.hub->SubscribeAsync({.ChannelId = "w-1"})).Success);
  EXPECT_TRUE(Await(ben.hub->SendMessageAsync({.ChannelId = "w-1", .Message = PlayerText("やあ")})).Success);
  // Awaiting Ben's send does not mean that Anna has heard of it, so the test waits for her
  // notification.
  Until([&] { return anna.notifications > 0; });
  EXPECT_EQ(anna.heard.back(), ben.client.userCode + ": やあ");
  // The message that was refused before Ben subscribed must not have caused another one.
  EXPECT_EQ(anna.notifications, 1);
  EXPECT_EQ(Await(anna.hub->GetLatestMessageAsync())->Content.Raw(), "やあ");
  EXPECT_FALSE(Await(anna.hub->SubscribeAsync({.ChannelId = "p-others"})).Success);
}

/// Whoever is blocked leaves no mark in the room of the two.
TEST_F(HubTest, WhatBlockedFriendsSayIsNotUnread) {
  Talker anna(*this, "anna"), ben(*this, "ben");
  anna.client(PostApiFriendsSendRequest, ben.client.userCode);
  ben.client(PostApiFriendsAcceptRequest, {{anna.client.userCode}});
  auto room = ben.client(GetApiFriends).front()->ChatChannelId;
  EXPECT_TRUE(Await(ben.hub->SubscribeAsync({.ChannelId = room})).Success);
  EXPECT_TRUE(Await(ben.hub->SendMessageAsync({.ChannelId = room, .Message = PlayerText("いますか")})).Success);
  auto isUnread = [&](Talker& talker) {
    // Each look asks the hub afresh. The room of the two has to be the first channel in the list.
    return bool(Await(talker.hub->InitializeAsync()).Channels.front()->HasUnreadMessages);
  };
  EXPECT_TRUE(isUnread(anna));
  EXPECT_FALSE(isUnread(ben)) << "it is his own";
  Await(anna.hub->ChatBlockUserAsync({.UserCode = ben.client.userCode}));
  EXPECT_FALSE(isUnread(anna));
}

/// Whoever has come in may have to leave again.
TEST_F(HubTest, OnlyThoseWhoBelongThereTalkInARoom) {
  server->Set().secondsAhead = 9 * 24 * 3600;  // nobody leaves during a circle battle
  Talker anna(*this, "anna"), ben(*this, "ben");
  EXPECT_TRUE(Await(ben.hub->InitializeAsync()).Success);
  anna.client(PostApiFriendsSendRequest, ben.client.userCode);
  ben.client(PostApiFriendsAcceptRequest, {{anna.client.userCode}});
  auto circle = anna.client(PostApiCircleCreate, {.Name = PlayerText("朝練"),
                                                  .JoinType = CircleJoinTypes::FreeEntry,
                                                  .CircleThumbnailFrameMasterId = 1,
                                                  .CircleThumbnailIconMasterId = 1});
  ben.client(PostApiCircleJoinRequest, circle->CircleCode);

  // A friend's row names the room of the two, while the room of a circle is called c- and its
  // code.
  std::string rooms[] = {ben.client(GetApiFriends).front()->ChatChannelId, "c-" + std::string(circle->CircleCode)};
  auto canSay = [&](const std::string& room) {
    return Await(ben.hub->SendMessageAsync({.ChannelId = room, .Message = PlayerText("いますか")})).Success;
  };
  for (auto& room : rooms) {
    EXPECT_TRUE(Await(ben.hub->SubscribeAsync({.ChannelId = room})).Success);
    EXPECT_TRUE(canSay(room));
  }
  // Ben never unsubscribes, so it is the server that has to turn his messages away once friendship
  // and membership are gone.
  anna.client(PostApiFriendsRemove, {{ben.client.userCode}});
  anna.client(PostApiCircleExpulsion, {{*anna.client(GetApiCircleMembers).back()->CircleMemberId}});
  for (auto& room : rooms) EXPECT_FALSE(canSay(room)) << room;
}
