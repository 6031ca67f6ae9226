#pragma once

#include <QByteArray>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "base/motion/timeline.h"
#include "standin/art/figure.h"
#include "standin/art/mesh_painter.h"

/// The files of figures, as FIGURES.md describes them.
namespace art {

/// All pictures of a puppet on one sheet.
struct Atlas {
  QSize size;
  std::map<std::string, QPoint> places;  // pictures that look alike share one
};
Atlas Arrange(const Puppet& puppet);
QImage Drawn(const Puppet& puppet, const Atlas& atlas);

struct Drawing {
  Puppet puppet;
  Atlas atlas;
  explicit Drawing(Puppet made) : puppet(std::move(made)), atlas(Arrange(puppet)) {}
  Drawing() = default;
};
/// Of everyday, drawn when first asked for, by whichever thread comes first.
const Drawing& DrawingOf(const Student& who);
const Sheets& SheetsOf(const Student& who);

/// Bones, slots and regions; effects have these, too.
Value::Object PlanOf(const Puppet& puppet, const Atlas& atlas, const std::string& texture, double y = 0,
                     double scale = 1);

struct FigureSheet {
  const Puppet& puppet;
  const Atlas& atlas;
  std::string texture;
  double y = 0, scale = 1;  // of the root
  Value animators, followers;
  std::string scenery = "";
  Value::Object settings = {};
};
QByteArray Written(const FigureSheet& figure);

/// Each motion has a state and a trigger of its name. One that ends goes on with its loop, or else with the first
/// state. The given ways come before all others.
/// Tracks of what the puppet lacks are left out.
Value AnimatorOf(const Puppet& puppet, const std::vector<Timeline>& motions, const std::string& entry,
                 Value::List ways = {});
/// A face is a clip of a single moment, which changes the brows; eyes and mouth follow by their own animators.
Value FaceAnimator(const std::string& entry = "Normal");

/// Which bones the game finds under which key.
using FollowerGroups = std::vector<std::pair<std::string, std::vector<std::string>>>;
Value FollowersOf(const FollowerGroups& groups);
/// Of students in stories and on screens.
Value StoryFollowers();

}  // namespace art
