#include "api/connection/request_tracker.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

#include "base/log.h"

namespace {

constexpr std::size_t MaxEnqueuedRequestsCount = 100;

/// Gift codes and device ids.
constexpr std::array<std::string_view, 2> SecretKeys{"code", "vantorUserId"};

std::string WithoutSecrets(std::string_view url) {
  auto query = std::min(url.find('?'), url.size());
  std::string shown(url.substr(0, query));
  while (query < url.size()) {
    auto pair = url.substr(query, url.find('&', query + 1) - query);
    auto key = pair.substr(1, pair.find('=') - 1);
    shown += std::ranges::count(SecretKeys, key) ? fmt::format("{}{}=***", pair[0], key) : pair;
    query += pair.size();
  }
  return shown;
}

}  // namespace

int RequestTracker::TrackRequestStarted(HttpMethod method, std::string_view url, std::string_view name,
                                        std::optional<std::string> payload) {
  if (requests.size() == MaxEnqueuedRequestsCount) requests.pop_front();
  bool isGet = method == HttpMethod::Get;
  auto id = ++lastId;
  auto text = fmt::format("{}:{} @ {} {}", name, id, isGet ? "GET" : "POST", WithoutSecrets(url));
  Log::Info(
      fmt::format("[ReqTrack] [Request Started]: {}{}", text, isGet ? "" : "\nPayload: " + payload.value_or("<None>")));
  requests.push_back({id, std::move(text), std::chrono::steady_clock::now()});
  return id;
}

void RequestTracker::TrackRequestSent(int id) {
  auto* request = Find(id);
  if (!request) return;
  constexpr auto State = "Processing";
  Log::Info(
      fmt::format("[ReqTrack] [Request {0}]: {1} is now {0} with response status code N/A", State, request->Text));
}

void RequestTracker::TrackRequestFinished(int id) {
  auto* request = Find(id);
  if (!request) return;
  auto passed = std::chrono::steady_clock::now() - request->StartedAt;
  Log::Info(fmt::format("[ReqTrack] [Request Finished]: {} @ {}ms", request->Text,
                        std::chrono::floor<std::chrono::milliseconds>(passed).count()));
}

void RequestTracker::TrackRequestFailedNoConnection(int id) {
  if (auto* request = Find(id)) {
    Log::Info(fmt::format("[ReqTrack] [Request Finished]: {} No server connection", request->Text));
  }
}

void RequestTracker::Clear() {
  requests.clear();
  lastId = 0;
}

const RequestTracker::RequestInfo* RequestTracker::Find(int id) const {
  auto found = std::ranges::find(requests, id, &RequestInfo::Id);
  return found == requests.end() ? nullptr : &*found;
}
