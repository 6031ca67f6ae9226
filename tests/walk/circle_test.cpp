#include "game_ui/circle/circle.h"

#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/friends.h"
#include "api/records/all.h"
#include "api/store/loading.h"
#include "game_ui/friend/friend.h"
#include "game_ui/home/home.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/title/title.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/navigator.h"

struct CircleWalk : Walk {
  bool IsMember() { return !server->NewestPlayer()->All<CircleMember>().empty(); }
  void Open() {
    GoHome();
    MoveTo(Navigator(), CircleArgs{}).Forget();
    Await("recommendations");
    engine.Pass(1.5);
  }
  void Write(std::string_view field, std::string_view words) {
    EXPECT_EQ(Hand::Type(field, words), "");
    engine.Pass(0.3);
  }
  void Search(std::string_view field, std::string_view words) {
    Write(field, words);
    Hand::Key(0x01000004);  // return
    engine.Pass(1);
  }
  /// Founds a circle, which neighbours find by themselves, and takes them in.
  void Lead() {
    HasAgreed();
    server->Set().secondsAhead = 9 * 24 * 3600;  // after the battle of the circles
    Open();
    Tap("recruiting/tab#2");
    engine.Pass(0.5);
    Write("establishment/nameInput", "朝練");
    Write("establishment/introductionInput", "早起きの会です");
    Tap("switchApprovalButton");
    Tap("establishmentButton");
    Await("own/managementButton");
    for (int i = 0; i < 3; ++i) {
      server->Set().secondsAhead += 130;
      Tap("own/managementButton");
      Await("CircleManagement/category");
      engine.Pass(1.5);
      if (i < 2) Hand::Back(), engine.Pass(2);
    }
    Picture("circle_requests");
    EXPECT_TRUE(IsSeen("approvalButton"));
    Tap("bulkApprovalButton");
    engine.Pass(2);
    Picture("circle_approved");
  }
};

/// All pages are made anew for whoever enters from there, and the answer comes when its page has long gone.
TEST_F(CircleWalk, TheTitleWaitsForNothingThatWasBegunInTheGame) {
  Open();
  line.Delay = 30;
  EXPECT_EQ(Hand::Tap("recommendations/requestButton#0"), "");
  engine.Pass(1);
  line.Delay = 0.1;
  MoveToStartScene(Navigator()).Forget();
  Tap("startButton");
  Arrive();
  engine.Pass(40);
  EXPECT_TRUE(IsSeen("screenOnButton"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(CircleWalk, APlayerFoundsACircle) {
  Open();
  Picture("circle");
  Tap("recruiting/tab#2");
  engine.Pass(0.5);
  Tap("establishmentButton");  // without a name it says what is missing
  engine.Pass(1);
  EXPECT_FALSE(IsMember());
  Write("establishment/nameInput", "朝練");
  Write("establishment/introductionInput", "早起きの会です");
  Hand::Key(0x01000001);  // tab, which leads on and writes nothing
  MoveTo(Navigator(), RankingArgs{}).Forget();
  Await("Ranking");
  engine.Pass(1);
  Navigator().ForgetViews();
  Hand::Back();
  Await("establishment/nameInput");
  engine.Pass(1);
  EXPECT_EQ(TextOf("establishment/nameInput"), "朝練") << "a look at the rankings costs nothing";
  Picture("circle_founding");
  Tap("establishmentButton");
  Await("own/memberListButton");
  engine.Pass(1.5);
  Picture("circle_founded");
  EXPECT_TRUE(IsMember());
  EXPECT_EQ(TextOf("own/name/text"), "朝練");

  Tap("own/name/editButton");  // its leader can write it anew, faster than the server answers
  engine.Pass(0.5);
  EXPECT_EQ(Hand::Type("own/name/input", "夕練"), "");
  EXPECT_EQ(Hand::Tap("own/message/editButton"), "");
  EXPECT_EQ(Hand::Type("own/message/input", "走りましょう"), "");
  EXPECT_EQ(Hand::Tap("guideInfoButtonHole"), "");
  Await("CircleInformationWindow/nameInput");
  engine.Pass(1);
  Picture("circle_information");
  Write("CircleInformationWindow/introductionInput", "！");
  Tap("CircleInformationWindow/emblem");  // another one keeps what has been typed
  Tap("illust#1");
  Tap("CircleIconSettingWindow/OkButton");
  engine.Pass(1);
  Tap("switchApprovalButton");
  engine.Pass(0.5);
  Write("CircleInformationWindow/introductionInput", "公式");  // the server refuses it, and it can be written on
  Tap("CircleInformationWindow/CancelButton");
  engine.Pass(2);
  EXPECT_EQ(TextOf("CircleInformationWindow/introductionInput"), "早起きの会です！公式");
  Hand::Find("CircleInformationWindow/introductionInput").Set("text", "");
  Write("CircleInformationWindow/introductionInput", "早起きの会です！");
  Tap("CircleInformationWindow/CancelButton");
  engine.Pass(2);
  EXPECT_EQ(TextOf("own/name/text"), "朝練夕練");
  EXPECT_EQ(TextOf("own/message/text"), "走りましょう");
  EXPECT_EQ(Await(Get<IApiClient>()(GetApiCircleMyCircle))->Introduction.Raw(), "早起きの会です！");

  for (auto* way : {"BackButton", "homeButton", "footerShop"}) {  // who leaves has not finished
    MoveTo(Navigator(), CircleArgs{}).Forget();
    Tap("own/message/editButton");
    Hand::Write("あし");
    Tap(way);
    engine.Pass(2);
    EXPECT_EQ(Await(Get<IApiClient>()(GetApiCircleMyCircle))->Message.Raw(), "走りましょう") << way;
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(CircleWalk, WhoHasNoCircleIsLedToOneBeforeTheBattle) {
  GoHome();
  Get<IJumpHelper>().MoveTo(JumpTypes::CircleBattle).Forget();
  Tap("OkButton");
  Await("recommendations");
}

/// The server has done it, and would refuse to do it once more.
TEST_F(CircleWalk, AFoundingWhoseAnswerWasLostHasWorked) {
  Open();
  Tap("recruiting/tab#2");
  engine.Pass(0.5);
  Write("establishment/nameInput", "朝練");
  Write("establishment/introductionInput", "早起きの会です");
  server->Set().losesAnswers = true;
  server->Set().callsUntilDrop = 0;
  Tap("establishmentButton");
  Await("emergency/OkButton");
  Tap("emergency/OkButton");
  Await("own/memberListButton");
  EXPECT_EQ(TextOf("own/name/text"), "朝練");
}

/// A circle that chooses its members takes its time.
TEST_F(CircleWalk, ARequestIsAnswered) {
  Open();
  Search("searchInput", "C00000002");
  Picture("circle_found");
  EXPECT_FALSE(IsSeen("recommendations/requestButton#1")) << "only the one that was looked for";
  auto name = TextOf("recommendations/nameText");
  Tap("recommendations/nameText");  // only looks at it
  Tap("CircleInformationWindow/CancelButton");
  engine.Pass(1);
  Tap("recommendations/requestButton#0");
  Await("cancelApplicationButton");
  engine.Pass(1);
  Picture("circle_pending");
  EXPECT_FALSE(IsMember());

  server->Set().secondsAhead += 60;
  Tap("cancelApplicationButton");
  Await("OkButton");
  engine.Pass(0.5);
  Tap("OkButton");  // too late to take it back
  Await("CancelButton");
  engine.Pass(0.5);
  Tap("CancelButton");
  Await("own/memberListButton");
  engine.Pass(2);
  Picture("circle_accepted");
  EXPECT_EQ(TextOf("own/name/text"), name);
  EXPECT_TRUE(IsMember());

  Tap("own/rankingButton");  // among the circles, not among all players
  Await("Ranking");
  engine.Pass(2);
  Picture("circle_ranking");
  Hand::Back();
  Await("own/support");
  engine.Pass(1.5);

  Tap("own/support");
  Await("candidate");
  engine.Pass(1);
  Tap("candidate");
  engine.Pass(0.5);
  Picture("circle_support");
  Tap("OkButton");
  engine.Pass(3);
  auto lent = server->NewestPlayer()->Only<CircleSupportCharacterSet>();
  EXPECT_TRUE(lent->AttackerCharacterId);
  EXPECT_GT(lent->HelpPointsToReceive, 0);
  Tap("helpPointsButton");
  Await("helpers");
  engine.Pass(1);
  Picture("circle_help");
  EXPECT_EQ(server->NewestPlayer()->Only<CircleSupportCharacterSet>()->HelpPointsToReceive, 0);
  Tap("CancelButton");
  engine.Pass(1);
  Tap("own/memberListButton");
  Await("member");
  engine.Pass(1.5);
  Picture("circle_members");

  auto& player = *server->NewestPlayer();  // who is led away just before the answer
  player.Edit(player.Only<CircleSupportCharacterSet>(), [](auto& set) { set.HelpPointsToReceive = 10; });
  Await(Get<IMemoryDBOnEntry>().LoadUserDataAsync());
  Hand::Back();
  Await("helpPointsButton");
  engine.Pass(2);
  line.Delay = 3;
  EXPECT_EQ(Hand::Tap("helpPointsButton"), "");
  engine.Pass(2.9);
  MoveToStartScene(Navigator()).Forget();
  engine.Pass(8);
  line.Delay = 0.1;
  Tap("startButton");
  Await("RewardModalWindow", 40);
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Not every circle says yes. Who has left the page meanwhile is told on their return.
TEST_F(CircleWalk, ARequestIsTurnedDown) {
  GoHome();
  Ask(PostApiCircleJoinRequest, text("C00000004"));  // for the experienced
  MoveTo(Navigator(), CircleArgs{}).Forget();
  Await("cancelApplicationButton");
  Hand::Back();
  engine.Pass(2);
  server->Set().secondsAhead += 60;
  MoveTo(Navigator(), CircleArgs{}).Forget();
  Await("CancelButton");
  engine.Pass(1);
  Picture("circle_refused");
  Tap("CancelButton");
  engine.Pass(1);
  EXPECT_TRUE(IsSeen("recommendations"));
  Hand::Back();
  engine.Pass(2);
  MoveTo(Navigator(), CircleArgs{}).Forget();
  Await("recommendations");
  engine.Pass(1);
  EXPECT_FALSE(HasWindow()) << "once";
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Its leader decides who belongs to a circle, and goes at last.
TEST_F(CircleWalk, ALeaderDecidesWhoBelongs) {
  Lead();
  Tap("CircleManagement/category#1");
  engine.Pass(0.5);
  Search("CircleManagement/searchInput", "N00000020");
  Picture("circle_inviting");
  Tap("inviteButton");
  engine.Pass(1.5);
  Tap("CircleManagement/tab#1");
  engine.Pass(0.5);
  Picture("circle_invited_player");
  EXPECT_TRUE(IsSeen("inviting/cancelButton"));

  Tap("CircleManagement/category#3");
  engine.Pass(0.5);
  auto before = TextOf("memberCountText");
  Tap("expulsionChoice");
  engine.Pass(0.5);
  Tap("expulsionButton");
  Await("OkButton");
  engine.Pass(0.5);
  Tap("OkButton");
  engine.Pass(2);
  Picture("circle_expulsion");
  EXPECT_NE(TextOf("memberCountText"), before);

  Tap("CircleManagement/category#4");
  engine.Pass(0.5);
  Tap("dissolutionButton");  // not while others belong to it
  Await("CancelButton");
  engine.Pass(0.5);
  Tap("CancelButton");
  engine.Pass(1);
  EXPECT_TRUE(IsMember());

  Tap("CircleManagement/category#2");
  engine.Pass(0.5);
  Tap("transferChoice");
  engine.Pass(0.5);
  Tap("transferLeaderButton");
  Await("OkButton");
  engine.Pass(0.5);
  Picture("circle_transfer");
  Tap("OkButton");
  Await("own/managementButton");
  engine.Pass(1.5);

  Tap("own/managementButton");  // an ordinary member can leave
  Await("leaveButton");
  engine.Pass(1);
  Tap("leaveButton");
  Await("OkButton");
  engine.Pass(0.5);
  Tap("OkButton");
  Await("recommendations");
  engine.Pass(1.5);
  Picture("circle_left");
  EXPECT_FALSE(IsMember());
  Tap("recruiting/tab#2");  // and founds no other on the same day
  engine.Pass(0.5);
  EXPECT_FALSE(IsSeen("establishmentButton"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Nobody is invited twice, and the refusal of the second time is not told as a failure.
TEST_F(CircleWalk, AnInvitationWhoseAnswerWasLostHasBeenSent) {
  Lead();
  Tap("CircleManagement/category#1");
  engine.Pass(0.5);
  Search("CircleManagement/searchInput", "N00000020");
  server->Set().losesAnswers = true;
  server->Set().callsUntilDrop = 0;
  Tap("inviteButton");
  Tap("emergency/OkButton");
  Await("system/CancelButton");
  engine.Pass(1);
  Picture("circle_invited_before");
  EXPECT_FALSE(IsSeen("center"));
  Tap("system/CancelButton");
  Tap("CircleManagement/tab#1");
  EXPECT_TRUE(IsSeen("inviting/cancelButton"));
}

TEST_F(CircleWalk, FriendsCanBeInvitedAgainAfterASearch) {
  Lead();
  FriendPayload wanted;
  for (auto& player : *Await(Get<IApiClient>()(GetApiFriendsReceivedRequests))) {
    wanted.UserCodes.push_back(player->UserCode);
  }
  Ask(PostApiFriendsAcceptRequest, wanted);
  Tap("CircleManagement/category#1");
  Search("CircleManagement/searchInput", "nobody");
  EXPECT_FALSE(IsSeen("candidates/nameText"));
  Hand::Back();
  engine.Pass(2);
  Tap("own/managementButton");
  Await("CircleManagement/category#1");
  Tap("CircleManagement/category#1");
  engine.Pass(1);
  Picture("circle_friends");
  EXPECT_TRUE(IsSeen("candidates/inviteButton"));
}

TEST_F(CircleWalk, WhoeverLeadsNoLongerSeesWhatMembersSee) {
  Lead();
  for (auto& member : *Await(Get<IApiClient>()(GetApiCircleMembers))) {
    if (member->IsOwn) continue;
    Ask(PostApiCircleTransferLeader, opt<i64>(*member->CircleMemberId));
    break;
  }
  Tap("CircleManagement/category#3");
  Tap("expulsionChoice");
  Tap("expulsionButton");
  Tap("TextModalWindow/OkButton");
  engine.Pass(1.5);
  Picture("circle_leads_no_longer");
  EXPECT_TRUE(IsSeen("leaveButton"));
}

/// Their leader has left, and the page that brought them here did not know it yet.
TEST_F(CircleWalk, WhoeverHasBecomeTheLeaderSeesWhatLeadersSee) {
  Lead();
  Hand::Back();
  engine.Pass(2);
  MoveTo(Navigator(), CircleManagementArgs{.IsLeader = false, .CircleRank = 1, .MemberCount = 3}).Forget();
  Await("CircleManagement/category#4");
  EXPECT_FALSE(IsSeen("leaveButton"));
}

/// The others decide while the player looks on: the next step tells.
TEST_F(CircleWalk, WhoeverLosesTheirCircleHearsOfItAtTheNextStep) {
  HasAgreed();
  server->Set().secondsAhead = 9 * 24 * 3600;  // after the battle of the circles
  Open();
  Tap("recommendations/requestButton#0");
  Await("own/support");
  engine.Pass(1.5);
  Ask(PostApiCircleLeave);
  Tap("own/support");
  Tap("candidate");
  Tap("CircleSelectionSupportCharacterWindow/OkButton");
  Await("TextModalWindow/CancelButton");
  engine.Pass(1);
  Picture("circle_lost");
  Tap("TextModalWindow/CancelButton");
  Await("recommendations");
}

/// Whoever was expelled is told so once, and members hear of other circles that want them.
TEST_F(CircleWalk, NewsAreToldOnArrival) {
  GoHome();
  auto& player = *server->NewestPlayer();
  player.Remember().WasExpelled = true;
  MoveTo(Navigator(), CircleArgs{}).Forget();
  Await("CancelButton");
  engine.Pass(1);
  Picture("circle_expelled");
  Tap("CancelButton");
  engine.Pass(1);
  Hand::Back();
  engine.Pass(2);
  MoveTo(Navigator(), CircleArgs{}).Forget();
  Await("recommendations");
  engine.Pass(2);
  EXPECT_FALSE(IsSeen("CancelButton"));
  Tap("recommendations/requestButton#0");
  Await("own/memberListButton");
  engine.Pass(1);
  Hand::Back();
  engine.Pass(2);
  player.Edit(player.Only<CircleMember>(), [](CircleMember& member) { member.ContributionPoint = 150; });
  auto isMarked = [this] { return engine.Canvas().Find("footerCircle").Get("row")["HasBadge"].AsBool(); };
  server->Set().secondsAhead += 310;  // longer than what the player knows holds
  Ask(GetApiFriends);
  MoveToHome(Navigator()).Forget();
  Await("screenOnButton");
  engine.Pass(1);
  EXPECT_TRUE(isMarked());
  MoveTo(Navigator(), CircleArgs{}).Forget();
  Await("CircleInvitationWindow/circleIcon");
  engine.Pass(1.5);
  Picture("circle_invited");
  Tap("CancelButton");
  engine.Pass(1);
  EXPECT_TRUE(IsSeen("own/memberListButton"));
  EXPECT_FALSE(Hand::Find("own/invitationButton").Get("dimmed").AsBool());
  Picture("circle_told_of_invitation");
  EXPECT_FALSE(isMarked()) << "there is nothing to do about it";
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// The first time somebody shows what there is.
TEST_F(CircleWalk, TheNavigatorExplains) {
  GoHome();
  auto& player = *server->NewestPlayer();
  player.Edit(player.Only<Tutorial>(), [](Tutorial& tutorial) { tutorial.ClearedStages = {-1, 0}; });
  MoveTo(Navigator(), CircleArgs{}).Forget();
  Await("guideText");
  engine.Pass(1);
  Picture("circle_guide");
  Tap("guideText");
  Tap("guideText");
  engine.Pass(1);
  Tap("recommendations/requestButton#0");
  Await("guideText");
  engine.Pass(1);
  Picture("circle_guide_joined");
  Tap("guideText");
  engine.Pass(1);
  Tap("guideSupportInfoButtonHole");
  Await("guideText");
  engine.Pass(1);
  Picture("circle_guide_support");
  Tap("guideText");
  engine.Pass(1);
  Tap("CancelButton");
  Await("guideText");
  engine.Pass(1);
  Picture("circle_guide_last");
  Tap("guideText");
  Tap("guideText");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("guideText"));
  EXPECT_NE(player.Only<Tutorial>()->ClearedStages.at(1), 0);
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// The last of the others has left while the player was looking on.
TEST_F(CircleWalk, WhoIsLeftAloneCanDissolveTheCircle) {
  Lead();
  Tap("CircleManagement/category#4");
  CircleMemberIdsPayload others;
  for (auto& member : *Await(Get<IApiClient>()(GetApiCircleMembers))) {
    if (!member->IsOwn) others.CircleMemberIds.push_back(*member->CircleMemberId);
  }
  Ask(PostApiCircleExpulsion, others);
  Tap("dissolutionButton");
  Tap("TextModalWindow/OkButton");
  Await("recommendations");
  EXPECT_FALSE(IsMember());
}

TEST_F(CircleWalk, WhoIsSentAwayWhileAskedAboutLeavingReadsItOnce) {
  HasAgreed();
  server->Set().secondsAhead = 9 * 24 * 3600;  // after the battle of the circles
  Open();
  Tap("recommendations/requestButton#0");
  Tap("own/managementButton");
  Tap("leaveButton");
  Await("TextModalWindow/OkButton");
  Ask(PostApiCircleLeave);
  server->NewestPlayer()->Remember().WasExpelled = true;
  Tap("TextModalWindow/OkButton");
  Await("TextModalWindow/CancelButton");
  engine.Pass(3);
  Picture("circle_sent_away");
  EXPECT_FALSE(IsSeen("system/CancelButton"));
}

TEST_F(CircleWalk, WhoComesBackFindsTheTabThatTheyLeft) {
  Open();
  Tap("recruiting/tab#1");
  engine.Pass(0.5);
  MoveTo(Navigator(), FriendArgs{}).Forget();
  Await("searchButton");
  engine.Pass(1);
  Hand::Back();
  Await("recruiting/tab#1");
  engine.Pass(1);
  EXPECT_EQ(Hand::Find("recruiting").Get("category").AsText(), "Invitation");
}

TEST_F(CircleWalk, WhoHasACircleIsNotInvitedAndThePlayerReadsWhy) {
  Lead();
  Tap("CircleManagement/category#1");
  Search("CircleManagement/searchInput", "N00000002");
  Tap("inviteButton");
  engine.Pass(0.5);
  Picture("circle_has_one");
  EXPECT_THAT(TextOf("center"), testing::HasSubstr("すでにサークルに所属しているユーザーです"));
}

TEST_F(CircleWalk, AListCountsAsLostUntilItIsAnswered) {
  GoHome();
  FoundCircle();
  server->Set().fault = "混みあっています";
  MoveTo(Navigator(), CircleManagementArgs{.IsLeader = true, .CircleRank = 1, .MemberCount = 1, .Category = 1})
      .Forget();
  Tap("system/CancelButton");
  auto isLost = [] { return Hand::Find("candidates").Get("isLost").AsBool(); };
  EXPECT_TRUE(isLost());
  server->Set().fault = "";
  Search("CircleManagement/searchInput", "nobody");
  EXPECT_FALSE(isLost());
}
