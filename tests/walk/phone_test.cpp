/*
 * Walks through the phone: posts and answers, calls, and how it is put away and taken out.
 * PhoneWalk goes home and opens the phone before each of its tests, so they begin at its features;
 * the last test uses plain Walk, as there the phone has to ring by itself. With line.Delay and
 * line.Spoils the tests hold back or spoil answers, to see what the player can do meanwhile and
 * what the server has already noted.
 */
#include "game_ui/phone/phone.h"

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "game_ui/chat/chat.h"
#include "game_ui/services/jump_helper.h"
#include "standin/rows.h"
#include "tests/walk/walk.h"

struct PhoneWalk : Walk {
  PhoneWalk() {
    GoHome();
    Get<IJumpHelper>().OpenPhone({}).Forget();
    Await("SmartDeviceWindow/feature");
    engine.Pass(1);
  }
  void ScrollToTheEnd() {
    // The press lasts until Release, so the two seconds in between are spent scrolling. Without
    // the release the hand would stay on the button.
    EXPECT_EQ(Hand::Press("posts/PressToScrollButton"), "");  // held, it leads there
    engine.Pass(2);
    Hand::Release();
  }
  /// The phone takes its time to go and to come.
  void GoTo(std::string_view button, std::string_view feature) {
    Tap(button);
    Await(feature);
    engine.Pass(1);
  }
};

/// A question is answered once, and the others go on from there.
TEST_F(PhoneWalk, StudentsPostAndAreAnswered) {
  Picture("phone");
  ASSERT_EQ(Hand::Tap("SmartDeviceWindow/feature#1"), "");
  // One second, frame by frame. A single frame without either device would go unnoticed if the
  // second were passed in one go.
  for (int frame = 0; frame < 60; ++frame) {
    engine.Step(1.0 / 60);
    ASSERT_TRUE(IsSeen("SmartDeviceWindow/device") || IsSeen("TweetyWindow/device")) << "it stays in the player's hand";
  }
  Await("timelines/post");
  engine.Pass(1);
  Picture("phone_feed");
  GoTo("tab#1", "timelines/post");  // an event that is on
  GoTo("timelines/post", "posts/choice");
  Picture("phone_question");
  ScrollToTheEnd();
  EXPECT_FALSE(IsSeen("posts/PressToScrollButton"));
  Tap("posts/choice#1");
  engine.Pass(1);
  Picture("phone_answered");
  EXPECT_EQ(server->NewestPlayer()->Only<SnsPostBranchSelection>()->SnsPostBranchSelectionMasterId, 22);
  EXPECT_FALSE(IsSeen("posts/choice"));
  EXPECT_TRUE(IsSeen("posts/post#2"));

  Tap("BackButton");
  engine.Pass(1);
  GoTo("tab#2", "timelines/post");
  Picture("phone_school");
  // This post opens no thread. The tap itself receives the present, which the server has to have
  // noted by the time the window is there.
  GoTo("timelines/post", "RewardModalWindow");
  Picture("phone_present");
  EXPECT_TRUE(server->NewestPlayer()->Only<SnsCompanyPost>()->IsReceived);
  Tap("RewardModalWindow/OkButton");
  engine.Pass(1);
  GoTo("tab#3", "timelines/post");
  Picture("phone_students");
  GoTo("timelines/post", "student/post");
  Picture("phone_student");
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// The server may have heard it, although its answer cannot be read.
TEST_F(PhoneWalk, WhatWasAnsweredStandsThereWhateverTheLineMadeOfIt) {
  ASSERT_EQ(Hand::Tap("SmartDeviceWindow/feature#1"), "");
  Await("timelines/post");
  engine.Pass(1);
  GoTo("tab#1", "timelines/post");
  GoTo("timelines/post", "posts/choice");
  ScrollToTheEnd();
  // Set only after the question is on the screen, and only for the addresses of answers, so
  // everything before and around it still loads.
  line.Spoils = [](auto& url) { return url.contains("/branches/"); };
  Tap("posts/choice#1");
  Tap("system/CancelButton");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("posts/choice")) << "another answer would take its place";
  EXPECT_TRUE(IsSeen("posts/post#2"));
}

/// A call that is taken is told to the server at once, and heard to its end.
TEST_F(PhoneWalk, AStudentCalls) {
  GoTo("SmartDeviceWindow/feature", "students/student");
  Picture("phone_callers");
  auto caller = TextOf("students/student/name");
  GoTo("students/student", "calls/call");
  Picture("phone_calls");
  GoTo("calls/call", "responseButton");
  Picture("phone_ringing");
  EXPECT_EQ(TextOf("TalkWindow/caller"), caller);
  EXPECT_FALSE(server->NewestPlayer()->Only<Talk>()->IsFinish);
  // The answer is on its way for three seconds, but only 1.5 pass before the checks. By then the
  // server has the call as finished and the timer shows 00:01, so neither has waited for the
  // answer.
  line.Delay = 3;  // for which no call waits
  Tap("responseButton");
  engine.Pass(1.5);
  line.Delay = 0.1;
  Picture("phone_talking");
  EXPECT_TRUE(server->NewestPlayer()->Only<Talk>()->IsFinish);
  EXPECT_EQ(TextOf("TalkWindow/timer"), "00:01");
  // Up to a minute, as the call runs to its end before it can be repeated.
  Await("repeatButton", 60);
  Picture("phone_ended");
  Tap("TalkWindow/BackButton");
  engine.Pass(1);
  // The same call once more, this time turned down instead of taken.
  Tap("calls/call");
  engine.Pass(1);
  Tap("cancelButton");
  engine.Pass(1);
  Tap("TalkWindow/BackButton");
  engine.Pass(1);
  GoTo("shortcutDevice", "SmartDeviceWindow/feature");
  Tap("SmartDeviceWindow/CloseButton");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("SmartDeviceWindow/feature"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(PhoneWalk, ASecondPressDoesNotPutItAwayBeforeTheFeatureHasCome) {
  // The presses come at 0 and 0.5 seconds and the check at about 1, while the feature needs at
  // least 2. So the phone is looked at while the feature is still on its way.
  line.Delay = 2;
  for (int press = 0; press < 2; ++press) {
    EXPECT_EQ(Hand::Tap("SmartDeviceWindow/feature#1"), "");
    engine.Pass(0.5);
  }
  EXPECT_TRUE(IsSeen("SmartDeviceWindow/device"));
  Await("TweetyWindow");
}

TEST_F(PhoneWalk, WhoPutsItAwayBeforeTheFeatureHasComeCanTakeItOutAgain) {
  line.Delay = 2;
  EXPECT_EQ(Hand::Tap("SmartDeviceWindow/feature#1"), "");
  engine.Pass(0.5);
  EXPECT_EQ(Hand::Tap("SmartDeviceWindow/CloseButton"), "");
  // The feature comes although the phone was put away. It has to be closed before the phone is
  // taken out anew.
  Await("TweetyWindow");
  line.Delay = 0.1;
  Tap("TweetyWindow/CloseButton");
  engine.Pass(1);
  Get<IJumpHelper>().OpenPhone({}).Forget();
  Await("SmartDeviceWindow/feature");
  engine.Pass(1);
  // Opened over the phone, so that going back closes the chat alone and leaves the phone there.
  Open(Navigator(), ChatWindowArgs{}).Forget();
  Await("ChatWindow");
  engine.Pass(1);
  Hand::Back();
  engine.Pass(1);
  EXPECT_TRUE(IsSeen("SmartDeviceWindow/feature"));
}

/// Whoever has come closer rings by herself.
TEST_F(Walk, AStudentRings) {
  GoHome();
  Ask(PostApiDebugGiveCharacters);
  Ask(PostApiDebugCharactersMaxAffection);
  auto student = server->NewestPlayer()->All<Character>().front();
  // The thing has to be owned before it can be given away: one is handed out here and the same one
  // is given to the student next.
  Ask(PostApiDebugGiveThing, opt(ThingTypes::Item), opt<i64>(30001), opt<i32>(1));
  Ask(PostApiCharactersPresent, student->Id, AffectionPresentPayload{{AffectionItem{30001, 1}}});
  // Other windows may come first and are closed one by one. The loop ends as soon as the phone
  // rings, so that the call itself isn't closed.
  for (int i = 0; i < 100 && !IsSeen("TalkWindow/responseButton"); ++i) CloseWhatIsTold();
  engine.Pass(1);
  Picture("phone_rings");
  EXPECT_TRUE(IsSeen("TalkWindow/responseButton"));
}
