#pragma once

#include "base/signal.h"
#include "engine/element.h"

class ScenarioController;

/// What a frame waits for. Each part comes as long as its frame stays, but the player can pass over it, and whoever
/// skips waits for nothing of which they only catch a glimpse.
class LateParts : public Kept {
 public:
  /// A frame goes as soon as it can when it is only a glimpse.
  void Begin(bool asGlimpse);
  /// What has not come yet comes no more.
  void Stop() { parts.StopAll(); }

  /// Nobody waits for it.
  void Join(AnyTask part) { parts.Start(std::move(part)); }
  /// Whether it is there before the player passes over it. What takes long says so.
  Task<bool> Arrives(Task<> part);
  /// A part that waits for its files. Where they are passed over, it still comes.
  Task<> Bring(Task<> files, Task<> part);

  /// The player passes over what they see is on its way.
  void Hurry();
  /// Something takes long.
  Signal<> OnWait;

 private:
  Use<ScenarioController> story;
  TaskOwner parts;
  bool isGlimpse = false, isPassedOver = false, isLineSlow = false;
};
