#include "api/records/type.h"

#include <array>
#include <unordered_map>
#include <vector>

namespace records {
namespace {

bool IsStored(Union of) { return of == Union::master || of == Union::user || of == Union::stored; }

}  // namespace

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
      auto& members = unions[std::size_t(IsStored(type->member) ? Union::stored : type->member)];
      if (members.size() <= std::size_t(type->key)) members.resize(type->key + 1);
      members[type->key] = type;
    }
    return unions;
  }();
  auto& members = byKey[std::size_t(IsStored(of) ? Union::stored : of)];
  return key >= 0 && std::size_t(key) < members.size() ? members[key] : nullptr;
}

}  // namespace records
