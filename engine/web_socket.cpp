#include "engine/web_socket.h"

#include <QNetworkRequest>
#include <QRegularExpression>
#include <QWebSocket>

#include "base/loop.h"

struct WebSocket::Parts : QObject {
  QWebSocket socket;
  OneShot<> decided;
  TaskQueue<std::optional<std::string>> received;
  bool isOver = false;

  Parts() {
    connect(&socket, &QWebSocket::connected, this, [this] { decided.Complete(); });
    connect(&socket, &QWebSocket::disconnected, this, &Parts::End);
    connect(&socket, QOverload<QAbstractSocket::SocketError>::of(&QWebSocket::error), this, &Parts::End);
    connect(&socket, &QWebSocket::binaryMessageReceived, this,
            [this](const QByteArray& message) { received.Push(message.toStdString()); });
    connect(&socket, &QWebSocket::textMessageReceived, this,
            [this](const QString& message) { received.Push(message.toStdString()); });
  }
  void End() {
    decided.Complete();
    if (!std::exchange(isOver, true)) received.Push(std::nullopt);
  }
};

WebSocket::WebSocket() : parts(std::make_unique<Parts>()) {}
WebSocket::~WebSocket() {
  parts->disconnect();
  parts->socket.disconnect();
  parts->socket.abort();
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
  auto status = QRegularExpression("status code: (\\d{3})").match(error).captured(1).toInt();
  co_return {status, error.toStdString()};
}

bool WebSocket::IsOpen() const { return parts->socket.state() == QAbstractSocket::ConnectedState && !parts->isOver; }
void WebSocket::Send(std::string message) { parts->socket.sendBinaryMessage(QByteArray::fromStdString(message)); }
Task<std::optional<std::string>> WebSocket::Receive() { return parts->received.Next(); }
void WebSocket::Close() { parts->socket.close(); }
