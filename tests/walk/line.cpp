#include "tests/walk/line.h"

#include "base/loop.h"
#include "standin/gzip.h"

namespace {

/// What a slow line carries: packed bodies arrive unpacked.
std::int64_t WeightOf(const HttpResponse& response, bool isSlow) {
  auto& body = response.Body;
  bool wasPacked = isSlow && response.Headers.Find("content-encoding");
  if (!wasPacked) return static_cast<std::int64_t>(body.size());
  return standin::Gzip(QByteArray::fromRawData(body.data(), static_cast<qsizetype>(body.size()))).size();
}

/// What had come of files that broke off, by their addresses: they go on where they were.
std::map<std::string, double> begun;

}  // namespace

Task<HttpResponse> Line::Send(HttpRequest request) {
  if (Holds && Holds(request.Url)) {
    co_await ::Delay(std::chrono::duration<double>(http.Patience.Idle).count(), TimeKind::Unscaled);
    co_return {.State = HttpState::TimedOut, .Error = "nobody answers"};
  }
  auto sent = request;
  sent.OnProgress = nullptr;
  auto response = co_await http.Send(std::move(sent));
  auto now = [] { return Loop::Main().Time(TimeKind::Unscaled); };
  const double begins = now() + Delay + (Detour ? Detour(request.Url) : 0);
  do co_await NextFrame();
  while (now() < begins && !request.Abort.stop_requested());
  if (request.IsCall) Used.Again += std::exchange(begun[request.Url], 0);
  co_await Carry(request, WeightOf(response, BytesPerSecond > 0));
  if (request.Abort.stop_requested()) co_return {.State = HttpState::Aborted, .Error = "nobody waits for it"};
  if (Loses && Loses(request.Url)) co_return {.State = HttpState::Error, .Error = "the line broke"};
  if (Spoils && Spoils(request.Url))
    co_return {.State = HttpState::Finished, .StatusCode = 502, .Body = "<html>Bad Gateway</html>"};
  co_return response;
}

Task<> Line::Carry(const HttpRequest& request, std::int64_t bytes) {
  struct Transfer {
    int& underWay;
    const std::string& url;
    double come = begun[url];
    Transfer(int& underWay, const std::string& url) : underWay(underWay), url(url) { ++underWay; }
    ~Transfer() {
      --underWay;
      begun[url] = come;
    }
  } transfer(underWay, request.Url);
  auto& come = transfer.come;
  while (BytesPerSecond > 0) {
    if (request.Abort.stop_requested()) {  // what was on its way to the client is lost
      auto lost = std::min(come, BytesPerSecond / underWay * Delay);
      Used.Again += lost;
      come -= lost;
      co_return;
    }
    double more = BytesPerSecond / underWay * Loop::Main().Delta(TimeKind::Unscaled);
    Used.Bytes += more;
    come += more;
    if (come >= static_cast<double>(bytes)) break;
    if (request.OnProgress) request.OnProgress(static_cast<std::int64_t>(come), bytes);
    co_await NextFrame();
  }
  come = 0;
  if (request.OnProgress) request.OnProgress(bytes, bytes);
}
