#include "game_ui/circle/circle.h"

#include <algorithm>

#include "api/records/all.h"
#include "tests/walk/walk.h"
#include "ui_framework/navigator.h"

struct CircleWalk : Walk {
  IGameNavigator& Navigator() { return game->Services().Get<IGameNavigator>(); }
  bool IsMember() { return !server->NewestPlayer()->All<CircleMember>().empty(); }
  std::string TextOf(std::string_view item) { return Hand::Find(item).Get("text").AsText(); }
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
};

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
  Picture("circle_founding");
  Tap("establishmentButton");
  Await("own/memberListButton");
  engine.Pass(1.5);
  Picture("circle_founded");
  EXPECT_TRUE(IsMember());
  EXPECT_EQ(TextOf("own/name/text"), "朝練");
  EXPECT_THAT(errors, testing::IsEmpty());
}
