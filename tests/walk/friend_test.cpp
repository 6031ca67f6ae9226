/*
 * Walks through the player's profile and the list of friends, and checks each step twice: on the
 * screen and in what the server holds for the newest player. Touch() and Write() give the windows
 * time to settle after each action, so that the next one meets a finished page. Some tests also
 * change the server's memory directly, to play the part of the other player.
 */
#include "game_ui/friend/friend.h"

#include "api/connection/api_client.h"
#include "api/endpoints/friends.h"
#include "api/records/all.h"
#include "game_ui/profile/user_profile.h"
#include "standin/rows.h"
#include "tests/walk/walk.h"
#include "ui_framework/navigator.h"

struct FriendWalk : Walk {
  void Touch(std::string_view item) {
    Tap(item);
    engine.Pass(1.5);
  }
  // Opens the field only if it is not open yet, which lets a second call go on after a name was
  // refused. The old words are cleared first, since typing would otherwise meet them, and the
  // return key ends the writing.
  void Write(std::string_view field, std::string_view words) {
    if (!IsSeen(std::string(field) + "/input")) Touch(std::string(field) + "/editButton");
    Hand::Find(std::string(field) + "/input").Set("text", "");
    EXPECT_EQ(Hand::Type(std::string(field) + "/input", words), "");
    Hand::Key(0x01000004);  // return
    engine.Pass(1);
  }
};

TEST_F(FriendWalk, AProfileTellsWhoThePlayerIs) {
  GoHome();
  auto player = server->NewestPlayer();
  auto profile = Open(Navigator(), UserProfileArgs{});
  Await("UserProfileWindow");
  engine.Pass(1.5);
  Picture("profile");

  Write("name", "公式うさぎ");  // nobody may pass for those who run the game
  EXPECT_EQ(TextOf("name/input"), "公式うさぎ") << "to be written on";
  // The refused name stays in the field, but the server must still hold the old one. The next
  // Write() therefore finds the field open and does not press the edit button.
  EXPECT_EQ(player->Only<User>()->Name.Raw(), "新しい指揮官");
  Write("name", "うさぎ");
  EXPECT_EQ(TextOf("name/text"), "うさぎ");
  EXPECT_EQ(player->Only<User>()->Name.Raw(), "うさぎ");

  Touch("UserProfileWindow/trophy");
  Picture("titles");
  Touch("SelectionTrophyWindow/tab#1");
  Touch("title#1");
  Picture("titles_chosen");
  Touch("SelectionTrophyWindow/OkButton");
  EXPECT_EQ(i64(*player->Only<User>()->TrophyMasterId), 1);

  Touch("favorite#1");
  Touch("candidate#0");  // a favourite no more, and the mark stays on the free place
  Picture("favorites");
  Touch("SelectionFavoriteCharacterWindow/OkButton");

  Touch("playerIcon");
  Touch("illust#1");
  Touch("framePreviewCard");
  Touch("frame#1");
  Picture("profile_icon");
  Touch("ProfileIconSettingWindow/OkButton");
  // Frames are counted from 0 on the screen, while the server's ids start at 1: frame#1 is id 2.
  EXPECT_EQ(i64(player->Only<UserThumbnail>()->ThumbnailFrameMasterId), 2);
  Picture("profile_changed");
  Touch("UserProfileWindow/CancelButton");
  EXPECT_TRUE(profile.IsDone());
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Their words wait for them. The buttons below count as the end of writing, like everything else in the window.
TEST_F(FriendWalk, WhoLeavesTheirProfileWhileTheyWritePublishesNothing) {
  GoHome();
  auto comment = [this] { return server->NewestPlayer()->Only<User>()->Comment.Raw(); };
  auto before = comment();
  // Three ways to leave: the close button, a tap beside the window and the Back key. Each round
  // opens the profile anew and writes one more letter.
  for (auto& leave : std::vector<std::function<void()>>{
           [this] { Tap("DialogCloseButton"); }, [] { Hand::TapAt({20, 20}); }, [] { Hand::Back(), Hand::Back(); }}) {
    auto profile = Open(Navigator(), UserProfileArgs{});
    Touch("comment/editButton");
    Hand::Write("あ");
    leave();
    engine.Pass(1);
    EXPECT_TRUE(profile.IsDone());
  }
  Open(Navigator(), UserProfileArgs{}).Forget();
  Touch("comment/editButton");
  // One letter from each of the three rounds, so unsaved words are kept from one opening to the
  // next and added to. The server's comment is unchanged all the same.
  EXPECT_EQ(TextOf("comment/input"), "あああ");
  EXPECT_EQ(comment(), before);
}

TEST_F(FriendWalk, FriendsAreFoundAskedAcceptedAndRemoved) {
  GoHome();
  // Asks the server at each call, as the list grows to two by the acceptance and shrinks to one by
  // the removal.
  auto friends = [this] { return server->NewestPlayer()->Remembered().Friends; };
  MoveTo(Navigator(), FriendArgs{FriendTabTypes::PendingRequest}).Forget();
  Await("ApprovalButton");
  engine.Pass(1.5);
  Picture("friends_pending");
  Touch("allAcceptButton");
  Touch("OkButton");
  EXPECT_EQ(friends().size(), 2);

  auto find = [&](std::string_view code) {
    Touch("searchButton");
    EXPECT_EQ(Hand::Type("SearchWindow/input", code), "");
    Touch("SearchWindow/OkButton");
  };
  find("N0000006");  // one is missing
  EXPECT_EQ(TextOf("SearchWindow/input"), "N0000006");
  // Hand::Write goes to the field that is already open, without looking for it. The code that
  // failed must be replaced by the new one, not lengthened by it.
  Hand::Write("N00000006");  // over what stands there
  Touch("SearchWindow/OkButton");
  Picture("profile_other");
  auto other = server->FindPlayer("N00000006")->Only<User>()->Name.Raw();
  EXPECT_EQ(TextOf("UserProfileWindow/name/text"), other);
  Touch("UserProfileWindow/OkButton");  // asks for friendship
  // The request is remembered by the server as soon as it is sent; taking it back from the list
  // below must empty this again.
  EXPECT_EQ(server->NewestPlayer()->Remembered().RequestsSent.size(), 1);
  Touch("UserProfileWindow/CancelButton");
  Touch("category#1");
  Picture("friends_sent");
  EXPECT_EQ(TextOf("friend/nameText"), other);
  Touch("CancelButton");
  EXPECT_TRUE(server->NewestPlayer()->Remembered().RequestsSent.empty());

  Touch("category#0");
  Picture("friends");
  Touch("unfriendToggleButton");
  Touch("friend#0");
  Picture("friends_remove");
  Touch("unfriendButton");
  Touch("OkButton");
  EXPECT_EQ(friends().size(), 1);
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// They have answered while the player was looking on.
TEST_F(FriendWalk, ARequestThatWasGrantedIsNotToldAsTakenBack) {
  GoHome();
  auto& player = *server->NewestPlayer();
  std::string me(player.Only<User>()->Code), other = "N00000006";
  Ask(PostApiFriendsSendRequest, text(other));
  MoveTo(Navigator(), FriendArgs{FriendTabTypes::Request}).Forget();
  Await("CancelButton");
  engine.Pass(1);
  // The friendship is made on both sides in the server's memory, while the page still shows the
  // open request. The cancel that follows thus comes too late, and the player has to be told so.
  player.Remember().RequestsSent.clear();
  player.Remember().Friends.push_back(other);
  server->FindPlayer(other)->Remember().Friends.push_back(me);
  Touch("CancelButton");
  Picture("friends_granted");
  EXPECT_TRUE(IsSeen("system/CancelButton"));
  EXPECT_FALSE(IsSeen("center")) << "nothing was taken back";
}
