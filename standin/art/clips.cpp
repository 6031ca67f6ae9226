/*
 * Builds the motions of a student from key stances set at points in time. RestOf picks one of
 * eight resting stances from the student's attribute and `boy`; Through turns timed stances into
 * tracks, face tracks are added to them, and Finished makes the Timeline. Idling and greeting are
 * made anew for each student, while the rest is built once per resting stance and kept in
 * MotionsFrom. That store is keyed by the address of the stance in Rests, so a resting stance has
 * to be passed on by reference, not as a copy.
 */
#include "standin/art/clips.h"

#include <algorithm>
#include <array>
#include <functional>
#include <map>
#include <stdexcept>
#include <string_view>
#include <utility>

#include "standin/art/motion.h"
#include "standin/art/stance.h"

namespace art {

namespace {

using enum Ease;

// Palm and Waving are the same open hand, as are Flat and AtFace the same flat one; they differ in
// depth alone.
constexpr Grip Palm{Hand::Open}, Fist{Hand::Fist}, Flat{Hand::Flat}, AtFace{Hand::Flat, Depth::Over},
    FingerAtFace{Hand::Point, Depth::Over}, Waving{Hand::Open, Depth::Over}, Hidden{Hand::Easy, Depth::Behind};

// ---- How they stand. The weight is on one leg, the other one rests.

constexpr Stance OnLeft{.shift = -13,
                        .tilt = 2.4,
                        .chest = -1.2,
                        .head = 2.5,
                        .armLeft = 3,
                        .foreLeft = -4,
                        .armRight = -2,
                        .foreRight = 10,
                        .legRight = -5,
                        .kneeRight = 7},
    OnRight{.shift = 13,
            .tilt = -2.4,
            .chest = 1.2,
            .head = -2.5,
            .armLeft = 2,
            .foreLeft = -10,
            .armRight = -3,
            .foreRight = 4,
            .legLeft = 5,
            .kneeLeft = -7};

/// A stance of its own, from the waist up, on the legs of another one.
Stance On(const Stance& legs, Stance above) {
  // Shift, tilt, chest and legs are summed, so a chest of -3 on OnLeft becomes -4.2. Head and arms
  // of `legs` are dropped: LookingUp keeps its head at -4, without the -2.5 of OnRight. A stance
  // put on legs therefore has to say itself what its arms do.
  above.shift += legs.shift, above.tilt += legs.tilt, above.chest += legs.chest;
  above.legLeft += legs.legLeft, above.kneeLeft += legs.kneeLeft;
  above.legRight += legs.legRight, above.kneeRight += legs.kneeRight;
  return above;
}

// In these stances each arm is given either by its angles or by a Reach, not by both. A Reach has
// negative y for a raised hand, as in Stretched. They are built at start-up in the order of the
// file, so a stance must stand below those it is made from.
const Stance
    LookingUp = On(
        OnRight,
        {.twist = 5, .head = -4, .look = 16, .nod = -13, .armLeft = 2, .foreLeft = -8, .armRight = -3, .foreRight = 4}),
    HandsHidden = On(OnRight, {.chest = 1,
                               .twist = 6,
                               .head = -5,
                               .look = 10,
                               .nod = 2,
                               .left = Hidden,
                               .right = Hidden,
                               .toLeft = Reach{-38, 30, 0.1},
                               .toRight = Reach{38, 30, 0.1}}),
    HandOnHip = On(OnRight, {.chest = -1,
                             .twist = -4,
                             .head = 3,
                             .look = -8,
                             .armLeft = 3,
                             .foreLeft = -6,
                             .right = Fist,
                             .toRight = Reach{76, 18, 0.08}}),
    AtTheHair = On(OnLeft, {.twist = 6,
                            .head = 7,
                            .look = 14,
                            .nod = 4,
                            .armLeft = 3,
                            .foreLeft = -6,
                            .right = AtFace,
                            .toRight = Reach{104, -238, 0.3}}),
    Thoughtful = On(OnLeft, {.twist = 6,
                             .head = 6,
                             .look = 13,
                             .nod = -8,
                             .left = Flat,
                             .right = FingerAtFace,
                             .toLeft = Reach{28, -62, 0.25},
                             .toRight = Reach{32, -222, 0.42}}),
    Stretched = On(OnLeft, {.tall = 0.012,
                            .chest = -5,
                            .shrug = 8,
                            .head = -6,
                            .look = -8,
                            .nod = -14,
                            .left = Fist,
                            .right = Fist,
                            .toLeft = Reach{-96, -392},
                            .toRight = Reach{70, -430}}),
    ArmsFolded = On(OnRight, {.twist = -4,
                              .shrug = 3,
                              .head = 4,
                              .look = -12,
                              .nod = 2,
                              .left = Flat,
                              .right = Flat,
                              .toLeft = Reach{44, -92, 0.22},
                              .toRight = Reach{-44, -78, 0.22}}),
    Clasped = On(OnLeft, {.head = 5,
                          .look = 6,
                          .nod = 7,
                          .left = Flat,
                          .right = Flat,
                          .toLeft = Reach{-8, 44, 0.1},
                          .toRight = Reach{10, 40, 0.1}}),
    // The other hand is on the hip.
    SignAtTheEye = On(OnLeft, {.chest = -3,
                               .twist = 5,
                               .shrug = 3,
                               .head = 9,
                               .look = 5,
                               .nod = -2,
                               .left = Fist,
                               .right = {Hand::Peace, Depth::Over},
                               .toLeft = Reach{-74, 18, 0.08},
                               .toRight = Reach{166, -306, 0.04}});

// Works on a copy, so the shared stances stay as they are. In the changes below `=` replaces a
// value and `+=` moves it from where it was. Going through toLeft or toRight with `->` needs a
// stance that has that Reach, as both may be empty.
Stance Changed(Stance stance, const std::function<void(Stance&)>& change) {
  change(stance);
  return stance;
}

Stance Mirrored(Stance s) {
  // These members point sideways, so their sign turns. Others, such as sunk, nod or shrug, are the
  // same in a mirror and are left alone. A new sideways member of Stance would have to be added
  // here, or to the pairs below if it exists per side.
  for (auto part : {&Stance::x, &Stance::lean, &Stance::shift, &Stance::tilt, &Stance::chest, &Stance::twist,
                    &Stance::head, &Stance::look})
    s.*part = -(s.*part);
  // Limbs change sides and sign at once. exchange puts the negated left value on the right and
  // hands back the old right one, so neither is lost. With the arms included, OnRight mirrored is
  // exactly OnLeft: its legLeft 5 and kneeLeft -7 become legRight -5 and kneeRight 7.
  for (auto [left, right] : {std::pair{&Stance::armLeft, &Stance::armRight},
                             {&Stance::foreLeft, &Stance::foreRight},
                             {&Stance::wristLeft, &Stance::wristRight},
                             {&Stance::legLeft, &Stance::legRight},
                             {&Stance::kneeLeft, &Stance::kneeRight}})
    s.*left = -std::exchange(s.*right, -(s.*left));
  // Grips have no direction and are just swapped. A Reach also has its x turned: the fist of
  // FistOnHip at 76, 18 on the right ends up at -76, 18 on the left. An empty one stays empty.
  std::swap(s.left, s.right);
  std::swap(s.toLeft, s.toRight);
  for (auto* to : {&s.toLeft, &s.toRight})
    if (*to) (*to)->x = -(*to)->x;
  return s;
}

/// How somebody stands when nothing happens tells who they are: whatever they do begins and ends there.
const Stance HandsBehind = On(OnRight, {.head = -3,
                                        .look = 4,
                                        .left = Hidden,
                                        .right = Hidden,
                                        .toLeft = Reach{-38, 30, 0.1},
                                        .toRight = Reach{38, 30, 0.1}}),
             FistOnHip = On(OnRight, {.chest = -1,
                                      .head = -3,
                                      .look = 3,
                                      .armLeft = 3,
                                      .foreLeft = -6,
                                      .right = Fist,
                                      .toRight = Reach{76, 18, 0.08}}),
             HandsTogether = On(OnLeft, {.head = 4,
                                         .nod = 3,
                                         .left = Flat,
                                         .right = Flat,
                                         .toLeft = Reach{-8, 44, 0.1},
                                         .toRight = Reach{10, 40, 0.1}}),
             HoldsElbow = On(OnLeft, {.twist = 3,
                                      .head = 3,
                                      .look = 3,
                                      .armRight = -3,
                                      .foreRight = 4,
                                      .left = Flat,
                                      .toLeft = Reach{64, -44, 0.15}});
// RestOf counts on this order: four stances, then their mirror images in the same order, four
// places further on. The addresses of these elements are the keys in MotionsFrom.
const std::array Rests{HandsBehind,           FistOnHip,           HandsTogether,           HoldsElbow,
                       Mirrored(HandsBehind), Mirrored(FistOnHip), Mirrored(HandsTogether), Mirrored(HoldsElbow)};

/// Half of them stand on the other leg.
const Stance& RestOf(const Student& who) {
  // As a string_view the attribute is compared by its text; two plain char pointers would be
  // compared by address.
  const std::string_view kind = who.attribute;
  // Attributes that are not named here get the last stance, HoldsElbow. A shy boy gets 2 + 4 = 6,
  // which is HandsTogether mirrored.
  const int rest = kind == "cute" ? 0 : kind == "comical" || kind == "aggressive" ? 1 : kind == "shy" ? 2 : 3;
  return Rests[rest + (who.boy ? 4 : 0)];
}

/// Everybody breathes, looks around and changes legs; what they do with their hands tells who they are.
Motion Idling(const Student& who) {
  // The two poses in between are chosen apart from each other: "aggressive" folds the arms and
  // then stretches, "comical" hides the hands and then stretches, "smart" folds the arms and then
  // looks thoughtful. Both are references to the shared stances, so nothing is copied until the
  // steps are made.
  const std::string_view kind = who.attribute;
  const auto &rest = RestOf(who),
             &first = kind == "aggressive" || kind == "smart" || kind == "clever" ? ArmsFolded
                      : kind == "cute"                                            ? Clasped
                                                                                  : HandsHidden,
             &second = kind == "cute"                              ? AtTheHair
                       : kind == "comical" || kind == "aggressive" ? Stretched
                                                                   : Thoughtful;
  // The look is set outright while the other values move from the rest, so everybody looks to the
  // same side, those with a mirrored rest too.
  const auto aside =
      Changed(rest, [](Stance& s) { s.twist -= 6, s.chest -= 1, s.head += 4, s.look = -22, s.nod -= 4; });
  // Needs an id of at least six characters. The remainder is 0 to 5, so the factor runs from 1 to
  // 1.2. With the digits 1 and 2 in those places it is (49 * 3 + 50) % 6 = 5, and the loop takes
  // 28.32 seconds instead of 23.6.
  const double own = 1 + 0.04 * ((who.id[3] * 3 + who.id[5]) % 6);  // friends don't move at once
  // The same stance twice in a row is a pause; the gap to the next stance is the time for the
  // movement. The first and the last step are both the rest, so the loop closes without a jump.
  std::vector<Step> steps{{0, rest},      {1.4, rest},   {2.3, aside},     {3.7, aside},    {4.7, rest},
                          {6.2, OnLeft},  {7.6, OnLeft}, {8.6, LookingUp}, {10, LookingUp}, {11, OnRight},
                          {12.4, first},  {15.6, first}, {17, rest},       {19, rest},      {20.2, second},
                          {22.4, second}, {23.6, rest}};
  // Stretched before the length is read below, so that the length of the loop and its last step
  // stay equal.
  for (auto& step : steps) step.time *= own;
  return {"IdlingLoop", steps.back().time, true, Through(steps)};
}

/// Goes through a motion and returns to rest.
Motion Once(const Stance& rest, const char* name, std::vector<Step> steps, double back, const Tracks& more = {}) {
  // Callers give just the middle part, with times after 0 and in rising order. The rest is put
  // before it at 0 and behind it after `back` seconds: ThirdCameraIn has its last step at 1.9 and
  // takes 2.5 seconds. As both ends are the rest, such motions can follow one another and the
  // loops that begin there.
  steps.insert(steps.begin(), {0, rest});
  steps.push_back({steps.back().time + back, rest});
  // Read while the steps are still here; the next line moves them away.
  const double length = steps.back().time;
  return {name, length, false, Through(std::move(steps)) + more};
}

/// How somebody greets: a hand, or both, goes to and fro, with the whole body in it, while they say hello and then beam.
struct Greets {
  // `beat` is the time from one stance to the other, so there and back takes two. `hello` is the
  // face while the mouth talks, `beams` and `smile` are the face and mouth afterwards.
  Stance to, fro;
  double beat;
  Face hello, beams;
  Opened smile;
};

// Attributes without a branch of their own get the one-handed wave at the end. Each second stance
// is a change of the first, so whatever it doesn't mention, such as the legs or the other hand,
// keeps still during the greeting.
Greets GreetsLike(std::string_view kind) {
  if (kind == "cute") {
    const Stance both = On(OnLeft, {.tall = 0.01,
                                    .chest = -2,
                                    .shrug = 6,
                                    .head = 8,
                                    .nod = -2,
                                    .left = Waving,
                                    .right = Waving,
                                    .toLeft = Reach{-196, -262},
                                    .toRight = Reach{196, -262}});
    return {both,
            Changed(both,
                    [](Stance& s) {
                      // Both hands come in by the same amount, from 196 to 162 on either side,
                      // while the body dips and the head tips from 8 to -8.
                      s.sunk += 14, s.head = -8, s.toLeft->x += 34, s.toRight->x -= 34;
                      s.wristLeft = 16, s.wristRight = -16;
                    }),
            0.24,
            Face::Delighted,
            Face::Delighted,
            Opened::Open};
  }
  if (kind == "comical") {
    const Stance high = On(OnLeft, {.tall = 0.015,
                                    .chest = -5,
                                    .shrug = 5,
                                    .head = 8,
                                    .nod = -6,
                                    .left = Fist,
                                    .right = Waving,
                                    .toLeft = Reach{-74, 18, 0.08},
                                    .toRight = Reach{238, -392}});
    return {high,
            Changed(high,
                    [](Stance& s) {
                      // A wide swing: the hand goes from 238, -392 to 122, -428, so it passes
                      // higher on the inner side, and the chest turns from leaning one way to the
                      // other.
                      s.sunk += 16, s.chest = 3, s.head = -4, s.toRight->x -= 116, s.toRight->y -= 36;
                      s.wristRight = -18;
                    }),
            0.28,
            Face::Delighted,
            Face::Custom,
            Opened::Open};
  }
  if (kind == "aggressive") {
    // The sign is also the pose of victory in InBattle, so a change to SignAtTheEye shows in both
    // places. Here it moves out from 166, -306 to 196, -320.
    return {SignAtTheEye,
            Changed(SignAtTheEye, [](Stance& s) { s.sunk += 8, s.head = 3, s.toRight->x += 30, s.toRight->y -= 14; }),
            0.46,
            Face::Normal,
            Face::Delighted,
            Opened::Open};
  }
  if (kind == "shy") {
    const Stance small = On(OnLeft, {.twist = 5,
                                     .shrug = 8,
                                     .head = 8,
                                     .look = 7,
                                     .nod = 7,
                                     .left = Flat,
                                     .right = Waving,
                                     .toLeft = Reach{24, -84, 0.22},
                                     .toRight = Reach{156, -190, 0.2, 0.1}});
    // The hand hardly moves, 8 to the side; the wave comes from the wrist. The mouth closes
    // afterwards instead of staying open.
    return {small,
            Changed(small, [](Stance& s) { s.nod = 4, s.toRight->x -= 8, s.wristRight = -20; }),
            0.2,
            Face::Shy,
            Face::Delighted,
            Opened::Closed};
  }
  if (kind == "smart") {
    const Stance hand =
        On(OnRight,
           {.head = 3, .nod = -2, .armLeft = 4, .foreLeft = -8, .right = Flat, .toRight = Reach{-14, -134, 0.25}});
    // Here the second stance is a bow rather than a wave. With a beat of 0.6 the loop in Greeting
    // fits one round, so there is a single bow, reached at 1.1 seconds and over at 1.7.
    return {hand,
            Changed(hand, [](Stance& s) { s.sunk += 10, s.shrug = -6, s.head = 5, s.nod = 18, s.bow = 22; }),
            0.6,
            Face::Normal,
            Face::Delighted,
            Opened::Closed};
  }
  const Stance wave = On(OnLeft, {.tall = 0.006,
                                  .chest = -3,
                                  .twist = 5,
                                  .shrug = 3,
                                  .head = 4,
                                  .look = 6,
                                  .nod = -2,
                                  .armLeft = 8,
                                  .foreLeft = -16,
                                  .left = Flat,
                                  .right = Waving,
                                  .toRight = Reach{240, -268}});
  return {wave,
          Changed(wave, [](Stance& s) { s.head = 8, s.toRight->x -= 46, s.toRight->y -= 16, s.wristRight = -14; }),
          0.26,
          Face::Normal,
          Face::Delighted,
          Opened::Half};
}

// All greetings last 2.2 + 0.6 = 2.8 seconds, whatever their beat; a slower one has fewer rounds.
Motion Greeting(const Student& who) {
  const auto& rest = RestOf(who);
  const auto greets = GreetsLike(who.attribute);
  // A small dip before the hand goes up gives the movement its start. OutBack then runs a little
  // past the stance and settles into it.
  std::vector<Step> steps{{0.14, Changed(rest, [](Stance& s) { s.sunk = 8, s.nod = 5, s.head = -2; }), OutQuad},
                          {0.5, greets.to, OutBack}};
  // Whole rounds are added while they end before 2 seconds, so the last stance is `to` again and
  // the step at 2.2 merely holds it. A beat of 0.26 gives two rounds, ending at 1.54; 0.2 gives
  // three, ending at 1.7. A beat of 0 would not end.
  while (steps.back().time + 2 * greets.beat < 2)
    for (auto* stance : {&greets.fro, &greets.to}) steps.push_back({steps.back().time + greets.beat, *stance});
  steps.push_back({2.2, greets.to});
  std::vector<Expression> looks;
  // The mouth changes between half and fully open every 0.14 seconds, beginning half open, as if
  // talking. The talking ends at 1.12 seconds, when the next look takes over.
  for (int part = 0; part < 8; ++part)
    looks.push_back({part * 0.14, greets.hello, Opened::Open, Face::Delighted, part % 2 ? Opened::Open : Opened::Half});
  looks.push_back({8 * 0.14, greets.beams, Opened::Open, Face::Delighted, greets.smile});
  return Once(rest, "FirstCameraIn", std::move(steps), 0.6, Acting(looks));
}

// The names given to these motions are what MotionOf looks for. Stances made without On, such as
// down, up, crouched and jump, have no weight on one side, as fits a crouch or a leap from both
// feet; those that are held at the end stand on one leg again.
std::vector<Motion> Everyday(const Stance& rest) {
  // Is happy: crouches, jumps with both arms up, and holds both fists before the chest.
  const Stance down{.sunk = 46,
                    .chest = 2,
                    .nod = 12,
                    .left = Fist,
                    .right = Fist,
                    .toLeft = Reach{-62, -96, 0.15, 0.3},
                    .toRight = Reach{62, -96, 0.15, 0.3}},
      up{.drop = -74,
         .tall = 0.02,
         .shrug = 6,
         .head = -5,
         .nod = -10,
         .legLeft = 3,
         .kneeLeft = 2,
         .legRight = -9,
         .kneeRight = 34,
         .left = Waving,
         .right = Waving,
         .toLeft = Reach{-206, -424},
         .toRight = Reach{212, -418}},
      yay = On(OnRight, {.shrug = 9,
                         .head = -7,
                         .look = 4,
                         .nod = 1,
                         .left = Fist,
                         .right = Fist,
                         .toLeft = Reach{-44, -142, 0.2, 0.3},
                         .toRight = Reach{48, -144, 0.2, 0.3}});
  // The elbows come down first.
  const auto falls = Changed(up, [](Stance& s) {
    // Between the top of the jump and the landing: the body is still 44 up, against 74, while the
    // hands have come from about -420 to -240. The Reaches are replaced as a whole, not moved.
    s.drop = -44, s.nod = 0, s.shrug = 2, s.toLeft = Reach{-158, -240}, s.toRight = Reach{162, -236};
  });
  // The counterpart to yay in its bounces: the fists go from -142 to -130 on the left and from
  // -144 to -132 on the right, and the head tips from -7 to 2.
  const auto yayLow = Changed(yay, [](Stance& s) { s.sunk += 8, s.head += 9, s.toLeft->y += 12, s.toRight->y += 12; });

  // Is surprised: the whole body backs away, hands open before the chest.
  const Stance startled{.x = 16,
                        .drop = -14,
                        .tall = 0.015,
                        .lean = 2,
                        .chest = 4,
                        .shrug = 13,
                        .head = 3,
                        .nod = -7,
                        .left = Palm,
                        .right = Palm,
                        .toLeft = Reach{-112, -176, 0.15, 0.2},
                        .toRight = Reach{114, -184, 0.15, 0.2}};
  // x stays near the 16 of the start, so the figure remains where it backed to and returns in the
  // last 0.6 seconds.
  const Stance backed = On(OnRight, {.x = 14,
                                     .chest = 2,
                                     .shrug = 8,
                                     .head = 4,
                                     .look = -5,
                                     .nod = -2,
                                     .left = AtFace,
                                     .right = Flat,
                                     .toLeft = Reach{-22, -216, 0.35},
                                     .toRight = Reach{40, -80, 0.2, 0.1}});

  // Is sad: everything hangs, one hand holds the other arm.
  const Stance sad = On(OnLeft, {.sunk = 5,
                                 .chest = 2,
                                 .twist = -4,
                                 .shrug = -7,
                                 .head = 8,
                                 .look = -12,
                                 .nod = 17,
                                 .armLeft = -2,
                                 .foreLeft = -5,
                                 .right = Flat,
                                 .toRight = Reach{-66, -42, 0.15}});
  // Comes before `sad` in the motion: the shoulders first rise to 5 and then sink to -7, so the
  // sigh is seen as a fall of 12.
  const auto sigh = Changed(sad, [](Stance& s) { s.shrug = 5, s.nod = 10, s.head = 6; });

  // Tells something: an open hand goes with the words, the other one rests on the hip.
  const Stance tells = On(OnRight, {.chest = -1,
                                    .twist = -5,
                                    .head = 3,
                                    .look = -6,
                                    .left = Fist,
                                    .right = Palm,
                                    .toLeft = Reach{-74, 20, 0.06},
                                    .toRight = Reach{176, -122, 0.12}});
  // The words are carried by the right hand alone; the left fist is kept from `tells`. The motion
  // passes through tellsMore twice, on the way to tellsOn and back, so the hand swings around the
  // middle pose.
  const auto tellsMore = Changed(tells,
                                 [](Stance& s) {
                                   s.head = -4, s.look = 5, s.nod = 5, s.toRight = Reach{152, -160, 0.12, 0.1},
                                   s.wristRight = -14;
                                 }),
             tellsOn = Changed(
                 tells, [](Stance& s) { s.head = 5, s.nod = 1, s.toRight = Reach{190, -98, 0.1}, s.wristRight = 12; });

  // The hands stay at the chin; the look goes from 13 over to -10 and the head tips the other way,
  // as if weighing a second thought.
  const auto wonders = Changed(Thoughtful, [](Stance& s) { s.head = -4, s.look = -10, s.nod = -10; });

  // Cheers: one fist goes up with a jump.
  const Stance crouched{.sunk = 50,
                        .chest = 4,
                        .nod = 12,
                        .left = Fist,
                        .right = Fist,
                        .toLeft = Reach{-84, 0, 0.1},
                        .toRight = Reach{88, -40, 0.2}},
      jump{.drop = -96,
           .tall = 0.025,
           .chest = -5,
           .shrug = 5,
           .head = 4,
           .nod = -12,
           .legLeft = 9,
           .kneeLeft = -34,
           .legRight = -3,
           .kneeRight = -2,
           .left = Fist,
           .right = Fist,
           .toLeft = Reach{-92, -60, 0.12},
           .toRight = Reach{172, -452}};
  // The fist stays nearly where the jump had it, -418 against -452, although the body lands in
  // between; the crouch before the leap serves as the landing too.
  const Stance fist = On(OnLeft, {.chest = -3,
                                  .shrug = 3,
                                  .head = 5,
                                  .nod = -6,
                                  .left = Fist,
                                  .right = Fist,
                                  .toLeft = Reach{-74, 18, 0.08},
                                  .toRight = Reach{176, -418}});
  // The arm pumps by 40, from -418 to -378, together with the knees.
  const auto fistLow = Changed(fist, [](Stance& s) { s.sunk += 10, s.toRight->y += 40, s.nod = 2; });

  // Hopes: hands and eyes closed.
  const Stance hopes{.sunk = 8,
                     .shrug = 7,
                     .head = 3,
                     .nod = 9,
                     .left = Fist,
                     .right = Fist,
                     .toLeft = Reach{-16, -142, 0.25, 0.2},
                     .toRight = Reach{18, -142, 0.25, 0.2}};
  // The body comes up from 8 to 3 as the fists lift by 6, so the whole figure strains upwards and
  // sinks back once in 1.2 seconds.
  const auto hopesMore =
      Changed(hopes, [](Stance& s) { s.sunk = 3, s.shrug = 11, s.nod = 5, s.toLeft->y -= 6, s.toRight->y -= 6; });
  // Moves each value a little from where it is, so that it suits all eight rests; set values would
  // pull them towards one pose.
  const auto settled = Changed(rest, [](Stance& s) {
    s.shift += 5, s.tilt -= 0.8, s.chest += 1, s.twist += 3, s.head -= 3, s.look += 5, s.armLeft += 2, s.armRight -= 2;
  });
  // A loop has to end with its first stance at exactly its length: 1.2 for HopingLoop, 4 for
  // StandingLoop. Once adds the rest at both ends of the others. HopingLoop does not touch the
  // rest, so whoever plays it has to cover the change from and to it.
  return {
      {"HopingLoop", 1.2, true,
       Looks(Face::Normal, Opened::Closed, 0, 9, Opened::Closed) +
           Through({{0, hopes}, {0.6, hopesMore}, {1.2, hopes}})},
      {"StandingLoop", 4, true, Through({{0, rest}, {2, settled}, {4, rest}})},
      Once(rest, "SecondCameraIn",
           {{0.18, down, OutQuad},
            {0.42, up, OutCubic},
            {0.56, up},
            {0.66, falls, InQuad},
            {0.76, down},
            {1, yay, OutBack},
            {1.18, yayLow},
            {1.36, yay},
            {1.54, yayLow},
            {1.72, yay},
            {2.3, yay}},
           0.6, Looks(Face::Delighted, Opened::Open, 0.2, 2.4)),
      Once(rest, "ThirdCameraIn", {{0.13, startled, OutCubic}, {0.55, startled}, {0.95, backed}, {1.9, backed}}, 0.6),
      Once(rest, "Animation_1_In", {{0.5, sigh}, {1.1, sad}, {2.8, sad}}, 0.8),
      Once(rest, "Animation_2_In",
           {{0.4, tells, OutBack}, {0.9, tellsMore}, {1.4, tellsOn}, {1.9, tellsMore}, {2.5, tells}, {2.9, tells}},
           0.6),
      Once(rest, "Animation_3_In", {{0.6, Thoughtful}, {1.6, Thoughtful}, {2.1, wonders}, {3.2, wonders}}, 0.7),
      Once(rest, "Animation_4_In",
           {{0.2, crouched, OutQuad},
            {0.46, jump, OutCubic},
            {0.6, jump},
            {0.78, crouched, InQuad},
            {1, fist, OutBack},
            {1.25, fistLow},
            {1.5, fist},
            {1.75, fistLow},
            {2, fist},
            {2.4, fist}},
           0.6, Looks(Face::Delighted, Opened::Open, 0.2, 2.5)),
  };
}

/// What goes with a face in a story, so that a scene can be understood with the sound off.
std::vector<Motion> Gestures(const Stance& rest) {
  // Unlike some in Everyday, these motions have no face tracks, as the story brings the face.
  const Stance explains = On(OnLeft, {.chest = 1,
                                      .twist = 4,
                                      .head = -3,
                                      .look = 4,
                                      .nod = 5,
                                      .armLeft = 3,
                                      .foreLeft = -6,
                                      .right = Palm,
                                      .toRight = Reach{170, -112, 0.14}});
  // The hand goes out from 170 to 188 while the head rises and tips to the other side, as a stress
  // on a word.
  const auto nods = Changed(explains, [](Stance& s) { s.head = 4, s.nod = -2, s.toRight->x += 18, s.wristRight = 10; });
  // Goes over to the other side without lifting a foot: the shift falls from 13 to -9, while the
  // legs are still those of OnRight. swaysBack keeps the shift of 13, so the two differ by 22.
  const auto sways = Changed(
                 HandsHidden,
                 [](Stance& s) { s.shift -= 22, s.tilt = 1.5, s.chest -= 3, s.head = 7, s.look = -14, s.nod = 9; }),
             swaysBack = Changed(HandsHidden, [](Stance& s) { s.head = -6, s.look = -9, s.nod = 10; });
  const Stance insists = On(OnLeft, {.tall = 0.006,
                                     .chest = 2,
                                     .shrug = 5,
                                     .head = -4,
                                     .nod = 2,
                                     .left = Fist,
                                     .right = Fist,
                                     .toLeft = Reach{-76, 16, 0.05},
                                     .toRight = Reach{76, 16, 0.05}});
  // The tall of 0.01 replaces the 0.006 of `insists` and is not added to it. The fists stay on the
  // hips.
  const auto leans =
      Changed(insists, [](Stance& s) { s.sunk = 8, s.wide = 0.02, s.tall = 0.01, s.nod = 9, s.head = 3; });
  const Stance shrinks{.x = 12,
                       .sunk = 16,
                       .chest = 3,
                       .twist = 5,
                       .shrug = 15,
                       .head = 5,
                       .look = 9,
                       .nod = 12,
                       .left = Fist,
                       .right = Fist,
                       .toLeft = Reach{-30, -150, 0.25, 0.3},
                       .toRight = Reach{34, -154, 0.25, 0.3}};
  // Small enough to read as trembling. Between 0.26 and 0.66 it takes turns with `shrinks` every
  // 0.08 seconds, three times in all, and the cowering is then held until 1.8.
  const auto shivers = Changed(shrinks, [](Stance& s) { s.x += 4, s.shrug += 2; });
  return {
      Once(rest, "Gesture_Explain", {{0.35, explains, OutBack}, {0.75, nods}, {1.2, explains}, {1.8, explains}}, 0.6),
      Once(rest, "Gesture_Fidget", {{0.5, swaysBack}, {1.1, sways}, {1.8, swaysBack}, {2.5, sways}}, 0.7),
      Once(rest, "Gesture_Insist", {{0.24, insists, OutBack}, {0.6, insists}, {0.8, leans, OutQuad}, {1.9, leans}},
           0.6),
      Once(rest, "Gesture_Shrink",
           {{0.16, shrinks, OutCubic},
            {0.26, shivers},
            {0.34, shrinks},
            {0.42, shivers},
            {0.5, shrinks},
            {0.58, shivers},
            {0.66, shrinks},
            {1.8, shrinks}},
           0.6),
  };
}

/// On a battle's panel, where mostly face and shoulders are seen.
std::vector<Motion> InBattle() {
  // These motions start from the plain stance `{}` and not from the student's rest, so they are
  // alike for everybody. The stance before a deed goes against it: x from -26 to 70, chest from -7
  // to 9, twist from -9 to 10, which makes the blow look larger.
  const Stance winds{.x = -26,
                     .sunk = 12,
                     .chest = -7,
                     .twist = -9,
                     .head = 5,
                     .look = -6,
                     .nod = 8,
                     .left = Fist,
                     .right = Fist,
                     .toLeft = Reach{-104, -110, 0.2},
                     .toRight = Reach{112, -196, 0.2}},
      strikes{.x = 70,
              .tall = 0.01,
              .chest = 9,
              .twist = 10,
              .head = -4,
              .look = 8,
              .nod = 3,
              .left = Fist,
              .right = Palm,
              .toLeft = Reach{-96, -70, 0.2},
              .toRight = Reach{206, -262}},
      gathers{.sunk = 18,
              .head = 3,
              .nod = 13,
              .left = Flat,
              .right = Flat,
              .toLeft = Reach{-14, -128, 0.25, 0.15},
              .toRight = Reach{16, -128, 0.25, 0.15}},
      calls{.tall = 0.015,
            .chest = -3,
            .shrug = 4,
            .head = -4,
            .nod = -9,
            .left = Palm,
            .right = Palm,
            .toLeft = Reach{-70, -110, 0.2},
            .toRight = Reach{140, -420}},
      callsAll{.tall = 0.02,
               .shrug = 6,
               .head = -3,
               .nod = -12,
               .left = Palm,
               .right = Palm,
               .toLeft = Reach{-168, -392},
               .toRight = Reach{172, -386}};
  // The stance before is held from 0.26 to 0.34, the deed from 0.5 to 1, and at 1.45 the figure is
  // back in the plain stance. The event `moment` fires at 0.5, just as the deed is reached, so
  // both times must be changed together. The closing event at 1.4 carries the motion's own name.
  auto skill = [](const char* name, const Stance& before, const Stance& deed, const char* moment) {
    return Motion{
        name,
        1.5,
        false,
        Through({{0, {}}, {0.26, before, OutQuad}, {0.34, before}, {0.5, deed, OutBack}, {1, deed}, {1.45, {}}}),
        {{0.5, moment, ""}, {1.4, "SPINE_EVENT_End", name}}};
  };
  // hurt is thrown back by 42 for a moment; DamageIn then ends in weary, which is where DamageLoop
  // begins.
  const Stance hurt{.x = -42,
                    .lean = -4,
                    .chest = -7,
                    .shrug = 12,
                    .head = -9,
                    .look = -10,
                    .nod = 4,
                    .left = Palm,
                    .right = Palm,
                    .toLeft = Reach{-128, -150, 0.1},
                    .toRight = Reach{104, -200, 0.2}},
      weary{.sunk = 10,
            .chest = 4,
            .shrug = 6,
            .head = 6,
            .look = -4,
            .nod = 12,
            .armRight = -5,
            .foreRight = 8,
            .left = Flat,
            .toLeft = Reach{40, -66, 0.2}},
      guards{.sunk = 10,
             .chest = -2,
             .shrug = 8,
             .nod = 9,
             .left = Fist,
             .right = Fist,
             .toLeft = Reach{10, -190, 0.25},
             .toRight = Reach{-8, -172, 0.25}},
      // Bows: thank you for the game.
      bows{.tall = -0.02,
           .sunk = 16,
           .chest = 1,
           .shrug = -14,
           .head = 3,
           .nod = 28,
           .bow = 50,
           .left = Flat,
           .right = Flat,
           .toLeft = Reach{-14, 20, 0.1},
           .toRight = Reach{16, 18, 0.1}};
  // Takes a copy and gives it back changed, since the last part of the comma expression is the
  // stance itself. guards goes from sunk 10 and shrug 8 to 15 and 11. The loops use it as their
  // middle step.
  const auto breath = [](Stance s) { return s.sunk += 5, s.shrug += 3, s; };
  // The bounce of VictoryLoop, which happens twice in its 2 seconds: the head goes from 9 to 2 and
  // the hand from -306 to -298.
  const auto bounced = Changed(SignAtTheEye, [](Stance& s) { s.sunk += 9, s.head -= 7, s.toRight->y += 8; });
  // The crouch before the leap in VictoryIn. The leap takes the sign's stance already, lifted by
  // 60 and with the shift taken out, so that the hand is at the eye on landing.
  const Stance low{.sunk = 44,
                   .nod = 12,
                   .left = Fist,
                   .right = Fist,
                   .toLeft = Reach{-70, -60, 0.2},
                   .toRight = Reach{74, -70, 0.2}};
  // Tracks of the face alone, added to those of the body with `+`. `sorry` differs from `tired` in
  // the closed state it gives as its last value.
  const auto joy = Looks(Face::Delighted, Opened::Open), effort = Looks(Face::Angry, Opened::Open),
             fright = Looks(Face::Scared, Opened::Half), tired = Looks(Face::Sad, Opened::Closed),
             sorry = Looks(Face::Sad, Opened::Closed, 0, 9, Opened::Closed);
  // What ends in In must be the first stance of the matching Loop: weary for Damage, guards for
  // Guarding, SignAtTheEye for Victory, bows for Defeated. A changed stance must be changed in
  // both, or the figure jumps where one passes into the other. GuardingEnd leads back to the plain
  // stance.
  std::vector<Motion> all{
      skill("SequenceIn", winds, strikes, "san"),
      skill("SupportSequenceIn", gathers, calls, "san"),
      skill("ExtraSequenceIn", gathers, callsAll, "esan"),
      {"DamageIn", 0.6, false, fright + Through({{0, {}}, {0.08, hurt, OutCubic}, {0.24, hurt}, {0.6, weary}})},
      {"DamageLoop", 2, true, tired + Through({{0, weary}, {1, breath(weary)}, {2, weary}})},
      {"GuardingIn", 0.35, false, Through({{0, {}}, {0.3, guards, OutBack}, {0.35, guards}})},
      {"GuardingLoop", 2, true, Through({{0, guards}, {1, breath(guards)}, {2, guards}})},
      {"GuardingEnd", 0.35, false, Through({{0, guards}, {0.35, {}}})},
      {"VictoryIn", 0.9, false,
       joy + Through({{0, {}},
                      {0.16, low, OutQuad},
                      {0.36, Changed(SignAtTheEye, [](Stance& s) { s.drop = -60, s.shift = 0; }), OutCubic},
                      {0.56, Changed(SignAtTheEye, [](Stance& s) { s.sunk = 22; }), InQuad},
                      {0.9, SignAtTheEye, OutBack}})},
      {"VictoryLoop", 2, true,
       joy + Through({{0, SignAtTheEye}, {0.5, bounced}, {1, SignAtTheEye}, {1.5, bounced}, {2, SignAtTheEye}})},
      {"DefeatedIn", 1, false, sorry + Through({{0, {}}, {0.35, weary, OutQuad}, {1, bows}})},
      {"DefeatedLoop", 3, true, sorry + Through({{0, bows}, {1.5, breath(bows)}, {3, bows}})},
  };
  // Goes by the ending, which fits all three skills, and would fit a further motion named that
  // way. Their tracks come from `skill` without a face, so it is added here.
  for (auto& motion : all)
    if (motion.name.ends_with("SequenceIn")) motion.tracks = motion.tracks + effort;
  return all;
}

/// The small figure in the menu, which walks while the player is away, and falls asleep in the end.
std::vector<Motion> InTheMenu() {
  // `step` is the time of a whole round, one step with each leg. `swing` is how far the legs go
  // apart; the arms take 0.8 and 0.9 of it, so 12.8 and 14.4 for a swing of 16.
  auto walk = [](const char* name, double step, double swing) {
    // `right` is the mirror image of `left` except for the legs. Mirrored, these would be at swing
    // and -swing again, so they are exchanged by hand to let the other leg lead. passes and
    // passesBack are full mirror images; their drop of -14 against -2 lifts the body while one leg
    // swings past the other.
    const Stance left{.drop = -2,
                      .chest = 1.5,
                      .twist = 4,
                      .head = -2,
                      .armLeft = -swing * 0.8,
                      .foreLeft = -14,
                      .armRight = -swing * 0.9,
                      .foreRight = 24,
                      .legLeft = swing,
                      .kneeLeft = -4,
                      .legRight = -swing,
                      .kneeRight = 6},
        right{.drop = -2,
              .chest = -1.5,
              .twist = -4,
              .head = 2,
              .armLeft = swing * 0.9,
              .foreLeft = -24,
              .armRight = swing * 0.8,
              .foreRight = 14,
              .legLeft = -swing,
              .kneeLeft = -6,
              .legRight = swing,
              .kneeRight = 4},
        passes{.drop = -14, .legLeft = 4, .kneeLeft = 26, .legRight = -2},
        passesBack{.drop = -14, .legLeft = 2, .legRight = -4, .kneeRight = -26};
    // The four stances are a quarter of the round apart, at 0, 0.225, 0.45 and 0.675 for 0.9
    // seconds, and the first one returns at the end to close the loop.
    return Motion{
        name, step, true,
        Through({{0, left}, {step / 4, passes}, {step / 2, right}, {step * 3 / 4, passesBack}, {step, left}})};
  };
  const Stance asleep{.sunk = 8,
                      .chest = 3,
                      .shrug = -6,
                      .head = 12,
                      .nod = 18,
                      .left = Flat,
                      .right = Flat,
                      .toLeft = Reach{-8, 44, 0.1},
                      .toRight = Reach{10, 40, 0.1}};
  // The head comes up from 18 to 11 and sinks again in 4 seconds, like a slow breath in sleep; the
  // hands stay together.
  const auto dozes = Changed(asleep, [](Stance& s) { s.head = 8, s.nod = 11, s.shrug = 0; });
  // The second walk is slower and smaller than the first: 1.6 seconds with a swing of 10, against
  // 0.9 with 16.
  return {walk("0_12hour", 0.9, 16),
          walk("12_720hour", 1.6, 10),
          {"720hour", 4, true, Through({{0, asleep}, {2, dozes}, {4, asleep}})}};
}

/// All that those do who stand like this.
const std::vector<Timeline>& MotionsFrom(const Stance& rest) {
  // Built for all eight rests at the first call and kept from then on. If several threads come at
  // once, one builds it and the others wait.
  static const std::map<const Stance*, std::vector<Timeline>> motions = [] {
    std::map<const Stance*, std::vector<Timeline>> all;
    // This `rest` is an element of Rests and hides the parameter; its address becomes the key. The
    // battle and menu motions are the same for each rest and are stored again with each, so that
    // one lookup finds everything.
    for (auto& rest : Rests)
      for (auto& group : {Everyday(rest), Gestures(rest), InBattle(), InTheMenu()})
        for (auto& motion : group) all[&rest].push_back(Finished(motion));
    return all;
  }();
  // Looks the stance up by its address, not by its values: a copy of a rest would make at() throw.
  return motions.at(&rest);
}

}  // namespace

// The two motions of the student's own come first, then copies of the shared ones in the order of
// their groups.
std::vector<Timeline> MotionsOf(const Student& who) {
  auto& shared = MotionsFrom(RestOf(who));
  std::vector<Timeline> all{Finished(Idling(who)), Finished(Greeting(who))};
  all.insert(all.end(), shared.begin(), shared.end());
  return all;
}

Timeline MotionOf(const Student& who, const std::string& name) {
  // These two names must be the same as those given in Idling and Greeting, since neither motion
  // is among the shared ones. Answering here also spares building the whole store when just one of
  // them is wanted.
  if (name == "IdlingLoop") return Finished(Idling(who));
  if (name == "FirstCameraIn") return Finished(Greeting(who));
  auto& shared = MotionsFrom(RestOf(who));
  const auto motion = std::ranges::find(shared, name, &Timeline::Name);
  // An unknown name ends in an exception, so a misspelt one does not pass as a figure standing
  // still.
  if (motion == shared.end()) throw std::invalid_argument("No motion " + name);
  return *motion;
}

// One motion in a list, the same for all students. Each part sways with the same 3.6 seconds as
// the loop, so they all return to their start together. The hair has ranges and last values of its
// own, such as 0.6 for lock_left and 0.7 for lock_right, so that the strands do not move as one
// piece.
const std::vector<Timeline>& Breath() {
  static const std::vector<Timeline> breath{
      Finished({"Breath",
                3.6,
                true,
                {Sway("breath", "y", 3.6, 0, -3.2), Sway("hair_back", "turn", 3.6, -0.5, 0.6, 0.5),
                 Sway("lock_left", "turn", 3.6, -1.4, 1.8, 0.6), Sway("lock_right", "turn", 3.6, -1.8, 1.4, 0.7),
                 Sway("tail", "turn", 3.6, -2, 2.4, 0.8), Sway("tail_right", "turn", 3.6, -2.4, 2, 0.7)}})};
  return breath;
}

}  // namespace art
