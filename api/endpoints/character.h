#pragma once

#include "api/endpoints/op.h"

// Parties, battles and what makes characters stronger.
// clang-format off

struct AffectionPresentPayload; struct BooleanResult; struct EditPartyParametersPayload; struct FriendMemoryResult;
struct ModuleCustomPayload; struct ModuleGearResult; struct RealBattleResult; struct ReceivedThing;
struct StartBattlePayload; struct StartDebugBattlePayload; struct UsingLevelupParametersPayload;
struct UsingRarityupParametersPayload;

OP(PostApiPartyName, Repeatable, "/api/party/{partyId}/name?name", one<BooleanResult>(i64, text))
OP(PostApiPartyCharacters, Repeatable, "/api/party/{partyId}/characters",
   one<BooleanResult>(i64, EditPartyParametersPayload))
OP(PostApiPartyMemories, Repeatable, "/api/party/{partyId}/memories",
   one<BooleanResult>(i64, EditPartyParametersPayload))
OP(GetApiPartyRental, Reads, "/api/party/rental", list<one<FriendMemoryResult>>())

OP(PostApiActuatorsLevelUp, Once, "/api/actuators/{mActuatorId}/levelUp", one<BooleanResult>(i64))

OP(PostApiBattleStartTest, Repeatable, "/api/battle/start-test", one<RealBattleResult>())
OP(PostApiBattleStart, LookedAfter, "/api/battle/start", one<RealBattleResult>(StartBattlePayload))
OP(PostApiBattleStartDebug, Repeatable, "/api/battle/start-debug", one<RealBattleResult>(StartDebugBattlePayload))

OP(PostApiCharacterLevelups, Once, "/api/character/levelups",
   one<BooleanResult>(list<one<UsingLevelupParametersPayload>>))
OP(PostApiCharacterLevelup, Once, "/api/character/{uCharacterId}/levelup?fromLevel&toLevel",
   one<BooleanResult>(i64, opt<i32>, opt<i32>))
OP(PostApiCharacterSkillsLevelup, Once, "/api/character/skills/{uCharacterId}/{mCharacterSkillId}/levelup",
   one<BooleanResult>(i64, i64))
OP(PostApiCharacterOperatingSystemLevelUp, Once, "/api/character/{uCharacterId}/operatingSystem/levelUp",
   one<BooleanResult>(i64))
OP(PostApiCharacterLevelReset, Once, "/api/character/{uCharacterId}/levelReset", list<one<ReceivedThing>>(i64))
OP(PostApiCharacterLevelLinkUnlock, Once, "/api/character/levelLink/unlock", one<BooleanResult>())
OP(PostApiCharacterLevelLinkOpen, Once, "/api/character/levelLink/open/{position}", one<BooleanResult>(i32))
OP(PostApiCharacterLevelLinksSet, Once, "/api/character/levelLinks/{position}/set/{uCharacterId}",
   one<BooleanResult>(i32, i64))
OP(PostApiCharacterLevelLinksRemove, Repeatable, "/api/character/levelLinks/{position}/remove", one<BooleanResult>(i32))
OP(PostApiCharacterLevelLinksLock, Repeatable, "/api/character/levelLinks/lock", one<BooleanResult>())
OP(PostApiCharacterRarityActivate, Once, "/api/character/rarity/activate/{uCharacterId}",
   one<BooleanResult>(i64, UsingRarityupParametersPayload))
OP(PostApiCharacterCostume, Repeatable, "/api/character/costume?characterBaseMasterId&costumeCharacterMasterId",
   one<BooleanResult>(opt<i64>, opt<i64>))

OP(PostApiCharactersPresent, Once, "/api/characters/{uCharacterId}/present",
   one<BooleanResult>(i64, AffectionPresentPayload))

OP(PostApiModulesLevelUp, Once, "/api/modules/{moduleId}/level-up?toLevel", one<BooleanResult>(i64, opt<i32>))
OP(PostApiModulesTierUp, Once, "/api/modules/{moduleId}/tier-up", one<BooleanResult>(i64))
OP(PostApiModulesGearsCustom, Once, "/api/modules/{moduleId}/gears/custom?moduleGearItemMasterId",
   list<one<ModuleGearResult>>(i64, opt<i64>))
OP(PostApiModulesGearsAccept, Once, "/api/modules/{uModuleId}/gears/accept", one<BooleanResult>(i64))
OP(PostApiModulesGearsCustomAndLockSetting, Once, "/api/modules/gears/customAndLockSetting",
   list<one<ModuleGearResult>>(ModuleCustomPayload))
