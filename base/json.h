#pragma once

#include <expected>
#include <string>
#include <string_view>

#include "base/value.h"

/// Reads one JSON text. The error says what is wrong and where.
std::expected<Value, std::string> ReadJson(std::string_view text);

/// The shortest form, or with `indent` spaces for each level a form for people. Numbers that JSON lacks become null.
std::string WriteJson(const Value& value, int indent = 0);
