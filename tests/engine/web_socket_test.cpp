/*
 * Runs the engine's WebSocket against real Qt servers on the loopback address, within the test's
 * own process. The refused handshake is read from the result of Open, and the accepted one is
 * followed to its close by a coroutine. The tests move both ends forward by calling engine->Step.
 */
#include "engine/web_socket.h"

#include <QHttpServer>
#include <QWebSocket>
#include <QWebSocketServer>

#include <gmock/gmock.h>

#include "tests/engine/engine_test.h"

using WebSocketTest = EngineTest;

TEST_F(WebSocketTest, ARefusalTellsItsStatus) {
  QHttpServer server;
  auto port = server.listen(QHostAddress::LocalHost);
  server.route("/realtime", [] { return QHttpServerResponse(QHttpServerResponse::StatusCode::Unauthorized); });
  WebSocket socket;
  auto opened = socket.Open("http://127.0.0.1:" + std::to_string(port) + "/realtime", {});
  engine->Step(0);
  EXPECT_EQ(opened.Result().StatusCode, 401);
  EXPECT_FALSE(socket.IsOpen());
}

TEST_F(WebSocketTest, TellsAllInOrderAndMayGoAwayWithTheLastWord) {
  QWebSocketServer server("", QWebSocketServer::NonSecureMode);
  server.listen(QHostAddress::LocalHost);
  QObject::connect(&server, &QWebSocketServer::newConnection, [&] {
    auto* client = server.nextPendingConnection();
    client->setParent(&server);
    client->sendBinaryMessage("one");
    client->sendTextMessage("two");
    client->close(QWebSocketProtocol::CloseCodeGoingAway, "good night");
  });
  std::vector<std::string> heard;
  // Taking the closure by value keeps its capture in the coroutine's own frame, so it outlives the
  // call. The coroutine owns the socket too and destroys it when it ends.
  auto listen = [&heard](this auto, std::unique_ptr<WebSocket> socket, std::string url) -> Task<> {
    (void)co_await socket->Open(std::move(url), {});
    while (auto message = co_await socket->Receive()) heard.push_back(*message);
    heard.push_back(socket->CloseReason());
  };
  auto listening = listen(std::make_unique<WebSocket>(), server.serverUrl().toString().toStdString());
  // The bound turns a lost message into a failed expectation instead of an endless wait.
  for (int i = 0; i < 1000 && !listening.IsDone(); ++i) engine->Step(0);
  EXPECT_THAT(heard, testing::ElementsAre("one", "two", "good night"));
}
