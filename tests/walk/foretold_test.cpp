/*
 * Holds the client's own reckoning against what the server does. Each test first asks the client's
 * functions for a price, a combat power or a reward, then makes the call and compares the purse or
 * the records afterwards. The order matters: a promise has to be taken before the call, because
 * the call changes the very records from which it is reckoned.
 */
#include <ctime>

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/quest.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/mining_service.h"
#include "game_ui/services/price.h"
#include "game_ui/services/status_service.h"
#include "standin/rows.h"
#include "tests/walk/purse.h"

using testing::IsEmpty;
using testing::Not;

/// The client and the server reckon for themselves. What the one promises, the other must do.
using ForetoldWalk = PurseWalk;

TEST_F(ForetoldWalk, EachStepOfGrowthCostsItsPriceAndGivesItsPower) {
  MakeRich();
  auto id = db->Characters.First()->Id;
  // Looks the student up at each use, as every step below may change the record. The next level is
  // therefore always one above the present one.
  auto student = [&] { return db->Characters[id]; };
  auto skill = db->CharacterSkills.Naming(student()->CharacterMasterId).First();
  auto module = db->Modules.Naming(student()).First();
  auto actuator = db->ActuatorsMaster.First();

  // The price is an argument and so is fixed before the call is made; Costs() then gets the call
  // as a function to run. The name only tells which step failed.
  auto step = [&](const char* name, const std::optional<Price>& price, auto take) {
    SCOPED_TRACE(name);
    Costs(price, [&] { EXPECT_TRUE(Await(take())->IsSuccess); });
  };
  step("level", PriceOfLevelUp(*db, *student()),
       [&] { return (*api)(PostApiCharacterLevelup, id, std::nullopt, student()->Level + 1); });
  auto pattern = skill->CharacterSkillMasterId->SkillMasterId->SkillLevelPatternMasterId;
  step("skill", PriceOfSkillLevelUp(*db, pattern, skill->Level),
       [&] { return (*api)(PostApiCharacterSkillsLevelup, id, skill->CharacterSkillMasterId); });
  step("module", PriceOfModuleStep(*db, *module),
       [&] { return (*api)(PostApiModulesLevelUp, module->Id, std::nullopt); });
  EXPECT_TRUE(Await((*api)(PostApiModulesLevelUp, module->Id, 10)));
  // The module is looked up again by its id, so that the price of the tier is reckoned from the
  // levels it has just gained.
  step("tier", PriceOfModuleStep(*db, *db->Modules[module->Id]),
       [&] { return (*api)(PostApiModulesTierUp, module->Id); });
  Price allLevels;  // the school rises as far as the player can pay
  // Adds up the price of each level from 1 on and stops at the first level for which there is no
  // price. With prices for levels 1 to 3 the sum has three parts, and a single call must cost all
  // of it.
  for (i32 level = 1; auto next = PriceOfActuatorLevelUp(*db, *actuator, level); ++level) allLevels += *next;
  step("actuator", allLevels, [&] { return (*api)(PostApiActuatorsLevelUp, actuator->Id); });
  ReachTheLinksLimit();
  EXPECT_TRUE(Await((*api)(PostApiCharacterLevelLinksLock)));
  step("level link", PriceOfAmplification(*db, *db->LevelLinks.First()),
       [&] { return (*api)(PostApiCharacterLevelLinkUnlock); });

  auto& statuses = Get<IStatusService>();
  for (auto& [character, link] : Get<ILevelLinkService>().RetrieveStatuses()) {
    auto own = db->Characters[character];
    // The client reckons with the level that the link gives, which may differ from the student's
    // own, and must arrive at the power in the record.
    EXPECT_EQ(statuses.Calculate(StatusArgsOf(*db, *own, link.Level)).CombatPower, own->CombatPower)
        << std::string(own->CharacterMasterId->Name);
  }
}

TEST_F(ForetoldWalk, TheMinePaysWhatWaits) {
  // Long before the next minute, in which more would be paid than was shown.
  auto start = Instant::FromUnixSeconds(std::time(nullptr));
  auto& player = *server->NewestPlayer();
  player.Edit(player.Only<MiningMinute>(), [&](MiningMinute& minute) { minute.StartedAt = start; });
  // Moves the start of each minute back by 100 minutes instead of letting them pass. It is called
  // once before the points are given and once after, so the rewards span the change of level.
  auto wait = [&] {
    for (auto& begun : player.All<MiningMinute>()) {
      player.Edit(begun, [](MiningMinute& minute) { minute.StartedAt = minute.StartedAt - std::chrono::minutes(100); });
    }
  };
  wait();
  EXPECT_TRUE(Await((*api)(PostApiDebugGiveMiningLevelPoint, 10)));  // for two levels
  wait();
  // The starts were moved in the server's rows, so the refresh has to come before the client
  // reckons.
  Refresh();
  std::map<i64, i64> waiting;
  for (auto& reward : Get<IMiningService>().CalculateTotalTimeRewards()) {
    // Whatever is not an item is booked under Money, and rewards of the same kind are added up: 30
    // and 20 of one item wait as 50.
    waiting[reward.ThingType == ThingTypes::Item ? reward.ThingId : Money] += reward.Quantity;
  }
  auto before = Held();
  EXPECT_TRUE(Await((*api)(PostApiMiningReceive)));
  EXPECT_THAT(waiting, Not(IsEmpty()));
  // Whole maps are compared, so a thing that was paid without being promised fails as well.
  EXPECT_EQ(ChangeSince(before), waiting);
}

TEST_F(ForetoldWalk, AnHourInTheMineBringsWhatIsSaidOfIt) {
  constexpr i32 Hour = 60;
  auto& mining = Get<IMiningService>();
  auto found = mining.CalculateTotalTimeRewards(Hour);
  // Ends the test on a different number, because the loop below pairs both lists by position and
  // would read past the end of the shorter one.
  ASSERT_THAT(found, testing::SizeIs(db->MiningRewardsMaster.size()));
  for (std::size_t i = 0; auto reward : db->MiningRewardsMaster) {
    auto said =
        mining.CalculateQuantityPerHour(*reward, db->Minings.First()->CurrentLevel, db->MiningStagesMaster.First());
    EXPECT_EQ(found[i++].Quantity, said) << reward->ThingId;
  }
}
