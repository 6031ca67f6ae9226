/*
 * Runs a window that introduces a list of students in turn. Show starts Play without waiting for
 * it; Play calls back at fixed points, and Introduce lets the shared Student part show the
 * entrance, if there is one, and then the card.
 */
#include "game_ui/gacha_draw/gacha_draw.h"

#include "base/at_end.h"
#include "game_ui/gacha_draw/introduction.h"
#include "ui_framework/views.h"

namespace {

/// One student after the other. The window closes by itself.
class GachaBioPerformanceController : public Controller<> {
 public:
  bool Show(GachaBioPerformanceWindowArgs& args) {
    HasShade = false;
    BioOnScreen = args.BioOnScreen;
    playing.Run([&] { return Play(args); }).Forget();
    return true;
  }

  Introduction Student;
  Property<bool> HasShade, BioOnScreen;
  FIELDS(Student, HasShade, BioOnScreen)

 private:
  using Callback = GachaBioPerformanceWindowArgs::Callback;
  // Taken by value, so that the function outlives the task it has started.
  static Task<> Call(Callback callback) {
    if (callback) co_await callback();
  }

  Task<> Play(GachaBioPerformanceWindowArgs args) {
    // Declared before the first wait, so the window also closes when a callback or an introduction
    // throws.
    AtEnd close([this] { Close(); });
    co_await Call(args.CallbackAtFirst);
    for (auto& student : args.BioResults) co_await Introduce(args, student);
    co_await Call(args.CallbackAtLast);
  }
  Task<> Introduce(const GachaBioPerformanceWindowArgs& args, const GachaBioResult& student) {
    if (student.BioIntro) {
      co_await Call(args.CallbackAtIntroStart);
      HasShade = false;
      co_await Student.Enter(*student.BioIntro);
      co_await Call(args.CallbackAtIntroEnd);
    }
    HasShade = true;
    if (args.CallbackAtStart) co_await args.CallbackAtStart(student.Bio);
    co_await Student.ShowCard(student.Bio);
    co_await Call(args.CallbackAtEnd);
  }

  // Declared last and so destroyed first, while Student and the properties that Play uses still
  // exist.
  Latest playing;
};

}  // namespace

void RegisterGachaDraw(Scope& root) {
  AddWindow<GachaBioPerformanceController, GachaBioPerformanceWindowArgs>(
      root, "game_ui/gacha_draw/GachaBioPerformanceWindow.qml");
}
