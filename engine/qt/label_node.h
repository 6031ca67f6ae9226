#pragma once

#include <QColor>
#include <QPointF>
#include <QSGTransformNode>

#include "engine/qt/text_layout.h"

class QQuickItem;

/// What is drawn of a text that has been laid out.
struct TextDrawing {
  const TextLayout& layout;
  QPointF origin;
  QColor color;
  int visibleLength = -1;
};

/// The scene graph's node for a text, with or without a GPU. Its letters are drawn in the pixels of the screen, and at
/// rest they stand on whole ones, so that they are sharp at any scale of the canvas.
class LabelNode : public QSGTransformNode {
 public:
  explicit LabelNode(QQuickItem* item);
  void Draw(const TextDrawing& drawing);
  void preprocess() override;

 private:
  QQuickItem* item;
  double pixels = 1;  // for one canvas unit
};
