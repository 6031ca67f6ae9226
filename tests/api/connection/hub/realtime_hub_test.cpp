#include "api/connection/hub/realtime_hub.h"

#include <gmock/gmock.h>

#include "api/records/codec.h"
#include "api/records/notification.h"
#include "base/log.h"
#include "base/loop.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

struct Line;

struct Server {
  std::vector<int> Refusals;  // a status for each attempt, before one succeeds
  std::vector<std::shared_ptr<Line>> Lines;
  std::vector<HttpHeaders> Asked;
  std::vector<double> At;
};

/// The server's end of a connection.
struct Line : IWebSocket {
  Server& server;
  std::vector<std::string> Heard;
  TaskQueue<std::optional<std::string>> Said;
  bool isOpen = false;

  explicit Line(Server& server) : server(server) {}
  Task<Opened> Open(std::string, HttpHeaders headers) override {
    server.Asked.push_back(headers);
    server.At.push_back(Loop::Main().Time());
    if (server.Refusals.size() >= server.Asked.size()) co_return {server.Refusals[server.Asked.size() - 1], "refused"};
    isOpen = true;
    Said.Push(std::string("{}") + HandshakeEnd);
    co_return {101, ""};
  }
  bool IsOpen() const override { return isOpen; }
  void Send(std::string message) override { Heard.push_back(std::move(message)); }
  Task<std::optional<std::string>> Receive() override { return Said.Next(); }
  std::string CloseReason() const override { return "gone"; }
  void Close() override {
    if (std::exchange(isOpen, false)) Said.Push(std::nullopt);
  }

  void Say(const HubMessage& message) { Said.Push(WriteHubMessage(message)); }
  HubMessage Last() const { return ReadHubMessages(Heard.back())->back(); }
  template <class R>
  void Answer(R result) {
    Say({.Type = HubMessageTypes::Completion, .InvocationId = Last().InvocationId, .Result = WriteMessagePack(result)});
  }
  template <class T>
  void Push(std::string target, T argument) {
    Say({.Type = HubMessageTypes::Invocation, .Target = target, .Arguments = {WriteMessagePack(argument)}});
  }
};

struct HubTest : testing::Test {
  Loop loop;
  Server server;
  int disconnected = 0, failed = 0, shutdowns = 0;
  std::vector<std::string> messages, errors, logged;
  std::vector<i64> notified;
  bool allowReconnect = false;
  std::shared_ptr<RealtimeHub> hub = Make();

  HubTest() {
    Log::SetSink([this](LogLevel, std::string_view line) { logged.emplace_back(line); });
  }
  ~HubTest() override {
    Work::StopAll();
    Log::SetSink({});
  }

  std::shared_ptr<RealtimeHub> Make() {
    SignalRHubConfiguration configuration{
        .OnDisconnected = [this] { ++disconnected; },
        .OnConnectionFailed = [this](this auto) -> Task<> {
          ++failed;
          co_return;
        },
        .AuthenticationTokenProvider = [] { return "token"; },
        .OnError = [this](auto& text) { errors.push_back(text); },
        .AllowReconnect = allowReconnect,
        .MakeSocket = [this] { return server.Lines.emplace_back(std::make_shared<Line>(server)); },
    };
    RealtimeHub::Callbacks callbacks{
        .OnMessage = [this](this auto, ChatMessage message) -> Task<> {
          messages.push_back(message.Content.Raw());
          if (messages.back() == "bad") throw std::runtime_error("not taken");
          if (messages.back() != "long") co_return;
          co_await Delay(5);
          messages.push_back("taken");
        },
        .OnShutdown = [this](this auto) -> Task<> {
          ++shutdowns;
          co_return;
        },
        .OnNotificationReceived = [this](this auto, Notification notification) -> Task<> {
          notified.push_back(notification.Content.As<TalkCreate>()->TalkId);
          co_await Delay(100);
        },
    };
    return MakeKept<RealtimeHub>(configuration, callbacks);
  }
  void Pass(double seconds) {
    for (; seconds > 0; seconds -= 0.25) loop.Step(0.25);
  }
  Line& Connect() {
    hub->ConnectAsync().Forget();
    Pass(0.5);
    return *server.Lines.back();
  }
};

ChatMessage Saying(const char* text) { return {.Content = PlayerText(text)}; }

}  // namespace

TEST_F(HubTest, ConnectsWithTheTokenAndCallsMethods) {
  auto& line = Connect();
  EXPECT_EQ(server.Asked[0].Find("Authorization"), "Bearer token");
  EXPECT_EQ(line.Heard[0], "{\"protocol\":\"messagepack\",\"version\":1}\x1E");

  auto first = hub->SendMessageAsync({.ChannelId = "w-1", .Message = PlayerText("hello")});
  auto sent = line.Last();
  auto second = hub->GetLatestMessageAsync();
  line.Answer(one(Saying("latest")));
  EXPECT_EQ(sent.Target, "ChatSendMessageAsync");
  EXPECT_EQ((*ReadMessagePack<one<SendChatMessageParameters>>(sent.Arguments[0]))->Message.Raw(), "hello");
  EXPECT_EQ(second.Result()->Content.Raw(), "latest");
  EXPECT_FALSE(first.IsDone());
  line.Say({.Type = HubMessageTypes::Completion, .InvocationId = sent.InvocationId, .Error = "muted"});
  EXPECT_EQ(first.Result().Error, "muted");
  EXPECT_EQ(disconnected, 0);
}

TEST_F(HubTest, NobodyWaitsForAnAttemptThatWasStopped) {
  server.Refusals = {503};
  auto connecting = hub->ConnectAsync();
  Pass(0.5);
  auto closing = hub->CloseAsync();
  EXPECT_FALSE(closing.IsDone());
  connecting.Stop();
  EXPECT_TRUE(closing.IsDone());
}

TEST_F(HubTest, MessagesWaitForASubscriptionAndComeInTheirOrder) {
  auto& line = Connect();
  for (auto text : {"a", "bad", "c"}) line.Push("OnChatMessage", one(Saying(text)));
  Pass(1);
  EXPECT_THAT(messages, IsEmpty());

  auto refused = hub->SubscribeAsync({.ChannelId = "x"});
  line.Answer(one(HubResult{.Success = false}));
  Pass(1);
  EXPECT_EQ(disconnected, 1);
  EXPECT_THAT(messages, IsEmpty());

  for (int again : {1, 2}) {
    auto subscribed = hub->SubscribeAsync({.ChannelId = "w-1"});
    line.Answer(one(HubResult{.Success = true}));
    EXPECT_TRUE(subscribed.Result().Success) << again;
  }
  Pass(1);
  EXPECT_THAT(messages, ElementsAre("a", "bad", "c"));
  EXPECT_THAT(logged, Contains(HasSubstr("not taken")));
}

TEST_F(HubTest, AMessageThatIsBeingTakenOutlivesTheHub) {
  auto& line = Connect();
  for (auto text : {"long", "next"}) line.Push("OnChatMessage", one(Saying(text)));
  auto subscribed = hub->SubscribeAsync({.ChannelId = "w-1"});
  line.Answer(one(HubResult{.Success = true}));
  Pass(1);
  hub->CloseAsync().Forget();
  Pass(6);
  EXPECT_THAT(messages, ElementsAre("long", "taken"));
}

TEST_F(HubTest, PushesDoNotWaitForEachOther) {
  auto& line = Connect();
  line.Push("NotificationReceived", one(Notification{TalkCreate{.TalkId = 1}}));
  line.Push("Unknown", one(Notification{}));
  line.Push("NotificationReceived", one(Notification{TalkCreate{.TalkId = 2}}));
  line.Say({.Type = HubMessageTypes::Invocation, .InvocationId = "9", .Target = "NotifyServerShutdown"});
  EXPECT_THAT(notified, ElementsAre(1, 2));
  EXPECT_EQ(shutdowns, 1);
  EXPECT_EQ(line.Last().InvocationId, "9");  // the server is told that it is done
  EXPECT_TRUE(line.isOpen);
}

TEST_F(HubTest, TriesThreeTimesUnlessTheTokenIsRefused) {
  server.Refusals = {500, 0, 500};
  hub->ConnectAsync().Forget();
  auto waiting = hub->EnsureConnected();
  Pass(6);
  EXPECT_THAT(server.At, ElementsAre(0, 2, 5));
  EXPECT_EQ(failed, 1);
  EXPECT_FALSE(waiting.Result());

  server.Refusals.push_back(401);
  hub->ConnectAsync().Forget();
  Pass(6);
  EXPECT_EQ(server.Asked.size(), 4u);
  EXPECT_EQ(failed, 2);
  EXPECT_THAT(logged, Contains(StartsWith("Authentication failed, aborting retries. ")));
}

TEST_F(HubTest, AHubThatIsGoneAnswersSo) {
  EXPECT_EQ(hub->SendMessageAsync({}).Result().Error, "ルームから切断されました。一度退出してください。");
  EXPECT_FALSE(hub->GetLatestMessageAsync().Result());
  EXPECT_EQ(disconnected, 1);

  auto& line = Connect();
  auto lost = hub->UpdateProfileAsync();
  line.Said.Push(std::nullopt);
  EXPECT_FALSE(lost.Result().Success);
  EXPECT_EQ(errors.size(), 1u);
  EXPECT_FALSE(hub->InitializeAsync().Result().Success);
  EXPECT_EQ(disconnected, 2);

  auto& next = Connect();
  hub->CloseAsync().Forget();
  EXPECT_FALSE(next.isOpen);
  EXPECT_FALSE(hub->EnsureConnected().Result());
  EXPECT_EQ(errors.size(), 1u);
}

TEST_F(HubTest, WhoWaitsBehindAClosingHubIsToldSo) {
  server.Refusals = {503};
  hub->ConnectAsync().Forget();
  auto closing = hub->CloseAsync(), closingAgain = hub->CloseAsync();
  auto sending = hub->SendMessageAsync({});
  Pass(3);
  EXPECT_TRUE(closing.IsDone() && closingAgain.IsDone());
  EXPECT_FALSE(sending.Result().Success);
  EXPECT_FALSE(server.Lines.back()->isOpen);
}

TEST_F(HubTest, AClosedHubIsToldNothingThatStillComes) {
  auto& line = Connect();
  auto push = WriteHubMessage({.Type = HubMessageTypes::Invocation, .Target = "NotifyServerShutdown"});
  line.Said.Push(push + WriteHubMessage({.Type = HubMessageTypes::Close}) + push);
  EXPECT_EQ(shutdowns, 1);
}

TEST_F(HubTest, WhoeverWaitsInVainMayLetGoOfIt) {
  auto& line = Connect();
  auto waiting = [this](this auto) -> Task<> {
    (void)co_await hub->SendMessageAsync({});
    co_await hub->CloseAsync();
    hub.reset();
  }();
  line.Close();
  Pass(0.5);
  EXPECT_TRUE(waiting.IsDone());
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(HubTest, SilenceIsBrokenByPingsAndNoticed) {
  auto& line = Connect();
  Pass(16);
  EXPECT_EQ(line.Heard.back(), "\x02\x91\x06");
  line.Say({.Type = HubMessageTypes::Ping});
  Pass(29);
  EXPECT_TRUE(line.isOpen);
  Pass(2);
  EXPECT_FALSE(line.isOpen);
}

TEST_F(HubTest, NobodyWaitsForEverForAnAnswer) {
  auto& line = Connect();
  auto sending = hub->SendMessageAsync({});
  for (int i = 0; i < 12; ++i) {
    EXPECT_EQ(sending.IsDone(), i >= 11) << i;
    line.Say({.Type = HubMessageTypes::Ping});
    Pass(1);
  }
  EXPECT_FALSE(sending.Result().Success);
  line.Answer(one(HubResult{.Success = true}));  // at last
  EXPECT_TRUE(line.isOpen);
}

TEST_F(HubTest, ReconnectsForeverWhereThatIsAllowed) {
  allowReconnect = true;
  hub = Make();
  auto& line = Connect();
  server.Refusals = {0, 0, 0, 0, 0};
  server.At.clear();
  auto start = loop.Time();
  line.Say({.Type = HubMessageTypes::Close, .Error = "restart"});
  auto waiting = hub->EnsureConnected();
  Pass(20);
  for (auto& at : server.At) at -= start;
  EXPECT_THAT(server.At, ElementsAre(0.25, 2.25, 7.25, 12.25, 17.25));
  EXPECT_TRUE(waiting.Result());
}
