#include "ui_framework/controller.h"

void ControllerBase::Close() {
  if (closures.empty()) return;
  auto newest = std::move(closures.back());
  closures.pop_back();
  newest.Complete();
}

Task<> ControllerBase::AwaitClosure(StopToken stop) {
  closures.emplace_back();
  auto wait = [](OneShot<> closure) -> Task<> { co_await closure; };
  return EndWaitOn(std::move(stop), wait(closures.back()));
}

void ControllerBase::BeginShowing() {
  showing.request_stop();
  showing = StopSource();
}

void ControllerBase::Dispose() {
  showing.request_stop();
  tasks.StopAll();
  disposables.Dispose();
}
