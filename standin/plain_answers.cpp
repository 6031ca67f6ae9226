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
#include "standin/answers.h"

namespace standin {

void AddPlainAnswers(Routes& routes) {
  routes.Plain(PostApiBattleStartDebug);

  routes.Plain(PostApiTacticRankingGetReward);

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

  routes.Plain(PostApiDebugReset);
  routes.Plain(PostApiDebugYokubari);
  routes.Plain(PostApiDebug);
  routes.Plain(PostApiDebugCreateUVolunteers);
  routes.Plain(PostApiDebugSetVolunteers);
  routes.Plain(PostApiDebugSetModuleGear);
  routes.Plain(PostApiDebugGiveEnhanceCharacters);
  routes.Plain(PostApiDebugChangeDate);
  routes.Plain(PostApiDebugConvertUserId);
  routes.Plain(PostApiDebugRankings);
  routes.Plain(PostApiDebugCreateTacticRanking);
  routes.Plain(PostApiDebugCreateTacticRankingByUser);
  routes.Plain(PostApiDebugMazeResetCurrent);
  routes.Plain(PostApiDebugMazeReset);
  routes.Plain(PostApiDebugTutorialAllComplete);
  routes.Plain(PostApiDebugModifyLocation);
  routes.Plain(PostApiDebugCircleAddPoint);
  routes.Plain(PostApiDebugSubscriptionsSubscribe);
  routes.Plain(PostApiDebugCharactersStatus);
  routes.Plain(PostApiDebugCharactersMaxAffection);
  routes.Plain(PostApiDebugFlashesActivate);
  routes.Plain(PostApiDebugUnlockFunctionOpen);
  routes.Plain(PostApiDebugResetDailyTryCount);
  routes.Plain(PostApiDebugHooksUploadMasterData);
  routes.Plain(PostApiDebugIAmBrennick);
  routes.Plain(PostApiDebugSubscriptionCancel);
}

}  // namespace standin
