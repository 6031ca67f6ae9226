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

void AddPlainAnswers(Routes& routes) {
  routes.Plain(PostApiPartyName);
  routes.Plain(PostApiPartyCharacters);
  routes.Plain(PostApiPartyMemories);
  routes.Plain(GetApiPartyRental);

  routes.Plain(PostApiActuatorsLevelUp);

  routes.Plain(PostApiBattleStartTest);
  routes.Plain(PostApiBattleStart);
  routes.Plain(PostApiBattleStartDebug);

  routes.Plain(PostApiCharacterLevelups);
  routes.Plain(PostApiCharacterLevelup);
  routes.Plain(PostApiCharacterSkillsLevelup);
  routes.Plain(PostApiCharacterOperatingSystemLevelUp);
  routes.Plain(PostApiCharacterLevelReset);
  routes.Plain(PostApiCharacterLevelLinkUnlock);
  routes.Plain(PostApiCharacterLevelLinkOpen);
  routes.Plain(PostApiCharacterLevelLinksSet);
  routes.Plain(PostApiCharacterLevelLinksRemove);
  routes.Plain(PostApiCharacterLevelLinksLock);
  routes.Plain(PostApiCharacterRarityActivate);
  routes.Plain(PostApiCharacterCostume);

  routes.Plain(PostApiCharactersPresent);

  routes.Plain(GetApiCircleCurrentStatus);
  routes.Plain(GetApiCircleRecommendations);
  routes.Plain(GetApiCircleInvitations);
  routes.Plain(GetApiCircleSearch);
  routes.Plain(GetApiCircleMyCircle);
  routes.Plain(GetApiCircleMembers);
  routes.Plain(GetApiCircleRequests);
  routes.Plain(GetApiCircleAvailableThumbnails);
  routes.Plain(GetApiCircleInvitedMembers);
  routes.Plain(PostApiCircleCreate);
  routes.Plain(PostApiCircleJoinRequest);
  routes.Plain(PostApiCircleCancelJoinRequest);
  routes.Plain(PostApiCircleLeave);
  routes.Plain(PostApiCircleReceiveReward);
  routes.Plain(PostApiCircleSetSupportCharacters);
  routes.Plain(PostApiCircleApprove);
  routes.Plain(PostApiCircleBulkApprove);
  routes.Plain(PostApiCircleReject);
  routes.Plain(PostApiCircleBulkReject);
  routes.Plain(PostApiCircleInvite);
  routes.Plain(PostApiCircleCancelInvite);
  routes.Plain(PostApiCircleEditInformation);
  routes.Plain(PostApiCircleExpulsion);
  routes.Plain(PostApiCircleDisband);
  routes.Plain(PostApiCircleTransferLeader);
  routes.Plain(PostApiCircleHelpPointsReceive);

  routes.Plain(PostApiCircleBattleGet);
  routes.Plain(PostApiCircleBattleGetReward);
  routes.Plain(GetApiCircleBattleCheck);
  routes.Plain(GetApiCircleBattleRankingInCircle);
  routes.Plain(PostApiCircleBattleRankingGetReward);

  routes.Plain(GetApiRankings);
  routes.Plain(PostApiRankingsReceivePost);

  routes.Plain(GetApiTacticRankings);

  routes.Plain(GetApiCircleRankings);

  routes.Plain(GetApiCircleBattleRankings);

  routes.Plain(PostApiTacticRankingGetReward);
  routes.Plain(PostApiTacticRankingGetData);
  routes.Plain(PostApiTacticSetDraw);

  routes.Plain(GetApiFriends);
  routes.Plain(GetApiFriendsSearch);
  routes.Plain(GetApiFriendsSentRequests);
  routes.Plain(GetApiFriendsReceivedRequests);
  routes.Plain(PostApiFriendsRemove);
  routes.Plain(PostApiFriendsSendRequest);
  routes.Plain(PostApiFriendsCancelRequest);
  routes.Plain(PostApiFriendsAcceptRequest);
  routes.Plain(PostApiFriendsRejectRequest);

  routes.Plain(PostApiItemsConsume);

  routes.Plain(GetApiEpisodeScenesDataSource);
  routes.Plain(PostApiEpisodeScenesBranchSelection);

  routes.Plain(PostApiEpisodesReadPost);
  routes.Plain(PostApiEpisodesSwitchFavorite);

  routes.Plain(GetApiEventSetFirstViewed);

  routes.Plain(PostApiExchangeManualReset);
  routes.Plain(PostApiExchangeExchangeThing);

  routes.Plain(PostApiGachasRoll);
  routes.Plain(PostApiGachasWishList);
  routes.Plain(GetApiGachasWishListPickup);

  routes.Plain(PostApiHomeBackgroundConfiguration);
  routes.Plain(PostApiHomeRandomConfiguration);
  routes.Plain(PostApiHomeSoundtrackConfiguration);
  routes.Plain(PostApiHomeBackgroundUnlock);

  routes.Plain(PostApiSnsCompanyPostsGetReward);
  routes.Plain(PostApiSnsPostsBranchesBranchSelection);
  routes.Plain(PostApiSnsTimeLinesReadsPost);
  routes.Plain(PostApiSnsPostsRead);
  routes.Plain(PostApiSnsPostsReads);
  routes.Plain(PostApiSnsTalksFinish);

  routes.Plain(GetApiMainQuestFriendLocations);
  routes.Plain(GetApiMainQuestChapterProgress);

  routes.Plain(PostApiMaze);
  routes.Plain(PostApiMazeStart);
  routes.Plain(PostApiMazeCommand);
  routes.Plain(PostApiMazeCombatPowers);

  routes.Plain(PostApiMiningReceive);
  routes.Plain(PostApiMiningSkip);

  routes.Plain(PostApiModulesLevelUp);
  routes.Plain(PostApiModulesTierUp);
  routes.Plain(PostApiModulesGearsCustom);
  routes.Plain(PostApiModulesGearsAccept);
  routes.Plain(PostApiModulesGearsCustomAndLockSetting);

  routes.Plain(GetApiQuestClearParties);
  routes.Plain(PostApiQuestEndView);
  routes.Plain(GetApiQuestTryGetBattleReward);

  routes.Plain(PostApiLocationsViewChangeStage);

  routes.Plain(PostApiSpotMeetingCharacter);
  routes.Plain(PostApiSpotSkip);
  routes.Plain(PostApiSpotAreaFirstView);

  routes.Plain(PostApiVolunteersSelect);
  routes.Plain(PostApiVolunteersBegin);
  routes.Plain(PostApiVolunteersEnd);
  routes.Plain(PostApiVolunteersEndAll);

  routes.Plain(PostApiShopPurchase);
  routes.Plain(PostApiShopViewed);

  routes.Plain(PostApiSubscriptionUpdate);
  routes.Plain(GetApiSubscriptionVantorSubscribe);
  routes.Plain(GetApiSubscriptionVantorUnsubscribe);

  routes.Plain(PostApiVipRankReceive);
  routes.Plain(PostApiVipRankPurchase);
  routes.Plain(PostApiVipRankLevelUp);

  routes.Plain(PostApiPaymentVantorAndroidProcessReceipt);
  routes.Plain(PostApiPaymentVantorGameplayerProcessReceipt);
  routes.Plain(PostApiPaymentVantorWebProcessReceipt);
  routes.Plain(PostApiPaymentVantorCanStart);

  routes.Plain(GetApiAccountUsers);
  routes.Plain(PostApiAccountLogin);
  routes.Plain(PostApiAccountUserProfile);
  routes.Plain(PostApiAccountUserTrophy);
  routes.Plain(PostApiAccountUserFriendMemory);
  routes.Plain(PostApiAccountUserCharacterThumbnail);
  routes.Plain(PostApiAccountUserMemoryThumbnail);
  routes.Plain(PostApiAccountUserTrophiesViewed);
  routes.Plain(PostApiAccountBirthday);
  routes.Plain(PostApiAccountDelete);
  routes.Plain(PostApiAccountVantorAuthClient);
  routes.Plain(PostApiAccountSignIn);
  routes.Plain(PostApiAccountUpgradeGuestAccount);
  routes.Plain(PostApiAccountGetHelloToken);
  routes.Plain(PostApiAccountGetAccessToken);

  routes.Plain(GetApiWorlds);
  routes.Plain(PostApiWorldsLogin);

  routes.Plain(GetApiDataMaster);
  routes.Plain(GetApiDataUser);

  routes.Plain(GetApiEnvironmentEnvConfiguration);

  routes.Plain(GetApiFlashes);
  routes.Plain(PostApiFlashesGive);
  routes.Plain(PostApiFlashesStepsGive);

  routes.Plain(PostApiInboxesCheck);
  routes.Plain(PostApiInboxesReceivePost);

  routes.Plain(PostApiLoginBonusesTryReceive);
  routes.Plain(PostApiLoginBonusesReceive);
  routes.Plain(PostApiLoginBonusesReceiveCountUp);

  routes.Plain(PostApiMissionsReceiveCurrentRewards);
  routes.Plain(PostApiMissionsReceiveAllCurrentRewards);
  routes.Plain(PostApiMissionsReceivePassRewards);
  routes.Plain(PostApiMissionsReceiveGradualRewards);

  routes.Plain(PostApiSerialCodeGenerate);
  routes.Plain(PostApiSerialCodeUse);

  routes.Plain(GetApiAnnouncementsArticles);
  routes.Plain(PostApiAnnouncementsArticleTabsRead);
  routes.Plain(PostApiAnnouncementsImages);
  routes.Plain(GetApiAnnouncementsGameGuides);

  routes.Plain(PostApiSpoilersAccept);

  routes.Plain(PostApiSurveyOpen);

  routes.Plain(PostApiTutorialHelpView);
  routes.Plain(PostApiTutorialProgress);

  routes.Plain(PostApiUnlockFunctionOpenViewed);
  routes.Plain(PostApiUnlockFunctionTutorialViewed);

  routes.Plain(PostApiDebugGetToken);
  routes.Plain(PostApiDebugGetAccessToken);
  routes.Plain(PostApiDebugReset);
  routes.Plain(PostApiDebugYokubari);
  routes.Plain(PostApiDebug);
  routes.Plain(PostApiDebugCreateUVolunteers);
  routes.Plain(PostApiDebugSetVolunteers);
  routes.Plain(PostApiDebugGiveConsumableItems);
  routes.Plain(PostApiDebugGiveItem);
  routes.Plain(PostApiDebugGiveMemories);
  routes.Plain(PostApiDebugSetModuleGear);
  routes.Plain(PostApiDebugGiveEnhanceCharacters);
  routes.Plain(PostApiDebugGiveCharacters);
  routes.Plain(PostApiDebugGiveMoney);
  routes.Plain(PostApiDebugGivePaidGem);
  routes.Plain(PostApiDebugGiveThing);
  routes.Plain(PostApiDebugGiveMiningLevelPoint);
  routes.Plain(PostApiDebugChangeDate);
  routes.Plain(PostApiDebugConvertUserId);
  routes.Plain(PostApiDebugRankings);
  routes.Plain(PostApiDebugCreateTacticRanking);
  routes.Plain(PostApiDebugCreateTacticRankingByUser);
  routes.Plain(PostApiDebugMazeResetCurrent);
  routes.Plain(PostApiDebugMazeReset);
  routes.Plain(PostApiDebugTutorialAllComplete);
  routes.Plain(PostApiDebugModifyLocation);
  routes.Plain(PostApiDebugRetryBattle);
  routes.Plain(PostApiDebugCompleteCircleBattleFirstHalf);
  routes.Plain(PostApiDebugCircleAddPoint);
  routes.Plain(PostApiDebugSubscriptionsSubscribe);
  routes.Plain(PostApiDebugCharactersStatus);
  routes.Plain(PostApiDebugCharactersMaxAffection);
  routes.Plain(PostApiDebugFlashesActivate);
  routes.Plain(PostApiDebugUnlockFunctionOpen);
  routes.Plain(PostApiDebugResetDailyTryCount);
  routes.Plain(PostApiDebugHooksUploadMasterData);
  routes.Plain(PostApiDebugIAmBrennick);
  routes.Plain(PostApiDebugSubscriptionStart);
  routes.Plain(PostApiDebugSubscriptionCancel);

  routes.Plain(PostApiDebugsSetMissionCount);
}
