#pragma once

#include <string>
#include <vector>

namespace art {

/// Sound as it is written: two channels, interleaved, from -1 to 1.
struct Clip {
  static constexpr int Rate = 44100;
  std::vector<float> samples;
};

/// As Ogg Vorbis. False when the file could not be written.
bool WriteOgg(const std::string& file, const Clip& clip);

}  // namespace art
