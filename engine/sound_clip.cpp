/*
 * Opens packed sound files with libsndfile and decodes them part by part. `OpenSound` checks a
 * file in the background and makes a clip that keeps the packed bytes; each `Open` of that clip
 * gives a decoder with a file handle and a position of its own, so sources that play the same clip
 * do not disturb one another. `HeardSound` calls its decoder for a part when a sample in it is
 * first asked for.
 */
#include <algorithm>
#include <cstring>

#include <sndfile.h>

#include "base/log.h"
#include "base/loop.h"
#include "engine/sound.h"

namespace {

constexpr std::int64_t LongestSeconds = 10 * 60;
/// Speech that is packed well grows nearly as much. A file that grows more was made to fill the memory.
constexpr std::size_t MostGrowth = 256, AlwaysFits = 32 << 20;
constexpr std::int64_t FramesAtOnce = 4096;

/// What the decoder reads from.
struct Bytes {
  const std::string& all;
  sf_count_t at = 0;

  static Bytes& Of(void* user) { return *static_cast<Bytes*>(user); }
  sf_count_t Size() const { return static_cast<sf_count_t>(all.size()); }
  sf_count_t Seek(sf_count_t offset, int whence) {
    auto from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? at : Size();
    // Kept within the bytes, so that `Read` cannot get a negative rest or start past the end.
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

using Packed = std::shared_ptr<const std::string>;

/// An open sound file.
class SoundFile {
 public:
  explicit SoundFile(Packed packed) : bytes(std::move(packed)) {}
  SoundFile(const SoundFile&) = delete;

  bool Holds() const {
    if (!file || info.samplerate <= 0 || info.channels <= 0 || info.frames <= 0) return false;
    // In frames of two floats. Up to 128 KiB of packed bytes the 32 MiB decide, which is 4,194,304
    // frames; above that, 256 times the size does.
    auto most = std::max(bytes->size() * MostGrowth, AlwaysFits) / (2 * sizeof(float));
    return static_cast<std::size_t>(info.frames) <= most && info.frames / info.samplerate <= LongestSeconds;
  }
  const SF_INFO& Info() const { return info; }

  void Read(std::int64_t first, std::span<float> samples) {
    // Parts read in order need no seek. After a failed one `at` is -1, the samples stay as they
    // were, and the next call seeks again.
    if (first != at) at = sf_seek(file.get(), first, SEEK_SET);
    if (at < 0) return;
    // With one channel both sides get the same; of more than two, the first two are taken.
    auto channels = static_cast<std::size_t>(info.channels), second = std::min<std::size_t>(channels, 2) - 1;
    std::vector<float> all(samples.size() / 2 * channels);
    auto count = std::max<sf_count_t>(sf_readf_float(file.get(), all.data(), std::ssize(samples) / 2), 0);
    for (std::size_t i = 0; i < static_cast<std::size_t>(count); ++i) {
      samples[i * 2] = all[i * channels];
      samples[i * 2 + 1] = all[i * channels + second];
    }
    at += count;
  }

 private:
  // The order of these members matters: opening the file uses `source` and `info`, and it is
  // closed before they go.
  Packed bytes;
  Bytes source{*bytes};
  SF_INFO info{};
  std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file{sf_open_virtual(&reading, SFM_READ, &info, &source), &sf_close};
  sf_count_t at = 0;
};

}  // namespace

SoundClip::SoundClip(std::string name, int rate, std::int64_t frames, std::function<Decoder()> open)
    : Name(std::move(name)), Rate(rate), frames(frames), open(std::move(open)) {}

HeardSound::HeardSound(const SoundClip& clip)
    : frames(clip.Frames()),
      decode(clip.Open()),
      parts(static_cast<std::size_t>((frames + FramesAtOnce - 1) / FramesAtOnce)) {}

float HeardSound::Sample(std::int64_t frame, int channel) {
  auto& part = parts[static_cast<std::size_t>(frame / FramesAtOnce)];
  // Frame 5000 lies in part 1, which starts at 4096, at offset 904. The caller must keep `frame`
  // within the clip. What the decoder does not fill stays zero, which is silence.
  if (part.empty()) {
    auto first = frame - frame % FramesAtOnce;
    part.resize(static_cast<std::size_t>(std::min(FramesAtOnce, frames - first) * 2));
    decode(first, part);
  }
  return part[static_cast<std::size_t>(frame % FramesAtOnce * 2 + channel)];
}

Task<SoundClipPtr> OpenSound(std::string name, std::string bytes) {
  auto packed = std::make_shared<const std::string>(std::move(bytes));
  auto info = co_await InBackground([packed]() -> std::optional<SF_INFO> {
    SoundFile file(packed);
    return file.Holds() ? std::optional(file.Info()) : std::nullopt;
  });
  if (!info) {
    Log::Warning("the sound " + name + " cannot be read");
    co_return nullptr;
  }
  co_return std::make_shared<SoundClip>(std::move(name), info->samplerate, info->frames, [packed] {
    // A `std::function` has to be copyable and `SoundFile` is not, hence the shared pointer.
    return [file = std::make_shared<SoundFile>(packed)](std::int64_t first, std::span<float> samples) {
      file->Read(first, samples);
    };
  });
}
