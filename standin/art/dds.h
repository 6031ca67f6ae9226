#pragma once

#include <QByteArray>
#include <QImage>

namespace art {

/// A picture in the form in which desktop players fetch it: 8 bits each of red, green and blue, and of alpha
/// where anything can be seen through it.
QByteArray Dds(const QImage& picture);

}  // namespace art
