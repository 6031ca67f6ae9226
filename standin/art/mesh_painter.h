#pragma once

#include <QImage>
#include <QPainter>
#include <vector>

#include "base/motion/mesh.h"

namespace art {

/// A picture, and the same at a half and a quarter of its size, for when it is seen from afar.
using Sheets = std::vector<QImage>;
Sheets SheetsOf(QImage picture);

/// Paints triangles of a picture, as the game's renderer does. The mesh counts upwards from the painter's origin.
void PaintMesh(QPainter& p, const Mesh& mesh, const Sheets& picture);

}  // namespace art
