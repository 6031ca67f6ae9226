// A frame of the busiest page, handing a view its model, the header after an answer, opening a window, and the maze when
// the player decides something.

#include <benchmark/benchmark.h>

#include "base/log.h"
#include "bench/measure.h"
#include "engine/engine.h"
#include "engine/templates.h"
#include "engine/view_model.h"
#include "tools/sample_data.h"

namespace {

Engine& Screen() { return Engine::Main(); }

// The page is filled from the samples found for its own file, here the state "lists". The result
// is dereferenced, so the file must have samples.
Element Showcase() {
  auto samples = SamplesOf(std::string(SOURCE) + "/tests/showcase/Showcase.qml");
  return Templates::MakeFile("tests/showcase/Showcase.qml", Screen().Canvas(), true, (*samples)["lists"]);
}

void FrameOfThePage(benchmark::State& state) {
  auto page = Showcase();
  // Two seconds pass first, so that the frames measured are those of a page that has been standing
  // for a while.
  Screen().Pass(2);
  for (auto _ : state) Screen().Step(1.0 / 60);
  // All benchmarks here share the engine made in main. A page left on the canvas would add its
  // work to those that follow.
  page.Destroy();
  Screen().Step(0);
}
BENCHMARK(FrameOfThePage)->Unit(benchmark::kMicrosecond);

void HandingOverAModel(benchmark::State& state) {
  auto page = Showcase();
  Screen().Pass(2);
  auto* model = page.Get<ViewModel>();
  // One row of the hundred has level 99. Between two models just two rows differ: from the third
  // pass to the fourth, row 2 falls back to 1 and row 3 rises.
  auto rows = [](int changed) {
    Value::List rows;
    for (int i = 0; i < 100; ++i) {
      rows.push_back(Value::Object{{"Id", i}, {"Name", "生徒" + std::to_string(i)}, {"Level", i == changed ? 99 : 1}});
    }
    return rows;
  };
  int changed = 0;
  // Building the rows is part of the figure, but no frame is stepped, so whatever the view does
  // only in a frame is not.
  for (auto _ : state) model->Publish("Cards", rows(changed++ % 100));
  page.Destroy();
  Screen().Step(0);
}
BENCHMARK(HandingOverAModel)->Unit(benchmark::kMicrosecond);

/// After an answer that changes what the player has, and what waits for them.
void RedrawingTheHeader(benchmark::State& state) {
  auto sample = (*SamplesOf(std::string(SOURCE) + "/game_ui/header/Header.qml"))[""];
  auto header = Templates::MakeFile("game_ui/header/Header.qml", Screen().Canvas(), true, sample);
  Screen().Pass(2);
  auto* model = header.Get<ViewModel>();
  int money = 0;
  for (auto _ : state) {
    // The money grows with each pass and the badges flip between odd and even, so no answer
    // repeats the one before it.
    model->Publish("User", Changed(sample["User"], Value::Object{{"Money", std::to_string(++money)}}));
    for (auto* buttons : {"FooterButtons", "ContentButtons"}) {
      Value::List rows;
      for (auto& row : sample[buttons].Items()) {
        rows.push_back(Changed(row, Value::Object{{"HasBadge", money % 2 == 0}}));
      }
      model->Publish(buttons, rows);
    }
    Screen().Step(1.0 / 60);
  }
  header.Destroy();
  Screen().Step(0);
}
BENCHMARK(RedrawingTheHeader)->Unit(benchmark::kMicrosecond);

// Unlike the other views here, the window is made and destroyed within the measured time, so the
// figure holds both and two frames. Only reading the samples is done beforehand.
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

// The order of the fields matters: the view is made from the samples and the model is taken from
// the view. The destructor clears the canvas for the next benchmark.
struct MazeView {
  Samples samples = *SamplesOf(std::string(SOURCE) + "/game_ui/maze/Maze.qml");
  Element view;
  ViewModel* model;

  explicit MazeView(const char* state)
      : view(Templates::MakeFile("game_ui/maze/Maze.qml", Screen().Canvas(), true, samples[state])),
        model(view.Get<ViewModel>()) {
    Screen().Pass(2);
  }
  ~MazeView() {
    view.Destroy();
    Screen().Step(0);
  }
};

/// After a press in the store, each of its 40 cards can cost and buy something else.
void RedrawingTheStore(benchmark::State& state) {
  MazeView maze("store");
  auto card = maze.samples[""]["TuneUpCards"][0];
  int press = 0;
  for (auto _ : state) {
    ++press;
    Value::List cards;
    for (int i = 0; i < 40; ++i) {
      // Each press changes all 40 cards. Card 0 costs 1 with the first text after press 1, and 2
      // with the other text after press 2.
      cards.push_back(Changed(card, Value::Object{{"Id", i},
                                                  {"Cost", std::to_string(press + i)},
                                                  {"ButtonText", press % 2 ? "強化" : "投入"},
                                                  {"IsCalm", press % 2 == 0},
                                                  {"ShowUp", press % 2 == 1}}));
    }
    maze.model->Publish("TuneUpCards", cards);
    Screen().Step(1.0 / 60);
  }
}
BENCHMARK(RedrawingTheStore)->Unit(benchmark::kMicrosecond);

/// From an answer of the server to the frame that shows the next place.
void GoingOnInTheMaze(benchmark::State& state) {
  MazeView maze("route");
  int place = 10;
  for (auto _ : state) {
    // The place is raised only here, and the lines below read the new value. The first pass makes
    // it 11, which is odd and shows the relics; 12 leads back to the route.
    auto* next = ++place % 2 ? "relics" : "route";
    // What the next screen shows is published before the screen itself changes, so the view does
    // not switch to it with the data of an earlier place.
    maze.model->Publish(place % 2 ? "Relics" : "Route", maze.samples[""][place % 2 ? "Relics" : "Route"]);
    maze.model->Publish("Screen", Changed(maze.samples[next]["Screen"], Value::Object{{"Place", place}}));
    Screen().Step(1.0 / 60);
    // The second in which the view settles is not measured. Without it, the next pass would begin
    // in the middle of the change.
    state.PauseTiming();
    Screen().Pass(1);
    state.ResumeTiming();
  }
}
BENCHMARK(GoingOnInTheMaze)->Unit(benchmark::kMicrosecond);

}  // namespace

int main(int count, char** words) {
  Engine engine(count, words, {.Stepped = true});
  Templates::ReadFrom(SOURCE);
  Log::SetSink([](LogLevel, std::string_view) {});
  // These budgets are milliseconds, although the table above them shows microseconds. Handing over
  // a model and opening a window have no budget and appear only in that table.
  return Measure(count, words,
                 {{"FrameOfThePage", 4.0},
                  {"RedrawingTheHeader", 2.0},
                  {"RedrawingTheStore", 4.0},
                  {"GoingOnInTheMaze", 1000.0 / 60}});
}
