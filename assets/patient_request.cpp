#include "assets/patient_request.h"

#include <algorithm>
#include <list>
#include <map>
#include <utility>

#include "base/at_end.h"
#include "base/disposable.h"
#include "base/loop.h"

namespace {

using AssetFiles::Need;

double Now() { return Loop::Main().Time(TimeKind::Unscaled); }

/// A file that is wanted.
struct Transfer {
  const std::function<Need()>& needNow;
  Need need = needNow();
  bool isUnderWay = false;
  double begin = 0;
  std::int64_t received = 0;
  bool beginsAnew = false;  // its host doesn't go on where it was
  StopSource givesWay{};
};

/// Who is on the line. Whatever comes at the same time takes its share, so files that are needed later are broken off
/// while somebody waits for others. What is just on its way is lost then. So there are few such breaks: as soon as nobody
/// waits, one of the later files goes on and stays, and the rest of them only when that has lasted for a while.
class Line {
 public:
  void Join(Transfer& transfer) {
    if (wanted.empty()) looking = Loop::Main().Every(Phase::Update, [this] { Look(); });
    wanted.push_back(&transfer);
  }
  void Leave(Transfer& transfer) {
    wanted.remove(&transfer);
    if (meanwhile == &transfer) meanwhile = nullptr;
    if (!wanted.empty()) return;
    looking.Dispose();
    first = Need::Left;
  }
  /// It begins, or something of it comes, or it is needed sooner.
  void Move(const Transfer& transfer) { lastMoves[transfer.need] = Now(); }
  bool HasToWait(const Transfer& transfer) const { return transfer.need < first && &transfer != meanwhile; }

 private:
  /// Once a frame: who needs a file may have left, or come back.
  void Look() {
    constexpr double Quiet = 1.5;
    auto soonest = Need::Left;
    for (auto* file : wanted) {
      auto before = std::exchange(file->need, file->needNow());
      if (file->need > before) Move(*file);
      if (IsAwaited(*file)) soonest = std::max(soonest, file->need);
    }
    if (soonest >= first) lastWait = Now();
    if (soonest >= first || Now() - lastWait > Quiet) first = soonest;
    // What begins anew each time would never be there, if it gave way once more for the next page.
    if (meanwhile && meanwhile->need >= first && !meanwhile->beginsAnew) meanwhile = nullptr;
    if (!meanwhile && soonest < first) meanwhile = NextOfTheRest();
    for (auto* file : wanted) {
      if (file->isUnderWay && HasToWait(*file)) file->givesWay.request_stop();
    }
  }
  /// Where everything comes at once, nothing needs an order, and what hangs on the line holds up nobody else for long. A
  /// file on which nothing moves may only wait for a connection, while others come that are needed as soon.
  bool IsAwaited(const Transfer& file) {
    constexpr double Moment = 0.2, Long = 3;
    return file.isUnderWay && Now() - file.begin > Moment && Now() - lastMoves[file.need] < Long;
  }
  /// Not one that is under way: what has come for long has most of the line, and begins anew with little.
  Transfer* NextOfTheRest() const {
    Transfer* next = nullptr;
    for (auto* file : wanted) {
      if (file->need < first && !file->isUnderWay && (!next || file->need > next->need)) next = file;
    }
    return next;
  }

  std::list<Transfer*> wanted;       // in the order in which they were asked for
  Need first = Need::Left;           // whoever needs a file later than this has to wait
  double lastWait = 0;               // when somebody last waited for one that is needed first
  Transfer* meanwhile{};             // the one that goes on all the same
  std::map<Need, double> lastMoves;  // of any file that is needed so soon
  Disposable looking;
} line;

/// What a portal or a faulty host sends instead of a file.
bool IsWebPage(const HttpResponse& response) {
  return response.StatusCode == 200 && response.Headers.Find("content-type").value_or("").starts_with("text/html");
}

/// Goes on where it was, where it had to give way.
Task<HttpResponse> SendInTurn(IHttp& http, HttpRequest request, const std::function<Need()>& need) {
  Transfer transfer{need};
  AtEnd leave([&] { line.Leave(transfer); });
  line.Join(transfer);
  while (true) {
    co_await Until([&] { return !line.HasToWait(transfer); });
    transfer.isUnderWay = true;
    transfer.begin = Now();
    line.Move(transfer);
    transfer.givesWay = {};
    auto sent = request;
    sent.Abort = transfer.givesWay.get_token();
    sent.OnProgress = [&](std::int64_t received, std::int64_t total) {
      line.Move(transfer);
      transfer.beginsAnew |= received < std::exchange(transfer.received, received);
      if (request.OnProgress) request.OnProgress(received, total);
    };
    auto response = co_await http.Send(std::move(sent));
    transfer.isUnderWay = false;
    bool gaveWay = response.State == HttpState::Aborted && transfer.givesWay.stop_requested();
    if (gaveWay) continue;
    if (IsWebPage(response)) co_return {.State = HttpState::Error, .Error = "a web page answers in its place"};
    co_return response;
  }
}

}  // namespace

Task<HttpResponse> SendPatiently(IHttp& http, HttpRequest request, std::function<Need()> need) {
  auto response = co_await SendInTurn(http, request, need);
  for (double pause : {1.0, 3.0}) {
    if (response.State == HttpState::Finished && response.StatusCode < 500) break;
    co_await Delay(pause, TimeKind::Unscaled);
    response = co_await SendInTurn(http, request, need);
  }
  co_return response;
}
