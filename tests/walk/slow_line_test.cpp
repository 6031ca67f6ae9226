#include "api/store/memory_db.h"
#include "game_ui/services/battles.h"
#include "tests/walk/walk.h"

/// A line on which players wait: how long each answer takes to begin, how many bytes come in a second, and how long a
/// battle takes there at the most.
struct SlowLineWalk : Walk, testing::WithParamInterface<std::tuple<double, double, double>> {};
INSTANTIATE_TEST_SUITE_P(Lines, SlowLineWalk,
                         testing::Values(std::tuple(0.1, 100'000, 60), std::tuple(0.6, 250'000, 30)));

/// Somebody looks at some pages, and has seen enough of them before all of it is there. Then they fight.
TEST_P(SlowLineWalk, ABattleWaitsForNoPagesThatWereLeft) {
  constexpr i64 FirstQuest = 1000;
  GoHome();
  double most = 0;
  std::tie(line.Delay, line.BytesPerSecond, most) = GetParam();
  line.Used = {};
  for (auto* page : {"GameUi/Gacha", "GameUi/Shop", "GameUi/QuestTop", "GameUi/CharacterPortal"}) {
    Navigator().MoveToComponent(page).Forget();
    engine.Pass(3);
  }
  auto& db = Get<IMemoryDB>();
  Get<IBattles>()
      .MoveToBattle({.QuestMaster = db.QuestsMaster[FirstQuest], .PartyId = db.Parties.First()->Id})
      .Forget();
  double seconds = 0;
  for (; seconds < 100 && Hand::Tap("pauseButton") != ""; seconds += 0.1) engine.Pass(0.1);
  EXPECT_LT(seconds, most);
  EXPECT_LT(line.Used.Again / line.Used.Bytes, 0.25);
}
