#pragma once

#include <optional>
#include <string>

#include "base/fields.h"
#include "base/task.h"

/// The title and the buttons of a window. What is called a key here holds the text itself.
struct ModalFrameArgs {
  /// An empty text gives the button's usual one.
  struct CustomButton {
    std::string LocalizationTableKey;
    FIELDS(LocalizationTableKey)
  };
  std::string LocalizationTableTitleKey;
  std::optional<CustomButton> OkButton, CancelButton, CustomFirstButton, CustomSecondButton;  // hidden when absent
  bool DisableCancelClose = false;  // the player must choose a button
  FIELDS(LocalizationTableTitleKey, OkButton, CancelButton, CustomFirstButton, CustomSecondButton, DisableCancelClose)
};

/// A question that needs no screen, for when the server cannot be reached.
class IEmergencyModal {
 public:
  virtual ~IEmergencyModal() = default;
  /// True when the player agreed. A newer question answers the one before it with no.
  virtual Task<bool> Open(ModalFrameArgs args, std::string body) = 0;
};
