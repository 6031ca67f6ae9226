#include "game_ui/event/event_parts.h"

void RegisterEvent(Scope& root) {
  RegisterChallengeEvent(root);
  RegisterStoryEvent(root);
}
