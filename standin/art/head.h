#pragma once

#include <QPainter>

#include "standin/art/cast.h"

/// A student's head, from the front. The point between the eyes is (0, 0), the chin is at (0, 101).
namespace art {

enum class Face { Normal, Shy, Delighted, Angry, Sad, Surprised, Confused, Scared, Custom };
enum class Opened { Closed, Half, Open };

void PaintBackHair(QPainter& p, const Student& who);
void PaintHeadFromBehind(QPainter& p, const Student& who);
/// A tail of hair that hangs from (0, 0); long hair has one at each side or one behind.
void PaintTail(QPainter& p, const Student& who);
void PaintFace(QPainter& p, const Student& who);
void PaintEyes(QPainter& p, const Student& who, Face face, Opened opened);
void PaintBrows(QPainter& p, const Student& who, Face face);
void PaintMouth(QPainter& p, const Student& who, Face face, Opened opened);
void PaintSideHair(QPainter& p, const Student& who, int side);
void PaintFrontHair(QPainter& p, const Student& who);
/// Glasses, ribbons and the like.
void PaintExtra(QPainter& p, const Student& who);

/// The line and the shade of skin are warm, unlike those of things.
QColor SkinLine(QColor skin);
QColor SkinShade(QColor skin);

}  // namespace art
