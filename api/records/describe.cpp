// The lists of records, read again for what the reader, the writer, the store and the log need to know of them.
#define READ_AGAIN
#include <array>

#include "api/records/all.h"
#include "api/records/type.h"

namespace records {

template <class T>
struct FieldsOf;

struct Membership {
  Union in{};
  i32 key{};
};

template <class T>
consteval Type Describe(std::string_view name, Membership member = {}) {
  return {.name = name,
          .fields = std::span(FieldsOf<T>::all).first(std::size(FieldsOf<T>::all) - 1),
          .size = sizeof(T),
          .construct = [](void* at) { new (at) T{}; },
          .destroy = [](void* at) { static_cast<T*>(at)->~T(); },
          .replace = [](void* to, void* from) { *static_cast<T*>(to) = std::move(*static_cast<T*>(from)); },
          .member = member.in,
          .key = member.key};
}

}  // namespace records

// First the fields of each record. A last entry that stands for none is cut off again: some records have no fields.
#undef RECORD
#undef F
#undef SECRET
#undef GAP
#undef END
// clang-format off
#define RECORD(name, ...) template <> struct records::FieldsOf<name> { using Self = name; static constexpr Field all[] = {
#define F(type, name) {#name, offsetof(Self, name), false, &ShapeOf<decltype(Self::name)>},
#define SECRET(type, name) {#name, offsetof(Self, name), true, &ShapeOf<decltype(Self::name)>},
#define GAP {},
#define END {}}; };
// clang-format on
#include "api/records/all.h"

// Then the records themselves, each also numbered for the table of them all.
#undef RECORD
#undef F
#undef SECRET
#undef GAP
#undef END
#define F(type, name)
#define SECRET(type, name)
#define GAP
#define END
#define RECORD(name, ...)                                                         \
  constinit const records::Type name::record =                                    \
      records::Describe<name>(#name __VA_OPT__(, {records::Union::__VA_ARGS__})); \
  template <>                                                                     \
  constexpr const records::Type* Numbered<__COUNTER__> = &name::record;

template <int Number>
constexpr const records::Type* Numbered = nullptr;
constexpr int First = __COUNTER__ + 1;
#include "api/records/all.h"
constexpr int End = __COUNTER__;

static constexpr auto Every = []<int... place>(std::integer_sequence<int, place...>) {
  return std::array<const records::Type*, sizeof...(place)>{Numbered<First + place>...};
}(std::make_integer_sequence<int, End - First>());

std::span<const records::Type* const> records::AllTypes() { return Every; }
