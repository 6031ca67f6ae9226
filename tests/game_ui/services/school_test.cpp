/*
 * Checks the services that turn rows into what the screens show, from item details and volunteer
 * crews to feeds, music and the contact address. The tests write rows into the fixture's db, put a
 * service over it and compare its answers. Several change a row or the clock and ask the same
 * service again, so it must read the current state rather than keep an earlier answer. Rows are
 * joined by their ids, and some are there only to be passed over, so that a wrong join shows up as
 * a wrong value.
 */
#include "api/records/school.h"

#include "api/connection/api_client.h"
#include "api/records/character.h"
#include "api/records/home.h"
#include "api/records/item.h"
#include "api/records/player.h"
#include "api/records/quest.h"
#include "api/records/response.h"
#include "api/records/shop.h"
#include "api/records/sns.h"
#include "api/records/tactic.h"
#include "app/application_configuration.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/services/bgm_service.h"
#include "game_ui/services/contact_service.h"
#include "game_ui/services/item_service.h"
#include "game_ui/services/scenario_service.h"
#include "game_ui/services/school_tactical_exercise_service.h"
#include "game_ui/services/sns_service.h"
#include "game_ui/services/sound_service.h"
#include "game_ui/services/thing_service.h"
#include "game_ui/services/trophy_service.h"
#include "game_ui/services/volunteer_service.h"
#include "tests/game_ui/services/rules_test.h"

using testing::ElementsAre;
using testing::FieldsAre;

namespace {

struct Api : IApiClient {
  Api() { environment = OndravaEnvironmentConfiguration{.ContactFormUrl = "https://form"}; }
  Task<> LoadEnvironment() override { co_return; }
  Task<Outcome> Send(ApiCall, std::span<const records::Field>, std::shared_ptr<void>) override { co_return Outcome(); }
};

// GoogleTest builds a new fixture for each test, so the tests can all start their ids at 1.
struct SchoolTest : RulesTest {};

}  // namespace

TEST_F(SchoolTest, AStyleCardShowsItsCharacter) {
  db.Update({
      ItemMaster{.Id = 1, .Category = ItemCategories::CharacterLimitBreak, .Name = "card", .AssetId = "own"},
      ItemMaster{.Id = 2, .Name = "cake", .Description = "sweet", .AssetId = "cake"},
      CharacterLimitBreakItemMaster{.Id = 1, .ItemMasterId = 1, .CharacterMasterId = 5},
      CharacterMaster{.Id = 5, .Name = "Hana", .Attribute = CharacterAttributes::Cute, .AssetId = "hana"},
      Item{.Id = 9, .ItemMasterId = 1, .Stock = 3},
  });
  // The category CharacterLimitBreak sends the details on a detour: item 9 leads to master 1, the
  // limit break row with that ItemMasterId to character 5, and the picture and attribute are the
  // character's.
  ItemService items(db);
  auto card = items.RetrieveDetails(9);
  EXPECT_EQ(card.AssetId, "hana");
  EXPECT_EQ(card.Attribute, CharacterAttributes::Cute);
  EXPECT_EQ(card.Stock, 3);
  EXPECT_EQ(card.ItemMasterId, 1);
  // Asked by master id, the service has no row of the player's to count, so the stock is 0 and not
  // 3.
  EXPECT_EQ(items.RetrieveDetailsByMasterId(1).Stock, 0);
  EXPECT_EQ(AssetIdService().Retrieve(ThingTypes::Item, 1), "own");

  ThingService things(items);
  using enum ThingTypes;
  EXPECT_THAT(things.RetrieveDetails(ThingTypes::Item, 2), FieldsAre(2, ThingTypes::Item, "cake", "sweet", "cake"));
  EXPECT_THAT(things.RetrieveDetails(ThingTypes::Character, 5),
              FieldsAre(5, ThingTypes::Character, "Hana", "", "hana"));
  EXPECT_THAT(things.RetrieveDetails(PaidGem, 0),
              FieldsAre(0, PaidGem, "ジェム", "ガチャや交換所などで使用できる通貨。", ""));
  // A type without details loses even the id that was asked for: 4 comes back as 0.
  EXPECT_THAT(things.RetrieveDetails(MiningLevelPoint, 4), FieldsAre(0, Unknown, "", "", ""));
  EXPECT_EQ(things.RetrieveDetails(ThingTypes::Item, 77).Name, "");
}

struct VolunteerTest : RulesTest {
  // Built before the constructor's body adds any rows, so it has to look into db at each search.
  VolunteerService service{db};

  VolunteerTest() {
    using enum CharacterRarities;
    auto cute = CharacterAttributes::Cute, smart = CharacterAttributes::Smart, shy = CharacterAttributes::Shy;
    Owns(1, Sr, cute);
    Owns(2, R, cute);
    Owns(3, Ssr, smart);
    Owns(4, Sr, shy);
    Owns(5, Ssr, cute);
    // Volunteers 10 and 11 are still to be filled. 12 is under way and keeps character 5 away. 13
    // has started too, but it is completed, so character 1 is free again.
    db.Update({
        VolunteerMaster{.Id = 1, .Rank = 1, .Slot1Rarity = R, .Slot1Attribute = cute, .Slot2Rarity = Sr},
        VolunteerMaster{.Id = 2, .Rank = 2, .Slot1Rarity = Ssr, .Slot3Rarity = R},
        Volunteer{.Id = 10, .VolunteerMasterId = 1},
        Volunteer{.Id = 11, .VolunteerMasterId = 2},
        Volunteer{.Id = 12, .VolunteerMasterId = 1, .StartedAt = time.Date, .UCharacterId2 = 5},
        Volunteer{.Id = 13, .VolunteerMasterId = 1, .CompletedCount = 1, .StartedAt = time.Date, .UCharacterId1 = 1},
    });
  }
  void Owns(i64 id, CharacterRarities rarity, CharacterAttributes attribute) {
    db.Update({CharacterMaster{.Id = id, .Attribute = attribute},
               Character{.Id = id, .CharacterMasterId = id, .CharacterRarity = rarity}});
  }
  using Ids = std::array<opt<i64>, 3>;
};

TEST_F(VolunteerTest, WhoeverIsWantedElsewhereIsSpared) {
  // Slot one wants a cute R or better, which 1 and 2 both are. It takes 2, because 1 also fits
  // slot two, where an R is not enough.
  EXPECT_EQ(service.SearchCharacter(10).CharacterIds, (Ids{2, 1, {}}));
  std::set<i64> used = {2};
  // The set goes in and out: 2 is barred beforehand, so 1 moves to slot one and 3 to slot two, and
  // both are added to it.
  EXPECT_EQ(service.SearchCharacter(10, used).CharacterIds, (Ids{1, 3, {}}));
  EXPECT_THAT(used, ElementsAre(1, 2, 3));
}

TEST_F(VolunteerTest, HigherRanksChooseFirstAndNobodyTwice) {
  auto found = service.SearchCharacters();
  // Volunteer 11 comes first for its rank of 2. It takes 3, the one free Ssr, and 1 for slot
  // three, which leaves 2 and 4 for volunteer 10.
  ASSERT_EQ(found.size(), 2u);
  EXPECT_EQ(found[0].VolunteerId, 11);
  EXPECT_EQ(found[0].CharacterIds, (Ids{3, {}, 1}));
  EXPECT_EQ(found[1].CharacterIds, (Ids{2, 4, {}}));

  using enum CharacterRarities;
  // Two Ssr characters are wanted, but 5 is away. Character 3 is shown in slot one and must still
  // be free for volunteer 11, which comes next.
  db.Update({VolunteerMaster{.Id = 3, .Rank = 3, .Slot1Rarity = Ssr, .Slot2Rarity = Ssr},
             Volunteer{.Id = 14, .VolunteerMasterId = 3}});
  found = service.SearchCharacters();
  EXPECT_EQ(found[0].CharacterIds, (Ids{3, {}, {}})) << "this one can't begin, and keeps nobody from the others";
  EXPECT_EQ(found[1].CharacterIds, (Ids{3, {}, 1}));
}

TEST_F(SchoolTest, TheExerciseCountsTriesAndDamage) {
  SchoolTacticalExerciseService service(db);
  EXPECT_EQ(service.GetAvailableTryCount(), 0);
  EXPECT_FALSE(service.GetMaxTryCount());
  // The tactic's group 2 and order 1 pick cycle row 2; its quest 6 leads to the node, and the node
  // to location 3 with 5 tries a day.
  db.Update({
      Tactic{.Id = 1, .TryCycleQuestGroupNumber = 2, .TryCycleQuestOrder = 1},
      TacticCycleQuestMaster{.Id = 1, .QuestMasterId = 5, .GroupNumber = 1, .Order = 1},
      TacticCycleQuestMaster{.Id = 2, .QuestMasterId = 6, .GroupNumber = 2, .Order = 1},
      TacticCycleQuestMaster{.Id = 3, .QuestMasterId = 7, .GroupNumber = 2, .Order = 2},
      LocationNodeMaster{.Id = 1, .LocationMasterId = 3, .QuestMasterId = 6},
      LocationMaster{.Id = 3, .DailyTryCount = 5},
  });
  EXPECT_EQ(service.GetAvailableTryCount(), 5);
  // The player's row counts the tries already made, so 5 - 2 leaves 3 while the maximum stays 5.
  db.Update({Location{.Id = 1, .LocationMasterId = 3, .DailyTryCount = 2}});
  EXPECT_EQ(service.GetAvailableTryCount(), 3);
  EXPECT_EQ(*service.GetMaxTryCount(), 5);
  // The last order within a group is the hardest: 5 stands alone in group 1, and 7 follows 6 in
  // group 2. Quest 8 is in no group.
  for (auto [quest, isMax] : {std::pair(5, true), {6, false}, {7, true}, {8, false}}) {
    EXPECT_EQ(service.IsMaxDifficulty(quest), isMax) << quest;
  }

  using enum ExerciseDifficulties;
  // Endless shows the damage, Hard the share as a percentage, so 1.2345 becomes 123.45%.
  auto text = [&](ExerciseDifficulties difficulty, i64 damage, f32 percent) {
    return service.GetDamageRewardText(difficulty, TacticStageResult{.Damage = damage, .DamagePercent = percent});
  };
  EXPECT_EQ(text(Endless, 123'456, 0), "123K");
  EXPECT_EQ(text(Hard, 0, 1.2345f), "123.45%");
  EXPECT_EQ(text(Hard, 0, 12.5f), "1,250%");
  EXPECT_EQ(text(Hard, 0, 0.005f), "0.5%");
  EXPECT_EQ(text(Hard, 0, 0.0004f), "0.04%");
  EXPECT_EQ(service.GetDamageRewardText(Hard, nullptr), "--");

  db.Update({
      TacticStageRewardMaster{.Id = 1, .QuestMasterId = 6, .MinDamagePercent = 0.5f, .RewardPackageMasterId = 1},
      TacticStageRewardMaster{.Id = 2, .QuestMasterId = 6, .MinDamage = 0, .RewardPackageMasterId = 1},
      TacticStageRewardMaster{.Id = 3, .QuestMasterId = 6, .MinDamage = 1000, .RewardPackageMasterId = 1},
      RewardMaster{.Id = 8, .RewardPackageMasterId = 1},
  });
  // Result 1 is replaced at each call, and the rewards are then judged anew.
  auto earned = [&](i64 damage, f32 percent) {
    db.Update({TacticStageResult{.Id = 1, .QuestMasterId = 6, .Damage = damage, .DamagePercent = percent}});
    std::vector<bool> earned;
    for (auto& reward : service.GenerateSchoolTacticalExerciseRewardArgs(6)) earned.push_back(reward.IsEarned);
    return earned;
  };
  // Zero damage earns nothing, even where the limit is 0 or the share is reached.
  EXPECT_THAT(earned(0, 0.5f), ElementsAre(false, false, false));
  EXPECT_THAT(earned(999, 0.5f), ElementsAre(true, true, false));
  // Reaching a limit exactly is enough, as 1000 does here. A row is judged by the one limit it
  // sets, so a share of 0.4 fails the first row alone.
  EXPECT_THAT(earned(1000, 0.4f), ElementsAre(false, true, true));
  auto first = service.GenerateSchoolTacticalExerciseRewardArgs(6)[0];
  EXPECT_EQ(*first.MinDamagePercent, 50);
  EXPECT_EQ(first.Reward->Id, 8);
}

TEST_F(SchoolTest, TheFeedIsNewUntilEverythingIsRead) {
  SnsService service(db, time);
  auto later = time.Date + std::chrono::hours(1);
  db.Update({SnsCompanyPostMaster{.Id = 1, .SnsTimelineMasterId = 5, .OpenDate = later}});
  EXPECT_FALSE(service.CheckNewTimeLine());
  time.Date = later + std::chrono::seconds(1);
  EXPECT_TRUE(service.CheckNewTimeLine());
  // Finishing the timeline is what counts as reading the post. Timeline 6 below has no company
  // post, yet its unfinished row makes the feed new again.
  db.Update({SnsTimeline{.Id = 1, .SnsTimelineMasterId = 5, .IsFinished = true}});
  EXPECT_FALSE(service.CheckNewTimeLine());
  db.Update({SnsTimeline{.Id = 2, .SnsTimelineMasterId = 6}});
  EXPECT_TRUE(service.CheckNewTimeLine());
}

TEST_F(SchoolTest, AStoryWaitsForAnAnswerInTheFeed) {
  SnsService service(db, time);
  // Ids and Sequence run in opposite directions, so the order of rows can't give the right answer
  // by chance: timeline 5 belongs to node 2 but comes first.
  db.Update({
      LocationNodeMaster{.Id = 1, .LocationMasterId = 1, .Sequence = 2, .SnsTimelineMasterId = 6},
      LocationNodeMaster{.Id = 2, .LocationMasterId = 1, .Sequence = 1, .SnsTimelineMasterId = 5},
      SnsPostMaster{.Id = 1, .SnsTimelineMasterId = 6, .SnsPostBranchMasterId = 3},
  });
  auto needed = [&] { return service.TryGetSnsTimelineNeededToOpen(1); };
  EXPECT_FALSE(needed());
  db.Update({SnsTimeline{.Id = 1, .SnsTimelineMasterId = 5},
             SnsTimeline{.Id = 2, .SnsTimelineMasterId = 6, .IsFinished = true}});
  EXPECT_EQ(*needed(), 5);
  db.Update({SnsTimeline{.Id = 1, .SnsTimelineMasterId = 5, .IsFinished = true}});
  // Timeline 6 is finished and still holds the story up, because its post has branch 3 and the
  // player has selected nothing there.
  EXPECT_EQ(*needed(), 6);
  db.Update({SnsPostBranchSelection{.Id = 1, .SnsPostBranchMasterId = 3}});
  EXPECT_FALSE(needed());
}

TEST_F(SchoolTest, OfEachGroupOfTrophiesTheBestOneShows) {
  auto trophy = [](i64 id, i32 group, i32 rank, TrophyTypes type = TrophyTypes::Event) {
    return TrophyMaster{.Id = id, .GroupNumber = group, .Type = type, .Rank = rank};
  };
  // Of group 5 the player holds masters 3 and 1, so 1 shows with its rank of 2, and rank 3
  // doesn't. Nothing of group 4 is held, so its lowest rank, master 5, stands in. Master 6 is of
  // another type.
  db.Update({trophy(1, 5, 2), trophy(2, 5, 3), trophy(3, 5, 1), trophy(4, 4, 2), trophy(5, 4, 1),
             trophy(6, 6, 1, TrophyTypes::Character), Trophy{.Id = 1, .TrophyMasterId = 3},
             Trophy{.Id = 2, .TrophyMasterId = 1}});
  EXPECT_THAT(IdsOf(TrophyService(db).GetMaxRankTrophyMasters(TrophyTypes::Event)), ElementsAre(1, 5));
}

TEST_F(SchoolTest, EveryScreenHasItsMusic) {
  BgmService service(db);
  auto plays = [](const BgmArgs& args) {
    return args.AssetId + " " + std::to_string(args.LoopStartSampleCounts.value_or(-1));
  };
  EXPECT_EQ(plays(service.GetHomeBgmArgs()), "10001 -1");
  db.Update({HomeSoundtrackMaster{.Id = 1, .AssetId = "10001", .StartLoopPointSampleCounts = 5},
             HomeSoundtrackMaster{.Id = 2, .AssetId = "10017", .StartLoopPointSampleCounts = 6}});
  EXPECT_EQ(plays(service.GetBgmArgs(BgmTypes::IntenseBattle)), "10017 6");
  EXPECT_EQ(plays(service.GetBgmArgs(BgmTypes::CutePop)), "10001 5");
  // A number without a track of its own becomes the asset id, and an asset id without a row plays
  // with no loop point, written here as -1.
  EXPECT_EQ(plays(service.GetBgmArgs(77)), "77 -1");
  EXPECT_EQ(plays(service.GetBgmArgsByAssetId("x")), "x -1");
  db.Update({HomeSoundtrackConfiguration{.Id = 1, .HomeSoundtrackMasterId = 2}});
  EXPECT_EQ(plays(service.GetHomeBgmArgs()), "10017 6");
  EXPECT_EQ(SoundService(service).GenerateBgmArgs(1, 9).StartSampleCounts, 9);
}

TEST_F(SchoolTest, StoriesAddressThePlayerByTheNameAsItWasTyped) {
  db.Update({User{.Id = 1, .Name = PlayerText("<b>Mei")}});
  ScenarioService service(db);
  // The opening angle is swapped for ShownAngle and the closing one stays.
  std::string name = std::string(ShownAngle) + "b>Mei";
  EXPECT_EQ(service.ReplaceUsernamePlaceholder("%usernameusernameuserna%、%usernameusernameuserna%！"),
            name + "、" + name + "！");
}

TEST_F(SchoolTest, TheContactFormLearnsWhoAsksAndWithWhichGame) {
  Api api;
  ApplicationConfiguration configuration;
  configuration.DisplayVersion = "1.2 & more";
  ContactService service(db, api, configuration);
  // Without a user the code is 0. The version is percent-encoded, since a bare & would end the
  // parameter. The pattern wants os and machine filled but leaves their values open, as they
  // aren't set here.
  EXPECT_THAT(service.GetUrl(),
              testing::MatchesRegex("https://form\\?code=0&os=[^&]+&machine=[^&]+&version=1.2%20%26%20more"));
  db.Update({User{.Id = 1, .Code = "ABC"}});
  EXPECT_THAT(service.GetUrl(), testing::HasSubstr("?code=ABC&"));
}
