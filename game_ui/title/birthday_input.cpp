/*
 * Asks for a birthday as a day and a month, and closes only with a pair that the calendar has.
 * Whatever is typed goes through ReadDateNumber, which turns it into a plain number within the
 * limit, and Check then switches the submit button. Submit checks once more and asks for a second
 * press when a number was corrected.
 */
#include "game_ui/title/birthday_input.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <limits>

#include <fmt/format.h>

#include "engine/templates.h"
#include "game_ui/kit/notices.h"
#include "platform/platform.h"
#include "ui_framework/views.h"

namespace {

// The whole text must be one number: "12" and "-5" pass, while "", "1-2" and anything too large
// for an int give none.
opt<int> Number(std::string_view text) {
  int number = 0;
  auto [end, wrong] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (text.empty() || wrong != std::errc() || end != text.data() + text.size()) return {};
  return number;
}

struct BirthdayInputWindowArgs {
  static constexpr auto Window = "GameUi/BirthdayInputWindow";
  using Result = BirthdayResult;
};

struct BirthdayInputWindowController : Controller<BirthdayResult> {
  Property<std::string> Day, Month;
  Property<bool> EnableSubmit;
  FIELDS(Day, Month, EnableSubmit)

  void Show() {
    isDayCorrected = isMonthCorrected = false;
    auto known = platform.Birthday();
    Day = known ? std::to_string(static_cast<unsigned>(known->day())) : "";
    Month = known ? std::to_string(static_cast<unsigned>(known->month())) : "";
    Check();
  }
  // What the field shows may differ from what was typed, so it is told even when nothing changed here.
  void InputDay(std::string typed) { isDayCorrected = Input(Day, typed, 31); }
  void InputMonth(std::string typed) { isMonthCorrected = Input(Month, typed, 12); }
  void Submit() {
    auto day = Number(Day.Value()), month = Number(Month.Value());
    if (!day || !month) return toast.ThrowWarning("誕生日を入力してください");
    if (!IsBirthday(*day, *month)) return toast.ThrowWarning("誕生日の入力が不正です");
    // Typing 45 as the day leaves 31 in the field. The first press only tells the player so and
    // clears the marks; the second one closes the window with 31.
    if (isDayCorrected || isMonthCorrected) {  // it can't be changed later
      isDayCorrected = isMonthCorrected = false;
      return toast.ThrowWarning(
          fmt::format("{}月{}日に直しました。よろしければ、もう一度決定してください", *month, *day));
    }
    Close({*day, *month});
  }
  ACTIONS(Submit)
  CHANGES(InputDay, InputMonth)

 private:
  /// Whether another number stands there now than was typed.
  bool Input(Property<std::string>& part, std::string_view typed, int most) {
    part.SetAndNotify(ReadDateNumber(typed, most));
    Check();
    // Reads the same text again without a limit: "45" gives "45" against the "31" shown, so it was
    // corrected, while "07" gives "7" both times and was not.
    return part.Value() != ReadDateNumber(typed, std::numeric_limits<int>::max());
  }
  // An empty field counts as 0, which IsBirthday refuses, so the button stays off until both are
  // filled.
  void Check() { EnableSubmit = IsBirthday(Number(Day.Value()).value_or(0), Number(Month.Value()).value_or(0)); }

  IToastComponent& toast = Given();
  IPlatform& platform = Given();
  bool isDayCorrected = false, isMonthCorrected = false;  // and the player may not have looked since
};

}  // namespace

std::string ReadDateNumber(std::string_view typed, int most) {
  std::string digits;
  for (std::size_t i = 0; i < typed.size(); ++i) {
    // A minus is kept so that "-5" ends up as 0 instead of 5.
    if ((typed[i] >= '0' && typed[i] <= '9') || typed[i] == '-') digits += typed[i];
    // Full-width digits are three bytes, the last of which counts them.
    constexpr std::string_view FullWidth = "\xEF\xBC";
    if (!typed.substr(i).starts_with(FullWidth) || i + 2 >= typed.size()) continue;
    // In UTF-8 the full-width 0 ends in 0x90 and the 9 in 0x99, so a last byte of 0x93 gives 3.
    // The full-width hyphen ends in 0x8D.
    auto place = static_cast<unsigned char>(typed[i + 2]) - 0x90;
    if (place >= 0 && place <= 9) digits += static_cast<char>('0' + place);
    if (place == 0x8D - 0x90) digits += '-';
    // Skips the other two bytes of the character; the loop itself steps over the first.
    i += 2;
  }
  auto number = Number(digits);
  return number ? std::to_string(std::clamp(*number, 0, most)) : "";
}

bool IsBirthday(int day, int month) {
  // Must come before the casts below, which would turn a negative number into a large unsigned
  // one.
  if (day < 1 || month < 1) return false;
  constexpr std::chrono::year LeapYear{2024};  // nobody is refused for being born on the 29th of February
  return std::chrono::year_month_day(LeapYear, std::chrono::month(static_cast<unsigned>(month)),
                                     std::chrono::day(static_cast<unsigned>(day)))
      .ok();
}

void RegisterBirthday(Scope& root) {
  AddWindow<BirthdayInputWindowController, BirthdayInputWindowArgs>(root, "game_ui/title/BirthdayInputWindow.qml");
}

Task<BirthdayResult> OpenBirthdayInputWindow(IGameNavigator& navigator) {
  return Open(navigator, BirthdayInputWindowArgs{});
}
