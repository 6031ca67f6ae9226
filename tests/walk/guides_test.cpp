/*
 * Walks through the game's pages with made-up guides and checks what they show and how they move
 * on. A table pairs each page with a guide point and the parts pointed at there; two tests play it
 * row by row, and the others check a window above a guide, a replay from the title, a stage's
 * report and a drag. In these walks the state of the game comes first, then Teach puts the guide
 * into the in-memory store, and only then is the page opened. The texts on the screen tell how far
 * a guide has come.
 */
#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/records/circle.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "debug_tools/sample_args.h"
#include "game_ui/character/character.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/level_link/level_link.h"
#include "game_ui/quest_preparation/quest_preparation.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/students/character_top.h"
#include "game_ui/tutorial_guide/guide.h"
#include "game_ui/tutorial_guide/guide_configuration.h"
#include "game_ui/tutorial_guide/performance_at.h"
#include "standin/rows.h"
#include "tests/walk/guides_walk.h"
#include "ui_framework/open.h"

// The sample world has few guides, and a game's data many: all that they may point at is there.

namespace {

/// Everything that guides may show at one point of the game.
struct Lesson {
  // Play looks the view up as "GameUi/" plus View, while PerformAt goes into the guide itself. One
  // view may stand in several rows, as CharacterDetail does, so PerformAt is what names a row in
  // traces and pictures.
  const char *View, *PerformAt;
  // Left at {} in the rows with a Feature, where Play doesn't read it.
  TutorialStageTypes Stage;
  // Each name serves as both the text of a frame and the name of its hole, so the text on the
  // screen tells which part is being shown.
  std::vector<const char*> Parts;
  // Play reads its first character, so it must be an empty string and not null when there is no
  // tab.
  const char* Tab = "";           // to be pressed before
  UnlockFunctionTypes Feature{};  // whose guide its title begins, in place of a stage of the tutorial
};

// Built on the first call and kept, so both tests share one table. They play the rows in this
// order within one running game, so a row must leave the game fit for the next one. The parts of a
// row are shown in the order given.
const std::vector<Lesson>& Lessons() {
  using enum TutorialStageTypes;
  static const std::vector<Lesson> all{
      {"CharacterTopWindow", "CharacterTop", AffectionIntro, {"guideAffectionHole", "guideEnhanceHole"}},
      {"CharacterList", "CharacterList", AffectionIntro, {"guideCellHole"}},
      {"CharacterDetail", "CharacterDetail", Module, {"guideModuleButtonHole"}},
      {"CharacterDetail",
       "CharacterDetailInfoProfile",
       CharaDetailFeature,
       {"guideNameHole", "guideStatusHole", "guideEnhanceHole", "guideAttributeButtonHole", "guideTypeButtonHole",
        "guideRoleButtonHole", "guideAppropriateButtonHole", "guideLevelResetHole", "guideLimitBreakHole"}},
      {"TipsWindow",
       "CharacterAttribute",
       CharaDetailFeature,
       {"guideModalHole", "guideAppropriateStatusHole", "guideCloseButtonHole"}},
      {"CharacterTypeTipsWindow",
       "CharacterType",
       CharaDetailFeature,
       {"guideModalHole", "guidePhysicsHole", "guideEnHole", "guideAgileHole", "guideCloseButtonHole"}},
      {"CharacterRoleTipsWindow",
       "CharacterRole",
       CharaDetailFeature,
       {"guidePhysicsHole", "guideEnHole", "guideTankHole", "guideSupporterHole", "guideControlHole"}},
      {"CharacterDetail",
       "CharacterSkill",
       Skill,
       {"guideSkillHole", "guideSkillEnhanceHole", "guideNameHole", "guideOSHole"},
       "tab#1"},
      {"CharacterDetail",
       "CharacterModule",
       Module,
       {"guideModuleHole", "guideModuleEnhanceHole", "guideModuleTierHole"},
       "tab#2"},
      {"LevelLink", "LevelLink", LevelLink, {"guideSlotHole", "guideViewHole", "guideEnhanceButtonHole"}},
      {"SchoolLevel", "SchoolLevel", SchoolLevel, {"guideCategoriesHole", "guideStatusHole"}},
      {"IdleActivityWindow",
       "Mining",
       Mining,
       {"guideSkipHole", "guideCloseHole", "guideReceiveHole", "guideProgressHole", "guideRewardsHole"}},
      {"SevenDaysMission", "SevenDaysMission", BeginnerMissions, {"guideRewardHole"}},
      {"Shop", "ShopLimitedTime", ShopLimitedPoduct, {"guideCellHole", "guideGeneralCategoryHole"}},
      {"Simulate", "BattleSimulator", BattleSimulate, {"guideAllHole", "guideAttributeHole"}},
      {"SchoolTacticalExercise",
       "Tactic",
       SchoolTactic,
       {"guideRewardsHole", "guideRankingHole", "guideScoreAndRewardsHole", "guideExchangeHole"}},
      {"QuestPreparation",
       "QuestPreparation",
       QuserPreparation,
       {"guideStartHole", "guideDragFromHole", "guideDragToHole", "guideSlotsHole", "guideAutoHole", "guidePartyList",
        "guideSlot1Hole", "guideSlot6Hole", "guideMemoryHole", "guideSwitchFeatureButtonHole", "guideRolesButtonHole"}},
      {"AutoPartyWindow", "AutoParty", QuserPreparation, {"guideBalanceHole"}},
      {"MemoryOrganization",
       "MemoryOrganization",
       MemorySet,
       {"guideMemoryViewHole", "guideMemoryDetailHole", "guideSubmitHole"}},
      {"Affection",
       "Affection",
       AffectionEnhance,
       {"guideAutoPresentHole", "guideSubmitHole", "guideItemViewHole", "guideMaxHole"}},
      {"Circle",
       "CircleJoined",
       CircleJoined,
       {"guideInfoButtonHole", "guideSupporterButtonHole", "guideViewHole", "guideMissionButtonHole",
        "guideSupportInfoHole", "guideSupportInfoButtonHole", "guideExchangeHole", "guideBattleHole"}},
      {"CircleSupportCharacterInformationWindow",
       "CircleSupportInformation",
       CircleJoined,
       {"guideRentalHole", "guideGachaHole", "guideCloseHole"}},
      {"CircleBattleTop", "CircleBattleTop", CircleBattle, {"guideLocationButtonHole"}},
      {"CircleBattleLocation", "CircleBattleLocation", CircleBattle, {"guideMockBattleButtonHole"}},
      {"CircleBattleDifficultySelectWindowComponent",
       "CircleBattleSelectDifficulty",
       CircleBattle,
       {"guideCloseButtonHole"}},
      {"NewStoryEvent",
       "NewChapterEvent",
       NewStory,
       {"guideStoryQuestButtonHole", "guideMazeButtonHole", "guideCircleBattleButtonHole",
        "guideSchoolTacticButtonHole"}},
      {"MainQuest", "MainQuest", MiningIntro, {"guideNormalQuestStartHole"}},
      {"Vip",
       "Vip",
       {},
       {"guidePerkHole", "guideWeeklyProductHole", "guideMoneyPerkHole", "guideMiningPerkHole",
        "guideLoginBonusPerkHole", "guideWeeklyPerkHole", "guideTrainingReportPerkHole",
        "guideTechnicalReportPerkHole"},
       "",
       UnlockFunctionTypes::VipRank},
      {"Spot", "Spot", {}, {"guideAreaHole", "guideButtonHole"}, "", UnlockFunctionTypes::Spot},
      {"Maze", "Maze", {}, {"guideAreaHole", "guideRankHole"}, "", UnlockFunctionTypes::Maze},
      {"ChallengeEvent",
       "ChallengeEventQuest",
       Challenge,
       {"guideButtonsViewHole", "guideMissionButtonHole", "guideExchangeButtonHole"}},
      {"Gacha", "Gacha", Gacha, {"guideRollHole"}},
      {"LimitBreakWindow",
       "CharacterLimitBreak",
       LimitBreak,
       {"guideUseItemHole", "guideResultHole", "guideCloseHole"}},
      {"ModuleEnhanceWindow", "CharacterModuleEnhance", Module, {"guideMaterialsHole", "guideCancelButtonHole"}},
  };
  return all;
}

}  // namespace

// Each performance of each readable guide must be marked as on the way or be expected at its point
// for its stage. A mismatch doesn't end the loop, so one run names all the guides concerned by
// their ids.
TEST_F(GuidesWalk, TheSampleWorldBeginsThemOnlyWhereTheyAreExpected) {
  for (auto& guide : server->TheWorld().All<TutorialMaster>()) {
    auto read = ReadGuideConfiguration(guide->EffectJson);
    if (!read) continue;  // a step without words
    for (auto& part : read->Performances) {
      EXPECT_TRUE(part.OnTheWay || IsExpectedAt(part.PerformAt, guide->StageType)) << guide->Id;
    }
  }
}

namespace {

struct PointingWalk : GuidesWalk {
  /// Begins the guide where it may stand.
  void Play(const Lesson& lesson, const std::string& frames) {
    // The Vip row has VipRank here and goes by its feature; the LevelLink row leaves Feature at
    // its default and goes by its stage.
    bool isOfFeature = lesson.Feature != UnlockFunctionTypes();
    // The type of the first argument picks the overload. A feature's guide is written to the
    // client's store alone, a stage's also touches the server's world and player.
    if (isOfFeature) Teach(lesson.Feature, lesson.PerformAt, frames);
    else Teach(lesson.Stage, lesson.PerformAt, frames);
    // The result is used unchecked, so a row must name a view that exists.
    auto& view = *Views::Find(std::string("GameUi/") + lesson.View);
    OpenScreen(Navigator(), view, SampleArgsOf(view)).Forget();
    if (isOfFeature) engine.Pass(1);  // until then the title is that of the page before
    // The tab comes before the wait, as the guide's point belongs to what the tab shows:
    // CharacterSkill lies behind "tab#1".
    if (*lesson.Tab) Tap(lesson.Tab);
    // A feature's guide starts from its title, so that button must be pressed. "OkButton" is
    // already among those that AwaitGuide presses, so a stage adds no other.
    AwaitGuide(isOfFeature ? "GuideButton" : "OkButton");
  }
  // Goes back once for each window and gives it half a second to close. Ten tries at most, or five
  // seconds, keep a window that doesn't yield from holding the test forever.
  void CloseWindows() {
    for (int tries = 0; tries < 10 && HasWindow(); ++tries) {
      Hand::Back();
      engine.Pass(0.5);
    }
  }
};

}  // namespace

TEST_F(PointingWalk, AllThatTheyMayPointAtIsThere) {
  GoFar();
  for (auto& lesson : Lessons()) {
    SCOPED_TRACE(lesson.PerformAt);
    // One guide holds a frame for each part, so the page is opened once for the whole row.
    Play(lesson, Show(lesson.Parts));
    Picture(std::string("guide_") + lesson.PerformAt);
    for (auto* part : lesson.Parts) {
      // Stops the test at once, since after one wrong text all later parts would be out of step. A
      // missing pointer below spoils only its own part.
      ASSERT_EQ(TextOf("guideText"), part);
      EXPECT_TRUE(IsSeen("guidedTo")) << part;
      // Leads to the next part's frame; after the last part it ends the guide.
      Tap("guideText");
    }
    EXPECT_FALSE(IsSeen("guideText"));
    CloseWindows();
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Whoever reads the words and presses what shines gets to the next ones.
TEST_F(PointingWalk, WhateverTheyPointAtLeadsOn) {
  GoFar();
  for (auto& lesson : Lessons()) {
    // Unlike the walk above, each part gets a guide of a single frame and a freshly opened page,
    // since pressing a part may lead away from it.
    for (auto* part : lesson.Parts) {
      SCOPED_TRACE(std::string(lesson.PerformAt) + " " + part);
      // A part that doesn't lead on fails without stopping the loop, so its guide could still be
      // standing when the next one begins.
      Get<IGuideComponent>().Clear();
      Play(lesson,
           fmt::format(R"({{"Text": "{}", "Hole1": {{"Name": "{}"}}, "DisableBackgroundButton": true}})", part, part));
      // With a single frame, either another text or none at all means that the guide has moved on.
      auto isLeft = [&] { return TextOf("guideText") != part || !IsSeen("guideText"); };
      // Shares of the place's width and height, tried in turn until one leads on. For a place at
      // 10, 20 that is 200 wide and 100 high, the points are 110, 70, then 70, 95, then 30, 70.
      for (auto [across, up] : {std::pair{0.5, 0.5}, {0.3, 0.75}, {0.1, 0.5}}) {
        Tap("guideText");
        auto place = Hand::Find("guidedTo").OnCanvas();
        // Pressed only if the text alone didn't lead on; otherwise the tap would land on whatever
        // came next.
        if (!isLeft()) Hand::TapAt({place.X + place.Width * across, place.Y + place.Height * up});
        engine.Pass(0.5);
        if (isLeft()) break;
      }
      EXPECT_TRUE(isLeft());
      // CloseWindows stops as soon as it sees no window, so what the press opened gets a second to
      // appear first.
      engine.Pass(1);
      CloseWindows();
    }
  }
}

/// The locks of new features spring open before, and what opens above the window later is answered first.
TEST_F(GuidesWalk, AWindowIsExplainedWhenNothingElseIsToldThere) {
  GoHome();
  Teach(TutorialStageTypes::AffectionIntro, "CharacterTop", Show({"guideAffectionHole"}));
  Open(Navigator(), CharacterTopArgs{}).Forget();
  // Each round answers one window, and the guide must stay hidden while it stands. The loop ends
  // once the guide appears, or after five windows.
  for (int i = 0; i < 5 && !IsSeen("guideText"); ++i) {
    Await("TextModalWindow");
    // Gives the guide time to come up too early, so that the check below means something.
    engine.Pass(1);
    EXPECT_FALSE(IsSeen("guideText"));
    Tap("TextModalWindow/CancelButton");
    engine.Pass(3);
  }
  // Now the order is reversed: the guide already stands when this window opens, and the window has
  // to be answered before the guide's text is tapped.
  Tell(Navigator(), "お知らせ").Forget();
  Await("TextModalWindow");
  engine.Pass(1);
  Picture("guide_below_window");
  Tap("TextModalWindow/CancelButton");
  Tap("guideText");
  EXPECT_FALSE(IsSeen("guideText"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(GuidesWalk, ATitleExplainsItsPageAgain) {
  GoFar();
  // GoFar has marked the features' guides as seen, so this one waits for the press of the title's
  // button.
  Teach(UnlockFunctionTypes::LevelLink, "LevelLink", Show({"guideSlotHole"}));
  MoveTo(Navigator(), LevelLinkArgs{}).Forget();
  Tap("GuideButton");
  EXPECT_EQ(TextOf("guideText"), "guideSlotHole");
  Tap("guideText");

  Teach(TutorialStageTypes::Skill, "CharacterSkill", Show({"guideSkillHole"}));
  MoveTo(Navigator(), CharacterDetailArgs{.CharacterId = Get<IMemoryDB>().Characters.First()->Id}).Forget();
  Tap("tab#1");
  // The stage is still due, so the first round finds the guide begun by itself; the second has to
  // ask for it by the button.
  for (bool isFirst : {true, false}) {
    if (!isFirst) Tap("GuideButton");
    EXPECT_EQ(TextOf("guideText"), "guideSkillHole");
    Tap("guideText");
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(GuidesWalk, AStoryReportsAStageOnce) {
  GoHome();
  constexpr auto Report = R"({"Callback": "GUIDE_PostTutorialProgress"})";
  // Three frames: the same report twice, then the move to the main quest. Report is put in as an
  // argument, so its braces stay single while those of the format are doubled.
  Teach(TutorialStageTypes::Episode0_1, "ScenarioEnd",
        fmt::format(R"({0}, {0}, {{"Callback": "GUIDE_MoveToMainQuest"}})", Report));
  // The story's id comes from the sample world's own record, as Teach replaces only its effect. A
  // stage without a record would get one with just an id and a stage, and no story to play.
  auto& lesson = *Get<IMemoryDB>().TutorialsMaster.GetByStageType[TutorialStageTypes::Episode0_1];
  Get<IEpisodeService>().MoveToScenario(*lesson.EpisodeMasterId, true).Forget();
  TapUntil("advance", "playPerformanceButton");
  // Two frames report the stage, yet only one request may reach the server.
  EXPECT_EQ(Asked("/api/tutorial/progress"), 1);
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// A student is to be dragged to the front, and nothing else leads on.
TEST_F(GuidesWalk, ALessonWaitsForADrag) {
  GoHome();
  // Passes the whole effect, since the overload with a point can hold only one performance. The
  // second one here has a point of its own, reached when the drag has ended.
  Teach(TutorialStageTypes::QuserPreparation, R"({"Performances": [
    {"PerformAt": "QuestPreparation", "Frames": [{
      "Text": "前へ！", "UseDragArrow": true, "DisableBackgroundButton": true, "Complete": true,
      "Hole1": {"Name": "guideDragFromHole", "DisableBind": true},
      "Hole2": {"Name": "guideDragToHole", "DisableBind": true}}]},
    {"PerformAt": "QuestPreparationPositionChangeEnd", "Frames": [{"Text": "お見事！"}]}]})");
  auto party = server->NewestPlayer()->All<Party>().front()->Id;
  MoveTo(Navigator(), QuestPreparationArgs{.PartyId = party}).Forget();
  Await("guideText");
  engine.Pass(1.5);
  Picture("guide_drag");
  // A tap beside the guide must change nothing, so the first text is still expected afterwards.
  Hand::TapAt({10, 10});
  engine.Pass(0.5);
  EXPECT_EQ(TextOf("guideText"), "前へ！");
  EXPECT_EQ(Hand::Drag("party/slot#3", {0, 188}), "");
  engine.Pass(1);
  // The second performance's text shows that the drag, and not the tap before it, led on.
  EXPECT_EQ(TextOf("guideText"), "お見事！");
  Tap("guideText");
  EXPECT_FALSE(IsSeen("guideText"));
  EXPECT_THAT(errors, testing::IsEmpty());
}
