#pragma once

#include <expected>
#include <memory>
#include <optional>
#include <string>

#include "api/connection/http.h"
#include "base/task.h"

/// An open connection on which both sides send whole messages.
class IWebSocket {
 public:
  virtual ~IWebSocket() = default;
  virtual void Send(std::string message) = 0;
  /// None once the connection is over.
  virtual Task<std::optional<std::string>> Next() = 0;
  virtual void Close() = 0;
};

/// Why a connection did not open: the status of its request, or 0 where no answer came.
struct WebSocketFailure {
  int StatusCode{};
  std::string Message;
};

class IWebSockets {
 public:
  virtual ~IWebSockets() = default;
  virtual Task<std::expected<std::shared_ptr<IWebSocket>, WebSocketFailure>> Open(std::string url,
                                                                                  HttpHeaders headers) = 0;
};
