#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/container.h"
#include "base/log.h"
#include "engine/element.h"

/// Keeps what was costly to make and is not needed now, by the key that it was made from.
class IUnusedInstanceManager {
 public:
  virtual ~IUnusedInstanceManager() = default;

  virtual int CacheSize() const = 0;
  /// When there are more, the oldest third of them goes.
  virtual void SetCacheSize(int size) = 0;
  virtual void Record(std::string key, const Element& instance) = 0;
  /// The one that has waited longest, or none.
  virtual Element TryRequest(std::string_view key, const Element& parent, bool active = true) = 0;

  template <class T>
  T* TryRequest(std::string_view key, const Element& parent, bool active = true) {
    auto instance = TryRequest(key, parent, active);
    auto* component = instance.Get<T>();
    if (instance && !component) {
      Log::Warning("Instance with key " + std::string(key) + " does not have component of type " +
                   std::string(TypeName<T>()) + ".");
    }
    return component;
  }
};

class UnusedInstanceManager : public IUnusedInstanceManager {
 public:
  using Exposes = Interfaces<IUnusedInstanceManager>;
  using IUnusedInstanceManager::TryRequest;

  int CacheSize() const override { return cacheSize; }
  void SetCacheSize(int size) override { cacheSize = size; }
  void Record(std::string key, const Element& instance) override;
  Element TryRequest(std::string_view key, const Element& parent, bool active) override;

 private:
  struct InstanceData {
    std::string Key;
    Element Instance;
  };
  std::vector<InstanceData> cache;  // in the order in which they came
  int cacheSize = 50;
};
