#pragma once

#include <QColor>
#include <span>

#include "standin/art/figure.h"

/// Machines that clubs build to practise with. They have the bones of students, so they move like them.
namespace art {

enum class RobotKind { Dummy, Pitcher, Teapot };

struct Robot {
  const char *id, *name;
  RobotKind kind;
  QColor color, accent;
};

std::span<const Robot> Robots();
Puppet PuppetOf(const Robot& robot);

}  // namespace art
