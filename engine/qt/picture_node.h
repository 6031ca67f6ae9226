#pragma once

#include <QRectF>
#include <QSGTexture>
#include <vector>

#include "engine/qt/picture_store.h"

class QQuickWindow;
class QSGNode;
class QSGTextureProvider;
class QRhi;

/// What happens to the pixels of a picture on their way to the screen. The shader reads these numbers as they stand.
struct Finish {
  float tint[4]{1, 1, 1, 1}, tintTo[4]{1, 1, 1, 1};
  float size[2]{};
  float tintAcross = 0;  // 0: from left to right, 1: downwards
  float grey = 0;
  float radius = 0;
  float amount = 1, softness = 0, side = 0;
  float blur = 0;
  float masked = 0;

  bool operator==(const Finish&) const = default;
};

/// One rectangle of the item and the part of the picture that it shows, as fractions of it.
struct PicturePiece {
  QRectF place, region;
};

struct PictureDrawing {
  SharedImage image, mask;
  QSGTextureProvider* layer{};  // in place of an image: what other items draw
  QRectF place;                 // in the item; the pieces count from its corner
  std::vector<PicturePiece> pieces;
  bool mirrored = false;
  Finish finish;
};

/// Items with the same picture share its texture. Only for the thread that draws.
using SharedTexture = std::shared_ptr<QSGTexture>;
SharedTexture TextureOf(QQuickWindow& window, SharedImage image);

/// How the smaller copies of a picture are read where it is seen smaller than it was painted. A graphics card blends two
/// of them; a processor that draws takes the nearest one, which saves it a sixth of a battle's frame.
QSGTexture::Filtering SmallerCopies(QRhi& renderer);

/// The scene graph's node for a drawing, with or without a GPU.
QSGNode* DrawPicture(QSGNode* old, QQuickWindow& window, PictureDrawing drawing);

/// Three box blurs of the same width come close to a soft lens. The edges of the picture stay where they are.
void Blur(QImage& image, int radius);
