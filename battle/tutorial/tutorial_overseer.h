#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "battle/core/battle_data_storage_model.h"
#include "battle/core/tutorial_message.h"
#include "engine/element.h"

class IGuideComponent;
class IUnlockFunctionService;
class TutorialGuideProcessor;

using BattleEvents = std::vector<IBattleEngineEvent>;

/// Explains battles while they run. The server's story knows nothing of explanations, so they are put between its
/// events, and shown over the HUD when the replay reaches them.
class TutorialOverseer : public Kept, public IDisposable {
 public:
  TutorialOverseer();
  ~TutorialOverseer() override;
  void Dispose() override { TerminateActiveProcessor(); }

  /// The same events, with the messages of a tutorial at their places. The first battle also leaves some for the result.
  BattleEvents InjectTutorialMessages(BattleTutorialTypes tutorial, const BattleEvents& events);
  void TryReplayResultTutorialMessages();

  void ThrowTutorialMessage(std::vector<TutorialMessageData> messages);
  void ThrowTutorialMessage(TutorialMessageData message) { ThrowTutorialMessage(std::vector{std::move(message)}); }
  /// Until the last one has been read.
  Task<> AwaitForProcessor();
  /// Leads on, whatever the message waits for.
  void TryTriggerNextMessage();
  void TerminateActiveProcessor();
  /// Until the player touches the battle.
  Task<> AwaitForUserInput();

  /// What messages can point at.
  std::function<Element(TutorialHighlightTypes)> FindHighlighted;

 private:
  IGuideComponent& guide = Given();
  BattleDataStorageModel& model = Given();
  IUnlockFunctionService& functions = Given();
  std::unique_ptr<TutorialGuideProcessor> activeProcessor;
  std::optional<OneShot<>> activeCompletionSource;
  std::vector<TutorialMessageData> resultInjection;
};
