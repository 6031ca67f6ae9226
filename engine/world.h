#pragma once

#include <memory>

#include "base/world/cameras.h"
#include "engine/element.h"

class ComputedTransform;

/// Shows a world with depth: what it has been given stands directly under its item, each with its root (see `MeshView`)
/// on its node, and is drawn as the live camera sees it. One unit of the item is one of the node's.
class WorldView : public Component {
 public:
  ~WorldView() override;
  void Watch(const CameraBrain& brain) { cameras = &brain; }
  /// What has a higher order stands in front, then what is nearer. Who faces the camera turns with it, but stays upright.
  void Show(const Element& item, const Node& at, int order = 0, bool facesCamera = false);
  void Leave(const Element& item);
  /// Where it stands; none when it isn't shown here.
  Node PlaceOf(const Element& item) const;

  /// Counted from the lower left corner of its item. None behind the camera.
  std::optional<Vec2> ToScreen(Vec3 point) const { return cameras->Pose().ToCanvas(point, Owner().Size()); }

  void OnMade() override;

 private:
  struct Standing {
    Element item;
    Node at;
    int order;
    bool facesCamera;
    ComputedTransform* place;  // belongs to the item
  };
  void Arrange();
  void Arrange(Standing& one);

  const CameraBrain* cameras{};
  std::vector<Standing> all;
  CompositeDisposable frames;
};
