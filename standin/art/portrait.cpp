/*
 * Draws a student at one moment of a clip. The figure's plan is kept per student, while each
 * painting makes a fresh pose from it, writes the clip's tracks and then the face, steps the loose
 * bones, and turns the result into a mesh that is painted with the student's sheets.
 */
#include <memory>

#include "base/motion/loose_bones.h"
#include "standin/art/brush.h"
#include "standin/art/clips.h"
#include "standin/art/figure_file.h"
#include "standin/art/kept.h"
#include "standin/art/mesh_painter.h"

/// Portraits are taken of the figure that moves in the game.
namespace art {

namespace {

using PlanPtr = std::shared_ptr<const FigurePlan>;

PlanPtr PlanOf(const Student& who) {
  static KeptForStudents<PlanPtr> plans;
  return plans.Get(who, [&] {
    const auto& drawing = DrawingOf(who);
    return std::make_shared<const FigurePlan>(FigurePlan::From(PlanOf(drawing.puppet, drawing.atlas, "")).value());
  });
}

}  // namespace

void PaintStudent(QPainter& p, const Student& who, const Pose& moment) {
  const auto& drawing = DrawingOf(who);
  const auto plan = PlanOf(who);
  ::Pose pose(plan);
  const auto motion = MotionOf(who, moment.clip);
  for (auto& [path, track] : motion.Tracks) pose.Write(path, Timeline::At(track, moment.time));
  // Written after the tracks, so the requested face wins over whatever the clip sets on the same
  // paths.
  pose.Write("eye.shows", Named("eye", moment.face, moment.eyes));
  pose.Write("brow.shows", Named("brow", moment.face));
  pose.Write("mouth.shows", Named("mouth", moment.face, moment.mouth));
  std::vector<LooseBone> loose;
  for (auto& one : drawing.puppet.loose)
    loose.push_back({plan->FindBone(one.bone), one.length, one.hangs, one.swings, one.calm, one.most});
  // Has to follow all the writes and come before Draw. The step is of zero time, as a still
  // picture has none passing.
  LooseBones(std::move(loose)).Step(pose, 0);
  Mesh mesh;
  pose.Draw(mesh);
  PaintMesh(p, mesh, SheetsOf(who));
}

void PaintStudent(QPainter& p, const Student& who, QPointF eyes, double scale, double lean, const Pose& pose) {
  // Height of the eyes above the figure's origin, in its own units. Shifting down by it inside At
  // puts the eyes on the given point.
  constexpr double EyeHeight = 1139;
  At(p, eyes, lean, scale, [&] {
    p.translate(0, EyeHeight);
    PaintStudent(p, who, pose);
  });
}

}  // namespace art
