#pragma once

#include <expected>
#include <map>
#include <string>

#include "base/value.h"

/// What the controller of a template could publish, by state. "Rewards.sample.json" beside "Rewards.qml" holds the
/// usual state, whose name is empty; "Rewards.locked.sample.json" only what differs when something is locked. Without
/// such a file there are no states. Icons have names there: "icon:student", from "game_ui/icons/named_icons.json". An
/// error names the file that is no JSON.
using Samples = std::map<std::string, Value>;
std::expected<Samples, std::string> SamplesOf(const std::string& templateFile);

/// With the most and the longest that the game's data allow: "Rewards.full.sample.json" gives each state such a form, as
/// "full" or "locked.full", to which "Rewards.locked.full.sample.json" can add.
bool IsFullState(std::string_view state);

/// An object with the members of both, and of the objects in both, where `changes` come first. A list is changed by the
/// number of its rows, which are those that it has, in turn, or by {"times": 30, "each": {…}}, with changes for each
/// row.
Value Changed(const Value& object, const Value& changes);
