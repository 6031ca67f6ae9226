#pragma once

#include <QPainter>

#include "standin/art/cast.h"
#include "standin/art/stance.h"

/// A student below the head, part by part. Each part hangs from its joint, which is (0, 0).
namespace art {

inline constexpr double UpperArm = 158, LowerArm = 138, Thigh = 326, Shin = 300, HipWidth = 33;
/// Elbows and knees bend at two places, that far above and below their middle, so that the cloth runs round.
inline constexpr double Bend = 24;
/// Where the arms hang, seen from the waist.
QPointF ShoulderOf(const Student& who, int side);

void PaintNeck(QPainter& p, const Student& who);   // from the waist
void PaintTorso(QPainter& p, const Student& who);  // from the waist
void PaintSleeve(QPainter& p, const Student& who, int side);
void PaintHand(QPainter& p, const Student& who, int side, Hand hand);
void PaintSkirt(QPainter& p, const Student& who);  // from the hips; of trousers, the part above the legs
void PaintLeg(QPainter& p, const Student& who, int side);
void PaintFoot(QPainter& p, const Student& who, int side);

// ---- From behind
void PaintNape(QPainter& p, const Student& who);  // from the waist
void PaintBack(QPainter& p, const Student& who);  // from the waist
void PaintHeel(QPainter& p, const Student& who);

}  // namespace art
