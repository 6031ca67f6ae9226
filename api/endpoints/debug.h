#pragma once

#include "api/endpoints/op.h"

// What development servers offer. What they give a second time harms nobody.
// clang-format off

struct AuthResult; struct BooleanResult; struct GachaSimulateResult; struct RealBattleResult;
struct StartBattlePayload; struct StringResult;

OP(PostApiDebugGetToken, Repeatable, "/api/debug/getToken?vantorUserId", one<AuthResult>(text))
OP(PostApiDebugGetAccessToken, Repeatable, "/api/debug/getAccessToken?accountId&userId",
   one<AuthResult>(opt<i64>, opt<i64>))
OP(PostApiDebugReset, Repeatable, "/api/debug/reset", one<BooleanResult>())
OP(PostApiDebugYokubari, Repeatable, "/api/debug/yokubari", one<BooleanResult>())
OP(PostApiDebug, Repeatable, "/api/debug/{mGachaDetailsId}/{rollCount}", list<one<GachaSimulateResult>>(i64, i32))
OP(PostApiDebugCreateUVolunteers, Repeatable, "/api/debug/createUVolunteers", one<BooleanResult>())
OP(PostApiDebugSetVolunteers, Repeatable, "/api/debug/setVolunteers?volunteerMasterIds", one<BooleanResult>(list<i64>))
OP(PostApiDebugGiveConsumableItems, Repeatable, "/api/debug/giveConsumableItems", one<BooleanResult>())
OP(PostApiDebugGiveItem, Repeatable, "/api/debug/giveItem/{mItemId}?quantity", one<BooleanResult>(i64, opt<i32>))
OP(PostApiDebugGiveMemories, Repeatable, "/api/debug/giveMemories", one<BooleanResult>())
OP(PostApiDebugSetModuleGear, Repeatable, "/api/debug/setModuleGear?characterMasterId&moduleMasterId&moduleGearOrder&moduleGearEffectMasterId&moduleGearItemMasterId",
   one<BooleanResult>(opt<i64>, opt<i64>, opt<i32>, opt<i64>, opt<i64>))
OP(PostApiDebugGiveEnhanceCharacters, Repeatable, "/api/debug/giveEnhanceCharacters", one<BooleanResult>())
OP(PostApiDebugGiveCharacters, Repeatable, "/api/debug/giveCharacters", one<BooleanResult>())
OP(PostApiDebugGiveMoney, Repeatable, "/api/debug/giveMoney/{amount}", one<BooleanResult>(i32))
OP(PostApiDebugGivePaidGem, Repeatable, "/api/debug/givePaidGem/{amount}", one<BooleanResult>(i32))
OP(PostApiDebugGiveThing, Repeatable, "/api/debug/giveThing?type&thingId&quantity",
   one<BooleanResult>(opt<ThingTypes>, opt<i64>, opt<i32>))
OP(PostApiDebugGiveMiningLevelPoint, Repeatable, "/api/debug/giveMiningLevelPoint/{amount}", one<BooleanResult>(i32))
OP(PostApiDebugChangeDate, Repeatable, "/api/debug/changeDate?date", one<BooleanResult>(opt<Instant>))
OP(PostApiDebugConvertUserId, Repeatable, "/api/debug/convertUserId?userId&userCode", one<StringResult>(opt<i64>, text))
OP(PostApiDebugRankings, Repeatable, "/api/debug/rankings", list<one<StringResult>>())
OP(PostApiDebugCreateTacticRanking, Repeatable, "/api/debug/createTacticRanking?topScore", list<text>(opt<i64>))
OP(PostApiDebugCreateTacticRankingByUser, Repeatable, "/api/debug/createTacticRankingByUser?uUserId&score",
   text(opt<i64>, opt<i64>))
OP(PostApiDebugMazeResetCurrent, Repeatable, "/api/debug/maze/{mazeId}/reset-current", one<BooleanResult>(i64))
OP(PostApiDebugMazeReset, Repeatable, "/api/debug/maze/{mazeId}/reset", one<BooleanResult>(i64))
OP(PostApiDebugTutorialAllComplete, Repeatable, "/api/debug/tutorial/allComplete", one<BooleanResult>())
OP(PostApiDebugModifyLocation, Repeatable, "/api/debug/modifyLocation?mLocationId&sequence",
   one<BooleanResult>(opt<i64>, opt<i32>))
OP(PostApiDebugRetryBattle, Repeatable, "/api/debug/RetryBattle", one<RealBattleResult>(StartBattlePayload))
OP(PostApiDebugCompleteCircleBattleFirstHalf, Repeatable, "/api/debug/completeCircleBattleFirstHalf",
   one<BooleanResult>())
OP(PostApiDebugCircleAddPoint, Repeatable, "/api/debug/circle/add-point?point", one<BooleanResult>(opt<i32>))
OP(PostApiDebugSubscriptionsSubscribe, Repeatable, "/api/debug/subscriptions/{subscriptionMasterId}/subscribe",
   one<BooleanResult>(i64))
OP(PostApiDebugCharactersStatus, Repeatable, "/api/debug/characters/{characterId}/status", list<text>(i64))
OP(PostApiDebugCharactersMaxAffection, Repeatable, "/api/debug/characters/max-affection", bool())
OP(PostApiDebugFlashesActivate, Repeatable, "/api/debug/flashes/activate?flashMasterIds", text(list<i64>))
OP(PostApiDebugUnlockFunctionOpen, Repeatable, "/api/debug/unlockFunction/open?mUnlockFunctionId", bool(opt<i64>))
OP(PostApiDebugResetDailyTryCount, Repeatable, "/api/debug/resetDailyTryCount", bool())
OP(PostApiDebugHooksUploadMasterData, Repeatable, "/api/debug/hooks/upload-master-data", one<BooleanResult>())
OP(PostApiDebugIAmBrennick, Repeatable, "/api/debug/i/am/brennick?vantorUserId", one<StringResult>(text))
OP(PostApiDebugSubscriptionStart, Repeatable, "/api/debug/subscription/{mSubscriptionId}/start",
   one<BooleanResult>(i64))
OP(PostApiDebugSubscriptionCancel, Repeatable, "/api/debug/subscription/{mSubscriptionId}/cancel",
   one<BooleanResult>(i64))

OP(PostApiDebugsSetMissionCount, Repeatable, "/api/Debugs/SetMissionCount/{mMissionId}/{count}",
   one<BooleanResult>(i64, i64))
