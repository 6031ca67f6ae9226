#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "battle/stage/stage.h"

/// Where a thing is shown: in the world, or in front of it.
enum class StageLayers { World, Overlay };

/// What a battle shows again and again, by the key that it was made from. It comes inactive, and whoever hides a thing
/// gives it back. Take it last, right before it is shown: until then it is free for others.
class Cache : public Kept {
 public:
  /// Makes one of each for the world, so that nobody waits for it later.
  Task<> Preload(std::vector<std::string> keys);
  /// A thing for the world, or nothing when there is no such thing.
  Task<Element> TryAcquireSceneObject(std::string key, StageLayers layer = StageLayers::World);
  template <class T>
  Task<T*> TryAcquireComponent(std::string key, StageLayers layer = StageLayers::World) {
    auto object = co_await TryAcquireSceneObject(std::move(key), layer);
    co_return object.template Get<T>();
  }
  void Clear();

 private:
  Task<Element> Make(std::string key, StageLayers layer);

  Stage& stage = Given();
  std::map<std::pair<StageLayers, std::string>, std::vector<Element>> objects;
  std::map<std::string, Task<>> preloads;
  std::set<std::string, std::less<>> missing;
};
