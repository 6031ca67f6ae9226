// A ranking of ten thousand players: opening it, from the server's answer to its first frame, and a frame while it is
// scrolled.

#include <algorithm>
#include <ctime>

#include <benchmark/benchmark.h>

#include "api/records/character.h"
#include "api/records/player.h"
#include "api/records/ranking.h"
#include "bench/measure.h"
#include "engine/templates.h"
#include "game_ui/ranking/ranking_rules.h"
#include "tests/game_ui/fixture/screen_test.h"

namespace {

constexpr i32 Players = 10'000;
constexpr double Frame = 1.0 / 60;

// Holds the server's answer ready in memory, so opening the page measures no transport. All
// players share one title, frame and character, which therefore need only one record each.
struct World : ScreenTest {
  RankingResult ranking{.RankingCategory = RankingGroupCategories::AllCombatPower, .SubTitle = "総戦力"};

  World() {
    // The user's code is that of rank 9,000, so their own row lies far down the list.
    db.Update({User{.Id = 1, .Code = "P9000"}, CharacterMaster{.Id = 1, .AssetId = "100101"},
               TrophyMaster{.Id = 1, .FlavorText = "地図の端まで歩いた人"},
               ThumbnailFrameMaster{.Id = 1, .AssetId = "1"}});
    for (i32 rank = 1; rank <= Players; ++rank) {
      // Scores fall by one with each rank, from 999,999 to 990,000, so the answer comes in the
      // order of its ranks.
      ranking.RankingUsers.push_back(RankingUser{.Rank = rank,
                                                 .UserCode = "P" + std::to_string(rank),
                                                 .UserName = PlayerText("プレイヤー" + std::to_string(rank)),
                                                 .PlayerRank = 50,
                                                 .TrophyMasterId = 1,
                                                 .Score = RankingScore{.CombatPower = 1'000'000 - rank},
                                                 .ThumbnailFrameMasterId = 1,
                                                 .ThumbnailCharacterMasterId = 1});
    }
  }
  void TestBody() override {}
  // Builds the board from the answer, makes the page and steps one frame, so that a measured
  // opening holds all three.
  Element Open() {
    Value shown =
        Value::Object{{"Board", ToValue(BoardOf(db, ranking))}, {"HasRewards", false}, {"CanRecieveReward", false}};
    auto page = Templates::MakeFile("game_ui/ranking/RankingDetails.qml", engine.Canvas(), true, shown);
    engine.Step(Frame);
    return page;
  }
  void Step() { engine.Step(Frame); }
};

void OpenRanking(benchmark::State& state) {
  World world;
  world.Open().Destroy();  // the template is compiled once
  for (auto _ : state) world.Open().Destroy();
}
BENCHMARK(OpenRanking)->Unit(benchmark::kMillisecond);

void ScrollRanking(benchmark::State& state) {
  World world;
  auto list = world.Open().Find("scrollView");
  // A second of frames goes by before the place is read, so that the list can come to rest at the
  // player.
  for (int i = 0; i < 60; ++i) world.Step();
  // The place where the list rests becomes the lower end, so the first step must go up. From there
  // the list moves between 0 and that place, 40 at a time.
  double place = list.Get("contentY").AsNumber(), end = place, step = -40;
  // Scrolling near the top would measure something else, so a list that rests less than 1,000,000
  // down makes the run an error, and its figures are dropped.
  if (place < 1'000'000) state.SkipWithError("the list does not begin at the player");
  std::clock_t worst = 0;
  for (auto _ : state) {
    // std::clock counts the processor time of the whole process, other threads included, where
    // Worked() counts only the calling one.
    auto begin = std::clock();
    if (place + step < 0 || place + step > end) step = -step;
    list.Set("contentY", place += step);
    world.Step();
    worst = std::max(worst, std::clock() - begin);
  }
  state.counters["worst"] = 1000. * static_cast<double>(worst) / CLOCKS_PER_SEC;
}
BENCHMARK(ScrollRanking)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** words) {
  // Scrolling is judged by its worst frame, not by its mean, against the 16.7 ms that a frame
  // lasts.
  return Measure(count, words, {{"OpenRanking", 100.0}, {"ScrollRanking/worst", 1000 * Frame}});
}
