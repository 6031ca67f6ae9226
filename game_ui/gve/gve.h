#pragma once

#include "ui_framework/open.h"

/// A feature that is still to come. It says so.
struct GveArgs {
  static constexpr auto Page = "GameUi/Gve";
};
