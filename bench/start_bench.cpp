// The work from the start of the program until the player can begin, and the memory that it holds at home, the stand-in
// server's included.

#include <benchmark/benchmark.h>

#include "bench/player.h"

namespace {

// As a player's machine has them. Without the pauses, seconds of music would play until an answer comes.
constexpr std::chrono::microseconds Frame(16'667);

void StartingTheGame(benchmark::State& state) {
  std::optional<SteppedEngine> engine;
  std::optional<GameServer> server;
  std::optional<Game> game;
  for (auto _ : state) {
    engine.emplace();
    state.PauseTiming();
    server.emplace(GameServerOptions{.world = WORLD, .content = CONTENT});
    KnowThePlayer(*server);
    auto configuration = ConfigurationFor(*server);
    state.ResumeTiming();
    game.emplace(configuration, std::vector<std::string>{"-open_id=bench", "-onetime_token=bench"});
    game->Start().Forget();
    Await("startButton", Frame);
  }
  GoHome();
  engine->Pass(5);
  state.counters["megabytes_at_home"] = MemoryInUse("VmRSS:") / 1e6;
  game.reset();
  Work::StopAll();
}
BENCHMARK(StartingTheGame)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace

int main(int count, char** words) {
  return MeasureGame(
      count, words,
      {{"StartingTheGame/iterations:1", 500.0}, {"StartingTheGame/iterations:1/megabytes_at_home", 400.0}});
}
