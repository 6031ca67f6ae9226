/*
 * Builds figures from JSON plans, moves their bones and shows pictures in their slots, then checks
 * the corners that `Draw` puts into a mesh. A `Pose` shares its plan and holds what changes:
 * `Write` lasts until `Rest`, while `Show` and `SetSkin` outlast it. A damaged plan is refused
 * with a reason.
 */
#include "base/motion/pose.h"

#include <gmock/gmock.h>

#include "base/json.h"

using testing::ElementsAre;
using testing::FloatNear;
using testing::HasSubstr;

namespace {

constexpr auto Arm = R"({
  "texture": "arm.png", "detail": 2,
  "bones": [{"name": "root", "scale": 2}, {"name": "arm", "parent": "root", "x": 10, "turn": 90},
            {"name": "hand", "parent": "arm", "x": 5}],
  "slots": [{"name": "sleeve", "bone": "arm", "pictures": ["band"]},
            {"name": "glove", "bone": "hand", "pictures": ["open", "closed", ""]}],
  "regions": {"open": [0, 0, 4, 4, 2, 2], "closed": [8, 0, 4, 4, 2, 2]},
  "meshes": {"band": {"corners": [[0, 0, 1, 0, 0, 0.5, 2, 0, 0, 0.5], [4, 0, 1, 0, 0, 1], [0, 4, 2, 0, 0, 1]],
                      "triangles": [0, 1, 2]}},
  "skins": {"winter": {"glove": "closed"}}})";

// `value()` throws if the plan is refused, so a mistake in a test's own text doesn't go unnoticed.
std::shared_ptr<const FigurePlan> Plan(const char* text) {
  return std::make_shared<const FigurePlan>(FigurePlan::From(*ReadJson(text)).value());
}

testing::Matcher<Mesh::Corner> At(float x, float y, float u, float v) {
  return testing::AllOf(testing::Field(&Mesh::Corner::X, FloatNear(x, 1e-3f)),
                        testing::Field(&Mesh::Corner::Y, FloatNear(y, 1e-3f)), testing::Field(&Mesh::Corner::U, u),
                        testing::Field(&Mesh::Corner::V, v));
}

}  // namespace

TEST(Pose, PartsFollowTheirBones) {
  Pose pose(Plan(Arm));
  Mesh mesh;
  pose.Draw(mesh);
  // The root doubles all sizes; the arm points up from (20, 0), and the hand lies 10 above that.
  ASSERT_EQ(mesh.Corners.size(), 7);
  // The first corner hangs half on the arm at (20, 0) and half on the hand at (20, 10), hence (20,
  // 5). The others hang on one bone each.
  EXPECT_THAT(std::vector(mesh.Corners.begin(), mesh.Corners.begin() + 3),
              ElementsAre(At(20, 5, 0, 0), At(20, 0, 4, 0), At(20, 10, 0, 4)));
  // At detail 2 the picture is 2 wide, and its upper left corner lies at (-1, 1) from the hand.
  // Doubled and turned by 90 degrees that is (-2, -2), so (18, 8).
  EXPECT_THAT(mesh.Corners[3], At(18, 8, 0, 0));
  EXPECT_THAT(mesh.Corners[6], At(22, 12, 4, 4));

  // Added to the plan's own 90, this leaves the arm level, with the hand at 20 + 10.
  EXPECT_TRUE(pose.Write("arm.turn", -90));
  EXPECT_EQ(pose.Of(2)(0, 0), (Vec2{30, 0}));
  auto earlier = pose.Moved();
  pose.Rest();
  EXPECT_EQ(pose.Of(2)(0, 0), (Vec2{20, 10}));
  pose.StayBehind(earlier, 1);
  EXPECT_EQ(pose.Of(2)(0, 0), (Vec2{30, 0}));
}

TEST(Pose, SlotsKeepTheirPictureUntilASkinResetsThem) {
  Pose pose(Plan(Arm));
  auto shown = [&] {
    Mesh mesh;
    pose.Draw(mesh);
    // The band has three corners, so the fourth is the glove's first. Its U tells the picture: 0
    // for open, 8 for closed, and -1 if none is drawn.
    return mesh.Corners.size() > 3 ? static_cast<int>(mesh.Corners[3].U) : -1;
  };
  EXPECT_TRUE(pose.Write("glove.shows", ""));  // while a clip says so
  EXPECT_TRUE(pose.Show("glove", "closed"));
  EXPECT_EQ(shown(), -1);
  // The empty picture of the clip goes, and the one set by `Show` in the meantime appears.
  pose.Rest();
  EXPECT_EQ(shown(), 8);
  EXPECT_FALSE(pose.Show("glove", "band"));  // of another slot
  EXPECT_FALSE(pose.Write("scarf.shows", "open"));
  EXPECT_EQ(shown(), 8);
  EXPECT_TRUE(pose.Show("glove", ""));
  EXPECT_EQ(shown(), -1);
  EXPECT_FALSE(pose.SetSkin("summer"));
  EXPECT_TRUE(pose.SetSkin("winter"));
  EXPECT_EQ(shown(), 8);
}

TEST(Pose, DamagedFilesTellWhatIsWrong) {
  // In the second case the chest exists but comes after the arm: a parent has to be listed before
  // its children.
  std::pair<const char*, const char*> cases[] = {
      {"{}", "no bones"},
      {R"({"bones": [{"name": "arm", "parent": "chest"}, {"name": "chest"}]})", "arm hangs from chest"},
      {R"({"bones": [{"name": "arm"}], "slots": [{"name": "ring", "bone": "hand"}]})", "ring has no bone"},
  };
  for (auto& [text, fault] : cases) {
    auto plan = FigurePlan::From(*ReadJson(text));
    ASSERT_FALSE(plan) << text;
    EXPECT_THAT(plan.error(), HasSubstr(fault));
  }
  // A mesh that names what isn't there is left out.
  Pose pose(Plan(R"({"bones": [{"name": "arm"}], "slots": [{"name": "ring", "bone": "arm", "pictures": ["gold"]}],
                     "meshes": {"gold": {"corners": [[0, 0, 7, 0, 0, 1]], "triangles": [0, 1, 2]}}})"));
  Mesh mesh;
  pose.Draw(mesh);
  EXPECT_TRUE(mesh.Corners.empty());
}
