#pragma once

#include <QColor>
#include <QPointF>
#include <QSGTransformNode>
#include <functional>
#include <map>

#include "engine/qt/picture_store.h"
#include "engine/qt/text_layout.h"
#include "engine/qt/text_paint.h"

class QQuickItem;

struct CharacterPose {
  double scale = 1;
  QPointF offset;
};

/// What is drawn of a text that has been laid out.
struct TextDrawing {
  const TextLayout& layout;
  QPointF origin;
  QColor color;
  double size{};  // of the letters that no tag enlarges
  TextEffect effect;
  int visibleLength = -1;
  const std::map<int, CharacterPose>& poses;
  double repeatAfter = 0;  // draws the text a second time, to its right
  double pixels = 1;       // for one canvas unit
};

/// The scene graph's node for a text, with or without a GPU. Letters are drawn in the pixels of the screen and stand on
/// whole ones, so that they are sharp at any scale of the canvas.
class LabelNode : public QSGTransformNode {
 public:
  /// `blurred` is told, on the renderer's thread, in each frame that shows the text at another scale: at which, once it
  /// has stood there for a while.
  LabelNode(QQuickItem* item, std::function<void(double pixels)> blurred);

  void Draw(TextDrawing drawing);
  /// To the left, in canvas units. Only what is drawn twice can be shifted.
  void Shift(double by);
  void preprocess() override;

 private:
  QQuickItem* item;
  std::function<void(double)> blurred;
  QSGTransformNode* content = new QSGTransformNode;  // without a GPU, a plain node doesn't tell what is new in it

  /// A text that runs through its label, in pixels.
  struct Strip {
    SharedImage picture;
    QPointF at;
    double width{}, length{}, softness{};
  } strip;
  double pixels = 1;  // of the screen, for one canvas unit
  double ratio = 1;   // of the screen, for one of the window's own
  QPointF lastCorner{-1e9, 0};
  int framesBlurred = 0;
};
