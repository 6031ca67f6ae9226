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

const records::Field* FieldOf(const records::Type& type, std::string_view name) {
  if (name.empty()) return nullptr;
  for (auto& field : type.fields) {
    if (field.shape && field.name == name) return &field;
  }
  throw Error(Error::Kinds::Missing, fmt::format("{} has no field {} to group its rows by", type.name, name));
}

std::optional<i64> ValueOf(const records::Any& row, const records::Field& field) {
  auto* at = static_cast<const char*>(row.Address()) + field.offset;
  if (records::IsMissing(*field.shape, at)) return {};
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
  table.indexes.push_back(this);
  for (std::uint32_t place = 0; place < table.rows->size(); ++place) {
    if ((*table.rows)[place]) Note(place);
  }
  Refresh();
}

Group Index::Find(i64 key) const {
  auto found = groups.find(key);
  return found == groups.end() ? nullptr : found->second;
}

void Index::Note(std::uint32_t place) {
  for (auto* key : keys) {
    if (auto value = ValueOf((*table.rows)[place], *key)) noted.push_back({*value, place});
  }
}

void Index::Clear() {
  noted.clear();
  groups.clear();
}

bool Index::Has(const records::Any& row, i64 key) const {
  return row && std::ranges::any_of(keys, [&](auto* field) { return ValueOf(row, *field) == key; });
}

void Index::Refresh() {
  std::ranges::sort(noted);
  std::vector<std::uint32_t> places;
  for (auto from = noted.begin(); from != noted.end();) {
    places.clear();
    auto key = from->key;
    for (; from != noted.end() && from->key == key; ++from) places.push_back(from->place);
    Regroup(key, places);
  }
  noted.clear();
}

void Index::Regroup(i64 key, std::vector<std::uint32_t>& places) {
  if (auto old = Find(key)) {
    for (auto& row : *old) places.push_back(table.places.Find(IdOf(row)));
    std::ranges::sort(places);
  }
  places.erase(std::unique(places.begin(), places.end()), places.end());

  std::vector<records::Any> group;
  for (auto place : places) {
    if (place != Places::None && Has((*table.rows)[place], key)) group.push_back((*table.rows)[place]);
  }
  if (order) std::ranges::stable_sort(group, {}, [this](auto& row) { return ValueOf(row, *order); });
  if (distinct) WarnOfRepeated(group);

  if (group.empty()) {
    groups.erase(key);
  } else {
    groups[key] = std::make_shared<const std::vector<records::Any>>(std::move(group));
  }
}

void Index::WarnOfRepeated(const std::vector<records::Any>& group) const {
  std::set<std::optional<i64>> values;
  for (auto& row : group) {
    if (values.insert(ValueOf(row, *distinct)).second) continue;
    Log::Warning(fmt::format("{} {} repeats the {} of another row", table.type.name, IdOf(row), distinct->name));
  }
}

}  // namespace store
