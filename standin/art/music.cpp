/*
 * Turns tunes written as text into clips and enters them in the catalog. A song strings verses
 * together and names a band; a Stage goes through the verses, sings the melody and lets each
 * player read its pattern against the chord of the bar. Both end in Play, which makes a note once,
 * keeps it and mixes it onto the tape. Time is counted in sixteenths, sixteen to a bar, and
 * becomes seconds only in Play and for the length of the tape.
 */
#include <algorithm>
#include <map>
#include <sstream>
#include <stdexcept>

#include "standin/art/families.h"
#include "standin/art/sound.h"

namespace art {

namespace {

// ---- Notes of a tune. Chords stand one for each bar, or two joined by "+". In a melody, "A5:3" lasts three eighths
// and
// "-" is a rest; a bar has eight.

struct Verse {
  // The number of chords moves the song on, so a verse of eight chords needs a melody of eight
  // bars. With more, the melody would run into the next verse or past the end of the tape.
  const char *chords, *melody;
};

constexpr Verse TitleOpening{"D G+A D G+A",
                             "D6:2 A5:2 F#5:4 | B5:2 G5:2 E5:4 | D6:2 A5:2 F#5:2 A5:2 | B5:2 D6:2 C#6:2 A5:2"};
// The first piece of the melody ends in "| " with its blank: the pieces are joined as they stand,
// and without it "|" and "G5:3" would be read as one note.
constexpr Verse TitleTheme{"D A/C# Bm7 F#m7 G D/F# Em7 A",
                           "F#5:3 E5 D5:2 A5:2 | E5:3 D5 C#5:2 E5:2 | D5:3 E5 F#5:2 B5:2 | A5:4 F#5:2 E5:2 | "
                           "G5:3 A5 B5:2 D6:2 | A5:3 G5 F#5:2 D5:2 | G5:2 F#5:2 E5:2 D5:2 | E5:6 A4 D5"};
constexpr Verse TitleBridge{"Bm7 G D A Bm7 G Em7 A",
                            "B4 D5 F#5:3 E5 D5:2 | B4:2 D5:2 G5:3 F#5 | F#5:4 D5:2 F#5:2 | E5:6 -:2 | "
                            "B4 D5 F#5:3 G5 A5:2 | B5:3 A5 G5:2 F#5:2 | G5:2 A5:2 B5:2 C#6:2 | D6:4 C#6:2 A5:2"};

constexpr Verse MorningTheme{"Gmaj7 Em7 Am7 D7 Gmaj7 Em7 Am7+D7 Gmaj7",
                             "D5:3 B4 D5:2 G5:2 | F#5:3 E5 B4:4 | C5:3 B4 C5:2 E5:2 | D5:6 -:2 | "
                             "D5:3 B4 D5:2 A5:2 | G5:3 F#5 E5:2 B4:2 | C5:2 D5:2 E5:2 F#5:2 | G5:6 -:2"};
constexpr Verse MorningBridge{"Cmaj7 Bm7 Am7 G Cmaj7 Bm7 A7 D7",
                              "E5:2 G5:2 B5:3 A5 | A5:2 F#5:2 D5:4 | E5:2 G5:2 C6:3 B5 | B5:2 G5:2 D5:4 | "
                              "E5:2 G5:2 B5:2 E6:2 | D6:3 B5 F#5:4 | E5:2 A5:2 C#6:3 B5 | A5:6 -:2"};

constexpr Verse EveningTheme{"Fmaj7 Em7+A7 Dm7 Cm7+F7 Bbmaj7 Am7+Dm7 Gm7 C7",
                             "A5:4 G5:2 E5:2 | G5:3 F5 E5:4 | F5:4 A4:2 D5:2 | Eb5:3 D5 C5:4 | "
                             "D5:4 F5:2 A5:2 | C6:3 A5 F5:4 | D5:2 F5:2 Bb5:3 A5 | G5:8"};
constexpr Verse EveningAnswer{"Fmaj7 Em7+A7 Dm7 Cm7+F7 Bbmaj7 Am7+Dm7 Gm7 C7",
                              "A5:2 C6:2 E6:3 D6 | C#6:4 A5:4 | D6:3 C6 A5:2 F5:2 | Eb5:2 G5:2 A5:4 | "
                              "Bb5:4 A5:2 F5:2 | A5:3 G5 F5:4 | G5:2 A5:2 Bb5:2 D6:2 | C6:8"};

constexpr Verse PopTheme{"C Am F G C Am F+G C",
                         "G5 - E5 G5 - C6 - G5 | A5 - E5 A5 - C6:2 - | F5 A5 C6 - A5 - F5:2 | G5 A5 B5 - D6:2 -:2 | "
                         "G5 - E5 G5 - C6 - G5 | A5 - E5 A5 - C6:2 - | F5 A5 C6 D6 B5 A5 G5 B5 | C6:2 G5:2 C6:2 -:2"};
constexpr Verse PopBridge{"F G Em Am Dm7 G C G",
                          "A5:2 A5 G5 F5:2 A5:2 | B5:2 B5 A5 G5:2 B5:2 | G5 B5 E6:2 D6 B5 G5:2 | C6:4 A5:4 | "
                          "F5:2 A5:2 D6:2 C6:2 | B5:2 D6:2 G5:4 | E5 G5 C6:2 B5 C6 D6:2 | B5:4 -:4"};

// Three songs share this tune at different tempos, one of them two semitones higher, so a change
// here is heard in all three.
constexpr Verse ContestTheme{"Dm Bb C Dm Dm Bb C A",
                             "D5 F5 A5:3 G5 F5:2 | Bb5:3 A5 F5:2 D5:2 | E5 G5 C6:3 Bb5 G5:2 | A5:6 -:2 | "
                             "D5 F5 A5:3 Bb5 C6:2 | D6:3 C6 Bb5:2 F5:2 | G5:2 C6:2 E6:2 D6:2 | C#6:4 A5:4"};
constexpr Verse ContestBridge{"Bb C Am Dm Gm A Dm Dm",
                              "F5:2 Bb5:2 D6:3 C6 | E5:2 C6:2 E6:3 D6 | C6:3 A5 E5:2 A5:2 | F6:4 D6:2 A5:2 | "
                              "G5:2 Bb5:2 D6:2 G6:2 | E6:3 C#6 A5:4 | D6:6 A4 C5 | D5:4 -:4"};

constexpr Verse FinalTheme{"Am F G Am Am F G E",
                           "A5:2 A5 B5 C6:2 B5 A5 | F5:2 A5:2 C6:3 A5 | B5:2 B5 C6 D6:2 C6 B5 | A5:6 E5 G5 | "
                           "A5:2 C6:2 E6:3 D6 | C6:2 A5:2 F5:2 A5:2 | B5:2 D6:2 G6:2 F6:2 | E6:4 D6 C6 B5 G#5"};
constexpr Verse FinalBridge{"F G C Am F G Am E",
                            "A5:3 G5 F5:2 C6:2 | B5:3 A5 G5:2 D6:2 | C6:3 B5 C6:2 G5:2 | E6:4 C6:2 A5:2 | "
                            "F5:2 A5:2 C6:2 F6:2 | E6:3 D6 B5:2 G5:2 | A5:6 B5 C6 | B5:4 G#5:4"};

constexpr Verse StoryTheme{"Fmaj7 G Em7 Am7 Dm7 G C C",
                           "A4 C5 E5:4 D5:2 | B4 D5 G5:4 F5:2 | E5:3 D5 B4:2 E5:2 | C5:6 -:2 | "
                           "D5 F5 A5:4 G5:2 | F5:2 E5:2 D5:2 B4:2 | C5:3 D5 E5:2 G5:2 | E5:6 -:2"};
constexpr Verse StoryBridge{"Am7 Em7 Fmaj7 C Dm7 Em7 F G",
                            "C6:4 B5:2 A5:2 | B5:3 A5 G5:4 | A5:4 G5:2 F5:2 | G5:3 F5 E5:4 | "
                            "F5:2 A5:2 D6:3 C6 | B5:3 G5 E5:4 | A5:2 C6:2 F6:2 E6:2 | D6:6 -:2"};

constexpr Verse CalmTheme{"Dadd9 Bm7 Gmaj7 A Dadd9 F#m7 Gmaj7 A",
                          "F#5:6 A5:2 | D5:6 -:2 | B4:2 D5:2 F#5:4 | E5:8 | "
                          "F#5:4 A5:2 D6:2 | C#6:3 B5 A5:4 | G5:2 F#5:2 D5:2 B4:2 | A4:8"};
constexpr Verse CalmBridge{"Em7 F#m7 Gmaj7 A Em7 F#m7 Gmaj7 Asus4",
                           "G5:4 B5:4 | A5:6 F#5:2 | B5:3 A5 F#5:4 | E5:8 | "
                           "G5:4 B5:2 D6:2 | C#6:6 A5:2 | B5:2 D6:2 F#6:3 E6 | E6:8"};

constexpr Verse FarewellTheme{"Em7 Cmaj7 G D/F# Em7 Cmaj7 Am7 B7",
                              "B4:2 E5:2 G5:3 F#5 | E5:6 D5:2 | B4:2 D5:2 G5:3 A5 | F#5:8 | "
                              "G5:2 A5:2 B5:3 G5 | E5:2 G5:2 C6:4 | B5:3 A5 G5:2 E5:2 | F#5:4 D#5:4"};
constexpr Verse FarewellBridge{"C D Bm7 Em7 Am7 D G B7",
                               "G5:3 E5 C5:2 G5:2 | A5:3 F#5 D5:2 A5:2 | B5:3 A5 F#5:2 D5:2 | G5:4 E5:4 | "
                               "C6:3 B5 A5:2 E5:2 | D6:3 C6 A5:2 F#5:2 | G5:8 | F#5:4 B4:4"};

// ---- Bands. A pattern has sixteen steps: a digit is a note of the chord from below, "c" the whole chord, "r", "5" and
// "o" are root, fifth and octave of the bass, "x" a stroke and "." nothing.

struct Player {
  Instrument instrument;
  // Must have sixteen characters: Accompany reads that many without asking for the length.
  const char* pattern;
  double volume, pan, held;  // in steps
};

// The pad is struck once and held for 15 steps. In a bar such as "G+A" that alone would never
// sound the second chord, so Accompany strikes it at step 8.
const std::vector<Player> Parade{
    {Instrument::Piano, "0.2.3.2.0.2.3.2.", 0.2, -0.25, 3},  {Instrument::Pad, "c...............", 0.1, 0.1, 15},
    {Instrument::Guitar, "....c.......c...", 0.16, 0.35, 3}, {Instrument::Bass, "r..rr..5r..ro.5.", 0.31, 0, 2.4},
    {Instrument::Kick, "x.....x.x.....x.", 0.5, 0, 1},       {Instrument::Snare, "....x.......x..x", 0.2, 0.05, 1},
    {Instrument::Hat, "x.x.x.x.x.x.x.x.", 0.05, 0.3, 1}};
const std::vector<Player> Breeze{
    {Instrument::Guitar, "0..c..2.c..c..c.", 0.24, -0.3, 3}, {Instrument::Piano, "......c.......c.", 0.12, 0.3, 2},
    {Instrument::Bass, "r.....5.r.....5.", 0.31, 0, 5},      {Instrument::Shaker, "x.xxx.xxx.xxx.xx", 0.045, 0.35, 1},
    {Instrument::Kick, "x.......x.....x.", 0.28, 0, 1},      {Instrument::Clap, "....x.......x...", 0.05, -0.1, 1}};
// Here the pad is struck at steps 0 and 8 and held 7.5, so its own pattern follows a bar of two
// chords.
const std::vector<Player> Lamplight{{Instrument::Piano, "0...2...3...2...", 0.22, -0.2, 7},
                                    {Instrument::Pad, "c.......c.......", 0.12, 0.1, 7.5},
                                    {Instrument::Bass, "r.......5...r...", 0.27, 0, 7},
                                    {Instrument::Shaker, "....x.......x...", 0.03, 0.3, 1}};
const std::vector<Player> Sweets{
    {Instrument::Marimba, "0.2.1.2.0.2.3.2.", 0.26, -0.3, 1}, {Instrument::Guitar, "..c...c...c...c.", 0.16, 0.3, 1.4},
    {Instrument::Bass, "r...5...r...5.r.", 0.31, 0, 1.6},     {Instrument::Kick, "x...x...x...x...", 0.4, 0, 1},
    {Instrument::Clap, "....x.......x...", 0.12, 0.1, 1},     {Instrument::Hat, "..x...x...x...x.", 0.05, 0.3, 1}};
const std::vector<Player> Contest{
    {Instrument::Lead, "c..c..c.c..c..c.", 0.06, -0.35, 2}, {Instrument::Piano, "0123012301230123", 0.11, 0.35, 2},
    {Instrument::Pad, "c...............", 0.09, 0, 15},     {Instrument::Bass, "r.rrr.rrr.rro.5.", 0.31, 0, 1.4},
    {Instrument::Kick, "x...x..xx...x...", 0.52, 0, 1},     {Instrument::Snare, "....x.......x..x", 0.3, 0.05, 1},
    {Instrument::Hat, "x.xxx.xxx.xxx.xx", 0.05, 0.3, 1}};
const std::vector<Player> Rehearsal{{Instrument::Piano, "0.2.3.2.0.2.3.2.", 0.2, -0.2, 3},
                                    {Instrument::Pad, "c...............", 0.14, 0.1, 15},
                                    {Instrument::Bass, "r.......r.....5.", 0.30, 0, 6},
                                    {Instrument::Kick, "x.......x.......", 0.3, 0, 1},
                                    {Instrument::Shaker, "x.x.x.x.x.x.x.x.", 0.035, 0.3, 1}};
const std::vector<Player> Fireside{{Instrument::Guitar, "0.1.2.3.2.1.2.1.", 0.24, -0.25, 6},
                                   {Instrument::Pad, "c...............", 0.1, 0.15, 15},
                                   {Instrument::Bass, "r.........5.....", 0.25, 0, 9},
                                   {Instrument::Shaker, "....x.......x...", 0.03, 0.3, 1}};
const std::vector<Player> Solo{{Instrument::Piano, "0.2.3.2.0.2.3.2.", 0.22, -0.15, 5},
                               {Instrument::Pad, "c...............", 0.15, 0.1, 15},
                               {Instrument::Bass, "r.......r.......", 0.22, 0, 7.5}};

// The band is a reference, so the vector must outlive the song; those above live as long as the
// program. The transposition counts semitones and is added in Play to whatever is not a drum.
struct Song {
  const char *id, *shows;
  double tempo;
  int transposed;
  Instrument singer;
  double loud;  // of the melody
  const std::vector<Player>& band;
  std::vector<Verse> verses;
};

// AddMusic hands over functions that keep references to these songs, so the list is static: one
// returned by value would be gone after the loop there.
const std::vector<Song>& Songs() {
  static const std::vector<Song> songs{
      {"50002",
       "title: off into the afternoon",
       115,
       0,
       Instrument::Lead,
       0.34,
       Parade,
       {TitleOpening, TitleTheme, TitleBridge, TitleTheme}},
      {"10010", "first title: until tomorrow", 74, 0, Instrument::Flute, 0.34, Solo, {FarewellTheme, FarewellBridge}},
      {"10001",
       "home in the morning",
       104,
       0,
       Instrument::Flute,
       0.24,
       Breeze,
       {MorningTheme, MorningBridge, MorningTheme}},
      {"10002", "home in the evening", 76, 0, Instrument::Bell, 0.5, Lamplight, {EveningTheme, EveningAnswer}},
      {"10005",
       "sweets after school",
       132,
       0,
       Instrument::Marimba,
       0.55,
       Sweets,
       {PopTheme, PopBridge, PopTheme, PopBridge}},
      {"10015",
       "before the contest",
       104,
       0,
       Instrument::Flute,
       0.34,
       Rehearsal,
       {ContestTheme, ContestBridge, ContestTheme}},
      {"10016",
       "contest",
       138,
       0,
       Instrument::Lead,
       0.34,
       Contest,
       {ContestTheme, ContestTheme, ContestBridge, ContestTheme}},
      {"10017",
       "final round",
       152,
       0,
       Instrument::Lead,
       0.34,
       Contest,
       {FinalTheme, FinalTheme, FinalBridge, FinalTheme}},
      {"10024",
       "contest against a champion",
       146,
       2,
       Instrument::Lead,
       0.34,
       Contest,
       {ContestTheme, ContestBridge, ContestTheme, ContestBridge}},
      {"20001", "a good day ends", 94, 0, Instrument::Flute, 0.34, Rehearsal, {StoryTheme, StoryBridge, StoryTheme}},
      {"20002", "a letter from a friend", 84, 5, Instrument::Bell, 0.34, Fireside, {StoryTheme, StoryBridge}},
      {"20003", "on the way", 88, 0, Instrument::Bell, 0.34, Fireside, {CalmTheme, CalmBridge, CalmTheme}},
  };
  return songs;
}

struct Chord {
  int root, bass;
  std::vector<int> notes;  // from below, between F3 and A4
};

// Reads names such as "F#m7" or "A/C#": what follows the slash is the bass, then one or two
// letters are the root, and the rest picks the kind. A kind that is not in the table throws
// std::out_of_range.
Chord ChordOf(std::string name) {
  const auto pitch = [](const std::string& note) { return PitchOf(note + "0") % 12; };
  int bass = -1;
  // The slash has to go before the root is read, or "/C#" would end up in the kind.
  if (const auto slash = name.find('/'); slash != std::string::npos)
    bass = pitch(name.substr(slash + 1)), name.resize(slash);
  // Only a sign right behind the first letter belongs to the root: two letters for "Bbmaj7", one
  // for "Bm7".
  const auto rootEnd = name.size() > 1 && (name[1] == '#' || name[1] == 'b') ? 2 : 1;
  const int root = pitch(name.substr(0, rootEnd));
  static const std::map<std::string, std::vector<int>> Kinds{
      {"", {0, 4, 7}},         {"m", {0, 3, 7}},       {"7", {0, 4, 7, 10}}, {"m7", {0, 3, 7, 10}},
      {"maj7", {0, 4, 7, 11}}, {"add9", {0, 2, 4, 7}}, {"sus4", {0, 5, 7}}};
  Chord chord{root, bass < 0 ? root : bass, {}};
  for (int step : Kinds.at(name.substr(rootEnd))) {
    // Folds each note into 53 to 64, so that chords in a row stay close together. D starts as 50,
    // 54 and 57; 50 becomes 62, which leaves 54, 57 and 62 after sorting.
    int note = 48 + (root + step) % 12;
    while (note < 53) note += 12;
    chord.notes.push_back(note);
  }
  // Digits in a pattern count from below, and folding may have put the root on top.
  std::ranges::sort(chord.notes);
  return chord;
}

class Stage {
 public:
  // A step is a quarter of a beat, 60 / tempo / 4, or about 0.13 s at 115. The title song has 28
  // bars, hence 448 steps and a tape of about 58 s.
  explicit Stage(const Song& song) : song(song), step(15 / song.tempo), tape(Bars() * 16 * step, true) {}

  Clip Record() {
    int bar = 0;
    // Sing comes before the loop that moves the bar on, so the melody starts with the first chord
    // of its verse.
    for (auto& verse : song.verses) {
      Sing(verse.melody, bar);
      std::istringstream chords(verse.chords);
      for (std::string name; chords >> name; ++bar) Accompany(name, bar);
    }
    return tape.Finish(0.17);
  }

 private:
  // Splits the chords just as Record does, so the tape is as long as the bars played on it. It
  // runs while the tape is still being made and may use only members declared before that.
  int Bars() const {
    int bars = 0;
    for (auto& verse : song.verses) {
      std::istringstream chords(verse.chords);
      for (std::string name; chords >> name;) ++bars;
    }
    return bars;
  }

  void Sing(const char* melody, int bar) {
    std::istringstream notes(melody);
    double at = bar * 16;
    for (std::string note; notes >> note;) {
      if (note == "|") {
        // A note too long or too short would shift all that follows against the chords, so the
        // time at a bar line must be a multiple of 16.
        if (static_cast<int>(at) % 16) throw std::logic_error("A bar does not come out even: " + std::string(melody));
        continue;
      }
      // "A5:3" lasts 6 steps and a plain "A5" 2.
      const auto colon = note.find(':');
      const double length = 2 * (colon == std::string::npos ? 1 : std::stod(note.substr(colon + 1)));
      // Only the first letter is tested, so "-:2" is a rest as well; time moves on below for rests
      // too.
      if (note[0] != '-') {
        const double accent = static_cast<int>(at) % 8 == 0 ? 1.08 : 0.95;
        Play(song.singer, PitchOf(note.substr(0, colon)), at, length, song.loud * accent, 0.05, 0.45);
      }
      at += length;
    }
  }

  void Accompany(const std::string& names, int bar) {
    const auto plus = names.find('+');
    const auto first = ChordOf(names.substr(0, plus)),
               second = plus == std::string::npos ? first : ChordOf(names.substr(plus + 1));
    for (auto& player : song.band)
      for (int i = 0; i < 16; ++i) {
        // A digit past the top note of the chord starts again an octave higher: 3 on D, with 54,
        // 57 and 62, gives 54 + 12 = 66.
        const char sign = player.pattern[i];
        const auto& chord = i < 8 ? first : second;
        const double at = bar * 16 + i, loud = player.volume * (i % 4 == 0 ? 1 : 0.82);
        const auto play = [&](int pitch, double share = 1) {
          Play(player.instrument, pitch, at, player.held, loud * share, player.pan, 0.25);
        };
        // Keeps the root within one octave: E, pitch class 4, gives 28 and D#, 3, gives 39. For
        // "D/F#" the bass is 6 and the result 30.
        const int low = 28 + (chord.bass + 8) % 12;  // from E1 upwards
        if (sign == '.') {
          // A chord that changes within the bar is struck again where it would be held.
          if (i == 8 && plus != std::string::npos && player.held > 8)
            for (int note : second.notes) play(note, 0.5);
        } else if (sign == 'x') play(60);
        else if (sign == 'r') play(low);
        else if (sign == '5') play(low + 7);
        else if (sign == 'o') play(low + 12);
        else if (sign == 'c')
          for (int note : chord.notes) play(note, 0.5);
        else
          play(chord.notes[static_cast<std::size_t>(sign - '0') % chord.notes.size()] +
               12 * static_cast<int>((sign - '0') / static_cast<int>(chord.notes.size())));
      }
  }

  void Play(Instrument instrument, int pitch, double at, double length, double volume, double pan, double room) {
    // Counts as a drum whatever the enumeration has from Kick to Clap, so the order there matters.
    // Drums keep their pitch of 60 in a transposed song.
    const bool drum = instrument >= Instrument::Kick && instrument <= Instrument::Clap;
    if (!drum) pitch += song.transposed;
    // The key holds the pitch after transposing and the length in steps, which is enough because a
    // Stage has one tempo. The first access puts in an empty vector, and that is the sign to make
    // the note.
    auto& sound = played[{instrument, pitch, length}];
    if (sound.empty()) sound = Note(instrument, pitch, length * step);
    tape.Add(sound, at * step, volume, pan,
             instrument == Instrument::Bass || instrument == Instrument::Kick ? 0.02 : room);
  }

  // The order counts: members are made as declared, and the tape needs the song and the step for
  // its length.
  const Song& song;
  const double step;  // seconds of a sixteenth
  Tape tape;
  std::map<std::tuple<Instrument, int, double>, std::vector<float>> played;
};

}  // namespace

void AddMusic(Catalog& world) {
  for (auto& song : Songs())
    world.Sound(std::string("bundles/ASBM/") + song.id, song.shows, [&song] { return Stage(song).Record(); });
}

}  // namespace art
