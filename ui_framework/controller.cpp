#include "ui_framework/controller.h"

void ControllerBase::BeginShowing() {
  showing.request_stop();
  showing = StopSource();
}

void ControllerBase::Dispose() {
  showing.request_stop();
  tasks.StopAll();
  disposables.Dispose();
}
