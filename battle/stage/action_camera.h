#pragma once

#include <memory>
#include <string>

#include "base/motion/timeline.h"
#include "base/task.h"
#include "base/world/cameras.h"

/// A camera that moves by a clip of its file: {"clip": {"length": 2, "tracks": {"place": [[0, [0, 10, -40]], …],
/// "target": […], "fieldOfView": […]}}}. Its places count from whom it follows and from whom it looks at.
class ActionCamera : ITimelineTarget {
 public:
  explicit ActionCamera(CameraBrain& brain);

  /// False when there is no such file.
  Task<bool> Load(std::string key);
  bool IsLoaded() const { return clip != nullptr; }
  double Length() const { return clip ? clip->Length : 0; }

  void Play(const Node& follow, const Node& lookAt, int priority);
  void Stop();
  bool IsPlaying() const { return camera->IsEnabled; }
  const std::shared_ptr<Camera>& View() const { return camera; }

 private:
  void Write(const std::string& path, const Value& value) override;
  void Cue(const std::string&, const Value&) override {}

  std::shared_ptr<Camera> camera;
  Node lookedAt, target = Node::Make();
  std::shared_ptr<const Timeline> clip;
  TimelinePlayer player;
  CompositeDisposable stepping;
};
