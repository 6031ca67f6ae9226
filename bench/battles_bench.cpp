// Whole battles: how long a frame works, and whether memory stays where it was, battle after battle.

#include <algorithm>

#include <benchmark/benchmark.h>

#include "api/connection/api_client.h"
#include "api/endpoints/debug.h"
#include "api/records/battle.h"
#include "api/records/party.h"
#include "api/store/memory_db.h"
#include "bench/player.h"
#include "game_ui/services/battles.h"

namespace {

constexpr i64 BossQuest = 1012;

struct Frames {
  double Sum{}, Longest{};
  int Count{};
};

// The fight is asked for once and its result handed to all ten battles, so they play the same
// course and differ only in what the game has piled up by then.
one<RealBattleResult> Fight(Game& game) {
  auto& services = game.Services();
  auto fought = services.Get<IApiClient>()(
      PostApiDebugRetryBattle, {.UPartyId = services.Get<IMemoryDB>().Parties.First()->Id, .MQuestId = BossQuest});
  while (!fought.IsDone()) Engine::Main().Step(1.0 / 60);
  return *fought.Result();
}

/// From the start to the player's return home.
void Play(Game& game, const one<RealBattleResult>& fought, Frames& frames) {
  auto& services = game.Services();
  auto battle = std::make_shared<BattleArguments>();
  battle->QuestMaster = services.Get<IMemoryDB>().QuestsMaster[BossQuest];
  battle->Result = fought;
  services.Get<IBattles>().MoveToBattle(std::move(battle)).Forget();
  // The frames until the skip button is active, and the second after it, stay out of the figures.
  // Counting starts behind them and ends when the home button is active.
  Await("skipButton");
  Engine::Main().Pass(1);  // behind the sky, a new view still shows what its sample has
  while (!Hand::Find("HomeButton").IsActive()) {
    // Worked() gives the processor time of this thread, so waiting and other programs do not
    // lengthen a frame.
    double before = Worked();
    Engine::Main().Step(1.0 / 60);
    double took = Worked() - before;
    frames.Sum += took;
    frames.Longest = std::max(frames.Longest, took);
    ++frames.Count;
  }
  Engine::Main().Pass(1);
  (void)Hand::Tap("HomeButton");
  Arrive();
  Engine::Main().Pass(3);
}

void TenBattles(benchmark::State& state) {
  PlayedGame played;
  auto fought = Fight(*played.game);
  for (auto _ : state) {
    Frames frames;
    double afterTwo = 0;
    for (int battle = 1; battle <= 10; ++battle) {
      Play(*played.game, fought, frames);
      // Growth is counted from the end of the second battle. What the first two load and keep is
      // left out, and the figure covers the eight that follow.
      if (battle == 2) afterTwo = MemoryInUse("VmRSS:");
    }
    // Ten battles at 60 frames a second: 18,000 counted frames would give 30 seconds for each.
    state.counters["seconds_each"] = frames.Count / 600.0;
    state.counters["frame"] = frames.Sum / frames.Count;
    state.counters["longest_frame"] = frames.Longest;
    state.counters["megabytes_more"] = (MemoryInUse("VmRSS:") - afterTwo) / 1e6;
  }
}
BENCHMARK(TenBattles)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace

int main(int count, char** words) {
  return MeasureGame(count, words,
                     {{"TenBattles/iterations:1/frame", 4.0}, {"TenBattles/iterations:1/megabytes_more", 20.0}});
}
