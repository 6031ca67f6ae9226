#pragma once

#include <functional>
#include <string>

#include "base/task.h"
#include "engine/element.h"

/// A video on the screen, silent unless it is asked for its sound. In a stepped run it shows its first picture, and
/// its end comes when its length has passed in the game's time.
class Video : public Element {
 public:
  Video() = default;
  explicit Video(const Element& element);

  /// Ends when the first picture of the clip is there; false when it cannot be played. The address is a file, or
  /// begins with http or https.
  Task<bool> Prepare(std::string address, StopToken stop = {}) const;
  void Play() const;
  void Pause() const;
  /// Takes the clip away, its last picture included.
  void Stop() const;
  bool IsPlaying() const;

  void SetLoop(bool loop) const;
  void SetMuted(bool muted) const;
  double Length() const;

  /// Ends with the clip. False when it failed or was stopped before.
  Task<bool> Ended(StopToken stop = {}) const;
  /// Told whenever the clip reaches its end, also when it begins anew.
  [[nodiscard]] Disposable ObserveEnd(std::function<void()> tell) const;
};
