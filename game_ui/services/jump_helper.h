#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/task.h"

class IToastComponent;

/// Leads to the feature that the game's data name.
class IJumpHelper {
 public:
  virtual ~IJumpHelper() = default;
  /// False when the player stays where they are: in `jumpFrom`. Some destinations show how many of a thing are to be
  /// brought back.
  virtual Task<bool> MoveTo(opt<JumpTypes> type, opt<i64> value = {}, opt<JumpTypes> jumpFrom = {},
                            i32 returnQuantity = 0) = 0;
};

class JumpHelper : public Kept, public IJumpHelper {
 public:
  using Exposes = Interfaces<IJumpHelper>;
  explicit JumpHelper(IToastComponent& toast) : toast(toast) {}
  Task<bool> MoveTo(opt<JumpTypes> type, opt<i64> value, opt<JumpTypes> jumpFrom, i32 returnQuantity) override;

 private:
  IToastComponent& toast;
};
