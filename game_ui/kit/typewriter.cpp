/*
 * Reveals a line by the time that has passed, not by a count of frames. Write replaces the view
 * and hands a coroutine to `writing`, which raises Visible until Complete sets it to -1, marks the
 * end and signals Ended. Finish stops the coroutine and takes the same way out early, while Clear
 * stops it without a signal.
 */
#include "game_ui/kit/typewriter.h"

#include <algorithm>
#include <limits>

#include "base/loop.h"
#include "base/tags.h"

namespace {

double SecondsForOne(Typewriter::Speeds speed) {
  switch (speed) {
    case Typewriter::Speeds::None: return std::numeric_limits<double>::infinity();
    case Typewriter::Speeds::Slow: return 0.08;
    case Typewriter::Speeds::Normal: return 0.02;
    default: return 0;
  }
}

}  // namespace

double OpacityOf(ScenarioTextBackGroundAlphaTypes background) {
  switch (background) {
    case ScenarioTextBackGroundAlphaTypes::Pale: return 0;
    case ScenarioTextBackGroundAlphaTypes::Deep: return 0.7;
    default: return 0.5;
  }
}

void Typewriter::Write(std::string text, double secondsToRead, Speeds own) {
  writing.Stop();
  secondsLeft = secondsToRead;
  View = TypedLine{.Text = std::move(text), .Visible = 0};
  double pace = SecondsForOne(speed);
  // An infinite pace is above zero too, so a line's own speed gets it going even if the player
  // chose None. A pace of 0 stays.
  if (own != Speeds::None && pace > 0) pace = SecondsForOne(own);
  if (pace == 0) return Complete(true);
  writing.Run([&] { return Type(pace); }).Forget();
}

/// As fast on every device: a long frame brings several letters. The last one comes with the end.
Task<> Typewriter::Type(double secondsForOne) {
  auto length = static_cast<int>(ShownLength(View->Text));
  for (double passed = 0;;) {
    co_await NextFrame();
    passed += Loop::Main().Delta();
    secondsLeft = std::max(0.0, secondsLeft - Loop::Main().Delta());
    // At 0.02 a letter, 0.05 seconds give 2 letters. An infinite pace gives 0 for good, which ends
    // only an empty line.
    auto written = static_cast<int>(passed / secondsForOne);
    if (written >= length) co_return Complete(true);
    if (written > View->Visible) View.Update([written](TypedLine& line) { line.Visible = written; });
  }
}

void Typewriter::Finish() {
  if (!IsWriting()) return;
  writing.Stop();
  Complete(false);
}

void Typewriter::Clear() {
  writing.Stop();
  View = TypedLine();
}

void Typewriter::Complete(bool byItself) {
  View.Update([](TypedLine& line) {
    line.Visible = -1;
    line.AtEnd = true;
  });
  Ended({byItself, secondsLeft});
}
