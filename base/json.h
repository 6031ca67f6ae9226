#pragma once

#include <expected>
#include <string>
#include <string_view>

#include "base/value.h"

/// Whether names of members must stand in quotes, as JSON has it, or may stand without.
enum class JsonNames { Quoted, Plain };

/// Reads one JSON text. The error says what is wrong and where.
std::expected<Value, std::string> ReadJson(std::string_view text, JsonNames names = JsonNames::Quoted);

/// The shortest form, or with `indent` spaces for each level a form for people. Numbers that JSON lacks become null.
std::string WriteJson(const Value& value, int indent = 0);
