#pragma once

#include <chrono>
#include <deque>
#include <optional>
#include <string>
#include <string_view>

#include "base/container.h"
#include "engine/http.h"

/// Numbers every request and writes a line to the log at each step of its life. It keeps neither bodies nor answers.
class IRequestTracker {
 public:
  virtual ~IRequestTracker() = default;
  /// `payload` is printed with its secrets masked already; none for a request without one.
  virtual int TrackRequestStarted(HttpMethod method, std::string_view url, std::string_view name,
                                  std::optional<std::string> payload) = 0;
  virtual void TrackRequestSent(int id) = 0;
  virtual void TrackRequestFinished(int id) = 0;
  virtual void TrackRequestFailedNoConnection(int id) = 0;
  virtual void Clear() = 0;
};

class RequestTracker : public IRequestTracker {
 public:
  using Exposes = Interfaces<IRequestTracker>;

  int TrackRequestStarted(HttpMethod method, std::string_view url, std::string_view name,
                          std::optional<std::string> payload) override;
  void TrackRequestSent(int id) override;
  void TrackRequestFinished(int id) override;
  void TrackRequestFailedNoConnection(int id) override;
  void Clear() override;

 private:
  struct RequestInfo {
    int Id;
    std::string Text;  // "Name:12 @ POST https://…", as each line has it
    std::chrono::steady_clock::time_point StartedAt;
  };
  const RequestInfo* Find(int id) const;

  std::deque<RequestInfo> requests;
  int lastId = 0;
};
