#include "game_ui/home/home.h"

#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "base/at_end.h"
#include "base/text_format.h"
#include "engine/device.h"
#include "engine/sound.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/title/title.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"

using HomeWalk = Walk;

TEST_F(HomeWalk, AStudentStandsInTheRoomAndAnswers) {
  GoHome();
  Picture("home");
  auto& player = *server->NewestPlayer();
  EXPECT_EQ(TextOf("gem"), ToUiString(player.Only<Currency>()->FreeGem + player.Only<PaidGem>()->Gem));
  Tap("playSpeechButton");
  EXPECT_TRUE(IsSeen("speechBubble"));
  engine.Pass(0.8);
  Picture("home_speech");
  engine.Pass(15);
  EXPECT_FALSE(IsSeen("speechBubble"));
}

TEST_F(HomeWalk, ASwipeTurnsToTheNextRoomAndTheServerRemembersIt) {
  GoHome();
  EXPECT_EQ(Hand::Drag("playSpeechButton", {-400, 30}), "");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("speechBubble")) << "the swipe was no tap";
  Picture("home_two");
  Tap("backgroundChangeRightButton");
  engine.Pass(1);
  Picture("home_pair");
  Tap("playSpeechButton");
  EXPECT_TRUE(IsSeen("speechBubble"));

  MoveToStartScene(Navigator()).Forget();
  Await("startButton");
  auto rooms = server->NewestPlayer()->All<HomeBackgroundConfigurationSlot>();
  EXPECT_EQ(server->NewestPlayer()->Only<HomeBackgroundConfiguration>()->LastViewSlotNumber, rooms.at(2)->Slot);
}

TEST_F(HomeWalk, AnOfferThatStillLoadsFollowsThePlayerToTheNextPage) {
  GoHome();
  auto offers = Await(Get<IApiClient>()(GetApiFlashes)).Data;
  ASSERT_FALSE(offers.empty());
  line.Delay = 3;
  Get<IGameNotificationsMessageBroker>().Publish({FlashInformation{.FlashMasterId = offers.front()->FlashMasterId}});
  engine.Pass(2);
  EXPECT_EQ(Hand::Tap("footerItem"), "") << "nothing is open yet";
  Await("ItemList");
  EXPECT_FALSE(IsSeen("ShopFlashSaleWindow"));
  Await("ShopFlashSaleWindow");
  EXPECT_FALSE(IsSeen("screenOnButton"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Their very first press, as soon as there is something to be pressed.
TEST_F(HomeWalk, WhoComesBackCanPressWhatTheySee) {
  GoHome();
  Navigator().MoveToComponent("GameUi/PresentBox").Forget();
  Await("PresentBox/receive");
  engine.Pass(1);
  Film("home_again");
  Hand::Back();
  for (int i = 0; i < 200 && !Hand::Tap("homeSettingsButton").empty(); ++i) engine.Step(1 / 60.);
  Await("HomeSettings");
}

/// Claims presents, and is at the title before the answer comes.
struct LateAnswerWalk : HomeWalk {
  void ClaimAndLeave(double seconds, bool isSignedOut) {
    GoHome();
    Navigator().MoveToComponent("GameUi/PresentBox").Forget();
    Await("PresentBox/receive");
    engine.Pass(1);
    line.Delay = seconds;
    EXPECT_EQ(Hand::Tap("PresentBox/receive"), "");
    engine.Pass(0.5);
    line.Delay = 0.1;
    auto start = std::make_shared<StartArgs>();
    start->IsClearToken = isSignedOut;
    MoveToStartScene(Navigator(), start).Forget();
    for (int i = 0; i < 10; ++i) {
      engine.Pass(0.5);
      EXPECT_FALSE(HasWindow());
    }
    Tap("startButton");
    Await("RewardModalWindow", 40);
    engine.Pass(1);
    Tap("RewardModalWindow/OkButton");
    engine.Pass(12);
    EXPECT_FALSE(IsSeen("RewardModalWindow")) << "once";
    EXPECT_THAT(errors, testing::IsEmpty());
  }
};
TEST_F(LateAnswerWalk, WhatAPageReceivesAfterItHasGoneIsToldAtHome) { ClaimAndLeave(3, false); }
TEST_F(LateAnswerWalk, WhoHasBeenSignedOutIsToldAsWell) { ClaimAndLeave(3, true); }
TEST_F(LateAnswerWalk, WhoPlaysOnBeforeTheAnswerIsToldAsWell) { ClaimAndLeave(12, true); }

TEST_F(HomeWalk, TheMenuOpensOverHomeAndClosesWhenWhatItShowsHasChanged) {
  GoHome();
  Tap("menuButton");
  engine.Pass(1);
  Picture("menu");
  Tap("closeButton");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("closeButton"));

  Tap("menuButton");
  auto& db = Get<IMemoryDB>();
  db.Update({Currency{.Id = db.Currencies.First()->Id, .Money = 42}});
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("closeButton"));
  EXPECT_EQ(TextOf("money"), "42");
}

TEST_F(HomeWalk, TheFooterTellsOnEveryScreenWhatWaitsNow) {
  GoHome();
  Tap("footerItem");
  Await("titleBar");
  engine.Pass(1);
  auto& db = Get<IMemoryDB>();
  auto ticket = db.ItemsMaster.First([](auto& item) { return *item.ConsumeRequiredQuantity >= 2; });
  for (int stock : {0, 99, 0}) {
    db.Update({Item{.Id = 1'000'000, .ItemMasterId = ticket->Id, .Stock = stock}});
    engine.Pass(1);
    EXPECT_EQ(engine.Canvas().Find("footerItem").Get("row")["HasBadge"].AsBool(), stock > 0);
  }
}

TEST_F(HomeWalk, EveryButtonAnswers) {
  GoHome();
  for (auto* way : {"homeSettingsButton", "flashSaleButton", "guideMissionButton", "contentMission",
                    "contentPresent",     "contentFriend",   "mainQuestButton",    "miningButton",
                    "footerStyle",        "footerEpisode",   "footerItem",         "footerCircle",
                    "footerShop",         "footerGacha",     "footerQuest",        "chatButton",
                    "newsButton",         "profile",         "rankingButton",      "gem"}) {
    EXPECT_EQ(Hand::Tap(way), "");
    engine.Pass(0.5);
    bool leads = !IsSeen("screenOnButton"), asks = HasWindow();
    EXPECT_TRUE(leads || asks || IsSeen("center")) << way;
    for (int i = 0; i < 10 && HasWindow(); ++i) {
      Hand::Back();
      engine.Pass(0.7);
    }
    EXPECT_FALSE(HasWindow()) << way;
    if (leads) MoveToHome(Navigator()).Forget();
    engine.Pass(1);
  }
}

TEST_F(HomeWalk, TheFilmOfTheDayPlaysBeforeAnythingElseAndCanBeSkipped) {
  GoHome();
  server->NewestPlayer()->Remember().PicturesDays = {1};  // long ago
  for (bool isFirst : {true, false}) {
    Start();
    Tap("startButton");
    if (isFirst) {
      Await("skipButton");
      engine.Pass(1);
      Picture("home_film");
      EXPECT_FALSE(IsSeen("screenOnButton"));
      Tap("skipButton");
      Tap("OkButton");
    }
    Await("screenOnButton", 3);
    EXPECT_FALSE(IsSeen("skipButton"));
  }
}

TEST_F(HomeWalk, ThePlayerGetsHomeWhateverFails) {
  GoHome();
  server->Set().fault = "だめです";
  MoveToHome(Navigator()).Forget();
  engine.Pass(0.5);
  for (int i = 0; i < 20; ++i) {
    if (IsSeen("TextModalWindow")) Picture("home_fault");
    for (auto* button : {"CancelButton", "OkButton"}) {
      if (IsSeen(button)) (void)Hand::Tap(button);
    }
    engine.Pass(0.5);
  }
  EXPECT_TRUE(IsSeen("screenOnButton"));
  EXPECT_TRUE(IsSeen("menuButton"));
  EXPECT_TRUE(Get<IGameNotificationsMessageBroker>().Enabled());
}

TEST_F(HomeWalk, WhoLeavesTheGameOpenOverNightReadsInTheMorningWhatIsLeftOfAnEvent) {
  constexpr std::chrono::hours Night{9};
  auto evening = Device::Now();
  AtEnd wakeUp([] { Device::SetNow({}); });
  Device::SetNow(evening);
  GoHome();
  auto left = TextOf("eventBanners/timeLeft");
  EXPECT_THAT(left, testing::StartsWith("あと"));
  server->Set().secondsAhead = std::chrono::seconds(Night).count();
  Device::SetNow(evening + Night);
  engine.Pass(2);
  EXPECT_NE(TextOf("eventBanners/timeLeft"), left);
}

TEST_F(HomeWalk, TheCirclesOpenOnce) {
  GoHome();
  auto& db = Get<IMemoryDB>();
  auto circles = db.UnlockFunctionsMaster.GetByUnlockFunctionType[UnlockFunctionTypes::Circle]->Id;
  auto own = db.UnlockFunctions.First([&](auto& function) { return function.UnlockFunctionMasterId == circles; });
  db.Update({UnlockFunction{.Id = own->Id,
                            .UnlockFunctionMasterId = circles,
                            .UnlockFunctionViewPhase = UnlockFunctionViewPhases::Notification}});
  int sprung = 0;
  CompositeDisposable listening;
  Sound::Cues().Subscribe(listening, [&](const std::string& name) { sprung += name == AudioSoundEffectTypes::Unlock; });
  for (bool isFirst : {true, false}) {
    MoveToHome(Navigator()).Forget();
    engine.Pass(2.5);
    if (isFirst) Picture("home_unlock");
    engine.Pass(2);
    EXPECT_EQ(IsSeen("TextModalWindow"), isFirst);
    if (isFirst) {
      Picture("home_unlocked");
      Tap("CancelButton");
    }
  }
  EXPECT_EQ(sprung, 1);
}
