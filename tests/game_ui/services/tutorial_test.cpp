#include "api/records/tutorial.h"

#include "api/records/character.h"
#include "api/records/event.h"
#include "api/records/gacha.h"
#include "api/records/inbox.h"
#include "api/records/item.h"
#include "api/records/mining.h"
#include "api/records/mission.h"
#include "api/records/module.h"
#include "api/records/player.h"
#include "api/records/quest.h"
#include "api/records/story.h"
#include "game_ui/services/tutorial_service.h"
#include "tests/game_ui/services/services_test.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum TutorialStageTypes;

/// It is noon on the first of May 2024.
struct TutorialTest : ServicesTest {
  ITutorialService& service = root.Get<ITutorialService>();

  void Clear(std::vector<i32> stages) { db.Update({Tutorial{.Id = 1, .ClearedStages = IntsToBits(stages)}}); }
  /// Its row has the number of the stage as its `Id`.
  void Add(TutorialStageTypes stage, std::string guide = "") {
    db.Update({TutorialMaster{.Id = i64(stage), .StageType = stage, .EffectJson = guide}});
  }
  i64 DueAt(std::string_view point) {
    auto due = service.TryGetRequiredTutorial(point);
    return due.IsRequired ? due.Master->Id : 0;
  }
};

TEST_F(TutorialTest, ClearedStagesAreTheBitsOfWords) {
  Add(Circle);
  EXPECT_THAT(service.GetClearedStages(), IsEmpty());
  EXPECT_FALSE(service.HasCleared(Circle));
  EXPECT_TRUE(service.HasCleared(Module));  // the game has no such tutorial
  db.Update({Tutorial{.Id = 1, .ClearedStages = {i32(0x80000001), 1 | 1 << 9 | 1 << 30}}});
  EXPECT_THAT(service.GetClearedStages(), ElementsAre(Birthday, BeginnerMissions, QuserPreparation, Circle));
  EXPECT_TRUE(service.HasCleared(Circle));
}

TEST_F(TutorialTest, TheFirstTutorialWhoseConditionsHoldIsDue) {
  auto guide = [](int order, std::string conditions) {
    return R"({"Order":)" + std::to_string(order) + R"(,"Conditions":[)" + conditions +
           R"(],"Performances":[{"PerformAt":"HomeStart"}]})";
  };
  Add(Mining, guide(2, ""));
  Add(SchoolLevel, guide(1, "42"));
  Add(Gacha, guide(3, ""));
  Add(Episode0_5);
  EXPECT_EQ(DueAt("Circle"), 0);
  EXPECT_EQ(DueAt("HomeStart"), i64(Mining));
  Clear({42});
  EXPECT_EQ(DueAt("HomeStart"), i64(SchoolLevel));
  Clear({42, i32(Mining), i32(SchoolLevel)});
  EXPECT_EQ(DueAt("HomeStart"), 0);  // the banners wait for a story
  EXPECT_EQ(service.TryGetRequiredTutorial("HomeStart").Master->Id, i64(Gacha));
  Clear({42, i32(Mining), i32(SchoolLevel), i32(Episode0_5)});
  EXPECT_EQ(DueAt("HomeStart"), i64(Gacha));
  Clear({i32(Mining), i32(SchoolLevel), i32(Gacha)});
  EXPECT_FALSE(service.TryGetRequiredTutorial("HomeStart").Master);
}

TEST_F(TutorialTest, StagesBeginWhereTheyPlay) {
  db.Update({TutorialMaster{.Id = 1, .StageType = Episode0_1, .EpisodeMasterId = 5},
             TutorialMaster{.Id = 2, .StageType = Battle1_1, .QuestMasterId = 6},
             TutorialMaster{.Id = 3, .StageType = CharacterLimitBreak}, EventMaster{.Id = 1},
             LocationMaster{.Id = 1, .EventMasterId = 1}, QuestMaster{.Id = 6, .IsRepeatAllowed = true},
             LocationNodeMaster{.Id = 1, .LocationMasterId = 1, .Sequence = 1},
             LocationNodeMaster{.Id = 2,
                                .LocationMasterId = 1,
                                .Sequence = 2,
                                .PreviousNodeId = 1,
                                .QuestMasterId = 6,
                                .EpisodeMasterId = 5}});
  auto isDue = [&](TutorialStageTypes stage) { return service.TryGetRequiredTutorial(stage).IsRequired; };
  EXPECT_FALSE(isDue(Episode0_1));
  EXPECT_FALSE(isDue(Battle1_1));
  db.Update({Location{.Id = 1, .LocationMasterId = 1, .ClearedSequence = 1}});
  EXPECT_TRUE(isDue(Episode0_1));
  EXPECT_TRUE(isDue(Battle1_1));

  // What counts is the price of the first step, whatever the character has reached.
  using enum CharacterRarities;
  db.Update({CharacterMaster{.Id = 1, .DefaultRarity = Sr},
             Character{.Id = 1, .CharacterMasterId = 1, .CharacterRarity = Ssr},
             CharacterLimitBreakMaster{.Id = 1, .DefaultRarity = Sr, .Rarity = Sr, .Quantity = 20},
             CharacterLimitBreakMaster{.Id = 2, .DefaultRarity = Sr, .Rarity = Ssr, .Quantity = 99},
             CharacterLimitBreakItemMaster{.Id = 1, .ItemMasterId = 7, .CharacterMasterId = 1}});
  for (i64 stock : {19, 20}) {
    db.Update({Item{.Id = 1, .ItemMasterId = 7, .Stock = stock}});
    EXPECT_EQ(isDue(CharacterLimitBreak), stock == 20);
  }
}

TEST_F(TutorialTest, ArrowsLeadOnUntilTheSecondChapterEnds) {
  using enum TutorialFreeNavigationTypes;
  auto needs = [&](TutorialFreeNavigationTypes type) { return service.NeedsShowFreeNavigation(type); };
  auto minedFor = [&](int minutes) {
    db.Update({MiningMinute{.Id = 1, .StartedAt = time.Date - std::chrono::minutes(minutes)}});
    return std::pair(needs(TutorialFreeNavigationTypes::Mining), needs(Quest));
  };
  Add(AffectionTalk);
  db.Update({EventMaster{.Id = 1, .Type = EventTypes::MainQuest},
             ChapterMaster{.Id = 1, .Order = 1, .EventMasterId = 1},
             ChapterMaster{.Id = 2, .Order = 2, .EventMasterId = 1}, LocationMaster{.Id = 1, .EventMasterId = 1},
             LocationNodeMaster{.Id = 1, .LocationMasterId = 1, .Sequence = 4, .ChapterMasterId = 2},
             Inbox{.Id = 1, .ExpiredAt = time.Date}});
  EXPECT_FALSE(needs(Present));
  db.Update({User{.Id = 1, .IsTutorialCompleted = true}});
  EXPECT_TRUE(needs(Present));
  EXPECT_TRUE(needs(Quest));
  EXPECT_EQ(minedFor(59), std::pair(false, true));
  EXPECT_EQ(minedFor(60), std::pair(false, false));
  EXPECT_EQ(minedFor(61), std::pair(true, false));

  EXPECT_FALSE(needs(SevenDays));
  db.Update(
      {GradualMissionGroup{.Id = 1, .GradualMissionGroupMasterId = 5, .StartDate = InHours(-1), .EndDate = InHours(9)},
       GradualMissionMaster{.Id = 1, .GradualMissionGroupMasterId = 5, .Days = 1},
       MissionMaster{.Id = 1, .GradualMissionMasterId = 1, .GradualMissionGroupMasterId = 5},
       MissionStageMaster{.Id = 1, .MissionMasterId = 1, .MissionStageOrder = 1},
       ::Mission{.Id = 1, .MissionMasterId = 1, .ClearedStageOrder = 1}});
  EXPECT_TRUE(needs(SevenDays));

  db.Update({Location{.Id = 1, .LocationMasterId = 1, .ClearedSequence = 4}});
  EXPECT_FALSE(needs(Present));
}
