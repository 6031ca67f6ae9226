#include <filesystem>
#include <set>

#include <fmt/core.h>
#include <gmock/gmock.h>

#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "base/log.h"
#include "standin/links.h"
#include "standin/rows.h"

using namespace standin;
using testing::IsEmpty;

namespace {

/// The rows that a thing's id names; none for money and points.
const records::Type* TypeOf(ThingTypes type) {
  switch (type) {
    case ThingTypes::Item: return &ItemMaster::record;
    case ThingTypes::Character: return &CharacterMaster::record;
    case ThingTypes::ThumbnailFrame: return &ThumbnailFrameMaster::record;
    case ThingTypes::Trophy: return &TrophyMaster::record;
    case ThingTypes::Memory: return &MemoryMaster::record;
    case ThingTypes::HomeSoundtrack: return &HomeSoundtrackMaster::record;
    case ThingTypes::MissionPoint: return &MissionPointMaster::record;
    default: return nullptr;
  }
}

struct WorldTest : testing::Test {
  static GameWorld& World() {
    static auto world = GameWorld::Read(WORLD);
    return world;
  }
  std::set<std::string> wrong;
  int links = 0;

  void Check(const records::Any& row, const std::string& where) {
    const records::Type* thing{};
    for (auto& field : row.RecordType().fields) {
      if (!field.shape) continue;
      auto* value = static_cast<const char*>(row.Address()) + field.offset;
      if (field.name == std::string_view("ThingType")) thing = TypeOf(*reinterpret_cast<const ThingTypes*>(value));
      if (field.name == std::string_view("ThingId") && thing) {
        Check(thing, *reinterpret_cast<const i64*>(value), where);
      } else {
        Check(*field.shape, value, field, where);
      }
    }
  }
  void Check(const records::Type* target, i64 id, const std::string& where) {
    ++links;
    if (!World().Has(*target, id)) wrong.insert(fmt::format("{}: no {} {}", where, target->name, id));
  }
  void Check(const records::Shape& shape, const void* value, const records::Field& field, const std::string& where) {
    if (records::IsMissing(shape, value)) return;
    if (shape.form == records::Form::List) {
      auto [items, count] = shape.items(value);
      for (std::size_t i = 0; i < count; ++i) {
        Check(*shape.item, static_cast<const char*>(items) + i * shape.itemSize, field, where);
      }
    } else if (shape.form == records::Form::One || shape.form == records::Form::Member) {
      if (auto& record = *static_cast<const records::Any*>(value)) Check(record, where);
    } else if (auto* target = TargetOf(field)) {
      Check(target, *static_cast<const i64*>(value), where + "." + field.name);
    }
  }
};

}  // namespace

TEST_F(WorldTest, EveryLinkLeadsSomewhere) {
  for (auto& row : World().Everything()) Check(row, fmt::format("{} {}", row.RecordType().name, row.Id()));
  EXPECT_THAT(wrong, IsEmpty());
  EXPECT_GT(links, 5'000);
}

TEST_F(WorldTest, EverySceneIsWritten) {
  std::set<i64> written, named;
  for (auto& file : std::filesystem::directory_iterator(WORLD "/scenes"))
    written.insert(std::stoll(file.path().stem()));
  for (auto& scene : World().All<SceneMaster>()) named.insert(scene->Id);
  EXPECT_EQ(written, named);
}

TEST_F(WorldTest, TheClientsStoreFindsNoFault) {
  std::vector<std::string> said;
  Log::SetSink([&](LogLevel level, std::string_view line) {
    if (level != LogLevel::Log) said.emplace_back(line);
  });
  IMemoryDB db;
  db.Update(World().Everything());
  Log::SetSink({});
  EXPECT_THAT(said, IsEmpty());
  EXPECT_EQ(db.CharactersMaster.size(), World().All<CharacterMaster>().size());
}
