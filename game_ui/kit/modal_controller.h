#pragma once

#include <type_traits>

#include "app/emergency_modal.h"
#include "ui_framework/navigator.h"

/// Which button of a window's frame was pressed. Closing by the corner, the background or the way back is a cancel.
enum class ModalFrameButtonTypes { Cancel, Ok, CustomFirst, CustomSecond };

/// A window with the standard frame: its template says `ModalWindow { frame: vm.Frame; onPressed: button =>
/// act("Press", button) }`. Every button closes it, unless it has a `Press` of its own, which may be a task.
template <class TResult = void>
class ModalController : public Controller<TResult> {
 public:
  Property<ModalFrameArgs> Frame;
  void Press(ModalFrameButtonTypes) {
    if constexpr (std::is_void_v<TResult>) {
      this->Close();
    } else {
      this->Close(TResult{});
    }
  }
  FIELDS(Frame)
  ACTIONS(Press)
};

/// A frame that only tells something: a title, and one button that closes it.
inline ModalFrameArgs ClosingFrame(std::string title, std::string close = "閉じる") {
  return {.LocalizationTableTitleKey = std::move(title),
          .CancelButton = ModalFrameArgs::CustomButton{std::move(close)}};
}
/// A frame that asks for a yes or a no.
inline ModalFrameArgs QuestionFrame(std::string title = "確認", std::string ok = "OK",
                                    std::string cancel = "キャンセル") {
  return {.LocalizationTableTitleKey = std::move(title),
          .OkButton = ModalFrameArgs::CustomButton{std::move(ok)},
          .CancelButton = ModalFrameArgs::CustomButton{std::move(cancel)}};
}
/// A frame that takes nothing but a yes, as while the game teaches a feature.
inline ModalFrameArgs AgreementFrame(std::string title = "確認", std::string ok = "OK") {
  return {.LocalizationTableTitleKey = std::move(title),
          .OkButton = ModalFrameArgs::CustomButton{std::move(ok)},
          .DisableCancelClose = true};
}
