#include "engine/sound.h"

#include <QAudioDevice>
#include <QAudioSink>
#include <QIODevice>
#include <QMediaDevices>
#include <QThread>
#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <mutex>

#include <sndfile.h>

#include "base/log.h"
#include "base/loop.h"

namespace {

constexpr int OutputRate = 44'100;
constexpr float RampPerFrame = 1.0f / 220;  // five milliseconds from silence to full volume
constexpr std::int64_t LongestSound = 44'100LL * 60 * 30;

std::mutex guard;  // the device asks for sound on a thread of its own
std::array<float, 4> gains{1, 1, 1, 1};

/// Lets the decoder read from memory.
struct Bytes {
  const std::string& all;
  sf_count_t at = 0;
};
SF_VIRTUAL_IO MemoryFile() {
  return {[](void* user) { return static_cast<sf_count_t>(static_cast<Bytes*>(user)->all.size()); },
          [](sf_count_t offset, int whence, void* user) {
            auto& bytes = *static_cast<Bytes*>(user);
            auto size = static_cast<sf_count_t>(bytes.all.size());
            auto base = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? bytes.at : size;
            return bytes.at = std::clamp<sf_count_t>(base + offset, 0, size);
          },
          [](void* to, sf_count_t count, void* user) {
            auto& bytes = *static_cast<Bytes*>(user);
            count = std::min(count, static_cast<sf_count_t>(bytes.all.size()) - bytes.at);
            std::memcpy(to, bytes.all.data() + bytes.at, static_cast<std::size_t>(count));
            bytes.at += count;
            return count;
          },
          [](const void*, sf_count_t, void*) { return sf_count_t{0}; },
          [](void* user) { return static_cast<Bytes*>(user)->at; }};
}

SoundClipPtr Decode(const std::string& name, const std::string& bytes) {
  Bytes source{bytes};
  auto io = MemoryFile();
  SF_INFO info{};
  auto* file = sf_open_virtual(&io, SFM_READ, &info, &source);
  if (!file) return nullptr;
  bool isSound = info.channels >= 1 && info.channels <= 8 && info.samplerate > 0 && info.frames <= LongestSound;
  auto clip = std::make_shared<SoundClip>(SoundClip{name, info.samplerate, {}});
  std::vector<float> some(4096 * static_cast<std::size_t>(std::max(info.channels, 1)));
  while (isSound) {
    auto count = sf_readf_float(file, some.data(), 4096);
    if (count <= 0) break;
    for (sf_count_t i = 0; i < count; ++i) {
      auto* frame = &some[static_cast<std::size_t>(i * info.channels)];
      clip->Samples.push_back(frame[0]);
      clip->Samples.push_back(frame[info.channels > 1 ? 1 : 0]);
    }
  }
  sf_close(file);
  return clip->Samples.empty() ? nullptr : clip;
}

}  // namespace

Task<SoundClipPtr> DecodeSound(std::string name, std::string bytes) {
  auto clip = co_await InBackground([&] { return Decode(name, bytes); });
  if (!clip) Log::Warning("the sound " + name + " cannot be read");
  co_return clip;
}

struct SoundSource::Voice {
  SoundGroup group;
  SoundClipPtr clip;
  float volume = 1, heard = 0;
  bool loops = false, plays = false, paused = false;
  std::optional<std::int64_t> loopStart, loopEnd;
  double position = 0;
  std::array<float, Window> last{};
  std::size_t lastAt = 0;

  void MixInto(std::vector<float>& out);
  bool Forward();
};

namespace {

std::vector<std::weak_ptr<void>>& Voices() {
  static std::vector<std::weak_ptr<void>> voices;
  return voices;
}

}  // namespace

/// One frame on; false at the end of the clip.
bool SoundSource::Voice::Forward() {
  position += static_cast<double>(clip->Rate) / OutputRate;
  if (loopStart && loopEnd && *loopEnd > *loopStart && position >= static_cast<double>(*loopEnd)) {
    position -= static_cast<double>(*loopEnd - *loopStart);
  }
  auto frames = static_cast<double>(clip->Frames());
  if (position < frames) return true;
  position = loops ? position - frames : 0;
  return loops;
}

void SoundSource::Voice::MixInto(std::vector<float>& out) {
  bool sounds = plays && !paused && clip;
  float gain = gains[static_cast<std::size_t>(group)];
  for (std::size_t i = 0; i + 1 < out.size(); i += 2) {
    float wanted = sounds ? volume : 0;
    heard += std::clamp(wanted - heard, -RampPerFrame, RampPerFrame);
    float left = 0;
    if (clip && (sounds || heard > 0)) {
      auto frame = std::min(static_cast<std::size_t>(position), static_cast<std::size_t>(clip->Frames() - 1));
      auto next = std::min(frame + 1, static_cast<std::size_t>(clip->Frames() - 1));
      auto part = static_cast<float>(position - std::floor(position));
      auto at = [&](std::size_t channel) {
        return clip->Samples[frame * 2 + channel] * (1 - part) + clip->Samples[next * 2 + channel] * part;
      };
      left = at(0) * heard;
      out[i] += left * gain;
      out[i + 1] += at(1) * heard * gain;
      if (sounds && !Forward()) plays = sounds = false;
    }
    last[lastAt++ % Window] = left;
  }
}

SoundSource::SoundSource(SoundGroup group) : voice(std::make_shared<Voice>(group)) {
  std::lock_guard lock(guard);
  Voices().push_back(voice);
}
SoundSource::~SoundSource() {
  std::lock_guard lock(guard);
  voice->plays = false;
}

void SoundSource::SetClip(SoundClipPtr clip) {
  std::lock_guard lock(guard);
  voice->clip = std::move(clip);
  voice->position = 0;
  voice->plays = voice->plays && voice->clip;
}
SoundClipPtr SoundSource::Clip() const {
  std::lock_guard lock(guard);
  return voice->clip;
}
void SoundSource::SetVolume(double volume) {
  std::lock_guard lock(guard);
  voice->volume = static_cast<float>(volume);
}
double SoundSource::Volume() const {
  std::lock_guard lock(guard);
  return voice->volume;
}
void SoundSource::SetLoop(bool loop) {
  std::lock_guard lock(guard);
  voice->loops = loop;
}
void SoundSource::SetLoopPoints(std::optional<std::int64_t> start, std::optional<std::int64_t> end) {
  std::lock_guard lock(guard);
  voice->loopStart = start;
  voice->loopEnd = end;
}
void SoundSource::Play() {
  std::lock_guard lock(guard);
  voice->position = 0;
  voice->paused = false;
  voice->plays = voice->clip != nullptr;
}
void SoundSource::Stop() {
  std::lock_guard lock(guard);
  voice->plays = false;
}
void SoundSource::Pause() {
  std::lock_guard lock(guard);
  voice->paused = true;
}
void SoundSource::Resume() {
  std::lock_guard lock(guard);
  voice->paused = false;
}
bool SoundSource::IsPlaying() const {
  std::lock_guard lock(guard);
  return voice->plays && !voice->paused;
}
std::int64_t SoundSource::Position() const {
  std::lock_guard lock(guard);
  return static_cast<std::int64_t>(voice->position);
}
void SoundSource::SetPosition(std::int64_t frame) {
  std::lock_guard lock(guard);
  auto frames = voice->clip ? voice->clip->Frames() : 0;
  voice->position = static_cast<double>(std::clamp<std::int64_t>(frame, 0, std::max<std::int64_t>(frames - 1, 0)));
}
std::vector<float> SoundSource::LastSamples() const {
  std::lock_guard lock(guard);
  return {voice->last.begin(), voice->last.end()};
}

// ---- The device

class Mixer {
 public:
  static void Into(std::vector<float>& out) {
    std::lock_guard lock(guard);
    std::erase_if(Voices(), [&](auto& weak) {
      auto voice = std::static_pointer_cast<SoundSource::Voice>(weak.lock());
      if (voice) voice->MixInto(out);
      return !voice;
    });
    for (auto& sample : out) sample = std::tanh(sample);  // many sounds at once grow no harsher than one
  }
};

namespace {

/// What the device reads from.
class Output : public QIODevice {
 public:
  Output() { open(ReadOnly); }
  qint64 readData(char* data, qint64 size) override {
    std::vector<float> out(static_cast<std::size_t>(size) / sizeof(float) & ~std::size_t{1});
    Mixer::Into(out);
    std::memcpy(data, out.data(), out.size() * sizeof(float));
    return static_cast<qint64>(out.size() * sizeof(float));
  }
  qint64 writeData(const char*, qint64) override { return -1; }
  qint64 bytesAvailable() const override { return 1 << 16; }
  bool isSequential() const override { return true; }
};

struct Device {
  QThread thread;
  Disposable silence;  // advances the mixer where there is no device
  double owed = 0;

  void Open() {
    auto device = QMediaDevices::defaultAudioOutput();
    if (device.isNull()) return PlaySilently();
    thread.start();
    auto* context = new QObject;
    context->moveToThread(&thread);
    QMetaObject::invokeMethod(context, [device] {
      QAudioFormat format;
      format.setSampleRate(OutputRate);
      format.setChannelCount(2);
      format.setSampleFormat(QAudioFormat::Float);
      auto* sink = new QAudioSink(device, format);
      sink->setBufferSize(OutputRate / 20 * 2 * static_cast<int>(sizeof(float)));
      sink->start(new Output);
    });
  }
  void PlaySilently() {
    Log::Info("There is no sound device; the game plays silently.");
    FollowTheLoop();
  }
  void FollowTheLoop() {
    silence = Loop::Main().Every(Phase::Start, [this] {
      owed += Loop::Main().Delta(TimeKind::Unscaled) * OutputRate;
      auto frames = static_cast<int>(owed);
      owed -= frames;
      if (frames > 0) Sound::Mix(frames);
    });
  }
  ~Device() {
    silence.Dispose();
    thread.quit();
    thread.wait();
  }
};
std::unique_ptr<Device> device;

}  // namespace

const Signal<std::string>& Sound::Cues() {
  static const Signal<std::string> cues;
  return cues;
}

void Sound::SetGain(SoundGroup group, double decibels) {
  std::lock_guard lock(guard);
  gains[static_cast<std::size_t>(group)] = decibels <= -80 ? 0 : static_cast<float>(std::pow(10, decibels / 20));
}

void Sound::Start() {
  device = std::make_unique<Device>();
  device->Open();
}
void Sound::StartSilently() {
  device = std::make_unique<Device>();
  device->FollowTheLoop();
}
void Sound::Shutdown() { device.reset(); }

std::vector<float> Sound::Mix(int frames) {
  std::vector<float> out(static_cast<std::size_t>(frames) * 2);
  Mixer::Into(out);
  return out;
}
