#pragma once

#include "engine/mesh.h"
#include "engine/qt/picture_store.h"

class QQuickWindow;
class QSGNode;

struct MeshDrawing {
  const Mesh& mesh;  // y grows upwards, as everywhere outside Qt
  QPointF root;      // in the item
  SharedImage picture;
  MeshLook look;
};

/// The scene graph's node for a mesh, with or without a GPU.
QSGNode* DrawMesh(QSGNode* old, QQuickWindow& window, const MeshDrawing& drawing);
