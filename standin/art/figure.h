#pragma once

#include <QImage>
#include <QPainter>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "standin/art/cast.h"
#include "standin/art/head.h"
#include "standin/art/stance.h"

/// A student as a puppet: pictures that hang from bones. Portraits are photographs of a pose of the same puppet that
/// moves in the game.
namespace art {

/// Pixels of a puppet's pictures for each unit of its size: students are shown larger than life.
inline constexpr double PuppetDetail = 1.4;

/// As in the files of figures: y upwards, degrees against the clock.
struct Bone {
  std::string name, parent;
  QPointF place;  // from the parent's joint
  double turn = 0;
};

/// A picture and where in it the bone's joint lies.
struct Cutout {
  std::string name;
  QImage image;
  QPointF joint;
};

/// Which bone pulls at a place of a picture, and how much; all weights of a place make 1. `joint` is where the bone
/// sits on the picture.
struct Pull {
  std::string bone;
  double weight;
  QPointF joint = {};
};
/// A picture that bends: along these lines it is cut into pieces that the bones pull. Places count from its own joint.
struct Bending {
  std::vector<double> columns, rows;
  std::function<std::vector<Pull>(QPointF)> pulls;
};

/// Hangs and swings by itself; `LooseBone` in base/motion/loose_bones.h tells how.
struct Loose {
  std::string bone;
  double length, hangs, swings, calm, most;
};

struct Layer {
  std::string name, bone;
  std::vector<std::string> pictures;  // the first one is shown at rest; empty texts show nothing
};

struct Puppet {
  double detail = PuppetDetail;
  std::vector<Bone> bones;
  std::vector<Layer> layers;  // from back to front
  std::map<std::string, Cutout> pictures;
  std::map<std::string, Bending> bending;  // by picture
  std::vector<Loose> loose;

  /// The place and the turn are those of the drawing.
  void Join(std::string name, std::string parent, QPointF place, double turn = 0);
  /// A picture on the bone of the same name, painted around its joint.
  void Hang(const std::string& name, QRectF room, const std::function<void(QPainter&)>& paint);
  /// A soft shadow on the ground, behind all that hangs there.
  void Ground(double half);
};

/// Paints on a sheet around the joint and cuts off what stayed empty.
Cutout CutOut(const std::string& name, QRectF room, double detail, const std::function<void(QPainter&)>& paint);

/// How pictures of a face or a hand are called: "eye_shy_halfed", "hand_left_open".
std::string Named(const std::string& part, Face face);
std::string Named(const std::string& part, Face face, Opened opened);
std::string Named(const std::string& part, Hand hand);

/// From 0 at one place to 1 at the other, softly at both ends.
double Smooth(double from, double to, double value);

Puppet PuppetOf(const Student& who);
/// With what her club fights with in her hand. From behind, the back of her jacket tells her club.
Puppet FighterOf(const Student& who, bool isFromBehind, double detail);
/// From behind, with empty hands.
Puppet BackOf(const Student& who);

/// A moment of a clip, with a face of one's choice.
struct Pose {
  std::string clip = "IdlingLoop";
  double time = 0;
  Face face = Face::Normal;
  Opened eyes = Opened::Open, mouth = Opened::Closed;
};
/// With the feet at (0, 0), or with the eyes at a place.
void PaintStudent(QPainter& p, const Student& who, const Pose& pose = {});
void PaintStudent(QPainter& p, const Student& who, QPointF eyes, double scale, double lean = 0, const Pose& pose = {});

}  // namespace art
