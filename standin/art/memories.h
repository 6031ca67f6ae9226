#pragma once

#include <QPainter>
#include <span>

#include "standin/art/figure.h"
#include "standin/art/things.h"

/// Moments that students share: a place, some of them in it, and perhaps a table with things before them.
namespace art {

struct Guest {
  const char* id;
  double x, eyes, scale, lean;  // where the eyes are on a picture of 1920 × 1080
  Pose pose;
};
void PaintGuest(QPainter& p, const Guest& guest);

struct Prop {
  Thing thing;
  Look look;
  double x, y, size;
};

struct Moment {
  const char *id, *title, *place;
  QColor air;  // what the light of the hour lays over everybody
  std::vector<Guest> guests;
  std::vector<Prop> props;
  QColor drifting;  // petals, leaves or sparks in the air; none without a colour
};

std::span<const Moment> Moments();
void PaintMoment(QPainter& p, const Moment& moment);

}  // namespace art
