/*
 * Sends calls through the routes without a server around them. Ask looks for the handler by verb
 * and path, hands it the arguments found on the way together with the body, and gives back the
 * packed answer, or "unknown" where no route fits. One test follows arguments from path, query and
 * body into handlers, the other checks that ids which name nothing are stopped.
 */
#include "standin/routes.h"

#include <gmock/gmock.h>

#include "api/endpoints/character.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/endpoints/story.h"
#include "api/records/all.h"

using namespace standin;

namespace {

struct RoutesTest : testing::Test {
  GameWorld world = GameWorld::Read(WORLD);
  Player player;
  Everyone everyone;
  // Refers to the world, the player and everyone, so these must be declared before it. What a test
  // puts into the player later is seen by the calls.
  Call call{world, player, Instant::FromUnixSeconds(0), everyone};
  Routes routes;

  std::string Ask(std::string_view verb, std::string_view path,
                  std::vector<std::pair<std::string, std::string>> query = {}, const std::string& body = "") {
    auto match = routes.Find(verb, path, query);
    return match ? (*match->handler)(call, match->arguments, body) : "unknown";
  }
};

}  // namespace

TEST_F(RoutesTest, CallsArriveWithTheirArguments) {
  std::vector<std::string> calls;
  player.Put(Character{.Id = 501}), player.Put(Party{.Id = 3});
  routes.On(PostApiCharacterLevelup, [&](Call&, i64 character, opt<i32> from, opt<i32> to) -> one<BooleanResult> {
    // Writes "?" where a first level was given and "-" where none was, so "501-20" also shows that
    // the missing argument arrived as empty.
    calls.push_back(std::to_string(character) + (from ? "?" : "-") + std::to_string(*to));
    return BooleanResult{true};
  });
  routes.On(PostApiBattleStart, [&](Call&, const StartBattlePayload& payload) -> one<RealBattleResult> {
    calls.push_back("quest " + std::to_string(payload.MQuestId));
    return {};
  });
  routes.Plain(PostApiInboxesCheck);
  routes.On(
      PostApiInboxesReceivePost, [](Call&, i64) { return list<one<ReceivedThing>>(); },
      [](Call&) { return list<one<ReceivedThing>>(); });

  // In MessagePack these bytes are an array of one element and the value true, which is how a
  // BooleanResult is written.
  EXPECT_EQ(Ask("POST", "/api/character/501/levelup", {{"toLevel", "20"}}), "\x91\xC3");
  Ask("POST", "/api/battle/start", {}, WriteMessagePack(one<StartBattlePayload>(StartBattlePayload{3, 1001})));
  EXPECT_THAT(calls, testing::ElementsAre("501-20", "quest 1001"));
  EXPECT_EQ(Ask("POST", "/api/inboxes/check"), "\x91\xC3");  // and no inbox called "check"
  EXPECT_EQ(Ask("GET", "/api/battle/start"), "unknown");
  // No MessagePack value begins with this byte, so the body cannot be read and the handler is not
  // reached.
  EXPECT_THROW(Ask("POST", "/api/battle/start", {}, "\xC1"), Refusal);
}

TEST_F(RoutesTest, WhatNamesNothingReachesNoOperation) {
  // These routes have no handlers of the test's own, so what tells the calls apart is the check of
  // their arguments.
  routes.Plain(PostApiInboxesReceivePost);
  routes.Plain(PostApiBattleStart), routes.Plain(PostApiCharacterLevelup), routes.Plain(PostApiSnsPostsReads);
  routes.Plain(PostApiGachasWishList), routes.Plain(PostApiCircleEditInformation);
  player.Put(Character{.Id = 501}), player.Put(Party{.Id = 3}), player.Put(Inbox{.Id = 7});
  auto post = world.All<SnsPostMaster>().front()->Id;
  auto body = [](auto payload) { return WriteMessagePack(one(payload)); };
  auto passes = [&](const std::string& path, const std::string& body = "") {
    try {
      return Ask("POST", path, {}, body) != "unknown";
    } catch (const Refusal&) {
      return false;
    }
  };
  EXPECT_TRUE(passes("/api/character/501/levelup"));
  EXPECT_FALSE(passes("/api/character/100101/levelup")) << "a style, and no student of hers";
  EXPECT_TRUE(passes("/api/inboxes/7/receive"));
  EXPECT_FALSE(passes("/api/inboxes/8/receive"));
  EXPECT_FALSE(passes("/api/battle/start", body(StartBattlePayload{4, 1001})));
  EXPECT_FALSE(passes("/api/battle/start", body(StartBattlePayload{3, 0})));
  EXPECT_TRUE(passes("/api/sns/posts/reads", WriteMessagePack(list<i64>{post})));
  // One id that leads nowhere is enough to refuse the list, though the other is the post that
  // passed just before.
  EXPECT_FALSE(passes("/api/sns/posts/reads", WriteMessagePack(list<i64>{post, -1})));
  EXPECT_TRUE(passes("/api/gachas/3/wishList", body(WishListParameterPayload{100301})));
  EXPECT_FALSE(passes("/api/gachas/3/wishList", body(WishListParameterPayload{301})));
  CirclePayload circle{.Name = PlayerText("朝練"), .CircleThumbnailFrameMasterId = 1, .CircleThumbnailIconMasterId = 1};
  EXPECT_TRUE(passes("/api/circle/edit-information", body(circle)));
  circle.JoinType = CircleJoinTypes(7);
  EXPECT_FALSE(passes("/api/circle/edit-information", body(circle)));
  // The join type is put right first, so that the name alone is left to be refused.
  circle.JoinType = {}, circle.Name = PlayerText("放課後サークル・中庭のベンチ");
  EXPECT_FALSE(passes("/api/circle/edit-information", body(circle))) << "longer than anybody can type";
}
