#include "assets/patient_request.h"

#include <algorithm>
#include <list>
#include <tuple>

#include "base/at_end.h"
#include "base/disposable.h"
#include "base/loop.h"

namespace {

using AssetFiles::Need;

constexpr int Places = 18;  // where each answer takes half a second to begin, fewer leave the line idle
constexpr int Ahead = 2;    // of what is needed later, so that the line goes on without a gap
constexpr int Enough = 6;   // that have a place, so that the others of their need can wait for theirs

/// A file that is wanted.
struct Transfer {
  const std::function<Need()>& needNow;
  Need need = needNow();
  bool isUnderWay = false;
  std::int64_t received = 0;
  double lastMove = -1;
  OneShot<> turn{};
  StopSource givesWay{};
};

/// Who is on the line, and in which order the others follow. What is needed first comes first; as long as it comes, what
/// is needed later rests where it is. Nothing that has begun is broken off, unless it holds the last place.
class Line {
 public:
  void Join(Transfer& transfer) {
    if (wanted.empty()) looking = Loop::Main().Every(Phase::Update, [this] { Look(); });
    wanted.push_back(&transfer);
    if (Soonest() == &transfer && MayBegin(transfer)) Begin(transfer);
  }
  void Leave(Transfer& transfer) {
    if (transfer.isUnderWay) --underWay;
    wanted.remove(&transfer);
    if (wanted.empty()) looking.Dispose();
  }
  bool HasToRest(const Transfer& transfer) const { return transfer.need < coming; }

 private:
  /// Once a frame: who needs a file may have left, or come back.
  void Look() {
    constexpr double Moment = 0.3;
    double now = Loop::Main().Time(TimeKind::Unscaled);
    coming = Need::Left;
    for (auto* file : wanted) {
      file->need = file->needNow();
      if (file->isUnderWay && now - file->lastMove < Moment) coming = std::max(coming, file->need);
    }
    BeginNext();
    MakeRoom();
  }
  void BeginNext() {
    for (auto* next = Soonest(); next && MayBegin(*next); next = Soonest()) Begin(*next);
  }
  bool MayBegin(const Transfer& transfer) const {
    if (underWay >= Places) return false;
    auto isLater = [&](auto* file) { return file->isUnderWay && file->need < coming; };
    return !HasToRest(transfer) || std::ranges::count_if(wanted, isLater) < Ahead;
  }
  void Begin(Transfer& transfer) {
    ++underWay;
    transfer.isUnderWay = true;
    transfer.turn.Complete();
  }
  Transfer* Soonest() const {
    Transfer* soonest = nullptr;
    for (auto* file : wanted) {
      if (!file->isUnderWay && (!soonest || file->need > soonest->need)) soonest = file;
    }
    return soonest;
  }
  /// Of those that are needed last, whoever has the least to lose gives its place.
  void MakeRoom() {
    auto* next = Soonest();
    auto isAsSoon = [&](auto* file) { return file->isUnderWay && file->need >= next->need; };
    if (!next || underWay < Places || std::ranges::count_if(wanted, isAsSoon) >= Enough) return;
    auto loss = [](auto* file) { return std::tuple(!file->isUnderWay, file->need, file->received); };
    auto* last = *std::ranges::min_element(wanted, {}, loss);
    if (last->need < next->need) last->givesWay.request_stop();
  }

  std::list<Transfer*> wanted;  // in the order in which they were asked for
  int underWay = 0;
  Need coming = Need::Left;  // the soonest need of those that bytes come for
  Disposable looking;
} line;

/// Goes on where it was, where it had to give way.
Task<HttpResponse> SendInTurn(IHttp& http, HttpRequest request, const std::function<Need()>& need) {
  while (true) {
    Transfer transfer{need};
    AtEnd leave([&] { line.Leave(transfer); });
    line.Join(transfer);
    co_await transfer.turn;
    auto sent = request;
    sent.Abort = transfer.givesWay.get_token();
    sent.Rests = [&] { return line.HasToRest(transfer); };
    sent.OnProgress = [&](std::int64_t received, std::int64_t total) {
      transfer.received = received;
      transfer.lastMove = Loop::Main().Time(TimeKind::Unscaled);
      if (request.OnProgress) request.OnProgress(received, total);
    };
    auto response = co_await http.Send(std::move(sent));
    bool gaveWay = response.State == HttpState::Aborted && transfer.givesWay.stop_requested();
    if (!gaveWay) co_return response;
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
