// From the touch on a channel with 1,000 messages until its newest ones stand there: the time that passes for the
// player, and the work that it takes.

#include <filesystem>

#include <benchmark/benchmark.h>

#include "api/records/chat.h"
#include "api/records/player.h"
#include "base/log.h"
#include "bench/measure.h"
#include "bench/player.h"
#include "engine/files.h"
#include "engine/preferences.h"
#include "game_ui/services/chat_args.h"
#include "game_ui/services/notifications_broker.h"
#include "standin/hub.h"
#include "ui_framework/open.h"

namespace {

void OpeningAChannel(benchmark::State& state) {
  int count = 1;
  char program[] = "game";
  char* words[] = {program, nullptr};
  Engine engine(count, words, EngineOptions{.Stepped = true});
  GameServer server(GameServerOptions{.world = WORLD, .content = CONTENT});
  KnowThePlayer(server);
  Game game(ConfigurationFor(server), {"-open_id=bench", "-onetime_token=bench"});
  game.Start().Forget();
  GoHome();
  auto& notifications = game.Services().Get<IGameNotificationsMessageBroker>();
  for (int i = 0; i < 100 && !notifications.Enabled(); ++i) CloseWhatIsTold();

  std::string me(server.NewestPlayer()->Only<User>()->Code);
  auto channel = server.TheHub().WorldChannelOf(me);
  for (int i = 0; i < 1000; ++i) {
    server.TheHub().Say("N00000002", {.ChannelId = channel, .Message = PlayerText("放課後は、部室へ！ " + std::to_string(i))});
  }
  Open(game.Services().Get<IGameNavigator>(), ChatWindowArgs{.Type = ChatCategoryTypes::Private}).Forget();
  Await("ChatWindow/SearchInput");
  engine.Pass(2);

  for (auto _ : state) {
    if (auto fault = Hand::Tap("ChatWindow/tab"); !fault.empty()) state.SkipWithError(fault.c_str());
    double before = Worked();
    int frames = 0;
    for (; frames < 600 && !Hand::Find("ChatWindow/message").IsActive(); ++frames) engine.Step(1.0 / 60);
    state.counters["milliseconds"] = frames * 1000 / 60.0;
    state.counters["work"] = Worked() - before;
  }
  Work::StopAll();
}
BENCHMARK(OpeningAChannel)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace

int main(int count, char** words) {
  Log::SetSink([](LogLevel, std::string_view) {});
  auto folder = std::filesystem::temp_directory_path() / "chat_bench";
  Files::SetFolders(folder / "data", folder / "cache");
  Preferences::Open("");
  int result = Measure(count, words, {{"OpeningAChannel/iterations:1/milliseconds", 100.0}});
  std::filesystem::remove_all(folder);
  return result;
}
