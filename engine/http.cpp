#include "engine/http.h"

#include <QElapsedTimer>
#include <QIODevice>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QTimer>
#include <algorithm>
#include <array>
#include <map>
#include <tuple>

#include <zlib.h>

#include "base/at_end.h"
#include "base/loop.h"
#include "engine/device.h"

namespace {

/// What has arrived of files whose answers broke off, by their addresses: they go on there when they are asked for again.
struct Beginning {
  std::string Tag, Bytes;
  bool IsPacked = false;  // the rest doesn't say
};
using Beginnings = std::map<std::string, Beginning>;

}  // namespace

struct Http::Parts {
  /// A host has few connections of each kind, and whoever finds all taken stands in line.
  struct Lines {
    std::shared_ptr<QNetworkAccessManager> network;
    std::map<QString, QElapsedTimer> lastMoves;  // by host
    int underWay = 0;
    Instant::Duration lastUse{};
  } calls;
  /// Where each answer takes its time to begin, the six connections that Qt opens to a host carry little.
  std::array<Lines, 2> files;
  Lines& LinesFor(const HttpRequest& request) {
    return request.IsCall ? calls : *std::ranges::min_element(files, {}, &Lines::underWay);
  }
  Beginnings beginnings;

  Task<HttpResponse> Ask(Lines& lines, HttpPatience most, HttpRequest request);
  /// After a change of network all of them may be dead without a word. The next request finds new ones.
  void LeaveConnections() {
    calls.network = nullptr;
    for (auto& lines : files) lines.network = nullptr;
  }

  /// Qt gives up connections that have rested for long, but counts no time in which the device sleeps. Meanwhile the other
  /// side has forgotten them: a call by one of them gets no answer, and nobody knows what has become of it. So the next
  /// one finds new connections, and only who is still under way keeps the old ones.
  class Use {
   public:
    explicit Use(Lines& lines) : lines(lines) {
      LeaveOld();
      if (!lines.network) lines.network = std::make_shared<QNetworkAccessManager>();
      network = lines.network;
      ++lines.underWay;
    }
    Use(const Use&) = delete;
    ~Use() {
      LeaveOld();
      --lines.underWay;
    }
    QNetworkAccessManager& Network() const { return *network; }

   private:
    void LeaveOld() {
      constexpr auto Long = std::chrono::minutes(2);
      auto now = Device::Elapsed();
      if (now - std::exchange(lines.lastUse, now) > Long) lines.network = nullptr;
    }

    Lines& lines;
    std::shared_ptr<QNetworkAccessManager> network;
  };
};

namespace {

constexpr int MostRedirections = 10;
constexpr std::int64_t MostBytes = 256 << 20;  // no file of the game comes near this
constexpr std::int64_t Block = 1 << 20;        // more than Qt receives at a time
constexpr std::int64_t MostKept = 64 << 20;    // of files that broke off
constexpr int Whole = 200, Part = 206;

QByteArray Bytes(const std::string& text) { return QByteArray(text.data(), static_cast<qsizetype>(text.size())); }
QUrl Address(const std::string& text) { return QUrl(QString::fromStdString(text), QUrl::StrictMode); }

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
  const HttpPatience most;
  const bool tellsWhenSent;  // Qt does not, where nothing is posted but an address
  QTimer patience;
  bool isConnected = false;
  std::optional<HttpState> givenUp;
  bool isTooLarge = false;
  std::int64_t received = 0, total = -1;
  OneShot<> over;

  Exchange(QNetworkReply& reply, QElapsedTimer& lastMove, HttpPatience most, bool tellsWhenSent)
      : reply(reply), lastMove(lastMove), most(most), tellsWhenSent(tellsWhenSent) {
    patience.setSingleShot(true);
    connect(&patience, &QTimer::timeout, this, &Exchange::LosePatience);
    reply.setReadBufferSize(MostBytes + Block);  // no more is received, however fast it comes
    // Progress is told at the end as well, also where nothing has moved for want of a connection.
    connect(&reply, &QNetworkReply::requestSent, this, &Exchange::Move);
    connect(&reply, &QNetworkReply::uploadProgress, this, [this](qint64 now) {
      if (now > 0) Move();
    });
    connect(&reply, &QNetworkReply::downloadProgress, this, [this](qint64 now, qint64 all) {
      received = now;
      total = all;
      if (now > 0) Move();
    });
    connect(&reply, &QNetworkReply::readyRead, this, [this] { Limit(this->reply.bytesAvailable()); });
    connect(&reply, &QNetworkReply::metaDataChanged, this,
            [this] { Limit(this->reply.header(QNetworkRequest::ContentLengthHeader).toLongLong()); });
    connect(&reply, &QNetworkReply::finished, this, &Exchange::End);
    patience.start(MayHaveLeft() ? most.Idle : most.Connect);
  }
  ~Exchange() override {
    reply.disconnect(this);
    reply.abort();
    reply.deleteLater();
  }
  void Move() {
    isConnected = true;
    lastMove.start();
    patience.start(most.Idle);
  }
  bool MayHaveLeft() const { return isConnected || !tellsWhenSent; }
  void Limit(std::int64_t bytes) {
    if (bytes > MostBytes && !std::exchange(isTooLarge, true)) reply.abort();
  }
  void LosePatience() {
    // Only a few requests at a time go to one host. The others stand in line for as long as it serves somebody.
    bool standsInLine = !MayHaveLeft() && lastMove.isValid() && !lastMove.hasExpired(most.Connect.count());
    if (standsInLine) return patience.start(most.Connect);
    GiveUp(MayHaveLeft() ? HttpState::TimedOut : HttpState::NotConnected);
  }
  std::string Read() {
    std::string bytes;
    auto read = [&](char* at, std::size_t size) { return std::max<qint64>(reply.read(at, qint64(size)), 0); };
    bytes.resize_and_overwrite(std::size_t(reply.bytesAvailable()), read);  // films are large: copied once
    return bytes;
  }
  /// What has arrived can still be read.
  void GiveUp(HttpState state) {
    if (reply.isFinished()) return;
    givenUp = state;
    End();
  }
  /// Whoever waits may take down what is telling us this, so it goes on in a frame of its own.
  void End() {
    patience.stop();
    Loop::Main().Post([over = over]() mutable { over.Complete(); });
  }
};

/// Whether no server has heard of it. A connection that breaks may have carried all of the request before.
bool HasNeverLeft(const Exchange& exchange) {
  constexpr QNetworkReply::NetworkError NoConnection[] = {
      QNetworkReply::ConnectionRefusedError, QNetworkReply::HostNotFoundError, QNetworkReply::SslHandshakeFailedError,
      QNetworkReply::ProxyConnectionRefusedError, QNetworkReply::ProxyNotFoundError};
  if (!exchange.MayHaveLeft()) return true;
  return !exchange.isConnected && std::ranges::count(NoConnection, exchange.reply.error());
}

/// To Qt an unwelcome status is an error like a connection that broke off. Here it is an answer, if all of it is there.
bool HasAnswered(const QNetworkReply& reply) {
  bool isRefusal = reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt() >= 400 &&
                   reply.error() >= QNetworkReply::ContentAccessDenied;
  return reply.error() == QNetworkReply::NoError || isRefusal;
}

HttpState StateOf(const Exchange& exchange) {
  if (exchange.givenUp) return *exchange.givenUp;
  if (exchange.isTooLarge) return HttpState::Error;
  if (exchange.reply.error() == QNetworkReply::OperationCanceledError) return HttpState::Aborted;
  if (HasAnswered(exchange.reply)) return HttpState::Finished;
  return HasNeverLeft(exchange) ? HttpState::NotConnected : HttpState::Error;
}

QNetworkReply* Start(QNetworkAccessManager& network, HttpRequest& request) {
  QNetworkRequest sent(Address(request.Url));
  sent.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::ManualRedirectPolicy);
  // Where files share a connection, the bytes of one that is broken off go on coming before those of others.
  sent.setAttribute(QNetworkRequest::Http2AllowedAttribute, request.IsCall);
  // Qt would unpack answers by itself, but then takes what a broken connection has left of one for all of it.
  sent.setRawHeader("Accept-Encoding", "gzip");
  for (auto& [name, value] : request.Headers) sent.setRawHeader(Bytes(name), Bytes(value));
  if (request.Method == HttpMethod::Get) return network.get(sent);
  if (!request.Headers.Find("content-type")) {
    sent.setHeader(QNetworkRequest::ContentTypeHeader, "application/octet-stream");
  }
  auto* payload = new Payload(std::move(request.Body).value_or(""));
  auto* reply = network.post(sent, payload);
  payload->setParent(reply);
  return reply;
}

int StatusOf(const QNetworkReply& reply) { return reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt(); }
/// Some hosts pack in a way that they were not asked for.
bool IsPacked(const QNetworkReply& reply) {
  constexpr std::string_view Ways[] = {"gzip", "x-gzip", "deflate"};
  return std::ranges::count(Ways, reply.rawHeader("Content-Encoding").toLower().toStdString()) > 0;
}

/// Nothing where it is damaged, or its end is missing. Some hosts pack a file in several pieces.
std::optional<std::string> Unpacked(const std::string& packed) {
  constexpr int AnyWrapper = 32;
  z_stream stream{};
  if (inflateInit2(&stream, MAX_WBITS + AnyWrapper) != Z_OK) return std::nullopt;
  AtEnd end([&] { inflateEnd(&stream); });
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
  stream.avail_in = static_cast<uInt>(packed.size());
  std::string all;
  std::array<char, 1 << 16> some;
  for (int state = Z_OK; state != Z_STREAM_END || stream.avail_in > 0;) {
    if (state == Z_STREAM_END) state = inflateReset(&stream);
    if (state != Z_OK || std::ssize(all) > MostBytes) return std::nullopt;
    stream.next_out = reinterpret_cast<Bytef*>(some.data());
    stream.avail_out = static_cast<uInt>(some.size());
    state = inflate(&stream, Z_NO_FLUSH);
    all.append(some.data(), some.size() - stream.avail_out);
  }
  return all;
}

/// Only the rest of a file, unless the host has another one there by now.
void AskForRest(HttpRequest& request, const Beginning& beginning) {
  if (beginning.Bytes.empty()) return;
  request.Headers.emplace_back("Range", "bytes=" + std::to_string(beginning.Bytes.size()) + "-");
  request.Headers.emplace_back("If-Range", beginning.Tag);
}

/// Some hosts send the rest of whatever is there by now.
bool IsRest(const QNetworkReply& reply, const Beginning& beginning) {
  return reply.rawHeader("ETag").toStdString() == beginning.Tag &&
         reply.rawHeader("Content-Range").startsWith("bytes " + QByteArray::number(beginning.Bytes.size()) + "-");
}

void Keep(Beginnings& beginnings, const std::string& url, Beginning beginning, Exchange& exchange) {
  auto& reply = exchange.reply;
  bool isAnew = StatusOf(reply) == Whole;
  if (isAnew) beginning = {.Tag = reply.rawHeader("ETag").toStdString(), .IsPacked = IsPacked(reply)};
  if (isAnew || IsRest(reply, beginning)) beginning.Bytes += exchange.Read();
  if (beginning.Tag.empty() || beginning.Bytes.empty()) return;
  beginning.Bytes.pop_back();  // so that there is always a rest to ask for
  std::int64_t kept = std::ssize(beginning.Bytes);
  for (auto& [other, its] : beginnings) kept += std::ssize(its.Bytes);
  if (kept > MostKept) beginnings.clear();  // but for the latest, however long
  beginnings[url] = std::move(beginning);
}

/// Where the answer sends its request on to.
std::optional<QUrl> Redirection(const HttpRequest& request, const HttpResponse& response) {
  constexpr int Redirecting[] = {301, 302, 303, 307, 308};
  auto to = response.Headers.Find("location");
  if (!to || !std::ranges::count(Redirecting, response.StatusCode)) return std::nullopt;
  return Address(request.Url).resolved(QUrl(QString::fromStdString(*to)));
}

/// The player's token belongs to the host that it was sent to, and to no other. What was posted is not posted again.
void SendOn(HttpRequest& request, const QUrl& to) {
  auto hostOf = [](const QUrl& url) {
    return std::tuple(url.scheme(), url.host(), url.port(url.scheme() == "https" ? 443 : 80));
  };
  auto drop = [&](std::string_view name) {
    std::erase_if(request.Headers, [&](auto& header) { return HttpHeaders{header}.Find(name).has_value(); });
  };
  if (hostOf(to) != hostOf(Address(request.Url))) drop("authorization");
  drop("content-type");
  request.Method = HttpMethod::Get;
  request.Url = to.toString(QUrl::FullyEncoded).toStdString();
}

}  // namespace

Task<HttpResponse> Http::Parts::Ask(Lines& lines, HttpPatience most, HttpRequest request) {
  Loop::Outside outside(Loop::Main());
  Use use(lines);
  bool tellsWhenSent = request.Method == HttpMethod::Get || !request.Body.value_or("").empty();
  bool mayGoOn = request.Method == HttpMethod::Get && !request.IsCall;
  Beginning beginning;
  if (auto found = beginnings.extract(request.Url)) beginning = std::move(found.mapped());
  AskForRest(request, beginning);
  auto& lastMove = lines.lastMoves[Address(request.Url).host()];
  Exchange exchange(*Start(use.Network(), request), lastMove, most, tellsWhenSent);
  CompositeDisposable leaving;
  leaving += Disposable::Create([&] {
    if (mayGoOn) Keep(beginnings, request.Url, std::move(beginning), exchange);
  });
  std::stop_callback aborting(request.Abort, [&exchange] { exchange.GiveUp(HttpState::Aborted); });
  std::int64_t told = 0;
  auto tell = [&] {
    if (std::exchange(told, exchange.received) == exchange.received || !request.OnProgress) return;
    auto before = StatusOf(exchange.reply) == Part ? std::ssize(beginning.Bytes) : 0;
    request.OnProgress(before + exchange.received, exchange.total < 0 ? -1 : before + exchange.total);
  };
  leaving += Loop::Main().Every(Phase::Update, tell);
  co_await exchange.over;

  HttpResponse response{.State = StateOf(exchange)};
  if (exchange.givenUp && response.State != HttpState::Aborted) LeaveConnections();
  if (response.State != HttpState::Finished) {
    response.Error = exchange.isTooLarge ? "the answer is too large" : exchange.reply.errorString().toStdString();
    mayGoOn &= !exchange.isTooLarge;
    co_return response;
  }
  tell();
  response.StatusCode = StatusOf(exchange.reply);
  mayGoOn &= response.StatusCode >= 500;
  for (auto& [name, value] : exchange.reply.rawHeaderPairs()) {
    response.Headers.emplace_back(name.toStdString(), value.toStdString());
  }
  response.Body = exchange.Read();
  bool isPacked = IsPacked(exchange.reply);
  if (response.StatusCode == Part) {
    if (!IsRest(exchange.reply, beginning)) {
      co_return {.State = HttpState::Error, .Error = "this is the rest of another file"};
    }
    response.StatusCode = Whole;
    response.Body.insert(0, beginning.Bytes);
    isPacked = beginning.IsPacked;
  }
  if (!isPacked || response.Body.empty()) co_return response;
  // A large picture takes longer than a frame.
  auto all = co_await InBackground([packed = std::move(response.Body)] { return Unpacked(packed); });
  if (!all) co_return {.State = HttpState::Error, .Error = "a packed answer is damaged"};
  response.Body = std::move(*all);
  co_return response;
}

Http::Http() : parts(std::make_shared<Parts>()) {}
Http::~Http() = default;

Task<HttpResponse> Http::Send(HttpRequest request) {
  auto kept = parts;
  for (int redirections = 0;; ++redirections) {
    auto url = Address(request.Url);
    if (!url.isValid() || (url.scheme() != "http" && url.scheme() != "https")) {
      co_return {.State = HttpState::Error, .Error = "this is no address of the web"};
    }
    auto response = co_await kept->Ask(kept->LinesFor(request), Patience, request);
    auto next = Redirection(request, response);
    if (!next) co_return response;
    bool isLessSafe = url.scheme() == "https" && next->scheme() != "https";
    if (isLessSafe || redirections == MostRedirections) {
      co_return {.State = HttpState::Error, .Error = "the answer leads nowhere"};
    }
    SendOn(request, *next);
  }
}
