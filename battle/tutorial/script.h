#pragma once

#include <functional>
#include <vector>

#include "battle/core/battle_data_storage_model.h"
#include "battle/core/tutorial_message.h"

/// Messages, and where they belong: right before or after the first event that meets a condition and has none yet.
struct TutorialInsertion {
  using Condition = bool (*)(const IBattleEngineEvent& event, const BattleDataStorageModel& battle);
  Condition CanBeInjectedBefore = nullptr, CanBeInjectedAfter = nullptr;
  std::vector<TutorialMessageData> Messages;
};

struct TutorialScript {
  std::vector<UnlockFunctionTypes> Explains;  // it comes once all of these are open
  std::vector<TutorialInsertion> Insertions;
  std::vector<TutorialMessageData> AfterTheResult;
};
TutorialScript ScriptOf(BattleTutorialTypes tutorial);
