/*
 * Tells whether a value is missing, and finds the description of a record by its name or by its
 * union and key. Both lookups build their table from AllTypes on the first call and keep it.
 */
#include "api/records/type.h"

#include <array>
#include <unordered_map>
#include <vector>

namespace records {
namespace {

/// The three kinds of stored record are members of one union.
std::size_t Number(Union of) { return std::size_t(of == Union::master || of == Union::user ? Union::stored : of); }

}  // namespace

bool IsMissing(const Shape& shape, const void* value) {
  if (shape.form == Form::Text && static_cast<const text*>(value)->IsMissing()) return true;
  // The mark is a bool that many bytes behind the start of the value: 8 for an opt<i64>.
  if (!shape.missingAt || !static_cast<const bool*>(value)[shape.missingAt]) return false;
  if (shape.form == Form::Written) return static_cast<const PlayerText*>(value)->Empty();
  return shape.form != Form::List || shape.items(value).second == 0;
}

const Type* FindType(std::string_view name) {
  static const auto byName = [] {
    std::unordered_map<std::string_view, const Type*> types;
    for (auto* type : AllTypes()) types.emplace(type->name, type);
    return types;
  }();
  auto found = byName.find(name);
  return found == byName.end() ? nullptr : found->second;
}

const Type* FindType(Union of, i32 key) {
  static const auto byKey = [] {
    std::array<std::vector<const Type*>, std::size_t(Union::tuneup) + 1> unions;
    for (auto* type : AllTypes()) {
      auto& members = unions[Number(type->member)];
      // Keys are places in the vector, so unused ones between stay null, and a lookup there finds
      // nothing.
      if (members.size() <= std::size_t(type->key)) members.resize(type->key + 1);
      members[type->key] = type;
    }
    return unions;
  }();
  auto& members = byKey[Number(of)];
  return key >= 0 && std::size_t(key) < members.size() ? members[key] : nullptr;
}

}  // namespace records
