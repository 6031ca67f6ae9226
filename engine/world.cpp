#include "engine/world.h"

#include <algorithm>

#include "base/loop.h"
#include "engine/qt/element_body.h"
#include "engine/qt/mesh.h"

WorldView::~WorldView() {
  for (auto& one : all) {
    if (one.item) delete one.place;
  }
}

void WorldView::OnMade() {
  frames += Loop::Main().Every(Phase::End, [this] { Arrange(); });
}

void WorldView::Show(const Element& item, const Node& at, int order, bool facesCamera) {
  Leave(item);
  item.SetParent(Owner());
  auto* shown = ItemOf(item);
  if (!shown) return;
  ElementBody::Of(shown)->Transform();  // the last one is the outermost
  auto* place = new ComputedTransform(shown);
  auto transforms = shown->transform();
  transforms.append(&transforms, place);
  all.push_back({item, at, order, facesCamera, place});
  // What appears after the world has been arranged would be drawn where it stood last, or in the corner.
  QObject::connect(shown, &QQuickItem::visibleChanged, place, [this, shown] {
    if (!shown->isVisible() || !shown->parentItem()) return;
    auto found = std::ranges::find(all, ElementOf(shown), &Standing::item);
    if (found != all.end() && cameras) Arrange(*found);
  });
  if (cameras && shown->isVisible()) Arrange(all.back());
}

void WorldView::Leave(const Element& item) {
  std::erase_if(all, [&](Standing& one) {
    if (one.item != item) return false;
    if (one.item) delete one.place;
    return true;
  });
}

Node WorldView::PlaceOf(const Element& item) const {
  auto found = std::ranges::find(all, item, &Standing::item);
  return found == all.end() ? Node() : found->at;
}

void WorldView::Arrange() {
  std::erase_if(all, [](Standing& one) { return !one.item; });
  if (!cameras || !Owner().IsActive()) return;
  for (auto& one : all) {
    if (ItemOf(one.item)->isVisible()) Arrange(one);
  }
}

void WorldView::Arrange(Standing& one) {
  auto& pose = cameras->Pose();
  auto size = Owner().Size();
  double focus = pose.ScaleAt(1, size);
  if (one.facesCamera) {
    auto ahead = pose.Rotation * Vec3{0, 0, 1};
    one.at.SetRotation(Turn::Towards({ahead.X, 0, ahead.Z}));
  }
  auto seen = [&](Vec3 way) { return pose.Rotation.Back() * way; };
  auto* item = ItemOf(one.item);
  auto root = RootOf(item) + QRectF({0, 0}, item->size()).center();
  auto middle = one.at.Position();
  auto right = seen(one.at.ToWorld({1, 0, 0}) - middle), down = seen(one.at.ToWorld({0, -1, 0}) - middle);
  auto corner = seen(middle - pose.Position) - right * root.x() - down * root.y();
  // What lies on the ground goes on behind the viewer. Qt cuts it off where the matrix says 1e-6: a tenth of a unit
  // before him, so that no place on the screen grows beyond whole numbers. What faces him needs no perspective.
  constexpr double Cut = 1e5, Flat = 1e-9;
  bool isTurned = std::abs(right.Z) > Flat || std::abs(down.Z) > Flat;
  double depth = pose.Depth(middle), unit = isTurned ? Cut : std::max(std::abs(depth), 1e-6);
  QMatrix4x4 matrix;
  matrix.translate(static_cast<float>(-item->x()), static_cast<float>(-item->y()));
  QMatrix4x4 plane;
  auto column = [&](int place, Vec3 part) {
    plane.setColumn(place, QVector4D(static_cast<float>((size.X / 2 * part.Z + focus * part.X) / unit),
                                     static_cast<float>((size.Y / 2 * part.Z - focus * part.Y) / unit), 0,
                                     static_cast<float>(part.Z / unit)));
  };
  column(0, right);
  column(1, down);
  column(3, corner);
  one.place->Set(matrix * plane);
  constexpr double Layer = 1e6;  // farther than anything that can be seen
  item->setZ(one.order * Layer - depth);
}
