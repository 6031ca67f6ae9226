#include "battle/directors/tutorial_message_director.h"

#include "base/at_end.h"
#include "battle/tutorial/tutorial_overseer.h"

Task<> TutorialMessageDirector::Play(one<TutorialMessageEvent> event, Release) {
  // A button of the HUD that a message points at leads on.
  auto pressing = hud.OnUiButtonClicked.Subscribe([this] { tutorial.TryTriggerNextMessage(); });
  AtEnd terminate([&] {
    pressing.Dispose();
    tutorial.TerminateActiveProcessor();
  });
  tutorial.ThrowTutorialMessage(event->Messages);
  co_await tutorial.AwaitForProcessor();
}
