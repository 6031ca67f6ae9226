/*
 * Follows notifications from the server's answer to the windows that the player sees, in two
 * halves. The first drives the broker with a presenter that holds each notification until the test
 * closes it, which makes the order, the pauses and the end of a player or a game visible step by
 * step. The second leaves the presenter to the container, replaces the guide and the status rules,
 * and compares the windows that open. In both, the broker shows nothing before it is turned on,
 * presents one item at a time, and needs the loop to step before the next one appears.
 */
#include "api/endpoints/goods.h"
#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/mining.h"
#include "api/records/mission.h"
#include "api/records/notification.h"
#include "api/records/shop.h"
#include "api/records/sns.h"
#include "api/records/story.h"
#include "api/records/tutorial.h"
#include "base/log.h"
#include "base/same.h"
#include "game_ui/celebration/celebration.h"
#include "game_ui/reward/reward.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/status_service.h"
#include "tests/game_ui/fixture/silent_guide.h"
#include "tests/game_ui/services/services_test.h"

using testing::ElementsAre;
using testing::IsEmpty;

// ---- The queue

namespace {

/// Shows nothing, and ends when the test says that the player has closed it.
struct Presenter : INotificationPresenter {
  std::vector<std::string_view> Shown;
  OneShot<> Closed;
  Task<> Present(INotificationContent notification, IGameNotificationsMessageBroker&) override {
    // Noted before the wait, so a name in the list means that the presentation has begun, not that
    // it is over.
    Shown.push_back(notification.RecordType().name);
    co_await Closed;
  }
  Task<> Present(NewsWindow, IGameNotificationsMessageBroker&) override {
    Shown.push_back("Window");
    co_await Closed;
  }
  // A fresh OneShot is put in place before the old one completes. Completing it can lead straight
  // to the next presentation, which must find something new to wait for and not the one just
  // finished.
  void Close() { std::exchange(Closed, {}).Complete(); }
};

struct BrokerTest : testing::Test {
  Loop loop;
  TestApi api;
  Presenter presenter;
  // Declared after the presenter and the API that it refers to, so that it is destroyed before
  // them.
  GameNotificationsMessageBroker broker{api, presenter};

  void Pass() { loop.Step(0.02); }
  void CloseAll() {
    // Steps before each look, because the next item appears with the loop. It stops at a broker
    // that is turned off, as closing would then never empty the queue.
    for (Pass(); broker.Enabled() && broker.HasPending(); Pass()) presenter.Close();
  }
};

}  // namespace

TEST_F(BrokerTest, WhatOneAnswerTellsIsShownInTheOrderOfItsKinds) {
  broker.TurnOn();
  // Given out of order on purpose, with an empty entry that is dropped. The subscription stands
  // last and is shown first.
  api.OnNotificated({UnlockFunctionOpen{}, MissionUpdate{}, PlayerRankUp{}, nullptr, AffectionLevelUp{},
                     FlashInformation{}, ActivatedSubscription{}});
  // Sorting stays within one answer: this subscription waits behind the whole first batch,
  // although its kind would come first.
  api.OnNotificated({ActivatedSubscription{}});
  Pass();
  EXPECT_THAT(presenter.Shown, ElementsAre("ActivatedSubscription"));
  CloseAll();
  EXPECT_THAT(presenter.Shown, ElementsAre("ActivatedSubscription", "PlayerRankUp", "FlashInformation", "MissionUpdate",
                                           "AffectionLevelUp", "UnlockFunctionOpen", "ActivatedSubscription"));
}

TEST_F(BrokerTest, NothingNewIsShownWhileItIsHeldBack) {
  // Before the broker is turned on, items are accepted and sorted but not shown.
  broker.Publish({PlayerRankUp{}, MissionUpdate{}, TalkCreate{}});
  EXPECT_THAT(presenter.Shown, IsEmpty());
  EXPECT_TRUE(broker.HasPending());
  EXPECT_THAT(broker.PendingNotifications(), ElementsAre("PlayerRankUp", "TalkCreate", "MissionUpdate"));
  broker.TurnOn();
  // Turning it on again must not start a second run through the queue, which would show two items
  // at once.
  broker.TurnOn();
  Pass();
  {
    // The pause lasts as long as this object. The window that is open can still be closed
    // meanwhile, but nothing follows it, and the newly published item joins the end of the queue.
    auto pause = broker.Pause();
    presenter.Close();
    broker.Publish({VipRankUp{}});
    Pass();
    EXPECT_THAT(presenter.Shown, ElementsAre("PlayerRankUp"));
  }
  CloseAll();
  EXPECT_THAT(presenter.Shown, ElementsAre("PlayerRankUp", "TalkCreate", "MissionUpdate", "VipRankUp"));
}

TEST_F(BrokerTest, TheNextPlayerHearsNothingOfTheLastOne) {
  broker.TurnOn();
  broker.Publish({PlayerRankUp{}, MissionUpdate{}});
  Pass();
  // Takes the waiting mission away and releases the broker from the window that nobody closed. It
  // stays turned on, so the next player's item appears without another TurnOn.
  SamePlayer::End();
  EXPECT_FALSE(broker.HasPending());
  broker.Publish({VipRankUp{}});
  Pass();
  EXPECT_THAT(presenter.Shown, ElementsAre("PlayerRankUp", "VipRankUp"));
}

/// As an answer that comes when the player is back at the title.
TEST_F(BrokerTest, WhoeverStillWaitsInTheLastGameTurnsNothingOn) {
  broker.TurnOn();
  {
    auto late = broker.Pause();
    // Ends the game while the pause is still held. Releasing that pause afterwards must not turn
    // the broker on, so the item stays in the queue.
    SameGame::End();
    broker.Publish({VipRankUp{}});
  }
  Pass();
  EXPECT_THAT(presenter.Shown, IsEmpty());
  {
    // A pause that belongs to the new game does turn the broker on when it is released, and the
    // waiting item is shown.
    auto next = broker.Pause();
  }
  Pass();
  EXPECT_THAT(presenter.Shown, ElementsAre("VipRankUp"));
}

/// A page hands over what it can't show any more, and may wait for it.
TEST_F(BrokerTest, WhatAPageHandsOverOutlivesTheTitle) {
  auto news = [](IGameNavigator&) -> Task<> { co_return; };
  auto told = broker.Tell(news);
  // What was handed over survives the end of the game, but the broker has to be turned on anew.
  // The task returned by Tell ends when the player closes the window, not when it opens.
  SameGame::End();
  broker.TurnOn();
  Pass();
  EXPECT_THAT(presenter.Shown, ElementsAre("Window"));
  EXPECT_FALSE(told.IsDone());
  presenter.Close();
  EXPECT_TRUE(told.IsDone());

  auto others = broker.Tell(news);
  // The end of the player is different: the item is dropped, and whoever waits for it gets
  // Cancelled instead of waiting forever.
  SamePlayer::End();
  EXPECT_THROW(others.Result(), Cancelled);
}

TEST_F(BrokerTest, OneThatFailsIsPassedOver) {
  // Keeps the failure provoked below out of the log. The sink is global and outlives this test, so
  // it is taken off again at the end.
  Log::SetSink([](LogLevel, std::string_view) {});
  broker.Publish({PlayerRankUp{}, MissionUpdate{}});
  broker.TurnOn();
  Pass();
  // The error comes out of the wait inside Present, as if the window had failed. The broker must
  // drop that item and go on to the mission.
  std::exchange(presenter.Closed, {}).Fail(std::make_exception_ptr(std::runtime_error("no window")));
  Pass();
  EXPECT_THAT(presenter.Shown, ElementsAre("PlayerRankUp", "MissionUpdate"));
  // Leaves nothing pending, though the mission's window was never closed.
  broker.Dispose();
  EXPECT_FALSE(broker.HasPending());
  Log::SetSink({});
}

// ---- What the player sees

namespace {

struct Guide : SilentGuide {
  std::string Due;  // the point at which one begins
  OneShot<> Ended;
  Task<bool> PerformIfRequired(std::string performAt, GuideUiViewModel, GuideUiViewModel::Validator,
                               bool waitPerformance) override {
    if (performAt != Due) co_return false;
    // A caller that doesn't want to wait hears at once that a guide has begun; one that does is
    // held until the test completes Ended.
    if (waitPerformance) co_await Ended;
    co_return true;
  }
};

/// Every level of affection is worth ten hit points.
struct Statuses : IStatusService {
  StatusCalculateResult Calculate(const StatusCalculateArgs::Character& character) const override {
    return {.Hp = 10 * character.AffectionLevel};
  }
  StatusCalculateResult Calculate(const StatusCalculateArgs::Enemy&) const override { return {}; }
};

struct PresentationTest : ServicesTest {
  Guide guide;
  Statuses statuses;
  IGameNotificationsMessageBroker* broker{};

  PresentationTest() {
    // Both must be registered before the broker is requested, since what it depends on is taken
    // from the container then.
    root.ExistingAs<IGuideComponent>(guide);
    root.ExistingAs<IStatusService>(statuses);
    broker = &root.Get<IGameNotificationsMessageBroker>();
    broker->TurnOn();
  }
  /// The windows that one notification opens.
  std::vector<std::string> Shown(INotificationContent notification) {
    windows.Opened.clear();
    broker->Publish({std::move(notification)});
    // One notification can open several windows in a row, each needing the loop to move on. Five
    // steps are enough for the chains of up to three that the tests expect.
    for (int frame = 0; frame < 5; ++frame) loop.Step(0.1);
    return windows.Opened;
  }
  static list<one<ReceivedThing>> Things() { return {{ReceivedThing{.Type = ThingTypes::Money, .Quantity = 5}}}; }
};

}  // namespace

TEST_F(PresentationTest, OnlyWhatIsNewsIsShown) {
  // Talk 51 belongs to a tutorial and the player doesn't have it yet, so the new talk 1 is kept
  // quiet. With the row added below, the same notification opens a window, while the tutorial's
  // own talk, 2, still doesn't.
  db.Update({TutorialMaster{.Id = 1, .TalkMasterId = 51}, Talk{.Id = 1, .TalkMasterId = 50}});
  EXPECT_THAT(Shown(TalkCreate{.TalkId = 1}), IsEmpty()) << "the first call of all";
  db.Update({Talk{.Id = 2, .TalkMasterId = 51}});

  struct Case {
    INotificationContent Told;
    std::vector<std::string> Windows;
  };
  // What decides differs by kind: a reward needs things to show, but a rank or a mine needs its
  // flag, and things without the flag open nothing. A talk or a flash sale needs an id. The
  // notification is copied into Shown, so its name is still there for the message.
  for (auto& [told, opened] : std::vector<Case>{
           {ReceiveEpisodeReward{}, {}},
           {ReceiveEpisodeReward{Things()}, {"RewardModalWindow"}},
           {ReceiveMiningReward{Things()}, {"RewardModalWindow"}},
           {PlayerRankUp{.ReceivedThings = Things()}, {}},
           {PlayerRankUp{.IsRankUp = true}, {"LevelUpWindow"}},
           {MiningLevelUp{.ReceivedThings = Things()}, {}},
           {TalkCreate{}, {}},
           {TalkCreate{.TalkId = 1}, {"TalkWindow"}},
           {TalkCreate{.TalkId = 2}, {}},
           {VipRankUp{.BeforeRank = 1, .AfterRank = 2}, {"VipRankUpWindow"}},
           {FlashInformation{}, {}},
           {FlashInformation{.FlashMasterId = 3}, {"ShopFlashSaleWindow"}},
           {NewChatMessageNotificationContent{}, {}},
       }) {
    EXPECT_EQ(Shown(told), opened) << told.RecordType().name;
  }
}

TEST_F(PresentationTest, TheMineTellsItsYieldBeforeAndAfter) {
  // The two rewards differ in the minutes they take, 1 and 2, and this decides the unit: the first
  // is told per minute, the second per hour.
  db.Update({
      Mining{.Id = 1, .MiningMasterId = 7},
      MiningStageMaster{.Id = 1, .MiningMasterId = 7, .ProductiveMultiplier = 1},
      MiningRewardMaster{
          .Id = 1, .MiningMasterId = 7, .RequiredMinutes = 1, .AdditionalPerLevel = 2, .ThingQuantity = 3},
      MiningRewardMaster{
          .Id = 2, .MiningMasterId = 7, .RequiredMinutes = 2, .AdditionalPerLevel = 2, .ThingQuantity = 3},
  });
  EXPECT_THAT(Shown(MiningLevelUp{.IsLevelUp = true, .BeforeLevel = 1, .AfterLevel = 2}), ElementsAre("LevelUpWindow"));
  auto& rows = windows.Given<LevelUpWindowArgs>().StatusList;
  // Stops the test here if rows are missing, because they are indexed next.
  ASSERT_EQ(rows.size(), 2);
  EXPECT_EQ(rows[0].Unit, "/M");
  EXPECT_EQ(rows[1].Unit, "/H");
  EXPECT_LT(rows[0].PreviousValue, rows[0].CurrentValue);
}

TEST_F(PresentationTest, AMissionIsPraisedWithoutKeepingTheOthersWaiting) {
  db.Update({
      MissionMaster{.Id = 1, .Category = MissionCategories::Daily},
      MissionStageMaster{.Id = 2, .MissionMasterId = 1, .Description = "クエストを3回クリア"},
      MissionCategoryMaster{.Id = 3, .Category = MissionCategories::Daily, .NotificationTitle = "デイリーミッション"},
  });
  // The praise is a toast and not a window, so the queue has nothing to wait for. Its text takes
  // the title of the mission's category and leaves out the description of the stage.
  EXPECT_THAT(Shown(MissionUpdate{.MissionMasterId = 1, .MissionStageMasterId = 2}), IsEmpty());
  EXPECT_THAT(toasts.Texts, ElementsAre("<sprite name=wing_blue_left>デイリーミッションを達成しました！"));
}

TEST_F(PresentationTest, ASubscriptionIsConfirmedAndPays) {
  db.Update({SubscriptionMaster{.Id = 1, .Name = "月間パス"}, SubscriptionMaster{.Id = 2, .Name = "週間パス"}});
  // Two subscriptions share one window, and their names follow the order of the ids given here, 2
  // before 1.
  ActivatedSubscription both{{2, 1}};
  EXPECT_THAT(Shown(both), ElementsAre("TextModalWindow"));
  EXPECT_EQ(windows.Args.back().As<TextModalWindowArgs>()->LocalizationTableBodyKey,
            "週間パスを購入しました\n月間パスを購入しました");
  // The first time the request for the rewards had no answer, and the confirmation came alone. Now
  // that things come back, a second window shows them.
  api.Answers(PostApiSubscriptionUpdate, Things());
  EXPECT_THAT(Shown(both), ElementsAre("TextModalWindow", "RewardModalWindow"));
  EXPECT_EQ(windows.Given<RewardModalWindowArgs>().Title, "サブスクリプション特典");
}

/// Her episode opens with the fifth level of affection, her posts with the sixth.
struct AffectionTest : PresentationTest {
  AffectionTest() {
    // The character's row already stands at level 6. The levels before and after a rise come from
    // the notification, and they decide what has been opened.
    db.Update({
        CharacterBaseMaster{.Id = 1, .Name = "ヨリ"},
        CharacterMaster{.Id = 2, .CharacterBaseMasterId = 1, .Name = "放課後"},
        Character{.Id = 3, .CharacterMasterId = 2, .AffectionLevel = 6},
        CharacterEpisodeUnlockConditionMaster{
            .Id = 1, .CharacterMasterId = 2, .EpisodeMasterId = 100, .AffectionLevel = 5},
        SnsTimelineMaster{.Id = 9, .Type = TimelineTypes::Character, .CharacterMasterId = 2, .AffectionLevel = 6},
        SceneMaster{.Id = 1000, .EpisodeMasterId = 100},
    });
  }
  std::vector<std::string> Rise(i32 before, i32 after, AffectionActionType action = AffectionActionType::Present) {
    // The 3 is the id of the player's own row, not that of the character's master row, which is 2.
    return Shown(
        AffectionLevelUp{.UCharacterId = 3, .BeforeLevel = before, .AfterLevel = after, .AffectionActionType = action});
  }
};

TEST_F(AffectionTest, ARiseLeadsOnToWhatItHasOpened) {
  using Windows = std::vector<std::string>;
  EXPECT_EQ(Rise(4, 4), Windows());
  // An episode has its result window even when the level stays the same; a present that raises
  // nothing is passed over.
  EXPECT_EQ(Rise(4, 4, AffectionActionType::Episode), Windows({"LoveEventResultWindow"}));
  // Going from 5 to 6 crosses the level of the posts. The episode's level, 5, was reached before
  // and isn't offered again.
  EXPECT_EQ(Rise(5, 6), Windows({"LevelUpWindow", "TweetyWindow"}));
  EXPECT_EQ(Rise(4, 5, AffectionActionType::Episode),
            Windows({"LoveEventResultWindow", "LevelUpWindow", "TextModalWindow"}));
  // The offer of the episode came last, so the arguments of the level window are the last but one.
  auto& rise = *windows.Args[windows.Args.size() - 2].As<LevelUpWindowArgs>();
  EXPECT_EQ(rise.Bonus, "ヨリのシナリオ解放！");
  // The old value is worked out for the level before the rise, 4 times 10. The new one follows the
  // character's row, which is at 6, and not the level 5 of the notification.
  EXPECT_EQ(rise.StatusList[0].PreviousValue, 40);
  EXPECT_EQ(rise.StatusList[0].CurrentValue, 60);
}

TEST_F(AffectionTest, WhoLeavesBeforeAWindowIsThereMeetsItElsewhere) {
  using Windows = std::vector<std::string>;
  // A missed window is opened once more, so its name appears twice, and the one before it isn't
  // repeated.
  windows.Missed = "TweetyWindow";
  EXPECT_EQ(Rise(5, 6), Windows({"LevelUpWindow", "TweetyWindow", "TweetyWindow"}));
  windows.Missed = "LevelUpWindow";
  // What comes after a missed window isn't lost: the offer of the episode follows the second
  // opening.
  EXPECT_EQ(Rise(4, 5), Windows({"LevelUpWindow", "LevelUpWindow", "TextModalWindow"}));
}

TEST_F(AffectionTest, WhatIsLeftWaitsWhileThePlayerReads) {
  // From here on the offer is accepted, so the rise leads on to the episode itself.
  windows.Button = TextModalResult::Ok;
  Rise(4, 5);
  EXPECT_TRUE(broker->Enabled()) << "the player turned back when they were asked about the voices";

  // The guide begins between the level window and the offer. It is waited for, so the offer can't
  // come before Ended completes.
  guide.Due = "GameNotificationOpenEpisode";
  EXPECT_THAT(Rise(4, 5), ElementsAre("LevelUpWindow")) << "the guide speaks first";
  guide.Ended.Complete();
  for (int frame = 0; frame < 5; ++frame) loop.Step(0.1);
  // Once the player is on the way to the episode the broker is off, and what is still queued can't
  // interrupt the reading.
  EXPECT_FALSE(broker->Enabled());
  auto& offer = windows.Args.back().As<TextModalWindowArgs>()->FrameArgs;
  EXPECT_TRUE(offer.DisableCancelClose && !offer.CancelButton) << "the guide leaves no way back";
  // Counts both rises: the first ended with the player turning back, so just the second led to a
  // page.
  EXPECT_EQ(windows.Visited.size(), 1);
}
