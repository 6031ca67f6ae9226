#pragma once

#include <vector>

#include "base/motion/pose.h"

/// A bone that hangs from another and is carried along: hair, a ribbon, the hem of a skirt. It stays behind, swings
/// past, and comes to rest where the clip wants it, turned a little towards the ground.
struct LooseBone {
  int Bone = 0;
  double Length = 200;  // down to its weight: a short one answers more to how its joint moves
  double Hangs = 0.5;   // how much of its parent's turn it takes back
  double Swings = 1.5;  // in a second
  double Calm = 0.3;    // at 1 it does not swing past
  double Most = 40;     // degrees

  /// Bones by their names; those that the figure lacks are left out.
  static std::vector<LooseBone> From(const Value& authored, const FigurePlan& plan);
};

class LooseBones {
 public:
  explicit LooseBones(std::vector<LooseBone> bones);
  /// Takes its own turns out of the pose. Comes before the clips move that anew.
  void TakeBack(Pose& pose);
  /// Turns the bones. Comes after the clips. The first time all hang still.
  void Step(Pose& pose, double seconds);
  /// To be called where the figure jumps to another place: it should not swing from that, so all hang still again.
  void Settle() { isSettled = true; }

 private:
  struct Hanging {
    LooseBone Plan;
    double Turn = 0, Speed = 0;  // against what the clip wants, and of its weight about the joint
    Vec2 Joint;
    double Carried = 0;  // by all that it hangs from
  };
  std::vector<Hanging> bones;
  bool isSettled = true;
};
