/*
 * Checks the battle HUD in two ways: the helpers that order portraits, split the balance bar and
 * write parameter values are called with plain values, while HudTest runs a real HudOverseer from
 * the service container. The fixture makes four actors and gives each the icon that
 * CreateActorStatusView returns. Its tests then speak to the overseer or to an actor's icon and
 * read the result from the overseer's properties. The model is shared with the overseer, so a
 * pause made in the HUD can be read there.
 */
#include "battle/hud/hud_overseer.h"
#include "game_ui/icons/icons.h"
#include "tests/game_ui/services/services_test.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

// An id above 10 makes an enemy, so the tests choose the side by the number alone.
ActorPtr ActorOf(i64 id, int position = 0) {
  return std::make_shared<Actor>(Actor{.Id = PawnId{id}, .IsEnemyActor = id > 10, .PositionIndex = position});
}

/// Who stands where, as "place: actor".
std::vector<std::pair<int, i64>> Order(const std::vector<QueueIcon>& icons) {
  std::vector<std::pair<int, i64>> order;
  for (auto& icon : icons) {
    // A negative place means that the icon is not in the queue at present.
    if (icon.Place >= 0) order.emplace_back(icon.Place, icon.ActorId);
  }
  std::ranges::sort(order);
  return order;
}

}  // namespace

TEST(ActionQueueTest, PortraitsStayWithTheirActors) {
  auto a = ActorOf(1), b = ActorOf(2), c = ActorOf(3);
  auto first = UpdateQueue({}, {a, b, a, c});
  EXPECT_THAT(Order(first), ElementsAre(Pair(0, 1), Pair(1, 2), Pair(2, 1), Pair(3, 3)));
  auto second = UpdateQueue(first, {b, a, c, a});
  EXPECT_THAT(Order(second), ElementsAre(Pair(0, 2), Pair(1, 1), Pair(2, 3), Pair(3, 1)));
  // Icons are matched by actor, not by place: each keeps its index in the vector while its Place
  // changes, and an actor who acts twice has two of them.
  ASSERT_EQ(second.size(), first.size());
  EXPECT_EQ(second[2].Place, 1);  // moved up; the one that was first comes back at the end
  EXPECT_EQ(second[0].Place, 3);
  // Advance sends the first to the end: 2, 1, 3, 1 becomes 1, 3, 1, 2.
  EXPECT_THAT(Order(Advance(second)), ElementsAre(Pair(0, 1), Pair(1, 3), Pair(2, 1), Pair(3, 2)));
  EXPECT_THAT(Order(UpdateQueue(second, {})), IsEmpty());
}

TEST(TeamBalanceTest, TheBarIsSplitWhereBothSidesBalance) {
  using enum TeamHealthStates;
  // The expected shares are 0.5 plus half the difference between how full the sides are. For 100
  // of 100 against 50 of 100 that is 0.5 + (1 - 0.5) / 2 = 0.75, where a plain ratio would give
  // 0.67. A share of 0.6 still counts as Neutral, and two sides without any health split the bar
  // evenly instead of dividing by zero.
  struct {
    i64 LeftCurrent, LeftMax, RightCurrent, RightMax;
    double Left;
    TeamHealthStates State;
  } cases[] = {{0, 0, 0, 0, 0.5, Neutral},
               {100, 100, 50, 100, 0.75, LeftAdvantage},
               {100, 100, 80, 100, 0.6, Neutral},
               {100, 100, 0, 100, 1, LeftAdvantage},
               {20, 100, 90, 100, 0.15, RightAdvantage}};
  for (auto& [leftCurrent, leftMax, rightCurrent, rightMax, left, state] : cases) {
    auto balance = BalanceOf(leftCurrent, leftMax, rightCurrent, rightMax);
    EXPECT_DOUBLE_EQ(balance.Left, left);
    EXPECT_DOUBLE_EQ(balance.Left + balance.Right, 1);
    EXPECT_EQ(balance.State, state) << left;
  }
}

TEST(ActorDetailsTest, ValuesTellHowFarTheyAreFromTheirBase) {
  // A value equal to its base gets no second line. Otherwise the signed difference follows, in one
  // colour for a gain and another for a loss; whole numbers have their thousands grouped,
  // fractions keep two decimals.
  EXPECT_EQ(ConstructParameterValueText(i64(1200), 1200), "1,200");
  EXPECT_EQ(ConstructParameterValueText(i64(3450), 3000), "3,450\n<color=orange><size=26>+450</size></color>");
  EXPECT_EQ(ConstructParameterValueText(i64(900), 2000), "900\n<color=#00A6B5><size=26>-1,100</size></color>");
  EXPECT_EQ(ConstructParameterValueText(15.5, 10.0), "15.50\n<color=orange><size=26>+5.50</size></color>");
}

/// Three students fight one opponent.
struct HudTest : ServicesTest {
  BattleDataStorageModel model;
  // The second number is the position, so the students stand in the order 2, 3, 1 and not in that
  // of their ids.
  Actors actors{ActorOf(1, 2), ActorOf(2, 0), ActorOf(3, 1), ActorOf(11)};
  HudOverseer* hud{};
  int presses = 0;
  Disposable counting;

  HudTest() {
    RegisterIcons(root);
    // The overseer gets this very model, which lets tests set and read its state from outside. It
    // has to be registered before Get builds the overseer.
    root.Existing(model);
    root.Scoped<DefeatTips>();
    root.Scoped<HudOverseer>();
    hud = &root.Get<HudOverseer>();
    for (auto& actor : actors) {
      actor->Status = StatusView{.CurrentHp = 100, .MaxHp = 100};
      actor->ActorIcon = ResultOf(hud->CreateActorStatusView(actor, actor->Status));
    }
    counting = hud->OnUiButtonClicked.Subscribe([this] { ++presses; });
  }
  // Gives 0 when no details are open, which is no actor's id.
  i64 Detailed() const { return *hud->Details ? (*hud->Details)->Status.Id : 0; }
};

TEST_F(HudTest, DetailsPauseTheReplayUnlessTheMenuDid) {
  hud->OpenDetails(1);
  EXPECT_TRUE(*model.PauseCurrentEventProcess);
  hud->CloseDetails();
  EXPECT_FALSE(*model.PauseCurrentEventProcess);

  // Now the pause was there before the details, so closing them must leave it; only the second
  // Pause lifts it.
  hud->Pause();
  hud->OpenDetails(1);
  hud->CloseDetails();
  EXPECT_TRUE(*model.PauseCurrentEventProcess);
  hud->Pause();
  EXPECT_FALSE(*model.PauseCurrentEventProcess);
  // Six calls were made, but only four of them count as presses.
  EXPECT_EQ(presses, 4);
}

TEST_F(HudTest, DetailsTurnThroughTheLivingOfOneSide) {
  hud->OpenDetails(2);
  // Turning goes by position and wraps around: from 2, the first, one step back leads to 1, the
  // last.
  hud->ScrollDetails(-1);
  EXPECT_EQ(Detailed(), 1);
  hud->ScrollDetails(1);
  hud->ScrollDetails(1);
  EXPECT_EQ(Detailed(), 3);
  actors[0]->IsDead = true;
  hud->OpenDetails(3);
  // The next after 3 would be 1, who is dead, so the turn goes on to 2.
  hud->ScrollDetails(1);
  EXPECT_EQ(Detailed(), 2);
  // The opponent is alone on its side and has nobody to turn to.
  hud->OpenDetails(11);
  EXPECT_FALSE((*hud->Details)->CanScroll);
}

TEST_F(HudTest, AShieldIsSeenWhereverItsOwnerIsShown) {
  auto& boss = actors[3];
  // The shield is known from the actor's auras; the status passed below was made before and has
  // not been changed.
  boss->AppliedAuras[1] = AuraView{.Type = AuraTypes::Buff, .SkillEffectType = SkillEffectTypes::Shield};
  hud->InitializeBossGauge(boss, boss->Status, false).Forget();
  EXPECT_TRUE((*hud->Boss)->Status.HasShield);
  hud->OpenDetails(11);
  EXPECT_TRUE((*hud->Details)->Status.HasShield);
}

TEST_F(HudTest, WhoIsStruckIsSoWhereverTheyAreShown) {
  hud->UpdateActionQueue({actors[0], actors[3]}).Forget();
  hud->OpenDetails(1);
  auto& hit = *actors[0];
  hit.Status = StatusView{.CurrentHp = 20, .MaxHp = 100};
  hit.SetState(ActorStates::Emergency, true);
  // The test tells only the actor's icon. The open details and the portrait in the queue have to
  // follow by themselves.
  hit.ActorIcon->UpdateStatus(*hit.Status);
  hit.ActorIcon->UpdateVisualState(hit);
  EXPECT_EQ((*hud->Details)->Status.Hp, 20);
  EXPECT_EQ(hud->ActionQueue->front().Frame, ActorFrames::Emergency);
  hit.ActorIcon->SetToDeadState();
  EXPECT_EQ(hud->ActionQueue->front().Frame, ActorFrames::Dead);
  EXPECT_EQ(hud->ActionQueue->back().Frame, ActorFrames::Normal);
}

TEST_F(HudTest, WithANewWaveWhoeverFellBeforeLeaves) {
  // Brings an enemy to a zero-based place; the legend counts its positions from 1.
  auto come = [&](i64 id, int place) {
    auto enemy = ActorOf(id, place);
    hud->CreateActorStatusView(enemy, StatusView{}).Forget();
    hud->AddToLegend(
        {.Id = enemy->Id, .Location = FormationLocationView{.Side = FormationSides::Enemy, .Position = place + 1}});
    return enemy;
  };
  auto those = [&] {
    std::vector<i64> ids;
    for (auto& row : hud->Enemies.Value()) ids.push_back(row.Id);
    return ids;
  };
  auto second = come(12, 1);
  actors[3]->IsDead = true;
  come(13, 2);
  // The fallen 11 keeps its row while nobody needs place 0; 14 then comes to that place and
  // replaces it.
  EXPECT_THAT(those(), ElementsAre(11, 12, 13)) << "the wave goes on";
  come(14, 0);
  EXPECT_THAT(those(), ElementsAre(14, 12, 13)) << "in the place of somebody who has fallen";
  hud->Clear();
  auto last = come(15, 2);
  last->IsDead = true;
  come(17, 1);
  come(16, 0);
  // After Clear nobody of the former wave is left, and the fallen 15 is gone too although its
  // place 2 was not taken. 17 came before 16, yet the rows go by place.
  EXPECT_THAT(those(), ElementsAre(16, 17));
  EXPECT_EQ(hud->Legend->size(), 2u);
}

TEST_F(HudTest, OfTwoBossesTheBarShowsOneWhoStands) {
  MasterDataView data;
  for (i64 id : {11, 12}) data.Pawns.push_back(PawnMasterView{.Id = PawnId{id}, .Flags = PawnMasterViewFlags::IsBoss});
  model.MasterData = data;
  // The ampersand belongs to first alone: it refers to the fixture's actor, while second is a
  // pointer of its own.
  auto &first = actors[3], second = ActorOf(12, 1);
  second->Status = StatusView{.CurrentHp = 70, .MaxHp = 100};
  hud->CreateActorStatusView(second, second->Status).Forget();
  hud->InitializeBossGauge(second, second->Status, false).Forget();
  auto shown = [&] { return (*hud->Boss)->Status.Id; };
  // Health is left at 0 here, so this is the blow that fells the first boss. The bar turns to that
  // boss before it leaves.
  hud->UpdateBossHealthGauge(*first, {.MaxHp = 100});
  EXPECT_EQ(shown(), 11) << "the last blow is seen";
  first->IsDead = true;
  hud->LeaveBossGauge(*first);
  EXPECT_EQ(shown(), 12);
  EXPECT_EQ((*hud->Boss)->Status.Hp, 70);
  // An update that comes late for the fallen boss must not take the bar back.
  hud->UpdateBossHealthGauge(*first, {.MaxHp = 100});
  EXPECT_EQ(shown(), 12);
}

TEST_F(HudTest, ButtonsChangeHowTheBattleIsSeen) {
  // The first pair gives the list its type, which the bare braces after it rely on. The levels go
  // round from 1 to 2, 3 and 1 again.
  for (auto [level, speed] : {std::pair(2, 1.5), {3, 2.0}, {1, 1.0}}) {
    hud->ChangeSpeed();
    EXPECT_EQ(*hud->Speed, level);
    EXPECT_EQ(loop.TimeScale, speed);
  }
  hud->ChangeCockpitView();
  hud->ChangeCamera();  // the cockpits cover what the camera sees
  EXPECT_FALSE(*hud->HasStaticCamera);
  hud->ChangeCockpitView();
  hud->ChangeCamera();
  EXPECT_TRUE(*hud->HasStaticCamera);
  // Three for the speed, two for the cockpits and two for the camera: the press that changed
  // nothing is counted as well.
  EXPECT_EQ(presses, 7);
}

TEST_F(HudTest, AFullGaugeGlowsWhileItsOwnerStands) {
  auto& view = *actors[0]->ActorIcon;
  // Actor 1 stands at position 2, hence row 2. The row is looked up anew each time, so a replaced
  // list does no harm.
  auto isGlowing = [&] { return hud->Players.Value()[2].IsGlowing; };
  view.UpdateStatus({.CurrentEp = 100, .MaxEp = 100});
  EXPECT_TRUE(isGlowing());
  // Open details stop the glow even when they belong to somebody else.
  hud->OpenDetails(2);
  EXPECT_FALSE(isGlowing());
  hud->CloseDetails();
  EXPECT_TRUE(isGlowing());
  view.SetToDeadState();
  EXPECT_FALSE(isGlowing());
  // 0 of 0 must not pass for a full gauge.
  view.UpdateStatus({});
  EXPECT_FALSE(isGlowing());
}

TEST_F(HudTest, WhatATeamGainsAtOnceIsHeardOnce) {
  std::vector<std::string> heard;
  auto listening = hud->OnSound.Subscribe([&](const std::string& sound) { heard.push_back(sound); });
  // All four actors get the same status within one step of the loop. The exchange returns what was
  // heard and empties the list for the next call.
  auto update = [&](StatusView status) {
    for (auto& actor : actors) actor->ActorIcon->UpdateStatus(status);
    loop.Step(0.1);
    return std::exchange(heard, {});
  };
  EXPECT_THAT(update({.CurrentAp = 2, .MaxAp = 3}), ElementsAre("SE/Battle_APPP"));
  // Points fell from 2 to 1, and a loss makes no sound. In the last call below the gauge was full
  // before, so nothing is gained either.
  EXPECT_THAT(update({.CurrentAp = 1, .MaxAp = 3}), IsEmpty());
  EXPECT_THAT(update({.CurrentEp = 9, .MaxEp = 9}), ElementsAre("SE/Battle_EXGage"));
  EXPECT_THAT(update({.CurrentHp = 5, .CurrentEp = 9, .MaxEp = 9}), IsEmpty());
}

TEST_F(HudTest, TheWaysOnDependOnHowItEnded) {
  using enum BattleTypes;
  // The last four columns are the buttons expected. A lost maze offers only the way on, and the
  // first tutorial locks the way home instead of offering it.
  struct {
    BattleOutcome Outcome;
    BattleTypes Type;
    BattleTutorialTypes Tutorial;
    bool Home, Next, Replay, HomeLock;
  } cases[] = {
      {BattleOutcome::Victory, Default, {}, true, true, false, false},
      {BattleOutcome::Defeat, Default, {}, true, false, true, false},
      {BattleOutcome::Victory, ScoreAttack, {}, true, true, false, false},
      {BattleOutcome::Defeat, Maze, {}, false, true, false, false},
      {BattleOutcome::Victory, Default, BattleTutorialTypes::First, false, true, false, true},
  };
  for (auto& [outcome, type, tutorial, home, next, replay, homeLock] : cases) {
    model.Tutorial = tutorial;
    hud->Result.SetTips({{"もっと強く！"}});
    hud->Result.ShowResultBackground(outcome, type, "", nullptr);
    hud->Result.ShowResultNavigation(outcome, type);
    auto& shown = *hud->Result.View;
    EXPECT_EQ(shown.Navigation->Home, home);
    EXPECT_EQ(shown.Navigation->Next, next);
    EXPECT_EQ(shown.Navigation->Replay, replay);
    EXPECT_EQ(shown.Navigation->HomeLock, homeLock);
    // One tip was set in each round, but it is shown only where the battle can be tried again.
    EXPECT_EQ(shown.Tips.size(), replay ? 1u : 0u);
  }
}
