#pragma once

#include <QFont>
#include <QRawFont>

/// The game's type face for texts, headings and numbers, in weights from 100 to 900. Shapes are taken at one size and
/// scaled, so that a text has the same proportions at every size.
constexpr double ShapingSize = 100;
QFont GameFont(int weight, bool italic = false);

/// The same face at another size, in pixels.
QRawFont AtSize(const QRawFont& face, double pixels);
