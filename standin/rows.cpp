#include "standin/rows.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include <fmt/core.h>

#include "api/records/json.h"
#include "base/error.h"
#include "base/json.h"

namespace {

std::string Contents(const std::filesystem::path& path) {
  std::ifstream file(path);
  std::stringstream text;
  text << file.rdbuf();
  return text.str();
}

void PutAll(Rows& rows, const Value& tables, const std::string& file) {
  auto fail = [&](const std::string& what) { throw Error(Error::Kinds::Format, file + ": " + what); };
  for (auto& [name, table] : tables.Members()) {
    auto* type = records::FindType(name);
    if (!type) fail("there is no record called " + name);
    for (auto& item : table.Items()) {
      auto row = records::RowFromJson(*type, item);
      if (!row) fail(fmt::format("{} (row {} of {})", row.error(), &item - table.Items().data() + 1, name));
      rows.Put(std::move(*row));
    }
  }
}

}  // namespace

list<IDataObject> Rows::Everything() const {
  list<IDataObject> all;
  for (auto& [type, table] : tables) {
    for (auto& [id, row] : table) all.push_back(row);
  }
  return all;
}

GameWorld GameWorld::Read(const std::string& folder) {
  GameWorld world;
  std::vector<std::filesystem::path> files;
  for (auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    if (file.path().extension() == ".json") files.push_back(file.path());
  }
  std::ranges::sort(files);
  for (auto& file : files) {
    auto tables = ReadJson(Contents(file));
    if (!tables) throw Error(Error::Kinds::Format, file.string() + ": " + tables.error());
    PutAll(world, *tables, file.string());
  }
  return world;
}

std::string Player::ToJson() const {
  Value::Object all;
  for (auto& [type, table] : tables) {
    Value::List rows;
    records::Shape shape{.form = records::Form::One, .record = type};
    for (auto& [id, row] : table) rows.push_back(records::ToJson(shape, &row, records::Secrets::Shown));
    all.emplace_back(type->name, std::move(rows));
  }
  return WriteJson(all, 1);
}

void Player::FromJson(const std::string& text) {
  auto stored = ReadJson(text);
  if (!stored) throw Error(Error::Kinds::Format, "a stored player cannot be read: " + stored.error());
  tables.clear();
  PutAll(*this, *stored, "a stored player");
  for (auto& [type, table] : tables) {
    if (!table.empty()) nextId = std::max(nextId, table.rbegin()->first + 1);
  }
}

void Player::ForgetChanges() {
  present.clear();
  deleted.clear();
  notifications.clear();
}
