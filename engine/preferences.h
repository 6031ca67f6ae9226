#pragma once

#include <string>
#include <string_view>

/// What the device keeps between runs: one text for each key.
namespace Preferences {

/// Empty when there is none.
std::string Get(std::string_view key);
void Set(std::string_view key, std::string_view text);
void Remove(std::string_view key);
/// Writes what has changed, whole or not at all. It also happens by itself at the end of a frame with changes.
void Flush();

/// The file that holds them; an empty path keeps them in memory alone, for tests.
void Open(std::string_view path);

}  // namespace Preferences
