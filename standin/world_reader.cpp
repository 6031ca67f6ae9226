#include "standin/world_reader.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <set>
#include <sstream>

#include <fmt/core.h>

#include "api/records/json.h"
#include "base/error.h"
#include "base/json.h"
#include "standin/links.h"
#include "standin/periods.h"

namespace standin {

namespace {

constexpr i64 FirstFreeId = 9'000'001;  // far from the ids that people choose

[[noreturn]] void Fail(const std::string& what) { throw Error(Error::Kinds::Format, what); }

const records::Field* FieldOf(const records::Type& type, std::string_view name) {
  auto field = std::ranges::find_if(type.fields, [&](auto& field) { return field.shape && field.name == name; });
  return field == type.fields.end() ? nullptr : &*field;
}

/// The field by which rows of one type name those of another.
const records::Field* LinkTo(const records::Type& target, const records::Type& from) {
  auto field = std::ranges::find_if(from.fields, [&](auto& field) { return TargetOf(field) == &target; });
  return field == from.fields.end() ? nullptr : &*field;
}

/// Whether players hold numbers of such rows.
bool IsNamedInSavedGames(const records::Type& type) {
  static const auto Named = [] {
    std::set<const records::Type*> named;
    for (auto* kept : records::AllTypes()) {
      if (kept->member != records::Union::user) continue;
      for (auto& field : kept->fields) named.insert(TargetOf(field));
    }
    return named;
  }();
  return type.member == records::Union::master && Named.contains(&type);
}

opt<Instant> Relative(const std::string& text, Instant now) {
  if (text == "now") return now;
  if (text.size() < 3 || (text[0] != '+' && text[0] != '-')) return {};
  int amount{};
  auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size() - 1, amount);
  if (error != std::errc{} || end != text.data() + text.size() - 1) return {};
  if (text[0] == '-') amount = -amount;
  switch (text.back()) {
    case 'd': return DayOf(now, amount);
    case 'h': return now + std::chrono::hours(amount);
    case 'm': return now + std::chrono::minutes(amount);
    default: return {};
  }
}

}  // namespace

void WorldReader::ReadFile(const std::string& path) {
  std::ifstream file(path);
  std::stringstream text;
  text << file.rdbuf();
  auto tables = ReadJson(text.str());
  if (!tables) Fail(path + ": " + tables.error());
  Read(*tables, path);
}

void WorldReader::Read(const Value& tables, const std::string& name) {
  try {
    for (auto& [typeName, table] : tables.Members()) {
      auto* type = records::FindType(typeName);
      if (!type) Fail("there is no record called " + typeName);
      ReadTable(*type, table, {});
    }
  } catch (const Error& error) {
    Fail(name + ": " + error.what());
  }
}

void WorldReader::ReadTable(const records::Type& type, const Value& table, Parent parent) {
  for (std::size_t place = 0; place < table.Items().size(); ++place) ReadRow(type, table[place], place, parent);
}

i64 WorldReader::ReadRow(const records::Type& type, const Value& row, std::size_t place, Parent parent) {
  auto fail = [&](const std::string& what) { Fail(fmt::format("{} {}: {}", type.name, place + 1, what)); };
  Value::Object fields;
  auto leavesOut = [&](const char* name) { return FieldOf(type, name) && !row.Has(name); };
  auto id = row["Id"].AsWhole();
  if (!row.Has("Id")) {
    if (IsNamedInSavedGames(type)) fail("it needs an Id that stays the same, since saved games name it");
    id = std::max(lastId[&type], FirstFreeId - 1) + 1;
  }
  lastId[&type] = std::max(lastId[&type], id);
  if (leavesOut("Id")) fields.emplace_back("Id", id);
  if (leavesOut("Order")) fields.emplace_back("Order", place + 1);
  for (auto& field : type.fields) {
    if (field.shape && field.shape->form == records::Form::Text && !row.Has(field.name)) {
      fields.emplace_back(field.name, nullptr);  // as the server's own tables hold it
    }
  }
  if (parent.type) {
    auto* link = LinkTo(*parent.type, type);
    if (!link) fail(fmt::format("it names no {}", parent.type->name));
    fields.emplace_back(link->name, parent.id);
  }

  std::vector<std::pair<const records::Type*, const Value*>> children;
  for (auto& [name, value] : row.Members()) {
    if (auto* field = FieldOf(type, name)) {
      fields.emplace_back(name, ReadField(*field, value));
    } else if (auto* child = records::FindType(name)) {
      children.emplace_back(child, &value);
    } else {
      fail("it has no field " + name);
    }
  }
  auto read = records::RowFromJson(type, Value(std::move(fields)));
  if (!read) fail(read.error());
  if (!rows.Put(id, std::move(*read))) fail(fmt::format("there is another row with the id {}", id));
  for (auto& [child, table] : children) ReadTable(*child, *table, {&type, id});
  return id;
}

Value WorldReader::ReadField(const records::Field& field, const Value& value) {
  if (field.shape->form == records::Form::Time && value.IsText()) {
    if (auto time = Relative(value.AsText(), now)) return ToIso(*time);
  }
  if (!value.IsObject()) return value;
  if (field.shape->form == records::Form::Text) return WriteJson(value);
  auto* target = TargetOf(field);
  return target ? Value(ReadRow(*target, value, 0, {})) : value;
}

}  // namespace standin
