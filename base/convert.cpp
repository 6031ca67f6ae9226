/*
 * Turns C++ objects into trees of Value by walking the tables that a Writer carries. A Writer's
 * call operator leads to one of these functions, which gets the object as an untyped pointer and
 * hands each part to the Writer of that part's type, so the recursion follows the nesting of the
 * types. Of the functions here, only WritePlain knows the type it reads.
 */
#include "base/convert.h"

namespace convert {

Value WriteFields(const Writer& type, const void* from) {
  Value::Object members;
  members.reserve(type.Fields.size());
  EachListed(type.Fields, [&](auto& field) {
    // EachListed also goes through the tables of base classes. LIST_BASE passes the derived struct
    // on as Self, so their offsets count from its start and the same `from` serves inherited
    // fields too.
    members.emplace_back(field.Name, (*field.Of)(static_cast<const std::byte*>(from) + field.Offset));
  });
  return members;
}

Value WriteItems(const Writer& type, const void* from) {
  auto count = type.Held(from).Count;
  Value::List items;
  items.reserve(count);
  for (std::size_t i = 0; i < count; ++i) items.push_back(type.ItemAt(from, i));
  return items;
}

Value WriteHeld(const Writer& type, const void* from) {
  // An empty optional has a null First and becomes a default Value; Inner would read through that
  // null.
  auto* held = type.Held(from).First;
  return held ? (*type.Inner)(held) : Value();
}

template <class T>
Value WritePlain(const Writer&, const void* from) {
  auto& value = *static_cast<const T*>(from);
  if constexpr (std::is_same_v<T, PlayerText>) return value.Escaped();
  else if constexpr (std::is_same_v<T, Instant>) return value.Ticks;
  else if constexpr (HasNumbers<T>)
    return std::apply([](auto... number) { return Value::List{number...}; }, Numbers(value));
  else return value;
}

// The header only declares WritePlain, so each type that IsPlain lets through, and each underlying
// type of a written enumeration, needs its line here or the program doesn't link.
template Value WritePlain<bool>(const Writer&, const void*);
template Value WritePlain<char>(const Writer&, const void*);
template Value WritePlain<signed char>(const Writer&, const void*);
template Value WritePlain<unsigned char>(const Writer&, const void*);
template Value WritePlain<short>(const Writer&, const void*);
template Value WritePlain<unsigned short>(const Writer&, const void*);
template Value WritePlain<int>(const Writer&, const void*);
template Value WritePlain<unsigned>(const Writer&, const void*);
template Value WritePlain<long>(const Writer&, const void*);
template Value WritePlain<unsigned long>(const Writer&, const void*);
template Value WritePlain<long long>(const Writer&, const void*);
template Value WritePlain<unsigned long long>(const Writer&, const void*);
template Value WritePlain<float>(const Writer&, const void*);
template Value WritePlain<double>(const Writer&, const void*);
template Value WritePlain<std::string>(const Writer&, const void*);
template Value WritePlain<PlayerText>(const Writer&, const void*);
template Value WritePlain<Instant>(const Writer&, const void*);
template Value WritePlain<Vec2>(const Writer&, const void*);
template Value WritePlain<Vec3>(const Writer&, const void*);
template Value WritePlain<Color>(const Writer&, const void*);
template Value WritePlain<Rect>(const Writer&, const void*);

}  // namespace convert
