#pragma once

#include <string>

#include "base/fields.h"

/// Who stands on a `StudentStage`.
struct StudentFigure {
  std::string Key, Trigger;
  bool IsScene = false;  // with a picture of its own behind her, in a frame
  bool IsNear = false;   // seen from the waist up
  FIELDS(Key, Trigger, IsScene, IsNear)
};
