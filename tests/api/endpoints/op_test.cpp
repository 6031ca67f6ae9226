/*
 * Builds request addresses with op::Url from the paths of endpoints and from arguments that
 * TextsOf has turned into text, and compares them with the expected strings. Arguments are taken
 * in order: some fill a place in the path, others become name=value pairs of the query.
 */
#include "api/endpoints/op.h"

#include <gtest/gtest.h>

// Including the rows checks them.
#include "api/endpoints/account.h"
#include "api/endpoints/character.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/friends.h"
#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/endpoints/quest.h"
#include "api/endpoints/story.h"
#include "base/error.h"

using op::Texts;
using op::TextsOf;

TEST(Op, AddressesCarryWhatIsThereAndNothingElse) {
  struct Case {
    std::string_view path;
    std::vector<Texts> arguments;
    std::string_view url;
  };
  // A missing value drops out together with its name, while an empty text keeps it, as in "name=".
  // A list repeats the name for each item. Escapes stand for UTF-8 bytes, so one kana takes three
  // of them, and a space is %20 rather than a plus. The optional flag value comes out as its
  // number, the plain one as its names joined by a comma and a space.
  for (auto& [path, arguments, url] : std::vector<Case>{
           {"/api/party/rental", {}, "/api/party/rental"},
           {PostApiCharacterLevelup.Path,
            {TextsOf(i64{501}), TextsOf(opt<i32>(10)), TextsOf(opt<i32>())},
            "/api/character/501/levelup?fromLevel=10"},
           {PostApiCharacterLevelup.Path,
            {TextsOf(i64{-1}), TextsOf(opt<i32>()), TextsOf(opt<i32>(20))},
            "/api/character/-1/levelup?toLevel=20"},
           {PostApiCharacterCostume.Path, {{}, {}}, "/api/character/costume"},
           {PostApiPartyName.Path, {TextsOf(i64{1}), TextsOf(text("あ &"))}, "/api/party/1/name?name=%E3%81%82%20%26"},
           {PostApiPartyName.Path, {TextsOf(i64{1}), TextsOf(text(""))}, "/api/party/1/name?name="},
           {PostApiPartyName.Path, {TextsOf(i64{1}), TextsOf(text(std::nullopt))}, "/api/party/1/name"},
           {PostApiDebugSetVolunteers.Path,
            {TextsOf(list<i64>{4, 5})},
            "/api/debug/setVolunteers?volunteerMasterIds=4&volunteerMasterIds=5"},
           {PostApiDebugChangeDate.Path,
            {TextsOf(Instant::FromUnixSeconds(0))},
            "/api/debug/changeDate?date=1970-01-01T00%3A00%3A00"},
           {PostApiTacticSetDraw.Path,
            {TextsOf(i64{7}), TextsOf(i32{1}), TextsOf(opt(TacticDrawFlags{2}))},
            "/api/tactic/7/1/setDraw?drawFlag=2"},
           {PostApiTacticSetDraw.Path,
            {TextsOf(i64{7}), TextsOf(i32{1}), TextsOf(TacticDrawFlags{3})},
            "/api/tactic/7/1/setDraw?drawFlag=RankIn%2C%20EnemyLevelUpFirst"},
       }) {
    EXPECT_EQ(op::Url(path, arguments), url);
  }
  // The party name above could be missing from its query, but this address cannot be built without
  // its text.
  EXPECT_THROW(op::Url(GetApiAccountUsers.Path, std::vector<Texts>{TextsOf(text(std::nullopt))}), Error);
}
