/*
 * Declares the records that unlock functions and lead the player through tutorials. Triggers,
 * tutorial steps and the player's unlock rows link to an UnlockFunctionMaster, and a
 * TutorialMaster can also link to the episode, quest, shop product or other row that it concerns.
 * ClearedStages packs 32 stages into each number: stage 32 is bit 31 of the first, its sign bit,
 * and stage 33 is bit 0 of the second.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct CharacterMaster; struct EpisodeMaster; struct GachaMaster; struct GradualMissionGroupMaster;
struct QuestMaster; struct ShopProductMaster; struct SnsTimelineMaster; struct TalkMaster;

// Without a union and a key this is no stored row, unlike TutorialHelp, which carries the same
// Type and has an Id.
RECORD(TutorialHelpParameterPayload) F(TutorialHelpTypes, Type) END
/// Stage s is bit (s - 1) % 32 of number (s - 1) / 32.
RECORD(Tutorial, user, 146) F(i64, Id) F(list<i32>, ClearedStages) END
RECORD(UnlockFunctionMaster, master, 197)
  F(i64, Id) F(text, Name) F(text, Description) F(UnlockFunctionTypes, UnlockFunctionType) F(opt<JumpTypes>, JumpType)
  F(opt<i64>, JumpTargetId) F(text, EffectJson) END
RECORD(UnlockFunctionTriggerMaster, master, 198)
  F(i64, Id) F(ref<UnlockFunctionMaster>, UnlockFunctionMasterId)
  F(::UnlockFunctionTriggerType, UnlockFunctionTriggerType) F(text, Configuration) F(text, Description) END
RECORD(TutorialHelp, user, 205) F(i64, Id) F(TutorialHelpTypes, Type) END
RECORD(TutorialMaster, master, 217)
  F(i64, Id) F(TutorialCategories, Category) F(TutorialStageTypes, StageType)
  F(opt<ref<UnlockFunctionMaster>>, UnlockFunctionMasterId) F(opt<ref<EpisodeMaster>>, EpisodeMasterId)
  F(opt<i32>, SceneFrameOrder) F(opt<ref<QuestMaster>>, QuestMasterId) F(opt<ref<CharacterMaster>>, CharacterMasterId)
  F(opt<ref<SnsTimelineMaster>>, SnsTimelineMasterId) F(opt<ref<TalkMaster>>, TalkMasterId)
  F(opt<ref<ShopProductMaster>>, ShopProductMasterId) F(opt<ref<GachaMaster>>, GachaMasterId)
  F(opt<ref<GradualMissionGroupMaster>>, GradualMissionGroupMasterId)
  F(TutorialDetailClearConditions, DetailClearCondition) F(text, EffectJson) END
RECORD(UnlockFunction, user, 232)
  F(i64, Id) F(ref<UnlockFunctionMaster>, UnlockFunctionMasterId) F(UnlockFunctionViewPhases, UnlockFunctionViewPhase)
  END
RECORD(UnlockFunctionTutorial, user, 269) F(i64, Id) F(ref<UnlockFunctionMaster>, UnlockFunctionMasterId) END

#include "api/records/end.h"
