#pragma once

#include "battle/core/tutorial_message.h"
#include "battle/directors/director.h"

class TutorialOverseer;

/// Explanations hold the battle until the player has read them.
class TutorialMessageDirector : public Director {
 public:
  Task<> Play(one<TutorialMessageEvent> event, Release release);

 private:
  TutorialOverseer& tutorial = Given();
};
