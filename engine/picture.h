#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/geometry.h"
#include "base/task.h"
#include "engine/element.h"

/// The pictures that the game shows by key: PNG, JPEG or DDS files. Each is decoded once, however many ask for it, and
/// stays in memory while it is on the screen. A missing or damaged one leaves a line in the log and is transparent.
namespace Pictures {

/// Decodes a picture that will be shown soon. False when it is missing or damaged.
Task<bool> Prepare(std::string key);

/// How many bytes of pixels are kept at most. What is on the screen stays in any case.
void SetLimit(std::int64_t bytes);
std::int64_t BytesHeld();
/// More than the limit is in use.
bool AreTooMany();
/// Forgets all that is not on the screen, so that it is asked for anew.
void Clear();

}  // namespace Pictures

/// A picture on the screen. The old one stays until the next one is there.
class Picture : public Element {
 public:
  Picture() = default;
  explicit Picture(const Element& element);

  std::string Key() const;
  void SetKey(std::string_view key) const;
  /// Ends when the picture of the latest key is in its place, and says whether it is: false when it failed, when
  /// there is no key, or when the item is gone.
  Task<bool> Drawn(StopToken stop = {}) const;

  /// In pixels; nothing before the first picture is there.
  Vec2 PixelSize() const;
  void SetTint(Color tint) const;
};
