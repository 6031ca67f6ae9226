#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "base/signal.h"
#include "base/task.h"

/// A sound of two channels, as it is packed.
class SoundClip {
 public:
  /// Writes the frames from `first` on, in each of which one channel follows the other.
  using Decoder = std::function<void(std::int64_t first, std::span<float> samples)>;

  SoundClip(std::string name, int rate, std::int64_t frames, std::function<Decoder()> open);

  const std::string Name;
  const int Rate;
  std::int64_t Frames() const { return frames; }
  double Seconds() const { return static_cast<double>(frames) / Rate; }
  Decoder Open() const { return open(); }

 private:
  std::int64_t frames;
  std::function<Decoder()> open;
};
using SoundClipPtr = std::shared_ptr<const SoundClip>;

/// A clip for as long as it plays. Each part is decoded when it is first heard: music is long, and often left early.
class HeardSound {
 public:
  explicit HeardSound(const SoundClip& clip);
  float Sample(std::int64_t frame, int channel);

 private:
  std::int64_t frames;
  SoundClip::Decoder decode;
  std::vector<std::vector<float>> parts;  // empty until they are heard
};

/// Opens a sound file in the background. None, with one line in the log, when it is damaged.
Task<SoundClipPtr> OpenSound(std::string name, std::string bytes);

enum class SoundGroup { Bgm, Se, Voice, BackgroundVoice };

/// Something that sounds. It fades whatever it is told, so that nothing makes a click. Without a sound device
/// everything goes on in silence, so that voices end and mouths move.
class SoundSource {
 public:
  explicit SoundSource(SoundGroup group);
  ~SoundSource();
  SoundSource(const SoundSource&) = delete;

  void SetClip(SoundClipPtr clip);
  SoundClipPtr Clip() const;
  void SetVolume(double volume);
  double Volume() const;
  void SetLoop(bool loop);
  /// When the position reaches `end` it goes back by the way from `start` to `end`, in frames of the clip.
  void SetLoopPoints(std::optional<std::int64_t> start, std::optional<std::int64_t> end);

  void Play();
  void Stop();
  void Pause();
  void Resume();
  bool IsPlaying() const;

  /// In frames of the clip.
  std::int64_t Position() const;
  void SetPosition(std::int64_t frame);

  /// The newest samples of the first channel, as they left this source.
  static constexpr int Window = 512;
  std::vector<float> LastSamples() const;

 private:
  struct Voice;
  std::unique_ptr<Voice> voice;
};

namespace Sound {

/// Names of sounds that templates and transitions ask for: `Touch { sound: "TabSwitch" }`. Whoever loads sounds
/// listens.
const Signal<std::string>& Cues();
/// What is heard of any touch that is answered and names nothing else. The game names it.
std::string& UsualCue();

/// From -80, which is silence, to 0.
void SetGain(SoundGroup group, double decibels);
/// So many frames of sound, as a device gets them.
std::vector<float> Mix(int frames);

/// Plays on the device that the player has chosen, also when that changes. Without one, a line in the log says so.
void Start();
/// Moves with the loop's time alone, as stepped runs do.
void StartSilently();
void Shutdown();

}  // namespace Sound
