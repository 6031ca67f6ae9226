#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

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
};

enum class HttpState { Finished, Error, Aborted, ConnectionTimedOut, TimedOut };

/// How a request ended. Only a finished one has a status, headers and a body.
struct HttpResponse {
  HttpState State{};
  int StatusCode{};
  HttpHeaders Headers;
  std::string Body;
  std::string Error;
};

class IHttp {
 public:
  virtual ~IHttp() = default;
  virtual Task<HttpResponse> Send(HttpRequest request) = 0;
};
