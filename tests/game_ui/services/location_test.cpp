/*
 * Asks the location rules which stories, quests, events and simulators a player may enter, and
 * what a refusal says. The answers come from the rows in the database and from the clock, so a
 * test changes a row or the time and puts the same question again. Progress on a map is one
 * number, the cleared sequence in the player's Location row, and a node is open once the node
 * before it is covered by that number. The fixture lays out one chain of four nodes, and tests
 * that need branches, rewards or event maps add their rows to it.
 */
#include "api/records/character.h"
#include "api/records/event.h"
#include "api/records/item.h"
#include "api/records/quest.h"
#include "api/records/shop.h"
#include "api/records/story.h"
#include "game_ui/services/location_service.h"
#include "tests/game_ui/services/rules_test.h"

using testing::AllOf;
using testing::Field;
using testing::FieldsAre;

/// Map 10 of the main story: nodes 11 to 14 with the sequences 1 to 4, each behind the one before. It is noon on the
/// first of May 2024.
struct LocationTest : RulesTest {
  LocationService rules{db, time};
  ILocationService& service = rules;

  LocationTest() {
    db.Update({EventMaster{.Id = 1, .Type = EventTypes::MainQuest},
               LocationMaster{.Id = 10, .EventMasterId = 1, .Type = LocationTypes::Normal},
               ChapterMaster{.Id = 5, .Title = "第一章"}});
    // Place 3, for example, becomes node 13 with the name "1-3" and episode 103, behind node 12.
    // Place 1 gets no previous node, which makes it open from the start.
    for (i32 place = 1; place <= 4; ++place) {
      LocationNodeMaster node{.Id = 10 + place, .LocationMasterId = 10, .Sequence = place};
      node.Name = "1-" + std::to_string(place);
      node.EpisodeMasterId = 100 + place;
      if (place > 1) node.PreviousNodeId = 10 + place - 1;
      db.Update({node});
    }
  }
  // The row's id is that of the location, so a second call replaces the first and can also take
  // progress back: Clear(2) covers the sequences 1 and 2, and Clear(0) covers none.
  void Clear(i32 sequence, i64 location = 10) {
    db.Update({Location{.Id = location, .LocationMasterId = location, .ClearedSequence = sequence}});
  }
  // Works on a copy and writes it back through Update. The node must exist, since its row is
  // dereferenced unchecked.
  void Change(i64 node, auto change) {
    auto row = *db.LocationNodesMaster[node];
    change(row);
    db.Update({row});
  }
  Instant InHours(int hours) const { return time.Date + std::chrono::hours(hours); }
};

TEST_F(LocationTest, AStoryOpensBehindTheNodeBeforeIt) {
  EXPECT_TRUE(service.CanAceessEpisode(101).CanAccess);
  // Episode 103 belongs to node 13, so the reason is the name of node 12. The question about the
  // node itself, further down, gives a whole sentence instead of the bare name.
  EXPECT_THAT(service.CanAceessEpisode(103), FieldsAre(false, "1-2"));
  Clear(1);
  EXPECT_FALSE(service.CanAceessEpisode(103).CanAccess);
  EXPECT_THAT(service.IsClearedPreviousLocationNode(13), FieldsAre(false, "1-2クリアで解放"));
  // Once the node to be cleared has a chapter, the chapter's title goes in front of its name.
  Change(12, [](auto& node) { node.ChapterMasterId = 5; });
  EXPECT_THAT(service.IsClearedPreviousLocationNode(13), FieldsAre(false, "第一章1-2クリアで解放"));
  Clear(2);
  EXPECT_TRUE(service.CanAceessEpisode(103).CanAccess);
  EXPECT_TRUE(service.IsClearedPreviousLocationNode(13).CanAccess);

  EXPECT_TRUE(service.CanAceessEpisode(104, 7).CanAccess);  // no map of that event group has it
  // Order decides which story begins a chapter, not the id: 104 comes before 101. It belongs to
  // node 14, and with two sequences cleared that node still waits for "1-3". Episode 101 by itself
  // would be open.
  db.Update({EpisodeMaster{.Id = 104, .ChapterMasterId = 5, .Order = 1},
             EpisodeMaster{.Id = 101, .ChapterMasterId = 5, .Order = 2}});
  EXPECT_THAT(service.CanAceessChapter(5), FieldsAre(false, "1-3"));
}

TEST_F(LocationTest, SomeQuestsAreFoughtOnce) {
  for (bool isRepeatAllowed : {false, true}) {
    db.Update({QuestMaster{.Id = 3, .IsRepeatAllowed = isRepeatAllowed}});
    // Quest 3 sits on node 12, which has sequence 2. With 0 cleared, the node before it is
    // missing; with 1 it can be fought; with 2 it has been won, and stays open just when repeats
    // are allowed. Clear(0) also undoes what the first round left behind.
    Change(12, [](auto& node) { node.QuestMasterId = 3; });
    Clear(0);
    EXPECT_FALSE(service.CanAccessQuest(3));
    Clear(1);
    EXPECT_TRUE(service.CanAccessQuest(3));
    Clear(2);
    EXPECT_EQ(service.CanAccessQuest(3), isRepeatAllowed);
  }
  EXPECT_FALSE(service.CanAccessQuest(99));
}

TEST_F(LocationTest, ThePlayerReachesTheNextNodeThatIsOpen) {
  // Where there is no earlier node, its id reads as 0. The node itself must be there for this
  // lambda, so the unknown map is asked about directly at the end.
  auto reach = [&] {
    auto furthest = service.MaxAccessibleLocationNode(10);
    return std::tuple(furthest.Node->Id, furthest.OneEarlier->Id, furthest.AllCleared);
  };
  EXPECT_EQ(reach(), std::tuple(11, 0, false));
  Clear(1);
  EXPECT_EQ(reach(), std::tuple(12, 11, false));
  // Node 12 is unlocked but doesn't open for another hour, so it is passed over and 13 is reached
  // although 12 isn't cleared. The earlier node is the neighbour in the sequence, open or not.
  Change(12, [&](auto& node) { node.UnlockDate = InHours(-1), node.OpenDate = InHours(1); });
  EXPECT_EQ(reach(), std::tuple(13, 12, false));
  // A date that has passed is no obstacle, so the answer stays the same.
  Change(13, [&](auto& node) { node.UnlockDate = InHours(-1); });
  EXPECT_EQ(reach(), std::tuple(13, 12, false));
  Change(13, [&](auto& node) { node.UnlockDate = InHours(1); });
  // Now 12, 13 and 14 are each waiting for a later time. With nothing open ahead, the answer falls
  // back to the last cleared node, 11. AllCleared therefore means that no open node is left, not
  // that the map is finished.
  Change(14, [&](auto& node) { node.UnlockDate = InHours(1); });
  EXPECT_EQ(reach(), std::tuple(11, 0, true));
  Clear(4);
  EXPECT_EQ(reach(), std::tuple(14, 13, true));
  EXPECT_FALSE(service.MaxAccessibleLocationNode(99).Node);
}

TEST_F(LocationTest, DecisionsChangeABranchingNode) {
  Change(12, [&](auto& node) {
    node.IsOverrideNode = true;
    node.UnlockDate = InHours(-1);
  });
  // Each row takes over node 12 when the player has enough of its factor. Factor 7 stands at 2 of
  // 3 and factor 8 has no row yet, so at first neither applies and the node comes back as it is.
  db.Update({
      OverrideLocationNodeMaster{.Id = 1,
                                 .LocationNodeMasterId = 12,
                                 .EndingFactorMasterId = 7,
                                 .Quantity = 3,
                                 .Name = "朝",
                                 .EpisodeMasterId = 201},
      OverrideLocationNodeMaster{.Id = 2,
                                 .LocationNodeMasterId = 12,
                                 .EndingFactorMasterId = 8,
                                 .Quantity = 1,
                                 .Name = "夜",
                                 .EpisodeMasterId = 202},
      EndingFactor{.Id = 1, .EndingFactorMasterId = 7, .Quantity = 2},
  });
  auto node = [&] { return service.OverrideIfNecessary(db.LocationNodesMaster[12]); };
  EXPECT_EQ(node(), db.LocationNodesMaster[12]);
  db.Update({EndingFactor{.Id = 2, .EndingFactorMasterId = 8, .Quantity = 1}});
  EXPECT_EQ(node()->Name, "夜");
  // Now both rows are satisfied, and the one with id 1 wins over the one that applied a moment
  // ago.
  db.Update({EndingFactor{.Id = 1, .EndingFactorMasterId = 7, .Quantity = 3}});
  // The result mixes both records: place and id stay those of node 12, while the name and the
  // dates come from the override. That one has no UnlockDate, so the date set above disappears
  // instead of remaining.
  EXPECT_THAT(*node(),
              AllOf(Field(&LocationNodeMaster::Id, 12), Field(&LocationNodeMaster::Sequence, 2),
                    Field(&LocationNodeMaster::Name, "朝"), Field(&LocationNodeMaster::UnlockDate, opt<Instant>())));
  // The override is made on a copy; the table keeps its own row.
  EXPECT_EQ(db.LocationNodesMaster[12]->Name, "1-2");
  EXPECT_TRUE(service.IsBranchNode(12));
  // No node names episode 201 itself. It is found through the override in force, and it waits for
  // the node before 12 as the node's own story would.
  EXPECT_THAT(service.CanAceessEpisode(201), FieldsAre(false, "1-1"));

  // The chapter that begins with the story of the morning takes the place of its sibling.
  auto chapter = [&](i64 id, i64 group, i64 first) {
    // Makes a chapter and the one episode that it begins with. A group of 0 puts it in no group.
    db.Update({ChapterMaster{.Id = id, .Order = 2, .ChapterGroupMasterId = group},
               EpisodeMaster{.Id = first, .ChapterMasterId = id}});
  };
  chapter(21, 4, 301);
  chapter(22, 4, 201);
  chapter(23, 0, 302);
  // Chapters 21 and 22 share group 4, and 22 begins with episode 201, which the override in force
  // leads to. So 21 is replaced by 22, and 22 stays itself. Chapter 23 has no siblings and isn't a
  // branch.
  EXPECT_EQ(service.GetOverrideChapterMasterIdIfNeeded(21), 22);
  EXPECT_EQ(service.GetOverrideChapterMasterIdIfNeeded(21, 9), 21);
  EXPECT_EQ(service.GetOverrideChapterMasterIdIfNeeded(22), 22);
  EXPECT_TRUE(service.IsBranchChapter(21));
  EXPECT_FALSE(service.IsBranchChapter(23));
}

TEST_F(LocationTest, TheNextGemsAreThoseOfANodeThatIsLeft) {
  // Package 30 holds money before gems. The search must look past the first reward in the order,
  // so it finds reward 1 and not reward 2.
  db.Update({QuestMaster{.Id = 3, .FirstClearRewardPackageMasterId = 30},
             EpisodeMaster{.Id = 104, .RewardPackageMasterId = 40},
             RewardMaster{.Id = 1, .RewardPackageMasterId = 30, .Order = 2, .ThingType = ThingTypes::FreeGem},
             RewardMaster{.Id = 2, .RewardPackageMasterId = 30, .Order = 1, .ThingType = ThingTypes::Money},
             RewardMaster{.Id = 3, .RewardPackageMasterId = 40, .ThingType = ThingTypes::PaidGem}});
  // The other stories get rows without a reward package, so that they are found but pay nothing.
  for (i64 id : {101, 102, 103}) db.Update({EpisodeMaster{.Id = id}});
  Change(12, [](auto& node) { node.QuestMasterId = 3; });
  // Finding nothing is written as (0, 0), so that one comparison covers both outcomes.
  auto next = [&] {
    auto found = service.TryGetNextGemRewardCondition(10);
    return found ? std::tuple(found->Node->Id, found->Reward->Id) : std::tuple<i64, i64>();
  };
  EXPECT_EQ(next(), std::tuple(12, 1));
  // Node 12 is now behind the player, and the search goes on to 14, whose story pays. Paid gems
  // count as gems too.
  Clear(2);
  EXPECT_EQ(next(), std::tuple(14, 3));
  db.Update({Episode{.Id = 1, .EpisodeMasterId = 104, .IsRead = true}});
  EXPECT_EQ(next(), std::tuple(0, 0)) << "a story pays once, wherever it was read";
}

TEST_F(LocationTest, AnAttributesSimulatorEndsWithTheStage) {
  // The player is at stage 2, and its row sets the limit of 3 that is the fourth value in the
  // answers below.
  db.Update(
      {SimulationStageMaster{.Id = 2, .Stage = 2, .MaxCurrentSequence = 3}, Simulation{.Id = 1, .CurrentStage = 2}});
  SimulationMaster simulation{.Id = 1, .LocationMasterId = 10, .Attribute = CharacterAttributes::Shy};
  auto access = [&] { return service.CanAceessSimulate(simulation); };
  auto anyDay = DayOfWeekFlags::None;
  EXPECT_THAT(access(), FieldsAre(true, false, 1, 3, anyDay, false));
  Clear(1);
  // The third value is the next sequence, one more than what is cleared. At 3 it meets the limit:
  // the last flag is set, but the simulator is still open. With four cleared it is 5, beyond the
  // limit, and access ends. The second flag comes with the end of the map.
  EXPECT_THAT(access(), FieldsAre(true, false, 2, 3, anyDay, false));
  Clear(2);
  EXPECT_THAT(access(), FieldsAre(true, false, 3, 3, anyDay, true));
  Clear(4);
  EXPECT_THAT(access(), FieldsAre(false, true, 5, 3, anyDay, true));
  // Without an attribute the stage's limit is still reported but no longer applied: sequence 5
  // stays accessible and the last flag is off.
  simulation.Attribute = {};
  EXPECT_THAT(access(), FieldsAre(true, true, 5, 3, anyDay, false));
}

TEST_F(LocationTest, AHardRouteOpensOnItsDayBehindTheNormalOne) {
  // The event ends at this very moment and is still accessible below, so the end date itself
  // belongs to the event.
  db.Update({EventMaster{.Id = 2, .Type = EventTypes::EventQuest, .StartDate = InHours(-1), .EndDate = time.Date},
             LocationMaster{.Id = 20, .EventMasterId = 2, .Type = LocationTypes::EventQuestNormal},
             LocationMaster{.Id = 30, .EventMasterId = 2, .Type = LocationTypes::EventQuestHard},
             LocationNodeMaster{.Id = 21, .LocationMasterId = 20, .Sequence = 1},
             LocationNodeMaster{.Id = 22, .LocationMasterId = 20, .Sequence = 2},
             LocationNodeMaster{.Id = 31, .LocationMasterId = 30, .Sequence = 1, .UnlockDate = InHours(24)}});
  EXPECT_TRUE(service.CanAccessEvent(2));
  // Two things stand in the way, the unfinished normal route and the date of node 31. The date is
  // the one that is told.
  EXPECT_THAT(service.CanAccessEventHardFirstNode(2), FieldsAre(false, "2024/05/02 12:00に解放されます"));
  Clear(2, 20);
  EXPECT_TRUE(service.IsClearedAllNormalEventQuest(2));
  EXPECT_FALSE(service.IsClearedAllEventQuest(2));
  // Passes because the hard node is still locked and isn't counted, while the check of the whole
  // event counts it and fails.
  EXPECT_TRUE(service.IsAllUnlockedEventLocationNodesCleared(2));

  // An hour past the unlock date of node 31 and 25 past the end of the event. The hard node is
  // judged by its own date and the normal route, not by the event's end, so it opens. Being
  // unlocked, it now counts as something left to clear.
  time.Date = InHours(25);
  EXPECT_FALSE(service.CanAccessEvent(2));
  EXPECT_TRUE(service.CanAccessEventHardFirstNode(2).CanAccess);
  EXPECT_FALSE(service.IsAllUnlockedEventLocationNodesCleared(2));
  // Takes the normal route back to one node of two. The date has passed, so the refusal now names
  // the route.
  Clear(1, 20);
  EXPECT_THAT(service.CanAccessEventHardFirstNode(2), FieldsAre(false, "ノーマルクエストクリアで解放"));
  Clear(2, 20);
  Clear(1, 30);
  EXPECT_TRUE(service.IsClearedAllEventQuest(2));
  // Progress on the maps 20 and 30 says nothing about map 10 of the main story, which has no
  // progress row here.
  EXPECT_FALSE(service.IsClearedAllNormalMainQuest());
}

TEST_F(LocationTest, CharactersTellTheirStoriesToThoseTheyLike) {
  db.Update({CharacterMaster{.Id = 6, .CharacterBaseMasterId = 1}, CharacterMaster{.Id = 7, .CharacterBaseMasterId = 1},
             CharacterEpisodeUnlockConditionMaster{
                 .Id = 1, .CharacterMasterId = 6, .EpisodeMasterId = 101, .AffectionLevel = 3}});
  EXPECT_THAT(service.CanAceessCharacterEpisode(101, 6), FieldsAre(false, 3));
  // The condition asks for level 3 with character 6, who is at 2. Character 7 has the same base
  // and is at 3, and that is enough: the affection is shared among the forms of one character.
  db.Update({Character{.Id = 1, .CharacterMasterId = 6, .AffectionLevel = 2},
             Character{.Id = 2, .CharacterMasterId = 7, .AffectionLevel = 3}});
  EXPECT_TRUE(service.CanAceessCharacterEpisode(101, 6).CanAccess);
}
