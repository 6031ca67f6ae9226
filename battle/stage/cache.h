#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "battle/stage/stage.h"

/// What a battle shows again and again, by the key that it was made from. It comes inactive, and whoever hides a thing
/// gives it back. Take it last, right before it is shown: until then it is free for others.
class Cache : public Kept {
 public:
  /// Makes one of each, so that nobody waits for it later.
  Task<> Preload(std::vector<std::string> keys);
  /// None when there is no such thing. Effects and templates stand in the world, those of "VA/" in front of it.
  Task<Element> TryAcquireSceneObject(std::string key);
  template <class T>
  Task<T*> TryAcquireComponent(std::string key) {
    auto object = co_await TryAcquireSceneObject(std::move(key));
    co_return object.template Get<T>();
  }
  void Clear();

 private:
  Task<Element> Make(std::string key);

  Stage& stage = Given();
  std::map<std::string, std::vector<Element>, std::less<>> objects;
  std::map<std::string, Task<>> preloads;
  std::set<std::string, std::less<>> missing;
};
