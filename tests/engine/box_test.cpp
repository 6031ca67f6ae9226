#include "tests/engine/engine_test.h"

TEST_F(EngineTest, ABoxHasAFaceWithRoundCornersAnEdgeAndAShadow) {
  auto view = Templates::MakeFile("Boxes.qml", engine->Canvas(), true);
  engine->Step(0);
  auto picture = Screen();
  auto at = [&](int x, int y) { return picture.pixelColor(x, y); };
  EXPECT_GT(at(200, 102).red(), 240);
  EXPECT_GT(at(200, 197).blue(), 240);
  EXPECT_EQ(at(200, 205), QColor("lime"));
  EXPECT_EQ(at(298, 208), QColor("lime")) << "the lower corners are square";
  EXPECT_EQ(at(102, 102).red(), at(102, 102).blue()) << "only shadow lies in a round corner";
  EXPECT_LT(at(200, 215).value(), 200);
  EXPECT_EQ(at(200, 280), QColor(Qt::white)) << "the shadow ends";
  EXPECT_EQ(at(401, 101), QColor("red")) << "the other one is round below only";
  EXPECT_EQ(at(401, 198), QColor(Qt::white));
}
