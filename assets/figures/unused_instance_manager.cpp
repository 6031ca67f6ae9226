#include "assets/figures/unused_instance_manager.h"

#include <algorithm>

#include "base/log.h"
#include "engine/engine.h"

void UnusedInstanceManager::Record(std::string key, const Element& instance) {
  if (std::ranges::find(cache, instance, &InstanceData::Instance) != cache.end()) {
    Log::Warning("Instance of " + key + " already exists in cache.");
    return;
  }
  constexpr double PartThatGoes = 0.35;
  instance.SetActive(false);
  instance.SetParent(Engine::Main().Canvas());  // scenes come and go
  cache.push_back({std::move(key), instance});
  if (std::ssize(cache) <= cacheSize) return;
  auto last = cache.begin() + std::min(std::ssize(cache), static_cast<std::ptrdiff_t>(cacheSize * PartThatGoes));
  std::for_each(cache.begin(), last, [](auto& old) { old.Instance.Destroy(); });
  cache.erase(cache.begin(), last);
}

Element UnusedInstanceManager::TryRequest(std::string_view key, const Element& parent, bool active) {
  std::erase_if(cache, [](auto& one) { return !one.Instance; });
  auto found = std::ranges::find(cache, key, &InstanceData::Key);
  if (found == cache.end()) return {};
  auto instance = found->Instance;
  cache.erase(found);
  instance.SetParent(parent);
  instance.SetActive(active);
  return instance;
}
