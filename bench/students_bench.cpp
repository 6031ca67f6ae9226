// A player who owns 500 styles turns the order of their list around: what stands there is sorted and drawn anew within
// 50 milliseconds of work.

#include <benchmark/benchmark.h>

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "bench/player.h"
#include "game_ui/students/character_top.h"
#include "ui_framework/open.h"

namespace {

constexpr i64 Count = 500;

void SortingStudents(benchmark::State& state) {
  PlayedGame played;

  auto& db = played.Get<IMemoryDB>();
  auto owned = db.Characters.First();
  for (i64 id = 1; id <= Count; ++id) {
    auto student = *owned;
    student.Id = 1000 + id;
    student.CombatPower = static_cast<i32>(id * 7919 % 10'007);
    db.Update({student});
  }
  MoveTo(played.Get<IGameNavigator>(), CharacterListArgs{}).Forget();
  Await("CharacterList/student");
  played.engine.Pass(2);
  if (Hand::Find("CharacterList/scrollView").Get("count").AsWhole() < Count) state.SkipWithError("some are missing");

  for (auto _ : state) {
    if (auto fault = Hand::Tap("CharacterList/orderButton"); !fault.empty()) state.SkipWithError(fault.c_str());
    played.engine.Step(1.0 / 60);
  }
}
BENCHMARK(SortingStudents)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace

int main(int count, char** words) { return MeasureGame(count, words, {{"SortingStudents/iterations:20", 50.0}}); }
