#pragma once

#include <QColor>
#include <QMatrix4x4>
#include <QQuickItem>
#include <QVariant>
#include <memory>
#include <vector>

#include "engine/element.h"

/// Offset, scale and rotation of an element, on top of the place that the template gave it.
class ElementTransform : public QQuickTransform {
  Q_OBJECT
 public:
  explicit ElementTransform(QQuickItem* item) : QQuickTransform(item), item(item) {}
  void applyTo(QMatrix4x4* matrix) const override;
  void Changed() { update(); }

  Vec2 offset;
  Vec2 scale{1, 1};
  Vec3 rotation;

 private:
  QQuickItem* item;
};

/// A place that is computed anew in every frame, around all else that moves the item.
class ComputedTransform : public QQuickTransform {
 public:
  using QQuickTransform::QQuickTransform;
  void applyTo(QMatrix4x4* to) const override { *to *= matrix; }
  void Set(const QMatrix4x4& next) {
    if (next == matrix) return;
    matrix = next;
    update();
  }

 private:
  QMatrix4x4 matrix;
};

/// What the layer knows of an item beyond Qt.
struct ElementBody : std::enable_shared_from_this<ElementBody> {
  static std::shared_ptr<ElementBody> Of(QQuickItem* item);
  static QQuickItem* ItemOf(const Element& element);
  /// Calls `OnStart` for all that have been shown for the first time since the last frame.
  static void RunStarts();

  QQuickItem* item{};  // none once it is destroyed
  std::vector<std::shared_ptr<Component>> components;
  ElementTransform* transform{};
  bool shown = false;

  ElementTransform& Transform();
  void VisibilityChanged();
  void Destroyed();
};

inline Element ElementOf(QQuickItem* item) { return item ? Element(ElementBody::Of(item)) : Element(); }
QQuickItem* ItemOf(const Element& element);

/// Parent and children as templates nest them: what `Raised` moves to another layer still belongs to its owner.
QQuickItem* ParentOf(QQuickItem* item);
QList<QQuickItem*> ChildrenOf(QQuickItem* item);

/// A list keeps its unused cells visible, but out of sight.
bool IsCulled(const QQuickItem* item);

QVariant ToQt(const Value& value);
QColor ToQt(const Color& color);
Value FromQt(const QVariant& value);
