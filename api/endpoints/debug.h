#pragma once

#include "api/endpoints/op.h"

// What development servers offer.
// clang-format off

struct AuthResult; struct BooleanResult; struct GachaSimulateResult; struct RealBattleResult;
struct StartBattlePayload; struct StringResult;

OP(PostApiDebugGetToken, "/api/debug/getToken?vantorUserId", one<AuthResult>(text))
OP(PostApiDebugGetAccessToken, "/api/debug/getAccessToken?accountId&userId", one<AuthResult>(opt<i64>, opt<i64>))
OP(PostApiDebugReset, "/api/debug/reset", one<BooleanResult>())
OP(PostApiDebugYokubari, "/api/debug/yokubari", one<BooleanResult>())
OP(PostApiDebug, "/api/debug/{mGachaDetailsId}/{rollCount}", list<one<GachaSimulateResult>>(i64, i32))
OP(PostApiDebugCreateUVolunteers, "/api/debug/createUVolunteers", one<BooleanResult>())
OP(PostApiDebugSetVolunteers, "/api/debug/setVolunteers?volunteerMasterIds", one<BooleanResult>(list<i64>))
OP(PostApiDebugGiveConsumableItems, "/api/debug/giveConsumableItems", one<BooleanResult>())
OP(PostApiDebugGiveItem, "/api/debug/giveItem/{mItemId}?quantity", one<BooleanResult>(i64, opt<i32>))
OP(PostApiDebugGiveMemories, "/api/debug/giveMemories", one<BooleanResult>())
OP(PostApiDebugSetModuleGear, "/api/debug/setModuleGear?characterMasterId&moduleMasterId&moduleGearOrder&moduleGearEffectMasterId&moduleGearItemMasterId",
   one<BooleanResult>(opt<i64>, opt<i64>, opt<i32>, opt<i64>, opt<i64>))
OP(PostApiDebugGiveEnhanceCharacters, "/api/debug/giveEnhanceCharacters", one<BooleanResult>())
OP(PostApiDebugGiveCharacters, "/api/debug/giveCharacters", one<BooleanResult>())
OP(PostApiDebugGiveMoney, "/api/debug/giveMoney/{amount}", one<BooleanResult>(i32))
OP(PostApiDebugGivePaidGem, "/api/debug/givePaidGem/{amount}", one<BooleanResult>(i32))
OP(PostApiDebugGiveThing, "/api/debug/giveThing?type&thingId&quantity",
   one<BooleanResult>(opt<ThingTypes>, opt<i64>, opt<i32>))
OP(PostApiDebugGiveMiningLevelPoint, "/api/debug/giveMiningLevelPoint/{amount}", one<BooleanResult>(i32))
OP(PostApiDebugChangeDate, "/api/debug/changeDate?date", one<BooleanResult>(opt<Instant>))
OP(PostApiDebugConvertUserId, "/api/debug/convertUserId?userId&userCode", one<StringResult>(opt<i64>, text))
OP(PostApiDebugRankings, "/api/debug/rankings", list<one<StringResult>>())
OP(PostApiDebugCreateTacticRanking, "/api/debug/createTacticRanking?topScore", list<text>(opt<i64>))
OP(PostApiDebugCreateTacticRankingByUser, "/api/debug/createTacticRankingByUser?uUserId&score",
   text(opt<i64>, opt<i64>))
OP(PostApiDebugMazeResetCurrent, "/api/debug/maze/{mazeId}/reset-current", one<BooleanResult>(i64))
OP(PostApiDebugMazeReset, "/api/debug/maze/{mazeId}/reset", one<BooleanResult>(i64))
OP(PostApiDebugTutorialAllComplete, "/api/debug/tutorial/allComplete", one<BooleanResult>())
OP(PostApiDebugModifyLocation, "/api/debug/modifyLocation?mLocationId&sequence", one<BooleanResult>(opt<i64>, opt<i32>))
OP(PostApiDebugRetryBattle, "/api/debug/RetryBattle", one<RealBattleResult>(StartBattlePayload))
OP(PostApiDebugCompleteCircleBattleFirstHalf, "/api/debug/completeCircleBattleFirstHalf", one<BooleanResult>())
OP(PostApiDebugCircleAddPoint, "/api/debug/circle/add-point?point", one<BooleanResult>(opt<i32>))
OP(PostApiDebugSubscriptionsSubscribe, "/api/debug/subscriptions/{subscriptionMasterId}/subscribe",
   one<BooleanResult>(i64))
OP(PostApiDebugCharactersStatus, "/api/debug/characters/{characterId}/status", list<text>(i64))
OP(PostApiDebugCharactersMaxAffection, "/api/debug/characters/max-affection", bool())
OP(PostApiDebugFlashesActivate, "/api/debug/flashes/activate?flashMasterIds", text(list<i64>))
OP(PostApiDebugUnlockFunctionOpen, "/api/debug/unlockFunction/open?mUnlockFunctionId", bool(opt<i64>))
OP(PostApiDebugResetDailyTryCount, "/api/debug/resetDailyTryCount", bool())
OP(PostApiDebugHooksUploadMasterData, "/api/debug/hooks/upload-master-data", one<BooleanResult>())
OP(PostApiDebugIAmBrennick, "/api/debug/i/am/brennick?vantorUserId", one<StringResult>(text))
OP(PostApiDebugSubscriptionStart, "/api/debug/subscription/{mSubscriptionId}/start", one<BooleanResult>(i64))
OP(PostApiDebugSubscriptionCancel, "/api/debug/subscription/{mSubscriptionId}/cancel", one<BooleanResult>(i64))

OP(PostApiDebugsSetMissionCount, "/api/Debugs/SetMissionCount/{mMissionId}/{count}", one<BooleanResult>(i64, i64))
