/*
 * Builds the clips a fighter can play: named poses set at times, tracks for shadow and face, and
 * the cues sent to the game. All() gathers the clips for one fighter from small builders;
 * MovesOf() turns them into timelines with Finished() and then corrects the finished tracks for
 * screen faces, leg length and skirts. Times count from the start of the clip, not from the step
 * before, and steps are written in the order in which they happen. Clips that follow each other
 * share the pose at the seam. SpecialMoves() stands apart: it takes no fighter and builds its two
 * clips once.
 */
#include "standin/art/battle/moves.h"

#include "standin/art/motion.h"
#include "standin/art/stance.h"

namespace art {

namespace {

using enum Ease;

// The poses between which the clips move; a field left out keeps its default. Paired limbs mirror
// each other by opposite signs: Ready has its legs at 9 and -9, its knees at -7 and 7. A pose says
// where the body is as well as how it stands, so the pose that follows decides whether it returns:
// Struck moves x to 64, and the Crouched before the jump back, which gives no x, ends that shift.
constexpr Stance Ready{.tall = -0.025,
                       .armLeft = 30,
                       .foreLeft = -82,
                       .armRight = -34,
                       .foreRight = -88,
                       .gear = -30,
                       .legLeft = 9,
                       .kneeLeft = -7,
                       .legRight = -9,
                       .kneeRight = 7},
    Crouched{.tall = -0.11,
             .wide = 0.05,
             .chest = 7,
             .head = -4,
             .nod = 10,
             .armLeft = 34,
             .foreLeft = 20,
             .armRight = -44,
             .foreRight = -30,
             .gear = -20,
             .legLeft = 15,
             .kneeLeft = -12,
             .legRight = -15,
             .kneeRight = 12},
    Flying{.tall = 0.05,
           .wide = -0.02,
           .lean = -5,
           .chest = -9,
           .head = 6,
           .armLeft = 66,
           .foreLeft = 24,
           .armRight = -146,
           .foreRight = -26,
           .gear = -20,
           .legLeft = 36,
           .kneeLeft = -82,
           .legRight = -16,
           .kneeRight = 40},
    // The gear is far behind the shoulder; the free hand points to the target.
    Raised{.x = -34,
           .tall = 0.01,
           .chest = -17,
           .head = 8,
           .armLeft = 58,
           .foreLeft = 14,
           .armRight = -168,
           .foreRight = -36,
           .gear = -44,
           .legLeft = 13,
           .kneeLeft = -9,
           .legRight = -20,
           .kneeRight = 14},
    Struck{.x = 64,
           .tall = -0.07,
           .wide = 0.035,
           .chest = 17,
           .head = -9,
           .nod = 8,
           .armLeft = 52,
           .foreLeft = 30,
           .armRight = -64,
           .foreRight = -10,
           .gear = -4,
           .legLeft = 24,
           .kneeLeft = -10,
           .legRight = -24,
           .kneeRight = 5},
    Followed{.x = 76,
             .tall = -0.075,
             .wide = 0.035,
             .chest = 22,
             .head = -8,
             .nod = 9,
             .armLeft = 60,
             .foreLeft = 26,
             .armRight = -40,
             .foreRight = -6,
             .gear = 4,
             .legLeft = 25,
             .kneeLeft = -10,
             .legRight = -25,
             .kneeRight = 5},
    // The way back up, with the back of the hand.
    Swept{.x = 20,
          .tall = 0.02,
          .wide = -0.01,
          .chest = -20,
          .head = 10,
          .armLeft = 20,
          .foreLeft = 60,
          .armRight = -122,
          .foreRight = -10,
          .gear = -10,
          .legLeft = 17,
          .kneeLeft = -12,
          .legRight = -21,
          .kneeRight = 12},
    // Both feet leave the ground before the last blow, which comes straight down.
    Towering{.drop = -170,
             .tall = 0.09,
             .wide = -0.03,
             .lean = -3,
             .chest = -8,
             .head = 6,
             .armLeft = 148,
             .foreLeft = 26,
             .armRight = -184,
             .foreRight = -20,
             .gear = -34,
             .legLeft = 26,
             .kneeLeft = -58,
             .legRight = -26,
             .kneeRight = 58},
    Smashed{.x = 60,
            .tall = -0.15,
            .wide = 0.07,
            .chest = 14,
            .head = -2,
            .nod = 16,
            .armLeft = 40,
            .foreLeft = 20,
            .armRight = -50,
            .foreRight = -4,
            .gear = 0,
            .legLeft = 23,
            .kneeLeft = -18,
            .legRight = -23,
            .kneeRight = 18},
    Aiming{.x = -20,
           .tall = -0.05,
           .wide = 0.02,
           .chest = -12,
           .head = 5,
           .armLeft = 92,
           .foreLeft = 6,
           .armRight = -84,
           .foreRight = -74,
           .gear = -80,
           .legLeft = 15,
           .kneeLeft = -9,
           .legRight = -19,
           .kneeRight = 13},
    Thrown{.x = 34,
           .tall = 0.02,
           .wide = -0.01,
           .chest = 14,
           .head = -6,
           .armLeft = 40,
           .foreLeft = 46,
           .armRight = -152,
           .foreRight = -4,
           .gear = -8,
           .legLeft = 20,
           .kneeLeft = -12,
           .legRight = -20,
           .kneeRight = 6},
    Gathering{.tall = -0.08,
              .wide = 0.03,
              .head = 3,
              .nod = 10,
              .armLeft = -6,
              .foreLeft = -96,
              .armRight = 6,
              .foreRight = 96,
              .gear = 70,
              .legLeft = 8,
              .kneeLeft = -6,
              .legRight = -8,
              .kneeRight = 6},
    Calling{.tall = 0.035,
            .wide = -0.01,
            .chest = -3,
            .head = -3,
            .nod = -6,
            .armLeft = 146,
            .foreLeft = 16,
            .armRight = -156,
            .foreRight = -12,
            .gear = -10,
            .legLeft = 6,
            .kneeLeft = -4,
            .legRight = -6,
            .kneeRight = 4},
    Sliding{.x = -20,
            .tall = -0.13,
            .wide = 0.05,
            .lean = -13,
            .chest = -10,
            .head = 14,
            .armLeft = 84,
            .foreLeft = 8,
            .armRight = -66,
            .foreRight = -6,
            .gear = -8,
            .legLeft = 34,
            .kneeLeft = -46,
            .legRight = -30,
            .kneeRight = 4},
    Guarding{.tall = -0.07,
             .wide = 0.03,
             .chest = -4,
             .nod = 8,
             .armLeft = -10,
             .foreLeft = -104,
             .armRight = 14,
             .foreRight = 108,
             .gear = -26,
             .legLeft = 17,
             .kneeLeft = -13,
             .legRight = -17,
             .kneeRight = 13},
    // Who strikes stands on the left, so all are thrown to the right.
    Reeling{.x = 150,
            .drop = -20,
            .lean = 12,
            .chest = 10,
            .head = 13,
            .armLeft = 96,
            .foreLeft = 34,
            .armRight = -112,
            .foreRight = -40,
            .gear = -24,
            .legLeft = 8,
            .kneeLeft = 24,
            .legRight = -24,
            .kneeRight = 6},
    Catching{.x = 70,
             .tall = -0.07,
             .wide = 0.03,
             .lean = -3,
             .chest = -8,
             .head = -6,
             .nod = 8,
             .armLeft = 44,
             .foreLeft = 10,
             .armRight = -50,
             .foreRight = -24,
             .gear = -16,
             .legLeft = 20,
             .kneeLeft = -14,
             .legRight = -20,
             .kneeRight = 14},
    // The contest is over: a hand on the heart, the gear at the side, and a bow.
    Bowing{.tall = -0.04,
           .sunk = 20,
           .chest = 2,
           .shrug = -16,
           .head = 3,
           .nod = 30,
           .bow = 62,
           .armRight = -12,
           .foreRight = -6,
           .gear = 24,
           .left = {Hand::Flat},
           .toLeft = Reach{12, -96, 0.2, 0.1}},
    Cheering{.tall = 0.02,
             .chest = -4,
             .head = -6,
             .armLeft = 30,
             .foreLeft = 92,
             .armRight = -158,
             .foreRight = -10,
             .gear = -10,
             .legLeft = 7,
             .kneeLeft = -5,
             .legRight = -7,
             .kneeRight = 5};

// Melee() and SlideStep() send these with their cues. Dust names the joints foot_left and
// foot_right, which PuppetOf() creates under the same names.
constexpr auto JumpIn = "jump_in_1_4", JumpOut = "jump_out_1_4", Boost = "booster_on_booster_foot",
               Dust = "BattleSmokeFoot.foot_left.foot_right";

/// Whoever jumps to an opponent lands on his left, so that both can be seen; the blow falls where he stands.
Track Beside() { return Keep("strike_point", "x", 540); }

/// In the air there is hardly a shadow.
Track Shadow(double from, double until, double then = -1, double back = -1) {
  // The shadow fades during the first 0.15 of the jump and returns during the last 0.1. For a jump
  // from 0 to 1 it is down to 0.15 at 0.15, stays there until 0.9 and is whole again at 1. The
  // jump has to last longer than 0.25, or the fading and returning keys would change places; the
  // shortest here, in SlideStep(), lasts 0.48.
  Track track{
      "shadow",
      "alpha",
      {{0, 1}, {from, 1, Linear}, {from + 0.15, 0.15, Linear}, {until - 0.1, 0.15, Linear}, {until, 1, Linear}}};
  // With the default of -1 the clip has a single jump, as in SlideStep(). Melee() passes its way
  // back as the second: 4 and 5 for SequenceIn, so the shadow is faint again from 4.15 to 4.9.
  if (then > 0)
    track.keys.insert(track.keys.end(),
                      {{then, 1, Linear}, {then + 0.15, 0.15, Linear}, {back - 0.1, 0.15, Linear}, {back, 1, Linear}});
  return track;
}

/// Jumps to the opponent, strikes, and jumps back. The blows stand between landing and take-off.
Motion Melee(const char* name, const std::vector<Step>& blows, double strikes, double leaves, double special = -1) {
  // After the special skill's own picture the clip goes on at the pace of seconds: the same jump is shorter then.
  const double start = special < 0 ? 0 : special + 0.04, flight = special < 0 ? 1 : 0.5;
  // The steps come in three stretches: the jump in, from start and as long as flight; the caller's
  // blows; and the jump out, from leaves. SequenceIn has start 0 and flight 1, so the fighter
  // lands at 1, strikes at 1.5, leaves at 4, lands at 5 and is back in Ready at 5.4.
  std::vector<Step> steps{{0, Ready}};
  std::vector<MotionCue> moments;
  if (special >= 0) {
    // The call is put in front, and the whole jump moves behind it. ExtraSequenceIn has special at
    // 0.7: Calling is reached at 0.6 and held to 0.7, then the jump starts at 0.74 and lands at
    // 1.24. With special below 0.4, Calling would come before Gathering at 0.3.
    steps.insert(steps.end(), {{0.3, Gathering, OutQuad}, {special - 0.1, Calling, OutBack}, {special, Calling}});
    moments.push_back({special, "esan", ""});
  }
  // These are shares of the flight, so that the same poses fit both lengths: Flying lasts from
  // 0.32 to 0.84 in a jump of 1, and from 0.16 to 0.42 after the start in a jump of 0.5.
  steps.insert(steps.end(), {{start + 0.1 * flight, Crouched, OutQuad},
                             {start + 0.32 * flight, Flying, OutCubic},
                             {start + 0.84 * flight, Flying}});
  // The blows carry times of the clip, not of the landing. They have to begin after start + 0.84 *
  // flight and end before leaves - 0.06, or the steps lose their order. Blow(1.5) runs from 1.16
  // to 2.4, well between 0.84 and 3.94.
  steps.insert(steps.end(), blows.begin(), blows.end());
  const double lands = leaves + flight, ends = lands + 0.4;
  // Crouched comes just before leaves, so that the knees are bent for the jump, and again 0.02
  // after lands, to take up the fall.
  steps.insert(steps.end(), {{leaves - 0.06, Crouched, InOutQuad},
                             {leaves + 0.22 * flight, Flying, OutCubic},
                             {leaves + 0.8 * flight, Flying},
                             {lands + 0.02, Crouched, InQuad},
                             {ends, Ready, OutBack}});
  // One san is sent however many blows the clip shows: DoubleSequenceIn and TripleSequenceIn pass
  // the time of their first. It need not fall exactly on the pose, as ExtraSequenceIn sends it at
  // 1.6 and reaches Smashed at 1.7. The last cue carries the clip's own name and falls on its end.
  moments.insert(moments.end(), {{start, "an_0", JumpIn},
                                 {start + 0.06, "an_1", Boost},
                                 {start + flight, "fx_0", Dust},
                                 {strikes, "san", ""},
                                 {leaves, "an_0", JumpOut},
                                 {lands, "fx_0", Dust},
                                 {ends, "SPINE_EVENT_End", name}});
  return {name, ends, false, Through(steps) + Tracks{Shadow(start, start + flight, leaves, lands), Beside()}, moments};
}

/// After a slide the game fires the step itself, at the pace of seconds instead of beats.
Motion SlideStep(const char* name, const std::vector<Step>& blows, double leaves) {
  // The clip takes up the pose in which SlideIn ends and SlideLoop rests, so that nothing jumps at
  // the change. It is held to 0.3; the blows of both callers begin at 0.36.
  std::vector<Step> steps{{0, Sliding}, {0.3, Sliding}};
  steps.insert(steps.end(), blows.begin(), blows.end());
  // The jump back has a fixed length: with leaves at 1.6 the feet land at 2.08, Crouched follows
  // at 2.1 and Ready at 2.28. The blows have to end before leaves - 0.03; those of the two callers
  // end at 1.1 and 1.3.
  steps.insert(steps.end(), {{leaves - 0.03, Crouched},
                             {leaves + 0.1, Flying, OutCubic},
                             {leaves + 0.38, Flying},
                             {leaves + 0.5, Crouched, InQuad},
                             {leaves + 0.68, Ready, OutBack}});
  // The time of san is written here and not passed in, so it fits blows that reach Struck at 0.46,
  // as both callers' do. Another first blow would need this number changed too. There is no cue
  // for jumping in, because SlideIn has sent it.
  return {name,
          leaves + 0.68,
          false,
          Through(steps) + Tracks{Shadow(leaves, leaves + 0.48), Beside()},
          {{0.42, "san", ""},
           {leaves, "an_0", JumpOut},
           {leaves + 0.48, "fx_0", Dust},
           {leaves + 0.68, "SPINE_EVENT_End", name}}};
}

std::vector<Step> Blow(double at) {
  return {{at - 0.34, Raised, OutQuad},
          {at - 0.2, Raised},
          {at, Struck, InQuad},
          {at + 0.3, Followed, OutCubic},
          {at + 0.9, Followed}};
}
// The second blow starts where the first has ended: Followed is reached 0.2 before it, and Swept
// then takes the hand back up. next therefore has to be more than 0.2 after at. With 1.5 and 2.4,
// Followed comes at 2.2 and Swept lasts from 2.4 to 3.2.
std::vector<Step> TwoBlows(double at, double next) {
  return {{at - 0.34, Raised, OutQuad}, {at - 0.2, Raised},
          {at, Struck, InQuad},         {next - 0.2, Followed, OutQuad},
          {next, Swept, InQuad},        {next + 0.28, Swept, OutCubic},
          {next + 0.8, Swept}};
}
// The last blow needs room for its leap, so it has to come more than 0.42 after the second. With
// 1.5, 2.2 and 3.1, Swept comes at 2.2, Towering lasts from 2.68 to 2.94 and Smashed follows at
// 3.1. This leap is in the pose's drop of -170; the shadow track does not follow it.
std::vector<Step> ThreeBlows(double at, double next, double last) {
  return {{at - 0.34, Raised, OutQuad},     {at - 0.2, Raised},      {at, Struck, InQuad},
          {next - 0.18, Followed, OutQuad}, {next, Swept, InQuad},   {last - 0.42, Towering, OutCubic},
          {last - 0.16, Towering},          {last, Smashed, InQuad}, {last + 0.5, Smashed, OutQuad}};
}

/// Stays in place. Light gathers around her, and the gear twirls once on the way up. A large plan is called out
/// meanwhile.
Motion Call(const char* name, const Fighter& who, double calls, double ends, double special = -1) {
  // A whole turn less looks the same but makes the way there longer. The gear goes to -370 instead
  // of -10, so from Gathering's 70 it sweeps 440 instead of 80.
  auto twirled = Calling;
  twirled.gear -= 360;
  std::vector<Step> steps{{0, Ready}};
  std::vector<MotionCue> moments;
  if (special >= 0) {
    // The special skill gets a first call without the twirl, which is kept for the second. These
    // steps end at 0.9, so calls - 0.55 has to be later: with calls at 1.5 it is 0.95.
    steps.insert(steps.end(), {{0.3, Gathering, OutQuad}, {0.6, Calling, OutBack}, {0.9, Calling}});
    moments.push_back({special, "esan", ""});
  } else {
    moments.push_back({0.05, "esan", ""});
  }
  // Without a special skill, special is -1 and counts as 0, so the light comes at 0.1, just after
  // esan at 0.05. With special at 0.8 it comes at 0.9.
  moments.push_back({std::max(special, 0.0) + 0.1, "fx_0", GatheringOf(who)});
  steps.insert(steps.end(), {{calls - 0.55, Gathering, OutQuad},
                             {calls - 0.4, Gathering},
                             {calls, twirled, OutCubic},
                             {ends - 0.5, twirled}});
  // The gear keeps its extra turn to the end and moves only from -370 to -390. Going to Ready's
  // own -30 would twirl it back by 340. Both angles look alike, so a clip that begins in Ready can
  // follow.
  auto back = Ready;
  back.gear -= 360;
  steps.push_back({ends, back});
  moments.insert(moments.end(), {{calls, "san", ""}, {ends, "SPINE_EVENT_End", name}});
  return {name, ends, false, Through(steps), moments};
}

/// A pose that breathes.
Motion Rest(const char* name, double length, const Stance& pose, double depth, const Tracks& face = {}) {
  // The pose is both the first and the last key, so that the loop closes without a jump; low comes
  // halfway. Sinking makes the body a little wider: at a depth of 0.018, Ready goes from tall
  // -0.025 to -0.043 and gains 0.0072 in width.
  auto low = pose;
  low.tall -= depth;
  low.wide += depth * 0.4;
  // These do not depend on depth: even DefeatedLoop, with 0.004, moves its arms by 3 and its gear
  // by 4.
  low.armLeft += 3, low.armRight -= 3, low.gear += 4, low.nod += 3;
  return {name, length, true, face + Through({{0, pose}, {length / 2, low}, {length, pose}})};
}

/// Each club waits for its turn in its own way.
Motion Waiting(const Fighter& who) {
  constexpr auto name = "IdlingLoop";
  // A case overwrites some fields and leaves the rest as in Ready, tall among them. Club 0 and
  // clubs without a case take the default. pace stretches the loop: 1.9 becomes 2.09 at a pace of
  // 1.1, so two fighters drift apart.
  auto pose = Ready;
  switch (who.club) {
    case 2:  // calm, with the staff upright beside her
      pose.armLeft = 4, pose.foreLeft = -106, pose.armRight = -26, pose.foreRight = -62, pose.gear = -86;
      pose.legLeft = 4, pose.kneeLeft = -3, pose.legRight = -4, pose.kneeRight = 3;
      return Rest(name, 2.5 * who.pace, pose, 0.012);
    case 3:  // light on the feet, with the pennant upright
      pose.armRight = -48, pose.foreRight = -54, pose.gear = -70;
      pose.legLeft = 13, pose.kneeLeft = -10, pose.legRight = -13, pose.kneeRight = 10;
      return Rest(name, 1.05 * who.pace, pose, 0.028);
    case 4:  // to the beat, with the guitar ready to be played
      pose.armLeft = 12, pose.foreLeft = -74, pose.armRight = -66, pose.foreRight = -44, pose.gear = 178;
      pose.chest = -4, pose.head = 6;
      // pace is left out, so that fighters of this club stay together on the beat.
      return Rest(name, 0.96, pose, 0.02);
    default: return Rest(name, 1.9 * who.pace, pose, 0.018);
  }
}

// The clips before MovesOf() fits them to a body; who matters here just for Waiting() and Call().
// A clip that leads into a loop ends in the loop's pose: VictoryIn in Cheering, DefeatedIn in
// Bowing, GuardingIn in Guarding. Where a blow is moved, the strikes and leaves passed beside it
// have to move as well.
std::vector<Motion> All(const Fighter& who) {
  return {
      Waiting(who),
      Melee("SequenceIn", Blow(1.5), 1.5, 4),
      Melee("DoubleSequenceIn", TwoBlows(1.5, 2.4), 1.5, 4),
      Melee("TripleSequenceIn", ThreeBlows(1.5, 2.2, 3.1), 1.5, 4.1),
      {"ThrowSequenceIn",
       2.6,
       false,
       Through({{0, Ready},
                {0.45, Aiming, OutQuad},
                {0.75, Aiming},
                {1, Thrown, InQuad},
                {1.8, Thrown, OutQuad},
                {2.6, Ready}}),
       {{0.95, "san", ""}, {2.6, "SPINE_EVENT_End", "ThrowSequenceIn"}}},
      Call("CastSequenceIn", who, 1.2, 3.6),
      Call("SupportSequenceIn", who, 1.1, 3),
      Melee("ExtraSequenceIn",
            {{1.34, Towering, OutCubic}, {1.56, Towering}, {1.7, Smashed, InQuad}, {2.4, Smashed, OutQuad}}, 1.6, 2.8,
            0.7),
      Call("ExtraCastSequenceIn", who, 1.5, 3.6, 0.8),

      // Slides: what stands still until the first step, and the steps.
      {"SlideIn",
       0.4,
       false,
       Through({{0, Ready}, {0.2, Crouched, OutQuad}, {0.4, Sliding, InQuad}}),
       {{0, "an_0", JumpIn}}},
      Rest("SlideLoop", 0.8, Sliding, 0.006),
      SlideStep("Sequence_Step_1",
                {{0.36, Raised, OutQuad}, {0.46, Struck, InQuad}, {0.6, Followed, OutCubic}, {1.1, Followed}}, 1.6),
      SlideStep("DoubleSequence_Step_1",
                {{0.36, Raised, OutQuad},
                 {0.46, Struck, InQuad},
                 {0.76, Followed, OutCubic},
                 {0.88, Swept, InQuad},
                 {1.3, Swept}},
                1.7),

      {"DamageIn", 0.62, false,
       Through({{0, Ready},
                {0.06, Reeling, OutQuad},
                {0.2, Reeling},
                {0.36, Catching, InOutQuad},
                {0.62, Ready, OutBack}})},
      {"GuardingIn", 0.24, false, Through({{0, Ready}, {0.24, Guarding, OutBack}})},
      Rest("GuardingLoop", 1.6, Guarding, 0.012),
      {"GuardingEnd", 0.3, false, Through({{0, Guarding}, {0.3, Ready, OutBack}})},
      {"DefeatedIn", 0.85, false,
       Looks(Face::Sad, Opened::Closed, 0.46, 0.85, Opened::Closed) +
           Through(
               {{0, Ready}, {0.1, Reeling, OutQuad}, {0.28, Reeling}, {0.46, Catching, InOutQuad}, {0.85, Bowing}})},
      Rest("DefeatedLoop", 2.6, Bowing, 0.004, Looks(Face::Sad, Opened::Closed, 0, 9, Opened::Closed)),
      {"VictoryIn", 0.7, false,
       Looks(Face::Delighted, Opened::Open) +
           Through({{0, Ready}, {0.16, Crouched, OutQuad}, {0.44, Cheering, OutBack}, {0.7, Cheering}}) +
           Tracks{Hop(0.16, 90, 0.4)}},
      Rest("VictoryLoop", 1.4, Cheering, 0.015, Looks(Face::Delighted, Opened::Open)),
  };
}

}  // namespace

// Club 2 gives "Gather_2". Club 0, the default of Fighter, gives "Gather_5", so a club numbered 5
// would share that name with the robots.
std::string GatheringOf(const Fighter& who) {
  constexpr int OfRobots = 5;
  return "Gather_" + std::to_string(who.club ? who.club : OfRobots);
}

// The corrections look up tracks by path, such as "hips.y", so they come after Finished() has made
// the timelines.
std::vector<Timeline> MovesOf(const Fighter& who) {
  std::vector<Timeline> all;
  for (auto& motion : All(who)) all.push_back(Finished(motion));
  // Faces of robots are pictures on a screen.
  auto shows = [&](const char* clip, const char* mood) {
    // A single key at 0 replaces whatever mood the clip had. A name that fits no clip is passed
    // over silently, so a clip renamed in All() has to be renamed in these lists too. The moods
    // are the names of the pictures in PuppetOf()'s mood layer.
    for (auto& move : all)
      if (move.Name == clip) move.Tracks["mood.shows"] = {{0, mood}};
  };
  for (auto* clip : {"DefeatedIn", "DefeatedLoop", "DamageIn"}) shows(clip, "dizzy");
  for (auto* clip : {"VictoryIn", "VictoryLoop"}) shows(clip, "happy");
  for (auto* clip : {"IdlingLoop", "SequenceIn", "GuardingIn"}) shows(clip, "ready");
  for (auto& move : all) {
    move.Tracks["hand_right.shows"] = {{0, "hand_right_fist"}};  // around the gear
    // Clips with a jump already have this track from Shadow() and keep it; the others get a steady
    // 1.
    move.Tracks.try_emplace("shadow.alpha", std::vector<Timeline::Key>{{0, 1}});
    // Shorter legs rise and sink less: with legs at 0.8, a key of 50 becomes 40. Where a clip
    // lacks the track, the lookup adds an empty one and the loop has nothing to do.
    for (auto& key : move.Tracks["hips.y"]) key.What = key.What.AsNumber() * who.legs;
    // None of the prefixes below begins another, so a track is scaled at most once: a turn of 30
    // becomes 18. Tracks of these parts that end otherwise keep their values.
    if (!who.inSkirt) continue;
    // In a skirt one takes smaller steps.
    for (auto* part : {"thigh", "knee", "shin", "foot", "hem"})
      for (auto& [path, track] : move.Tracks)
        if (path.starts_with(part) && path.ends_with("turn"))
          for (auto& key : track) key.What = key.What.AsNumber() * 0.6;
  }
  return all;
}

const std::vector<Timeline>& SpecialMoves() {
  // Built at the first call and kept until the program ends, so the returned reference stays
  // valid.
  static const std::vector<Timeline> moves = [] {
    // She stands behind the lower edge: who comes nearer sinks, so that the face stays in the picture.
    auto near = [](Stance pose, double by, double x = 0) {
      // Size is added, but place is replaced. With 0.4, tall and wide grow by 0.4 and drop becomes
      // 496, whatever it was; Struck's own x of 64 gives way to the x passed in.
      pose.tall += by, pose.wide += by;
      pose.drop = 1240 * by, pose.x = x;
      return pose;
    };
    // She collects herself, looks up, and it happens. The gear turns once more on its way to her shoulder.
    auto calm = Ready, awake = Ready, proud = Ready;
    calm.nod = 15, calm.head = -5, calm.chest = 3;
    awake.nod = -4, awake.head = 4, awake.chest = -3;
    proud.chest = -5, proud.twist = 5, proud.head = 8, proud.look = 4, proud.shrug = 3;
    // The gear goes from -30 to -394, a whole turn and 4 more, so from Followed's 4 it sweeps 398.
    // The loop is made from the same pose and keeps that angle.
    proud.armRight -= 14, proud.gear -= 364;
    proud.armLeft = 0, proud.foreLeft = 0, proud.left = {Hand::Fist}, proud.toLeft = Reach{-78, 16, 0.08};
    const auto end = near(proud, 0.22, -40), drifting = near(proud, 0.28, -60);
    // She stays near until 0.8; by 1 the enlargement falls from 0.52 to 0.06, which makes room for
    // the swing that lands at 1.4. The Linear steps let her drift a little where a held pose would
    // freeze the picture.
    const std::vector<Step> steps{{0, near(calm, 0.4, -150)},
                                  {0.5, near(calm, 0.44, -130), Linear},
                                  {0.68, near(awake, 0.5, -120), OutBack},
                                  {0.8, near(awake, 0.52, -115), Linear},
                                  {1, near(Raised, 0.06, 30), OutBack},
                                  {1.25, near(Raised, 0.1, 10), Linear},
                                  {1.4, near(Struck, 0.04, 0), InQuad},
                                  {1.62, near(Followed, 0.06, 10), OutCubic},
                                  {2, end, OutBack},
                                  {2.7, drifting, Linear}};
    const auto smile = Expression{1.85, Face::Normal, Opened::Open, Face::Delighted, Opened::Open};
    // The eyes lead: they are open and angry at 0.6, the lips follow at 0.92, and the mouth is
    // fully open at 1.25, before the blow.
    const auto face = Acting({{0, Face::Normal, Opened::Closed, Face::Normal, Opened::Closed},
                              {0.54, Face::Angry, Opened::Half, Face::Normal, Opened::Closed},
                              {0.6, Face::Angry, Opened::Open, Face::Normal, Opened::Closed},
                              {0.92, Face::Angry, Opened::Open, Face::Angry, Opened::Half},
                              {1.25, Face::Angry, Opened::Open, Face::Angry, Opened::Open},
                              smile});
    Motion motion{"ExtraSequenceIn", 2.7, false, Through(steps) + face};
    // The loop begins in the pose and with the smile in which the clip above ends, so the change
    // cannot be seen.
    auto loop = Rest("ExtraSequenceLoop", 2, drifting, 0.01);
    loop.tracks = loop.tracks + Acting({{0, smile.eyes, smile.lids, smile.lips, smile.mouth}});
    return std::vector{Finished(motion), Finished(loop)};
  }();
  return moves;
}

}  // namespace art
