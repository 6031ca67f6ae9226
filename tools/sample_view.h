#pragma once

#include <expected>
#include <string>

#include "base/value.h"
#include "engine/element.h"

/// The sample data of a template: "Rewards.sample.json" beside "Rewards.qml", an object with what the controller would
/// publish. Nothing when there is none; an error for a file that is no JSON.
std::expected<Value, std::string> SampleDataOf(const std::string& templateFile);

/// Makes the view of a template file as the game would show it, with this data as `vm`.
Element MakeSampleView(const std::string& file, const Value& data, const Element& parent);
