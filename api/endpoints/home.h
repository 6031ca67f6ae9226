#pragma once

#include "api/endpoints/op.h"

// What awaits the player at home.
// clang-format off

struct ArticleAnnouncementMaster; struct BooleanResult; struct GameGuideData;
struct HomeBackgroundConfigurationParameterPayload; struct HomeBackgroundConfigurationSettingParameterPayload;
struct ImageAnnouncementMaster; struct LoginBonusResult; struct ReceivedThing; struct SerialCodeResult;
struct SurveyOpenResult; struct TutorialHelpParameterPayload; struct UnlockHomeBackgroundParameterPayload;

OP(PostApiHomeBackgroundConfiguration, "/api/home/background/configuration",
   one<BooleanResult>(HomeBackgroundConfigurationParameterPayload))
OP(PostApiHomeRandomConfiguration, "/api/home/random/configuration",
   one<BooleanResult>(HomeBackgroundConfigurationSettingParameterPayload))
OP(PostApiHomeSoundtrackConfiguration, "/api/home/soundtrack/configuration?soundtrackMasterId",
   one<BooleanResult>(opt<i64>))
OP(PostApiHomeBackgroundUnlock, "/api/home/background/unlock", one<BooleanResult>(UnlockHomeBackgroundParameterPayload))

OP(GetApiAnnouncementsArticles, "/api/announcements/articles", list<one<ArticleAnnouncementMaster>>())
OP(PostApiAnnouncementsArticleTabsRead, "/api/announcements/articleTabs/{tabCategory}/read",
   one<BooleanResult>(AnnouncementTabCategories))
OP(PostApiAnnouncementsImages, "/api/announcements/images", list<one<ImageAnnouncementMaster>>())
OP(GetApiAnnouncementsGameGuides, "/api/announcements/gameGuides", one<GameGuideData>())

OP(PostApiInboxesCheck, "/api/inboxes/check", one<BooleanResult>())
OP2(PostApiInboxesReceivePost, "/api/inboxes/{uInboxId}/receive", list<one<ReceivedThing>>(i64),
    "/api/inboxes/receive", list<one<ReceivedThing>>())

OP(PostApiLoginBonusesTryReceive, "/api/loginBonuses/tryReceive", list<one<LoginBonusResult>>())
OP(PostApiLoginBonusesReceive, "/api/loginBonuses/{mLoginBonusId}/{day}/receive", list<one<LoginBonusResult>>(i64, i32))
OP(PostApiLoginBonusesReceiveCountUp, "/api/loginBonuses/{mLoginBonusId}/receiveCountUp", one<BooleanResult>(i64))

OP(PostApiMissionsReceiveCurrentRewards, "/api/missions/{mMissionId}/receive-current-rewards",
   list<one<ReceivedThing>>(i64))
OP(PostApiMissionsReceiveAllCurrentRewards, "/api/missions/receive-all-current-rewards?missionCategory",
   list<one<ReceivedThing>>(opt<MissionCategories>))
OP(PostApiMissionsReceivePassRewards, "/api/missions/receive-pass-rewards?mMissionId",
   list<one<ReceivedThing>>(opt<i64>))
OP(PostApiMissionsReceiveGradualRewards, "/api/missions/receive-gradual-rewards?mGradualMissionId",
   list<one<ReceivedThing>>(opt<i64>))

OP(PostApiSerialCodeGenerate, "/api/serial-code/generate?count&mRewardPackageId",
   one<BooleanResult>(opt<i32>, opt<i64>))
OP(PostApiSerialCodeUse, "/api/serial-code/use?code", one<SerialCodeResult>(text))

OP(PostApiSpoilersAccept, "/api/Spoilers/{spoilerAlertMasterId}/accept", one<BooleanResult>(i64))

OP(PostApiSurveyOpen, "/api/survey/open", one<SurveyOpenResult>())

OP(PostApiTutorialHelpView, "/api/tutorial/help/view", one<BooleanResult>(TutorialHelpParameterPayload))
OP(PostApiTutorialProgress, "/api/tutorial/progress?mTutorialId", list<one<ReceivedThing>>(opt<i64>))

OP(PostApiUnlockFunctionOpenViewed, "/api/unlockFunction/{mUnlockFunctionId}/openViewed", one<BooleanResult>(i64))
OP(PostApiUnlockFunctionTutorialViewed, "/api/unlockFunction/{mUnlockFunctionId}/tutorialViewed",
   one<BooleanResult>(i64))
