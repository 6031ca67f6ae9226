/*
 * Tests small pieces of the kit, mostly on one shared template: the swipe area, the speech bubble
 * and the unlock effect. The last test leaves the screen alone and compares the list of signs with
 * the letters of the icon font.
 */
#include <QRawFont>
#include <fstream>
#include <iterator>
#include <regex>

#include "engine/templates.h"
#include "engine/view_model.h"
#include "game_ui/kit/speech_bubble.h"
#include "game_ui/kit/unlock_effect.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct PiecesTest : ScreenTest {
  Element view = Templates::MakeFile("tests/game_ui/kit/Pieces.qml", engine.Canvas(), true);
};

}  // namespace

TEST_F(PiecesTest, OnlyALongWayToTheSideIsASwipe) {
  std::vector<std::int64_t> turns;
  view.Get<ViewModel>()->Handle("Turn", [&](auto& by) { turns.push_back(by[0].AsWhole()); });
  // Of the four drags, 150 to the side is too short and 250 downwards is no swipe. 250 to the
  // right with 100 down still counts and gives -1; 400 to the left gives 1.
  for (Vec2 way : {Vec2{150, 0}, Vec2{250, 100}, Vec2{0, 250}, Vec2{-400, 0}}) EXPECT_EQ(Hand::Drag("swipe", way), "");
  EXPECT_THAT(turns, ElementsAre(-1, 1));
}

TEST_F(PiecesTest, ASpeechStandsBesideItsPointAndFadesAfterAWhile) {
  SpeechBubble bubble(view.Find("bubble"));
  EXPECT_FALSE(bubble.IsActive());
  bubble.Apply({.Text = "おはよう！", .Direction = SpeechBubbleDirection::RightTop, .Position = Vec2{500, 400}});
  Pass(0.1);
  auto place = bubble.OnCanvas();
  EXPECT_GT(place.Y, 400);
  EXPECT_GT(place.X + place.Width, 500);
  // The bubble does not fade at once: 1.8 seconds later it is still opaque, and after 3.1 it is
  // inactive. Applying new arguments brings it back.
  bubble.StartHide();
  Pass(1.8);
  EXPECT_EQ(bubble.Opacity(), 1);
  Pass(1.3);
  EXPECT_FALSE(bubble.IsActive());
  bubble.Apply({.Text = "おはよう！"});
  EXPECT_TRUE(bubble.IsActive());
}

TEST_F(PiecesTest, AFeatureOpensOnceItsButtonCanBeSeen) {
  // While the shop button is inactive the effect neither plays its sound nor finishes, even after
  // five seconds. Its task therefore stays open as long as the button is hidden.
  view.Find("shop").SetActive(false);
  auto playing = PlayUnlockEffect(view.Find("unlock"));
  Pass(5);
  EXPECT_FALSE(playing.IsDone());
  EXPECT_THAT(Sounds, ElementsAre());
  view.Find("shop").SetActive(true);
  Pass(0.5);
  EXPECT_TRUE(view.Find("unlock").IsActive());
  Pass(2);
  EXPECT_TRUE(playing.IsDone());
  EXPECT_FALSE(view.Find("unlock").IsActive());
  EXPECT_THAT(Sounds, ElementsAre("unlock"));
  EXPECT_THAT(std::exchange(Complaints, {}), ElementsAre(HasSubstr("VE/schoollevel/sub")));  // it goes without
}

TEST_F(PiecesTest, EverySignStandsInTheIconFace) {
  std::ifstream file(SOURCE "/game_ui/kit/signs.js");
  std::string list(std::istreambuf_iterator<char>(file), {});
  QRawFont face(QString(SOURCE "/engine/faces/Icons.ttf"), 32);
  // Captures the name of a sign and the four hex digits of its escape, which are read below in
  // base 16.
  static const std::regex Sign(R"re((\w+): "\\u(\w{4})")re");
  std::vector<std::string> missing;
  int count = 0;
  for (std::sregex_iterator found(list.begin(), list.end(), Sign), end; found != end; ++found, ++count) {
    auto letter = static_cast<unsigned>(std::stoul((*found)[2].str(), nullptr, 16));
    if (!face.supportsCharacter(letter)) missing.push_back((*found)[1].str());
  }
  // Guards against a pattern that finds nothing, which would leave the list of missing signs empty
  // as well.
  EXPECT_GT(count, 100);
  EXPECT_THAT(missing, ElementsAre());
}
