#pragma once

#include <QByteArray>
#include <QSize>
#include <vector>

namespace art {

/// A film of single JPEG pictures in an MP4 file: large, but made without an encoder, and read by every player.
QByteArray FilmOf(const std::vector<QByteArray>& pictures, QSize size, int perSecond);

}  // namespace art
