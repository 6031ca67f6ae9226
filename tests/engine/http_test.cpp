#include "engine/http.h"

#include <QHttpServer>
#include <QTcpServer>
#include <QTcpSocket>
#include <future>
#include <thread>

#include <gmock/gmock.h>

#include "engine/device.h"
#include "tests/engine/engine_test.h"

namespace {

struct HttpTest : EngineTest {
  QHttpServer server;
  std::string url = "http://127.0.0.1:" + std::to_string(server.listen(QHostAddress::LocalHost));
  Http http;

  HttpResponse Send(HttpRequest request) {
    auto response = http.Send(std::move(request));
    engine->Step(0);  // no time passes before the answer is there
    return response.Result();
  }
};

/// "0123456789"
const QByteArray Packed = QByteArray::fromBase64("H4sIAAAAAAACAzMwNDI2MTUzt7AEAMbHhKYKAAAA");
const QByteArray Deflated = qCompress("0123456789").mid(4);  // Qt puts the length before it

/// Says the same to every GET, and hangs up on whoever wants more.
struct RudeServer : QTcpServer {
  QByteArray answer, heard;
  int posts = 0;
  bool hangsUp = true, hangsUpOnPosts = true;

  RudeServer() {
    listen(QHostAddress::LocalHost);
    connect(this, &QTcpServer::newConnection, this, [this] {
      auto* client = nextPendingConnection();
      connect(client, &QTcpSocket::readyRead, this, [this, client] {
        heard = client->readAll();
        bool isPost = heard.startsWith("POST");
        posts += isPost;
        if (!isPost) client->write(answer);
        if (isPost ? hangsUpOnPosts : hangsUp) client->disconnectFromHost();
      });
    });
  }
  std::string Url() const { return "http://127.0.0.1:" + std::to_string(serverPort()); }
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
  EXPECT_EQ(Send({HttpMethod::Post, "http://127.0.0.1:1/"}).State, HttpState::NotConnected);
  auto tooLong = QByteArray("x.").repeated(200).toStdString();  // nobody is asked for it, and no network knows it
  EXPECT_EQ(Send({HttpMethod::Post, "http://" + tooLong}).State, HttpState::NotConnected);
  auto withoutNetwork = Send({HttpMethod::Post, "http://255.255.255.255/", {}, "buy"});
  EXPECT_EQ(withoutNetwork.State, HttpState::NotConnected);
  EXPECT_EQ(Send({HttpMethod::Get, "file:///etc/passwd"}).State, HttpState::Error);
  server.setMissingHandler(
      [held = std::make_shared<std::vector<QHttpServerResponder>>()](
          const QHttpServerRequest&, QHttpServerResponder&& responder) { held->push_back(std::move(responder)); });
  StopSource stop;
  auto aborted = http.Send({.Url = url, .Abort = stop.get_token()});
  stop.request_stop();
  engine->Step(0);
  EXPECT_EQ(aborted.Result().State, HttpState::Aborted);
}

/// A purchase posts nothing but its address. The player would buy again what the server is still selling.
TEST_F(HttpTest, WhatTheServerIsSlowToAnswerHasReachedIt) {
  RudeServer rude;
  rude.hangsUp = rude.hangsUpOnPosts = false;
  http.Patience = {std::chrono::seconds(5), std::chrono::milliseconds(200)};
  for (auto request :
       {HttpRequest{.Url = rude.Url()}, {HttpMethod::Post, rude.Url()}, {HttpMethod::Post, rude.Url(), {}, "buy"}}) {
    EXPECT_EQ(Send(request).State, HttpState::TimedOut);
  }
}

TEST_F(HttpTest, HalfAnAnswerIsNone) {
  RudeServer rude;
  for (auto& answer :
       {QByteArray("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\ncut off"),
        QByteArray("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n20\r\ncut off"),
        QByteArray("HTTP/1.1 200 OK\r\nContent-Length: 10\r\nContent-Encoding: gzip\r\n\r\nno archive"),
        "HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 30\r\n\r\n" + Packed.chopped(9),
        "HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nTransfer-Encoding: chunked\r\n\r\n1e\r\n" + Packed.chopped(9),
        "HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\n\r\n" + Packed.chopped(1),
        QByteArray("HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 30\r\n\r\n"),
        QByteArray("HTTP/1.1 500 Oh\r\nContent-Length: 100\r\n\r\ncut off")}) {
    rude.answer = answer;
    EXPECT_EQ(Send({.Url = rude.Url()}).State, HttpState::Error) << answer.toStdString();
  }
}

TEST_F(HttpTest, PackedAnswersArriveUnpacked) {
  RudeServer rude;
  auto once = "HTTP/1.1 200 OK\r\nContent-Encoding: GZip\r\nContent-Length: 30\r\n\r\n" + Packed;
  auto twice = "HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 60\r\n\r\n" + Packed + Packed;
  for (auto& [answer, body] : {std::pair(once, "0123456789"),
                               {twice, "01234567890123456789"},
                               {"HTTP/1.1 200 OK\r\nContent-Encoding: deflate\r\n\r\n" + Deflated, "0123456789"},
                               {"HTTP/1.1 304 Same\r\nContent-Encoding: gzip\r\nContent-Length: 30\r\n\r\n", ""},
                               {"HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 0\r\n\r\n", ""}}) {
    rude.answer = answer;
    auto response = Send({.Url = rude.Url()});
    EXPECT_EQ(response.State, HttpState::Finished) << answer.toStdString();
    EXPECT_EQ(response.Body, body);
  }
}

TEST_F(HttpTest, AFileGoesOnWhereItBrokeOff) {
  RudeServer rude;
  auto half = "HTTP/1.1 200 OK\r\nETag: \"1\"\r\nContent-Length: 10\r\n\r\n01234";
  rude.answer = half;
  EXPECT_EQ(Send({.Url = rude.Url()}).State, HttpState::Error);
  rude.answer = "HTTP/1.1 206 Part\r\nETag: \"1\"\r\nContent-Range: bytes 4-9/10\r\nContent-Length: 6\r\n\r\n456789";
  auto whole = Send({.Url = rude.Url()});
  EXPECT_THAT(rude.heard.toStdString(), testing::HasSubstr("If-Range: \"1\""));
  EXPECT_EQ(whole.StatusCode, 200);
  EXPECT_EQ(whole.Body, "0123456789");

  rude.answer =
      "HTTP/1.1 200 OK\r\nETag: \"1\"\r\nContent-Encoding: gzip\r\nContent-Length: 30\r\n\r\n" + Packed.left(21);
  EXPECT_EQ(Send({.Url = rude.Url()}).State, HttpState::Error);
  rude.answer = "HTTP/1.1 206 Part\r\nETag: \"1\"\r\nContent-Range: bytes 20-29/30\r\nContent-Length: 10\r\n\r\n" +
                Packed.mid(20);
  EXPECT_EQ(Send({.Url = rude.Url()}).Body, "0123456789") << "packed";

  rude.answer = half;
  rude.hangsUp = false;
  http.Patience.Idle = std::chrono::milliseconds(200);
  EXPECT_EQ(Send({.Url = rude.Url()}).State, HttpState::TimedOut);
  rude.answer = "HTTP/1.1 200 OK\r\nETag: \"2\"\r\nContent-Length: 5\r\n\r\nnewer";
  EXPECT_EQ(Send({.Url = rude.Url()}).Body, "newer");
  EXPECT_THAT(rude.heard.toStdString(), testing::HasSubstr("Range: bytes=4-"));

  rude.answer = half;
  EXPECT_EQ(Send({.Url = rude.Url()}).State, HttpState::TimedOut);
  rude.answer = "HTTP/1.1 206 Part\r\nETag: \"2\"\r\nContent-Range: bytes 4-4/5\r\nContent-Length: 1\r\n\r\nr";
  EXPECT_EQ(Send({.Url = rude.Url()}).State, HttpState::Error) << "of a newer file";
  rude.answer = "HTTP/1.1 200 OK\r\nETag: \"2\"\r\nContent-Length: 5\r\n\r\nnewer";
  EXPECT_EQ(Send({.Url = rude.Url()}).Body, "newer");
  EXPECT_THAT(rude.heard.toStdString(), testing::Not(testing::HasSubstr("Range")));
}

// A connection that is used again may break before the answer; what was bought must not be bought twice.
TEST_F(HttpTest, ARequestThatChangesSomethingGoesOutOnce) {
  RudeServer rude;
  rude.answer = "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok";
  rude.hangsUp = false;
  EXPECT_EQ(Send({.Url = rude.Url()}).Body, "ok");
  EXPECT_EQ(Send({HttpMethod::Post, rude.Url(), {}, "buy"}).State, HttpState::Error);
  EXPECT_EQ(rude.posts, 1);
}

/// While it slept, the other side has given up the connections that it still knows.
TEST_F(HttpTest, ADeviceThatHasSleptConnectsAnew) {
  QTcpServer forgetful;
  forgetful.listen(QHostAddress::LocalHost);
  QObject::connect(&forgetful, &QTcpServer::newConnection, [&] {
    auto* client = forgetful.nextPendingConnection();
    QObject::connect(client, &QTcpSocket::readyRead, [client, knowsIt = true]() mutable {
      client->readAll();
      if (std::exchange(knowsIt, false)) client->write("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok");
      else client->abort();
    });
  });
  RudeServer silent;
  silent.hangsUp = false;
  HttpRequest purchase{.Method = HttpMethod::Post,
                       .Url = "http://127.0.0.1:" + std::to_string(forgetful.serverPort()),
                       .Body = "buy",
                       .IsCall = true};
  auto now = Device::Now();
  for (int hour = 0; hour < 3; ++hour) {
    Device::SetNow(now + std::chrono::hours(hour));
    EXPECT_EQ(Send(purchase).State, HttpState::Finished) << hour;
    http.Patience.Idle = std::chrono::milliseconds(200);
    http.Send({.Url = silent.Url(), .IsCall = true}).Forget();  // is under way when it falls asleep
    http.Patience = {};
  }
  Device::SetNow({});
}

/// The connections from before are dead without a word, and requests still stand in line for them.
TEST_F(HttpTest, AfterAChangeOfNetworkTheNextRequestConnectsAnew) {
  int network = 0;
  QTcpServer host;
  host.listen(QHostAddress::LocalHost);
  QObject::connect(&host, &QTcpServer::newConnection, [&] {
    auto* client = host.nextPendingConnection();
    QObject::connect(client, &QTcpSocket::readyRead, [client, &network, its = network] {
      client->readAll();
      if (its == network) client->write("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok");
    });
  });
  http.Patience = {std::chrono::milliseconds(200), std::chrono::seconds(1)};
  auto ask = [&](this auto, bool isCall) -> Task<int> {
    HttpRequest request{.Url = "http://127.0.0.1:" + std::to_string(host.serverPort()), .IsCall = isCall};
    for (int tries = 1;; ++tries) {
      auto response = co_await http.Send(request);
      if (response.State == HttpState::Finished) co_return tries;
    }
  };
  for (int most : {1, 2}) {
    std::vector<Task<int>> asked;
    for (int i = 0; i < 30; ++i) asked.push_back(ask(i % 2));
    engine->Step(0);
    for (auto& tries : asked) EXPECT_LE(tries.Result(), most);
    ++network;
  }
}

TEST_F(HttpTest, TheTokenGoesToNoOtherHost) {
  server.route("/token",
               [](const QHttpServerRequest& request) { return QHttpServerResponse(request.value("authorization")); });
  server.route("/moved", [](const QHttpServerRequest&) {
    QHttpServerResponse moved(QHttpServerResponse::StatusCode::TemporaryRedirect);
    moved.addHeader("Location", "/token?1");
    return moved;
  });
  RudeServer other;
  other.answer =
      "HTTP/1.1 302 Found\r\nContent-Length: 0\r\nLocation: " + QByteArray::fromStdString(url) + "/token\r\n\r\n";
  HttpHeaders signedIn{{"Authorization", "Bearer x"}};
  EXPECT_EQ(Send({.Url = url + "/moved", .Headers = signedIn}).Body, "Bearer x");
  auto elsewhere = Send({.Url = other.Url(), .Headers = signedIn});
  EXPECT_EQ(elsewhere.StatusCode, 200);
  EXPECT_EQ(elsewhere.Body, "");

  other.answer = "HTTP/1.1 302 Found\r\nContent-Length: 0\r\nLocation: /again\r\n\r\n";
  EXPECT_EQ(Send({.Url = other.Url()}).State, HttpState::Error) << "for ever in a circle";
}

TEST_F(HttpTest, ACallStandsBehindNoFiles) {
  std::vector<QHttpServerResponder> slow;
  bool isCalled = false;
  auto release = [&] {
    for (auto& banner : slow) banner.write(QHttpServerResponder::StatusCode::Ok);
    slow.clear();
  };
  server.route("/banner", [&](const QHttpServerRequest&, QHttpServerResponder&& responder) {
    slow.push_back(std::move(responder));
    if (isCalled) release();
  });
  server.route("/call", [&] {
    isCalled = true;
    release();
    return "answer";
  });
  std::vector<Task<HttpResponse>> banners;
  for (int i = 0; i < 30; ++i) banners.push_back(http.Send({.Url = url + "/banner"}));
  EXPECT_EQ(Send({.Url = url + "/call", .IsCall = true}).Body, "answer");
  for (auto& banner : banners) EXPECT_EQ(banner.Result().State, HttpState::Finished);
}

/// On a fast line much comes between two looks at what is there.
TEST_F(HttpTest, AnEndlessAnswerIsNotTakenHoweverFastItComes) {
  constexpr qint64 Block = 1 << 20, All = 2000 * Block;
  std::promise<int> port;
  qint64 taken = 0;
  std::jthread host([&] {
    QTcpServer server;
    server.listen(QHostAddress::LocalHost);
    port.set_value(server.serverPort());
    server.waitForNewConnection(5000);
    auto* client = server.nextPendingConnection();
    client->waitForReadyRead();
    client->write("HTTP/1.1 200 OK\r\n\r\n");
    QByteArray block(Block, 'x');
    for (; taken < All && client->write(block) == Block && client->waitForBytesWritten(); taken += Block) {
    }
  });
  auto response = Send({.Url = "http://127.0.0.1:" + std::to_string(port.get_future().get())});
  host.join();
  EXPECT_EQ(response.Error, "the answer is too large");
  EXPECT_LT(taken, 300 * Block);
}

TEST_F(HttpTest, AnEndlessAnswerIsNotTaken) {
  RudeServer rude;
  rude.hangsUp = false;
  rude.answer = "HTTP/1.1 200 OK\r\nContent-Length: 99999999999\r\n\r\nand so on";
  auto response = Send({.Url = rude.Url()});
  EXPECT_EQ(response.State, HttpState::Error);
  EXPECT_EQ(response.Error, "the answer is too large");
}
