#pragma once

#include <QImage>

class QVideoFrame;

/// The picture of a film, in its true colours: Qt confuses two of the numbers that most films are reckoned with, other
/// ones with a GPU than without.
QImage PictureOf(const QVideoFrame& frame);
