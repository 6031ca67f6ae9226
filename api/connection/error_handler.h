#pragma once

#include <functional>
#include <string>

#include "base/task.h"

/// Shows blocking errors to the player, one at a time.
class IErrorHandler {
 public:
  enum class ActionTypes { ReturnToTitle = 0 };

  virtual ~IErrorHandler() = default;
  /// Each returns at once; the dialog comes when its turn has come. An empty text shows nothing.
  virtual void ThrowError(std::string body) = 0;
  virtual void ThrowError(std::string body, ActionTypes onClose) = 0;
  virtual void ThrowError(std::string body, std::function<Task<>()> onClose) = 0;
};
