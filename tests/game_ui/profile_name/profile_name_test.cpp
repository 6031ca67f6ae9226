/*
 * Checks the window that asks for the player's name: it starts with the stored name, and its task
 * ends only after the server has accepted a new one. Going back, blank names and failed or refused
 * calls all leave it open.
 */
#include "game_ui/profile_name/profile_name.h"

#include "api/endpoints/account.h"
#include "api/records/player.h"
#include "api/records/response.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct ProfileNameTest : ScreenTest {
  ProfileNameTest() {
    RegisterProfileName(root);
    db.Update({User{.Id = 1, .Name = PlayerText("結衣")}});
  }
};

}  // namespace

TEST_F(ProfileNameTest, TheWindowStaysUntilTheServerHasTakenAName) {
  auto named = OpenPlayerNameInputWindow(Navigator());
  Pass();
  EXPECT_EQ(TextOf("input"), "結衣");
  Hand::Write("ゆい");  // over what stands there
  Pass();
  EXPECT_EQ(TextOf("input"), "ゆい");
  Hand::Back();
  Pass();
  EXPECT_FALSE(named.IsDone());

  // Empties the field first, so that each try sends only its own text.
  auto submit = [&](std::string_view name) {
    Hand::Find("input").Set("text", "");
    EXPECT_EQ(Hand::Type("input", name), "");
    Tap("OkButton");
  };
  submit("　 ");
  submit("よくない名前");  // no answer: the player has been told
  api.Answers(PostApiAccountUserProfile, BooleanResult{.IsSuccess = false});
  submit("よくない名前");
  // Three tries, two toasts: the failed call adds none here.
  EXPECT_THAT(toasts.Texts, ElementsAre("名前を入力してください", "不適切な用語が含まれています"));
  EXPECT_FALSE(named.IsDone());

  api.Answers(PostApiAccountUserProfile, BooleanResult{.IsSuccess = true});
  submit(" ゆい ");
  EXPECT_TRUE(named.IsDone());
  // The quotes directly around the name show that the spaces were cut off before sending.
  EXPECT_THAT(api.Asked.back(), HasSubstr("\"Name\":\"ゆい\""));
}
