#include "engine/http.h"

#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QPointer>
#include <QTimer>

#include "base/loop.h"

namespace {

constexpr int ConnectMilliseconds = 20'000, IdleMilliseconds = 60'000;

QByteArray Bytes(const std::string& text) { return QByteArray(text.data(), static_cast<qsizetype>(text.size())); }

/// One request on its way. Time-outs count real time: the other side knows no other.
struct Exchange : QObject {
  QPointer<QNetworkReply> reply;
  QTimer patience;
  bool isConnected = false, isLate = false;
  std::int64_t received = 0, total = -1;
  OneShot<> over;

  explicit Exchange(QNetworkReply* reply) : reply(reply) {
    patience.setSingleShot(true);
    connect(&patience, &QTimer::timeout, this, [this] {
      isLate = true;
      this->reply->abort();
    });
    connect(reply, &QNetworkReply::requestSent, this, &Exchange::Progress);
    connect(reply, &QNetworkReply::uploadProgress, this, &Exchange::Progress);
    connect(reply, &QNetworkReply::downloadProgress, this, [this](qint64 now, qint64 all) {
      received = now;
      total = all;
      Progress();
    });
    connect(reply, &QNetworkReply::finished, this, [this] {
      patience.stop();
      over.Complete();
    });
    patience.start(ConnectMilliseconds);
  }
  ~Exchange() override {
    if (!reply) return;
    reply->disconnect(this);
    reply->abort();
    reply->deleteLater();
  }
  void Progress() {
    isConnected = true;
    patience.start(IdleMilliseconds);
  }
};

HttpState StateOf(const Exchange& exchange) {
  if (exchange.isLate) return exchange.isConnected ? HttpState::TimedOut : HttpState::ConnectionTimedOut;
  switch (exchange.reply->error()) {
    case QNetworkReply::OperationCanceledError: return HttpState::Aborted;
    case QNetworkReply::TimeoutError: return HttpState::TimedOut;
    default: break;
  }
  // Any status is an answer; without one the connection has failed.
  bool answered = exchange.reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).isValid();
  return answered ? HttpState::Finished : HttpState::Error;
}

}  // namespace

struct Http::Parts {
  QNetworkAccessManager network;
};

Http::Http() : parts(std::make_unique<Parts>()) {}
Http::~Http() = default;

Task<HttpResponse> Http::Send(HttpRequest request) {
  QUrl url(QString::fromStdString(request.Url), QUrl::StrictMode);
  if (!url.isValid() || (url.scheme() != "http" && url.scheme() != "https")) {
    co_return {.State = HttpState::Error, .Error = "this is no address of the web"};
  }
  QNetworkRequest sent(url);
  sent.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::NoLessSafeRedirectPolicy);
  for (auto& [name, value] : request.Headers) sent.setRawHeader(Bytes(name), Bytes(value));
  bool isPost = request.Method == HttpMethod::Post;
  if (isPost && !request.Headers.Find("content-type")) {
    sent.setHeader(QNetworkRequest::ContentTypeHeader, "application/octet-stream");
  }

  Loop::Outside outside(Loop::Main());
  Exchange exchange(isPost ? parts->network.post(sent, Bytes(request.Body.value_or(""))) : parts->network.get(sent));
  std::stop_callback aborting(request.Abort, [&exchange] { exchange.reply->abort(); });
  std::int64_t told = -1;
  auto tell = Loop::Main().Every(Phase::Update, [&] {
    if (request.OnProgress && std::exchange(told, exchange.received) != exchange.received) {
      request.OnProgress(exchange.received, exchange.total);
    }
  });
  struct StopTelling {
    Disposable& tell;
    ~StopTelling() { tell.Dispose(); }
  } stop{tell};
  co_await exchange.over;

  HttpResponse response{.State = StateOf(exchange)};
  if (response.State != HttpState::Finished) {
    response.Error = exchange.reply->errorString().toStdString();
    co_return response;
  }
  response.StatusCode = exchange.reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
  for (auto& [name, value] : exchange.reply->rawHeaderPairs()) {
    response.Headers.emplace_back(name.toStdString(), value.toStdString());
  }
  response.Body = exchange.reply->readAll().toStdString();
  if (request.OnProgress) request.OnProgress(static_cast<std::int64_t>(response.Body.size()), exchange.total);
  co_return response;
}
