#pragma once

#include <atomic>
#include <concepts>
#include <cstdint>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

#include "api/records/text.h"
#include "base/instant.h"
#include "base/player_text.h"

// What the fields of records are made of. These names are lower-case, since fields are called `Type`, `Value` or
// `Text`.

using i32 = std::int32_t;
using i64 = std::int64_t;
using f32 = float;

template <class T>
class one;
enum class MazeTuneUpOptionCategories : std::int32_t;

namespace records {

/// What a record is made of: its name, its fields in the order of their keys, and how to make one (api/records/type.h).
struct Type;

/// A counted pointer to a record of any kind, or to none. A row that is held over a wait stays readable after the store
/// has dropped it.
class Any {
 public:
  Any() = default;
  Any(std::nullptr_t) {}
  Any(const Any& other) : at(other.at) { Keep(); }
  Any(Any&& other) noexcept : at(std::exchange(other.at, nullptr)) {}
  template <class T>
    requires std::is_aggregate_v<T>
  Any(T record) : at(New(T::record)) {
    *static_cast<T*>(at) = std::move(record);
  }
  Any& operator=(Any other) noexcept {
    std::swap(at, other.at);
    return *this;
  }
  ~Any() {
    if (at && Head().owners.fetch_sub(1, std::memory_order_acq_rel) == 1) Delete(at);
  }

  /// A record with its defaults.
  static Any Make(const Type& type);

  explicit operator bool() const { return at; }
  /// The same record, not an equal one.
  bool operator==(const Any& other) const { return at == other.at; }

  /// Only where there is a record.
  const Type& RecordType() const { return *Head().type; }
  /// None where this is a record of another type.
  template <class T>
  const T* As() const {
    return at && &RecordType() == &T::record ? static_cast<const T*>(at) : nullptr;
  }
  template <class T>
  one<T> Hold() const {
    return As<T>() ? one<T>(*this) : one<T>();
  }

  /// Does something with a record of any of these types: `option.Visit<A, B>([](auto& levelled) { … })`.
  template <class... T, class Work>
  bool Visit(Work work) const {
    return ((As<T>() && (work(*As<T>()), true)) || ...);
  }

  const void* Address() const { return at; }
  /// For the store, which changes rows for all who hold them.
  void* EditForAll() { return at; }

 protected:
  bool IsShared() const { return at && Head().owners.load(std::memory_order_acquire) > 1; }
  void* at{};

 private:
  friend class Arena;
  /// Stands in memory before each of these records.
  struct alignas(16) Header {
    const Type* type;
    std::atomic<std::uint32_t> owners;
    /// How many headers fit in front of this one in the piece of an arena; 0 where the record has its memory for
    /// itself.
    std::uint32_t place{};
  };
  Header& Head() const { return static_cast<Header*>(at)[-1]; }
  void Keep() const {
    if (at) Head().owners.fetch_add(1, std::memory_order_relaxed);
  }
  static void* New(const Type& type);
  static void* NewAt(void* memory, const Type& type, std::uint32_t place);
  static void Delete(void* at);
};

/// The unions of records. A stored record belongs to the player, to the game's definitions, or to neither.
enum class Union : std::uint8_t { none, master, user, stored, event, command, phase, notification, tuneup };

/// A record of one of a union's types: `if (auto* died = event.As<PawnDiedEvent>())`.
template <Union of>
class Member : public Any {
 public:
  using Any::Any;
  Member(Any record) : Any(std::move(record)) {}

  // What all members of a union begin with.
  i64 Id() const
    requires(of == Union::stored)
  {
    return Begin<i64>();
  }
  i32 Tick() const
    requires(of == Union::event)
  {
    return Begin<i32>();
  }
  i32 OptionId() const
    requires(of == Union::tuneup)
  {
    return Begin<i32>();
  }
  MazeTuneUpOptionCategories Category() const
    requires(of == Union::tuneup)
  {
    return Begin<MazeTuneUpOptionCategories>(1);
  }

 private:
  template <class T>
  T Begin(int place = 0) const {
    return at ? static_cast<const T*>(at)[place] : T{};
  }
};

/// What is read where there is no record: one with its defaults.
const void* Empty(const Type& type);

/// The row that a link names. A missing one is logged and reads as an empty record, so that it spoils nothing else.
const void* Linked(const Type& type, i64 id);

/// Where links look up their rows. The one store puts itself here; without it they find none.
extern const Any* (*FindRow)(const Type& type, i64 id);

}  // namespace records

/// A record that belongs to another one, or that is held. None is fine, and reads as an empty record.
template <class T>
class one : public records::Any {
 public:
  one() = default;
  one(std::nullptr_t) {}
  one(T record) : Any(std::move(record)) {}

  const T* operator->() const { return &**this; }
  const T& operator*() const { return *static_cast<const T*>(at ? at : records::Empty(T::record)); }
  /// A record of one's own to change, only where there is one. Whoever else holds it keeps what they have.
  T& Edit() {
    if (IsShared()) *this = one(T(**this));
    return *static_cast<T*>(at);
  }

 private:
  friend records::Any;
  explicit one(const Any& other) : Any(other) {}
};

using IDataObject = records::Member<records::Union::stored>;
using IBattleEngineEvent = records::Member<records::Union::event>;
using IMazeCommand = records::Member<records::Union::command>;
using IMazePhaseData = records::Member<records::Union::phase>;
using INotificationContent = records::Member<records::Union::notification>;
using ITuneUpOption = records::Member<records::Union::tuneup>;

/// The id of a row of another table, and the way to it: `slot.PartyId->Name`.
template <class T>
class ref {
 public:
  constexpr ref() = default;
  constexpr ref(i64 id) : id(id) {}
  constexpr operator i64() const { return id; }

  const T* operator->() const { return static_cast<const T*>(records::Linked(T::record, id)); }
  const T& operator*() const { return *operator->(); }
  /// The row, to ask whether there is one or to hold it over a wait.
  one<T> Find() const {
    auto* row = records::FindRow(T::record, id);
    return row ? row->template Hold<T>() : one<T>();
  }

  i64 ToValue() const { return id; }

 private:
  i64 id{};
};

/// A value that may be missing, and then reads as zero. From here upwards it stands for `std::optional` wherever that
/// would hold a number, a flag, a date or a choice: there `*` of a missing one is undefined.
template <class T>
class opt {
 public:
  constexpr opt() = default;
  constexpr opt(std::nullopt_t) {}
  constexpr opt(T value) : value(std::move(value)), missing(false) {}
  template <std::same_as<std::optional<T>> Other>
  constexpr opt(const Other& other) : value(other.value_or(T{})), missing(!other) {}
  constexpr operator std::optional<T>() const { return missing ? std::nullopt : std::optional<T>(value); }

  constexpr explicit operator bool() const { return !missing; }
  constexpr const T& operator*() const { return value; }
  constexpr const T* operator->() const { return &value; }
  constexpr bool operator==(const opt& other) const { return missing == other.missing && value == other.value; }
  template <std::same_as<T> Same>
  friend constexpr bool operator==(const opt& a, const std::optional<Same>& b) {
    return a == opt(b);
  }
  constexpr bool has_value() const { return !missing; }
  constexpr T value_or(T other) const { return missing ? other : value; }
  constexpr void reset() { *this = opt(); }

 private:
  T value{};
  bool missing = true;
};

/// A link that may be missing, and then leads to an empty record.
template <class T>
class opt<ref<T>> {
 public:
  constexpr opt() = default;
  constexpr opt(std::nullopt_t) {}
  constexpr opt(i64 id) : link(id), missing(false) {}
  constexpr opt(ref<T> link) : link(link), missing(false) {}

  constexpr explicit operator bool() const { return !missing; }
  constexpr const ref<T>& operator*() const { return link; }
  constexpr bool operator==(const opt&) const = default;

  const T* operator->() const { return missing ? &*one<T>() : link.operator->(); }
  one<T> Find() const { return missing ? one<T>() : link.Find(); }

 private:
  ref<T> link;
  bool missing = true;
};

/// A list, or a text that a player wrote, that may be missing, which is not the same as an empty one but reads like it.
template <class T>
class may : public T {
 public:
  using T::T;
  may() = default;
  may(std::nullopt_t) : missing(true) {}
  may(T value) : T(std::move(value)) {}

  bool IsMissing() const {
    if constexpr (requires { this->empty(); }) return missing && this->empty();
    else return missing && this->Empty();
  }

 private:
  bool missing = false;
};

using player_text = may<PlayerText>;
template <class T>
using list = may<std::vector<T>>;
