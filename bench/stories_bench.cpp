// A scene of 500 frames opens in half a second once its files are there, and a frame follows the other within one.

#include <benchmark/benchmark.h>

#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "bench/measure.h"
#include "game_ui/scenario/frames/frame.h"
#include "game_ui/services/scenario_service.h"

namespace {

// Both benchmarks work on a scene of this length; a change here changes what their limits are
// measured against.
constexpr int Frames = 500;

// Builds the text for five figures once, with the keys Character1 to Character5, and appends it to
// each frame, so the frames differ only in Order, which runs from 1 to 500.
list<one<SceneFrameMaster>> Script() {
  std::string figures;
  for (int place = 1; place <= 5; ++place) {
    figures += ", \"Character" + std::to_string(place) +
               R"(": {"AssetId": "100101", "X": -6900, "Y": 0, "Scale": 1000, "FacialType": 2, "EmotionType": 1,
      "FadeOutType": 1, "FadeOutDuration": 250, "HasMove": true, "MovePathXs": [0, 100, 200], "MovePathYs": [0, 0, 0]})";
  }
  list<one<SceneFrameMaster>> script;
  for (int i = 1; i <= Frames; ++i) {
    script.push_back(SceneFrameMaster{
        .Order = i,
        .ConfigurationJson = R"({"Phrase": {"Text": "%usernameusernameuserna%さん、放課後がいちばん長いんです。",
      "SpeakerName": "ひなた", "VoiceAssetIds": ["c100101/happy"], "Speakers": [1]},
      "Background": {"AssetId": "30122", "BgmAssetId": "10001"})" +
                             figures + "}"});
  }
  return script;
}

void Open(benchmark::State& state) {
  IMemoryDB db;
  // The script is built ahead of the loop, so that only GenerateFrames is timed.
  auto script = Script();
  for (auto _ : state) benchmark::DoNotOptimize(GenerateFrames(db, script));
}
void Flip(benchmark::State& state) {
  IMemoryDB db;
  db.Update({User{.Id = 1, .Name = PlayerText("はる")}});
  ScenarioService names(db);
  auto frames = GenerateFrames(db, Script());
  std::size_t now = 0;
  for (auto _ : state) {
    // The frame just left is kept by reference before the index moves on, since a frame is
    // generated against the one before it. With 500 frames, index 499 is followed by (499 + 1) %
    // 500 = 0, so the flipping can go on for as many turns as the benchmark asks for.
    auto& previous = frames[now];
    now = (now + 1) % frames.size();
    benchmark::DoNotOptimize(GenerateFrame(frames[now], &previous, PlayModes::Plain, FunctionFlags::None, names));
  }
}
BENCHMARK(Open)->Unit(benchmark::kMillisecond);
BENCHMARK(Flip)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** words) { return Measure(count, words, {{"Open", 250.0}, {"Flip", 0.5}}); }
