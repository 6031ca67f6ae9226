#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <limits>
#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

#include "api/records/record.h"
#include "base/stream.h"

class IMemoryDB;

namespace store {

/// Rows that never change their number or order.
struct Group {
  std::shared_ptr<const records::Any[]> rows;
  std::size_t size{};
};

class Index;

inline i64 IdOf(const records::Any& row) { return *static_cast<const i64*>(row.Address()); }

/// The places of rows by their ids.
class Places {
 public:
  static constexpr std::uint32_t None = ~0u;

  std::uint32_t Find(i64 id) const {
    if (slots.empty()) return None;
    for (auto at = Home(id);; at = Next(at)) {
      if (slots[at].place == None || slots[at].id == id) return slots[at].place;
    }
  }
  /// The id must be new.
  void Add(i64 id, std::uint32_t place);
  void Remove(i64 id);
  /// Makes room for so many.
  void Reserve(std::size_t count);

 private:
  struct Slot {
    i64 id{};
    std::uint32_t place = None;
  };
  std::size_t Home(i64 id) const { return (static_cast<std::uint64_t>(id) * 0x9E3779B97F4A7C15) >> shift; }
  std::size_t Next(std::size_t at) const { return (at + 1) & (slots.size() - 1); }
  std::vector<Slot> slots;  // a power of two of them, at most half of them taken
  int shift{};
  std::size_t count{};
};

/// All rows of one type in the order in which they came. Only the store that they belong to changes them. What helps to
/// find them is made when it is first asked for, so that many may come at once.
class Table {
 public:
  Table(const Table&) = delete;
  virtual ~Table();

  const records::Type& RecordType() const { return type; }
  std::size_t size() const { return count; }
  bool empty() const { return size() == 0; }
  bool Contains(i64 id) const { return Find(id); }
  /// 0 without a row.
  i64 FirstId() const {
    auto first = std::ranges::find_if(*rows, [](auto& row) { return bool(row); });
    return first == rows->end() ? 0 : IdOf(*first);
  }

 protected:
  explicit Table(const records::Type& type);

  const records::Any* Find(i64 id) const {
    auto place = PlaceOf(id);
    return place == Places::None ? nullptr : &(*rows)[place];
  }
  /// The rows that name a row of another type in any of their fields.
  Group Naming(const records::Type& other, i64 id) const;
  const Signal<records::Any>& Changed() const;

  /// After the rows have changed: what the table keeps besides its rows and indexes.
  virtual void UpdateCache() {}
  bool Remove(i64 id);

  /// One that went leaves a gap. Shared with those who walk through the rows, so that they may take their time.
  std::shared_ptr<std::vector<records::Any>> rows = std::make_shared<std::vector<records::Any>>();

 private:
  friend IMemoryDB;
  friend Index;
  void Put(records::Any&& row) {
    auto id = IdOf(row);
    if (id <= highestId || isFollowed) return Change(std::move(row));
    highestId = id;
    ++count;
    rows->push_back(std::move(row));
  }
  void Change(records::Any&& row);
  void Clear();
  /// After the last change of several.
  void Refresh();
  void Note(std::uint32_t place);
  void CloseGaps();
  std::uint32_t PlaceOf(i64 id) const {
    if (placed < rows->size()) PlaceNewRows();
    return places.Find(id);
  }
  void PlaceNewRows() const;

  static inline std::vector<Table*> made;  // those that no store has taken over yet

  const records::Type& type;
  bool isTouched = false;
  mutable bool isFollowed = false;  // by groups that have been built, or by somebody who is told of changes
  std::size_t count{};
  static constexpr i64 NoId = std::numeric_limits<i64>::min();
  i64 highestId = NoId;  // a row with a higher one is new
  mutable Places places;
  mutable std::uint32_t placed{};  // how many rows it knows
  mutable std::vector<Index*> indexes;
  mutable std::unordered_map<const records::Type*, std::unique_ptr<Index>> links;  // made when first asked for
  mutable std::unique_ptr<Signal<records::Any>> changed;                           // none as long as nobody listens
};

}  // namespace store

/// Some rows in their order. Held over a wait they stay the same, whatever becomes of the table.
template <class T>
class RowsOf {
 public:
  RowsOf() = default;
  explicit RowsOf(store::Group group) : group(std::move(group)) {}

  const one<T>* begin() const { return static_cast<const one<T>*>(group.rows.get()); }
  const one<T>* end() const { return begin() + group.size; }
  std::size_t size() const { return group.size; }
  bool empty() const { return size() == 0; }
  const one<T>& operator[](std::size_t place) const { return begin()[place]; }
  /// None where there are no rows.
  one<T> First() const { return empty() ? one<T>() : *begin(); }
  one<T> Last() const { return empty() ? one<T>() : end()[-1]; }
  /// The first that meets a condition, or none.
  template <class Test>
  one<T> First(Test meets) const {
    for (auto& row : *this) {
      if (meets(*row)) return row;
    }
    return {};
  }

 private:
  static_assert(sizeof(one<T>) == sizeof(records::Any));
  store::Group group;
};

/// `db.Parties[id]` is the row, or none, which reads as an empty record. `for (auto party : db.Parties)` may wait
/// between two rows.
template <class T>
class MemoryTable : public store::Table {
 public:
  MemoryTable() : Table(T::record) {}

  one<T> operator[](i64 id) const {
    auto* row = Find(id);
    return row ? row->template Hold<T>() : one<T>();
  }
  /// For tables that have one row.
  one<T> First() const { return empty() ? one<T>() : *begin(); }
  /// The first that meets a condition, or none: `db.Parties.First([&](auto& party) { return party.Order == order; })`.
  template <class Test>
  one<T> First(Test meets) const {
    for (auto& row : *rows) {
      if (row && meets(*static_cast<const T*>(row.Address()))) return row.template Hold<T>();
    }
    return {};
  }

  class Iterator {
   public:
    using value_type = one<T>;
    using reference = one<T>;
    using difference_type = std::ptrdiff_t;
    using iterator_category = std::input_iterator_tag;

    Iterator() = default;
    explicit Iterator(std::shared_ptr<const std::vector<records::Any>> rows) : rows(std::move(rows)) { SkipGaps(); }
    one<T> operator*() const { return (*rows)[place].template Hold<T>(); }
    Iterator& operator++() {
      ++place;
      SkipGaps();
      return *this;
    }
    Iterator operator++(int) {
      auto before = *this;
      ++*this;
      return before;
    }
    bool operator==(const Iterator& other) const {
      return IsAtEnd() || other.IsAtEnd() ? IsAtEnd() == other.IsAtEnd() : place == other.place;
    }

   private:
    bool IsAtEnd() const { return !rows || place >= rows->size(); }
    void SkipGaps() {
      while (!IsAtEnd() && !(*rows)[place]) ++place;
    }
    std::shared_ptr<const std::vector<records::Any>> rows;
    std::size_t place{};
  };
  Iterator begin() const { return Iterator(rows); }
  Iterator end() const { return {}; }

  /// The rows that name this one in any of their fields: `db.Modules.Naming(character)`.
  template <class Other>
  RowsOf<T> Naming(const one<Other>& row) const {
    return Naming(ref<Other>(row->Id));
  }
  template <class Other>
  RowsOf<T> Naming(ref<Other> row) const {
    return RowsOf<T>(Table::Naming(Other::record, row));
  }

  /// Each row that came or changed, before the indexes follow.
  Stream<one<T>> OnChangedAsObservable() const {
    return Stream<records::Any>(Changed()).Map([](const records::Any& row) { return row.template Hold<T>(); });
  }
  Stream<one<T>> OnChangedAsObservable(std::vector<one<T>> tracked) const {
    return OnChangedAsObservable().Where([tracked = std::move(tracked)](const one<T>& row) {
      return std::ranges::any_of(tracked, [&](auto& each) { return each->Id == row->Id; });
    });
  }
};
