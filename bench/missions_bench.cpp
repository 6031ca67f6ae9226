// A player with 500 missions: their page lists them at once.

#include <benchmark/benchmark.h>

#include "api/records/item.h"
#include "api/records/mission.h"
#include "bench/measure.h"
#include "game_ui/mission/mission_list.h"
#include "tests/game_ui/services/services_test.h"

void RegisterIcons(Scope& root);

namespace {

constexpr i64 Count = 500;

// Borrows the test fixture for its database and its root of services. The empty TestBody is there
// only so that the fixture can be built as a plain object.
struct World : ServicesTest {
  World() {
    RegisterIcons(root);
    root.Single<MissionLists>();
    // One id ties the four records of a mission together. The order runs against the ids, so
    // mission 500 has order 0 and they do not go in already sorted.
    for (i64 id = 1; id <= Count; ++id) {
      db.Update(
          {MissionMaster{.Id = id,
                         .Description = "クエストを[:param]回クリアする",
                         .Order = i32(Count - id),
                         .Category = MissionCategories::Goal},
           MissionStageMaster{.Id = id,
                              .MissionMasterId = id,
                              .MissionStageOrder = 1,
                              .StageGoalValue = 3,
                              .RewardPackageMasterId = id},
           RewardMaster{.Id = id, .RewardPackageMasterId = id, .ThingType = ThingTypes::Money, .ThingQuantity = 5},
           Mission{.Id = id, .MissionMasterId = id, .CurrentStageId = id, .CurrentCount = id % 5}});
    }
  }
  void TestBody() override {}
};

// The world is filled once, before the timing. Counts run from 0 to 4 against a goal of 3, so 200
// of the 500 missions have reached it.
void ListMissions(benchmark::State& state) {
  World world;
  auto& lists = world.root.Get<MissionLists>();
  for (auto _ : state) benchmark::DoNotOptimize(lists.Of(MissionCategories::Goal, {}));
}
BENCHMARK(ListMissions)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** words) { return Measure(count, words, {{"ListMissions", 20.0}}); }
