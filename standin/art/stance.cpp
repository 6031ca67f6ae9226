/*
 * Turns a list of body stances into keyed tracks for the bones and picture slots of a figure.
 * Through first lets Solve find the arm angles for hands that have a place to reach, as the later
 * steps read them. Hands then picks the pictures of hands and arms, Fields tells how a bone's
 * value follows from a stance, and KeepClose adds keys where an arm travels far. Acting and Looks
 * make tracks for the face alone. Turns are in degrees, y counts downwards, a positive turn swings
 * a hanging limb towards negative x, and a side is -1 for left, 1 for right.
 */
#include "standin/art/stance.h"

#include <QPointF>
#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>
#include <numeric>

#include "standin/art/clothes.h"
#include "standin/art/figure.h"

namespace art {

namespace {

constexpr double Degree = std::numbers::pi / 180, LegLength = Thigh + Shin, Wrist = LowerArm - 6;

/// A shoulder goes up and inwards with its arm, and comes forward when the arm reaches across the body.
struct Shoulder {
  double rises, closes;
};
Shoulder ShoulderOf(double raised) {
  return {30 * Smooth(25, 165, raised) + 5 * Smooth(0, 40, -raised),
          16 * Smooth(60, 170, raised) + 7 * Smooth(0, 40, -raised)};
}

/// How a leg stands so that its foot stays, while the hips are somewhere else.
struct Leg {
  double turn, length;
};
// Takes the line from the moved hip to the resting foot and gives its angle, and its length less
// 1. A leg at rest leans out by one degree, which adding `side` takes off, so an unmoved stance
// gives almost 0 for both. The tilt comes off because the leg hangs on the tilted hips.
Leg Planted(const Stance& s, int side) {
  const double tilt = s.tilt * Degree, hip = side * HipWidth;
  const double x = side * (HipWidth + LegLength * std::sin(Degree)) - (s.shift + hip * std::cos(tilt)),
               y = LegLength - (s.sunk + hip * std::sin(tilt));
  return {std::atan2(-x, y) / Degree + side - s.tilt, std::hypot(x, y) / LegLength - 1};
}

/// Turns of upper and lower arm that bring the wrist to its place.
void Solve(Stance& s, int side) {
  const auto& to = side < 0 ? s.toLeft : s.toRight;
  if (!to) return;
  auto &arm = side < 0 ? s.armLeft : s.armRight, &fore = side < 0 ? s.foreLeft : s.foreRight;
  // `upper` and `lower` are the shares by which the arm looks shorter: 0.2 leaves 80 percent.
  const double upper = UpperArm * (1 - to->upper), lower = Wrist * (1 - to->lower);
  // The angles of an arm whose bones are not turned, mirrored for the left; they are taken off the
  // answers below.
  constexpr double ArmAtRest = -8, ForeAtRest = 6;
  const auto along = [](double turn, double length) {
    return QPointF(-std::sin(turn * Degree), std::cos(turn * Degree)) * length;
  };
  QPointF missed;
  double bend = 1;
  arm = 0;
  // The shoulder moves with the arm, and elbows are round: the first answers are a little off.
  for (int round = 0; round < 8; ++round) {
    const auto [rises, closes] = ShoulderOf(-side * arm);
    const QPointF shoulder(side * (78 - closes), -176 - rises - s.shrug), wanted(to->x, to->y),
        way = wanted + missed - shoulder;
    // Keeps a triangle possible, as acos has no answer beyond 1. A place out of reach makes the
    // arm stretch towards it, half a unit short of straight.
    const double far = std::clamp(std::hypot(way.x(), way.y()), std::abs(upper - lower) + 2, upper + lower - 0.5);
    // The law of cosines: with both parts of the arm and the distance at 60, `opens` and `folds`
    // are 60 degrees each, and the elbow turns by their sum, 120.
    const double at = std::atan2(-way.x(), way.y()) / Degree,
                 opens = std::acos((upper * upper + far * far - lower * lower) / (2 * upper * far)) / Degree,
                 folds = std::acos((lower * lower + far * far - upper * upper) / (2 * lower * far)) / Degree;
    const auto suits = [&](double bend) {
      return along(at - bend * opens, 1).y() + side * 0.8 * along(at - bend * opens, 1).x();
    };
    // Of the two ways an elbow can point, the lower and outer one wins. It is chosen in the first
    // round alone, or the elbow could flip and the rounds would not settle.
    if (round == 0) bend = suits(1) > suits(-1) ? 1 : -1;
    const double turn = at - bend * opens, turns = bend * (opens + folds);
    arm = std::remainder(turn - side * ArmAtRest, 360);
    if (side * arm > 100) arm -= side * 360;  // arms go up on the outside
    fore = turns - side * ForeAtRest;
    // Follows the arm with its round elbow, a piece of 2 * Bend at half the turn, and adds 0.7 of
    // what it misses to the aim of the next round; less than the whole, so that it does not
    // overshoot.
    missed += (wanted - shoulder - along(turn, upper - Bend) - along(turn + turns / 2, 2 * Bend) -
               along(turn + turns, lower - Bend)) *
              0.7;
  }
}

struct Field {
  const char *bone, *field;
  std::function<double(const Stance&)> value;
};

const std::vector<Field>& Fields() {
  static const std::vector<Field> fields = [] {
    // Values are changes from the pose at rest. The middle of the skirt takes 0.4 of both legs
    // together, which is 0.8 of their mean.
    std::vector<Field> all{
        {"root", "x", &Stance::x},
        {"root", "y", &Stance::drop},
        {"root", "scaleY", &Stance::tall},
        {"root", "scaleX", &Stance::wide},
        {"root", "turn", &Stance::lean},
        {"hips", "x", &Stance::shift},
        {"hips", "y", &Stance::sunk},
        {"hips", "turn", &Stance::tilt},
        {"chest", "turn", [](auto& s) { return s.chest - s.tilt; }},  // the back stays upright over tilted hips
        {"front", "x", &Stance::twist},
        {"head", "turn", &Stance::head},
        {"head", "y", [](auto& s) { return std::max(0.0, s.nod) * 0.35 + s.bow; }},
        {"look", "x", &Stance::look},
        {"look", "y", &Stance::nod},
        {"gear", "turn", &Stance::gear},
        // A skirt follows the legs.
        {"hem_1", "turn", [](auto& s) { return (Planted(s, -1).turn + s.legLeft) * 0.85; }},
        {"hem_2", "turn",
         [](auto& s) { return (Planted(s, -1).turn + Planted(s, 1).turn + s.legLeft + s.legRight) * 0.4; }},
        {"hem_3", "turn", [](auto& s) { return (Planted(s, 1).turn + s.legRight) * 0.85; }},
    };
    for (int side : {-1, 1}) {
      // The order has to match the names bound to it below.
      static constexpr const char* Names[2][11] = {
          {"shoulder_left", "arm_left", "reach_left", "elbow_left", "forearm_left", "wrist_left", "hand_left",
           "thigh_left", "knee_left", "shin_left", "foot_left"},
          {"shoulder_right", "arm_right", "reach_right", "elbow_right", "forearm_right", "wrist_right", "hand_right",
           "thigh_right", "knee_right", "shin_right", "foot_right"}};
      const auto& [shoulder, arm, reach, elbow, forearm, grasp, hand, thigh, knee, shin, foot] = Names[side > 0];
      const auto turn = side < 0 ? &Stance::armLeft : &Stance::armRight,
                 bend = side < 0 ? &Stance::foreLeft : &Stance::foreRight,
                 wrist = side < 0 ? &Stance::wristLeft : &Stance::wristRight,
                 leg = side < 0 ? &Stance::legLeft : &Stance::legRight,
                 kneeling = side < 0 ? &Stance::kneeLeft : &Stance::kneeRight;
      const auto to = side < 0 ? &Stance::toLeft : &Stance::toRight;
      // Positive when lifted outwards, on both sides, as ShoulderOf expects. The turn itself is
      // shared by two bones, 0.3 for the shoulder and 0.7 for the arm.
      const auto raised = [side, turn](const Stance& s) { return -side * s.*turn; };
      // Each joint bends in two halves, so that the cloth over it runs round.
      all.insert(
          all.end(),
          {{shoulder, "x", [=](auto& s) { return -side * ShoulderOf(raised(s)).closes + s.twist * 0.25; }},
           {shoulder, "y", [=](auto& s) { return -ShoulderOf(raised(s)).rises - s.shrug - side * s.twist * 0.2; }},
           {shoulder, "turn", [=](auto& s) { return s.*turn * 0.3; }},
           {arm, "turn", [=](auto& s) { return s.*turn * 0.7; }},
           {reach, "y", [=](auto& s) { return s.*to ? -(s.*to)->upper * UpperArm : 0.0; }},
           {grasp, "y", [=](auto& s) { return s.*to ? -(s.*to)->lower * Wrist : 0.0; }},
           {elbow, "turn", [=](auto& s) { return s.*bend / 2; }},
           {forearm, "turn", [=](auto& s) { return s.*bend / 2; }},
           {hand, "turn", wrist},
           {thigh, "turn", [=](auto& s) { return Planted(s, side).turn + s.*leg; }},
           {thigh, "scaleY", [=](auto& s) { return Planted(s, side).length + s.folded; }},
           {knee, "turn", [=](auto& s) { return s.*kneeling / 2; }},
           {shin, "turn", [=](auto& s) { return s.*kneeling / 2; }},
           // Feet lie flat, unless they hang in the air.
           {foot, "turn", [=](auto& s) {
              // Takes back the turns above the foot: 20 degrees in the leg give -20 here, or -6 in
              // the air.
              return -(Planted(s, side).turn + s.*leg + s.*kneeling + s.tilt) * (s.drop < 0 ? 0.3 : 1);
            }}});
    }
    return all;
  }();
  return fields;
}

/// The same arm hangs in front of the body and behind it, the same hand behind the hair and before the face: all but
/// one of them are empty.
Tracks Hands(const std::vector<Step>& steps) {
  Tracks tracks;
  for (auto [side, grip] : {std::pair{"_left", &Stance::left}, {"_right", &Stance::right}}) {
    const std::string hand = std::string("hand") + side, arm = std::string("arm") + side;
    std::vector<std::pair<double, Grip>> grips;
    for (std::size_t i = 0; i < steps.size(); ++i) {
      const auto& now = steps[i].stance.*grip;
      // The first key is at 0 whatever the time of the first step. Later changes fall halfway
      // between two steps: with steps at 1 and 1.4, the hand changes at 1.2.
      if (grips.empty()) grips.push_back({0, now});
      else if (grips.back().second != now) grips.push_back({(steps[i - 1].time + steps[i].time) / 2, now});
    }
    auto shows = [&](const std::string& slot, Depth depth) {
      Track track{slot, "shows", {}};
      for (auto& [time, now] : grips)
        track.keys.push_back({.time = time, .shows = now.depth == depth ? Named(hand, now.hand) : std::string()});
      tracks.push_back(std::move(track));
    };
    shows(hand + "_behind", Depth::Behind);
    shows(hand, Depth::Before);
    shows(hand + "_over", Depth::Over);
    // An arm has two slots for three depths: Before and Over both use the front one.
    Track front{arm, "shows", {}}, behind{arm + "_behind", "shows", {}};
    for (auto& [time, now] : grips) {
      const bool isBehind = now.depth == Depth::Behind;
      front.keys.push_back({.time = time, .shows = isBehind ? "" : arm});
      behind.keys.push_back({.time = time, .shows = isBehind ? arm : ""});
    }
    tracks.insert(tracks.end(), {front, behind});
  }
  return tracks;
}

/// On the way to a high stance or back a hand stays close: the forearm folds first and unfolds last, the elbow follows
/// it, and the whole arm swings towards us, which makes it look shorter.
void KeepClose(Track& track, const std::vector<Step>& steps) {
  constexpr double Far = 80;
  constexpr std::pair<const char*, double> Shortened[] = {{"reach", 0.2 * UpperArm}, {"wrist", 0.35 * Wrist}};
  const bool folds = track.bone.starts_with("elbow") || track.bone.starts_with("forearm"),
             lifts = track.field == "turn" && (track.bone.starts_with("arm") || track.bone.starts_with("shoulder"));
  const auto shortened = std::ranges::find_if(Shortened, [&](auto& one) { return track.bone.starts_with(one.first); });
  if (!folds && !lifts && (shortened == std::end(Shortened) || track.field != "y")) return;
  const auto [arm, fore] = track.bone.ends_with("left") ? std::pair{&Stance::armLeft, &Stance::foreLeft}
                                                        : std::pair{&Stance::armRight, &Stance::foreRight};
  const auto further = [](double a, double b) { return std::abs(a) < std::abs(b) ? b : a; };
  // Built anew, as `from` and `to` refer to the old keys while this list grows. It counts on one
  // key for each step, and on at least one step.
  std::vector<Key> keys{track.keys.front()};
  for (std::size_t i = 1; i < steps.size(); ++i) {
    const auto &from = track.keys[i - 1], &to = track.keys[i];
    const auto &before = steps[i - 1].stance, &after = steps[i].stance;
    const bool rises = std::abs(after.*arm) > std::abs(before.*arm);
    // The forearm counts half: 60 degrees of arm and 50 of forearm make 85, which is far.
    if (std::abs(after.*arm - before.*arm) + std::abs(after.*fore - before.*fore) / 2 > Far) {
      // With steps at 0 and 1 and a forearm going from 0 to 90, rising puts 90 at 0.4, and the way
      // back still has 90 at 0.6. An upper arm between 0 and 120 is at 30 halfway, in both
      // directions. What is shortened gets its extra key in the middle.
      const double most = further(from.value, to.value);
      if (folds) keys.push_back({std::lerp(from.time, to.time, rises ? 0.4 : 0.6), most});
      else if (lifts)
        keys.push_back({std::midpoint(from.time, to.time), std::lerp(from.value, to.value, rises ? 0.25 : 0.75),
                        rises ? Ease::InQuad : Ease::InOutSine});
      else keys.push_back({std::midpoint(from.time, to.time), std::min(from.value, to.value) - shortened->second});
    }
    keys.push_back(to);
  }
  track.keys = std::move(keys);
}

}  // namespace

Tracks Acting(const std::vector<Expression>& looks) {
  Track eye{"eye", "shows", {}}, brow{"brow", "shows", {}}, mouth{"mouth", "shows", {}};
  for (auto& look : looks) {
    eye.keys.push_back({.time = look.from, .shows = Named("eye", look.eyes, look.lids)});
    // Brows take the face of the eyes; the mouth can wear another one.
    brow.keys.push_back({.time = look.from, .shows = Named("brow", look.eyes)});
    mouth.keys.push_back({.time = look.from, .shows = Named("mouth", look.lips, look.mouth)});
  }
  return {eye, brow, mouth};
}

Tracks Looks(Face face, Opened mouth, double from, double until, Opened eyes) {
  auto shows = [&](const char* slot, std::string picture) {
    Track track{slot, "shows", {{.time = from, .shows = std::move(picture)}, {.time = until}}};
    // A look that begins later gets a key without a picture at 0, so that it does not count before
    // `from`.
    if (from > 0) track.keys.insert(track.keys.begin(), {.time = 0});
    return track;
  };
  return {shows("eye", Named("eye", face, eyes)), shows("brow", Named("brow", face)),
          shows("mouth", Named("mouth", face, mouth))};
}

// The steps are a copy, as Solve writes its angles into the stances.
Tracks Through(std::vector<Step> steps) {
  for (auto& step : steps)
    for (int side : {-1, 1}) Solve(step.stance, side);
  auto tracks = Hands(steps);
  for (auto& [bone, field, value] : Fields()) {
    Track track{bone, field, {}};
    for (auto& step : steps) track.keys.push_back({step.time, value(step.stance), step.ease});
    KeepClose(track, steps);
    // Tracks that leave their bone at rest are dropped. This is asked after KeepClose, which can
    // add a shortening to a `reach` that was 0 throughout.
    if (std::ranges::any_of(track.keys, [](const Key& key) { return std::abs(key.value) > 1e-4; }))
      tracks.push_back(std::move(track));
  }
  return tracks;
}

}  // namespace art
