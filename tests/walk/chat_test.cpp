#include "api/connection/api_client.h"
#include "api/endpoints/friends.h"
#include "api/endpoints/goods.h"
#include "api/records/all.h"
#include "base/loop.h"
#include "game_ui/profile/user_profile.h"
#include "game_ui/services/chat_args.h"
#include "game_ui/services/realtime_service.h"
#include "platform/platform.h"
#include "standin/hub.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/open.h"

namespace {

struct ChatWalk : Walk {
  std::vector<std::string> heard;
  int reconnected = 0;

  ChatWalk() { GoHome(); }
  IRealtimeService& Chat() { return Get<IRealtimeService>(); }
  std::string Me() { return server->NewestPlayer()->Only<User>()->Code; }
  /// As the chat's window does.
  void Enter() {
    auto channel = server->TheHub().WorldChannelOf(Me());
    Chat()
        .RegisterChatMessageHandler([this](this auto, ChatMessage message) -> Task<> {
          heard.push_back(message.Content.Raw());
          co_return;
        })
        .Forget();
    Chat().RegisterReconnectedHandler([this, channel](this auto) -> Task<> {
      ++reconnected;
      (void)co_await Chat().SubscribeChannel(channel);
    });
    Chat().SubscribeChannel(channel).Forget();
    engine.Pass(0.5);
  }
  void ShutDown() {
    server->Set().hubIsClosed = true;
    server->TheHub().Shutdown();
    Hear();
    server->TheHub().Drop();
  }
  void OpenWindow(ChatWindowArgs args = {}) {
    Open(Navigator(), args).Forget();
    Await("ChatWindow/message");
    engine.Pass(1);
  }
  void TapSomebody() {
    for (int i = 0; i < 50 && !Hand::Tap("playerIcon#" + std::to_string(i)).empty(); ++i) {
    }
    engine.Pass(0.5);
  }
  bool CanRead(const std::string& text) {
    for (int i = 0; auto message = Hand::Find("ChatWindow/messageText#" + std::to_string(i)); ++i) {
      if (message.Get("text").AsText() == text) return true;
    }
    return false;
  }
  int CountMessages() { return static_cast<int>(Hand::Find("ChatWindow/log").Get("count").AsWhole()); }
  /// What the hub has pushed is here before its next answer.
  void Hear() {
    Chat().GetLatestMessage().Forget();
    engine.Pass(0.5);
  }
  /// With their code, and the room in which the two can talk.
  std::pair<std::string, std::string> MakeFriend() {
    auto asking = Await(Get<IApiClient>()(GetApiFriendsReceivedRequests));
    auto& first = *asking->front();
    Ask(PostApiFriendsAcceptRequest, FriendPayload{{first.UserCode}});
    return {std::string(first.UserCode), std::string(first.ChatChannelId)};
  }
  std::string MarkOfFriends() { return Hand::Find("ChatWindow/tab#2").Get("modelData")["Badge"].AsText(); }
  void Say(const char* text) { Say(Me(), server->TheHub().WorldChannelOf(Me()), text); }
  void Say(const std::string& who, const std::string& channel, const char* text) {
    server->TheHub().Say(who, {.ChannelId = channel, .Message = PlayerText(text)});
    Hear();
  }
};

}  // namespace

TEST_F(ChatWalk, AnOpenChatOutlivesTheServersRestart) {
  Enter();
  Say("おはよう");
  EXPECT_EQ(heard.back(), "おはよう");

  ShutDown();
  engine.Pass(12);
  EXPECT_EQ(reconnected, 0);
  server->Set().hubIsClosed = false;
  engine.Pass(12);
  EXPECT_EQ(reconnected, 1);
  Say("ただいま");
  EXPECT_EQ(heard.back(), "ただいま");
}

TEST_F(ChatWalk, WhoComesBackAfterALostConnectionIsHeardAgain) {
  Enter();
  server->TheHub().Drop();
  engine.Pass(1);
  Chat().InitializeRealtimeHubIfNeeded().Forget();
  engine.Pass(1);
  Enter();
  Say("聞こえますか");
  EXPECT_EQ(heard.back(), "聞こえますか");
}

/// Also of what was said meanwhile, but not by whom the player has blocked.
TEST_F(ChatWalk, HomeShowsTheNewestLineAlsoAfterALostConnection) {
  constexpr auto Neighbour = "N00000002";
  auto say = [&](const char* text) { Say(Neighbour, server->TheHub().WorldChannelOf(Me()), text); };
  say("いい天気");
  EXPECT_EQ(TextOf("chatMessage"), "いい天気");
  server->TheHub().Drop();
  say("聞こえますか");
  engine.Pass(6);
  EXPECT_EQ(TextOf("chatMessage"), "聞こえますか");
  say("おかえりなさい");
  EXPECT_EQ(TextOf("chatMessage"), "おかえりなさい");
  Chat().ChatBlockUser({.UserCode = Neighbour}).Forget();
  engine.Pass(1);
  EXPECT_NE(TextOf("chatMessage"), "おかえりなさい");
  Chat().ChatUnblockUser({.UserCode = Neighbour}).Forget();
  engine.Pass(1);
  EXPECT_EQ(TextOf("chatMessage"), "おかえりなさい");
}

TEST_F(ChatWalk, NobodyWaitsForAServerThatIsGone) {
  ShutDown();
  engine.Pass(1);
  auto cleared = Chat().ClearRealtimeHub();
  engine.Pass(0.5);
  EXPECT_TRUE(cleared.IsDone());
  server->Set().hubIsClosed = false;
  engine.Pass(20);
  EXPECT_EQ(reconnected, 0);
}

TEST_F(ChatWalk, FriendsWhoHaveWrittenStandFirst) {
  auto& api = Get<IApiClient>();
  auto asking = api(GetApiFriendsReceivedRequests);
  engine.Pass(0.5);
  FriendPayload all;
  for (auto& profile : asking.Result().Data) all.UserCodes.push_back(profile->UserCode);
  ASSERT_GE(all.UserCodes.size(), 2);
  api(PostApiFriendsAcceptRequest, all).Forget();
  engine.Pass(0.5);

  auto chats = [&] {
    auto sorted = Chat().GetSortedPrivateChatArgs();
    engine.Pass(0.5);
    return *sorted.Result();
  };
  auto last = chats().back().UserProfile;
  EXPECT_FALSE(Chat().HasUnreadInPrivateChat());
  Say(last->UserCode, last->ChatChannelId, "部室で待ってます");
  EXPECT_TRUE(Chat().HasUnreadInPrivateChat());
  EXPECT_EQ(chats().front().UserProfile->UserCode, last->UserCode);

  OpenWindow({ChatCategoryTypes::Private, std::string(last->UserCode)});
  Picture("chat_private");
  EXPECT_EQ(CountMessages(), 1);
  Tap("ToRoomSelectButton");
  engine.Pass(1);
  Picture("chat_rooms");
  line.Loses = [](auto& url) { return url.ends_with("/friends"); };
  Say(last->UserCode, last->ChatChannelId, "おーい");
  engine.Pass(2);
  line.Loses = nullptr;
  EXPECT_EQ(Hand::Tap("ChatWindow/tab"), "") << "nobody is asked about a list that comes by itself";
  engine.Pass(1);
  Say(last->UserCode, last->ChatChannelId, "まだ待ってます");
  Tap("ChatWindow/tab#2");
  engine.Pass(1);
  EXPECT_EQ(Hand::Find("ChatWindow/room").Get("badge").AsText(), "•") << "written while the player was elsewhere";
  Tap("ChatWindow/room");
  engine.Pass(1);
  EXPECT_EQ(CountMessages(), 3);
  Tap("ChatWindow/DialogCloseButton");
  engine.Pass(1);

  Chat().ChatReadMessage({.ChannelId = last->ChatChannelId, .MessageId = "1"}).Forget();
  engine.Pass(0.5);
  EXPECT_FALSE(Chat().HasUnreadInPrivateChat());
  EXPECT_EQ(chats().back().UserProfile->UserCode, last->UserCode) << "strangers come before old talks";
}

/// Nothing that is said while the server is down, or the connection lost, is missed, and nothing stands there twice.
TEST_F(ChatWalk, TheWindowShowsAllThatIsSaidOnce) {
  OpenWindow();
  Picture("chat");
  auto before = CountMessages();
  EXPECT_EQ(Hand::Type("messageInput", "こんにちは"), "");
  Tap("SendButton");
  engine.Pass(1);
  Picture("chat_sent");
  EXPECT_TRUE(CanRead("こんにちは"));
  EXPECT_EQ(CountMessages(), before + 1);
  EXPECT_EQ(TextOf("ChatWindow/messageInput"), "");
  Hand::Key(0x01000003);  // backspace, by somebody who thinks that they still write
  engine.Pass(1);
  EXPECT_TRUE(IsSeen("ChatWindow/log"));
  EXPECT_TRUE(Hand::Find("ChatWindow/SendButton").Get("dimmed").AsBool()) << "nobody writes without a pause";

  auto say = [&](const char* text) {
    server->TheHub().Say("N00000002",
                         {.ChannelId = server->TheHub().WorldChannelOf(Me()), .Message = PlayerText(text)});
  };
  ShutDown();
  say("聞こえますか");
  say("だれもいない……");
  engine.Pass(12);
  server->Set().hubIsClosed = false;
  engine.Pass(12);
  EXPECT_EQ(CountMessages(), before + 3);
  server->TheHub().Drop();
  say("おかえりなさい！");
  engine.Pass(6);
  EXPECT_EQ(CountMessages(), before + 4);

  // Whoever has gone back to older messages stays there, until they speak themselves.
  auto isAtEnd = [] { return Hand::Find("ChatWindow/log").Get("atEnd").AsBool(); };
  EXPECT_EQ(Hand::Drag("ChatWindow/log", {0, -200}), "");
  engine.Pass(1);
  EXPECT_FALSE(isAtEnd());
  say("むかしの話");
  engine.Pass(1);
  EXPECT_FALSE(isAtEnd());
  Say("いまの話");
  engine.Pass(1);
  EXPECT_TRUE(isAtEnd());
  before += 2;

  // What has arrived is not said again because its answer was lost.
  EXPECT_EQ(Hand::Type("messageInput", "ただいま"), "");
  Say("ただいま");
  EXPECT_EQ(CountMessages(), before + 5);
  EXPECT_EQ(TextOf("ChatWindow/messageInput"), "");
  Picture("chat_back");
}

TEST_F(ChatWalk, WhoIsBlockedIsNotRead) {
  OpenWindow();
  auto before = CountMessages();
  TapSomebody();
  Picture("chat_menu");
  Tap("UserMenu/BlockButton");
  engine.Pass(1);
  EXPECT_LT(CountMessages(), before);
  Tap("BlockListButton");
  Await("blockedUser");
  engine.Pass(0.5);
  Picture("chat_blocked");
  Tap("blockedUser");
  engine.Pass(1.5);
  EXPECT_EQ(CountMessages(), before);

  TapSomebody();
  Tap("UserMenu/ReportButton");
  Await("ChatReportWindow/reason1");
  engine.Pass(0.5);
  Tap("ChatReportWindow/OkButton");  // no reason is chosen yet
  engine.Pass(0.5);
  EXPECT_TRUE(IsSeen("ChatReportWindow/reason1"));
  Tap("ChatReportWindow/reason1");
  engine.Pass(0.3);
  Picture("chat_report");
  Tap("ChatReportWindow/OkButton");
  Await("TextModalWindow/CancelButton");
  engine.Pass(1);
  Picture("chat_reported");
  Tap("TextModalWindow/CancelButton");
  engine.Pass(1);

  Tap("StampButton");
  engine.Pass(0.5);
  Picture("chat_stamps");
  Tap("stamps/stamp#1");
  engine.Pass(1);
  EXPECT_EQ(CountMessages(), before + 1);
  EXPECT_EQ(TextOf("chatMessage"), "スタンプが送信されました");
  Tap("ChatWindow/tab#2");
  engine.Pass(1);
  Picture("chat_friends");
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Whatever others send, it is text, and leaves room for what else is said.
TEST_F(ChatWalk, AnythingCanBeSaid) {
  auto say = [&](const std::string& text) {
    server->TheHub().Say("N00000002",
                         {.ChannelId = server->TheHub().WorldChannelOf(Me()), .Message = PlayerText(text)});
  };
  OpenWindow();
  auto before = CountMessages();
  std::string lines, word;
  for (int i = 0; i < 300; ++i) lines += "\n", word += "ｗ長い";
  say("</color></size><size=900>大きい<sprite name=right_arrow><img src=x>" + lines);
  say(word);
  say("ふつうの話");
  Hear();
  engine.Pass(2);
  Picture("chat_hostile");
  EXPECT_EQ(CountMessages(), before + 3);
  auto box = Hand::Find("ChatWindow/log");
  for (int i = 0; i < CountMessages(); ++i) {
    auto message = Hand::Find("ChatWindow/message#" + std::to_string(i));
    if (message) EXPECT_LT(message.Get("height").AsNumber(), box.Get("height").AsNumber()) << i;
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ChatWalk, WhoChoosesATabBeforeTheHubAnswersStaysThere) {
  auto friends = Asked("/api/friends");
  line.Delay = 2;
  Open(Navigator(), ChatWindowArgs{}).Forget();
  for (int i = 0; i < 600 && Asked("/api/friends") == friends; ++i) engine.Step(1.0 / 60);
  engine.Pass(1);
  // When the friends are known, the hub is asked for the world's channel.
  for (int i = 0; i < 600 && !Loop::Main().OutsideCount(); ++i) engine.Step(1.0 / 60);
  EXPECT_EQ(Hand::Tap("ChatWindow/tab#2"), "");
  engine.Pass(3);
  EXPECT_TRUE(Hand::Find("ChatWindow/tab#2").Get("on").AsBool());
}

TEST_F(ChatWalk, WhoWritesOnWhileAMessageIsSentLosesNothing) {
  OpenWindow();
  EXPECT_EQ(Hand::Type("messageInput", "いち"), "");
  engine.Pass(0.3);
  EXPECT_EQ(Hand::Tap("SendButton"), "");
  EXPECT_EQ(Hand::Type("messageInput", "に"), "");
  engine.Pass(1);
  EXPECT_EQ(TextOf("ChatWindow/messageInput"), "いちに");
}

TEST_F(ChatWalk, WhatIsNotSaidYetWaitsInItsChannel) {
  OpenWindow();
  EXPECT_EQ(Hand::Type("messageInput", "あとで"), "");
  Tap("ChatWindow/tab#2");
  engine.Pass(1);
  Tap("ChatWindow/tab#0");
  engine.Pass(1);
  EXPECT_EQ(TextOf("ChatWindow/messageInput"), "あとで");
  Tap("ChatWindow/DialogCloseButton");
  engine.Pass(1);
  Navigator().ForgetViews();
  OpenWindow();
  EXPECT_EQ(TextOf("ChatWindow/messageInput"), "あとで") << "also where the window is made anew";
  Tap("SendButton");
  engine.Pass(1);
  Tap("ChatWindow/tab#2");
  engine.Pass(1);
  Tap("ChatWindow/tab#0");
  engine.Pass(1);
  EXPECT_EQ(TextOf("ChatWindow/messageInput"), "") << "it has been said";
}

TEST_F(ChatWalk, WhoeverWaitsForTheHubMayLeave) {
  OpenWindow();
  EXPECT_EQ(Hand::Type("messageInput", "またね"), "");
  engine.Pass(0.3);
  EXPECT_EQ(Hand::Tap("SendButton"), "");
  EXPECT_EQ(Hand::Tap("ChatWindow/DialogCloseButton"), "");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("ChatWindow/log"));
}

TEST_F(ChatWalk, ThePauseAfterAMessageEndsForWhoeverComesBack) {
  OpenWindow();
  EXPECT_EQ(Hand::Type("messageInput", "すぐ戻ります"), "");
  engine.Pass(0.3);
  Tap("SendButton");
  engine.Pass(1);
  Tap("ChatWindow/DialogCloseButton");
  engine.Pass(1);
  OpenWindow();
  auto stamps = [] { return Hand::Find("ChatWindow/StampButton").Get("tone").AsText(); };
  EXPECT_EQ(stamps(), "off");
  server->Set().secondsAhead += 11;
  Ask(GetApiFlashes);  // any answer tells the date
  engine.Pass(3);
  EXPECT_EQ(stamps(), "warm");
}

TEST_F(ChatWalk, WhatOnePlayerHasReadIsNotShownToTheNext) {
  OpenWindow();
  EXPECT_GT(CountMessages(), 0);
  Tap("ChatWindow/DialogCloseButton");
  engine.Pass(1);
  ShutDown();
  EXPECT_TRUE(Await(Get<IPlatform>().LoginWorld(2)));
  Open(Navigator(), ChatWindowArgs{}).Forget();
  Await("ChatWindow/tab#0");
  engine.Pass(2);
  EXPECT_EQ(CountMessages(), 0);
}

/// A chat over the chat: the profile of a friend leads to their room.
TEST_F(ChatWalk, WhatIsReadInOneWindowIsReadInTheOther) {
  auto [other, room] = MakeFriend();
  OpenWindow();
  Say(other, room, "見ましたか");
  EXPECT_EQ(MarkOfFriends(), "•");
  Open(Navigator(), UserProfileArgs{other}).Forget();
  Tap("UserProfileWindow/OkButton");
  Await("ChatWindow/ToRoomSelectButton");
  engine.Pass(2);
  Tap("ChatWindow/DialogCloseButton");
  Tap("UserProfileWindow/CancelButton");
  Await("ChatWindow/message");
  engine.Pass(1);
  EXPECT_EQ(MarkOfFriends(), "");
}

/// Nobody can read what is no longer theirs.
TEST_F(ChatWalk, WhoEndsAFriendshipLeavesNoMarkBehind) {
  auto [other, room] = MakeFriend();
  OpenWindow();
  Say(other, room, "さようなら");
  EXPECT_EQ(MarkOfFriends(), "•");
  std::erase(server->FindPlayer(other)->Remember().Friends, Me());
  std::erase(server->NewestPlayer()->Remember().Friends, other);
  Tap("ChatWindow/tab#2");
  engine.Pass(1);
  EXPECT_EQ(MarkOfFriends(), "");
}

TEST_F(ChatWalk, WhoComesToACircleMeanwhileFindsItsRoom) {
  OpenWindow();
  Tap("ChatWindow/tab#1");
  engine.Pass(1);
  EXPECT_FALSE(Hand::Find("ChatWindow/tab#1").Get("on").AsBool());
  FoundCircle();
  Tap("ChatWindow/tab#1");
  engine.Pass(1);
  EXPECT_TRUE(Hand::Find("ChatWindow/tab#1").Get("on").AsBool());
  EXPECT_EQ(Hand::Type("messageInput", "一番乗り"), "");
  Tap("SendButton");
  engine.Pass(1);
  EXPECT_EQ(CountMessages(), 1);
}

TEST_F(ChatWalk, AMenuOutlivesTheMessageThatItIsAbout) {
  OpenWindow();
  TapSomebody();
  for (int i = 0; i < 201; ++i) {
    server->TheHub().Say("N00000002",
                         {.ChannelId = server->TheHub().WorldChannelOf(Me()), .Message = PlayerText("にぎやか")});
  }
  Hear();
  engine.Pass(1);
  Tap("UserMenu/ProfileButton");
  Await("UserProfileWindow");
}

TEST_F(ChatWalk, WhoSignsInElsewhereReadsWhyTheChatFallsSilent) {
  OpenWindow();
  server->Set().refuseWith = 403;
  server->TheHub().Drop();
  Await("system/OkButton", 40);
  engine.Pass(1);
  Picture("chat_elsewhere");
}
