#pragma once

#include "api/endpoints/op.h"

// Parties, battles and what makes characters stronger.
// clang-format off

struct AffectionPresentPayload; struct BooleanResult; struct EditPartyParametersPayload; struct FriendMemoryResult;
struct ModuleCustomPayload; struct ModuleGearResult; struct RealBattleResult; struct ReceivedThing;
struct StartBattlePayload; struct StartDebugBattlePayload; struct UsingLevelupParametersPayload;
struct UsingRarityupParametersPayload;

OP(PostApiPartyName, "/api/party/{partyId}/name?name", one<BooleanResult>(i64, text))
OP(PostApiPartyCharacters, "/api/party/{partyId}/characters", one<BooleanResult>(i64, EditPartyParametersPayload))
OP(PostApiPartyMemories, "/api/party/{partyId}/memories", one<BooleanResult>(i64, EditPartyParametersPayload))
OP(GetApiPartyRental, "/api/party/rental", list<one<FriendMemoryResult>>())

OP(PostApiActuatorsLevelUp, "/api/actuators/{mActuatorId}/levelUp", one<BooleanResult>(i64))

OP(PostApiBattleStartTest, "/api/battle/start-test", one<RealBattleResult>())
OP(PostApiBattleStart, "/api/battle/start", one<RealBattleResult>(StartBattlePayload))
OP(PostApiBattleStartDebug, "/api/battle/start-debug", one<RealBattleResult>(StartDebugBattlePayload))

OP(PostApiCharacterLevelups, "/api/character/levelups", one<BooleanResult>(list<one<UsingLevelupParametersPayload>>))
OP(PostApiCharacterLevelup, "/api/character/{uCharacterId}/levelup?fromLevel&toLevel",
   one<BooleanResult>(i64, opt<i32>, opt<i32>))
OP(PostApiCharacterSkillsLevelup, "/api/character/skills/{uCharacterId}/{mCharacterSkillId}/levelup",
   one<BooleanResult>(i64, i64))
OP(PostApiCharacterOperatingSystemLevelUp, "/api/character/{uCharacterId}/operatingSystem/levelUp",
   one<BooleanResult>(i64))
OP(PostApiCharacterLevelReset, "/api/character/{uCharacterId}/levelReset", list<one<ReceivedThing>>(i64))
OP(PostApiCharacterLevelLinkUnlock, "/api/character/levelLink/unlock", one<BooleanResult>())
OP(PostApiCharacterLevelLinkOpen, "/api/character/levelLink/open/{position}", one<BooleanResult>(i32))
OP(PostApiCharacterLevelLinksSet, "/api/character/levelLinks/{position}/set/{uCharacterId}",
   one<BooleanResult>(i32, i64))
OP(PostApiCharacterLevelLinksRemove, "/api/character/levelLinks/{position}/remove", one<BooleanResult>(i32))
OP(PostApiCharacterLevelLinksLock, "/api/character/levelLinks/lock", one<BooleanResult>())
OP(PostApiCharacterRarityActivate, "/api/character/rarity/activate/{uCharacterId}",
   one<BooleanResult>(i64, UsingRarityupParametersPayload))
OP(PostApiCharacterCostume, "/api/character/costume?characterBaseMasterId&costumeCharacterMasterId",
   one<BooleanResult>(opt<i64>, opt<i64>))

OP(PostApiCharactersPresent, "/api/characters/{uCharacterId}/present", one<BooleanResult>(i64, AffectionPresentPayload))

OP(PostApiModulesLevelUp, "/api/modules/{moduleId}/level-up?toLevel", one<BooleanResult>(i64, opt<i32>))
OP(PostApiModulesTierUp, "/api/modules/{moduleId}/tier-up", one<BooleanResult>(i64))
OP(PostApiModulesGearsCustom, "/api/modules/{moduleId}/gears/custom?moduleGearItemMasterId",
   list<one<ModuleGearResult>>(i64, opt<i64>))
OP(PostApiModulesGearsAccept, "/api/modules/{uModuleId}/gears/accept", one<BooleanResult>(i64))
OP(PostApiModulesGearsCustomAndLockSetting, "/api/modules/gears/customAndLockSetting",
   list<one<ModuleGearResult>>(ModuleCustomPayload))
