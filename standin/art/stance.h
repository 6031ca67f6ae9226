#pragma once

#include <optional>
#include <vector>

#include "standin/art/head.h"
#include "standin/art/motion.h"

/// How somebody holds themselves at a moment. As one draws: angles go with the clock and y grows downwards, all counted
/// from how the puppet hangs at rest. A right arm rises with negative angles, a left one with positive ones.
namespace art {

/// What a hand does, and whether its arm lies behind the back, on the chest, or over the face.
enum class Hand { Easy, Open, Fist, Point, Flat, Peace };
enum class Depth { Behind, Before, Over };
struct Grip {
  Hand hand = Hand::Easy;
  Depth depth = Depth::Before;
  bool operator==(const Grip&) const = default;
};

/// A wrist that goes to a place, seen from the waist; its arm follows, with the elbow low and away from the body. What
/// comes towards us looks shorter: the upper arm, and the lower one, by these shares.
struct Reach {
  double x, y, upper = 0, lower = 0;
};

struct Stance {
  // All of them.
  double x = 0, drop = 0, tall = 0, wide = 0, lean = 0;
  // The hips move, and the feet stay where they are.
  double shift = 0, sunk = 0, tilt = 0;
  // `chest` bends at the waist, `twist` turns the front of the body aside, `look` and `nod` turn the face. Who bows comes
  // towards us with her head, which then hides her collar.
  double chest = 0, twist = 0, shrug = 0, head = 0, look = 0, nod = 0, bow = 0;
  double armLeft = 0, foreLeft = 0, wristLeft = 0, armRight = 0, foreRight = 0, wristRight = 0, gear = 0;
  // Away from where the hips have put them; `folded` makes thighs shorter, as if they came towards us.
  double legLeft = 0, kneeLeft = 0, legRight = 0, kneeRight = 0, folded = 0;
  Grip left = {}, right = {};
  std::optional<Reach> toLeft = {}, toRight = {};  // in place of turns of the arm
};

struct Step {
  double time;
  Stance stance;
  Ease ease = Ease::InOutSine;
};

/// From one stance to the next. Shoulders rise with the arms, and hands change on the way.
Tracks Through(std::vector<Step> steps);
/// How a face looks from a time on. Eyes and lips may belong to different faces.
struct Expression {
  double from;
  Face eyes;
  Opened lids;
  Face lips;
  Opened mouth;
};
/// A face that acts, all the time.
Tracks Acting(const std::vector<Expression>& looks);
/// A face that belongs to a motion, all the time or for a part of it. Elsewhere the game chooses it.
Tracks Looks(Face face, Opened mouth, double from = 0, double until = 1e6, Opened eyes = Opened::Open);

}  // namespace art
