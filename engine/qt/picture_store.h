#pragma once

#include <QImage>
#include <expected>
#include <memory>
#include <string>

#include "base/task.h"

class QQuickItem;

/// Pixels of one picture, shared by all who show it. None: the picture is missing or damaged.
using SharedImage = std::shared_ptr<const QImage>;

namespace Pictures {

/// The wait ends in the same call when the picture is in memory. When nobody waits any more, loading stops. What no item
/// shows yet, or one whose page has been left, gives way to other files.
Task<SharedImage> Load(std::string key, const QQuickItem* item);
/// For an item that had to do without its picture. One that was lost on its way is asked for again, from time to time
/// and while the item can be seen. None when it was not lost: there is no such picture.
Task<SharedImage> LoadLate(const QQuickItem& item, std::string key);

}  // namespace Pictures

/// Reads a picture file into premultiplied pixels, or tells what is wrong with it.
std::expected<QImage, std::string> DecodePicture(const std::string& file);
