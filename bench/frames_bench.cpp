// All of a frame's own work, from the step to the last call of the renderer, which draws nothing here: at home, where
// students live and light moves, and on a page that stands still.

#include <cstdlib>

#include <benchmark/benchmark.h>

#include "bench/player.h"
#include "engine/drawing.h"
#include "ui_framework/navigator.h"
#include "ui_framework/views.h"

namespace {

constexpr double Frame = 1.0 / 60;

void Draw(benchmark::State& state, const char* page) {
  PlayedGame played;
  for (int i = 0; i < 5; ++i) CloseWhatIsTold();
  if (page) played.Get<IGameNavigator>().MoveToComponent(page, Views::Find(page)->SampleArgs()).Forget();
  for (int i = 0; i < 240; ++i) {
    played.engine.Step(Frame);
    DrawChanges();
  }
  int drawn = 0;
  for (auto _ : state) {
    played.engine.Step(Frame);
    drawn += DrawChanges();
  }
  state.counters["drawn"] = drawn;
}

void FrameAtHome(benchmark::State& state) { Draw(state, nullptr); }
BENCHMARK(FrameAtHome)->Unit(benchmark::kMillisecond)->Iterations(600);
void FrameOfAQuietPage(benchmark::State& state) { Draw(state, "GameUi/Mission"); }
BENCHMARK(FrameOfAQuietPage)->Unit(benchmark::kMillisecond)->Iterations(600);

}  // namespace

int main(int count, char** words) {
  setenv("QT_QPA_PLATFORM", "offscreen", 1);
  setenv("QT_QUICK_BACKEND", "rhi", 1);
  setenv("QSG_RHI_BACKEND", "null", 1);
  setenv("QSG_RENDER_LOOP", "basic", 1);
  return MeasureGame(count, words, {{"FrameAtHome/iterations:600", 1.0}, {"FrameOfAQuietPage/iterations:600", 1.0}});
}
