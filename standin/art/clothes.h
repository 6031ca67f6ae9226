#pragma once

#include <QPainter>

#include "standin/art/cast.h"

/// A student below the head, part by part. Each part hangs from its joint, which is (0, 0).
namespace art {

inline constexpr double UpperArm = 158, LowerArm = 138, Thigh = 326, Shin = 300;

void PaintNeck(QPainter& p, const Student& who);   // from the chest
void PaintTorso(QPainter& p, const Student& who);  // from the chest
void PaintUpperArm(QPainter& p, const Student& who, int side);
void PaintLowerArm(QPainter& p, const Student& who, int side);
void PaintHand(QPainter& p, const Student& who, int side);
void PaintSkirt(QPainter& p, const Student& who);  // from the hips; of trousers, the part above the legs
void PaintThigh(QPainter& p, const Student& who, int side);
void PaintShin(QPainter& p, const Student& who, int side);
void PaintFoot(QPainter& p, const Student& who, int side);

// ---- From behind
void PaintNape(QPainter& p, const Student& who);  // from the chest
void PaintBack(QPainter& p, const Student& who);  // from the chest
void PaintHeel(QPainter& p, const Student& who);

}  // namespace art
