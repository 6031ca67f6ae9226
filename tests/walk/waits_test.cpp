/*
 * Holds back, delays or spoils single answers and checks that the player can go on without them.
 * Hooks on the line choose the calls by their URL: Holds keeps an answer away, Detour and Delay
 * make it late, Loses and Spoils let it fail. Typically a test goes home, sets its hook, opens a
 * place and gives it only a few seconds of engine time. Others look at the screen in every tenth
 * of a second, because a sign that comes and goes would otherwise be missed. A hook stays until it
 * is replaced or set to nullptr.
 */
#include <algorithm>
#include <array>

#include "api/connection/api_client.h"
#include "api/endpoints/account.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/goods.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "app/background_manager.h"
#include "game_ui/home/home.h"
#include "game_ui/home_settings/home_settings.h"
#include "game_ui/kit/notices.h"
#include "game_ui/main_quest/main_quest.h"
#include "game_ui/organization/organization.h"
#include "game_ui/party/party_writer.h"
#include "game_ui/phone/phone.h"
#include "game_ui/quest_top/quest_top.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/chat_args.h"
#include "game_ui/services/record_writes.h"
#include "game_ui/shop/shop.h"
#include "game_ui/title/title.h"
#include "game_ui/volunteer/volunteer.h"
#include "platform/platform.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/road.h"

namespace {

/// One answer never comes, or takes long. Whoever doesn't need it plays on.
struct WaitWalk : RoadWalk {
  // Despite its name, ending may stand anywhere in the URL. The hook copies only the view and not
  // the text, so the text has to live as long as the hook; the callers pass literals.
  void Hold(std::string_view ending) {
    line.Holds = [=](auto& url) { return url.contains(ending); };
  }
  /// Presses it until it answers.
  void TapSoon(std::string_view item, double seconds = 5) {
    // Not empty at first, so that the loop begins, and also the message if the item never shows
    // up. Unlike Tap this does not wait before it presses, and a press that is refused is simply
    // repeated.
    std::string problem = "it is not there";
    for (double passed = 0; passed < seconds && !problem.empty(); passed += 0.1) {
      engine.Pass(0.1);
      if (IsSeen(item)) problem = Hand::Tap(item);
    }
    EXPECT_EQ(problem, "") << item;
    engine.Pass(0.2);
  }
  bool IsOn(std::string_view tab) const { return Hand::Find(tab).Get("on").AsBool(); }
};

}  // namespace

TEST_F(WaitWalk, APlaceThatHasOpenedTakesPresses) {
  GoHome();
  SetProgress(1, 4);
  Hold("viewChangeStage");
  MoveTo(Navigator(), MainQuestArgs{}).Forget();
  Await("leader");
  // Gives the block ten seconds to go. Performances are skipped on the way, and a press that fails
  // is left to the next round.
  for (int i = 0; i < 100 && IsSeen("uiBlock"); ++i) {
    if (IsSeen("playPerformanceButton")) (void)Hand::Tap("playPerformanceButton");
    engine.Pass(0.1);
  }
  EXPECT_FALSE(IsSeen("uiBlock"));
}

TEST_F(WaitWalk, TheMapComesWithoutThoseWhoStandThere) {
  GoHome();
  SetProgress(1, 4);
  Hold("/friendLocations");
  MoveTo(Navigator(), MainQuestArgs{}).Forget();
  // The short limit is the point here: the map has to be there although the answer about the
  // others never comes.
  Await("leader", 6);
}

TEST_F(WaitWalk, WhatStudentsPostCanBeLeft) {
  GoHome();
  Hold("/reads");
  Open(Navigator(), TweetyArgs{}).Forget();
  Await("timelines/post");
  engine.Pass(1);
  // The answer to the open post is held, and still both tabs have to take their press, one after
  // the other.
  TapSoon("tab#1");
  engine.Pass(1.2);
  TapSoon("tab#3");
  engine.Pass(1.2);
  EXPECT_TRUE(IsOn("tab#3"));
}

TEST_F(WaitWalk, AProductIsShownAtOnce) {
  constexpr i64 Gift = 301;
  GoHome();
  Hold("/viewed");
  MoveTo(Navigator(), ShopArgs{ShopCategoryTypes::General, Gift}).Forget();
  Await("ShopProductPurchaseWindow/OkButton", 6);
}

TEST_F(WaitWalk, AFunctionThatHasOpenedIsOpen) {
  GoHome();
  SetProgress(1, 8);
  Hold("openViewed");
  MoveTo(Navigator(), QuestTopArgs{}).Forget();
  Tap("TextModalWindow/CancelButton");
  // Six seconds in which every further window is closed. On the second visit none may come,
  // although the answer that notes the first one is still held.
  for (int i = 0; i < 60; ++i) {
    if (IsSeen("TextModalWindow/CancelButton")) (void)Hand::Tap("TextModalWindow/CancelButton");
    engine.Pass(0.1);
  }
  EXPECT_FALSE(IsSeen("TextModalWindow"));
  MoveToHome(Navigator()).Forget();
  Await("screenOnButton");
  MoveTo(Navigator(), QuestTopArgs{}).Forget();
  engine.Pass(4);
  EXPECT_FALSE(IsSeen("TextModalWindow")) << "told once";
}

/// Whatever of it hangs, the player is home.
TEST_F(WaitWalk, HomeWaitsForNoAnswer) {
  GoHome();
  for (auto* call : {"/vipRank/levelUp", "/inboxes/check", "/announcements/images", "/announcements/articles"}) {
    SCOPED_TRACE(call);
    // GoHome has set this to true. Each round turns it back, so that the day's news is told on the
    // way home again.
    server->Set().dayIsTold = false;
    MoveToStartScene(Navigator()).Forget();
    Await("startButton");
    Hold(call);
    Tap("startButton");
    double passed = 0;
    for (; passed < 60 && !IsSeen("screenOnButton"); passed += 0.2) CloseWhatIsTold();
    // passed grows by 0.2 a round and leaves out the time that presses take, so this allows about
    // 40 rounds and not strictly eight seconds.
    EXPECT_LT(passed, 8);
    line.Holds = nullptr;
    // Lets the call that was held, and whatever waited for it, come to an end before the next
    // round holds another one.
    engine.Pass(70);
    for (int i = 0; i < 100; ++i) CloseWhatIsTold();
  }
}

/// The header marks its buttons anew with whatever comes.
TEST_F(WaitWalk, AServerThatSendsARowWithEachAnswerIsAskedForMarksOnce) {
  // Used only to be told of each call: it returns false and so holds nothing. The edit changes no
  // value but touches the User row, which the server then sends along. Before the first sign-in
  // there is no player yet.
  line.Holds = [this](auto&) {
    if (auto* player = server->NewestPlayer()) player->Edit(player->template Only<User>(), [](User&) {});
    return false;
  };
  GoHome();
  Tap("menuButton");
  engine.Pass(5);
  EXPECT_TRUE(IsSeen("closeButton")) << "the menu stays open";
  // Asked counts from the beginning of the test, the way home included, so a few calls are
  // allowed. One for every row that arrives would be far more.
  for (auto* call : {"/rankings", "/circle/current-status", "/survey/open", "/receivedRequests"})
    EXPECT_LE(Asked(call), 3) << call;
}

/// With each lost answer all rows come anew, upon which the menu closes and everything is marked anew.
TEST_F(WaitWalk, AMarkWhoseCallAlwaysFailsLetsTheMenuOpen) {
  GoHome();
  Ask(PostApiDebugSetVolunteers, list<i64>());  // whoever has them needs no ranking for the same mark
  for (auto* call : {"/survey/open", "/circle/current-status", "/circle/invitations", "/rankings"}) {
    SCOPED_TRACE(call);
    line.Spoils = [=](auto& url) { return url.contains(call); };
    server->Set().secondsAhead += 310;  // longer than any answer holds
    Ask(GetApiFlashes);
    // Taken right before the menu opens, so that the checks below count only what the menu sets
    // off.
    auto asked = Asked(call), loads = Asked("/data/user");
    Tap("menuButton");
    engine.Pass(5);
    EXPECT_GT(Asked(call), asked);
    EXPECT_LE(Asked("/data/user"), loads + 2);
    // A reload may have closed the menu once. Opened again it has to stay, for the failing call
    // must not bring the rows anew each time.
    if (!IsSeen("closeButton")) Tap("menuButton");
    engine.Pass(5);
    EXPECT_TRUE(IsSeen("closeButton"));
    Tap("closeButton");
  }
}

TEST_F(WaitWalk, QuestsAndTheWorldsChatOpenBeforeTheirMarksAreKnown) {
  GoHome();
  Get<IBadgeService>().ClearRankingRewardsBadge();
  Hold("/rankings");
  MoveTo(Navigator(), QuestTopArgs{}).Forget();
  Await("QuestTop/page", 3);
  // Replaces the hook for the rankings, so from here on only calls with "/friends" are held.
  Hold("/friends");
  Open(Navigator(), ChatWindowArgs{}).Forget();
  Await("ChatWindow", 3);
  // Seventy seconds, in small steps, so that the held calls have time to be given up and no sign
  // of it slips by.
  for (int i = 0; i < 700; ++i) {
    engine.Pass(0.1);
    ASSERT_FALSE(IsSeen("emergency/body")) << "nobody has asked for it";
  }
}

/// No player has asked for it, and a sign, or a question whether to try again, would stand over what they read.
TEST_F(WaitWalk, NobodyHearsOfWhatOnlyMarksButtons) {
  // Set before Start, since these calls may already be made on the way home.
  line.Loses = [](auto& url) {
    static constexpr std::array Calls{"/receivedRequests", "/survey/open", "/circle/invitations", "/rankings"};
    return std::ranges::any_of(Calls, [&](auto* call) { return url.contains(call); });
  };
  HasAgreed();
  server->Set().dayIsTold = true;
  Start();
  Tap("startButton");
  Await("screenOnButton");
  for (int i = 0; i < 50; ++i) {
    engine.Pass(0.1);
    ASSERT_FALSE(IsSeen("emergency/body"));
  }
  // A quiet screen would prove nothing if none of the lost calls had been made.
  EXPECT_GT(Asked("/survey/open") + Asked("/receivedRequests"), 0);
}

TEST_F(WaitWalk, ARoomThatIsOnlyNotedHoldsUpNoParty) {
  GoHome();
  Hold("/home/random/configuration");
  Tap("backgroundChangeRightButton");
  // Gives the choice of the room time to be sent, so that its call hangs before the other pages
  // open.
  engine.Pass(1);
  auto party = Get<IMemoryDB>().Parties.First()->Id;
  MoveTo(Navigator(), OrganizationArgs{.PartyId = party}).Forget();
  Await("decisionButton", 5);
  MoveTo(Navigator(), HomeDisplaySettingArgs{}).Forget();
  Await("slot", 5);
}

/// Neither is it lost, nor does the late answer to a change take it back.
TEST_F(WaitWalk, ARoomThatIsChosenDuringAChangeIsKept) {
  GoHome();
  // Returns a copy of the row, so before keeps the old values while the server's row changes.
  auto kept = [&] { return *server->NewestPlayer()->Only<HomeBackgroundConfiguration>(); };
  auto before = kept();
  // Only this call is late, by 14 seconds. The room is chosen a few seconds after the change,
  // while the answer to the change is still out.
  line.Detour = [](auto& url) { return url.ends_with("/home/random/configuration") ? 14 : 0; };
  MoveTo(Navigator(), HomeDisplaySettingArgs{}).Forget();
  Tap("randomDisplayButton");
  MoveToHome(Navigator()).Forget();
  Await("backgroundChangeRightButton");
  engine.Pass(2);
  Tap("backgroundChangeRightButton");
  engine.Pass(1);
  Navigator().MoveToComponent("GameUi/PresentBox").Forget();
  // Long enough for two such answers in a row, 14 and 14 seconds. Only then are the rows on both
  // sides compared.
  engine.Pass(40);
  EXPECT_NE(kept().IsRandom, before.IsRandom);
  EXPECT_NE(kept().LastViewSlotNumber, before.LastViewSlotNumber);
  EXPECT_EQ(Get<IMemoryDB>().HomeBackgroundConfigurations.First()->LastViewSlotNumber, kept().LastViewSlotNumber);
}

/// By then the buttons would lie over it.
TEST_F(WaitWalk, AFilmThatComesLateBeginsTheNextArrival) {
  GoHome();
  server->NewestPlayer()->Remember().PicturesDays = {1};  // long ago
  server->NewestPlayer()->Remember().FilmsTold.clear();
  MoveToStartScene(Navigator()).Forget();
  Await("startButton");
  // The film depends on the articles, and ten seconds bring them after the player has already
  // arrived.
  line.Detour = [](auto& url) { return url.ends_with("/announcements/articles") ? 10 : 0; };
  Tap("startButton");
  Arrive();
  auto& film = Get<IBackgroundManager>();
  // The background at the arrival. It has to stay the same until the news opens, or the film would
  // have begun in the middle.
  auto room = film.Args().Key;
  Tap("screenOnButton");
  for (int i = 0; i < 300 && !IsSeen("NewsPopWindow"); ++i) {
    engine.Pass(0.1);
    ASSERT_EQ(film.Args().Key, room);
  }
  for (int i = 0; i < 10; ++i) CloseWhatIsTold();
  EXPECT_FALSE(IsSeen("screenOnButton")) << "the player has hidden the buttons";
  line.Detour = nullptr;
  // Leaves home and comes back, because the film waits for an arrival. Its skipButton shows that
  // it runs.
  MoveTo(Navigator(), OrganizationArgs{.PartyId = Get<IMemoryDB>().Parties.First()->Id}).Forget();
  Await("decisionButton");
  engine.Pass(1);
  MoveToHome(Navigator()).Forget();
  Await("skipButton");
}

TEST_F(WaitWalk, TheNextPlayerWaitsForNothingOfTheLast) {
  GoHome();
  Hold("/account/user/profile");
  auto send = [&api = Get<IApiClient>()] { return api(PostApiAccountUserProfile, {.Name = PlayerText("りん")}); };
  Get<RecordWrites>().Keep(Get<IToastComponent>(), "", send).Forget();
  // The change has to be under way before the world is left; otherwise there would be nothing that
  // still waits.
  engine.Pass(1);
  EXPECT_TRUE(Await(Get<IPlatform>().LoginWorld(2)));
  EXPECT_TRUE(Get<RecordWrites>().AreOver());
}

TEST_F(WaitWalk, APartyWhoseLastChangeHangsStaysClosedAndNothingElse) {
  GoHome();
  i64 party = Get<IMemoryDB>().Parties.First()->Id;
  // Held before the change is made, so that the party has a change that is never confirmed.
  Hold("/characters");
  Get<PartyWriter>().Characters(party, {}).Forget();
  engine.Pass(1);
  MoveTo(Navigator(), OrganizationArgs{.PartyId = party}).Forget();
  // Seven seconds at most for the sign in the middle. The shop opened afterwards shows that only
  // this party is closed.
  for (int i = 0; i < 70 && !IsSeen("center"); ++i) engine.Pass(0.1);
  engine.Pass(0.3);
  Picture("party_saving");
  EXPECT_THAT(TextOf("center"), testing::HasSubstr("保存中"));
  MoveTo(Navigator(), ShopArgs{}).Forget();
  Await("Shop");
}

TEST_F(WaitWalk, TheChatTurnsAtOnce) {
  GoHome();
  FoundCircle();
  Open(Navigator(), ChatWindowArgs{}).Forget();
  Await("ChatWindow/message");
  engine.Pass(1);
  // Held only after the window has shown its messages, so that just the press on the circle's tab
  // runs into it.
  Hold("/circle/my-circle");
  TapSoon("ChatWindow/tab#1");
  engine.Pass(0.3);
  EXPECT_TRUE(IsOn("ChatWindow/tab#1"));
  Picture("circle_loads");
  TapSoon("ChatWindow/tab#2");
  engine.Pass(1);
  EXPECT_TRUE(IsOn("ChatWindow/tab#2"));
}

/// A lost answer says nothing about the circle.
TEST_F(WaitWalk, WhoeverIsInACircleIsNeverToldOtherwise) {
  GoHome();
  FoundCircle();
  Hold("/circle/my-circle");
  Open(Navigator(), ChatWindowArgs{}).Forget();
  Await("ChatWindow/message");
  engine.Pass(1);
  TapSoon("ChatWindow/tab#1");
  std::string told;
  for (int i = 0; i < 700; ++i) {
    engine.Pass(0.1);
    // Keeps the last text seen, since the sign may be gone again before the seventy seconds are
    // over.
    if (IsSeen("center")) told = TextOf("center");
  }
  EXPECT_THAT(told, testing::HasSubstr("通信中にエラーが発生しました"));
  EXPECT_TRUE(IsOn("ChatWindow/tab#0"));
}

TEST_F(WaitWalk, EachJobBeginsBeforeThePlayersEyes) {
  GoHome();
  Ask(PostApiDebugSetVolunteers, list<i64>{1, 2, 3, 4});
  Open(Navigator(), VolunteerWindowArgs{}).Forget();
  Await("volunteer");
  engine.Pass(1.5);
  Tap("VolunteerWindow/CustomFirstButton");
  Await("VolunteerBulkActivityWindow/OkButton");
  engine.Pass(1);
  // One second for each answer, with the jobs sent one after the other. Tap ends 0.2 seconds after
  // its press, so the first check comes at 1.7 seconds with one job begun, and the second at 2.7
  // with two. Sent together they would begin at once.
  line.Delay = 1;
  auto underWay = [] {
    int count = 0;
    for (int i = 0; i < 4; ++i) {
      count += Hand::Find("VolunteerWindow/volunteer#" + std::to_string(i)).Get("job")["Status"].AsText() == "Doing";
    }
    return count;
  };
  Tap("VolunteerBulkActivityWindow/OkButton");
  engine.Pass(1.5);
  Picture("volunteers_beginning");
  EXPECT_EQ(underWay(), 1);
  engine.Pass(1);
  EXPECT_EQ(underWay(), 2);
}

/// Whatever a page waits for, after a moment it says so.
TEST_F(WaitWalk, APressThatIsOnItsWayHasASign) {
  GoHome();
  Navigator().MoveToComponent("GameUi/PresentBox").Forget();
  Await("PresentBox/receive");
  engine.Pass(1);
  // Five seconds leave room to look after two, when the sign has to be there. It has to be gone
  // again when the reward shows.
  line.Delay = 5;
  Tap("PresentBox/receive");
  engine.Pass(2);
  Picture("present_on_its_way");
  EXPECT_TRUE(IsSeen("loading"));
  Await("RewardModalWindow");
  EXPECT_FALSE(IsSeen("loading"));
}
