#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/task.h"
#include "engine/http.h"

/// A WebSocket that carries binary messages.
class IWebSocket {
 public:
  virtual ~IWebSocket() = default;

  /// How the opening request ended: the status is 101 when the socket is open, else that of the refusal, or 0.
  struct Opened {
    int StatusCode{};
    std::string Error;
  };
  virtual Task<Opened> Open(std::string url, HttpHeaders headers) = 0;
  virtual bool IsOpen() const = 0;
  virtual void Send(std::string message) = 0;
  /// The next message; none when the socket has closed.
  virtual Task<std::optional<std::string>> Receive() = 0;
  /// Why it has closed, in the words of the other side or of the network.
  virtual std::string CloseReason() const = 0;
  virtual void Close() = 0;
};

class WebSocket : public IWebSocket {
 public:
  WebSocket();
  ~WebSocket() override;
  Task<Opened> Open(std::string url, HttpHeaders headers) override;
  bool IsOpen() const override;
  void Send(std::string message) override;
  Task<std::optional<std::string>> Receive() override;
  std::string CloseReason() const override;
  void Close() override;

 private:
  struct Parts;
  std::unique_ptr<Parts> parts;
};
