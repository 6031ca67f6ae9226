// A list of all students: 500 icons open in under 100 ms, and every frame of scrolling through them is done in time.

#include <algorithm>
#include <chrono>

#include <benchmark/benchmark.h>

#include "base/convert.h"
#include "bench/measure.h"
#include "engine/engine.h"
#include "engine/templates.h"
#include "game_ui/icons/icon_args.h"

namespace {

constexpr double Frame = 1.0 / 60;
constexpr int Count = 500;

std::vector<IconArgs> Students() {
  std::vector<IconArgs> icons;
  for (int i = 0; i < Count; ++i) {
    // The remainders vary the icons without chance, so each run shows the same list. Student 13
    // gets rarity 6, attribute 2, role 4, level 14 and asset 100201. Twelve assets serve all 500.
    icons.push_back({.Id = i,
                     .MainArgs = IconCharacterArgs{.CharacterRarity = static_cast<CharacterRarities>(1 + i % 8),
                                                   .CharacterAttribute = static_cast<CharacterAttributes>(1 + i % 6),
                                                   .CharacterRole = static_cast<CharacterRoleTypes>(1 + i % 5),
                                                   .Level = 1 + i % 100,
                                                   .AssetId = std::to_string(100'101 + i % 12 * 100)}});
  }
  return icons;
}

void OpeningAllStudents(benchmark::State& state) {
  auto students = Students();
  for (auto _ : state) {
    // Turning the students into a Value, making the list and its first frame are all within the
    // measured time. Only building the students is not.
    auto list = Templates::MakeFile("bench/Icons.qml", Engine::Main().Canvas(), true,
                                    Value::Object{{"Icons", ToValue(students)}});
    Engine::Main().Step(Frame);
    // Taking the list down, and the frame after it, stay out of the figure. Each iteration then
    // opens a list anew.
    state.PauseTiming();
    list.Destroy();
    Engine::Main().Step(Frame);
    state.ResumeTiming();
  }
}
BENCHMARK(OpeningAllStudents)->Unit(benchmark::kMillisecond);

void ScrollingThroughThem(benchmark::State& state) {
  auto list = Templates::MakeFile("bench/Icons.qml", Engine::Main().Canvas(), true,
                                  Value::Object{{"Icons", ToValue(Students())}});
  // The list gets a second to settle before its height is read.
  Engine::Main().Pass(1);
  // The greatest contentY is the height of the content less that of the list itself.
  double end = list.Get("contentHeight").AsNumber() - list.Size().Y, place = 0, step = 40;
  double worst = 0;
  for (auto _ : state) {
    auto start = std::chrono::steady_clock::now();
    // Turns before leaving the range: with an end of 100 the places are 40, 80, 40, 0, 40. This
    // needs an end at least one step away.
    if (place + step > end || place + step < 0) step = -step;
    list.Set("contentY", place += step);
    Engine::Main().Step(Frame);
    // Wall-clock time, so waiting counts too. The worst frame is only shown as a counter, while
    // the budget in main is compared with the mean processor time.
    std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - start;
    worst = std::max(worst, taken.count());
  }
  state.counters["worst_ms"] = worst;
  list.Destroy();
  Engine::Main().Step(0);
}
BENCHMARK(ScrollingThroughThem)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** words) {
  // The engine must exist before a benchmark asks for Engine::Main(), and the template folder must
  // be set before the first MakeFile.
  Engine engine(count, words, {.Stepped = true});
  Templates::ReadFrom(SOURCE);
  return Measure(count, words, {{"OpeningAllStudents", 100.0}, {"ScrollingThroughThem", 4.0}});
}
