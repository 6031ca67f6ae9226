#include "api/connection/hub/realtime_hub.h"
#include "tests/standin/client.h"

namespace {

/// A player in the chat.
struct Talker {
  Client client;
  std::vector<std::string> heard;
  int notifications = 0, shutdowns = 0;
  std::shared_ptr<RealtimeHub> hub;

  Talker(ServerTest& test, const std::string& viewer)
      : client(test, viewer),
        hub(MakeKept<RealtimeHub>(
            SignalRHubConfiguration{.HubUri = test.Url("/realtime"),
                                    .AuthenticationTokenProvider = [this] { return client.token; }},
            RealtimeHub::Callbacks{.OnMessage = [this](this auto, ChatMessage message) -> Task<> {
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
  Until([&] { return anna.notifications > 0; });
  EXPECT_EQ(anna.heard.back(), ben.client.userCode + ": やあ");
  EXPECT_EQ(anna.notifications, 1);
  EXPECT_EQ(Await(anna.hub->GetLatestMessageAsync())->Content.Raw(), "やあ");
  EXPECT_FALSE(Await(anna.hub->SubscribeAsync({.ChannelId = "p-others"})).Success);
}
