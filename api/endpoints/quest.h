#pragma once

#include "api/endpoints/op.h"

// Quests, the maze and work that goes on by itself.
// clang-format off

struct BooleanResult; struct FriendLocationResult; struct MazeCombatPowerResult; struct MazeState;
struct QuestClearPartyResult; struct ReceivedThing; struct SendCommandPayload; struct StartMazeExplorationPayload;

OP(GetApiQuestClearParties, "/api/quest/{mQuestId}/clearParties", list<one<QuestClearPartyResult>>(i64))
OP(PostApiQuestEndView, "/api/quest/endView", one<BooleanResult>())
OP(GetApiQuestTryGetBattleReward, "/api/quest/tryGetBattleReward", list<one<ReceivedThing>>())

OP(GetApiMainQuestFriendLocations, "/api/mainQuest/friendLocations?mLocationId",
   list<one<FriendLocationResult>>(opt<i64>))
OP(GetApiMainQuestChapterProgress, "/api/mainQuest/chapterProgress?chapterMasterId",
   list<one<FriendLocationResult>>(opt<i64>))

OP(PostApiLocationsViewChangeStage, "/api/locations/{mLocationId}/viewChangeStage", one<BooleanResult>(i64))

OP(PostApiMaze, "/api/maze/{mazeId}", one<MazeState>(i64))
OP(PostApiMazeStart, "/api/maze/{mazeId}/start", one<MazeState>(i64, StartMazeExplorationPayload))
OP(PostApiMazeCommand, "/api/maze/{mazeId}/command", one<MazeState>(i64, SendCommandPayload))
OP(PostApiMazeCombatPowers, "/api/maze/combatPowers", list<one<MazeCombatPowerResult>>())

OP(PostApiMiningReceive, "/api/mining/receive", one<BooleanResult>())
OP(PostApiMiningSkip, "/api/mining/skip", one<BooleanResult>())

OP(PostApiVolunteersSelect, "/api/volunteers/select", one<BooleanResult>())
OP(PostApiVolunteersBegin, "/api/volunteers/{uVolunteerId}/begin?uCharacterId1&uCharacterId2&uCharacterId3",
   one<BooleanResult>(i64, opt<i64>, opt<i64>, opt<i64>))
OP(PostApiVolunteersEnd, "/api/volunteers/{uVolunteerId}/end", list<one<ReceivedThing>>(i64))
OP(PostApiVolunteersEndAll, "/api/volunteers/endAll", list<one<ReceivedThing>>())
