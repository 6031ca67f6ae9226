#pragma once

#include <QByteArray>
#include <string>
#include <string_view>
#include <vector>

/// A small synthesizer: a few instruments, a mixing desk, and a way to write notes.
namespace art {

/// Sound as it is written, from -1 to 1; the channels take turns.
struct Clip {
  static constexpr int Rate = 32000;
  int channels = 2;
  std::vector<float> samples;
};

QByteArray OggOf(const Clip& clip);

enum class Instrument { Piano, Bell, Marimba, Guitar, Pad, Flute, Lead, Bass, Kick, Snare, Hat, Shaker, Clap, Blip };

/// One note, from 0 to about 1 loud. `pitch` counts half tones as keyboards do: 60 is the middle C.
std::vector<float> Note(Instrument instrument, double pitch, double seconds);
/// Filtered noise whose colour glides from one frequency to another.
std::vector<float> Whoosh(double from, double to, double seconds);

/// "C4" is 60, "F#5" 78.
int PitchOf(std::string_view name);

class Tape {
 public:
  /// What rings on after the end of a piece that loops is heard at its beginning.
  Tape(double seconds, bool loops);

  void Add(const std::vector<float>& sound, double at, double volume, double pan = 0, double room = 0.2);
  /// With the room's echo. Its loudest moment is as loud as asked (as root of the mean square), so that long and short
  /// sounds stand beside each other, and nothing goes beyond full scale.
  Clip Finish(double loudness, int channels = 2);

 private:
  double LoudestMoment() const;

  const std::size_t frames;
  const bool loops;
  std::vector<float> left, right, echo;
};

}  // namespace art
