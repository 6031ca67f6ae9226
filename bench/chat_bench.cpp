// From the touch on a channel with 1,000 messages until its newest ones stand there: the time that passes for the
// player, and the work that it takes.

#include <benchmark/benchmark.h>

#include "api/records/chat.h"
#include "api/records/player.h"
#include "bench/player.h"
#include "game_ui/services/chat_args.h"
#include "game_ui/services/notifications_broker.h"
#include "standin/hub.h"
#include "standin/rows.h"
#include "ui_framework/open.h"

namespace {

void OpeningAChannel(benchmark::State& state) {
  PlayedGame played;
  auto& notifications = played.Get<IGameNotificationsMessageBroker>();
  // Each round taps away what is open and lets half a second pass, so this waits at most 50
  // seconds of stepped time for notifications to be enabled.
  for (int i = 0; i < 100 && !notifications.Enabled(); ++i) CloseWhatIsTold();

  std::string me(played.server.NewestPlayer()->Only<User>()->Code);
  auto channel = played.server.TheHub().WorldChannelOf(me);
  for (int i = 0; i < 1000; ++i) {
    played.server.TheHub().Say(
        "N00000002", {.ChannelId = channel, .Message = PlayerText("放課後は、部室へ！ " + std::to_string(i))});
  }
  Open(played.Get<IGameNavigator>(), ChatWindowArgs{.Type = ChatCategoryTypes::Private}).Forget();
  Await("ChatWindow/SearchInput");
  played.engine.Pass(2);

  for (auto _ : state) {
    // A failed tap marks the run as an error, and the reporter keeps no figures of such a run.
    if (auto fault = Hand::Tap("ChatWindow/tab"); !fault.empty()) state.SkipWithError(fault.c_str());
    double before = Worked();
    int frames = 0;
    // Stops at the first frame in which a message is active, or after 600 frames, which are ten
    // seconds.
    for (; frames < 600 && !Hand::Find("ChatWindow/message").IsActive(); ++frames) played.engine.Step(1.0 / 60);
    // This is stepped time, not that of the machine: six frames give 100 ms, just the budget. The
    // work beside it is processor time.
    state.counters["milliseconds"] = frames * 1000 / 60.0;
    state.counters["work"] = Worked() - before;
  }
}
BENCHMARK(OpeningAChannel)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace

int main(int count, char** words) {
  return MeasureGame(count, words, {{"OpeningAChannel/iterations:1/milliseconds", 100.0}});
}
