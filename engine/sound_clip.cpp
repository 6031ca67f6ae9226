#include <algorithm>
#include <cstring>

#include <sndfile.h>

#include "base/log.h"
#include "base/loop.h"
#include "engine/sound.h"

namespace {

constexpr double LongestSeconds = 10 * 60;
/// Speech that is packed well grows nearly as much. What grows more was made to.
constexpr std::size_t MostGrowth = 256, AlwaysFits = 32 << 20;
constexpr int FramesAtOnce = 4096;

/// What the decoder reads from.
struct Bytes {
  const std::string& all;
  sf_count_t at = 0;

  static Bytes& Of(void* user) { return *static_cast<Bytes*>(user); }
  sf_count_t Size() const { return static_cast<sf_count_t>(all.size()); }
  sf_count_t Seek(sf_count_t offset, int whence) {
    auto from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? at : Size();
    return at = std::clamp<sf_count_t>(from + offset, 0, Size());
  }
  sf_count_t Read(void* to, sf_count_t count) {
    count = std::min(count, Size() - at);
    std::memcpy(to, all.data() + at, static_cast<std::size_t>(count));
    at += count;
    return count;
  }
};

SF_VIRTUAL_IO reading{
    .get_filelen = [](void* user) { return Bytes::Of(user).Size(); },
    .seek = [](sf_count_t offset, int whence, void* user) { return Bytes::Of(user).Seek(offset, whence); },
    .read = [](void* to, sf_count_t count, void* user) { return Bytes::Of(user).Read(to, count); },
    .write = [](const void*, sf_count_t, void*) { return sf_count_t{0}; },
    .tell = [](void* user) { return Bytes::Of(user).at; },
};

SoundClipPtr Decode(const std::string& name, const std::string& bytes) {
  Bytes source{bytes};
  SF_INFO info{};
  std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file(sf_open_virtual(&reading, SFM_READ, &info, &source), &sf_close);
  if (!file || info.samplerate <= 0 || info.channels <= 0) return nullptr;

  auto clip = std::make_shared<SoundClip>(SoundClip{.Name = name, .Rate = info.samplerate});
  auto channels = static_cast<std::size_t>(info.channels), second = std::min<std::size_t>(channels, 2) - 1;
  std::vector<float> some(FramesAtOnce * channels);
  auto most = std::max(bytes.size() * MostGrowth, AlwaysFits) / sizeof(float);
  auto told = static_cast<std::size_t>(std::max<sf_count_t>(info.frames, 0));  // by the file, which may lie
  clip->Samples.reserve(std::min(told, most / 2) * 2);
  while (auto count = sf_readf_float(file.get(), some.data(), FramesAtOnce)) {
    if (count < 0 || clip->Seconds() > LongestSeconds || clip->Samples.size() > most) return nullptr;
    for (std::size_t i = 0; i < static_cast<std::size_t>(count) * channels; i += channels) {
      clip->Samples.push_back(some[i]);
      clip->Samples.push_back(some[i + second]);
    }
  }
  return clip->Samples.empty() ? nullptr : clip;
}

}  // namespace

Task<SoundClipPtr> DecodeSound(std::string name, std::string bytes) {
  auto clip = co_await InBackground([name, bytes = std::move(bytes)] { return Decode(name, bytes); });
  if (!clip) Log::Warning("the sound " + name + " cannot be read");
  co_return clip;
}
