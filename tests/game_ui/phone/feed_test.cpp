/*
 * Checks what the phone shows: threads that branch with the player's answer, posts of the school
 * that depend on the time, and a chat log of limited length. The feed reads masters and the
 * player's records from the same database, so a test moves a story on by adding a record and
 * asking again. The chat log stands alone and needs no services.
 */
#include "game_ui/phone/feed.h"

#include "game_ui/chat/chat_log.h"
#include "tests/game_ui/services/services_test.h"

using testing::ElementsAre;

struct FeedTest : ServicesTest {
  // The comma makes sure that the feed is registered before it is fetched.
  Feed& feed = (root.Single<Feed>(), root.Get<Feed>());

  // Puts each cell into one string, with an exclamation mark for unread, so that order, text and
  // state can be compared together.
  static std::vector<std::string> Texts(const std::vector<TweetyCell>& cells) {
    std::vector<std::string> texts;
    for (auto& cell : cells) texts.push_back(cell.Message + (cell.IsUnread ? " !" : ""));
    return texts;
  }
};

/// The others wait for the player's answer, and what they would have said to the other one is never told.
TEST_F(FeedTest, AThreadFollowsThePlayersAnswer) {
  auto post = [](i64 id, const char* text) {
    return SnsPostMaster{.Id = id, .SnsTimelineMasterId = 1, .Message = text, .Sequence = i32(id), .IsReply = id > 1};
  };
  auto question = post(2, "question"), left = post(3, "left"), right = post(4, "right");
  // The question opens branch 5, and the two posts after it each belong to one of its selections.
  // The last post belongs to neither, so it follows whichever answer is given.
  question.SnsPostBranchMasterId = 5;
  left.SnsPostBranchSelectionMasterId = 51;
  right.SnsPostBranchSelectionMasterId = 52;
  db.Update({SnsTimelineMaster{.Id = 1, .Type = TimelineTypes::MainQuest},
             SnsTimeline{.Id = 1, .SnsTimelineMasterId = 1}, post(1, "first"), question, left, right, post(5, "last"),
             SnsPostBranchMaster{.Id = 5},
             SnsPostBranchSelectionMaster{.Id = 51, .SnsPostBranchMasterId = 5, .Message = "go left"},
             SnsPostBranchSelectionMaster{.Id = 52, .SnsPostBranchMasterId = 5, .Message = "go right"}});
  // Nothing after the open question is shown, not even the last post, which doesn't depend on the
  // answer.
  EXPECT_THAT(Texts(feed.Posts(1)), ElementsAre("first", "question"));
  EXPECT_EQ(feed.Posts(1)[1].Choices[1].Text, "go right");
  EXPECT_EQ(feed.Timelines(TimelineTypes::MainQuest)[0].Replies, "");
  EXPECT_TRUE(feed.Timelines(TimelineTypes::MainQuest)[0].CanOpen);
  EXPECT_TRUE(feed.AwaitsFirstReply(1));

  db.Update({SnsPostBranchSelection{.Id = 1, .SnsPostBranchMasterId = 5, .SnsPostBranchSelectionMasterId = 52}});
  EXPECT_THAT(Texts(feed.Posts(1)), ElementsAre("first", "question", "right", "last"));
  EXPECT_EQ(feed.Posts(1)[1].Reply, "go right");
  // Counts the question, the right branch and the last post. The first post is no reply, and the
  // branch not taken is left out.
  EXPECT_EQ(feed.Timelines(TimelineTypes::MainQuest)[0].Replies, "3");
  EXPECT_FALSE(feed.AwaitsFirstReply(1));
}

TEST_F(FeedTest, TheSchoolsPostsComeInTheirTime) {
  // All three posts closed an hour ago. Posts 1 and 3 had opened before that and remain visible;
  // post 2 would open only after its own end and never appears, although it is pinned.
  auto post = [&](i64 id, int hours, bool isPinned) {
    return SnsCompanyPostMaster{.Id = id,
                                .SnsTimelineMasterId = id,
                                .Message = std::to_string(id),
                                .OpenDate = time.Date + std::chrono::hours(hours),
                                .CloseDate = time.Date - std::chrono::hours(1),
                                .IsPinned = isPinned};
  };
  db.Update({post(1, -2, false), post(2, 0, true), post(3, -3, true),
             SnsTimeline{.Id = 1, .SnsTimelineMasterId = 1, .IsFinished = true}});
  // Post 3 is older but pinned, so it comes first. Post 1 has a finished timeline and no longer
  // counts as unread.
  EXPECT_THAT(Texts(feed.Timelines(TimelineTypes::Company)), ElementsAre("3 !", "1"));
  EXPECT_THAT(feed.Unread(TimelineTypes::Company), ElementsAre(3));
}

TEST(ChatLog, KeepsTheNewestMessagesOnce) {
  ChatLog log;
  auto say = [&](int id) { return log.Add({.MessageId = std::to_string(id)}); };
  // One more than the log keeps: adding 201 drops message 1, so 2 becomes the oldest.
  for (int id = 1; id <= 201; ++id) EXPECT_TRUE(say(id));
  // A repeated id is refused wherever it stands in the log, not only at the end.
  EXPECT_FALSE(say(201));
  EXPECT_FALSE(say(150));
  EXPECT_EQ(log.Messages().size(), 200);
  EXPECT_EQ(log.Messages().front().MessageId, "2");
  // Messages without an id are told apart by their content, otherwise the second would be taken
  // for a repetition of the first.
  auto tell = [&](const char* news) { return log.Add({.Content = PlayerText(news)}); };
  EXPECT_TRUE(tell("新しいメンバーが加入しました") && tell("ランクが上がりました"));
  EXPECT_FALSE(tell("ランクが上がりました"));
  EXPECT_EQ(log.LastMessageId(), "201") << "what the system says has no id";
}
