#pragma once

#include <string>
#include <vector>

namespace art {

/// Writes a picture of how figures move in the game, ten moments a second: each clip of each figure. "Clip@1.2" is one
/// moment from nearby. Keys are separated by commas; the figures lie in a folder that has been drawn. False when
/// something is missing.
bool WriteStrip(const std::string& folder, const std::string& keys, const std::vector<std::string>& clips,
                const std::string& file);

}  // namespace art
