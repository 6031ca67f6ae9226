#include "api/store/memory_db.h"
#include "game_ui/services/battles.h"
#include "tests/walk/walk.h"

/// A line on which players wait: how long each answer takes to begin, and how many bytes come in a second.
struct SlowLineWalk : Walk, testing::WithParamInterface<std::pair<double, double>> {};
INSTANTIATE_TEST_SUITE_P(Lines, SlowLineWalk, testing::Values(std::pair(0.1, 100'000), std::pair(0.6, 250'000)));

/// Somebody looks at some pages, and has seen enough of them before all of it is there. Then they fight.
TEST_P(SlowLineWalk, BytesComeOnceAndAllTheTime) {
  constexpr i64 FirstQuest = 1000;
  GoHome();
  std::tie(line.Delay, line.BytesPerSecond) = GetParam();
  line.Used = {};
  double passed = 0;
  auto pass = [&] {
    engine.Pass(0.1);
    passed += 0.1;
  };
  for (auto* page : {"GameUi/Gacha", "GameUi/Shop", "GameUi/QuestTop", "GameUi/CharacterPortal"}) {
    Navigator().MoveToComponent(page).Forget();
    for (int i = 0; i < 30; ++i) pass();
  }
  auto& db = Get<IMemoryDB>();
  Get<IBattles>()
      .MoveToBattle({.QuestMaster = db.QuestsMaster[FirstQuest], .PartyId = db.Parties.First()->Id})
      .Forget();
  while (passed < 200 && Hand::Tap("pauseButton") != "") pass();
  auto& [seconds, bytes, again] = line.Used;
  EXPECT_GT(seconds / passed, 0.9) << passed;
  EXPECT_LT(again / bytes, 0.05);
}
