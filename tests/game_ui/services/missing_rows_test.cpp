/*
 * Puts one demand to many services at once: a player's row that names missing game data must lead
 * to a "no" rather than a failure, and must not be reported again and again. The single test fills
 * the database with such rows and asks its questions twice through one lambda. The first round is
 * judged by its answers, the second by the number of warnings that the fixture has collected.
 */
#include "api/records/character.h"
#include "api/records/gacha.h"
#include "api/records/item.h"
#include "api/records/maze.h"
#include "api/records/mining.h"
#include "api/records/mission.h"
#include "api/records/module.h"
#include "api/records/party.h"
#include "api/records/school.h"
#include "api/records/skill.h"
#include "api/records/sns.h"
#include "api/records/tactic.h"
#include "api/records/vip.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/character_limit_break_service.h"
#include "game_ui/services/character_operating_system_service.h"
#include "game_ui/services/character_skill_service.h"
#include "game_ui/services/event_service.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/mining_service.h"
#include "game_ui/services/mission_service.h"
#include "game_ui/services/module_service.h"
#include "game_ui/services/party_buff_service.h"
#include "game_ui/services/status_service.h"
#include "game_ui/services/tutorial_service.h"
#include "game_ui/services/volunteer_service.h"
#include "tests/game_ui/services/services_test.h"

/// The player's rows are there, but the game's data lack everything that they name.
TEST_F(ServicesTest, RulesSayNoToWhatIsNotThereAndTellItOnce) {
  // One id is enough for all the tables, since each lookup goes to a table of its own and finds
  // nothing there.
  constexpr i64 Lost = 987'654'321;
  // Kept in a variable as well as in the database, because many of the questions take the record
  // itself and not its id.
  Character character{.Id = 1, .CharacterMasterId = Lost, .Level = 5, .OperatingSystemLevel = 1};
  // The rows carry real values, such as a stock of 9, a finished talk and a mine that started five
  // hours ago. With nothing to count, a service could say no without ever looking for the missing
  // data. LevelLink, MiningMinute and VipRank name no missing row here; they lead the services on
  // to their other lookups.
  db.Update({character, CharacterSkill{.Id = 1, .CharacterMasterId = Lost, .CharacterSkillMasterId = Lost},
             Module{.Id = 1, .CharacterId = 1, .ModuleMasterId = Lost, .Tier = 1, .Level = 1},
             Item{.Id = 1, .ItemMasterId = Lost, .Stock = 9}, Mining{.Id = 1, .MiningMasterId = Lost},
             MiningMinute{.Id = 1, .Level = 1, .StartedAt = InHours(-5)}, LevelLink{.Id = 1, .IsLock = true},
             Mission{.Id = 1, .MissionMasterId = Lost, .ClearedStageOrder = 1}, Tactic{.Id = 1, .TacticMasterId = Lost},
             Volunteer{.Id = 1, .VolunteerMasterId = Lost, .CompletedCount = 1}, Memory{.Id = 1, .MMemoryId = Lost},
             TypeEquipment{.Id = 1, .TypeEquipmentMasterId = Lost}, Actuator{.Id = 1, .ActuatorMasterId = Lost},
             VipRank{.Id = 1, .RewardReceivableAt = InHours(1)},
             Talk{.Id = 1, .TalkMasterId = Lost, .IsFinish = true}});
  auto& badges = root.Get<IBadgeService>();
  auto& limits = root.Get<ICharacterLimitBreakService>();
  auto& locations = root.Get<ILocationService>();
  auto& modules = root.Get<IModuleService>();
  auto& skills = root.Get<ICharacterSkillService>();

  // A lambda, so that the second round runs the same calls in the same order; what stands in
  // braces is evaluated from left to right.
  auto yes = [&] {
    // Each entry has to be put so that false is the right answer: the mine's rewards are asked
    // whether they are not empty, and combat power is compared with 0. Optional values and ids are
    // turned into bool by hand, since braces don't accept a narrowing conversion. A new question
    // belongs here in the same form.
    return std::vector<bool>{
        badges.CanLevelUpActuators(),
        badges.CanReceiveVipRankRewards(),
        badges.HasLoginBonus(),
        badges.IsRemainingTacticChallengeCount(),
        badges.HasVolunteerBadge(),
        badges.HasCharacterLimitBreakBadge(),
        badges.HasLevelLinqBadge(),
        badges.IsMaxAffectionLevel(character),
        badges.HasAffectionLevelUpBadge(character),
        badges.HasViewableUnreadCharacterEpisodes(),
        badges.HasViewableUnreadMemoryEpisodes(),
        badges.CanConsumeItem(),
        badges.CanReceiveCircleMissionRewards(),
        limits.CanLevelUp(character),
        limits.CanLimitBreak(character),
        limits.CanPossiblyLevelUp(character),
        limits.CanPossiblyLimitBreak(character),
        root.Get<ICharacterOperatingSystemService>().CanLevelUp(character),
        skills.CanEnhanceCharacterSkill(character),
        skills.CanPossiblyEnhanceCharacterSkill(character),
        modules.CanEnhanceModules(character),
        modules.CanPossiblyEnhanceModules(character),
        locations.CanAccessQuest(Lost),
        locations.CanAccessEvent(Lost),
        locations.CanAceessChapter(Lost).CanAccess,
        locations.CanAceessCharacterEpisode(Lost, Lost).CanAccess,
        locations.IsClearedPreviousLocationNode(Lost).CanAccess,
        locations.IsClearedAllNormalMainQuest(),
        locations.MaxAccessibleLocationNode(Lost).AllCleared,
        root.Get<IEventService>().CanAceessEvent(Lost).CanAccess,
        root.Get<IMissionService>().ExistsUnreceivedMission(CommonMissions),
        root.Get<ITutorialService>().TryGetRequiredTutorial(TutorialStageTypes::Gacha).IsRequired,
        !root.Get<IMiningService>().CalculateTotalTimeRewards().empty(),
        bool(root.Get<IPartyBuffService>().Retrieve(std::array{Lost}, false).AttributeOrTeamBuffDetailMasterId),
        bool(root.Get<IVolunteerService>().SearchCharacter(1).CharacterIds[0]),
        root.Get<IStatusService>().Calculate(StatusArgsOf(db, character, 5)).CombatPower != 0,
        root.Get<IStatusService>().Calculate(StatusCalculateArgs::Enemy{.EnemyMasterId = Lost}).CombatPower != 0,
    };
  };
  // An exception from one of the services would end the test before this. When an answer is wrong,
  // the matcher gives its index, which is its place in the list above.
  EXPECT_THAT(yes(), testing::Each(false));
  auto told = warnings.size();
  // Without this the comparison below would also hold for services that never warn.
  EXPECT_GT(told, 0);
  // The answers are of no interest this time. What counts is that the same gaps, met again, add no
  // warning.
  yes();
  EXPECT_EQ(warnings.size(), told);
}
