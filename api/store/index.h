#pragma once

#include <cstdint>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "api/store/table.h"

namespace records {
struct Field;
}

namespace store {

/// How rows are grouped, by the names of their fields.
struct Grouping {
  /// Rows that have no value here are in no group.
  std::string_view by;
  /// Ascending; rows that are equal here, or all without it, keep the order of their table.
  std::string_view order{};
  /// What may occur once in each group. A repetition is logged, and the first row counts.
  std::string_view distinct{};
};

/// The rows of a table in groups, built when one is first asked for. After a change only the groups that it concerns
/// are built again, and whoever holds an old one keeps it as it was.
class Index {
 public:
  Index(const Table& table, Grouping grouping);
  /// By each of several fields that name rows of one kind.
  Index(const Table& table, std::vector<const records::Field*> keys);
  Index(const Index&) = delete;

 protected:
  Group Find(i64 key) const;
  template <class Key>
  static i64 Number(Key key) {
    if constexpr (std::is_enum_v<Key>) return static_cast<i64>(key);
    else return key;
  }

 private:
  friend Table;
  struct Noted {
    i64 key;
    std::uint32_t place;
    auto operator<=>(const Noted&) const = default;
  };
  struct Member {
    i64 order;
    std::uint32_t place;
    auto operator<=>(const Member&) const = default;
  };

  Index(const Table& table, std::vector<const records::Field*> keys, const records::Field* order,
        const records::Field* distinct);
  /// The groups that this row belongs to now are no longer right.
  void Note(std::uint32_t place) const;
  void Refresh() const;
  void Clear();
  void Add(std::vector<Member>& members, i64 key, std::uint32_t place) const;
  Group Build(std::vector<Member>& members) const;
  void WarnOfRepeated(const Group& group) const;

  const Table& table;
  std::vector<const records::Field*> keys;
  const records::Field *order{}, *distinct{};
  mutable bool isBuilt = false;
  mutable std::vector<Noted> noted;
  mutable std::unordered_map<i64, Group> groups;
};

}  // namespace store

/// All rows of a key: `for (auto& reward : db.RewardsMaster.GetByRewardPackageMasterId[package])`.
template <class T>
struct GroupIndex : store::Index {
  using Index::Index;
  template <class Key>
  RowsOf<T> operator[](Key key) const {
    return RowsOf<T>(Find(Number(key)));
  }
};

/// The first row of a key.
template <class T>
struct SingleIndex : store::Index {
  using Index::Index;
  template <class Key>
  one<T> operator[](Key key) const {
    return RowsOf<T>(Find(Number(key))).First();
  }
};

/// The rows of a key by their `Level`: `db.ActuatorStatusesMaster.GetByActuatorStatusGroupMasterId[group][level]`.
template <class T>
struct RowsByLevel : RowsOf<T> {
  using RowsOf<T>::RowsOf;
  one<T> operator[](i32 level) const {
    for (auto& row : *this) {
      if (row->Level == level) return row;
    }
    return {};
  }
};
template <class T>
struct LevelIndex : store::Index {
  using Index::Index;
  template <class Key>
  RowsByLevel<T> operator[](Key key) const {
    return RowsByLevel<T>(Find(Number(key)));
  }
};
