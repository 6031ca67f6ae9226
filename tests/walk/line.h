#pragma once

#include <functional>
#include <string>

#include "engine/http.h"

/// The line between the client and the server, as good or bad as a test wants it. What an answer takes passes as the
/// player's time.
class Line : public IHttp {
 public:
  using Exposes = Interfaces<IHttp>;

  double Delay = 0.1;         // seconds before an answer begins to come
  double BytesPerSecond = 0;  // for all answers together; 0 for any number
  /// Whether nothing comes from this address, nor word of it, until patience is lost.
  std::function<bool(const std::string& url)> Holds;
  /// Whether the answer to this address is lost on its way.
  std::function<bool(const std::string& url)> Loses;
  /// How many seconds more than the others an answer from this address takes.
  std::function<double(const std::string& url)> Detour;
  /// Whether something on the way answers in the server's place, once it has done what it was asked.
  std::function<bool(const std::string& url)> Spoils;

  /// What a slow line has carried: how many bytes, and how many of them again.
  struct Use {
    double Bytes = 0, Again = 0;
  } Used;

  Task<HttpResponse> Send(HttpRequest request) override;

 private:
  Task<> Carry(const HttpRequest& request, std::int64_t bytes);

  Http http;
  int underWay = 0;
};
