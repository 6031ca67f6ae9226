/*
 * Lists the calls for quests, the maze, mining and volunteers as compile-time constants that carry
 * address, argument types and result type. The constructor of `Op` runs in the compiler, so a name
 * that does not follow from its path, or a wrong number of arguments, stops the build. `Sending`
 * goes by the effect and not by the verb: `PostApiMaze` only reads, while
 * `GetApiQuestTryGetBattleReward` is `Repeatable`.
 */
#pragma once

#include "api/endpoints/op.h"

// Quests, the maze and work that goes on by itself.
// clang-format off

struct BooleanResult; struct FriendLocationResult; struct MazeCombatPowerResult; struct MazeState;
// Declarations are enough, since the function types below only name these records; `Op` itself
// needs the result type and the number of arguments, not their contents.
struct QuestClearPartyResult; struct ReceivedThing; struct SendCommandPayload; struct StartMazeExplorationPayload;

// "Get" is dropped, then "Api", "Quest" and "ClearParties" are matched against the path, skipping
// the placeholder. One argument less one place leaves 0, so there is no body; `PostApiMazeStart`
// has 2 less 1 and sends its payload as the body.
OP(GetApiQuestClearParties, Reads, "/api/quest/{mQuestId}/clearParties", list<one<QuestClearPartyResult>>(i64))
OP(PostApiQuestEndView, Repeatable, "/api/quest/endView", one<BooleanResult>())
OP(GetApiQuestTryGetBattleReward, Repeatable, "/api/quest/tryGetBattleReward", list<one<ReceivedThing>>())

OP(GetApiMainQuestFriendLocations, Reads, "/api/mainQuest/friendLocations?mLocationId",
   list<one<FriendLocationResult>>(opt<i64>))
OP(GetApiMainQuestChapterProgress, Reads, "/api/mainQuest/chapterProgress?chapterMasterId",
   list<one<FriendLocationResult>>(opt<i64>))

OP(PostApiLocationsViewChangeStage, Repeatable, "/api/locations/{mLocationId}/viewChangeStage", one<BooleanResult>(i64))

OP(PostApiMaze, Reads, "/api/maze/{mazeId}", one<MazeState>(i64))
OP(PostApiMazeStart, LookedAfter, "/api/maze/{mazeId}/start", one<MazeState>(i64, StartMazeExplorationPayload))
OP(PostApiMazeCommand, LookedAfter, "/api/maze/{mazeId}/command", one<MazeState>(i64, SendCommandPayload))
OP(PostApiMazeCombatPowers, Reads, "/api/maze/combatPowers", list<one<MazeCombatPowerResult>>())

OP(PostApiMiningReceive, Once, "/api/mining/receive", one<BooleanResult>())
OP(PostApiMiningSkip, Once, "/api/mining/skip", one<BooleanResult>())

OP(PostApiVolunteersSelect, Once, "/api/volunteers/select", one<BooleanResult>())
OP(PostApiVolunteersBegin, Repeatable, "/api/volunteers/{uVolunteerId}/begin?uCharacterId1&uCharacterId2&uCharacterId3",
   one<BooleanResult>(i64, opt<i64>, opt<i64>, opt<i64>))
OP(PostApiVolunteersEnd, Once, "/api/volunteers/{uVolunteerId}/end", list<one<ReceivedThing>>(i64))
OP(PostApiVolunteersEndAll, Once, "/api/volunteers/endAll", list<one<ReceivedThing>>())
