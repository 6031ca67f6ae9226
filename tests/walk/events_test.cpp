#include "api/connection/api_client.h"
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "game_ui/services/destination_args.h"
#include "tests/walk/walk.h"
#include "ui_framework/open.h"

namespace {

constexpr i64 StarWatch = 2, BeachRelay = 3;  // groups of events
constexpr i64 RelayFirstHalf = 301;                 // its map

struct EventWalk : Walk {
  template <class Args>
  void Open(Args args) {
    MoveTo(game->Services().Get<IGameNavigator>(), std::move(args)).Forget();
  }
  void SetProgress(i64 location, i32 sequence) {
    auto set = game->Services().Get<IApiClient>()(PostApiDebugModifyLocation, opt<i64>(location), opt<i32>(sequence));
    for (int i = 0; i < 100 && !set.IsDone(); ++i) engine.Pass(0.1);
    ASSERT_TRUE(set.IsDone());
  }
  void TapThroughStory() {
    Await("advance");
    for (int i = 0; i < 4000 && IsSeen("advance"); ++i) {
      (void)Hand::Tap(IsSeen("choice0") ? "choice0" : "advance");
      engine.Pass(0.05);
    }
  }
};

}  // namespace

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
  EXPECT_TRUE(server->NewestPlayer()->With<&EventGroup::EventGroupMasetrId>(StarWatch)->IsFirstViewed);

  Tap("guideStoryQuestButtonHole");
  Await("OkButton");
  engine.Pass(1);
  Picture("event_notice");
  Tap("OkButton");
  engine.Pass(1.5);
  Picture("event_stages");
  EXPECT_TRUE(server->NewestPlayer()->Only<SpoilerAlert>()) << "told once";
  Tap("stage#1");
  Await("sortieButton");
  engine.Pass(1.5);
  Picture("event_preparation");
  EXPECT_THAT(errors, testing::IsEmpty());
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
