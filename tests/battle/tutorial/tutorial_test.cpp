#include "battle/tutorial/tutorial_overseer.h"
#include "tests/game_ui/fixture/silent_guide.h"
#include "tests/game_ui/services/rules_test.h"

using testing::ElementsAre;

namespace {

/// Keeps what it was told to show.
struct TestGuide : SilentGuide {
  std::vector<GuideViewModel> Steps;
  void Apply(std::vector<GuideViewModel> steps) override { Steps = std::move(steps); }
};

IBattleEngineEvent TurnNumber(int number) { return TurnStartedEvent{.TurnNumber = number}; }
one<PawnView> Student() { return PawnView{.Id = PawnId{1}, .Team = Teams::Player}; }
one<PawnView> Opponent() { return PawnView{.Id = PawnId{2}, .Team = Teams::Enemy}; }
IBattleEngineEvent Targets(one<PawnView> by) {
  return PawnsAreTargetedEvent{.TargetedBy = by, .SkillId = SkillId{130006}};
}
IBattleEngineEvent Resources(i32 ap, i32 ep) {
  return PawnResourcesUpdatedEvent{.PawnId = PawnId{1},
                                   .Status = StatusView{.CurrentAp = ap, .CurrentEp = ep, .MaxEp = 9}};
}

}  // namespace

struct BattleTutorialTest : RulesTest {
  Loop loop;
  BattleDataStorageModel model;
  TestFunctions functions;
  TestGuide guide;
  Scope scope;
  TutorialOverseer* tutorial{};

  BattleTutorialTest() {
    scope.Existing(model);
    scope.ExistingAs<IGuideComponent>(guide);
    scope.ExistingAs<IUnlockFunctionService>(functions);
    scope.Single<TutorialOverseer>();
    tutorial = &scope.Get<TutorialOverseer>();
    model.MasterData = MasterDataView{.Pawns = {PawnMasterView{.Id = PawnId{1}}},
                                      .Skills = {SkillMasterView{.Id = SkillId{130006}, .Type = SkillTypes::Passive}}};
  }
  /// A letter for each event of the battle, and the number of messages where some were put.
  std::string Told(BattleTutorialTypes type, const BattleEvents& events) {
    std::string told;
    for (auto& event : tutorial->InjectTutorialMessages(type, events)) {
      auto* message = event.As<TutorialMessageEvent>();
      told += message ? std::to_string(message->Messages.size()) : "-";
    }
    return told;
  }
};

TEST_F(BattleTutorialTest, MessagesStandWhereTheirLessonHappens) {
  using enum BattleTutorialTypes;
  struct {
    BattleTutorialTypes Type;
    BattleEvents Events;
    std::string Told;
  } cases[] = {
      {None, {TurnNumber(1)}, "-"},
      {First, {TurnNumber(1), ManeuverOrderUpdatedEvent(), ManeuverOrderUpdatedEvent(), TurnNumber(2)}, "--1--1"},
      {Second, {TurnNumber(1), TurnNumber(2), TurnNumber(3)}, "-11--"},
      {Second, {Targets(Opponent()), Targets(Student()), Targets(Student())}, "--2-"},
      {Second, {Resources(1, 5), Resources(0, 9), Resources(0, 9)}, "--1-1"},  // one lesson at a time
      {Maze, {TurnNumber(2)}, "-"},
      {Maze, {TurnNumber(1), TurnNumber(1)}, "-1-"},
      {SpeedAndCameraChange, {TurnNumber(1)}, "-3"},
      {CockpitView, {TurnNumber(1)}, "-4"},
      {First, {}, ""},
  };
  for (auto& [type, events, told] : cases) EXPECT_EQ(Told(type, events), told);

  functions.Locked = {UnlockFunctionTypes::BattleCameraViewChange};
  EXPECT_EQ(Told(SpeedAndCameraChange, {TurnNumber(1)}), "-");
}

TEST_F(BattleTutorialTest, TheFirstBattleSpeaksOnceMoreAtItsResult) {
  tutorial->TryReplayResultTutorialMessages();
  EXPECT_TRUE(guide.Steps.empty());
  Told(BattleTutorialTypes::First, {});
  tutorial->TryReplayResultTutorialMessages();
  ASSERT_EQ(guide.Steps.size(), 3u);  // the last one tells that all was read
  EXPECT_EQ(guide.Steps[1].Says->Character, "101201");

  auto read = tutorial->AwaitForProcessor();
  guide.Steps[2].Callback().Forget();
  EXPECT_TRUE(read.IsDone());
}
