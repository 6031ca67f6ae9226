#include "assets/patient_request.h"

#include <algorithm>
#include <vector>

#include "base/loop.h"

namespace {

/// A file on its way.
struct Transfer {
  const std::function<bool()>& isNeeded;
  double begin = Loop::Main().Time(TimeKind::Unscaled);
};
std::vector<const Transfer*> underWay;

/// Whether somebody has to wait. Where everything comes at once, nothing needs an order.
bool IsLineBusy() {
  constexpr double Moment = 0.5;
  double now = Loop::Main().Time(TimeKind::Unscaled);
  return std::ranges::any_of(underWay, [&](auto* file) { return now - file->begin > Moment && file->isNeeded(); });
}

/// Breaks off whenever it has to give way, and goes on where it was.
Task<HttpResponse> SendInTurn(IHttp& http, HttpRequest request, const std::function<bool()>& isNeeded) {
  auto givesWay = [&] { return !isNeeded() && IsLineBusy(); };
  while (true) {
    co_await Until([&] { return !givesWay(); });
    Transfer transfer{isNeeded};
    underWay.push_back(&transfer);
    StopSource stop;
    CompositeDisposable meanwhile;
    meanwhile += Disposable::Create([&] { std::erase(underWay, &transfer); });
    meanwhile += Loop::Main().Every(Phase::Update, [&] {
      if (givesWay()) stop.request_stop();
    });
    request.Abort = stop.get_token();
    auto response = co_await http.Send(request);
    bool gaveWay = response.State == HttpState::Aborted && stop.stop_requested();
    if (!gaveWay) co_return response;
  }
}

}  // namespace

Task<HttpResponse> SendPatiently(IHttp& http, HttpRequest request, std::function<bool()> isNeeded) {
  auto response = co_await SendInTurn(http, request, isNeeded);
  for (double pause : {1.0, 3.0}) {
    if (response.State == HttpState::Finished && response.StatusCode < 500) break;
    co_await Delay(pause, TimeKind::Unscaled);
    response = co_await SendInTurn(http, request, isNeeded);
  }
  co_return response;
}
