#include "engine/http.h"

#include <QElapsedTimer>
#include <QIODevice>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QTimer>
#include <map>

#include "base/loop.h"

struct Http::Parts {
  QNetworkAccessManager network;
  std::map<QString, QElapsedTimer> lastMoves;  // by host
};

namespace {

constexpr int ConnectMilliseconds = 20'000, IdleMilliseconds = 60'000;

QByteArray Bytes(const std::string& text) { return QByteArray(text.data(), static_cast<qsizetype>(text.size())); }

/// What a request carries. It cannot be read again: Qt would repeat a request whose answer was lost, and the player
/// would buy twice.
class Payload : public QIODevice {
 public:
  explicit Payload(std::string bytes) : bytes(std::move(bytes)) { open(ReadOnly | Unbuffered); }
  qint64 size() const override { return static_cast<qint64>(bytes.size()); }
  bool reset() override { return false; }

 protected:
  qint64 readData(char* to, qint64 most) override {
    auto count = bytes.copy(to, static_cast<std::size_t>(most), static_cast<std::size_t>(pos()));
    return static_cast<qint64>(count);
  }
  qint64 writeData(const char*, qint64) override { return -1; }

 private:
  std::string bytes;
};

/// One request on its way. Time-outs count real time: the other side knows no other.
struct Exchange : QObject {
  QNetworkReply& reply;
  QElapsedTimer& lastMove;  // of any request to this host
  QTimer patience;
  bool isConnected = false;
  std::optional<HttpState> timeOut;
  std::int64_t received = 0, total = -1;
  OneShot<> over;

  Exchange(QNetworkReply& reply, QElapsedTimer& lastMove) : reply(reply), lastMove(lastMove) {
    patience.setSingleShot(true);
    connect(&patience, &QTimer::timeout, this, &Exchange::LosePatience);
    connect(&reply, &QNetworkReply::requestSent, this, &Exchange::Move);
    connect(&reply, &QNetworkReply::uploadProgress, this, &Exchange::Move);
    connect(&reply, &QNetworkReply::downloadProgress, this, [this](qint64 now, qint64 all) {
      received = now;
      total = all;
      Move();
    });
    connect(&reply, &QNetworkReply::finished, this, [this] {
      patience.stop();
      // Whoever waits may take down what is telling us this, so it goes on in a frame of its own.
      Loop::Main().Post([over = over]() mutable { over.Complete(); });
    });
    patience.start(ConnectMilliseconds);
  }
  ~Exchange() override {
    reply.disconnect(this);
    reply.abort();
    reply.deleteLater();
  }
  void Move() {
    isConnected = true;
    lastMove.start();
    patience.start(IdleMilliseconds);
  }
  void LosePatience() {
    // Only a few requests at a time go to one host. The others stand in line for as long as it serves somebody.
    bool standsInLine = !isConnected && lastMove.isValid() && !lastMove.hasExpired(ConnectMilliseconds);
    if (standsInLine) return patience.start(ConnectMilliseconds);
    timeOut = isConnected ? HttpState::TimedOut : HttpState::ConnectionTimedOut;
    reply.abort();
  }
};

/// To Qt an unwelcome status is an error like a connection that broke off. Here it is an answer, if all of it is there.
bool HasAnswered(const QNetworkReply& reply) {
  bool isRefusal = reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt() >= 400 &&
                   reply.error() >= QNetworkReply::ContentAccessDenied;
  return reply.error() == QNetworkReply::NoError || isRefusal;
}

HttpState StateOf(const Exchange& exchange) {
  if (exchange.timeOut) return *exchange.timeOut;
  if (exchange.reply.error() == QNetworkReply::OperationCanceledError) return HttpState::Aborted;
  return HasAnswered(exchange.reply) ? HttpState::Finished : HttpState::Error;
}

QNetworkReply* Start(QNetworkAccessManager& network, const QNetworkRequest& request, HttpRequest& what) {
  if (what.Method == HttpMethod::Get) return network.get(request);
  auto* payload = new Payload(std::move(what.Body).value_or(""));
  auto* reply = network.post(request, payload);
  payload->setParent(reply);
  return reply;
}

}  // namespace

Http::Http() : parts(std::make_shared<Parts>()) {}
Http::~Http() = default;

Task<HttpResponse> Http::Send(HttpRequest request) {
  QUrl url(QString::fromStdString(request.Url), QUrl::StrictMode);
  if (!url.isValid() || (url.scheme() != "http" && url.scheme() != "https")) {
    co_return {.State = HttpState::Error, .Error = "this is no address of the web"};
  }
  QNetworkRequest sent(url);
  sent.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::NoLessSafeRedirectPolicy);
  for (auto& [name, value] : request.Headers) sent.setRawHeader(Bytes(name), Bytes(value));
  if (request.Method == HttpMethod::Post && !request.Headers.Find("content-type")) {
    sent.setHeader(QNetworkRequest::ContentTypeHeader, "application/octet-stream");
  }

  Loop::Outside outside(Loop::Main());
  auto kept = parts;
  Exchange exchange(*Start(kept->network, sent, request), kept->lastMoves[url.host()]);
  std::stop_callback aborting(request.Abort, [&exchange] { exchange.reply.abort(); });
  std::int64_t told = 0;
  auto tell = [&] {
    if (std::exchange(told, exchange.received) == exchange.received || !request.OnProgress) return;
    request.OnProgress(exchange.received, exchange.total);
  };
  CompositeDisposable telling;
  telling += Loop::Main().Every(Phase::Update, tell);
  co_await exchange.over;

  HttpResponse response{.State = StateOf(exchange)};
  if (response.State != HttpState::Finished) {
    response.Error = exchange.reply.errorString().toStdString();
    co_return response;
  }
  tell();
  response.StatusCode = exchange.reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
  for (auto& [name, value] : exchange.reply.rawHeaderPairs()) {
    response.Headers.emplace_back(name.toStdString(), value.toStdString());
  }
  response.Body = exchange.reply.readAll().toStdString();
  co_return response;
}
