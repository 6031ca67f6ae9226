#pragma once

#include <QPainter>

#include "base/motion/particles.h"

/// The pictures that effects of battles are made of, white on one sheet, so that each effect gives them its colour.
namespace art {

enum class Piece {
  Light,
  Spark,  // a streak with a hot tip, flying to the right
  Ring,
  Slash,   // the way of a blade, with its tip on the right
  Impact,  // a star of many long rays
  Puff,
  Chip,
  Star,
  Note,
  Ink,
  Gust,
  Heart,
  Arrow,  // upwards
  Crystal,
  Circle,  // signs on the ground, seen from above
  Shield,
  Petal,
  Count
};

inline constexpr const char* BattleSheet = "VE/battle.png";
inline constexpr int PieceSize = 256, PiecesInRow = 8;

void PaintSheet(QPainter& p);
/// An emitter of this piece.
EmitterPlan Of(Piece piece, EmitterPlan plan);

}  // namespace art
