// Players who have everything: the windows in which they choose their title and their favourites open at once.

#include <benchmark/benchmark.h>

#include "api/records/character.h"
#include "api/records/party.h"
#include "api/records/player.h"
#include "bench/measure.h"
#include "game_ui/profile/profile_windows.h"
#include "tests/game_ui/fixture/screen_test.h"

void RegisterProfile(Scope& root);

namespace {

constexpr i64 Count = 500;

// The player owns each of the 500 titles and characters, so neither window has anything to leave
// out for want of it. The characters share one base and one picture, while each title has its own
// group number.
struct World : ScreenTest {
  World() {
    RegisterProfile(root);
    db.Update({User{.Id = 1}, Party{.Id = 1, .Type = PartyTypes::ShowOff}, CharacterBaseMaster{.Id = 1},
               CharacterLevelLimitMaster{.Id = 1, .Rarity = CharacterRarities::R, .MaxLevel = 100}});
    for (i64 id = 1; id <= Count; ++id) {
      db.Update(
          {TrophyMaster{.Id = id, .GroupNumber = i32(id), .Type = TrophyTypes::Character, .FlavorText = "地図の端"},
           Trophy{.Id = id, .TrophyMasterId = id},
           CharacterMaster{.Id = id, .CharacterBaseMasterId = 1, .AssetId = "100101"},
           Character{.Id = id, .CharacterMasterId = id, .CharacterRarity = CharacterRarities::R}});
    }
  }
  void TestBody() override {}
  template <class Args>
  void OpenAndClose(benchmark::State& state, const char* cell) {
    // The measured time runs from the call of Open until the first cell can be found, which is
    // checked before each frame.
    auto window = Open(Navigator(), Args{});
    while (!Hand::Find(cell)) engine.Step(1.0 / 60);
    // Going back and the passes around it are not measured. They must still happen, so that the
    // next iteration opens its window from the same page.
    state.PauseTiming();
    Pass();
    Hand::Back();
    Pass();
    state.ResumeTiming();
  }
};

// One world serves all iterations of a benchmark, so filling the database stays out of the figure.
template <class Args>
void Opening(benchmark::State& state, const char* cell) {
  World world;
  for (auto _ : state) world.OpenAndClose<Args>(state, cell);
}
void OpenTitles(benchmark::State& state) { Opening<SelectionTrophyArgs>(state, "title"); }
BENCHMARK(OpenTitles)->Unit(benchmark::kMillisecond);

void OpenFavorites(benchmark::State& state) { Opening<SelectionFavoriteCharacterArgs>(state, "candidate"); }
BENCHMARK(OpenFavorites)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** words) { return Measure(count, words, {{"OpenTitles", 100.0}, {"OpenFavorites", 100.0}}); }
