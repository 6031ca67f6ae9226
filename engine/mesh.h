#pragma once

#include <functional>
#include <string>

#include "base/geometry.h"
#include "base/motion/mesh.h"
#include "base/task.h"
#include "engine/element.h"

/// What happens to the colours of a mesh on their way to the screen.
struct MeshLook {
  Color Tint;
  /// Multiplied in, by its strength. More than 1 makes brighter.
  Color Overlay;
  double OverlayStrength = 0;
  /// Falls on what is bright already.
  Color Light;
  double LightStrength = 0;
  /// Less than 1 turns all into light, of which nothing is left at 0.
  double Erosion = 1;

  bool operator==(const MeshLook&) const = default;
};

/// Triangles of one picture that code arranges anew whenever they move: figures and particles. Its root, from which
/// they count, stands in the middle of its parent. What stands around it cuts it: `clip: true`, or a `Filter` with a
/// shape.
class MeshView : public Element {
 public:
  using Fill = std::function<void(Mesh&)>;

  MeshView() = default;
  explicit MeshView(const Element& element);
  static MeshView Make(const Element& parent, bool active = true);
  /// Makes an item its child, which stands on the root and is moved from there by its offset.
  void Take(const Element& child) const;

  /// Runs before it is drawn, when `Redraw` has been called.
  void SetFill(Fill fill) const;
  void Redraw() const;
  /// False when it could not be had. One that was lost on its way still comes, if it can.
  Task<bool> SetPicture(std::string key) const;
  Vec2 PictureSize() const;
  void SetLook(const MeshLook& look) const;
  /// Where all of it lies: its size on the screen. While it fades it is drawn as one picture, so that its parts don't
  /// shine through.
  void SetExtent(Rect extent) const;

  /// From its own units to those of the canvas.
  Vec2 ToCanvas(Vec2 point) const;
  Vec2 FromCanvas(Vec2 point) const;
};
