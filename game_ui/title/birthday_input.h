#pragma once

#include "ui_framework/navigator.h"

struct BirthdayResult {
  int Day = 0, Month = 0;
};

/// Ends only with a day that the calendar has.
Task<BirthdayResult> OpenBirthdayInputWindow(IGameNavigator& navigator);

/// One or two digits out of what was typed, up to a limit. Empty when there is no number in it, and "0" as long as the
/// player may be about to type "09".
std::string ReadDateNumber(std::string_view typed, int most);
bool IsBirthday(int day, int month);

void RegisterBirthday(Scope& root);
