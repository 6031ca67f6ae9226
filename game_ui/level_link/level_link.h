#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "ui_framework/open.h"

/// Students who share the level of others. The screen knows where the player came from, and how many of a thing they came
/// for.
struct LevelLinkArgs {
  static constexpr auto Page = "GameUi/LevelLink";
  opt<JumpTypes> JumpFrom{};
  i32 ReturnQuantity{};
  FIELDS(JumpFrom, ReturnQuantity)
};
