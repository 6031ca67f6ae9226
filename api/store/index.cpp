/*
 * Keeps the rows of a table grouped by the value of one or more fields. The first Find notes every
 * row and builds all groups; later, Note collects the places of changed rows and Refresh rebuilds
 * just the groups they touch. Find does not look at pending notes, so Refresh has to run after
 * them.
 */
#include "api/store/index.h"

#include <algorithm>
#include <set>

#include <fmt/format.h>

#include "api/records/type.h"
#include "base/error.h"
#include "base/log.h"

namespace store {
namespace {

using records::Form;

// An empty name gives null, which stands for no order or no distinct field. An unknown name throws
// as the index is constructed.
const records::Field* FieldOf(const records::Type& type, std::string_view name) {
  if (name.empty()) return nullptr;
  for (auto& field : type.fields) {
    if (field.shape && field.name == name) return &field;
  }
  throw Error(Error::Kinds::Missing, fmt::format("{} has no field {} to group its rows by", type.name, name));
}

std::optional<i64> ValueOf(const records::Any& row, const records::Field& field) {
  auto* at = static_cast<const char*>(row.Address()) + field.offset;
  if (field.shape->missingAt && records::IsMissing(*field.shape, at)) return {};
  // Every form but Whole32 is read as eight bytes, so a field used here must have one of these two
  // widths.
  return field.shape->form == Form::Whole32 ? *reinterpret_cast<const i32*>(at) : *reinterpret_cast<const i64*>(at);
}

}  // namespace

Index::Index(const Table& table, Grouping grouping)
    : Index(table, {FieldOf(table.RecordType(), grouping.by)}, FieldOf(table.RecordType(), grouping.order),
            FieldOf(table.RecordType(), grouping.distinct)) {}

Index::Index(const Table& table, std::vector<const records::Field*> keys) : Index(table, std::move(keys), {}, {}) {}

Index::Index(const Table& table, std::vector<const records::Field*> keys, const records::Field* order,
             const records::Field* distinct)
    : table(table), keys(std::move(keys)), order(order), distinct(distinct) {
  // The table keeps this address, so the index must not move.
  table.indexes.push_back(this);
}

Group Index::Find(i64 key) const {
  // The flag has to be set before the loop, since Note does nothing while it is false.
  if (!std::exchange(isBuilt, true)) {
    table.isFollowed = true;
    for (std::uint32_t place = 0; place < table.rows->size(); ++place) {
      if ((*table.rows)[place]) Note(place);
    }
    Refresh();
  }
  auto found = groups.find(key);
  return found == groups.end() ? Group() : found->second;
}

// A row that moves from group 5 to group 9 must be noted before and after the change, or one of
// the two groups stays stale.
void Index::Note(std::uint32_t place) const {
  if (!isBuilt) return;
  for (auto* key : keys) {
    if (auto value = ValueOf((*table.rows)[place], *key)) noted.push_back({*value, place});
  }
}

void Index::Clear() {
  isBuilt = false;
  noted.clear();
  groups.clear();
}

void Index::Refresh() const {
  // Sorting brings equal keys together, so each group is built once however many of its rows were
  // noted.
  if (!std::ranges::is_sorted(noted)) std::ranges::sort(noted);
  std::vector<Member> members;
  for (auto from = noted.begin(); from != noted.end();) {
    members.clear();
    auto key = from->key;
    for (; from != noted.end() && from->key == key; ++from) Add(members, key, from->place);
    // The others of the group did not change.
    auto& group = groups[key];
    // The old group may hold outdated rows, so each is looked up again by its id.
    for (auto& row : std::span(group.rows.get(), group.size)) Add(members, key, table.PlaceOf(IdOf(row)));
    group = Build(members);
    if (group.size == 0) groups.erase(key);
  }
  noted.clear();
}

/// Unless the row at this place is gone, or has moved to another group.
void Index::Add(std::vector<Member>& members, i64 key, std::uint32_t place) const {
  if (place == Places::None) return;
  auto& row = (*table.rows)[place];
  bool belongs = row && std::ranges::any_of(keys, [&](auto* field) { return ValueOf(row, *field) == key; });
  // A missing order counts as 0 and ties with a real 0; the place in the table then decides.
  if (belongs) members.push_back({order ? ValueOf(row, *order).value_or(0) : 0, place});
}

Group Index::Build(std::vector<Member>& members) const {
  if (!std::ranges::is_sorted(members)) std::ranges::sort(members);
  // A row can come in twice, as noted and as a member of the old group, or through two key fields.
  members.erase(std::unique(members.begin(), members.end()), members.end());
  auto rows = std::make_shared<records::Any[]>(members.size());
  std::ranges::transform(members, rows.get(), [this](auto& member) { return (*table.rows)[member.place]; });
  Group group{std::move(rows), members.size()};
  if (distinct) WarnOfRepeated(group);
  return group;
}

void Index::WarnOfRepeated(const Group& group) const {
  std::set<std::optional<i64>> values;
  for (auto& row : std::span(group.rows.get(), group.size)) {
    // Missing values count as equal too, so a second row without one is also reported. Repeated
    // rows stay in the group.
    if (values.insert(ValueOf(row, *distinct)).second) continue;
    Log::Warning(fmt::format("{} {} repeats the {} of another row", table.type.name, IdOf(row), distinct->name));
  }
}

}  // namespace store
