#include "ui_framework/controller.h"

Task<ArgsPtr> ClosingWaits::Add(StopToken stop) {
  struct Wait : OneShot<ArgsPtr> {
    ~Wait() { Cancel(); }
  } wait;
  waits.push_back(wait);
  std::stop_callback cancelling(stop, [&wait] { wait.Cancel(); });
  co_return co_await wait;
}

bool ClosingWaits::EndNewest(ArgsPtr result) {
  std::erase_if(waits, [](auto& wait) { return wait.IsCompleted(); });
  if (waits.empty()) return false;
  auto newest = std::move(waits.back());
  waits.pop_back();
  newest.Complete(std::move(result));
  return true;
}

Task<ArgsPtr> ControllerBase::AwaitClosure(StopToken stop, TypeId result) {
  return (result && result == ResultType() ? results : closures).Add(std::move(stop));
}

bool ControllerBase::CloseWith(ArgsPtr result) {
  if (results.EndNewest(std::move(result))) return true;
  Close();  // whoever opened it wants another result
  return false;
}

void ControllerBase::GiveUp() {
  if (!results.EndNewest()) Close();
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
