// A library of 2,000 students' stories: the work until it stands there, and that of the slowest frame while it is
// scrolled.

#include <benchmark/benchmark.h>

#include "api/records/character.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "bench/player.h"
#include "game_ui/episode/episode.h"
#include "game_ui/services/episode_service.h"
#include "ui_framework/open.h"

namespace {

constexpr double Frame = 1.0 / 60;
constexpr i64 Stories = 2'000, FirstStory = 1'000'000;

// The first story that belongs to a character, and its first unlock condition, serve as patterns.
// Both are dereferenced unchecked, so the data must have them.
void FillShelf(IMemoryDB& db) {
  auto story = *db.EpisodesMaster.First([](auto& episode) { return bool(episode.CharacterMasterId); });
  auto condition = *db.CharacterEpisodeUnlockConditionsMaster.GetByEpisodeMasterId[story.Id].First();
  for (i64 id = FirstStory; id < FirstStory + Stories; ++id) {
    // Only the ids change from copy to copy, 1,000,000 to 1,001,999. Each condition points to the
    // story with its own number, so no two stories share one.
    story.Id = condition.Id = id;
    condition.EpisodeMasterId = id;
    db.Update({story, condition});
  }
}

void ReadingInTheLibrary(benchmark::State& state) {
  PlayedGame played;
  for (int i = 0; i < 5; ++i) CloseWhatIsTold();
  FillShelf(played.Get<IMemoryDB>());

  for (auto _ : state) {
    double before = Worked();
    EpisodeLibraryArgs args;
    args.Type = EpisodeTypes::Character;
    MoveTo(played.Get<IGameNavigator>(), std::move(args)).Forget();
    double slowest = 0;
    // Gives up after 600 frames, ten seconds of stepped time. The slowest frame is kept beside the
    // sum, since a short opening can still hold one long frame.
    for (int i = 0; i < 600 && !Hand::Find("Episode/story").IsActive(); ++i) {
      double frame = Worked();
      played.engine.Step(Frame);
      slowest = std::max(slowest, Worked() - frame);
    }
    // Covers the call of MoveTo as well as the frames, so work done before the first step counts
    // too.
    state.counters["opening"] = Worked() - before;
    state.counters["slowest_opening_frame"] = slowest;
    played.engine.Pass(1);
    auto list = Hand::Find("Episode/stories");
    // Starts again from 0, or a slow frame of the opening would pass for one of scrolling.
    slowest = 0;
    // 250 frames of 80 each, always downwards, so new rows keep coming into view.
    for (double place = 0; place < 20'000; place += 80) {
      double frame = Worked();
      list.Set("contentY", place);
      played.engine.Step(Frame);
      slowest = std::max(slowest, Worked() - frame);
    }
    state.counters["slowest_frame"] = slowest;
  }
}
BENCHMARK(ReadingInTheLibrary)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace

int main(int count, char** words) {
  return MeasureGame(count, words,
                     {{"ReadingInTheLibrary/iterations:1/opening", 100.0},
                      {"ReadingInTheLibrary/iterations:1/slowest_frame", 1000 * Frame}});
}
