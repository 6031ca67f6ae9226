#pragma once

#include "base/signal.h"

/// Says so for as long as it lives.
class While {
 public:
  explicit While(Property<bool>& flag) : flag(flag) { flag = true; }
  While(const While&) = delete;
  ~While() { flag = false; }

 private:
  Property<bool>& flag;
};
