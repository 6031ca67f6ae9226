#pragma once

#include <map>
#include <string>
#include <vector>

#include "battle/core/downloads.h"
#include "battle/stage/stage.h"

/// Where a thing is shown: in the world, or in front of it.
enum class StageLayers { World, Overlay };

/// What a battle shows again and again, by the key that it was made from. It comes inactive, and whoever hides a thing
/// gives it back. Take it last, right before it is shown: until then it is free for others.
class Cache : public Kept, public IDisposable {
 public:
  void Dispose() override { tasks.StopAll(); }

  /// Makes the first one ahead, so that nobody waits for it later. It is still to be acquired.
  Task<Element> Preload(std::string key, StageLayers layer = StageLayers::World);
  /// A thing for the world, or nothing when there is no such thing.
  Task<Element> TryAcquireSceneObject(std::string key, StageLayers layer = StageLayers::World);
  template <class T>
  Task<T*> TryAcquireComponent(std::string key, StageLayers layer = StageLayers::World) {
    auto object = co_await TryAcquireSceneObject(std::move(key), layer);
    co_return object.template Get<T>();
  }
  void Clear();

 private:
  struct Things {
    std::vector<Element> Made;
    Task<Element> Preloading;
    bool AreMissing = false;
  };
  Task<Element> Add(Things& things, std::string key, StageLayers layer);
  Task<Element> Make(std::string key, StageLayers layer);

  Stage& stage = Given();
  Downloads& downloads = Given();
  std::map<std::pair<StageLayers, std::string>, Things> known;
  TaskOwner tasks;
};
