/*
 * Puts the messages of a tutorial between the events before they are replayed, and later turns
 * each message into a step of a guide. ThrowTutorialMessage starts the guide and AwaitForProcessor
 * waits for its end; they meet in activeCompletionSource. The wait has to begin before the last
 * step is over, because the closing callback completes only a source that is already there.
 */
#include "battle/tutorial/tutorial_overseer.h"

#include <algorithm>

#include "battle/tutorial/script.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/tutorial_guide/guide_processor.h"

// Both are defined here because the header only declares TutorialGuideProcessor, and its
// unique_ptr needs the whole type to destroy it.
TutorialOverseer::TutorialOverseer() = default;
TutorialOverseer::~TutorialOverseer() = default;

BattleEvents TutorialOverseer::InjectTutorialMessages(BattleTutorialTypes tutorial, const BattleEvents& events) {
  auto script = ScriptOf(tutorial);
  if (!std::ranges::all_of(script.Explains, [&](auto function) { return functions.CanAccess(function); }))
    return events;
  if (!script.AfterTheResult.empty()) resultInjection = std::move(script.AfterTheResult);

  BattleEvents all;
  auto& left = script.Insertions;
  // The place is a pointer to a member, so one search serves both sides of an event; insertions
  // without a condition for that side are passed over.
  auto insert = [&](auto place, const IBattleEngineEvent& event) {
    auto found = std::ranges::find_if(
        left, [&](auto& insertion) { return insertion.*place && (insertion.*place)(event, model); });
    if (found == left.end()) return;
    all.push_back(TutorialMessageEvent{.Messages = std::move(found->Messages)});
    left.erase(found);
  };
  for (auto& event : events) {
    insert(&TutorialInsertion::CanBeInjectedBefore, event);
    all.push_back(event);
    insert(&TutorialInsertion::CanBeInjectedAfter, event);
  }
  return all;
}

void TutorialOverseer::TryReplayResultTutorialMessages() {
  if (!resultInjection.empty()) ThrowTutorialMessage(resultInjection);
}

void TutorialOverseer::ThrowTutorialMessage(std::vector<TutorialMessageData> messages) {
  activeProcessor = std::make_unique<TutorialGuideProcessor>(guide);
  for (auto& message : messages) {
    // Has to be read before the id is moved into the step.
    bool isTip = message.CharacterAssetId == "tips";
    GuideViewModel step{
        .Says = {{.Text = std::move(message.Message),
                  .CharacterType = isTip ? NarrationCharacterTypes::Tips : NarrationCharacterTypes::Character,
                  .Character = std::move(message.CharacterAssetId),
                  .PositionType = message.PositionType}},
        .DisableBackgroundButton = message.DisableAutoContinuation};
    auto target = FindHighlighted ? FindHighlighted(message.HighLight) : Element();
    // Without a finder, or when it finds nothing, the step has no hole and the arrow is dropped.
    if (target) step.Holes = {{.Target = {target}, .ArrowDirection = message.ArrowDirection}};
    activeProcessor->Append(std::move(step));
  }
  activeProcessor->AppendCallback([this] {
    // The source is emptied before it completes, so whoever resumes can wait for another guide.
    if (auto source = std::exchange(activeCompletionSource, std::nullopt)) source->Complete();
  });
  activeProcessor->Process();
}

Task<> TutorialOverseer::AwaitForProcessor() {
  OneShot<> over;
  activeCompletionSource = over;
  co_await over;
}

void TutorialOverseer::TryTriggerNextMessage() {
  if (activeProcessor) activeProcessor->Next();
}

void TutorialOverseer::TerminateActiveProcessor() {
  // Taken out first, so a second call finds nothing to complete.
  if (auto processor = std::exchange(activeProcessor, nullptr)) processor->Complete();
}

Task<> TutorialOverseer::AwaitForUserInput() { return model.UserInputTriggeredEvent.Next(); }
