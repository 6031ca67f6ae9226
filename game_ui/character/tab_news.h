#pragma once

#include <string>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/signal.h"

/// What the tabs of a student's page tell the page around them.
struct TabNews {
  Signal<CharacterVoiceTypes> Says;  // the student speaks
  Signal<std::string> Reached;       // a point at which a guide may begin or go on
  Signal<> Grown;                    // what can grow next may have changed
  Signal<i64> MoneyLeft;             // while something is paid that the server doesn't know yet
};
