#pragma once

#include <QQuickItem>

#include "base/disposable.h"
#include "engine/qt/element_body.h"

/// Content that must stand above other layers: it moves to the layer with this order, but keeps the place, size,
/// opacity and visibility that its template gives it. Without an order it stands in front of its own view, and below
/// those that open above that.
class RaisedItem : public QQuickItem {
  Q_OBJECT
  Q_PROPERTY(double order READ Order WRITE SetOrder NOTIFY orderChanged)
  Q_PROPERTY(QQmlListProperty<QObject> content READ Content CONSTANT)
  Q_CLASSINFO("DefaultProperty", "content")

 public:
  explicit RaisedItem(QQuickItem* parent = nullptr);

  double Order() const { return lifted->z(); }
  void SetOrder(double order);
  QQmlListProperty<QObject> Content();

 signals:
  void orderChanged();

 protected:
  void itemChange(ItemChange change, const ItemChangeData& data) override;
  void geometryChange(const QRectF& now, const QRectF& before) override;
  void updatePolish() override { Follow(); }

 private:
  friend QQuickItem* ParentOf(QQuickItem* item);
  friend QList<QQuickItem*> ChildrenOf(QQuickItem* item);
  void Follow();

  QQuickItem* lifted;
  ComputedTransform* place;
  CompositeDisposable frames;
};
