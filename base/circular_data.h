#pragma once

#include <cstddef>
#include <stdexcept>
#include <unordered_map>
#include <vector>

/// Things in a ring, found by their keys: after the last comes the first.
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
