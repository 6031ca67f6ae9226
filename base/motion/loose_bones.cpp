/*
 * Lets bones lag behind what carries them, each as a damped spring computed in short steps. The
 * pose holds the turn of each loose bone between two frames: `TakeBack` subtracts it, the clips
 * write, and `Step` computes and adds the next one. Calling one without the other would leave
 * turns in the pose twice or not at all.
 */
#include "base/motion/loose_bones.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "base/convert.h"

namespace {

constexpr double Degree = std::numbers::pi / 180, StepSeconds = 1.0 / 120, LongestFrame = 0.2;

/// The short way round.
double Shortest(double turn) { return std::remainder(turn, 360); }

double TurnOf(const Stance& stance) { return std::atan2(stance.YX, stance.XX) / Degree; }

void Turn(Pose& pose, int bone, double by) {
  auto moved = pose.Moved()[static_cast<std::size_t>(bone)];
  moved.Turn += by;
  pose.Move(bone, moved);
}

/// How far the clip has turned what the bone hangs from, and the bone itself.
double Carrying(const Pose& pose, int bone) {
  double turn = 0;
  for (int at = bone; at >= 0; at = pose.Plan().Bones[static_cast<std::size_t>(at)].Parent)
    turn += pose.Moved()[static_cast<std::size_t>(at)].Turn;
  return turn;
}

}  // namespace

std::vector<LooseBone> LooseBone::From(const Value& authored, const FigurePlan& plan) {
  std::vector<LooseBone> bones;
  for (auto& one : authored.Items()) {
    LooseBone bone{.Bone = plan.FindBone(one["bone"].AsText())};
    if (bone.Bone < 0) continue;
    auto read = [&](const char* name, double& into, double least) {
      if (one.Has(name)) into = std::max(one[name].AsNumber(), least);
    };
    // `Step` divides by the length, so it must stay above 0.
    read("length", bone.Length, 1);
    read("hangs", bone.Hangs, 0);
    read("swings", bone.Swings, 0.1);
    read("calm", bone.Calm, 0);
    read("most", bone.Most, 0);
    bones.push_back(bone);
  }
  // A child reads its stance after its parent was turned, which needs this order.
  std::ranges::sort(bones, {}, &LooseBone::Bone);  // what hangs from a loose bone comes after it
  return bones;
}

LooseBones::LooseBones(std::vector<LooseBone> given) {
  for (auto& bone : given) bones.push_back({bone});
}

void LooseBones::TakeBack(Pose& pose) {
  for (auto& bone : bones) Turn(pose, bone.Plan.Bone, -bone.Turn);
}

void LooseBones::Step(Pose& pose, double seconds) {
  // The exchange stands first so that the request is used up even when the frame is too long as
  // well.
  const bool settles = std::exchange(isSettled, false) || seconds > LongestFrame;
  for (auto& [plan, turn, speed, joint, carried] : bones) {
    auto& stance = pose.Of(plan.Bone);
    const Vec2 place{stance.X, stance.Y};
    const double carries = Carrying(pose, plan.Bone), direction = TurnOf(stance) * Degree;
    // Carried by 350 degrees means -10 the short way; with Hangs at 0.5 the bone wants 5.
    const double wanted = std::clamp(-Shortest(carries) * plan.Hangs, -plan.Most, plan.Most);
    if (settles) {
      turn = wanted;
      speed = 0;
    } else if (seconds > 0) {
      // A spring with this stiffness swings `Swings` times a second if undamped; Calm = 1 is
      // critical damping.
      const double pace = 2 * std::numbers::pi * plan.Swings, stiff = pace * pace, drag = 2 * plan.Calm * pace;
      // Where the joint goes, the weight stays: seen from the joint it turns the other way.
      const auto way = (place - joint) * (1 / seconds);
      // Degrees per second at which the joint's movement and the turning carriers pull the bone
      // along. A joint moving 100 a second along the bone's x axis, with a length of 200, gives
      // 0.5 radians, about 28.6 degrees.
      const double pulled = (way.X * std::cos(direction) + way.Y * std::sin(direction)) / plan.Length / Degree +
                            (carries - carried) / seconds;
      // A frame of 0.02 s takes three steps, since 2.4 is rounded up.
      const int steps = static_cast<int>(std::ceil(seconds / StepSeconds));
      const double step = seconds / steps;
      for (int i = 0; i < steps; ++i) {
        // `speed` is the weight's own, so the bone turns against its joint by the difference.
        speed += (stiff * (wanted - turn) - drag * (speed - pulled)) * step;
        turn += (speed - pulled) * step;
        if (std::abs(turn) <= plan.Most) continue;
        turn = std::clamp(turn, -plan.Most, plan.Most);
        // At the limit the weight is dragged along, with no speed left against the joint.
        speed = pulled;
      }
    }
    // Kept after settling too, so that the next frame measures from here and not from before a
    // jump.
    joint = place;
    carried = carries;
    Turn(pose, plan.Bone, turn);
  }
}
