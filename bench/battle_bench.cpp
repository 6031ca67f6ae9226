// A frame of a battle with twelve fighters, while the largest effect plays on six of them.

#include <cstdlib>

#include <benchmark/benchmark.h>

#include "base/log.h"
#include "battle/stage/playground/playground.h"
#include "bench/measure.h"
#include "engine/engine.h"
#include "engine/templates.h"

namespace {

void FrameOfABattle(benchmark::State& state) {
  Playground playground;
  auto& skills = playground.Get<SkillPlayground>();
  const char* students[] = {"100101", "100201", "100301", "100401", "100501", "100601"};
  const char* opponents[] = {"900101", "900102", "900103", "100102", "100302", "900301"};
  // Players take the positions 0 to 5 and opponents 6 to 11, so no two fighters share one.
  for (int i = 0; i < 6; ++i) {
    skills.players.push_back({.AssetKey = students[i], .PositionIndex = i});
    skills.enemies.push_back({.AssetKey = opponents[i], .PositionIndex = 6 + i});
  }
  skills.settings.motionName = "Cast";
  skills.settings.vfxAssetKey = "FinaleCast2_3";
  // Nobody awaits the start, so the engine has to run on before the figures can be looked up
  // below.
  playground.Start(false).Forget();
  Engine::Main().Pass(1);
  // Collected once, so these figures have to stay alive for the whole loop.
  auto fighters = playground.Get<Stage>().World().Owner().GetAllBelow<FigureController>();
  Mesh mesh;
  for (auto _ : state) {
    skills.triggerPlayerSkill = true;  // one after the other
    // Moves the battle by a sixtieth of a second, about 16.7 ms, however long the computing takes.
    Engine::Main().Step(1.0 / 60);
    for (auto* fighter : fighters) {  // as they are handed to the renderer
      mesh.Clear();
      fighter->Skeleton().Draw(mesh);
    }
  }
  // Shows in the results how many figures were really drawn; below twelve, the time covers less
  // than intended.
  state.counters["fighters"] = static_cast<double>(fighters.size());
}
BENCHMARK(FrameOfABattle)->Unit(benchmark::kMicrosecond);

}  // namespace

int main(int count, char** words) {
  setenv("GAME_PICTURES", CONTENT "/bundles", 1);
  Engine engine(count, words, {.Stepped = true});
  Templates::ReadFrom(SOURCE);
  Log::SetSink([](LogLevel, std::string_view) {});
  return Measure(count, words, {{"FrameOfABattle", 4.0}});
}
