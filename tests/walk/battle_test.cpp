#include "api/records/battle.h"

#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/debug.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "battle/battle.h"
#include "tests/walk/walk.h"

namespace {

struct BattleWalk : Walk {
  static constexpr i64 FirstQuest = 1003;

  template <class T>
  T& Get() {
    return game->Services().Get<T>();
  }
  /// A battle that counts for nothing.
  one<RealBattleResult> Rehearse(i64 quest) {
    auto fought = Get<IApiClient>()(PostApiDebugRetryBattle,
                                    {.UPartyId = Get<IMemoryDB>().Parties.First()->Id, .MQuestId = quest});
    for (int i = 0; i < 100 && !fought.IsDone(); ++i) engine.Pass(0.1);
    return *fought.Result();
  }
  void Play(i64 quest, one<RealBattleResult> fought) {
    auto battle = std::make_shared<BattleArguments>();
    battle->QuestMaster = Get<IMemoryDB>().QuestsMaster[quest];
    battle->Result = std::move(fought);
    Get<IBattles>().MoveToBattle(std::move(battle)).Forget();
  }
};

}  // namespace

TEST_F(BattleWalk, ABattlePlaysFromItsStartToItsResultAndLeadsHome) {
  GoHome();
  Play(FirstQuest, Rehearse(FirstQuest));
  Await("skipButton", 30);
  Picture("battle");
  Await("HomeButton", 300);
  Picture("battle_result");
  Tap("HomeButton");
  Await("screenOnButton");
  EXPECT_THAT(errors, testing::IsEmpty());
}
