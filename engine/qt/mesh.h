#pragma once

#include <QQuickItem>

#include "base/disposable.h"
#include "engine/mesh.h"
#include "engine/qt/picture_store.h"

class MeshItem : public QQuickItem {
  Q_OBJECT

 public:
  explicit MeshItem(QQuickItem* parent = nullptr);

  Task<bool> SetPicture(std::string key);
  QSize PictureSize() const { return picture ? picture->size() : QSize(0, 0); }
  void SetLook(const MeshLook& next);
  void SetExtent(QRectF extent);
  MeshView::Fill fill;

 protected:
  QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData*) override;
  void itemChange(ItemChange change, const ItemChangeData& data) override;

 private:
  void Watch();
  void FadeAsOne();

  SharedImage picture;
  Latest loading;
  MeshLook look;
  CompositeDisposable watching;
};

/// The point that stands in an item's place: the root of a mesh, the middle of all else. Counted from the middle.
QPointF RootOf(QQuickItem* item);
