#pragma once

#include <memory>

struct SortFilterBarView;

/// What the player has chosen above a list. The arguments of its page keep it: whoever comes back finds the same rows.
using ListTools = std::shared_ptr<SortFilterBarView>;
