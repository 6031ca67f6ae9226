#pragma once

#include <QPainter>
#include <functional>
#include <vector>

/// What backgrounds are built of. All of it stands in the light of one hour of the day.
namespace art {

inline constexpr double ScreenWidth = 1920, ScreenHeight = 1080;

struct Hour {
  QColor skyTop, skyMiddle, skyLow;
  QColor light;  // of the sun, on edges and clouds
  QColor air;    // what far things fade into
  QColor shade;  // what all colours are multiplied with
  QColor cloudShade;
  bool stars = false;
};
extern const Hour Morning, Noon, Evening, Dusk, Night;

/// A place seen through a camera: x to the right, y up, z away from the viewer, in metres.
class Scene {
 public:
  Scene(QPainter& p, const Hour& hour, double horizon = 560, double eye = 1.5, double zoom = 1150)
      : p(p), hour(hour), horizon(horizon), eye(eye), zoom(zoom) {}

  QPointF At(double x, double y, double z) const;
  /// The colour in this hour's light, as it looks from afar.
  QColor Tone(QColor color, double distance = 0) const;

  // ---- Outside
  void Sky();
  void Sun(QPointF place, double size);
  void Clouds(int seed, double top, double bottom, int count, double size);
  void Cloud(int seed, QPointF base, double width, double height, double pale);
  void Hills(int seed, double base, double height, QColor color, double distance);
  void Town(int seed, double base, double height, double distance);
  void Sea(double top, double bottom);
  /// A crown of leaves or blossoms on a trunk; x and base are on the screen.
  void Tree(int seed, double x, double base, double height, QColor leaves, double distance = 0);
  void Bush(int seed, double x, double base, double width, QColor leaves, double distance = 0);
  void Grass(double top, double bottom, QColor color);
  void Petals(int seed, int count, QColor color, double size = 11);
  /// The school: floors with rows of windows and a clock above the middle.
  void School(QRectF front, double distance);
  void Lamp(double x, double base, double height);

  // ---- Planes and boxes in the camera's view
  void Floor(double left, double right, double near, double far, QColor color);
  void Ceiling(double left, double right, double height, double near, double far, QColor color);
  /// Along the line of sight.
  void SideWall(double x, double bottom, double top, double near, double far, QColor color);
  /// Facing the viewer.
  void BackWall(double z, double left, double right, double bottom, double top, QColor color);
  void Box(double left, double right, double bottom, double top, double near, double far, QColor color);
  void Quad(const std::vector<QPointF>& corners, const QBrush& brush);

  // ---- Light
  void Beams(QPointF from, QPointF towards, int count, double strength);
  void Bokeh(int seed, int count, QColor color);
  /// Light and shade over the whole picture, which bind everything together.
  void Finish(QPointF light, double strength = 1);

  QPainter& p;
  const Hour& hour;
  const double horizon, eye, zoom;
};

}  // namespace art
