/*
 * Makes sounds out of numbers alone and packs them as Ogg Vorbis. Note picks a recipe for the
 * instrument: fading sine waves, a plucked string, a wave table or a drum, each shaped so that it
 * starts and stops softly. Tape::Add mixes such samples into a left, a right and an echo track;
 * Tape::Finish then adds the room, sets the loudness and returns a Clip, which OggOf encodes in
 * memory. Noise has fixed seeds and the stream a fixed number, so that a sound comes out the same
 * again.
 */
#include "standin/art/sound.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>

#include <sndfile.h>

namespace art {

namespace {

constexpr double Rate = Clip::Rate, Tau = 2 * std::numbers::pi;

// A negative time counts as zero, as a negative number has no defined value as an unsigned one.
std::size_t Frames(double seconds) { return static_cast<std::size_t>(std::max(0.0, seconds) * Rate); }

/// The same noise on every machine.
class Noise {
 public:
  // Xorshift never leaves zero, so the added 1 lets seed 0 work; the factor spreads seeds that lie
  // close together.
  explicit Noise(std::uint32_t seed) : state(seed * 2654435761u + 1) {}
  double operator()() {
    state ^= state << 13, state ^= state >> 17, state ^= state << 5;
    return state / 2147483648.0 - 1;
  }

 private:
  std::uint32_t state;
};

struct Partial {
  double ratio, level, fade;  // seconds until a third is left
};

/// A sum of sine waves, each fading by itself. The recurrence costs one multiplication for each wave and sample.
void AddPartials(std::vector<float>& out, double frequency, std::initializer_list<Partial> partials) {
  for (auto& [ratio, level, fade] : partials) {
    const double step = Tau * frequency * ratio / Rate;
    // A step of 2.8 is about 14260 Hz, a little under the 16000 Hz above which waves fold back as
    // false lower tones.
    if (step >= 2.8) continue;  // too high to be heard, or to be stored
    // Rests on sin(a + step) = 2 cos(step) sin(a) - sin(a - step): two past values give the next
    // one without another call of sin.
    const double turn = 2 * std::cos(step), decay = std::exp(-1 / (fade * Rate));
    double last = -std::sin(step), now = 0, volume = level;
    for (auto& sample : out) {
      sample += static_cast<float>(now * volume);
      const double next = turn * now - last;
      last = now, now = next, volume *= decay;
    }
  }
}

/// Raises the beginning and lowers the end, so that nothing clicks.
void Shape(std::vector<float>& sound, double attack, double held, double release) {
  const double rise = attack * Rate, fall = held * Rate, tail = release * Rate;
  for (std::size_t i = 0; i < sound.size(); ++i) {
    const double at = static_cast<double>(i);
    double volume = std::min(1.0, at / std::max(1.0, rise));
    if (at > fall) volume *= std::max(0.0, 1 - (at - fall) / tail);
    sound[i] *= static_cast<float>(volume);
  }
}

// A ring of noise, read over and over, sounds at the pitch given by its length and grows duller as
// neighbours are averaged.
std::vector<float> Plucked(double frequency, double seconds, double bright) {
  std::vector<float> out(Frames(seconds + 0.3));
  // Averaging two neighbours delays the string by half a sample, which is taken off its length
  // here. For 440 Hz, 72.7 samples become 72.2, and the ring has 73 cells.
  const double period = Rate / frequency - 0.5;
  const auto size = static_cast<std::size_t>(period) + 2;
  std::vector<double> string(size);
  Noise noise(static_cast<std::uint32_t>(frequency));
  double soft = 0;
  for (auto& value : string) value = soft += (noise() - soft) * bright;
  // The string is a ring of samples; each turn takes some of its edge away.
  double last = 0;
  std::size_t at = 0;
  // A cell is worn once in a turn and there are about `frequency` turns a second, so after 2.6
  // seconds this factor alone has brought the string down to a thousandth.
  const double part = period - std::floor(period), loss = std::pow(0.001, 1 / (frequency * 2.6));
  for (auto& sample : out) {
    const double here = string[at], next = string[(at + 1) % (size - 1)];
    const double value = here + (next - here) * part * 0.5;
    sample = static_cast<float>(value * 1.6);
    string[at] = (value + last) / 2 * loss;
    last = value;
    at = (at + 1) % (size - 1);
  }
  Shape(out, 0.001, seconds, 0.3);
  return out;
}

/// Like a voice or a bow: it swells, and trembles a little. `levels` are those of its overtones.
std::vector<float> Sung(double frequency, double seconds, std::initializer_list<double> levels, double attack,
                        double release, double tremble) {
  // The extra cell repeats the start of the wave, so that reading at + 1 stays inside at the last
  // position.
  constexpr int Size = 1024;
  std::array<double, Size + 1> wave{};
  int number = 1;
  for (double level : levels) {
    for (int i = 0; i <= Size; ++i) wave[i] += level * std::sin(Tau * number * i / Size);
    ++number;
  }
  std::vector<float> out(Frames(seconds + release));
  double phase = 0, speed = 0;
  for (std::size_t i = 0; i < out.size(); ++i) {
    if (i % 64 == 0) {
      const double time = static_cast<double>(i) / Rate;
      // Counted in table cells per sample: 440 Hz moves on by 14.08. The trembling grows to its
      // full width over the first half second, and 0.004 sways the pitch by 0.4 percent either
      // way.
      speed = frequency / Rate * Size * (1 + tremble * std::min(1.0, time * 2) * std::sin(Tau * 5.2 * time));
    }
    phase += speed;
    if (phase >= Size) phase -= Size;
    const auto at = static_cast<int>(phase);
    out[i] = static_cast<float>(wave[at] + (wave[at + 1] - wave[at]) * (phase - at));
  }
  Shape(out, attack, seconds, release);
  return out;
}

std::vector<float> Drum(double from, double to, double seconds, double noisy, double bright) {
  std::vector<float> out(Frames(seconds));
  Noise noise(static_cast<std::uint32_t>(from + seconds * 1000));
  double phase = 0, low = 0;
  for (std::size_t i = 0; i < out.size(); ++i) {
    const double time = static_cast<double>(i) / Rate, fade = std::exp(-time * 5 / seconds);
    phase += (to + (from - to) * std::exp(-time * 32)) / Rate;
    const double raw = noise();
    low += (raw - low) * 0.35;
    // At bright 1 the low part is taken away and the hiss is left, at 0 just the low part is
    // heard, and 0.5 gives the plain noise at half strength. `noisy` weighs that against the tone.
    out[i] = static_cast<float>(
        (std::sin(Tau * phase) * (1 - noisy) + (raw * bright + low * (1 - bright) - low * bright) * noisy) * fade);
  }
  Shape(out, 0.0008, seconds * 0.7, seconds * 0.3);
  return out;
}

/// Loud moments are rounded off where they would be cut.
float Bounded(float sample) {
  // The curve is flat at 1.5, where the clamp takes over, so it has no kink: 1.5 gives just under
  // 1, while 0.5 hardly changes and becomes 0.48.
  const float cut = std::clamp(sample, -1.5f, 1.5f);
  return cut - cut * cut * cut * 0.14815f;
}

/// The library numbers each stream by chance. With a fixed number the same sound is the same file; every page then
/// needs its checksum anew.
void Renumber(QByteArray& ogg) {
  constexpr qsizetype Number = 14, Checksum = 22, Segments = 26;
  for (qsizetype page = 0; page + Segments < ogg.size();) {
    auto* bytes = reinterpret_cast<std::uint8_t*>(ogg.data()) + page;
    qsizetype size = Segments + 1 + bytes[Segments];
    for (int i = 0; i < bytes[Segments]; ++i) size += bytes[Segments + 1 + i];
    std::fill_n(bytes + Number, 4, std::uint8_t{1});
    // The checksum is taken with its own field at zero, and after the number has been changed.
    std::fill_n(bytes + Checksum, 4, std::uint8_t{0});
    std::uint32_t sum = 0;
    for (qsizetype i = 0; i < size; ++i) {
      sum ^= static_cast<std::uint32_t>(bytes[i]) << 24;
      for (int bit = 0; bit < 8; ++bit) sum = sum << 1 ^ (sum >> 31 ? 0x04c11db7u : 0);
    }
    for (int i = 0; i < 4; ++i) bytes[Checksum + i] = static_cast<std::uint8_t>(sum >> 8 * i);
    page += size;
  }
}

}  // namespace

std::vector<float> Note(Instrument instrument, double pitch, double seconds) {
  const double frequency = 440 * std::exp2((pitch - 69) / 12);
  // Low notes ring longer: 1.6 seconds at pitch 60, 0.7 at 96, with no further change below 28 or
  // above 110.
  const double fade = std::clamp(1.6 - (pitch - 60) * 0.025, 0.35, 2.4);
  switch (instrument) {
    case Instrument::Piano: {
      std::vector<float> out(Frames(seconds + 0.35));
      // The waves at 1 and 1.001 drift apart and together, a slow beat of 0.44 Hz for a note of
      // 440; the higher ones lie a little sharp, as on stiff strings, and fade sooner.
      AddPartials(out, frequency,
                  {{1, 0.5, fade},
                   {1.001, 0.2, fade},
                   {2.001, 0.26, fade * 0.7},
                   {3.004, 0.12, fade * 0.5},
                   {4.01, 0.07, fade * 0.35},
                   {5.02, 0.035, fade * 0.25},
                   {7.05, 0.02, 0.08}});
      Shape(out, 0.003, seconds, 0.35);
      return out;
    }
    case Instrument::Bell: {
      std::vector<float> out(Frames(seconds + 0.9));
      AddPartials(out, frequency, {{1, 0.5, 0.7}, {2, 0.22, 0.5}, {3.01, 0.1, 0.25}, {5.4, 0.08, 0.12}});
      Shape(out, 0.002, seconds, 0.9);
      return out;
    }
    case Instrument::Marimba: {
      std::vector<float> out(Frames(0.55));
      AddPartials(out, frequency, {{1, 0.7, 0.2}, {3.93, 0.2, 0.05}, {9.4, 0.07, 0.02}});
      Shape(out, 0.0015, 0.3, 0.25);
      return out;
    }
    case Instrument::Guitar: return Plucked(frequency, seconds, 0.5);
    case Instrument::Pad: return Sung(frequency, seconds, {0.4, 0.16, 0.09, 0.04}, 0.28, 0.6, 0.002);
    case Instrument::Flute: return Sung(frequency, seconds * 0.94, {0.55, 0.12, 0.07, 0.02}, 0.045, 0.12, 0.004);
    case Instrument::Lead:
      return Sung(frequency, seconds * 0.92, {0.4, 0.24, 0.16, 0.1, 0.07, 0.04}, 0.012, 0.09, 0.004);
    case Instrument::Bass: {
      std::vector<float> out(Frames(seconds + 0.06));
      AddPartials(out, frequency, {{1, 0.75, 0.7}, {2, 0.3, 0.3}, {3, 0.12, 0.15}});
      Shape(out, 0.004, seconds * 0.92, 0.06);
      return out;
    }
    case Instrument::Kick: return Drum(150, 48, 0.24, 0.03, 0.5);
    case Instrument::Snare: return Drum(240, 180, 0.17, 0.72, 0.75);
    case Instrument::Hat: return Drum(9000, 9000, 0.06, 1, 0.95);
    case Instrument::Shaker: return Drum(9000, 9000, 0.09, 1, 0.85);
    case Instrument::Clap: return Drum(900, 800, 0.14, 0.95, 0.8);
    case Instrument::Blip: return Sung(frequency, seconds, {0.5, 0.2, 0.12, 0.05}, 0.012, 0.05, 0.01);
  }
  return {};
}

std::vector<float> Whoosh(double from, double to, double seconds) {
  std::vector<float> out(Frames(seconds));
  Noise noise(77);
  double low = 0, band = 0;
  for (std::size_t i = 0; i < out.size(); ++i) {
    const double share = static_cast<double>(i) / static_cast<double>(out.size());
    // The glide is even to the ear: from 400 to 1600 Hz it passes 800 halfway, so both ends must
    // be above zero. The cap keeps the filter stable, which with a damping of 0.5 needs tone *
    // tone + tone below 4; 9000 Hz gives 1.55 and so 3.94.
    const double tone = 2 * std::sin(std::numbers::pi * std::min(9000.0, from * std::pow(to / from, share)) / Rate);
    const double high = noise() - low - 0.5 * band;
    band += tone * high, low += tone * band;
    out[i] = static_cast<float>(band * std::sin(share * std::numbers::pi) * 0.8);
  }
  return out;
}

int PitchOf(std::string_view name) {
  constexpr std::array<int, 7> Steps{9, 11, 0, 2, 4, 5, 7};  // from A to G
  int pitch = Steps.at(static_cast<std::size_t>(name.at(0) - 'A'));
  if (name.at(1) == '#') ++pitch;
  if (name.at(1) == 'b') --pitch;
  // One digit is read as the octave, and octave -1 would begin at 0: "Bb3" is 11 - 1 + 12 * 4 =
  // 58.
  return pitch + 12 * (name.back() - '0' + 1);
}

Tape::Tape(double seconds, bool loops)
    : frames(Frames(seconds)), loops(loops), left(frames), right(frames), echo(frames) {}

void Tape::Add(const std::vector<float>& sound, double at, double volume, double pan, double room) {
  // The roots keep the power the same wherever the sound stands: in the middle both ears get 0.71
  // of the volume. `pan` has to stay within -1 and 1.
  const auto toLeft = static_cast<float>(volume * std::sqrt((1 - pan) / 2)),
             toRight = static_cast<float>(volume * std::sqrt((1 + pan) / 2));
  const auto toEcho = static_cast<float>(volume * room);
  auto place = Frames(at);
  for (float sample : sound) {
    if (place >= frames) {
      // In a loop of 8 seconds, one second of sound placed at 7.5 goes on at the start; without a
      // loop the rest is dropped.
      if (!loops) return;
      place %= frames;
    }
    left[place] += sample * toLeft, right[place] += sample * toRight, echo[place] += sample * toEcho;
    ++place;
  }
}

double Tape::LoudestMoment() const {
  constexpr std::size_t Moment = Clip::Rate * 2 / 5;
  double loudest = 0;
  for (std::size_t start = 0; start < frames; start += Moment / 2) {
    double sum = 0;
    for (std::size_t i = start; i < std::min(frames, start + Moment); ++i)
      sum += left[i] * left[i] + right[i] * right[i];
    // Divides by a full window of 0.4 seconds even if the sound is shorter, so a tenth of a second
    // counts half as loud as the same level held, and Finish raises it more.
    loudest = std::max(loudest, std::sqrt(sum / (2.0 * Moment)));
  }
  return loudest;
}

// The echo is added to left and right themselves, so a tape is finished once, after the last Add.
// `channels` is 1 or 2.
Clip Tape::Finish(double loudness, int channels) {
  // A room: eight delays that feed themselves, four for each ear. A loop runs twice, so that it begins in its own echo.
  constexpr std::array<int, 8> Lengths{1557, 1617, 1491, 1422, 1580, 1640, 1514, 1445};
  std::array<std::vector<float>, 8> delays;
  for (std::size_t i = 0; i < delays.size(); ++i) delays[i].resize(Lengths[i]);
  std::array<std::size_t, 8> at{};
  std::array<float, 8> soft{};
  // The first round of a loop just fills the delays; the second one is heard.
  for (int round = loops ? 0 : 1; round < 2; ++round)
    for (std::size_t i = 0; i < frames; ++i) {
      std::array<float, 2> heard{};
      for (std::size_t d = 0; d < delays.size(); ++d) {
        float& cell = delays[d][at[d]];
        // Heard before the cell is overwritten: what comes out went in one delay earlier, about 49
        // milliseconds for 1557 samples.
        heard[d / 4] += cell;
        soft[d] += (cell - soft[d]) * 0.6f;
        cell = echo[i] + soft[d] * 0.8f;
        if (++at[d] == delays[d].size()) at[d] = 0;
      }
      if (round == 1) left[i] += heard[0] * 0.2f, right[i] += heard[1] * 0.2f;
    }

  // Measured with the room already in. The floor keeps a silent tape from dividing by zero.
  const double gain = loudness / std::max(1e-6, LoudestMoment());
  Clip clip{.channels = channels};
  clip.samples.reserve(frames * channels);
  const auto put = [&](float sample) { clip.samples.push_back(Bounded(static_cast<float>(sample * gain))); };
  for (std::size_t i = 0; i < frames; ++i) {
    if (channels == 1) put((left[i] + right[i]) / 2);
    else put(left[i]), put(right[i]);
  }
  return clip;
}

// The library writes through callbacks into `memory` instead of a file on disk; `io` and `memory`
// have to last until sf_close.
QByteArray OggOf(const Clip& clip) {
  struct Memory {
    QByteArray bytes;
    sf_count_t at = 0;
  } memory;
  SF_VIRTUAL_IO io{
      .get_filelen = [](void* to) { return static_cast<sf_count_t>(static_cast<Memory*>(to)->bytes.size()); },
      .seek =
          [](sf_count_t offset, int from, void* to) {
            auto& memory = *static_cast<Memory*>(to);
            return memory.at = offset + (from == SEEK_CUR ? memory.at : from == SEEK_END ? memory.bytes.size() : 0);
          },
      .read = [](void*, sf_count_t, void*) -> sf_count_t { return 0; },
      .write =
          [](const void* from, sf_count_t count, void* to) {
            auto& memory = *static_cast<Memory*>(to);
            memory.bytes.replace(memory.at, count, static_cast<const char*>(from), count);
            memory.at += count;
            return count;
          },
      .tell = [](void* to) { return static_cast<Memory*>(to)->at; },
  };
  SF_INFO info{.samplerate = Clip::Rate, .channels = clip.channels, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
  auto* out = sf_open_virtual(&io, SFM_WRITE, &info, &memory);
  if (!out) return {};
  double quality = 0.4;
  sf_command(out, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
  // The encoder keeps what it gets in one call on the stack.
  constexpr sf_count_t Block = 4096;
  const auto frames = static_cast<sf_count_t>(clip.samples.size() / clip.channels);
  for (sf_count_t at = 0; at < frames; at += Block)
    sf_writef_float(out, clip.samples.data() + at * clip.channels, std::min(Block, frames - at));
  // Closing writes the last pages, so the stream can be renumbered only after it.
  sf_close(out);
  Renumber(memory.bytes);
  return memory.bytes;
}

}  // namespace art
