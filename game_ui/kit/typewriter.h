#pragma once

#include <string>

#include "app/local_settings.h"
#include "base/fields.h"
#include "base/signal.h"

/// What there is of a line: `TypedText { line: vm.Line }`.
struct TypedLine {
  std::string Text;
  int Visible = -1;  // so many characters; all when negative
  bool AtEnd = false;
  FIELDS(Text, Visible, AtEnd)
};

/// How dark it is behind the words of a story, as the player likes it.
double OpacityOf(ScenarioTextBackGroundAlphaTypes background);

/// Writes a line letter by letter, as a part of a controller:
///
///   Typewriter Line;                                  // FIELDS(Line): vm.Line, act("Line.Finish")
///   Line.SetSpeed(settings.ScenarioTextSpeed);
///   Line.Write("春の風が、入部届を一枚さらっていった。");
///   Line.Ended.Subscribe(disposables, [this](const Typewriter::End& end) { … });
class Typewriter {
 public:
  struct End {
    bool ByItself = true;  // nobody was in a hurry
    double SecondsLeft{};  // of the time that the line takes to be read
  };
  using Speeds = ScenarioTextSpeedTypes;

  /// How the player likes it, from the next line on. Without any speed a line waits to be finished.
  void SetSpeed(Speeds next) { speed = next; }
  /// In place of the line before, which says no more about its end. A line may have a speed of its own, as long as the
  /// player doesn't like to see all at once.
  void Write(std::string text, double secondsToRead = 0, Speeds own = Speeds::None);
  /// Shows all of it.
  void Finish();
  /// Takes the line away, wherever it is.
  void Clear();
  bool IsWriting() const { return View->Visible >= 0; }

  Signal<End> Ended;
  Property<TypedLine> View;
  ACTIONS(Finish)

 private:
  Task<> Type(double secondsForOne);
  void Complete(bool byItself);

  Speeds speed = Speeds::Normal;
  double secondsLeft = 0;
  Latest writing;
};
