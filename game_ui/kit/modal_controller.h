#pragma once

#include "app/emergency_modal.h"
#include "ui_framework/navigator.h"

/// Which button of a window's frame was pressed. Closing by the corner, the background or the way back is a cancel.
enum class ModalFrameButtonTypes { Cancel, Ok, CustomFirst, CustomSecond };

/// A window with the standard frame: its template says `ModalWindow { frame: vm.Frame; onPressed: act("Press", button)
/// }`.
template <class TResult>
class ModalController : public Controller<TResult> {
 public:
  Property<ModalFrameArgs> Frame;
  virtual void Press(ModalFrameButtonTypes button) = 0;
  FIELDS(Frame)
  ACTIONS(Press)
};
