#pragma once

#include "app/error_handler.h"
#include "ui_framework/navigator.h"

/// Errors are told in the standard dialog, above everything else.
class ErrorScreens : public Kept, public IErrorScreens {
 public:
  using Exposes = Interfaces<IErrorScreens>;
  Task<> ShowError(std::string body, std::string button, bool returnsToTitle) override;
  /// The player signs in anew there.
  Task<> MoveToTitle() override;

 private:
  IGameNavigator& navigator = Given();
};
