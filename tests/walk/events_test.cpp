/*
 * Walks from home through a story event and a challenge event, and checks what is locked, what
 * opens it, and what the server keeps of it. Where the way to a state is not the matter of a test,
 * the state is set directly: an episode is marked as read, a map gets its progress, or the
 * server's clock is put ahead. That has to happen before the screen that depends on it is opened
 * or returned to. Several tests go away from an event and come back, since its locks must follow
 * what changed meanwhile.
 */
#include "api/endpoints/story.h"
#include "api/records/all.h"
#include "app/audio_manager.h"
#include "game_ui/circle/circle.h"
#include "game_ui/event/event.h"
#include "game_ui/services/bgm_service.h"
#include "game_ui/services/episode_service.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/road.h"
#include "ui_framework/open.h"

namespace {

constexpr i64 StarWatch = 2, BeachRelay = 3;  // groups of events
constexpr i64 RelayFirstHalf = 301;           // its map

struct EventWalk : RoadWalk {
  // The type of the arguments chooses the screen. This only starts the move and does not wait for
  // it, so the caller has to await something that the new screen shows.
  template <class Args>
  void Open(Args args) {
    MoveTo(Navigator(), std::move(args)).Forget();
  }
};

}  // namespace

TEST_F(EventWalk, WhatHomeAnnouncesIsOpen) {
  GoHome();
  auto banners = Hand::Find("eventBanners");
  const char* firstSights[] = {"challenge", "CancelButton", "challenge"};  // the second one asks about spoilers
  for (int event = 0; event < 3; ++event) {
    // The tap below goes to the banners as a whole, so the one set here decides which event opens.
    banners.Set("current", event);
    engine.Pass(0.5);
    Picture("event_banner" + std::to_string(event));
    Tap("eventBanners");
    Await(firstSights[event]);
    engine.Pass(2);
    Picture("event_announced" + std::to_string(event));
    // The second banner has got no further than its question, and cancelling that is already the
    // way home; the other two have opened a screen to go back from.
    Tap(event == 1 ? "CancelButton" : "BackButton");
    Await("eventBanners");
    engine.Pass(2);
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(EventWalk, AStoryEventBeginsWithItsStoryAndItsFilmAndOpensStageByStage) {
  GoHome();
  Open(NewStoryEventArgs{.EventGroupMasterId = StarWatch});
  Await("OkButton");
  engine.Pass(1);
  Picture("event_spoiler");
  Tap("OkButton");
  TapThroughStory();
  Tap("OkButton");  // what the story brought comes before the film
  Await("skipButton", 40);
  Picture("event_film");
  // Skipping asks first. Declining must leave the film running with its skipButton, or the second
  // tap on it would fail; only the OkButton after that ends the film.
  Tap("skipButton");
  Await("CancelButton");
  engine.Pass(1);
  Picture("event_film_skip");
  Tap("CancelButton");  // the film goes on
  Tap("skipButton");
  Tap("OkButton");
  Await("periodText");
  engine.Pass(2);
  Picture("event_story");
  EXPECT_FALSE(IsSeen("skipButton"));
  // Reaching the event's screen is not enough: the server must have noted the first viewing too.
  EXPECT_TRUE(server->NewestPlayer()->With<&EventGroup::EventGroupMasetrId>(StarWatch)->IsFirstViewed);

  Tap("guideStoryQuestButtonHole");
  Await("OkButton");
  engine.Pass(1);
  Picture("event_notice");
  Tap("OkButton");
  engine.Pass(1.5);
  Picture("event_stages");
  EXPECT_THAT(TextOf("lockText"), testing::HasSubstr("解放"));
  EXPECT_TRUE(server->NewestPlayer()->Only<SpoilerAlert>()) << "told once";
  auto event = server->TheWorld().With<&EventMaster::EventGroupMasterId>(StarWatch);
  auto& audio = Get<IAudioManager>();
  // Asks for the event's own music while it plays. Had it been started anew, the position would
  // fall back towards 0 and lie below the one noted here.
  auto heard = audio.GetCurrentBgmTimeSamples();
  Await(audio.PlayBgm(Get<IBgmService>().GetBgmArgsByAssetId(event->BgmAssetId)));
  EXPECT_GE(audio.GetCurrentBgmTimeSamples(), heard) << "the same music just goes on";
  Tap("stage#1");
  Await("sortieButton");
  engine.Pass(1.5);
  Picture("event_preparation");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(EventWalk, WhoeverJoinsACircleMeanwhileMayFightForIt) {
  constexpr i64 Introduction = 211;
  GoHome();
  // Reads the introduction without playing it. Its reward is told in a window, which has to be
  // closed before the walk goes on.
  Await(Get<IEpisodeService>().PostRead(Introduction, true));
  Await("RewardModalWindow");
  engine.Pass(1);
  CloseWhatIsTold();
  // Marks the event as viewed already, so that it opens on its own screen rather than with the
  // spoiler question, the story and the film.
  Ask(GetApiEventSetFirstViewed, StarWatch);
  Open(NewStoryEventArgs{.EventGroupMasterId = StarWatch});
  // Waits for the button first, so it serves both after opening the event and after coming back to
  // it. The lock is read from the row behind the button, not from its looks.
  auto isLocked = [this] {
    Await("guideCircleBattleButtonHole");
    engine.Pass(1);
    return Hand::Find("guideCircleBattleButtonHole").Get("row")["IsLock"].AsBool();
  };
  auto isInvited = [this] { return engine.Canvas().Find("footerCircle").Get("row")["HasBadge"].AsBool(); };
  EXPECT_TRUE(isLocked());
  Open(CircleArgs{});
  Await("recommendations");
  engine.Pass(1);
  EXPECT_TRUE(isInvited());
  Tap("recommendations/requestButton#0");
  Await("own/memberListButton");
  // Goes back to the event opened before rather than opening it anew, so the lock has to be gone
  // from a screen that was made while the player had no circle.
  Hand::Back();
  EXPECT_FALSE(isLocked());
  EXPECT_FALSE(isInvited());
}

TEST_F(EventWalk, AChallengeOpensWhenItsStoryIsTold) {
  GoHome();
  Open(ChallengeEventArgs{.EventGroupMasterId = BeachRelay});
  Await("challenge");
  engine.Pass(2);
  Picture("event_halves");
  Tap("challenge");
  engine.Pass(0.3);
  Picture("event_halves_locked");
  EXPECT_TRUE(IsSeen("challenge")) << "its story comes first";
  Tap("guideExchangeButtonHole");
  Await("tradeItem");
  engine.Pass(1);
  Picture("event_exchange");
  EXPECT_EQ(TextOf("tradeItem/stockText"), "0") << "that of the festival has other medals";
  Tap("BackButton");

  // Stands for playing the first half. It is set before the map is opened, and the same tap on the
  // challenge that led nowhere above goes through after the return.
  SetProgress(RelayFirstHalf, 4);
  Tap("story");
  Await("titleBar");
  Await("path", 40);
  engine.Pass(3);
  Picture("event_map");
  Tap("BackButton");
  Await("challenge");
  engine.Pass(2);
  Picture("event_halves_open");
  Tap("challenge");
  Await("dayTryText");
  engine.Pass(1.5);
  Picture("event_challenge");
  Tap("stage#0");
  Await("sortieButton");
  engine.Pass(1.5);
  Picture("event_challenge_preparation");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(EventWalk, AnEventThatHasEndedStillPaysOut) {
  // Twelve days, or 1,036,800 seconds. Set before going home, so that the walk begins when the
  // event is already over.
  server->Set().secondsAhead = 12 * 24 * 3600;
  GoHome();
  Open(ChallengeEventArgs{.EventGroupMasterId = BeachRelay});
  Await("questCloseContainer");
  engine.Pass(2);
  Picture("event_ended");
  EXPECT_FALSE(IsSeen("story"));
  Tap("guideExchangeButtonHole");
  Await("tradeItem");
  Tap("BackButton");
  // The exchange has to lead back to the closed event, from where the missions are still reached.
  Await("questCloseContainer");
  Tap("guideMissionButtonHole");
  Await("receiveAll");
  EXPECT_THAT(errors, testing::IsEmpty());
}
