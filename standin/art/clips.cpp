#include "standin/art/clips.h"

#include <algorithm>
#include <stdexcept>

#include "standin/art/motion.h"

namespace art {

namespace {

using enum Ease;
using art::Keep;

// ---- Poses of both arms, as turns of upper and lower arm

struct Arms {
  double left, leftFore, right, rightFore;
};
constexpr Arms Waving{0, 0, -118, -38}, Joyful{42, 96, -42, -96}, Startled{24, 58, -24, -58}, Drooping{-6, -6, 6, 6},
    Telling{0, 0, -16, -74}, Guarding{-12, -112, 12, 112}, Raised{0, 0, -150, -14}, Cheering{150, 14, -150, -14},
    Thinking{-4, -10, 22, 138}, Striking{-30, -20, -84, 20}, Akimbo{40, -84, -40, 84}, Folded{-14, -30, 14, 30},
    Explaining{0, 0, -14, -52};

Tracks Move(const Arms& arms, double from, double reach, double leave, double back) {
  return {Hold("arm_left", "turn", arms.left, from, reach, leave, back),
          Hold("forearm_left", "turn", arms.leftFore, from, reach, leave, back),
          Hold("arm_right", "turn", arms.right, from, reach, leave, back),
          Hold("forearm_right", "turn", arms.rightFore, from, reach, leave, back)};
}
Tracks Keep(const Arms& arms) {
  return {Keep("arm_left", "turn", arms.left), Keep("forearm_left", "turn", arms.leftFore),
          Keep("arm_right", "turn", arms.right), Keep("forearm_right", "turn", arms.rightFore)};
}

/// The name of each motion is the trigger that starts it.
std::vector<Motion> Everyday() {
  return {
      {"IdlingLoop", 4, true, Breath(4)},
      {"FirstCameraIn", 2.6, false,  // greets
       Breath(2.6) + Move(Waving, 0, 0.35, 2.1, 2.6) +
           Tracks{{"hand_right",
                   "turn",
                   {{0.3, 0}, {0.55, -16}, {0.85, 18}, {1.15, -16}, {1.45, 18}, {1.75, -10}, {2.1, 0}}},
                  Hold("head", "turn", 5, 0.1, 0.5, 2, 2.6)}},
      {"SecondCameraIn", 2.4, false,  // is happy
       Breath(2.4) + Move(Joyful, 0, 0.3, 1.9, 2.4) +
           Tracks{Hop(0.1, 34, 0.36), Hop(0.5, 22, 0.32), Hold("head", "turn", -5, 0.1, 0.5, 1.9, 2.4)}},
      {"ThirdCameraIn", 2, false,  // is surprised
       Breath(2) + Move(Startled, 0, 0.14, 1.4, 2) +
           Tracks{Hop(0, 26, 0.26), Hold("chest", "turn", 2.5, 0, 0.16, 1.4, 2),
                  Hold("head", "y", -6, 0, 0.12, 1.2, 2)}},
      {"Animation_1_In", 3, false,  // is sad
       Breath(3) + Move(Drooping, 0, 0.7, 2.3, 3) +
           Tracks{Hold("head", "turn", 8, 0, 0.8, 2.3, 3), Hold("head", "y", 9, 0, 0.8, 2.3, 3),
                  Hold("chest", "turn", 1.5, 0, 0.9, 2.3, 3)}},
      {"Animation_2_In", 3.2, false,  // tells something
       Breath(3.2) + Move(Telling, 0, 0.4, 2.7, 3.2) +
           Tracks{{"hand_right", "turn", {{0.4, 0}, {0.9, 14}, {1.4, -8}, {1.9, 12}, {2.7, 0}}},
                  {"head", "turn", {{0, 0}, {0.5, 3}, {1, -2}, {1.5, 3}, {2.1, -2}, {3.2, 0}}},
                  {"head", "y", {{0, 0}, {0.6, 4}, {0.9, 0}, {1.6, 4}, {1.9, 0}}}}},
      {"Animation_3_In", 3, false,
       Breath(3) + Move(Thinking, 0, 0.5, 2.5, 3) + Tracks{Hold("head", "turn", 6, 0, 0.6, 2.5, 3)}},  // thinks
      {"Animation_4_In", 2.6, false,
       Breath(2.6) + Move(Cheering, 0, 0.3, 2.1, 2.6) + Tracks{Hop(0.1, 40, 0.4)}},  // cheers
  };
}

/// What goes with a face in a story, so that a scene can be understood with the sound off.
std::vector<Motion> Gestures() {
  return {
      {"Gesture_Explain", 2.4, false,
       Breath(2.4) + Move(Explaining, 0, 0.35, 1.7, 2.4) +
           Tracks{{"head", "y", {{0, 0}, {0.2, 7}, {0.45, 0}, {0.7, 5}, {0.95, 0}}},
                  {"hand_right", "turn", {{0.3, 0}, {0.7, -12}, {1.2, 8}, {1.7, 0}}},
                  Hold("chest", "turn", -1.5, 0, 0.5, 1.7, 2.4)}},
      {"Gesture_Fidget", 3, false,
       Breath(3) + Move(Folded, 0, 0.5, 2.4, 3) +
           Tracks{Hold("head", "turn", 7, 0, 0.6, 2.3, 3), Hold("head", "y", 7, 0, 0.6, 2.3, 3),
                  {"root", "x", {{0, 0}, {0.7, -7}, {1.4, 7}, {2.1, -5}, {3, 0}}}}},
      {"Gesture_Insist", 2.6, false,
       Breath(2.6) + Move(Akimbo, 0, 0.22, 2.1, 2.6) +
           Tracks{Hop(0.05, 16, 0.2), Hold("chest", "turn", 2, 0, 0.2, 2, 2.6), Hold("head", "turn", -4, 0, 0.2, 2, 2.6)}},
      {"Gesture_Shrink", 2.4, false,
       Breath(2.4) + Move(Guarding, 0, 0.16, 1.8, 2.4) +
           Tracks{{"root", "x", {{0, 0}, {0.12, 26}, {0.3, 20}, {0.38, 25}, {0.46, 20}, {0.54, 25}, {0.62, 20}, {1.8, 20}, {2.4, 0}}},
                  Hold("head", "y", 9, 0, 0.14, 1.8, 2.4)}},
  };
}

std::vector<Motion> InBattle() {
  auto skill = [](const char* name, const Arms& arms, double step, const char* moment) {
    return Motion{
        name,
        1.5,
        false,
        Move({-arms.left * 0.3, 0, 38, -30}, 0, 0.25, 0.3, 0.4) + Move(arms, 0.34, 0.5, 1, 1.4) +
            Tracks{{"root", "x", {{0, 0}, {0.3, -step * 0.25}, {0.5, step, OutCubic}, {1, step, Linear}, {1.45, 0}}},
                   {"chest", "turn", {{0, 0}, {0.3, -7}, {0.5, 9, OutCubic}, {1, 6}, {1.4, 0}}}},
        {{0.5, moment, ""}, {1.4, "SPINE_EVENT_End", name}}};
  };
  return {
      skill("SequenceIn", Striking, 130, "san"),
      skill("SupportSequenceIn", Raised, 0, "san"),
      skill("ExtraSequenceIn", Cheering, 60, "esan"),
      {"DamageIn", 0.6, false,
       Move(Startled, 0, 0.08, 0.3, 0.6) + Tracks{{"root", "x", {{0, 0}, {0.1, -44, OutCubic}, {0.6, 0}}},
                                                  Hold("chest", "turn", -10, 0, 0.08, 0.25, 0.6),
                                                  Hold("head", "turn", -8, 0, 0.1, 0.25, 0.6)}},
      {"DamageLoop", 2, true,
       Breath(2) + Tracks{Keep("chest", "turn", 4), Keep("head", "turn", 7), Keep("head", "y", 8)} + Keep(Drooping)},
      {"GuardingIn", 0.35, false,
       Move(Guarding, 0, 0.3, 0.35, 9) +
           Tracks{Hold("root", "y", 0, 0, 0.3, 0.35, 9), Hold("chest", "turn", -3, 0, 0.3, 0.35, 9)}},
      {"GuardingLoop", 2, true, Breath(2) + Keep(Guarding) + Tracks{Keep("chest", "turn", -3)}},
      {"GuardingEnd", 0.35, false, Move(Guarding, -1, 0, 0, 0.35) + Tracks{Hold("chest", "turn", -3, -1, 0, 0, 0.35)}},
      {"VictoryIn", 0.9, false, Move(Raised, 0, 0.35, 0.9, 9) + Tracks{Hop(0.1, 60, 0.5)}},
      {"VictoryLoop", 2, true,
       Breath(2) + Keep(Raised) + Tracks{Sway("forearm_right", "turn", 2, -6, 6), Sway("root", "y", 2, 0, -8)}},
      {"DefeatedIn", 1, false,
       Move(Drooping, 0, 0.6, 1, 9) + Tracks{Hold("head", "turn", 12, 0, 0.7, 1, 9),
                                             Hold("head", "y", 12, 0, 0.7, 1, 9),
                                             Hold("chest", "turn", 7, 0, 0.8, 1, 9)}},
      {"DefeatedLoop", 3, true,
       Breath(3) + Keep(Drooping) + Tracks{Keep("head", "turn", 12), Keep("head", "y", 12), Keep("chest", "turn", 7)}},
  };
}

/// The small figure in the menu, which walks while the player is away, and falls asleep in the end.
std::vector<Motion> InTheMenu() {
  auto walk = [](const char* name, double step, double swing) {
    const auto leg = [&](const char* thigh, const char* shin, double way) {
      return Tracks{
          Sway(thigh, "turn", step, way * swing, -way * swing),
          {shin,
           "turn",
           {{0, 0}, {step * (way > 0 ? 0.25 : 0.75), swing * 1.2}, {step * (way > 0 ? 0.5 : 1), 0}, {step, 0}}}};
    };
    return Motion{
        name, step, true,
        Breath(step) + leg("thigh_left", "shin_left", 1) + leg("thigh_right", "shin_right", -1) +
            Tracks{Sway("arm_left", "turn", step, -swing * 0.7, swing * 0.9),
                   Sway("arm_right", "turn", step, -swing * 0.9, swing * 0.7), Sway("root", "y", step / 2, 0, -14)}};
  };
  return {walk("0_12hour", 0.9, 16),
          walk("12_720hour", 1.6, 10),
          {"720hour", 4, true,
           Breath(4) + Keep(Drooping) + Tracks{Sway("head", "turn", 4, 9, 14), Sway("head", "y", 4, 8, 16)}}};
}

}  // namespace

const std::vector<Timeline>& Motions() {
  static const std::vector<Timeline> motions = [] {
    std::vector<Timeline> all;
    for (auto& group : {Everyday(), Gestures(), InBattle(), InTheMenu()})
      for (auto& motion : group) all.push_back(Finished(motion));
    return all;
  }();
  return motions;
}

const Timeline& MotionNamed(const std::string& name) {
  const auto motion = std::ranges::find(Motions(), name, &Timeline::Name);
  if (motion == Motions().end()) throw std::invalid_argument("No motion " + name);
  return *motion;
}

}  // namespace art
