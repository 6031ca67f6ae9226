#pragma once

#include "ui_framework/views.h"

/// What a screen is opened with when nobody calls it, by the names of its fields: its own sample, and the first row that
/// there is wherever it needs one. Nothing where there is nothing to choose.
Value SampleArgsOf(const Views::Row& view);

/// Opens a screen with typed arguments.
Task<> OpenScreen(IGameNavigator& navigator, const Views::Row& view, const Value& typed);
