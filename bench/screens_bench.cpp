// A frame of the busiest page, handing a view its model, and opening a window.

#include <benchmark/benchmark.h>

#include "base/log.h"
#include "bench/measure.h"
#include "engine/engine.h"
#include "engine/templates.h"
#include "engine/view_model.h"
#include "tools/sample_data.h"

namespace {

Engine& Screen() { return Engine::Main(); }

Element Showcase() {
  auto samples = SamplesOf(std::string(SOURCE) + "/tests/showcase/Showcase.qml");
  return Templates::MakeFile("tests/showcase/Showcase.qml", Screen().Canvas(), true, (*samples)["lists"]);
}

void FrameOfThePage(benchmark::State& state) {
  auto page = Showcase();
  Screen().Pass(2);
  for (auto _ : state) Screen().Step(1.0 / 60);
  page.Destroy();
  Screen().Step(0);
}
BENCHMARK(FrameOfThePage)->Unit(benchmark::kMicrosecond);

void HandingOverAModel(benchmark::State& state) {
  auto page = Showcase();
  Screen().Pass(2);
  auto* model = page.Get<ViewModel>();
  auto rows = [](int changed) {
    Value::List rows;
    for (int i = 0; i < 100; ++i) {
      rows.push_back(Value::Object{{"Id", i}, {"Name", "生徒" + std::to_string(i)}, {"Level", i == changed ? 99 : 1}});
    }
    return rows;
  };
  int changed = 0;
  for (auto _ : state) model->Publish("Cards", rows(changed++ % 100));
  page.Destroy();
  Screen().Step(0);
}
BENCHMARK(HandingOverAModel)->Unit(benchmark::kMicrosecond);

void OpeningAWindow(benchmark::State& state) {
  auto samples = SamplesOf(std::string(SOURCE) + "/game_ui/kit/TextModalWindow.qml");
  for (auto _ : state) {
    auto window = Templates::MakeFile("game_ui/kit/TextModalWindow.qml", Screen().Canvas(), true, (*samples)[""]);
    Screen().Step(1.0 / 60);
    window.Destroy();
    Screen().Step(1.0 / 60);
  }
}
BENCHMARK(OpeningAWindow)->Unit(benchmark::kMicrosecond);

}  // namespace

int main(int count, char** words) {
  Engine engine(count, words, {.Stepped = true});
  Templates::ReadFrom(SOURCE);
  Log::SetSink([](LogLevel, std::string_view) {});
  return Measure(count, words, {{"FrameOfThePage", 4.0}});
}
