#include "game_ui/profile_name/profile_name.h"

#include "api/endpoints/account.h"
#include "platform/platform.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct TestPlatform : IPlatform {
  Task<> Initialize() override { co_return; }
  Task<SignInResult> SignInAsync() override { co_return SignInResult{}; }
  Task<> InitializeInAppPurchaseHandler() override { co_return; }
  Task<bool> ProcessPendingTransactions() override { co_return false; }
  Task<Platform::PurchaseResult> Purchase(std::int64_t, int, std::string) override {
    co_return Platform::PurchaseResult{};
  }
  Task<bool> LoginWorld(std::int64_t) override { co_return true; }
  void CopyToClipboard(const std::string&) override {}
  void NavigateNewVersion() override {}
};

struct ProfileNameTest : ScreenTest {
  TestPlatform platform;
  ProfileNameTest() {
    root.ExistingAs<IPlatform>(platform);
    RegisterProfileName(root);
    db.Update({User{.Id = 1, .Name = PlayerText("結衣")}});
  }
};

}  // namespace

TEST_F(ProfileNameTest, TheWindowStaysUntilTheServerHasTakenAName) {
  auto named = OpenPlayerNameInputWindow(Navigator());
  Pass();
  EXPECT_EQ(TextOf("input"), "結衣");
  Hand::Back();
  Pass();
  EXPECT_FALSE(named.IsDone());

  auto submit = [&](std::string_view name) {
    Hand::Find("input").Set("text", "");
    EXPECT_EQ(Hand::Type("input", name), "");
    Tap("OkButton");
  };
  submit("　 ");
  submit("よくない名前");  // no answer: the player has been told
  api.Answers(PostApiAccountUserProfile, BooleanResult{.IsSuccess = false});
  submit("よくない名前");
  EXPECT_THAT(toasts.Texts, ElementsAre("名前を入力してください", "不適切な用語が含まれています"));
  EXPECT_FALSE(named.IsDone());

  api.Answers(PostApiAccountUserProfile, BooleanResult{.IsSuccess = true});
  submit(" ゆい ");
  EXPECT_TRUE(named.IsDone());
  EXPECT_THAT(api.Asked.back(), HasSubstr("\"Name\":\"ゆい\""));
}
