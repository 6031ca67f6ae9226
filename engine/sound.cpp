/*
 * Mixes what the game plays into frames of two channels. Each `SoundSource` steers one `Player`,
 * which is listed in its group; `Mix` asks the groups for frames, they add up their players, and a
 * player reads its clip through a `Head`. When a sound is stopped, moved or replaced, a copy of
 * its `Head` goes to the group's `endings` and fades there, while the player is free for what
 * comes next. `SoundSource`, `Mix` and `SetGain` lock `guard` and the methods beneath rely on
 * that; the mutex is not recursive, so they must not lock it again.
 */
#include "engine/sound.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <mutex>

namespace {

constexpr int OutputRate = 44'100;
constexpr float FramesToOpen = 64, FramesToClose = 256;  // short, to keep the attack; long enough not to click
constexpr float FramesToFollow = 256;

std::mutex guard;  // the device asks for sound on a thread of its own

/// Goes to a new value so smoothly that nobody hears steps.
struct Smooth {
  float wanted = 1, now = 1;

  float Next() {
    now += (wanted - now) / FramesToFollow;
    // Each step covers 1/256 of what is left and would not quite arrive, so the last bit is taken
    // at once.
    if (std::abs(wanted - now) < 1e-5f) now = wanted;
    return now;
  }
};

struct Frame {
  float left = 0, right = 0;

  Frame operator*(float factor) const { return {left * factor, right * factor}; }
  Frame& operator+=(Frame other) {
    left += other.left;
    right += other.right;
    return *this;
  }
};

/// The curve through four samples, `part` of the way between the two in the middle.
float Between(float before, float from, float to, float after, float part) {
  // A Catmull-Rom spline: `from` at part 0, `to` at part 1, with slopes taken from the neighbours,
  // so that one piece runs into the next without a kink.
  float a = (after - before + 3 * (from - to)) / 2, b = before - 2.5f * from + 2 * to - after / 2;
  return ((a * part + b) * part + (to - before) / 2) * part + from;
}

/// A clip as it sounds at one place.
struct Head {
  SoundClipPtr clip;
  // Shared with the copies in `endings`, which go on reading after the player has dropped its own
  // pointer.
  std::shared_ptr<HeardSound> heard;  // while it plays
  Smooth volume;
  float open = 0;
  bool loops = false;
  std::int64_t loopStart = 0, loopEnd = 0;
  std::int64_t at = 0;
  std::int64_t part = 0;  // of the way to the next frame, in parts of `OutputRate`

  bool IsOver() const { return at >= clip->Frames(); }

  /// Where the clip is when it would be at this frame without its loop.
  std::int64_t Looped(std::int64_t frame) const {
    // With a loop from 100 to 400, frame 401 becomes 101. Loop points work even when `loops` is
    // off.
    if (loopStart < loopEnd && frame >= loopEnd) frame = loopStart + (frame - loopStart) % (loopEnd - loopStart);
    return loops ? frame % clip->Frames() : frame;
  }
  std::int64_t Before() const {
    if (loopStart < loopEnd && at == loopStart) return loopEnd - 1;
    return loops && at == 0 ? clip->Frames() - 1 : at - 1;
  }
  float Sample(std::int64_t frame, int channel) const {
    // A head past the end of the clip repeats the last sample, so a clip that ends on a loud one
    // still fades.
    frame = std::clamp<std::int64_t>(frame, 0, clip->Frames() - 1);
    return heard->Sample(frame, channel);
  }
  float Sample(int channel) const {
    if (part == 0) return Sample(at, channel);
    return Between(Sample(Before(), channel), Sample(at, channel), Sample(Looped(at + 1), channel),
                   Sample(Looped(at + 2), channel), static_cast<float>(part) / OutputRate);
  }

  Frame Next(float opening) {
    open = std::clamp(open + opening, 0.0f, 1.0f);
    auto now = Frame{Sample(0), Sample(1)} * (open * volume.Next());
    // Whole numbers, so nothing drifts: a clip at 22,050 adds half of `OutputRate` each time and
    // moves on at every second frame.
    part += clip->Rate;
    at = Looped(at + part / OutputRate);
    part %= OutputRate;
    return now;
  }
};

/// What is behind a source.
struct Player {
  SoundGroup group;
  Head head{};
  bool plays = false, paused = false;
  std::array<float, SoundSource::Window> last{};
  std::size_t lastAt = 0;

  explicit Player(SoundGroup group);
  ~Player();

  bool Sounds() const { return plays && !paused; }
  void Take(SoundClipPtr clip);
  void SetPlays(bool now);
  void BeSilent(int frames);
  void LetGo();
  void MoveTo(std::int64_t frame);
  Frame Next();
};

struct Group {
  Smooth gain;
  std::vector<Player*> players;
  std::vector<Head> endings;  // what still fades after a stop or a jump

  bool Sounds() const { return !endings.empty() || std::ranges::any_of(players, &Player::Sounds); }
  void BeSilent(int frames) {
    // Nobody hears the group now, so the gain jumps to its goal and does not glide when sound
    // returns.
    gain.now = gain.wanted;
    for (auto* player : players) player->BeSilent(frames);
  }
  Frame Next() {
    Frame sum;
    std::erase_if(endings, [&](Head& ending) {
      sum += ending.Next(-1 / FramesToClose);
      return ending.open <= 0;
    });
    for (auto* player : players) sum += player->Next();
    return sum * gain.Next();
  }
};
std::array<Group, 4> groups;
Group& Of(SoundGroup group) { return groups[static_cast<std::size_t>(group)]; }

Player::Player(SoundGroup group) : group(group) {
  // The constructor and the destructor lock by themselves, since whoever makes or drops a source
  // does not hold `guard`.
  std::lock_guard lock(guard);
  Of(group).players.push_back(this);
}
Player::~Player() {
  std::lock_guard lock(guard);
  LetGo();
  std::erase(Of(group).players, this);
}

/// Whatever comes next, what sounds now fades by itself.
void Player::LetGo() {
  // The copy needs `heard`, so callers let go first and drop that pointer afterwards.
  if (head.open > 0) Of(group).endings.push_back(head);
  head.open = 0;
  // The next sound starts at the wanted volume; the copy goes on gliding from the old one.
  head.volume.now = head.volume.wanted;
}

void Player::MoveTo(std::int64_t frame) {
  LetGo();
  head.at = frame;
  head.part = 0;
}

void Player::Take(SoundClipPtr clip) {
  MoveTo(0);
  head.heard = nullptr;
  head.clip = std::move(clip);
  // A source that was playing goes on with the new clip from its start; without a clip it stops.
  SetPlays(plays);
}

void Player::SetPlays(bool now) {
  plays = now && head.clip;
  if (!plays) head.heard = nullptr;
  else if (!head.heard) head.heard = std::make_shared<HeardSound>(*head.clip);
}

Frame Player::Next() {
  auto now = Sounds() ? head.Next(1 / FramesToOpen) : Frame();
  last[lastAt++ % last.size()] = now.left;
  if (Sounds() && head.IsOver()) {
    MoveTo(0);
    SetPlays(false);
  }
  return now;
}

void Player::BeSilent(int frames) {
  for (int i = std::min(frames, SoundSource::Window); i > 0; --i) last[lastAt++ % last.size()] = 0;
}

/// Many sounds at once stay within what a device can play. A single one is left as it is.
float Limited(float sample) {
  constexpr float Free = 0.8f, Rest = 1 - Free;
  // A sample of 1.2 is 0.4 over and becomes 0.8 + 0.2 * tanh(2), about 0.99, so the result stays
  // within 1.
  float over = std::abs(sample) - Free;
  return over <= 0 ? sample : std::copysign(Free + Rest * std::tanh(over / Rest), sample);
}

}  // namespace

std::vector<float> Sound::Mix(int frames) {
  std::lock_guard lock(guard);
  std::vector<float> out;
  out.reserve(static_cast<std::size_t>(frames) * 2);
  std::vector<Group*> heard;
  // Asked once for the whole stretch: under the lock no source can start in the midst of it.
  for (auto& group : groups) group.Sounds() ? heard.push_back(&group) : group.BeSilent(frames);
  for (int i = 0; i < frames; ++i) {
    Frame sum;
    for (auto* group : heard) sum += group->Next();
    out.insert(out.end(), {Limited(sum.left), Limited(sum.right)});
  }
  return out;
}

std::string& Sound::UsualCue() {
  static std::string usual;
  return usual;
}

const Signal<std::string>& Sound::Cues() {
  static const Signal<std::string> cues;
  return cues;
}

void Sound::SetGain(SoundGroup group, double decibels) {
  std::lock_guard lock(guard);
  // -20 gives a factor of 0.1; from -80 down it is full silence.
  Of(group).gain.wanted = decibels <= -80 ? 0 : static_cast<float>(std::pow(10, decibels / 20));
}

struct SoundSource::Voice : Player {
  using Player::Player;
};

SoundSource::SoundSource(SoundGroup group) : voice(std::make_unique<Voice>(group)) {}
SoundSource::~SoundSource() = default;

void SoundSource::SetClip(SoundClipPtr clip) {
  std::lock_guard lock(guard);
  // A clip without frames counts as none, since `Looped` divides by the number of frames.
  voice->Take(clip && clip->Frames() > 0 ? std::move(clip) : nullptr);
}
SoundClipPtr SoundSource::Clip() const {
  std::lock_guard lock(guard);
  return voice->head.clip;
}
void SoundSource::SetVolume(double volume) {
  std::lock_guard lock(guard);
  voice->head.volume.wanted = static_cast<float>(volume);
}
double SoundSource::Volume() const {
  std::lock_guard lock(guard);
  return voice->head.volume.wanted;
}
void SoundSource::SetLoop(bool loop) {
  std::lock_guard lock(guard);
  voice->head.loops = loop;
}
void SoundSource::SetLoopPoints(std::optional<std::int64_t> start, std::optional<std::int64_t> end) {
  std::lock_guard lock(guard);
  // Anything unusable makes both points 0, and as `Looped` wants the start below the end, that
  // means no loop.
  bool areGood = start && end && *start >= 0;
  voice->head.loopStart = areGood ? *start : 0;
  voice->head.loopEnd = areGood ? *end : 0;
}

void SoundSource::Play() {
  std::lock_guard lock(guard);
  voice->MoveTo(0);
  voice->paused = false;
  voice->SetPlays(true);
}
void SoundSource::Stop() {
  std::lock_guard lock(guard);
  voice->MoveTo(0);
  voice->SetPlays(false);
}
void SoundSource::Pause() {
  std::lock_guard lock(guard);
  // The copy fades out while `at` stays, so `Resume` opens again from the same frame.
  voice->LetGo();
  voice->paused = true;
}
void SoundSource::Resume() {
  std::lock_guard lock(guard);
  voice->paused = false;
}
bool SoundSource::IsPlaying() const {
  std::lock_guard lock(guard);
  return voice->Sounds();
}

std::int64_t SoundSource::Position() const {
  std::lock_guard lock(guard);
  return voice->head.at;
}
void SoundSource::SetPosition(std::int64_t frame) {
  std::lock_guard lock(guard);
  if (auto& clip = voice->head.clip) voice->MoveTo(std::clamp<std::int64_t>(frame, 0, clip->Frames() - 1));
}
std::vector<float> SoundSource::LastSamples() const {
  std::lock_guard lock(guard);
  return {voice->last.begin(), voice->last.end()};
}
