/*
 * Translates between the numbers of an enumeration and the names of its members by walking the
 * text that lists them. NameOf and ValueOf mirror each other: a value without a name is written as
 * its digits, and digits are read back as that value.
 */
#include "api/records/enumerations.h"

#include <charconv>

namespace records {
namespace {

/// Walks through "Name = 1, Other": without a number, a member is one more than the one before.
class Members {
 public:
  explicit Members(std::string_view list) : left(list) {}

  bool Next() {
    if (left.empty()) return false;
    auto member = left.substr(0, left.find(", "));
    // No separator follows the last member, so the step is cut to what is left.
    left.remove_prefix(std::min(left.size(), member.size() + 2));
    Name = member.substr(0, member.find(' '));
    ++Value;
    if (auto sign = member.find("= "); sign != member.npos) {
      std::from_chars(member.data() + sign + 2, member.data() + member.size(), Value);
    }
    return true;
  }
  std::string_view Name;
  std::int32_t Value = -1;

 private:
  std::string_view left;
};

}  // namespace

std::string NameOf(std::string_view list, std::int32_t value) {
  for (Members members(list); members.Next();) {
    if (members.Value == value) return std::string(members.Name);
  }
  return std::to_string(value);
}

std::optional<std::int32_t> ValueOf(std::string_view list, std::string_view name) {
  for (Members members(list); members.Next();) {
    if (members.Name == name) return members.Value;
  }
  std::int32_t number{};
  auto end = name.data() + name.size();
  auto read = std::from_chars(name.data(), end, number);
  // "12" gives 12, but "12a" gives nothing, as the digits must reach the end.
  return read.ptr == end && read.ec == std::errc() ? std::optional(number) : std::nullopt;
}

}  // namespace records
