#pragma once

#include <expected>
#include <string>

#include "base/value.h"

/// The sample data of a template: "Rewards.sample.json" beside "Rewards.qml" holds what its controller would publish.
/// An empty object when there is no such file; an error when it is no JSON.
std::expected<Value, std::string> SampleDataOf(const std::string& templateFile);
