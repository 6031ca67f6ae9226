/*
 * Lets any screen open the result of an outing from plain numbers, without knowing the controller
 * behind it.
 */
#pragma once

#include "api/records/record.h"
#include "ui_framework/open.h"

/// How an afternoon together went.
struct LoveEventResultWindowArgs {
  static constexpr auto Window = "GameUi/LoveEventResultWindow";
  i64 CharacterId{};
  // The window shows a rise if `AfterLevel` exceeds `BeforeLevel`, and the limit from `MaxLevel`
  // on.
  i32 BeforeLevel{}, AfterLevel{}, MaxLevel{};
  i32 AddedPoint{};
  bool IsSelectSuccess = false;
  FIELDS(CharacterId, BeforeLevel, AfterLevel, MaxLevel, AddedPoint, IsSelectSuccess)
};
inline Task<> OpenLoveEventResultWindow(IGameNavigator& navigator, LoveEventResultWindowArgs args) {
  return Open(navigator, args);
}
