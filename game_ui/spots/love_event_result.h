#pragma once

#include "api/records/record.h"
#include "ui_framework/window_of.h"

/// How a date went.
struct LoveEventResultWindowArgs {
  i64 CharacterId{};
  i32 BeforeLevel{}, AfterLevel{}, MaxLevel{};
  i32 AddedPoint{};
  bool IsSelectSuccess = false;
};
inline Task<> OpenLoveEventResultWindow(IGameNavigator& navigator, LoveEventResultWindowArgs args) {
  return OpenWindowOf(navigator, "GameUi/LoveEventResultWindow", args);
}
