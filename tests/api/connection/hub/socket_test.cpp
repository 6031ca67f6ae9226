/*
 * Runs the hub client against a WebSocket server in the same process and follows one subscription
 * from the handshake to a pushed message. For each call it reads, the server sends a completion
 * and then a chat message that carries the name of the called method. Both sides move on while the
 * test steps its engine.
 */
#include <QWebSocket>
#include <QWebSocketServer>

#include <gtest/gtest.h>

#include "api/connection/hub/realtime_hub.h"
#include "api/records/codec.h"
#include "tests/stepped_engine.h"

/// A hub that is glad of every call, and pushes a message after each.
struct SmallHub : QWebSocketServer {
  SmallHub() : QWebSocketServer("hub", NonSecureMode) {
    // No port is given, so the system picks a free one and the test asks serverPort() for it.
    listen(QHostAddress::LocalHost);
    connect(this, &QWebSocketServer::newConnection, this, [this] {
      auto* client = nextPendingConnection();
      // QWebSocketServer gives up a connection it hands out, so the parent is what gets the client
      // deleted.
      client->setParent(this);
      connect(client, &QWebSocket::binaryMessageReceived, client, [client](const QByteArray& bytes) {
        auto message = bytes.toStdString();
        if (message.ends_with(HandshakeEnd)) return Say(client, std::string("{}") + HandshakeEnd);
        for (auto& call : *ReadHubMessages(message)) {
          Say(client, WriteHubMessage({.Type = HubMessageTypes::Completion,
                                       .InvocationId = call.InvocationId,
                                       .Result = WriteMessagePack(one(HubResult{.Success = true}))}));
          Say(client, WriteHubMessage({.Type = HubMessageTypes::Invocation,
                                       .Target = "OnChatMessage",
                                       .Arguments = {WriteMessagePack(one(ChatMessage{.MessageId = call.Target}))}}));
        }
      });
    });
  }
  static void Say(QWebSocket* client, const std::string& message) {
    client->sendBinaryMessage(QByteArray::fromStdString(message));
  }
};

TEST(Hub, SpeaksOverARealSocket) {
  SteppedEngine engine;
  SmallHub server;
  std::vector<std::string> messages;
  auto hub = MakeKept<RealtimeHub>(
      SignalRHubConfiguration{.HubUri = "http://127.0.0.1:" + std::to_string(server.serverPort()) + "/realtime"},
      RealtimeHub::Callbacks{.OnMessage = [&](this auto, ChatMessage message) -> Task<> {
        messages.push_back(message.MessageId);
        co_return;
      }});
  hub->ConnectAsync().Forget();
  auto subscribed = hub->SubscribeAsync({.ChannelId = std::string(300, 'x')});
  // The server sends the completion ahead of the push, so once a message is here the result of the
  // subscription is too. The limit on steps ends the wait if none comes.
  for (int frame = 0; frame < 1000 && messages.empty(); ++frame) engine.Step(0.01);
  EXPECT_TRUE(subscribed.Result().Success);
  EXPECT_EQ(messages, std::vector<std::string>{"ChatSubscribeAsync"});
  hub->CloseAsync().Forget();
}
