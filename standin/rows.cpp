#include "standin/rows.h"

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <ranges>
#include <sstream>

#include "api/records/json.h"
#include "base/convert.h"
#include "base/error.h"
#include "base/json.h"
#include "standin/growth_tables.h"
#include "standin/scenes.h"
#include "standin/sources.h"
#include "standin/world_reader.h"

namespace standin {

namespace {

constexpr auto NotesMember = "Notes", NotificationsMember = "Notifications";

/// Editors leave others beside them.
std::vector<std::filesystem::path> FilesOf(const std::string& folder, std::string_view extension) {
  std::vector<std::filesystem::path> files;
  if (!std::filesystem::exists(folder)) return files;
  for (auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    if (file.is_regular_file() && file.path().extension() == extension) files.push_back(file.path());
  }
  std::ranges::sort(files);
  return files;
}

}  // namespace

list<IDataObject> Rows::Everything() const {
  using records::Union;
  list<IDataObject> all;
  for (auto& [type, table] : tables) {
    bool isStored = type->member == Union::master || type->member == Union::user || type->member == Union::stored;
    if (!isStored) continue;
    for (auto& [id, row] : table) all.push_back(row);
  }
  return all;
}

GameWorld GameWorld::Read(const std::string& folder, opt<Instant> begun) {
  GameWorld world;
  WorldReader reader(world, begun.value_or(Instant::FromUnixSeconds(std::time(nullptr))));
  for (auto& file : FilesOf(folder + "/rows", ".json")) reader.ReadFile(file);
  AddGrowthTables(world);
  TellSources(world);
  for (auto& file : FilesOf(folder + "/scenes", ".txt")) {
    std::stringstream script;
    script << std::ifstream(file).rdbuf();
    auto scene = ReadScene(world, script.str(), std::strtoll(file.stem().c_str(), nullptr, 10));
    for (auto& row : scene.choices) world.Put(row.Id(), row);
  }
  return world;
}

std::string Player::ToJson() const {
  Value::Object all{{NotesMember, ToValue(notes)}, {NotificationsMember, RecordToJson(notifications)}};
  for (auto& [type, table] : tables) {
    Value::List rows;
    records::Shape shape{.form = records::Form::One, .record = type};
    for (auto& [id, row] : table) rows.push_back(records::ToJson(shape, &row, records::Secrets::Shown));
    all.emplace_back(type->name, std::move(rows));
  }
  return WriteJson(all, 1);
}

void Player::FromJson(const std::string& text, const std::string& name, Instant now) {
  auto read = ReadJson(text);
  if (!read) throw Error(Error::Kinds::Format, name + ": " + read.error());
  FromValue((*read)[NotesMember], notes);
  if (read->Has(NotificationsMember)) std::ignore = RecordFromJson((*read)[NotificationsMember], notifications);
  auto members = read->Members();
  std::erase_if(members,
                [](auto& member) { return member.first == NotesMember || member.first == NotificationsMember; });
  WorldReader(*this, now).Read(members, name);
  for (auto& [type, table] : tables) {
    if (!table.empty()) nextId = std::max(nextId, table.rbegin()->first + 1);
  }
}

bool Player::TakeBack() {
  if (!undo) return false;
  for (auto& [type, id, row, copy] : std::views::reverse(undo->rows)) {
    if (row) type->replace(row.EditForAll(), copy.EditForAll()), tables[type].insert_or_assign(id, row);
    else tables[type].erase(id);
  }
  if (undo->rest) {
    auto& rest = *undo->rest;
    notes = std::move(rest.notes);
    present = std::move(rest.present), deleted = std::move(rest.deleted);
    notifications = std::move(rest.notifications);
    isUnsaved = true;  // this may have been written already
  }
  undo.reset();
  return true;
}

void Player::ForgetChanges() {
  NoteAll();
  isUnsaved = isUnsaved || !notifications.empty();
  present.clear();
  deleted.clear();
  notifications.clear();
}

}  // namespace standin
