/*
 * Reads, looks up and compares the values of a tree without ever failing on the wrong kind.
 * Conversions try the kinds that fit and otherwise fall back on a shared empty object, so chained
 * lookups work on missing members, too.
 */
#include "base/value.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <limits>

namespace {

const Value Nothing;

template <class T, class Data>
const T& Shared(const Data& data) {
  // One empty object for each type lives as long as the program, so a reference to it stays valid.
  // A reference to held contents lasts only while some value shares them.
  static const T empty;
  auto* held = std::get_if<std::shared_ptr<const T>>(&data);
  return held ? **held : empty;
}

std::int64_t Cut(double number) {
  // This is 2 to the power of 63, the first double above the range. Casting it or anything larger
  // would be undefined, so the limits are checked first.
  constexpr double Most = 9.2233720368547748e18;
  if (std::isnan(number)) return 0;
  if (number >= Most) return std::numeric_limits<std::int64_t>::max();
  if (number <= -Most) return std::numeric_limits<std::int64_t>::min();
  return static_cast<std::int64_t>(number);
}

}  // namespace

bool Value::AsBool() const {
  if (auto* flag = std::get_if<bool>(&data)) return *flag;
  return IsNumber() ? AsNumber() != 0 : !AsText().empty();
}

std::int64_t Value::AsWhole() const {
  if (auto* whole = std::get_if<std::int64_t>(&data)) return *whole;
  if (auto* real = std::get_if<double>(&data)) return Cut(*real);
  if (auto* flag = std::get_if<bool>(&data)) return *flag;
  std::int64_t number = 0;  // stays 0 when the text is no number
  std::from_chars(AsText().data(), AsText().data() + AsText().size(), number);
  return number;
}

double Value::AsNumber() const {
  if (auto* real = std::get_if<double>(&data)) return *real;
  return static_cast<double>(AsWhole());
}

const std::string& Value::AsText() const { return Shared<std::string>(data); }
const Value::List& Value::Items() const { return Shared<List>(data); }
const Value::Object& Value::Members() const { return Shared<Object>(data); }

const Value& Value::operator[](std::string_view name) const {
  // When several names differ only in case, the last of them counts, unless an exact one is found.
  const Value* similar = &Nothing;
  for (auto& [key, value] : Members()) {
    if (key == name) return value;
    if (std::ranges::equal(key, name, {}, ::tolower, ::tolower)) similar = &value;
  }
  return *similar;
}

const Value& Value::operator[](std::size_t place) const {
  auto& items = Items();
  return place < items.size() ? items[place] : Nothing;
}

bool Value::Has(std::string_view name) const {
  for (auto& [key, value] : Members()) {
    if (key == name) return true;
  }
  return false;
}

bool Value::operator==(const Value& other) const {
  if (data == other.data) return true;  // also two copies of one tree
  // A whole number and a real one are equal when their numbers are: 1 equals 1.0. Other kinds
  // never equal each other.
  if (data.index() != other.data.index()) return IsNumber() && other.IsNumber() && AsNumber() == other.AsNumber();
  // The cases are places in the variant. Contents are compared only here, when the pointers
  // differ; objects must have their members in the same order.
  switch (data.index()) {
    case 4: return AsText() == other.AsText();
    case 5: return Items() == other.Items();
    case 6: return Members() == other.Members();
    default: return false;
  }
}
