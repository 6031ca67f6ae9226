#pragma once

#include <map>
#include <memory>
#include <string>

#include "base/task.h"

/// Decoded assets by key. Who holds one owns it, and what is owned stays. What nobody owns survives a number of scene
/// changes, in case it is asked for again.
template <class Asset>
class OwnedCache {
 public:
  using Held = std::shared_ptr<const Asset>;

  /// Loads it once, however many ask at the same time. Nothing is kept of a failure.
  template <class Load>
  Task<Held> Get(std::string key, Load load) {
    auto& entry = entries[key];
    entry.lifetime = Lifetime;
    if (entry.asset) co_return entry.asset;
    if (entry.loading.IsDone()) entry.loading = load(key);
    auto asset = co_await OnItsOwn(entry.loading);
    if (asset) {
      entries[key].asset = asset;
      entries[key].loading = {};
    } else {
      entries.erase(key);
    }
    co_return asset;
  }

  /// After each change of scene.
  void Age() {
    for (auto item = entries.begin(); item != entries.end();) {
      auto& entry = item->second;
      bool isOwned = !entry.asset || entry.asset.use_count() > 1;
      item = !isOwned && entry.lifetime-- <= 0 ? entries.erase(item) : std::next(item);
    }
  }
  void Clear() { entries.clear(); }
  std::size_t Count() const { return entries.size(); }

 private:
  static constexpr int Lifetime = 2;  // scene changes
  struct Entry {
    Held asset;
    Task<Held> loading;
    int lifetime = Lifetime;
  };
  std::map<std::string, Entry> entries;
};
