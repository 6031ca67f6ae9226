/*
 * Wraps Qt's WebSocket for coroutines: `Open` waits for a decision, `Receive` for the next entry
 * of a queue. Qt's signals do not touch either directly but post to the main loop, which keeps
 * their order. Connecting completes `decided`; an error or a disconnect completes it too and puts
 * an empty entry behind the messages posted before, which tells the reader of the end.
 */
#include "engine/web_socket.h"

#include <QNetworkRequest>
#include <QPointer>
#include <QRegularExpression>
#include <QWebSocket>

#include "base/loop.h"

struct WebSocket::Parts : QObject {
  QWebSocket socket;
  OneShot<> decided;
  TaskQueue<std::optional<std::string>> received;
  bool isOver = false;

  Parts() {
    constexpr quint64 MostBytes = 16 << 20;
    socket.setMaxAllowedIncomingFrameSize(MostBytes);
    socket.setMaxAllowedIncomingMessageSize(MostBytes);
    // The message is copied into the posted function, as the signal's own reference does not last
    // until it runs.
    auto take = [this](const std::string& message) { InAFrame([=](Parts& me) { me.received.Push(message); }); };
    connect(&socket, &QWebSocket::connected, this, &Parts::Decide);
    connect(&socket, &QWebSocket::disconnected, this, &Parts::End);
    connect(&socket, QOverload<QAbstractSocket::SocketError>::of(&QWebSocket::error), this, &Parts::End);
    connect(&socket, &QWebSocket::binaryMessageReceived, this, [=](auto& message) { take(message.toStdString()); });
    connect(&socket, &QWebSocket::textMessageReceived, this, [=](auto& message) { take(message.toStdString()); });
  }
  /// Whoever is told may let go of the socket, so it must not be the socket itself that tells.
  void InAFrame(std::function<void(Parts&)> tell) {
    // The socket may be gone when its turn comes; the `QPointer` is null then and nothing is told.
    Loop::Main().Post([me = QPointer(this), tell = std::move(tell)] {
      if (me) tell(*me);
    });
  }
  void Decide() {
    InAFrame([](Parts& me) { me.decided.Complete(); });
  }
  void End() {
    // An error is often followed by a disconnect; one end is reported for both. `Decide` wakes an
    // `Open` that was refused.
    if (std::exchange(isOver, true)) return;
    Decide();
    InAFrame([](Parts& me) { me.received.Push(std::nullopt); });
  }
};

WebSocket::WebSocket() : parts(std::make_unique<Parts>()) {}
WebSocket::~WebSocket() {
  // The signals are cut first, so that `abort` does not lead back into `End` while the object is
  // being destroyed.
  parts->socket.disconnect();
  parts->socket.abort();
  parts->decided.Cancel();
}

Task<IWebSocket::Opened> WebSocket::Open(std::string url, HttpHeaders headers) {
  QUrl address(QString::fromStdString(url), QUrl::StrictMode);
  if (address.scheme() == "http") address.setScheme("ws");
  if (address.scheme() == "https") address.setScheme("wss");
  if (address.scheme() != "ws" && address.scheme() != "wss") co_return {0, "this is no address of a socket"};
  QNetworkRequest request(address);
  for (auto& [name, value] : headers) {
    request.setRawHeader(QByteArray::fromStdString(name), QByteArray::fromStdString(value));
  }
  Loop::Outside outside(Loop::Main());
  parts->socket.open(request);
  co_await parts->decided;
  if (IsOpen()) co_return {101, ""};
  // The refusal's status stands only in this text: "… (status code: 401) …" or "Unhandled http status code: 401 (…)".
  auto error = parts->socket.errorString();
  // "status code: 401" gives 401. Without a match the captured text is empty and becomes 0, the
  // status for a failure without an answer.
  auto status = QRegularExpression("status code: (\\d{3})").match(error).captured(1).toInt();
  co_return {status, error.toStdString()};
}

// `isOver` is asked as well, because an error may have been reported while Qt's state still says
// connected.
bool WebSocket::IsOpen() const { return parts->socket.state() == QAbstractSocket::ConnectedState && !parts->isOver; }
void WebSocket::Send(std::string message) { parts->socket.sendBinaryMessage(QByteArray::fromStdString(message)); }
Task<std::optional<std::string>> WebSocket::Receive() { return parts->received.Next(); }
std::string WebSocket::CloseReason() const {
  auto& socket = parts->socket;
  // The other side's words come first, then the network's error, and last the bare closing code,
  // as in "code 1001".
  if (!socket.closeReason().isEmpty()) return socket.closeReason().toStdString();
  if (socket.error() != QAbstractSocket::UnknownSocketError) return socket.errorString().toStdString();
  return "code " + std::to_string(socket.closeCode());
}
void WebSocket::Close() { parts->socket.close(); }
