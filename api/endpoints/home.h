#pragma once

#include "api/endpoints/op.h"

// What awaits the player at home.
// clang-format off

struct ArticleAnnouncementMaster; struct BooleanResult; struct GameGuideData;
struct HomeBackgroundConfigurationParameterPayload; struct HomeBackgroundConfigurationSettingParameterPayload;
struct ImageAnnouncementMaster; struct LoginBonusResult; struct ReceivedThing; struct SerialCodeResult;
struct SurveyOpenResult; struct TutorialHelpParameterPayload; struct UnlockHomeBackgroundParameterPayload;

OP(PostApiHomeBackgroundConfiguration, Repeatable, "/api/home/background/configuration",
   one<BooleanResult>(HomeBackgroundConfigurationParameterPayload))
OP(PostApiHomeRandomConfiguration, Repeatable, "/api/home/random/configuration",
   one<BooleanResult>(HomeBackgroundConfigurationSettingParameterPayload))
OP(PostApiHomeSoundtrackConfiguration, Repeatable, "/api/home/soundtrack/configuration?soundtrackMasterId",
   one<BooleanResult>(opt<i64>))
OP(PostApiHomeBackgroundUnlock, Once, "/api/home/background/unlock",
   one<BooleanResult>(UnlockHomeBackgroundParameterPayload))

OP(GetApiAnnouncementsArticles, Reads, "/api/announcements/articles", list<one<ArticleAnnouncementMaster>>())
OP(PostApiAnnouncementsArticleTabsRead, Repeatable, "/api/announcements/articleTabs/{tabCategory}/read",
   one<BooleanResult>(AnnouncementTabCategories))
OP(PostApiAnnouncementsImages, Reads, "/api/announcements/images", list<one<ImageAnnouncementMaster>>())
OP(GetApiAnnouncementsGameGuides, Reads, "/api/announcements/gameGuides", one<GameGuideData>())

OP(PostApiInboxesCheck, Repeatable, "/api/inboxes/check", one<BooleanResult>())
OP2(PostApiInboxesReceivePost, Once, "/api/inboxes/{uInboxId}/receive", list<one<ReceivedThing>>(i64),
    "/api/inboxes/receive", list<one<ReceivedThing>>())

OP(PostApiLoginBonusesTryReceive, LookedAfter, "/api/loginBonuses/tryReceive", list<one<LoginBonusResult>>())
OP(PostApiLoginBonusesReceive, Once, "/api/loginBonuses/{mLoginBonusId}/{day}/receive",
   list<one<LoginBonusResult>>(i64, i32))
OP(PostApiLoginBonusesReceiveCountUp, Once, "/api/loginBonuses/{mLoginBonusId}/receiveCountUp", one<BooleanResult>(i64))

OP(PostApiMissionsReceiveCurrentRewards, Once, "/api/missions/{mMissionId}/receive-current-rewards",
   list<one<ReceivedThing>>(i64))
OP(PostApiMissionsReceiveAllCurrentRewards, Once, "/api/missions/receive-all-current-rewards?missionCategory",
   list<one<ReceivedThing>>(opt<MissionCategories>))
OP(PostApiMissionsReceivePassRewards, Once, "/api/missions/receive-pass-rewards?mMissionId",
   list<one<ReceivedThing>>(opt<i64>))
OP(PostApiMissionsReceiveGradualRewards, Once, "/api/missions/receive-gradual-rewards?mGradualMissionId",
   list<one<ReceivedThing>>(opt<i64>))

OP(PostApiSerialCodeGenerate, Repeatable, "/api/serial-code/generate?count&mRewardPackageId",
   one<BooleanResult>(opt<i32>, opt<i64>))
OP(PostApiSerialCodeUse, Once, "/api/serial-code/use?code", one<SerialCodeResult>(text))

OP(PostApiSpoilersAccept, Repeatable, "/api/Spoilers/{spoilerAlertMasterId}/accept", one<BooleanResult>(i64))

OP(PostApiSurveyOpen, Reads, "/api/survey/open", one<SurveyOpenResult>())

OP(PostApiTutorialHelpView, Repeatable, "/api/tutorial/help/view", one<BooleanResult>(TutorialHelpParameterPayload))
OP(PostApiTutorialProgress, Repeatable, "/api/tutorial/progress?mTutorialId", list<one<ReceivedThing>>(opt<i64>))

OP(PostApiUnlockFunctionOpenViewed, Repeatable, "/api/unlockFunction/{mUnlockFunctionId}/openViewed",
   one<BooleanResult>(i64))
OP(PostApiUnlockFunctionTutorialViewed, Repeatable, "/api/unlockFunction/{mUnlockFunctionId}/tutorialViewed",
   one<BooleanResult>(i64))
