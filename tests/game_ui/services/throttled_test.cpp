#include "api/endpoints/circle.h"
#include "api/endpoints/friends.h"
#include "api/endpoints/home.h"
#include "api/endpoints/quest.h"
#include "api/records/circle.h"
#include "api/records/event.h"
#include "game_ui/services/throttled_api_service.h"
#include "tests/game_ui/services/services_test.h"

using testing::SizeIs;

struct ThrottledTest : ServicesTest {
  IThrottledApiService& throttled = root.Get<IThrottledApiService>();
  void Wait(int seconds) { time.Date = time.Date + std::chrono::seconds(seconds); }
};

TEST_F(ThrottledTest, AnAnswerHoldsForFiveMinutes) {
  api.Answers(GetApiCircleCurrentStatus, CircleCurrentStatusResult{.CircleCode = "A"});
  auto code = [&] { return std::string(ResultOf(throttled.GetApiCircleCurrentStatus())->CircleCode); };
  EXPECT_EQ(code(), "A");
  api.Answers(GetApiCircleCurrentStatus, CircleCurrentStatusResult{.CircleCode = "B"});
  Wait(299);
  EXPECT_EQ(code(), "A");
  Wait(1);
  EXPECT_EQ(code(), "B");

  api.Answers(GetApiCircleCurrentStatus, CircleCurrentStatusResult{.CircleCode = "C"});
  (void)ResultOf(throttled.RenewCircleStatus());  // as where somebody joins
  EXPECT_EQ(code(), "C");
}

TEST_F(ThrottledTest, AFailureIsRememberedWhereItMeansNothingNew) {
  for (int i = 0; i < 2; ++i) {
    EXPECT_FALSE(ResultOf(throttled.GetApiCircleCurrentStatus()));
    EXPECT_THAT(ResultOf(throttled.GetApiFriendsReceivedRequests()), SizeIs(0));
    throttled.PostApiInboxesCheck().Forget();
    loop.Step(0.1);
  }
  EXPECT_THAT(api.Asked, SizeIs(4));
}

TEST_F(ThrottledTest, WhatFailsAllTheTimeIsAskedLessAndLessOften) {
  api.Answers(PostApiSurveyOpen, SurveyOpenResult{.IsOpen = true});
  auto isOpen = [&] { return ResultOf(throttled.PostApiSurveyOpen())->IsOpen; };
  EXPECT_TRUE(isOpen());
  api.Fails(PostApiSurveyOpen);
  Wait(300);
  auto callsIn = [&](int minutes) {
    api.Asked.clear();
    for (int i = 0; i < 60 * minutes; ++i, Wait(1)) EXPECT_FALSE(isOpen()) << "that was long ago";
    return api.Asked.size();
  };
  EXPECT_EQ(callsIn(1), 3);
  EXPECT_EQ(callsIn(60), 13);
  api.Answers(PostApiSurveyOpen, SurveyOpenResult{.IsOpen = true});
  Wait(300);
  EXPECT_TRUE(isOpen());
}

TEST_F(ThrottledTest, WhatConcernsFriendsIsAskedAnewWhenTheyChange) {
  api.Answers(PostApiSurveyOpen, SurveyOpenResult{});
  auto askAll = [&] {
    api.Asked.clear();
    ResultOf(throttled.GetApiMainQuestFriendLocations(7));
    ResultOf(throttled.GetApiMainQuestChapterProgress(7));
    ResultOf(throttled.GetApiMainQuestFriendLocations(8));
    ResultOf(throttled.PostApiSurveyOpen());
    return api.Asked.size();
  };
  EXPECT_EQ(askAll(), 4);
  EXPECT_EQ(askAll(), 0);
  throttled.ClearCache();
  EXPECT_EQ(askAll(), 3);
}
