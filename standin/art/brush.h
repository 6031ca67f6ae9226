#pragma once

#include <QColor>
#include <QPainter>
#include <QPainterPath>
#include <QString>
#include <functional>
#include <initializer_list>
#include <vector>

/// The drawing vocabulary of the sample world: smooth shapes, soft light and shadow, coloured outlines.
/// y grows downwards, as in QPainter.
namespace art {

// ---- Colours: light is warm, shadow is cool.
QColor Mix(QColor from, QColor to, double share);
QColor Lit(QColor color, double amount);
QColor Shaded(QColor color, double amount);
/// Lighter, but as colourful as before: the shine of hair and silk.
QColor Bright(QColor color, double amount);
QColor Clear(QColor color, double opacity);
/// The line around a shape of this colour.
QColor Outline(QColor color);

// ---- Shapes
/// A point of a line that runs smoothly through all its points; at a sharp one it makes a corner.
struct Dot {
  double x{}, y{};
  bool sharp{};
};

QPainterPath Line(const std::vector<Dot>& dots);
QPainterPath Shape(const std::vector<Dot>& dots);
/// A shape that is its own mirror image about x = 0, given by its right half from top to bottom.
QPainterPath Even(std::vector<Dot> right);
/// A stroke of the brush along the dots, thinning towards its ends by the given shares of its length.
QPainterPath Stroke(const std::vector<Dot>& dots, double width, double thinStart = 0.3, double thinEnd = 0.7);
QPainterPath Mirrored(const QPainterPath& path);
QPainterPath Rounded(QRectF box, double radius);
QPainterPath Circle(QPointF center, double radius);
QPainterPath Oval(QPointF center, double rx, double ry);
QPainterPath Star(QPointF center, double radius, int points = 5, double inner = 0.5, double roundness = 0.25);
QPainterPath Polygon(QPointF center, double radius, int corners, double roundness = 0.2, double turn = 0);
QPainterPath Heart(QPointF center, double size);
/// A cog wheel with a hole.
QPainterPath Cog(QPointF center, double radius, int teeth, double hole);

// ---- Painting
void Fill(QPainter& p, const QPainterPath& shape, const QBrush& brush);
void Rim(QPainter& p, const QPainterPath& shape, QColor color, double width);
/// From top to bottom of the box.
QLinearGradient Down(QRectF box, QColor top, QColor bottom);
QLinearGradient Across(QPointF from, QPointF to, std::initializer_list<std::pair<double, QColor>> stops);
/// A body in daylight: lit above, shaded below, with a line of its own colour around it.
void Body(QPainter& p, const QPainterPath& shape, QColor color, double line = 4);
/// With blurred edges; the blur is in the units of the painter.
void Soft(QPainter& p, const QPainterPath& shape, QColor color, double blur);
void Glow(QPainter& p, QPointF center, double radius, QColor color);
/// Rays around a center, each as wide as the given degrees.
void Burst(QPainter& p, QPointF center, double reach, int rays, double wide, QColor color);
/// A four-pointed sparkle.
void Sparkle(QPainter& p, QPointF center, double size, QColor color);
/// What is painted stays within the shape.
void Inside(QPainter& p, const QPainterPath& shape, const std::function<void()>& paint);
/// At a place of its own, turned and scaled; the painter is as before afterwards.
void At(QPainter& p, QPointF place, double turn, double scale, const std::function<void()>& paint);

// ---- Lettering
struct Lettering {
  double size = 40;
  QColor color;
  QColor edge{};  // no edge when it has no colour
  double edgeWidth = 0;
  bool bold = true;
  double spacing = 0;  // between characters, in shares of the size
};
QPainterPath Letters(const QString& text, double size, bool bold = true, double spacing = 0);
/// Centred on the place, made smaller where it would be wider than `room`.
void Write(QPainter& p, QPointF center, const QString& text, const Lettering& look, double room = 0);

/// The same value from 0 to 1 for the same numbers, on every machine.
double Chance(int seed, int index = 0);

}  // namespace art
