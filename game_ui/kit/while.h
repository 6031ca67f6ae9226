#pragma once

#include "base/signal.h"

/// Keeps a flag raised for as long as it lives: `While loading(IsLoading);`
class While {
 public:
  explicit While(Property<bool>& flag) : flag(flag) { flag = true; }
  While(const While&) = delete;
  ~While() { flag = false; }

 private:
  Property<bool>& flag;
};
