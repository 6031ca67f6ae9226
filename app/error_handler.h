#pragma once

#include <deque>
#include <functional>
#include <string>

#include "api/connection/error_handler.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/task.h"

/// What the error handler shows and where it leads; the screens provide it.
class IErrorScreens {
 public:
  virtual ~IErrorScreens() = default;
  /// A dialog with one button, over open windows or in their place. It ends when the player has closed it.
  virtual Task<> ShowError(std::string body, std::string button, bool returnsToTitle) = 0;
  virtual Task<> MoveToTitle() = 0;
};

class ErrorHandler : public Kept, public IErrorHandler, public IDisposable {
 public:
  using Exposes = Interfaces<IErrorHandler>;

  explicit ErrorHandler(IErrorScreens& screens);
  void ThrowError(std::string body) override;
  void ThrowError(std::string body, ActionTypes onClose) override;
  void ThrowError(std::string body, std::function<Task<>()> onClose) override;
  void Dispose() override { polling.StopAll(); }

  /// Errors of a start-up that has not succeeded yet wait, and success makes them void.
  void BeginShowing();

 private:
  struct Handler {
    std::string Body;
    bool ReturnsToTitle = false;
    std::function<Task<>()> OnCloseAction;
  };
  void Add(Handler error);
  bool IsTold(const Handler& error) const;
  Task<> Poll();
  Task<> ProcessError(Handler error);

  IErrorScreens& screens;
  std::deque<Handler> errorQueue;
  std::string shown;
  bool mayShow = false;
  TaskOwner polling;
};
