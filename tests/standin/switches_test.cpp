/*
 * Changes the server's settings by a POST to its switch page and reads the effect from the next
 * API answer: its status, faults, headers or body. Settings last until they are switched again, so
 * the steps build on each other and must keep their order.
 */
#include "api/endpoints/goods.h"
#include "standin/rows.h"
#include "tests/standin/client.h"

namespace {

struct SwitchesTest : ServerTest {
  Client anna{*this, "anna"};

  std::string Switch(const std::string& settings) {
    return Await(http.Send({.Method = HttpMethod::Post, .Url = Url("/standin/switch?" + settings)})).Body;
  }
  // Sends a request of its own, so it tells the state at the time of the call; a missing header
  // gives an empty string.
  std::string Header(const std::string& name) {
    anna(GetApiDataMaster);
    auto& headers = anna.response.Headers;
    auto header = std::ranges::find(headers, name, [](auto& h) { return h.first; });
    return header == headers.end() ? "" : header->second;
  }
};

}  // namespace

TEST_F(SwitchesTest, BringTheServerIntoItsOtherStates) {
  Switch("refuseWith=403");
  anna(GetApiDataMaster);
  EXPECT_EQ(anna.response.StatusCode, 403);
  // The refusal is lifted in the same call, so that the fault can be seen.
  Switch("refuseWith=0&fault=so%20nicht");
  anna(GetApiDataMaster);
  ASSERT_EQ(anna.faults.size(), 1u);
  EXPECT_EQ(anna.faults[0]->Message, "so nicht");

  Switch("fault=&maintenance=true&clientVersion=7&assetsVersion=12&masterDataVersion=b");
  EXPECT_EQ(Header("x-maintenance"), "true");
  EXPECT_EQ(Header("x-client-version"), "7");
  EXPECT_EQ(Header("x-assets-version"), "12");
  EXPECT_EQ(Header("x-masterdata-version"), "b");
  EXPECT_EQ(anna(GetApiDataMaster)->Version, "b");

  Switch("refuseReceipts=true");
  anna(PostApiPaymentVantorWebProcessReceipt, {.Receipt = "afterschool.gem300"});
  EXPECT_EQ(anna.faults.size(), 1u);
  EXPECT_TRUE(server->FindPlayer(anna.userCode)->All<PendingShopProduct>().empty());

  EXPECT_THAT(Switch("no=1"), testing::HasSubstr("there is no switch called no"));
}
