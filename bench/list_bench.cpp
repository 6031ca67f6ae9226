// A frame of a list that scrolls. Ten thousand rows must cost what ten do: only what is seen exists.

#include <benchmark/benchmark.h>

#include "bench/measure.h"
#include "engine/templates.h"
#include "engine/view_model.h"
#include "tests/stepped_engine.h"

namespace {

constexpr double Frame = 1.0 / 60;

Value Row(std::int64_t i) {
  return Value::Object{{"Name", std::to_string(i) + "番目の生徒"}, {"Part", static_cast<double>(i % 10) / 10}};
}

// The engine is declared before the list, so it is built first and outlives it. The end is known
// only after a second of frames, when the list has its height.
struct ScrolledList {
  explicit ScrolledList(std::int64_t count) {
    Templates::ReadFrom(SOURCE);
    Value::List rows;
    for (std::int64_t i = 0; i < count; ++i) rows.push_back(Row(i));
    list = Templates::MakeFile("bench/List.qml", engine.Canvas(), true, Value::Object{{"Rows", rows}});
    engine.Pass(1);
    end = list.Get("contentHeight").AsNumber() - list.Size().Y;
  }

  SteppedEngine engine;
  Element list;
  double end;
};

void Scroll(benchmark::State& state) {
  ScrolledList scrolled(state.range(0));
  double place = 0, step = 40;
  for (auto _ : state) {
    // The direction turns before a step would leave the range from 0 to the end, so scrolling can
    // go on for however many iterations are run.
    if (place + step > scrolled.end || place + step < 0) step = -step;
    scrolled.list.Set("contentY", place += step);
    scrolled.engine.Step(Frame);
  }
}
BENCHMARK(Scroll)->Arg(10)->Arg(10'000)->Unit(benchmark::kMillisecond);

/// One row of them all becomes another.
void RefreshRow(benchmark::State& state) {
  ScrolledList scrolled(state.range(0));
  auto* model = scrolled.list.Get<ViewModel>();
  std::int64_t changes = 0;
  for (auto _ : state) {
    // The number grows with each pass, so row 3 never gets the name it already has, and each
    // publish is a real change.
    model->PublishRow("Rows", 3, Row(++changes));
    scrolled.engine.Step(Frame);
  }
}
BENCHMARK(RefreshRow)->Arg(10)->Arg(10'000)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** words) {
  // The bound is the figure of the short list instead of a fixed budget. The ratio is short over
  // long, so about 1 means that the length costs nothing.
  return Measure(count, words, {{"Scroll/10000", "Scroll/10"}, {"RefreshRow/10000", "RefreshRow/10"}});
}
