#pragma once

#include <string>
#include <string_view>

#include "base/convert.h"
#include "base/json.h"
#include "base/log.h"

/// What the server says of a field or a model as a text of its own. What the text leaves out keeps its default, and so
/// does everything when the text is damaged.
template <class T>
T ReadConfiguration(std::string_view json) {
  T configuration;
  if (json.empty()) return configuration;
  auto value = ReadJson(json);
  if (value) {
    FromValue(*value, configuration);
  } else {
    Log::Error("Failed to deserialize ConfigurationJson: " + value.error());
    Log::Error(json);
  }
  return configuration;
}
