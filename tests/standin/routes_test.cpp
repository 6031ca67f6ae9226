#include "standin/routes.h"

#include <gmock/gmock.h>

#include "api/endpoints/character.h"
#include "api/endpoints/home.h"
#include "api/records/all.h"

using namespace standin;

namespace {

struct RoutesTest : testing::Test {
  GameWorld world = GameWorld::Read(WORLD);
  Player player;
  Everyone everyone;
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
  routes.On(PostApiCharacterLevelup, [&](Call&, i64 character, opt<i32> from, opt<i32> to) -> one<BooleanResult> {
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

  EXPECT_EQ(Ask("POST", "/api/character/501/levelup", {{"toLevel", "20"}}), "\x91\xC3");
  Ask("POST", "/api/battle/start", {}, WriteMessagePack(one<StartBattlePayload>(StartBattlePayload{3, 40})));
  EXPECT_THAT(calls, testing::ElementsAre("501-20", "quest 40"));
  EXPECT_EQ(Ask("POST", "/api/inboxes/check"), "\x91\xC3");  // and no inbox called "check"
  EXPECT_EQ(Ask("GET", "/api/battle/start"), "unknown");
  EXPECT_THROW(Ask("POST", "/api/battle/start", {}, "\xC1"), Refusal);
}
