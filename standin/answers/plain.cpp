// The answers that fit but change nothing. Whoever teaches the server what an operation really does moves its name from
// here to the file of its subject.

#include "api/endpoints/account.h"
#include "api/endpoints/character.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/friends.h"
#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/endpoints/quest.h"
#include "api/endpoints/story.h"
#include "api/records/all.h"
#include "standin/answers/answers.h"

namespace standin {

void AddPlainAnswers(Routes& routes) {
  routes.Plain(PostApiBattleStartDebug);

  routes.Plain(PostApiQuestEndView);
  routes.Plain(GetApiQuestTryGetBattleReward);

  routes.Plain(GetApiSubscriptionVantorSubscribe);
  routes.Plain(GetApiSubscriptionVantorUnsubscribe);

  routes.Plain(PostApiAccountLogin);
  routes.Plain(PostApiAccountSignIn);
  routes.Plain(PostApiAccountUpgradeGuestAccount);
  routes.Plain(PostApiAccountGetHelloToken);
  routes.Plain(PostApiAccountGetAccessToken);

  routes.Plain(GetApiEnvironmentEnvConfiguration);

  routes.Plain(PostApiSerialCodeGenerate);

  routes.Plain(PostApiDebug);
  routes.Plain(PostApiDebugConvertUserId);
  routes.Plain(PostApiDebugRankings);
  routes.Plain(PostApiDebugCreateTacticRanking);
  routes.Plain(PostApiDebugCreateTacticRankingByUser);
  routes.Plain(PostApiDebugHooksUploadMasterData);
  routes.Plain(PostApiDebugIAmBrennick);
}

}  // namespace standin
