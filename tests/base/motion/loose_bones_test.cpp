#include "base/motion/loose_bones.h"

#include <gtest/gtest.h>

#include "base/json.h"

namespace {

constexpr auto Head = R"({
  "bones": [{"name": "head"}, {"name": "tail", "parent": "head", "y": 10}, {"name": "end", "parent": "tail", "y": -50}],
  "loose": [{"bone": "end", "length": 50}, {"bone": "nose"}, {"bone": "tail", "length": 100, "hangs": 1, "most": 50}]})";

struct Hair : testing::Test {
  Value file = *ReadJson(Head);
  std::shared_ptr<const FigurePlan> plan = std::make_shared<const FigurePlan>(FigurePlan::From(file).value());
  Pose pose{plan};
  LooseBones loose{LooseBone::From(file["loose"], *plan)};

  /// What the clip does in a frame, and how the tail hangs then, seen from outside.
  double Frame(double turn, double x, double seconds = 1.0 / 60) {
    loose.TakeBack(pose);
    pose.Rest();
    pose.Write("head.turn", turn);
    pose.Write("head.x", x);
    loose.Step(pose, seconds);
    return pose.Moved()[0].Turn + pose.Moved()[1].Turn;
  }
};

}  // namespace

TEST_F(Hair, HangsDownWhateverTheHeadDoes) {
  EXPECT_DOUBLE_EQ(Frame(30, 0, 0), 0);   // from the first moment on
  EXPECT_DOUBLE_EQ(Frame(80, 0, 1), 30);  // but not further than it can
}

TEST_F(Hair, StaysBehindSwingsPastAndComesToRest) {
  Frame(0, 0, 0);
  double behind = 0, past = 0, now = 0;
  for (int frame = 1; frame <= 300; ++frame) {
    now = Frame(0, std::min(frame, 12) * 8.0);  // a step to the right
    behind = std::min(behind, now), past = std::max(past, now);
  }
  EXPECT_LT(behind, -10);
  EXPECT_GT(past, 3);
  EXPECT_NEAR(now, 0, 0.1);
}

TEST_F(Hair, IsTheSameAtAnyRate) {
  auto after = [&](int frames) {
    loose.Settle();
    Frame(0, 0, 0);
    double now = 0;
    for (int frame = 1; frame <= frames; ++frame) now = Frame(0, 90.0 * frame / frames, 0.3 / frames);
    return now;
  };
  EXPECT_NEAR(after(9), after(36), 2);
}
