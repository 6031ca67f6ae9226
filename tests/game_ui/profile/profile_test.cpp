/*
 * Checks the choice of titles and the profile window, for the player and for others. Titles are
 * tested as plain lists made from records. The window is driven through the screen: a test sets
 * the answers of the server, presses or writes, and then looks at the toasts, the labels and the
 * calls that were sent. Answers stay in place until they are replaced, so each must be set before
 * the press that needs it.
 */
#include "api/endpoints/account.h"
#include "api/endpoints/friends.h"
#include "api/records/character.h"
#include "api/records/friend.h"
#include "api/records/party.h"
#include "api/records/player.h"
#include "game_ui/profile/trophy_windows.h"
#include "game_ui/profile/user_profile.h"
#include "game_ui/services/trophy_service.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

void RegisterProfile(Scope& root);

TEST(Titles, EachGroupShowsOneAndTheOwnComeFirst) {
  IMemoryDB db;
  auto title = [](i64 id, i32 group, i32 rank, TrophyTypes type = TrophyTypes::Event) {
    return TrophyMaster{.Id = id, .Name = "T" + std::to_string(id), .GroupNumber = group, .Type = type, .Rank = rank};
  };
  // Group 1 has two ranks, both owned, group 2 is not owned, and group 3 has the title worn by
  // default. Title 5 shares the number of group 1 but has another type, so it must not be mixed
  // with it.
  db.Update({title(1, 1, 1), title(2, 1, 2), title(3, 2, 1), title(4, 3, 1), title(5, 1, 1, TrophyTypes::Character),
             Trophy{.Id = 11, .TrophyMasterId = 2, .IsNew = true}, Trophy{.Id = 12, .TrophyMasterId = 4},
             Trophy{.Id = 13, .TrophyMasterId = 1}});
  TrophyService trophies(db);
  // Writes each cell as a name, with "!" for new and "*" for selected. The button that takes a
  // title off is called "none".
  auto names = [&](TitleOrder order, TrophyTypes type = TrophyTypes::Event, i64 worn = 4) {
    std::vector<std::string> names;
    for (auto& cell : GenerateTrophyArgs(db, trophies, type, order, worn)) {
      names.push_back((cell.IsReleaseButton ? "none" : cell.Name) + (cell.New ? "!" : "") + (cell.Selected ? "*" : ""));
    }
    return names;
  };
  // T2 stands for its group because it is the higher of the two owned ranks. T4 comes first
  // because of the order, not because it is worn, as the next lines show with another title or
  // none.
  EXPECT_THAT(names({}), ElementsAre("none", "T4*", "T2!"));
  EXPECT_THAT(names({}, TrophyTypes::Event, 1), ElementsAre("none", "T4", "T2!*")) << "a lower rank of the same";
  EXPECT_THAT(names({}, TrophyTypes::Event, 0), ElementsAre("none", "T4", "T2!"));
  EXPECT_THAT(names({.Sort = true}), ElementsAre("none", "T2!", "T4*"));
  EXPECT_THAT(names({.UnownedDisplay = true}), ElementsAre("none", "T4*", "T2!", "???"));
  // Without any title to show, even the button for taking one off is missing.
  EXPECT_THAT(names({}, TrophyTypes::Character), ElementsAre());
  EXPECT_THAT(names({.UnownedDisplay = true}, TrophyTypes::Character), ElementsAre("none", "???"));

  auto ranks = RanksOf(db, 1);
  ASSERT_EQ(ranks.size(), 2);
  // The first rank is not new itself but points to a new one in its group, which is the second
  // rank.
  EXPECT_TRUE(ranks[0].HasNewRankTrophy && !ranks[0].New && ranks[1].New && !ranks[0].IsOnlyOneRank);
}

namespace {

struct ProfileTest : ScreenTest {
  ProfileTest() {
    RegisterProfile(root);
    db.Update({User{.Id = 1, .Name = PlayerText("結衣"), .Comment = PlayerText("はい"), .Code = "P1"},
               UserThumbnail{.Id = 1}});
    // Every test starts without friends and without requests in either direction; a test that
    // needs others replaces these lists.
    for (auto* list : {&GetApiFriends, &GetApiFriendsSentRequests, &GetApiFriendsReceivedRequests}) {
      api.Answers(*list, {});
    }
  }
  // The edit button is pressed only if it is there, so this also works while the field is already
  // open. The old text is removed first, because the words would otherwise be added to it.
  void Write(const std::string& field, std::string_view words) {
    if (Hand::Find(field + "/editButton")) Tap(field + "/editButton");
    Hand::Find(field + "/input").Set("text", "");
    EXPECT_EQ(Hand::Tap(field + "/input"), "");
    Hand::Compose("", words);
    Hand::Key(0x01000004);  // return
    Pass();
  }
};

}  // namespace

TEST_F(ProfileTest, ARefusedNameIsNeitherKeptNorSentAlongWithTheNextChange) {
  auto profile = Open(Navigator(), UserProfileArgs{.UserCode = "P1"});
  Pass(2);
  Write("name", "　");
  Write("name", "わるい名前");  // no answer: the player has been told
  api.Answers(PostApiAccountUserProfile, BooleanResult{.IsSuccess = false});
  Write("name", "わるい名前");
  Write("name", "😀");
  // Four tries give three toasts: the window adds none of its own when the call itself fails.
  EXPECT_THAT(toasts.Texts, ElementsAre("名前が入力されていません", "不適切な用語が含まれているため、変更できません",
                                        "絵文字は表示できません"));

  api.Answers(PostApiAccountUserProfile, BooleanResult{.IsSuccess = true});
  Write("name", "ゆい");
  EXPECT_EQ(toasts.Texts.back(), "名前を変更しました");
  EXPECT_EQ(TextOf("name/input"), "ゆい") << "the store of this test doesn't hear of it";
  // Searches from the end, because other calls may have been sent after the one that changed the
  // name.
  auto sent = std::ranges::find_if(api.Asked.rbegin(), api.Asked.rend(),
                                   [](auto& call) { return call.starts_with("PostApiAccountUserProfile"); });
  EXPECT_THAT(*sent, HasSubstr("\"Name\":\"ゆい\""));
  // The comment was not changed, so it must not be sent along with the name.
  EXPECT_THAT(*sent, Not(HasSubstr("はい")));
}

TEST_F(ProfileTest, WhatTheButtonDoesDependsOnHowTwoPlayersStandToEachOther) {
  api.Answers(GetApiAccountUsers, one(UserProfile{.UserCode = "P2", .UserName = PlayerText("凛")}));
  // The code is enough to recognize the other player in the lists of friends and requests.
  auto me = one(UserProfile{.UserCode = "P2"});
  auto profile = Open(Navigator(), UserProfileArgs{.UserCode = "P2"});
  Pass(2);
  EXPECT_EQ(TextOf("OkButton"), "フレンド申請");
  EXPECT_FALSE(Hand::Find("name/editButton"));

  api.Answers(PostApiFriendsSendRequest, one(FriendRequestResult{FriendRequestResultTypes::TooManyYourFriend}));
  Tap("OkButton");
  EXPECT_EQ(toasts.Texts.back(), "相手のフレンド上限に達している為、申請できません");
  api.Answers(PostApiFriendsSendRequest, one(FriendRequestResult{FriendRequestResultTypes::AlreadyRequest}));
  // The refusal means that the window was out of date. The list changes together with the answer,
  // so the button can become right only if the window loads the lists again.
  api.Answers(GetApiFriendsSentRequests, {me});
  Tap("OkButton");
  EXPECT_EQ(toasts.Texts.back(), "すでに申請しています");  // and the window shows how it is
  EXPECT_EQ(TextOf("OkButton"), "申請取消");

  api.Answers(GetApiFriendsSentRequests, {});
  // The other player asks just while the own request is taken back. The button must offer to
  // accept, so its label has to come from the new lists and not simply from the success of the
  // cancelling.
  api.Answers(GetApiFriendsReceivedRequests, {me});
  api.Answers(PostApiFriendsCancelRequest, one(FriendCancelResult{}));
  Tap("OkButton");
  EXPECT_EQ(TextOf("OkButton"), "申請承認");
  api.Answers(GetApiFriends, {me});
  api.Answers(PostApiFriendsAcceptRequest, one(FriendAcceptResult{}));
  Tap("OkButton");
  EXPECT_EQ(toasts.Texts.back(), "フレンドを承認しました");
  EXPECT_EQ(TextOf("OkButton"), "個別チャット");
}

TEST_F(ProfileTest, ThePressThatEndsWritingCounts) {
  api.Answers(PostApiAccountUserProfile, BooleanResult{.IsSuccess = true});
  auto profile = Open(Navigator(), UserProfileArgs{});
  Pass(2);
  Tap("name/editButton");
  EXPECT_EQ(Hand::Type("name/input", "ゆい"), "");
  // The name is still being written here. Pressing the other edit button has to save it first and
  // then open the comment, all with one press.
  Tap("comment/editButton");
  EXPECT_THAT(toasts.Texts, ElementsAre("名前を変更しました"));
  EXPECT_EQ(Hand::Type("comment/input", "やあ"), "");
  // The same for closing: the comment is saved and the window still ends with this single press.
  Tap("CancelButton");
  Pass();
  EXPECT_TRUE(profile.IsDone());
  EXPECT_THAT(toasts.Texts, ElementsAre("名前を変更しました", "コメントを変更しました"));
}

TEST_F(ProfileTest, WhoCannotBeLoadedIsNobodyWhomThePlayerCouldChange) {
  auto own = Open(Navigator(), UserProfileArgs{});
  Pass(2);
  EXPECT_TRUE(Hand::Find("name/editButton"));
  // The own window has to be gone, or its edit button could be found in the checks below.
  Tap("CancelButton");
  // No answer is set for this player, so loading fails. The window then offers neither editing nor
  // a request.
  auto other = Open(Navigator(), UserProfileArgs{.UserCode = "P2"});
  Pass(2);
  EXPECT_TRUE(Hand::Find("unknown"));
  EXPECT_FALSE(Hand::Find("editButton"));
  EXPECT_FALSE(Hand::Find("OkButton"));
}
