/*
 * Walks the pages on which parties and their memories are put together, saved, listed and taken
 * over. PartyWalk reads the server's rows, so a test can note who stands where, act on the page,
 * tap the button that saves and compare the rows again. What is on the page counts for nothing
 * until then. Where a window gives a result or only has to close, its task is kept and looked at
 * in the end.
 */
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/organization/organization.h"
#include "game_ui/party/auto_party.h"
#include "game_ui/party_list/organization_list.h"
#include "game_ui/party_memory/memory_detail.h"
#include "game_ui/party_memory/memory_organization.h"
#include "game_ui/services/maze_state_service.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"

/// A player at home, with the party for the main quests.
struct PartyWalk : Walk {
  // Asked for anew at each call and not checked for null, so GoHome has to come first.
  standin::Player& Own() { return *server->NewestPlayer(); }
  // Order counts from 1. The party has to exist, for what is found is used without a check.
  one<Party> Of(PartyTypes type, i32 order = 1) {
    auto parties = Own().All<Party>();
    return *std::ranges::find_if(parties, [&](auto& party) { return party->Type == type && party->Order == order; });
  }
  // Drives the engine for up to ten seconds, a hundred times 0.1, so that the task can get on.
  // False means either that it isn't done or that it ended with false; the result is read only
  // when it is done.
  bool Ends(const Task<bool>& task) {
    for (int i = 0; i < 100 && !task.IsDone(); ++i) engine.Pass(0.1);
    return task.IsDone() && task.Result();
  }
  /// Who stands where, as the server has it. 0: nobody.
  std::vector<i64> Students(i64 party) {
    std::vector<i64> students;
    for (auto& place : Own().AllWith<&PartyCharacter::PartyId>(party)) students.push_back(*place->CharacterId);
    return students;
  }
  // In the order of the rows, like Students, so an index stands for the same place before and
  // after a save.
  std::vector<i64> Memories(i64 party) {
    std::vector<i64> memories;
    for (auto& place : Own().AllWith<&PartyMemory::PartyId>(party)) memories.push_back(*place->MemoryId);
    return memories;
  }
};

TEST_F(PartyWalk, AStudentIsDraggedToAnotherPlaceAndThePartyIsSaved) {
  GoHome();
  auto party = Of(PartyTypes::MainQuest)->Id;
  auto before = Students(party);
  MoveTo(Navigator(), OrganizationArgs{.PartyId = party, .QuestMasterId = 1001}).Forget();
  Await("decisionButton");
  engine.Pass(1);
  Picture("party");

  // Far enough to the right to reach the next place. The two change places: from a, b, c comes b,
  // a, c, which is what the swap below makes of the old list.
  EXPECT_EQ(Hand::Drag("party/slot", {188, 0}), "");
  engine.Pass(0.5);
  Tap("party/slot#2");
  Picture("party_dragged");
  Tap("decisionButton");
  Await("screenOnButton");
  std::swap(before[0], before[1]);
  EXPECT_EQ(Students(party), before);
}

TEST_F(PartyWalk, APartyThatTheServerRefusesStaysToBeTriedAgain) {
  GoHome();
  auto party = Of(PartyTypes::MainQuest)->Id;
  auto before = Students(party);
  MoveTo(Navigator(), OrganizationArgs{.PartyId = party}).Forget();
  Await("decisionButton");
  // Changes the party on the page first, so that the old rows below prove that nothing of it was
  // saved.
  Tap("resetButton");
  // Set only now, when the page is already there, so that the refusal meets the save.
  server->Set().fault = "ただいま編成を保存できません";
  Tap("decisionButton");
  engine.Pass(2);
  EXPECT_TRUE(IsSeen("decisionButton"));
  EXPECT_EQ(Students(party), before);
}

TEST_F(PartyWalk, TheMazeIsToldWhoGoesOn) {
  GoHome();
  auto party = Of(PartyTypes::Maze)->Id;
  auto& maze = Get<IMazeStateService>();
  // Has to be done before the members are read below, since they come from what the server
  // remembers of the maze.
  EXPECT_TRUE(Ends(maze.PostStart(party, 1)));
  Own().Remember().Maze.Phase = MazePhases::PartyFormation;  // as after somebody has come to help
  OrganizationArgs::Maze walkers;
  // Each walker is needed twice, as the one in a slot and as an entry in the list to choose from.
  // Both carry the walker's id as OptionId.
  for (auto& walker : Own().Remembered().Maze.Members) {
    PartyFormationCharacter row{.Id = walker.Id, .CharacterMasterId = walker.CharacterMasterId, .Level = walker.Level};
    PartyMember member{.CharacterMasterId = row.CharacterMasterId, .OptionId = row.Id, .Level = row.Level};
    // Positions count from 1 and slots from 0, so position 1 goes into Slots[0].
    walkers.Slots[walker.Position - 1] = member;
    walkers.Characters.push_back({member, CharacterSortFilterModel(row, 0)});
  }
  MoveTo(Navigator(), OrganizationArgs{.InMaze = walkers}).Forget();
  Await("decisionButton");
  engine.Pass(1);
  Picture("party_maze");
  Tap("resetButton");
  Tap("decisionButton");
  EXPECT_TRUE(IsSeen("decisionButton")) << "somebody has to go on";
  // Both count from 0: the third walker is put on the fifth place. So the third position below is
  // 5, and the others, who stay behind, have 0.
  Tap("party/slot#4");
  Tap("character#2");
  Tap("decisionButton");
  Await("screenOnButton");
  std::vector<i32> places;
  for (auto& walker : Own().Remembered().Maze.Members) places.push_back(walker.Position);
  EXPECT_THAT(places, testing::ElementsAre(0, 0, 5, 0, 0));
}

TEST_F(PartyWalk, MemoriesAreChosenDraggedAndSaved) {
  GoHome();
  auto party = Of(PartyTypes::MainQuest)->Id;
  MoveTo(Navigator(), MemoryOrganizationArgs{.PartyId = party, .QuestMasterId = 1001}).Forget();
  Await("decisionButton");
  engine.Pass(1);
  Picture("party_memories");
  Tap("guideMemoryDetailHole/tabs/tab#1");
  Tap("topSwitchButton");
  EXPECT_EQ(Hand::Find("guideMemoryDetailHole/tabs").Get("current").AsNumber(), 1)
      << "the enemies have changed, not the memory";
  auto before = Memories(party);
  EXPECT_EQ(Hand::Drag("party/slot", {180, 0}), "");
  engine.Pass(0.5);
  Tap("decisionButton");
  Await("screenOnButton");
  std::swap(before[0], before[1]);
  EXPECT_EQ(Memories(party), before);
}

TEST_F(PartyWalk, PlacesForMemoriesThatHaveJustOpenedSaySo) {
  GoHome();
  // Each row is changed on the server and then put into the game's own database too, so that both
  // agree before the page opens.
  for (i64 place : {28, 29}) {
    auto opened = Own().With<&UnlockFunction::UnlockFunctionMasterId>(place);
    Own().Edit(opened, [](UnlockFunction& f) { f.UnlockFunctionViewPhase = UnlockFunctionViewPhases::Notification; });
    Get<IMemoryDB>().Update({*opened});
  }
  MoveTo(Navigator(), MemoryOrganizationArgs{.PartyId = Of(PartyTypes::MainQuest)->Id}).Forget();
  Await("decisionButton");
  engine.Pass(1);
  Picture("party_unlock");
  EXPECT_NE(Hand::Tap("decisionButton"), "") << "the effects are to be seen first";
  // One window for each of the two places. Closing them is also what marks the places as seen on
  // the server, as the last check shows.
  for (int window = 0; window < 2; ++window) {
    Await("CancelButton");
    engine.Pass(0.5);
    Tap("CancelButton");
    engine.Pass(1);
  }
  EXPECT_FALSE(IsSeen("CancelButton"));
  EXPECT_EQ(Own().With<&UnlockFunction::UnlockFunctionMasterId>(29)->UnlockFunctionViewPhase,
            UnlockFunctionViewPhases::OpenViewed);
}

TEST_F(PartyWalk, TheGameFillsAPartyAsThePlayerLikesIt) {
  GoHome();
  // The task is kept because the choice is its result. One tap has to choose and close the window,
  // for the result is read a second later.
  auto window = Open(Navigator(), AutoPartyWindowArgs{});
  Await("guideBalanceHole");
  engine.Pass(1);
  Picture("party_auto");
  Tap("defense");
  engine.Pass(1);
  EXPECT_EQ(window.Result(), AutoPartySettingTypes::Defense);
}

TEST_F(PartyWalk, ThePresentPartyIsSavedNamedAndCalledBack) {
  GoHome();
  auto party = Of(PartyTypes::MainQuest)->Id, saved = Of(PartyTypes::General)->Id;
  // Leaves a gap in the party that is to be overwritten. Had both held the same students from the
  // start, the comparison after saving would prove nothing.
  Own().Edit(Own().AllWith<&PartyCharacter::PartyId>(saved).front(),
             [](PartyCharacter& place) { place.CharacterId = {}; });
  int loaded = 0;
  auto window = Open(Navigator(), OrganizationListWindowArgs{.CurrentPartyId = party, .OnLoaded = [&] { ++loaded; }});
  Await("SavePartyButton");
  engine.Pass(1);
  Picture("party_list");
  Tap("SavePartyButton");
  Await("OkButton");
  engine.Pass(1);
  Picture("party_save");
  Tap("OkButton");
  engine.Pass(1);
  EXPECT_EQ(Students(saved), Students(party));

  Tap("EditButton");
  // What is typed goes behind the name that is there: パーティ1 stays in front. The tag is kept as
  // plain letters, which Raw shows.
  EXPECT_EQ(Hand::Type("party/name/input", "<b>雨の日"), "");
  Picture("party_name");
  Hand::Key(0x01000004);  // return
  engine.Pass(1);
  EXPECT_EQ(Of(PartyTypes::General)->Name.Raw(), "パーティ1<b>雨の日");

  Tap("LoadPartyButton");
  Await("OkButton");
  Tap("OkButton");
  engine.Pass(1);
  EXPECT_EQ(loaded, 1);
  Tap("DialogCloseButton");
  engine.Pass(1);
  EXPECT_TRUE(window.IsDone());
}

TEST_F(PartyWalk, PartiesWithWhichOthersClearedAQuestCanBeTakenOver) {
  GoHome();
  auto party = Of(PartyTypes::MainQuest)->Id;
  auto window = Open(Navigator(),
                     OrganizationListWindowArgs{
                         .Type = OrganizationViewTypes::ClearedParty, .CurrentPartyId = party, .QuestMasterId = 1001});
  Await("LoadPartyButton");
  engine.Pass(1);
  Picture("party_cleared");
  Tap("LoadPartyButton");
  Await("OkButton");
  engine.Pass(1);
  Picture("party_load");
  Tap("OkButton");
  engine.Pass(1);
  // Students has an entry for each place, also for an empty one, so this counts places.
  EXPECT_EQ(Students(party).size(), 6u);
}

TEST_F(PartyWalk, MemoriesAreLeafedThrough) {
  GoHome();
  MoveTo(Navigator(), MemoryDetailArgs{.SelectedMemoryMasterId = 10001, .OrderedMemoryMasterIds = {10001, 10002}})
      .Forget();
  Await("memoryName");
  engine.Pass(1);
  Picture("memory_detail");
  auto first = TextOf("memoryName");
  Tap("rightArrow");
  engine.Pass(1);
  Picture("memory_detail_next");
  EXPECT_NE(TextOf("memoryName"), first);
  EXPECT_EQ(Hand::Drag("swipeablePanel", {-300, 0}), "");
  engine.Pass(1);
  EXPECT_EQ(TextOf("memoryName"), first);
  // Hides the texts. Leafing still works while they are hidden: the drag below must not bring the
  // name back, but when it returns it is another one.
  Tap("screenOnButton");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("memoryName"));
  EXPECT_EQ(Hand::Drag("screenOffButton", {-300, 0}), "");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("memoryName"));
  Tap("screenOffButton");
  engine.Pass(1);
  auto left = TextOf("memoryName");
  EXPECT_NE(left, first);
  // The page was opened with the first memory and left at another. Coming back has to show the one
  // that was left, not the one from the arguments.
  Navigator().MoveToComponent("GameUi/PresentBox").Forget();
  Await("PresentBox");
  engine.Pass(1);
  Hand::Back();
  Await("memoryName");
  EXPECT_EQ(TextOf("memoryName"), left);
}
