#include "engine/http.h"

#include <QHttpServer>

#include <gmock/gmock.h>

#include "engine/engine.h"
#include "engine/web_socket.h"

namespace {

struct HttpTest : testing::Test {
  int argc = 1;
  char program[5] = "test";
  char* argv[2] = {program, nullptr};
  Engine engine{argc, argv, {.Stepped = true}};
  QHttpServer server;
  std::string url = "http://127.0.0.1:" + std::to_string(server.listen(QHostAddress::LocalHost));
  Http http;

  HttpResponse Send(HttpRequest request) {
    auto response = http.Send(std::move(request));
    engine.Step(0);  // no time passes before the answer is there
    return response.Result();
  }
};

}  // namespace

TEST_F(HttpTest, EveryStatusIsAnAnswerAndHeadersKeepTheirCase) {
  server.route("/echo", [](const QHttpServerRequest& request) {
    return QHttpServerResponse(request.body() + request.value("x-name"), QHttpServerResponse::StatusCode::Forbidden);
  });
  auto response = Send({HttpMethod::Post, url + "/echo", {{"X-Name", "yui"}}, "body "});
  EXPECT_EQ(response.State, HttpState::Finished);
  EXPECT_EQ(response.StatusCode, 403);
  EXPECT_EQ(response.Body, "body yui");
  EXPECT_EQ(response.Headers.Find("Content-Length"), "8");
}

TEST_F(HttpTest, WhatNeverArrivesIsNoAnswer) {
  EXPECT_EQ(Send({HttpMethod::Get, "http://127.0.0.1:1/"}).State, HttpState::Error);
  EXPECT_EQ(Send({HttpMethod::Get, "file:///etc/passwd"}).State, HttpState::Error);
  server.setMissingHandler(
      [held = std::make_shared<std::vector<QHttpServerResponder>>()](
          const QHttpServerRequest&, QHttpServerResponder&& responder) { held->push_back(std::move(responder)); });
  StopSource stop;
  auto aborted = http.Send({.Url = url, .Abort = stop.get_token()});
  stop.request_stop();
  engine.Step(0);
  EXPECT_EQ(aborted.Result().State, HttpState::Aborted);
}

TEST_F(HttpTest, ARefusedSocketTellsItsStatus) {
  server.route("/realtime", [] { return QHttpServerResponse(QHttpServerResponse::StatusCode::Unauthorized); });
  WebSocket socket;
  auto opened = socket.Open(url + "/realtime", {});
  for (int i = 0; i < 1000 && !opened.IsDone(); ++i) engine.Step(0);
  EXPECT_EQ(opened.Result().StatusCode, 401);
  EXPECT_FALSE(socket.IsOpen());
}
