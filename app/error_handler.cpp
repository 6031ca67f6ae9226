#include "app/error_handler.h"

#include <algorithm>

#include "base/log.h"
#include "base/loop.h"

ErrorHandler::ErrorHandler(IErrorScreens& screens) : screens(screens) { polling.Start(Poll()); }

void ErrorHandler::ThrowError(std::string body) { Add({std::move(body)}); }
void ErrorHandler::ThrowError(std::string body, ActionTypes) { Add({std::move(body), true}); }
void ErrorHandler::ThrowError(std::string body, std::function<Task<>()> onClose) {
  Add({std::move(body), false, std::move(onClose)});
}

void ErrorHandler::Add(Handler error) {
  if (!error.Body.empty() && !IsTold(error)) errorQueue.push_back(std::move(error));
}

/// A page that asks for many things at once may fail as many times, but the player reads of it once.
bool ErrorHandler::IsTold(const Handler& error) const {
  bool leadsNowhere = !error.ReturnsToTitle && !error.OnCloseAction;
  return leadsNowhere && (error.Body == shown || std::ranges::count(errorQueue, error.Body, &Handler::Body));
}

void ErrorHandler::BeginShowing() {
  errorQueue.clear();
  mayShow = true;
}

Task<> ErrorHandler::Poll() {
  while (true) {
    if (mayShow && !errorQueue.empty()) {
      auto error = std::move(errorQueue.front());
      errorQueue.pop_front();
      shown = error.Body;
      try {
        co_await ProcessError(std::move(error));
      } catch (...) {
        Log::Exception(std::current_exception(), "an error could not be shown");
      }
      shown.clear();
    }
    co_await Delay(1, TimeKind::Unscaled);
  }
}

Task<> ErrorHandler::ProcessError(Handler error) {
  try {
    co_await screens.ShowError(error.Body, error.ReturnsToTitle ? "<size=36>タイトルに戻る</size>" : "閉じる",
                               error.ReturnsToTitle);
  } catch (const Cancelled&) {
    // A screen move took the dialog away; what was to follow it still does.
  }
  if (error.ReturnsToTitle) {
    co_await screens.MoveToTitle();
    errorQueue.clear();
  }
  if (error.OnCloseAction) co_await error.OnCloseAction();
}
