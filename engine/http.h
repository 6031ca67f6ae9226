#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/container.h"
#include "base/task.h"

enum class HttpMethod { Get, Post };

/// In their order. Names are found whatever the case of their letters.
struct HttpHeaders : std::vector<std::pair<std::string, std::string>> {
  using vector::vector;
  /// The first value of this name.
  std::optional<std::string> Find(std::string_view name) const;
};

struct HttpRequest {
  HttpMethod Method{};
  std::string Url;
  HttpHeaders Headers;
  std::optional<std::string> Body;
  /// Told at most once a frame: bytes received, and all there are or -1.
  std::function<void(std::int64_t received, std::int64_t total)> OnProgress;
  /// Aborts the request; it then ends as `Aborted`.
  StopToken Abort;
  /// Somebody waits for a short answer: it has connections of its own, so that it never stands behind files.
  bool IsCall = false;
};

/// `NotConnected` has never left the device. All others may have reached the server.
enum class HttpState { Finished, Error, Aborted, NotConnected, TimedOut };

/// How a request ended. Only a finished one has a status, headers and a body.
struct HttpResponse {
  HttpState State{};
  int StatusCode{};
  HttpHeaders Headers;
  std::string Body;
  std::string Error;
};

/// How long nothing may move before a request is given up: until it is on its way, and from then on.
struct HttpPatience {
  std::chrono::milliseconds Connect{20'000}, Idle{60'000};
};

class IHttp {
 public:
  virtual ~IHttp() = default;
  virtual Task<HttpResponse> Send(HttpRequest request) = 0;
};

/// The network. Only http and https addresses are asked; packed bodies arrive unpacked.
class Http : public IHttp {
 public:
  using Exposes = Interfaces<IHttp>;

  Http();
  ~Http() override;
  Task<HttpResponse> Send(HttpRequest request) override;

  HttpPatience Patience;

 private:
  struct Parts;
  std::shared_ptr<Parts> parts;  // requests under way keep it
};
