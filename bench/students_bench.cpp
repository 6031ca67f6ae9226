// A player who owns 500 styles turns the order of their list around: what stands there is sorted and drawn anew within
// 50 milliseconds of work.

#include <filesystem>

#include <benchmark/benchmark.h>

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "base/log.h"
#include "bench/measure.h"
#include "bench/player.h"
#include "engine/files.h"
#include "engine/preferences.h"
#include "game_ui/services/destination_args.h"
#include "ui_framework/open.h"

namespace {

constexpr i64 Count = 500;

void SortingStudents(benchmark::State& state) {
  int count = 1;
  char program[] = "game";
  char* words[] = {program, nullptr};
  Engine engine(count, words, EngineOptions{.Stepped = true});
  GameServer server(GameServerOptions{.world = WORLD, .content = CONTENT});
  KnowThePlayer(server);
  Game game(ConfigurationFor(server), {"-open_id=bench", "-onetime_token=bench"});
  game.Start().Forget();
  GoHome();

  auto& db = game.Services().Get<IMemoryDB>();
  auto owned = db.Characters.First();
  for (i64 id = 1; id <= Count; ++id) {
    auto student = *owned;
    student.Id = 1000 + id;
    student.CombatPower = static_cast<i32>(id * 7919 % 10'007);
    db.Update({student});
  }
  MoveTo(game.Services().Get<IGameNavigator>(), CharacterListArgs{}).Forget();
  Await("CharacterList/student");
  engine.Pass(2);

  for (auto _ : state) {
    if (auto fault = Hand::Tap("CharacterList/orderButton"); !fault.empty()) state.SkipWithError(fault.c_str());
    engine.Step(1.0 / 60);
  }
  Work::StopAll();
}
BENCHMARK(SortingStudents)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace

int main(int count, char** words) {
  Log::SetSink([](LogLevel, std::string_view) {});
  auto folder = std::filesystem::temp_directory_path() / "students_bench";
  Files::SetFolders(folder / "data", folder / "cache");
  Preferences::Open("");
  int result = Measure(count, words, {{"SortingStudents/iterations:20", 50.0}});
  std::filesystem::remove_all(folder);
  return result;
}
