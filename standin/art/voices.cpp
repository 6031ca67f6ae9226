/*
 * Fills the catalog with voices and beeps that are computed from notes. AddVoices pairs students
 * with the tables of keys and moods, and gives the catalog a path, a description and a function
 * that makes the sound. For students that function asks a shared Studio, which lets Speak compose
 * one melody for each pair of speaker and mood and keeps the result. Robots bypass the Studio:
 * Beep makes their sound anew at each call.
 */
#include <array>
#include <map>
#include <memory>
#include <mutex>

#include "standin/art/battle/robots.h"
#include "standin/art/brush.h"
#include "standin/art/cast.h"
#include "standin/art/families.h"
#include "standin/art/sound.h"

namespace art {

namespace {

/// Students speak in small melodies of syllables, each with a pitch and colour of their own.
struct Mood {
  const char* name;
  // Also part of the seed in Speak: Brave and Worried both have 9, so they draw the same random
  // numbers and differ by pace, lift and ending.
  int syllables;
  double pace;    // seconds for each
  int lift;       // half tones above the usual pitch
  double melody;  // how far it wanders
  int ending;     // half tones by which the last syllable rises or falls
};

// The Studio tells moods apart by address, so the tables refer to these objects; a copy would be
// recorded again.
constexpr Mood Calm{"says something", 14, 0.145, 0, 3, -2}, Long{"tells something", 26, 0.14, 0, 3.5, -2},
    Greeting{"greets", 7, 0.13, 2, 4, 3}, Happy{"is happy", 10, 0.115, 4, 5, 4},
    Soft{"speaks softly", 12, 0.18, -2, 2.5, -3}, Call{"calls out", 5, 0.12, 5, 3, 5},
    Ouch{"is startled", 2, 0.11, 6, 2, -4}, Brave{"is sure of it", 9, 0.12, 1, 3, 2},
    Worried{"is worried", 9, 0.16, -1, 3, -4}, Yes{"answers", 3, 0.12, 2, 2, 3};

struct Line {
  const char* key;
  const Mood& mood;
};

/// What the game asks for by name.
constexpr Line System[] = {
    {"ReceiveCall", Greeting},    {"LeaveAlone", Soft},        {"NewYear", Long},        {"Valentine", Soft},
    {"WhiteDay", Happy},          {"AprilFool", Happy},        {"JuneBride", Calm},      {"Tanabata", Soft},
    {"Halloween", Happy},         {"Christmas", Long},         {"UserBirthday", Happy},  {"HomeMotion1", Greeting},
    {"HomeMotion2", Happy},       {"HomeMotion3", Brave},      {"HomeMotion4", Calm},    {"HomeMotion5", Calm},
    {"HomeMotion6", Soft},        {"HomeNormal1", Calm},       {"HomeNormal2", Long},    {"HomeNormal3", Calm},
    {"CharacterBirthday", Happy}, {"Introduction", Long},      {"EnhanceLevel", Happy},  {"LimitBreak1", Brave},
    {"LimitBreak2", Long},        {"EnhanceSkill", Brave},     {"EnhanceModule", Brave}, {"Present", Greeting},
    {"FavoritePresent", Happy},   {"EnhanceLikability", Soft}, {"QuestStart", Brave},    {"Title", Call},
    {"TitleShort", Call},         {"MazeStart", Brave},        {"MazeSuccess", Happy},   {"MazeFailure", Worried},
    {"MazeAdvance", Yes},         {"MazeSelect1", Yes},        {"MazeSelect2", Brave},
};

constexpr Line InBattle[] = {
    {"Victory", Happy},
    {"Defeat", Worried},
    {"ActiveSkill1", Call},
    {"ActiveSkill2", Call},
    {"PassiveSkill1", Yes},
    {"PassiveSkill2", Yes},
    {"EXSkill", Brave},
    {"Hit1", Ouch},
    {"Hit2", Ouch},
    {"Hit3", Ouch},
    {"Support", Yes},
    {"Jamming", Yes},
    {"Annihilated", Worried},
    {"Defeated", Ouch},
    {"ActionSkip", Yes},
    {"Worry", Worried},
    {"Praise", Happy},
    {"Appreciate", Greeting},
    {"Advantage", Brave},
    {"Struggle", Worried},
    {"Disadvantage", Worried},
    {"StartNormal", Brave},
    {"StartBoss", Brave},
    {"StartReply", Yes},
    {"StartFrightened", Worried},
    {"StartFrightenedReply", Greeting},
    {"StartConfident", Brave},
    {"StartConfidentReply", Call},
    {"StartNegative", Soft},
    {"StartNegativeReply", Greeting},
    {"PracticeEnd", Happy},
};

/// For lines of stories, by mood.
constexpr Line InStories[] = {{"calm", Calm},       {"long", Long}, {"greeting", Greeting}, {"happy", Happy},
                              {"soft", Soft},       {"call", Call}, {"startled", Ouch},     {"brave", Brave},
                              {"worried", Worried}, {"yes", Yes}};

/// Who rings the player's phone, by the number of the call in the world's data.
constexpr std::pair<const char*, const char*> Calls[] = {
    {"1", "100101"}, {"2", "100301"}, {"3", "100901"}, {"4", "101001"}, {"5", "100201"}};

/// All styles of a student have one voice.
const Student& Speaker(const Student& style) { return *std::ranges::find(Students(), style.name, &Student::name); }

Clip Speak(const Student& who, const Mood& mood) {
  // The student must be an element of Students() itself, since the distance from the first one is
  // the number that shapes voice, pace, instrument and melody. Reordering the list changes voices.
  const int number = static_cast<int>(&who - Students().data());
  const double voice = (who.boy ? 55 : 66) + 5 * Chance(number, 1),
               pace = mood.pace * (0.88 + 0.28 * Chance(number, 2));
  const auto instrument =
      std::array{Instrument::Blip, Instrument::Flute, Instrument::Blip, Instrument::Lead}[number % 4];
  // The last syllable lasts 1.6 paces and so runs 0.6 of a pace beyond the counted time. For a
  // pace of 0.18 that is 0.108 seconds, which the extra 0.35 has room for.
  Tape tape(mood.syllables * pace + 0.35, false);
  double at = 0, pitch = voice + mood.lift;
  for (int i = 0; i < mood.syllables; ++i) {
    // Seeds of two students stay apart while moods have fewer than 100 syllables. The offsets 40
    // and 80 below keep the three draws of a syllable apart for up to 40 syllables.
    const int seed = number * 100 + mood.syllables;
    // Half the distance to the home pitch is taken back before each random step, so the melody
    // does not drift away. From 4 above, a draw of 0.75 with a melody of 3 gives 4 - 2 + 1.5 = 3.5
    // above.
    pitch += (voice + mood.lift - pitch) * 0.5 + (Chance(seed, i) - 0.5) * 2 * mood.melody;
    // Long, with 26 syllables, rests at the 7th, 14th and 21st. Greeting has 7 and still sounds
    // its last one, which carries the ending.
    const bool last = i + 1 == mood.syllables, breath = i % 7 == 6 && !last;
    const double length = pace * (last ? 1.6 : 0.55 + 0.3 * Chance(seed, i + 40));
    if (!breath)
      tape.Add(Note(instrument, pitch + (last ? mood.ending : 0), length), at, 0.5 + 0.2 * Chance(seed, i + 80), 0,
               0.12);
    at += pace;
  }
  return tape.Finish(0.12, 1);
}

/// Many lines share a mood: it is recorded once.
class Studio {
 public:
  QByteArray Record(const Student& style, const Mood& mood) {
    // Styles with the same name lead to the same student, and so to the same take.
    auto& who = Speaker(style);
    Take* take;
    {
      // Guards the map only. Recording happens after the lock is released, so one slow take does
      // not hold up the others.
      std::scoped_lock lock(mutex);
      auto& place = takes[{&who, &mood}];
      if (!place) place = std::make_unique<Take>();
      take = place.get();
    }
    // Others who want the same take wait here until it is done. If recording throws, the next
    // caller tries again.
    std::call_once(take->once, [&] { take->sound = OggOf(Speak(who, mood)); });
    return take->sound;
  }

 private:
  struct Take {
    std::once_flag once;
    QByteArray sound;
  };
  std::mutex mutex;
  std::map<std::pair<const Student*, const Mood*>, std::unique_ptr<Take>> takes;
};

// ---- Robots

/// They have no words: they beep before they move.
struct Beeps {
  const char *key, *shows;
  std::vector<int> steps;  // half tones above their own pitch
};
const Beeps OfRobots[] = {{"ActiveSkill1", "begins", {0, 7}},
                          {"PassiveSkill1", "notices something", {4}},
                          {"EXSkill", "runs hot", {0, 4, 7, 12, 12}}};

Clip Beep(const Robot& robot, const Beeps& beeps) {
  constexpr double Pace = 0.11;
  // Kinds are 7 half tones apart; whatever is neither Dummy nor Pitcher gets 74.
  const int pitch = robot.kind == RobotKind::Dummy ? 60 : robot.kind == RobotKind::Pitcher ? 67 : 74;
  const double length = Pace * static_cast<double>(beeps.steps.size());
  Tape tape(length + 0.4, false);
  double at = 0;
  for (int step : beeps.steps) {
    // Each beep lasts 0.143 seconds while the next starts after 0.11, so they overlap. The fifth
    // of EXSkill ends at 0.583, on a tape of 0.95.
    tape.Add(Note(Instrument::Blip, pitch + step, Pace * 1.3), at, 0.5, 0, 0.15);
    at += Pace;
  }
  if (robot.kind == RobotKind::Teapot) tape.Add(Whoosh(1800, 5200, length + 0.15), 0, 0.25, 0, 0.2);  // steam
  return tape.Finish(0.12, 1);
}

}  // namespace

void AddVoices(Catalog& world) {
  // The functions given to the catalog share the Studio, which therefore outlives this call.
  const auto studio = std::make_shared<Studio>();
  // Student and mood are captured by reference, so pass lasting objects, not temporaries.
  const auto add = [&](const std::string& path, const Student& who, const Mood& mood) {
    world.File(path + ".ogg", std::string(who.name) + " " + mood.name,
               [studio, &who, &mood] { return studio->Record(who, mood); });
  };
  for (auto& who : Students()) {
    for (auto& line : System) add("bundles/ASCS/" + std::string(who.id) + "/" + line.key, who, line.mood);
    for (auto& line : InBattle) add("bundles/ASCB/" + std::string(who.id) + "/" + line.key, who, line.mood);
    for (auto& line : InStories) add("bundles/ASCM/" + std::string(who.id) + "/" + line.key, who, line.mood);
  }
  for (auto& robot : Robots()) {
    for (auto& beeps : OfRobots)
      world.File("bundles/ASCB/" + std::string(robot.id) + "/" + beeps.key + ".ogg",
                 std::string(robot.name) + " " + beeps.shows, [&] { return OggOf(Beep(robot, beeps)); });
  }
  for (auto& [call, id] : Calls)
    for (auto& line : InStories) add(std::string("bundles/ASTM/") + call + "/" + line.key, StudentOf(id), line.mood);
  // Seven files, but two recordings: odd numbers take Long, even ones Calm.
  for (int i = 1; i <= 7; ++i)
    add("bundles/ASS/Lumo_Contents_" + std::to_string(i), StudentOf("n10001"), i % 2 ? Long : Calm);
  add("bundles/ASS/Soveki_Contents_1", StudentOf("n10002"), Long);
}

}  // namespace art
