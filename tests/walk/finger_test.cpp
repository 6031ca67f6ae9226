/*
 * Walks the game with the input of a touch screen instead of a mouse. Each test reaches a page,
 * makes one kind of gesture through Hand (quick taps, a drag, a pinch, a resting thumb), lets the
 * engine pass some time and then reads the outcome from the screen or the client's store. The
 * fixture raises the shared flag Hand::IsFinger before it goes home, so that the whole walk is
 * made by finger.
 */
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/character/character_illust_viewer.h"
#include "game_ui/level_link/level_link.h"
#include "game_ui/organization/organization.h"
#include "game_ui/services/episode_service.h"
#include "tests/walk/walk.h"
#include "ui_framework/open.h"

using testing::AllOf;
using testing::Gt;
using testing::HasSubstr;
using testing::Le;
using testing::Lt;

namespace {

/// On a touch screen: the system tells of a finger, and no mouse has ever been over the window.
struct FingerWalk : Walk {
  // The flag does not belong to the fixture and would outlast it: without this, walks that run
  // later in the same process would be made by finger, too.
  ~FingerWalk() override { Hand::IsFinger = false; }
  void SetUp() override {
    Hand::IsFinger = true;
    GoHome();
  }
};

}  // namespace

TEST_F(FingerWalk, TwoQuickTapsRaiseTheLinkByTwoLevels) {
  Ask(PostApiDebugGiveCharacters);
  Ask(PostApiDebugGiveMoney, 10'000'000);
  for (int i = 0; i < 20; ++i) CloseWhatIsTold();
  MoveTo(Navigator(), LevelLinkArgs{}).Forget();
  Await("leader");
  engine.Pass(1.5);
  EXPECT_THAT(TextOf("linkLevelText"), HasSubstr(">1<"));
  // The link stands at 1 and each tap adds one, so it has to read 3 at the end. Only 0.2 seconds
  // lie between the taps, so the second must count while the first is still fresh.
  for (int taps : {1, 2}) {
    EXPECT_EQ(Hand::Tap("guideEnhanceButtonHole"), "") << taps;
    engine.Pass(0.2);
    EXPECT_TRUE(Hand::Find("spark")) << "a touch is seen";
  }
  engine.Pass(2);
  EXPECT_THAT(TextOf("linkLevelText"), HasSubstr(">3<"));
}

TEST_F(FingerWalk, WhatIsDraggedComesWhereTheFingerLeavesIt) {
  auto& db = Get<IMemoryDB>();
  auto party = db.Parties.First([](auto& row) { return row.Type == PartyTypes::MainQuest; });
  // Reads the party anew at each call, in the order of its places. That order is what the drag has
  // to change.
  auto students = [&] {
    std::vector<i64> standing;
    for (auto place : db.PartyCharacters.Naming(ref<Party>(party->Id))) standing.push_back(*place->CharacterId);
    return standing;
  };
  auto swapped = students();
  std::swap(swapped[0], swapped[1]);
  MoveTo(Navigator(), OrganizationArgs{.PartyId = party->Id, .QuestMasterId = 1001}).Forget();
  Await("decisionButton");
  engine.Pass(1);
  EXPECT_EQ(Hand::Drag("party/slot", {188, 0}), "");
  engine.Pass(0.5);
  Tap("decisionButton");
  engine.Pass(2);
  EXPECT_EQ(students(), swapped);
}

TEST_F(FingerWalk, TwoFingersBringAStudentNearer) {
  auto student = Get<IMemoryDB>().Characters.First();
  MoveTo(Navigator(), CharacterIllustViewerArgs{.CharacterMasterId = student->CharacterMasterId}).Forget();
  Await("standing");
  engine.Pass(1);
  auto size = [&] { return Hand::Find("standing").Parent().Get("scale").AsNumber(); };
  // Fingers that part from 200 to 260 ask for 260 / 200 = 1.3 times the size, hence the upper
  // bound. Closing from 260 to 220 then leaves about 1.1, smaller than before but still above 1.
  Hand::PinchAt({700, 500}, 200, 260);
  engine.Pass(1);
  auto nearer = size();
  EXPECT_THAT(nearer, AllOf(Gt(1.1), Le(1.3)));
  Hand::PinchAt({700, 500}, 260, 220);
  engine.Pass(1);
  EXPECT_THAT(size(), AllOf(Lt(nearer), Gt(1)));
}

TEST_F(FingerWalk, AThumbThatRestsOnTheScreenLeavesTheStoryToTheOtherHand) {
  ScenarioArgs story;
  for (auto* line : {"一", "二", "三"}) {
    story.TrialFrames.push_back(
        SceneFrameMaster{.Order = static_cast<i32>(story.TrialFrames.size()) + 1,
                         .ConfigurationJson = fmt::format(R"({{"Phrase": {{"Text": "{}"}}}})", line)});
  }
  MoveTo(Navigator(), std::move(story)).Forget();
  Await("advance");
  engine.Pass(2);
  Hand::RestThumbAt({300, 400});
  engine.Pass(1);
  for (auto* line : {"二", "三"}) {
    EXPECT_EQ(Hand::Tap("advance"), "");
    engine.Pass(1);
    EXPECT_EQ(TextOf("sentence"), line);
  }
  // Lifting the thumb must not count as a tap of its own, so the last sentence has to stay.
  Hand::LiftThumb();
  engine.Pass(1);
  EXPECT_EQ(TextOf("sentence"), "三");
}
