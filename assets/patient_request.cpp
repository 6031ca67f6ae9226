#include "assets/patient_request.h"

#include <algorithm>
#include <vector>

#include "base/loop.h"

namespace {

/// A file on its way.
struct Transfer {
  const std::function<AssetFiles::Need()>& need;
  double begin = Loop::Main().Time(TimeKind::Unscaled);
};
std::vector<const Transfer*> underWay;

/// Whether somebody waits for a file that is needed sooner. Where everything comes at once, nothing needs an order.
bool HasToGiveWay(AssetFiles::Need need) {
  constexpr double Moment = 0.5;
  double now = Loop::Main().Time(TimeKind::Unscaled);
  return need < AssetFiles::Need::Now &&
         std::ranges::any_of(underWay, [&](auto* file) { return now - file->begin > Moment && file->need() > need; });
}

/// Breaks off whenever it has to give way, and goes on where it was.
Task<HttpResponse> SendInTurn(IHttp& http, HttpRequest request, const std::function<AssetFiles::Need()>& need) {
  while (true) {
    co_await Until([&] { return !HasToGiveWay(need()); });
    Transfer transfer{need};
    underWay.push_back(&transfer);
    StopSource stop;
    CompositeDisposable meanwhile;
    meanwhile += Disposable::Create([&] { std::erase(underWay, &transfer); });
    meanwhile += Loop::Main().Every(Phase::Update, [&] {
      if (HasToGiveWay(need())) stop.request_stop();
    });
    request.Abort = stop.get_token();
    auto response = co_await http.Send(request);
    bool gaveWay = response.State == HttpState::Aborted && stop.stop_requested();
    if (!gaveWay) co_return response;
  }
}

}  // namespace

Task<HttpResponse> SendPatiently(IHttp& http, HttpRequest request, std::function<AssetFiles::Need()> need) {
  auto response = co_await SendInTurn(http, request, need);
  for (double pause : {1.0, 3.0}) {
    if (response.State == HttpState::Finished && response.StatusCode < 500) break;
    co_await Delay(pause, TimeKind::Unscaled);
    response = co_await SendInTurn(http, request, need);
  }
  co_return response;
}
