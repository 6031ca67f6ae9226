#include "standin/rows.h"

#include <algorithm>
#include <ctime>
#include <filesystem>

#include "api/records/json.h"
#include "base/json.h"
#include "standin/growth_tables.h"
#include "standin/world_reader.h"

list<IDataObject> Rows::Everything() const {
  list<IDataObject> all;
  for (auto& [type, table] : tables) {
    if (type->member == records::Union::none) continue;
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
  WorldReader reader(world, Instant::FromUnixSeconds(std::time(nullptr)));
  for (auto& file : files) reader.ReadFile(file);
  AddGrowthTables(world);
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

void Player::FromJson(const std::string& text, const std::string& name, Instant now) {
  WorldReader(*this, now).ReadText(text, name);
  for (auto& [type, table] : tables) {
    if (!table.empty()) nextId = std::max(nextId, table.rbegin()->first + 1);
  }
}

void Player::ForgetChanges() {
  present.clear();
  deleted.clear();
  notifications.clear();
}
