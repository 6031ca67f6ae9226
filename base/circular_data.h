#pragma once

#include <algorithm>
#include <cstddef>
#include <functional>
#include <stdexcept>
#include <unordered_map>
#include <vector>

/// The place so many steps further in a ring, or back: after the last comes the first.
constexpr std::size_t Around(std::size_t place, int by, std::size_t count) {
  auto size = static_cast<std::ptrdiff_t>(count);
  return static_cast<std::size_t>(((static_cast<std::ptrdiff_t>(place) + by) % size + size) % size);
}

/// What stands so many steps after the one with this key, or before it. Nothing where nobody has the key.
///
///   if (auto* next = Neighbour(order, shown, 1)) Show(*next);
template <class T, class Key, class KeyOf = std::identity>
const T* Neighbour(const std::vector<T>& ring, const Key& key, int by, KeyOf keyOf = {}) {
  auto here = std::ranges::find(ring, key, keyOf);
  if (here == ring.end()) return nullptr;
  return &ring[Around(static_cast<std::size_t>(here - ring.begin()), by, ring.size())];
}

/// A ring whose things are found by their keys.
///
///   CircularData<i64, i64> characters(ids, [](i64 id) { return id; });
///   Show(characters.GetNext(shown));
template <class Key, class Data>
class CircularData {
 public:
  /// Two things with the same key are an error, and so is asking for one that isn't there.
  template <class KeyOf>
  CircularData(std::vector<Data> ordered, KeyOf keyOf) : data(std::move(ordered)) {
    for (std::size_t i = 0; i < data.size(); ++i) {
      if (!places.emplace(keyOf(data[i]), i).second) throw std::invalid_argument("a ring holds each key once");
    }
  }

  const std::vector<Data>& Values() const { return data; }
  const Data& First() const { return data.at(0); }
  const Data& Get(const Key& key) const { return data[places.at(key)]; }
  const Data& GetNext(const Key& key) const { return data[(places.at(key) + 1) % data.size()]; }
  const Data& GetPrevious(const Key& key) const { return data[(places.at(key) + data.size() - 1) % data.size()]; }

 private:
  std::vector<Data> data;
  std::unordered_map<Key, std::size_t> places;
};
