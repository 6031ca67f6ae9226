/*
 * Makes the short sounds of menus, battles and stories from tables of note names. AddSoundEffects
 * joins a folder to a row's name and hands the catalog a key, a description and a function that
 * calls Play on that row. Play splits the notes into steps, lays them on a tape one after another,
 * adds a gliding noise if the row asks for it, and returns the finished clip. It keeps nothing of
 * its own between calls, so the rows don't depend on one another.
 */
#include <algorithm>
#include <sstream>

#include "standin/art/families.h"
#include "standin/art/sound.h"

namespace art {

namespace {

/// A breath of noise that glides from one frequency to another.
struct Air {
  // A loudness of 0 means no air at all, which is what a row gets that leaves its last field out.
  // Play halves the value, so a 1 puts the noise on the tape at 0.5, a little under the 0.6 of a
  // note.
  double loud = 0, from = 1000, to = 1000;
};

/// A short run of notes, perhaps over a breath of air. Notes joined by "+" sound together.
struct Effect {
  // The name becomes the end of the asset key exactly as it is written, capitals included, so
  // changing its spelling changes the key.
  const char *name, *shows;
  Instrument instrument;
  const char* notes;
  double step;  // seconds from note to note
  Air air = {};
};

// The argument is the loudness alone; the glide is fixed. Rows that need another path, such as 250
// to 6500 for a rare card, write out all three numbers.
constexpr Air Rising(double loud) { return {loud, 500, 5000}; }
constexpr Air Falling(double loud) { return {loud, 4500, 500}; }

const Effect Effects[] = {
    // ---- Windows and buttons
    {"ok", "confirmed", Instrument::Marimba, "E5 B5", 0.07},
    {"ng", "refused", Instrument::Marimba, "E4 Eb4", 0.11},
    {"globalfooter", "a tap on the menu", Instrument::Marimba, "G5", 0.06},
    {"TabSwitch", "another tab", Instrument::Marimba, "D5", 0.05, {0.1, 2500, 5000}},
    {"OpenPop", "a window opens", Instrument::Bell, "C5 G5", 0.06, Rising(0.25)},
    {"OffPop", "a window is put aside", Instrument::Marimba, "G5 C5", 0.06, Falling(0.18)},
    {"ClosePop", "a window closes", Instrument::Marimba, "E5 A4", 0.06, Falling(0.2)},
    {"DeviceOpen", "the phone opens", Instrument::Bell, "E5 A5 B5", 0.07, Rising(0.3)},
    {"ChaekPop", "a check mark", Instrument::Marimba, "B5 E6", 0.05},
    {"PopPin", "a pin on the map", Instrument::Marimba, "A5 E6", 0.05},
    {"PinSabcon", "a pin opens", Instrument::Marimba, "E5 A5 C#6", 0.05},
    {"PopItemIn", "something is put in", Instrument::Marimba, "C5 F5", 0.05},
    {"PopDelete", "something is taken out", Instrument::Marimba, "F5 C5", 0.05},
    {"PopChat", "a bubble", Instrument::Blip, "A5 E6", 0.05},
    {"chat", "a message", Instrument::Bell, "E6 B5", 0.09},
    {"QuestLine", "a way on the map", Instrument::Marimba, "C5 D5 E5 G5", 0.045, Rising(0.2)},
    {"stamp", "a stamp", Instrument::Kick, "C4", 0.1, {0.3, 1800, 300}},
    {"RoginSound", "signed in", Instrument::Bell, "D5 F#5 A5 D6 F#6", 0.1, Rising(0.2)},

    // ---- Rewards and progress
    {"ItemGet", "a thing is received", Instrument::Bell, "C5 E5 G5 C6", 0.08},
    {"GetBonus", "a bonus", Instrument::Bell, "G5 B5 D6 G6 B6", 0.075, Rising(0.15)},
    {"CoinGet", "money", Instrument::Bell, "B5 E6", 0.07},
    {"unlock", "something opens up", Instrument::Bell, "A4 E5 A5 C#6+E6", 0.09, Rising(0.25)},
    {"missiion", "a mission is done", Instrument::Bell, "E5 G5 C6+E6", 0.1},
    {"notice_mission", "news of a mission", Instrument::Bell, "G5 C6", 0.11},
    {"notice_branch", "the story can turn", Instrument::Bell, "A5 D6 F6", 0.13},
    {"activity_start", "an activity begins", Instrument::Marimba, "G4 C5 E5 G5", 0.08, Rising(0.2)},
    {"activity_done", "an activity is done", Instrument::Bell, "C5 G5 E6 C6+G6", 0.11},
    {"date_done", "an outing ends", Instrument::Bell, "F5 A5 C6 E6+A6", 0.13},
    {"meinquest_gauge",
     "the story's gauge fills",
     Instrument::Marimba,
     "C5 D5 E5 F5 G5 A5 B5 C6 D6 E6",
     0.09,
     {0.25, 300, 4000}},
    {"meinquest_open", "a chapter opens", Instrument::Bell, "D5+A5 F#5 A5 D6+F#6", 0.15, Rising(0.25)},
    {"flashsale", "a sale for a short time", Instrument::Bell, "E6 C6 E6 G6", 0.08},

    // ---- Growth
    {"enhance_level", "a level up", Instrument::Bell, "C5 E5 G5 C6 E6+G6", 0.07, Rising(0.25)},
    {"enhance_bulklevel", "many levels up", Instrument::Bell, "C5 D5 E5 G5 A5 C6 D6 E6+G6", 0.055, Rising(0.3)},
    {"enhance_skill", "a skill grows", Instrument::Bell, "A4 E5 A5 B5+E6", 0.08, Rising(0.25)},
    {"enhance_school", "the school grows", Instrument::Bell, "F5 C6 A5 F6+A6", 0.11, Rising(0.2)},
    {"enhance_tuneup", "gear is tuned", Instrument::Marimba, "E5 E5 B5 E6", 0.07, {0.25, 2500, 4500}},
    {"levelup_love", "closer friends", Instrument::Bell, "F5 A5 C6 E6+A6", 0.14},
    {"limitbreak", "a limit is broken", Instrument::Bell, "A4+E5 A5 C#6 E6+A6", 0.13, {0.45, 250, 6000}},
    {"limitbreak_start", "a limit begins to break", Instrument::Marimba, "A3 A4 E5 A5", 0.12, {0.45, 200, 3000}},
    {"limitbreak_text", "the word appears", Instrument::Bell, "E6+A6", 0.1, {0.35, 5000, 900}},
    {"limitbreak_rarity", "a higher rarity", Instrument::Bell, "C#6 E6 A6 C#7", 0.09, Rising(0.2)},

    // ---- Gacha
    {"Gacha_Start", "the draw begins", Instrument::Bell, "D5 A5 D6", 0.12, {0.4, 250, 4500}},
    {"Gacha_Zoom", "closer", Instrument::Marimba, "D4", 0.1, {0.6, 300, 6000}},
    {"Gacha_Comment", "a comment", Instrument::Blip, "E5 G5", 0.08},
    {"Gacha_Folder", "a folder opens", Instrument::Marimba, "G4 D5", 0.08, {0.35, 3000, 900}},
    {"Gacha_Choise", "a choice", Instrument::Bell, "B5 F#6", 0.08},
    {"Gacha_KiraKira", "glitter", Instrument::Bell, "E6 G#6 B6 E7 B6 G#6 E7", 0.06},
    {"Gacha_OneCard", "one card", Instrument::Marimba, "A5", 0.06, {0.35, 4000, 1200}},
    {"Gacha_10Cards", "ten cards", Instrument::Marimba, "A5 B5 C6 D6 E6 F6 G6 A6", 0.055, {0.35, 4000, 1200}},
    {"Gacha_Chance", "a good sign", Instrument::Bell, "G5 B5 D6 G6 D6 G6", 0.09, Rising(0.25)},
    {"Gacha_Call", "the phone rings", Instrument::Bell, "E6 C6 E6 C6 E6 C6 E6 C6", 0.07},
    {"Gacha_CardSlide", "a card slides", Instrument::Marimba, "C6", 0.04, {0.45, 2500, 5500}},
    {"Gacha_RorSrCardOpen", "a card turns", Instrument::Bell, "C5 G5 C6", 0.07, Rising(0.3)},
    {"Gacha_SsrCardOpen", "a rare card turns", Instrument::Bell, "D5+A5 D6 F#6 A6 D7", 0.08, {0.45, 250, 6500}},
    {"Gacha_RBioOpen", "a student steps forward", Instrument::Bell, "C5 E5 G5", 0.1},
    {"Gacha_SrBioOpen", "a student steps forward, brighter", Instrument::Bell, "C5 E5 G5 C6", 0.1, Rising(0.2)},
    {"Gacha_SsrBioOpen",
     "a student steps forward, brightest",
     Instrument::Bell,
     "D5+F#5 A5 D6 F#6+A6 D7",
     0.12,
     {0.35, 250, 6500}},
    {"Gacha_Promotion", "a card becomes rarer", Instrument::Bell, "C5 C#5 D5 Eb5 E5 G5 C6+E6", 0.07, {0.4, 250, 6000}},
    {"Gacha_Freeze", "everything stands still", Instrument::Bell, "B6 E6", 0.16, {0.4, 6000, 250}},
};

// Where a row has several blows, the air is still one glide over the whole run: Battle_Strike2 has
// three steps of 0.21 s, so its noise falls from 5200 to 300 in 0.63 s.
const Effect InBattle[] = {
    {"Battle_APPP", "points are gained", Instrument::Marimba, "E5 A5", 0.05},
    {"Battle_EP", "energy is gained", Instrument::Bell, "A5 E6", 0.06},
    {"Battle_EXGage", "the special skill is ready", Instrument::Bell, "A4 C#5 E5 A5 C#6+E6", 0.06, Rising(0.3)},
    {"Battle_MGDeath", "out of the contest", Instrument::Marimba, "E5 C5 A4 E4", 0.1, Falling(0.35)},
    {"Battle_Start", "a contest begins", Instrument::Bell, "D5+A5 D5+A5 F#5+D6", 0.16, Rising(0.5)},
    {"Battle_Boss", "a strong opponent", Instrument::Piano, "D3+A3 D3+A3 Eb3+Bb3 D3+A3", 0.2, Falling(0.5)},
    {"Battle_Memory", "photographs are put up", Instrument::Bell, "E5 G5 C6 E6", 0.12, Rising(0.2)},
    {"Battle_Ready", "a skill begins", Instrument::Bell, "A5 E6", 0.04, Rising(0.2)},
    {"Battle_Strike", "a blow", Instrument::Kick, "C4+G3", 0.1, {0.9, 5200, 300}},
    {"Battle_Strike2", "two blows", Instrument::Kick, "C4+G3 C4 C4+G3", 0.21, {0.9, 5200, 300}},
    {"Battle_Strike3", "three blows", Instrument::Kick, "C4 C4 C4 C4 C4+G3", 0.19, {0.9, 5200, 260}},
    {"Battle_Hit", "a hit", Instrument::Kick, "G4+C4", 0.06, {0.7, 3800, 400}},
    {"Battle_Throw", "something is thrown", Instrument::Marimba, "G5 D6", 0.03, Rising(0.7)},
    {"Battle_Cast", "light gathers and breaks out", Instrument::Bell, "A4 C5 E5 A5 C#6+E6", 0.1, Rising(0.6)},
    {"Battle_Finale", "the end of a special skill", Instrument::Kick, "C4+G3+C3 C4 C4+G3", 0.14, {1, 6500, 160}},
    {"Battle_Guard", "a guard holds", Instrument::Bell, "B5+E5", 0.06, {0.4, 2500, 700}},
    {"Battle_Heal", "healing", Instrument::Bell, "C5 E5 G5 B5 E6", 0.07, Rising(0.15)},
    {"Battle_Cheer", "stronger for a while", Instrument::Bell, "G4 C5 E5 G5", 0.06, Rising(0.35)},
    {"Battle_Cover", "a shield", Instrument::Bell, "E5 B5+E6", 0.09, Rising(0.25)},
    {"Battle_Hinder", "weaker for a while", Instrument::Marimba, "E5 C5 Ab4 F4", 0.07, Falling(0.3)},
    {"Battle_Result_Victory", "won", Instrument::Bell, "D5 D5 D5 A5+D6 G5 A5 F#6+D6", 0.14},
    {"Battle_Result_Defeat", "lost", Instrument::Piano, "A4 G4 F4 D4", 0.26},
};

// Steps can be far longer here than in the menus: the bell has eight of 0.5 s, a run of 4 s on a
// tape of 4.8 s.
const Effect InStories[] = {
    {"door", "a door", Instrument::Kick, "G4", 0.1, {0.3, 1400, 300}},
    {"bell", "the school bell", Instrument::Bell, "E5 C5 D5 G4 G4 D5 E5 C5", 0.5},
    {"steps", "steps", Instrument::Kick, "C4 C4 C4 C4", 0.3},
    {"wind", "wind", Instrument::Pad, "C3", 0.1, {0.9, 350, 900}},
    {"phone", "a phone", Instrument::Bell, "B5 G5 B5 G5 B5 G5", 0.09},
    {"applause", "applause", Instrument::Clap, "C4 C4 C4 C4 C4 C4 C4 C4 C4 C4 C4 C4", 0.085, {0.3, 1500, 2500}},
    {"surprise", "surprise", Instrument::Marimba, "C6 F#6", 0.05},
    {"idea", "an idea", Instrument::Bell, "G5 D6 G6", 0.09},
};

Clip Play(const Effect& effect) {
  std::vector<std::string> steps;
  std::istringstream notes(effect.notes);
  // Splits at white space only. Chords stay whole, because the run is counted in steps and not in
  // notes.
  for (std::string step; notes >> step;) steps.push_back(step);
  // The time from the first note to the end of the last step. The two steps of 0.07 s in "ok" make
  // 0.14 s.
  const double run = effect.step * static_cast<double>(steps.size());
  // Leaves room after the run for the sound to die away, less for marimba and kick than for the
  // others; "ok" gets 0.49 s. The last step begins before the run ends and its notes are given 0.3
  // s, so they fit on the tape either way.
  Tape tape(run + (effect.instrument == Instrument::Marimba || effect.instrument == Instrument::Kick ? 0.35 : 0.8),
            false);
  double at = 0;
  for (auto& step : steps) {
    std::istringstream together(step);
    // All notes of a step start together. A step that reaches the end of the run gets 0.3 s, an
    // earlier one the length of a step but no less than 0.08 s. In "ok", E5 starts at 0 with 0.08
    // s and B5 at 0.07 with 0.3 s, so the two overlap a little.
    for (std::string note; std::getline(together, note, '+');)
      tape.Add(Note(effect.instrument, PitchOf(note), at + effect.step >= run ? 0.3 : std::max(0.08, effect.step)), at,
               0.6, 0, 0.3);
    at += effect.step;
  }
  // The air starts with the first note and lasts as long as the run, but at least 0.22 s.
  // TabSwitch runs for only 0.05 s and so gets 0.22 s, still within its tape of 0.4 s.
  if (effect.air.loud > 0)
    tape.Add(Whoosh(effect.air.from, effect.air.to, std::max(0.22, run)), 0, effect.air.loud * 0.5, 0, 0.3);
  return tape.Finish(0.12);
}

}  // namespace

void AddSoundEffects(Catalog& world) {
  const auto add = [&](const char* folder, const auto& effects) {
    // The function given to the catalog holds a reference to the row, not a copy. That works
    // however late it is called, because the tables last as long as the program; rows local to
    // this function would not.
    for (auto& effect : effects)
      world.Sound(folder + std::string(effect.name), effect.shows, [&effect] { return Play(effect); });
  };
  // The folders end in a slash because the name is joined on as it is: the first key is
  // bundles/Local/SoundEffects/ok.
  add("bundles/Local/SoundEffects/", Effects);
  add("bundles/SE/", InBattle);
  add("bundles/ASASE/", InStories);
}

}  // namespace art
