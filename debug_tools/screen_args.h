#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/value.h"
#include "ui_framework/args.h"

/// The arguments of a screen that developers choose by typing: as JSON, by the names of their fields.
struct ScreenArgs {
  std::string Key;  // of the screen
  std::function<Value()> Defaults;
  /// What the text lacks keeps its default.
  std::function<ArgsPtr(const Value& typed)> Read;
};
/// None for screens that go by themselves.
const ScreenArgs* FindScreenArgs(std::string_view key);
