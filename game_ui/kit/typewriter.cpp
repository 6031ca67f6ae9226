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
  if (own != Speeds::None && pace > 0) pace = SecondsForOne(own);
  if (pace == 0) return Complete(true);
  writing.Run([&] { return Type(pace); }).Forget();
}

/// At most one letter in a frame. The last one comes with the end.
Task<> Typewriter::Type(double secondsForOne) {
  auto length = static_cast<int>(ShownLength(View->Text));
  for (double sinceLast = 0; View->Visible < length - 1;) {
    co_await NextFrame();
    double passed = Loop::Main().Delta();
    secondsLeft = std::max(0.0, secondsLeft - passed);
    sinceLast += passed;
    if (sinceLast < secondsForOne) continue;
    sinceLast = 0;
    View.Update([](TypedLine& line) { ++line.Visible; });
  }
  co_await NextFrame();
  Complete(true);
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
