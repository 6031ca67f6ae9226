/*
 * Reads the written game world and checks that its rows fit together, without a server. The
 * fixture walks rows by their record descriptions and follows the fields that name other rows,
 * while other tests compute what a player can reach, finish or earn and compare it with what the
 * world asks for. The world is read once and shared, so no test may change it. Several tests
 * gather their findings in one set and expect it to be empty at the end, so that one run names
 * them all.
 */
#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "base/error.h"
#include "base/json.h"
#include "base/log.h"
#include "standin/links.h"
#include "standin/newcomers.h"
#include "standin/rows.h"
#include "standin/saved_games.h"
#include "standin/sources.h"
#include "standin/status.h"
#include "standin/world_reader.h"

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
  // Read at the first call and kept for the whole run. The fixture itself is made anew for each
  // test, so wrong and links start empty.
  static GameWorld& World() {
    static auto world = GameWorld::Read(WORLD);
    return world;
  }
  static auto RewardsIn(i64 package) { return World().AllWith<&RewardMaster::RewardPackageMasterId>(package); }
  static auto Exercise() { return World().With<&LocationMaster::Type>(static_cast<i64>(LocationTypes::SchoolTactic)); }
  std::set<std::string> wrong;
  int links = 0;

  // Follows the links of one row. A ThingId gets its table from the ThingType seen before it, so
  // the type must come first among the fields: Item and then 5 looks for 5 in ItemMaster.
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
  // Counts every link it looks up, found or not, so that the caller can tell that the walk went
  // anywhere.
  void Check(const records::Type* target, i64 id, const std::string& where) {
    ++links;
    if (!World().Has(*target, id)) wrong.insert(fmt::format("{}: no {} {}", where, target->name, id));
  }
  // Goes down into the value: list items one by one under the same field, nested records through
  // the overload for rows, and a plain value only where the field has a target, in which case it
  // must be an i64. Missing optional values are no links.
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
  // Without this a walk that visited nothing would pass as well.
  EXPECT_GT(links, 5'000);
}

/// Otherwise a new row would move the numbers of those behind it.
TEST_F(WorldTest, WhatSavedGamesNameHasANumberOfItsOwn) {
  auto read = [](const char* rows) {
    GameWorld world;
    WorldReader(world, Instant()).Read(*ReadJson(rows), "a test");
  };
  // The inner row has no Id. Things on offer are refused without one; rewards may come without.
  EXPECT_THROW(read(R"({"ExchangeMaster": [{"Id": 1, "ExchangeThingMaster": [{"ThingId": 2}]}]})"), Error);
  EXPECT_NO_THROW(read(R"({"RewardPackageMaster": [{"Id": 1, "RewardMaster": [{"ThingId": 2}]}]})"));
}

TEST_F(WorldTest, EverySceneIsWritten) {
  std::set<i64> written, named;
  for (auto& file : std::filesystem::directory_iterator(WORLD "/scenes"))
    written.insert(std::stoll(file.path().stem()));
  for (auto& scene : World().All<SceneMaster>()) named.insert(scene->Id);
  // Equal sets rule out both a file without a scene and a scene without a file.
  EXPECT_EQ(written, named);
}

TEST_F(WorldTest, TheClientsStoreFindsNoFault) {
  std::vector<std::string> said;
  Log::SetSink([&](LogLevel level, std::string_view line) {
    if (level != LogLevel::Log) said.emplace_back(line);
  });
  IMemoryDB db;
  db.Update(World().Everything());
  // The sink refers to a local vector, so it must be gone before the test ends.
  Log::SetSink({});
  EXPECT_THAT(said, IsEmpty());
  EXPECT_EQ(db.CharactersMaster.size(), World().All<CharacterMaster>().size());
}

TEST_F(WorldTest, WhateverItShowsCanBeReached) {
  auto sources = SourcesOf(World());
  auto isFree = [](const Source& source) { return !source.isPaid; };
  Player beginner;
  std::ifstream rows(WORLD "/players/new.json");
  beginner.FromJson({std::istreambuf_iterator(rows), {}}, "new players", Instant());
  // Reports each row that is neither held from the start nor has a free source. The index adds an
  // empty entry for an unknown thing, so one without sources is reported too.
  auto check = [&](ThingTypes type, const auto& masters, auto isHeld) {
    for (auto& master : masters) {
      if (isHeld(*master) || std::ranges::any_of(sources[{type, master->Id}], isFree)) continue;
      wrong.insert(fmt::format("{} {} {}", name_of(type), master->Id, std::string(master->Name)));
    }
  };
  auto never = [](auto&) { return false; };
  check(ThingTypes::Item, World().All<ItemMaster>(), never);
  check(ThingTypes::Character, World().All<CharacterMaster>(), never);
  check(ThingTypes::Memory, World().All<MemoryMaster>(), never);
  check(ThingTypes::Trophy, World().All<TrophyMaster>(),
        [&](auto& title) { return bool(beginner.With<&Trophy::TrophyMasterId>(title.Id)); });
  check(ThingTypes::ThumbnailFrame, World().All<ThumbnailFrameMaster>(),
        [&](auto& frame) { return bool(beginner.With<&ThumbnailFrame::ThumbnailFrameMasterId>(frame.Id)); });
  check(ThingTypes::HomeSoundtrack, World().All<HomeSoundtrackMaster>(), [&](auto& track) {
    return !track.IsRequiredUnlock || beginner.With<&HomeSoundtrack::HomeSoundtrackMasterId>(track.Id);
  });
  EXPECT_THAT(wrong, IsEmpty());
}

/// What can be owned once is sold out for whoever has it.
TEST_F(WorldTest, NoExchangeOffersWhatEverybodyHasFromTheBeginning) {
  auto first = World().AllWith<&RewardMaster::RewardPackageMasterId>(1);
  for (auto& offer : World().All<ExchangeThingMaster>()) {
    if (offer->ThingType != ThingTypes::Memory) continue;
    EXPECT_TRUE(std::ranges::none_of(first, [&](auto& gift) {
      return gift->ThingType == offer->ThingType && gift->ThingId == offer->ThingId;
    })) << offer->Id;
  }
}

/// A new season begins everything anew that has an end.
TEST_F(WorldTest, NothingRunsBeyondTheSeason) {
  // The limit moves with the clock, and a date exactly on it still passes.
  auto end = Instant::FromUnixSeconds(std::time(nullptr)) + SeasonLength;
  for (auto& row : World().Everything()) {
    for (auto& field : row.RecordType().fields) {
      // Chosen by form, not by name, so a date field added later is covered as well.
      if (!field.shape || field.shape->form != records::Form::Time) continue;
      auto* value = static_cast<const char*>(row.Address()) + field.offset;
      if (records::IsMissing(*field.shape, value) || *reinterpret_cast<const Instant*>(value) <= end) continue;
      wrong.insert(fmt::format("{} {}.{}", row.RecordType().name, row.Id(), field.name));
    }
  }
  EXPECT_THAT(wrong, IsEmpty());
}

/// Items are used up. So each must come again as long as anything asks for it, and its page must say where.
TEST_F(WorldTest, EachItemComesAgainWhereItsPageSays) {
  auto sources = SourcesOf(World());
  for (auto& item : World().All<ItemMaster>()) {
    auto offers = World().AllWith<&ExchangeThingMaster::RequiredItemMasterId>(item->Id);
    // An item is seasonal when every exchange that asks for it has an end. all_of is true for an
    // empty list, so without the first condition an item that no exchange asks for would count as
    // seasonal.
    bool isOfSeason = !offers.empty() && std::ranges::all_of(offers, [](auto& offer) {
      return bool(World().Find<ExchangeMaster>(offer->ExchangeMasterId)->EndDate);
    });
    // A seasonal item need only come again within a season, any other always. The comparison
    // relies on the order of the constants in Source.
    auto comesAgain = [&](const Source& source) {
      return !source.isPaid && source.times >= (isOfSeason ? Source::InSeason : Source::Always);
    };
    auto& places = sources[{ThingTypes::Item, item->Id}];
    if (std::ranges::none_of(places, comesAgain)) wrong.insert(std::string(item->Name) + " comes once");
    std::set<std::string> told;
    for (auto& place : World().AllWith<&ItemAcquisitionLocationMaster::ItemAcquisitionLocationGroupMasterId>(
             *item->ItemAcquisitionLocationGroupMasterId)) {
      told.emplace(place->Location);
    }
    // The same source must both come again and be named on the page; naming one that gives the
    // item once is not enough.
    bool isTold = std::ranges::any_of(places, [&](auto& s) { return comesAgain(s) && told.contains(s.place); });
    if (!isTold)
      wrong.insert(std::string(item->Name) + " is told to come from " + fmt::format("{}", fmt::join(told, ", ")));
  }
  EXPECT_THAT(wrong, IsEmpty());
}

/// Whoever has cleared a quest is not let in again: only the exercise is there every day.
TEST_F(WorldTest, EveryMissionCanBeFinished) {
  // Sums up one kind of thing over all stages of all missions in a category, which is what
  // finishing them all brings.
  auto bring = [&](MissionCategories category, ThingTypes type) {
    i64 sum = 0;
    for (auto& mission : World().AllWith<&MissionMaster::Category>(static_cast<i64>(category))) {
      for (auto& stage : World().AllWith<&MissionStageMaster::MissionMasterId>(mission->Id)) {
        for (auto& reward : RewardsIn(stage->RewardPackageMasterId)) {
          if (reward->ThingType == type) sum += reward->ThingQuantity;
        }
      }
    }
    return sum;
  };
  // Counts places with a quest, each once, as a cleared quest does not open again.
  auto quests = [&](auto isCounted) {
    i64 count = 0;
    for (auto& node : World().All<LocationNodeMaster>()) {
      if (node->QuestMasterId && isCounted(*World().Find<LocationMaster>(node->LocationMasterId))) ++count;
    }
    return count;
  };
  // The highest value a mission's condition can reach in its time, or nothing where no limit is
  // known; such stages are not checked against one.
  auto most = [&](const MissionMaster& mission) -> opt<i64> {
    using enum MissionCategories;
    using Condition = MissionConditionTypes;
    auto category = mission.Category;
    bool isOfDay = category == Daily || category == CircleDaily || category == EventDaily;
    // 1,000 days stand for missions that are neither daily nor weekly. With three tries a day a
    // weekly mission could reach 21 and a daily one 3.
    i64 days = category == Weekly ? 7 : isOfDay ? 1 : 1'000;
    switch (mission.ConditionType) {
      case Condition::PlayerRank: return std::ssize(World().All<PlayerRankMaster>());
      case Condition::GetCharacterCount: return std::ssize(World().All<CharacterBaseMaster>());
      case Condition::PlayedQuestCount:
      case Condition::ClearedQuestCount: return days * *Exercise()->DailyTryCount;
      case Condition::SpecificClearedEventCount:
        // A quest cleared today cannot be cleared again tomorrow, so no daily mission may ask for
        // one.
        if (isOfDay) return 0;
        return quests([&](auto& map) {
          return IdOf(World().Find<EventMaster>(map.EventMasterId)->EventGroupMasterId) == mission.TargetId;
        });
      case Condition::SpecificPlayedLocationCount:  // by who wins each time
        if (*mission.TargetId == Exercise()->Id) return days * *Exercise()->DailyTryCount;
        return isOfDay ? 0 : quests([&](auto& map) { return map.Id == *mission.TargetId; });
      // Points depend on the category, not on the condition, so they are left to the second
      // switch.
      case Condition::MissionPoint: break;
      default: return {};
    }
    switch (category) {
      case DailyMissionPoint: return bring(Daily, ThingTypes::MissionPoint);
      case WeeklyMissionPoint: return bring(Weekly, ThingTypes::MissionPoint);
      case GradualMissionPoint: return bring(Gradual, ThingTypes::MissionPoint);
      case CircleWeekly: return 7 * bring(CircleDaily, ThingTypes::CircleRankPoint);
      // Zero makes every stage with a goal above it a finding, so a new category with points must
      // be added here.
      default: return 0;
    }
  };
  for (auto& stage : World().All<MissionStageMaster>()) {
    auto mission = World().Find<MissionMaster>(stage->MissionMasterId);
    auto limit = most(*mission);
    if (limit && stage->StageGoalValue > *limit) {
      wrong.insert(
          fmt::format("{} {}: {} of {}", mission->Id, std::string(mission->Title), *limit, stage->StageGoalValue));
    }
    // TargetId is read only for the two jumps that need it, as && stops before it otherwise.
    bool leadsAway =
        (mission->JumpType == JumpTypes::EventTop && !World().Find<EventGroupMaster>(*mission->TargetId)) ||
        (mission->JumpType == JumpTypes::Event && !World().Find<EventMaster>(*mission->TargetId));
    if (leadsAway) wrong.insert(std::string(mission->Title) + " leads nowhere");
    bool isTold = mission->ConditionType != MissionConditionTypes::MissionPoint;
    if (isTold && !World().With<&MissionCategoryMaster::Category>(static_cast<i64>(mission->Category)))
      wrong.insert(std::string(mission->Title) + " is told without a name");
  }
  EXPECT_THAT(wrong, IsEmpty());
}

/// Of somebody who wins each exercise, sends students on five jobs a day, and lets the mine work over night.
TEST_F(WorldTest, TheLongestWaysTakeHalfAYearOfDailyPlay) {
  constexpr i64 Days = 182, Jobs = 5, MinutesOfANight = 12 * 60, GearDraws = 100;
  std::map<ThingId, i64> earned;
  auto exercise = World().AllWith<&LocationNodeMaster::LocationMasterId>(Exercise()->Id).front()->QuestMasterId;
  for (auto& reward : RewardsIn(*World().Find<QuestMaster>(*exercise)->RepeatableMRewardPackageId)) {
    earned[{reward->ThingType, reward->ThingId}] += reward->ThingQuantity * *Exercise()->DailyTryCount * Days;
  }
  auto jobs = World().All<VolunteerMaster>();
  for (auto& job : jobs) {
    for (auto& reward : RewardsIn(job->RewardPackageMasterId)) {
      // Each job is taken as equally frequent. Multiplying first keeps the rounding to the end: 20
      // pieces among 8 jobs give 20 * 5 * 182 / 8 = 2,275, while dividing 5 by 8 first would give
      // 0.
      earned[{reward->ThingType, reward->ThingId}] += reward->ThingQuantity * Jobs * Days / std::ssize(jobs);
    }
  }
  for (auto& find : World().All<MiningRewardMaster>()) {
    // Only full finds count: at 50 minutes each, the 720 minutes of a night give 14.
    earned[{find->ThingType, find->ThingId}] += find->ThingQuantity * (MinutesOfANight / find->RequiredMinutes) * Days;
  }
  // Compares each price with the whole earnings and takes nothing away, so prices are checked one
  // by one and not as a sum. What is never earned reads as 0 and is reported.
  auto check = [&](const std::string& what, const std::map<ThingId, i64>& price) {
    for (auto& [thing, quantity] : price) {
      if (quantity > earned[thing]) wrong.insert(fmt::format("{}: {} of {}", what, earned[thing], quantity));
    }
  };
  for (auto& actuator : World().All<ActuatorMaster>()) {
    std::map<ThingId, i64> price;
    for (auto& step : World().AllWith<&ActuatorRequirementMaster::ActuatorRequirementGroupMasterId>(
             actuator->ActuatorRequirementGroupMasterId)) {
      if (step->Level > 1) price[{ThingTypes::Item, step->ItemMasterId}] += step->Quontity;
    }
    check(fmt::format("school level {}", actuator->Id), price);
  }
  Player player;
  Everyone everyone;
  std::ifstream rows(WORLD "/players/new.json");
  Call call{World(), player, Instant::FromUnixSeconds(std::time(nullptr)), everyone};
  // Begins a player as the game does, because the highest level of the link is read from the
  // player's rows below.
  BeginPlayer(call, "P1", {std::istreambuf_iterator(rows), {}});
  std::map<ThingId, i64> price;
  for (auto& step : World().All<CharacterLevelMaster>()) {
    // A step is paid to leave its level, so the last one costs nothing: up to level 50, steps 1 to
    // 49 count.
    if (step->Level >= player.Only<LevelLink>()->MaxLevel) continue;
    price[{ThingTypes::Item, step->ItemMasterId1}] += LinkLeaders * step->Quantity1;
    price[{ThingTypes::Item, step->ItemMasterId2}] += LinkLeaders * step->Quantity2;
    price[{ThingTypes::Money, 0}] += LinkLeaders * *step->Money;
  }
  check("the level link", price);
  constexpr i64 Chips = 12001, SpecialChips = 12003, Parts = 13001, SpecialParts = 13003, Films = 16001;
  // Assigned, not added, so the cost of the link is gone; from here the price holds films and what
  // add puts in.
  price = {{{ThingTypes::Item, Films}, GearDraws}};
  auto add = [&](i64 item, i64 quantity) {
    constexpr std::array Counted{Chips, SpecialChips, Parts, SpecialParts};  // the exchanges sell the others
    if (std::ranges::find(Counted, item) != Counted.end()) price[{ThingTypes::Item, item}] += LinkLeaders * quantity;
  };
  for (auto& step : World().All<OperatingSystemLevelMaster>()) {
    add(step->ItemMasterId1, step->Quantity1);
    add(*step->ItemMasterId2, *step->Quantity2);
  }
  constexpr i64 ModulesOfAStudent = 3;
  // One type is enough for a student's modules; summing up all types would charge for several
  // students.
  for (auto& step : World().AllWith<&ModuleTierMaster::CharacterType>(static_cast<i64>(CharacterTypes::Physical))) {
    // A step without an item gives 0, which is not among the counted ones and adds nothing.
    add(IdOf(step->UseItem1MasterId).value_or(0), ModulesOfAStudent * *step->UseItem1Quantity);
  }
  for (auto& step : World().All<ModuleLevelMaster>()) {
    add(IdOf(step->UseItem1MasterId).value_or(0), ModulesOfAStudent * *step->UseItem1Quantity);
  }
  check("systems, modules and gears", price);
  i32 rank = 0;
  for (auto& mission :
       World().AllWith<&MissionMaster::ConditionType>(static_cast<i64>(MissionConditionTypes::PlayerRank))) {
    for (auto& stage : World().AllWith<&MissionStageMaster::MissionMasterId>(mission->Id)) {
      rank = std::max(rank, static_cast<i32>(stage->StageGoalValue));
    }
  }
  price = {};
  for (auto& step : World().All<PlayerRankMaster>()) {
    // To reach rank 30 the steps of ranks 1 to 29 are paid.
    if (step->Rank < rank) price[{ThingTypes::PlayerRankPoint, 0}] += step->PointToLevelUp;
  }
  check("the player's rank", price);
  EXPECT_THAT(wrong, IsEmpty());
}
