#include "standin/art/sound.h"

#include <algorithm>

#include <sndfile.h>

namespace art {

bool WriteOgg(const std::string& file, const Clip& clip) {
  SF_INFO info{.samplerate = Clip::Rate, .channels = 2, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
  auto* out = sf_open(file.c_str(), SFM_WRITE, &info);
  if (!out) return false;
  double quality = 0.4;
  sf_command(out, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
  // The encoder keeps a large block on the stack for each call.
  constexpr sf_count_t Block = 4096;
  const auto frames = static_cast<sf_count_t>(clip.samples.size() / 2);
  bool whole = true;
  for (sf_count_t at = 0; at < frames && whole; at += Block) {
    const auto count = std::min(Block, frames - at);
    whole = sf_writef_float(out, clip.samples.data() + at * 2, count) == count;
  }
  return sf_close(out) == 0 && whole;
}

}  // namespace art
