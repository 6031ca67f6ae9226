#include "base/motion/animator.h"

#include <gmock/gmock.h>

#include "base/json.h"
#include "base/motion/listed_target.h"
#include "tests/base/motion/view.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Panel {
  double Opacity{};
  Vec2 Offset;
  Color Tint;
  std::string Face;
  FIELDS(Opacity, Offset, Tint, Face)
};

struct Window {
  View box;
  FIELDS(box)
};

struct AnimatorTest : testing::Test {
  Loop loop;
  std::vector<std::string> said;

  Panel panel;
  void Sound(std::string name) { said.push_back("sound " + name); }
  Task<> End() {
    said.push_back("end");
    if (onEnd) onEnd();
    co_return;
  }
  void Beat() { said.push_back("beat"); }
  FIELDS(panel)
  ACTIONS(Sound, End, Beat)
  std::function<void()> onEnd;

  ListedTarget<AnimatorTest> target{*this};
  AnimatorPlan plan = AnimatorPlan::From(*ReadJson(R"({
    "states": {"Idle": {"clip": "breathe"}, "Open": {"restarts": true}, "Sad": {}},
    "ways": [{"to": "Open", "trigger": "Open"}, {"from": "Open", "to": "Idle", "atEnd": true},
             {"from": "Idle", "to": "Sad", "when": "IsSad"}, {"from": "Sad", "to": "Idle", "when": "!IsSad"},
             {"to": "Sad", "trigger": "Sad"}],
    "clips": {"breathe": {"length": 1, "loops": true, "cues": [[1, "Beat"]],
                          "tracks": {"panel.Opacity": [[0, 0], [1, 1]]}},
              "Open": {"tracks": {"panel.Offset": [[0, [0, -80]], [0.4, [0, 0]]],
                                  "panel.Tint": [[0, [0, 0, 0]], [0.4, [1, 1, 1], "InQuad"]],
                                  "panel.Face": [[0, "calm"], [0.3, "happy"]]},
                       "cues": [[0.4, "End"], [0, "Sound", "OpenPop"]]}}})"));
  std::optional<Animator> animator{std::in_place, plan, target};
};

}  // namespace

TEST_F(AnimatorTest, ATriggerOpensPlaysAndReturns) {
  animator->Activate();
  EXPECT_TRUE(animator->CurrentStateLoops());
  animator->SetTrigger("Open");
  auto end = animator->Awaited("End");
  loop.Step(0.2);
  EXPECT_EQ(panel.Offset, (Vec2{0, -40}));
  EXPECT_EQ(panel.Tint, (Color{0.25, 0.25, 0.25, 1}));
  EXPECT_EQ(panel.Face, "calm");
  EXPECT_THAT(said, ElementsAre("sound OpenPop"));
  EXPECT_FALSE(end.IsDone());
  loop.Step(0.7);  // the next state has the half second that is left
  EXPECT_EQ(panel.Face, "happy");
  EXPECT_NEAR(panel.Opacity, 0.5, 1e-9);
  EXPECT_THAT(said, ElementsAre("sound OpenPop", "end"));
  EXPECT_TRUE(end.IsDone());
  EXPECT_EQ(animator->CurrentState(), "Idle");
}

TEST_F(AnimatorTest, EachCueComesOnceInALongFrame) {
  animator->Activate();
  loop.Step(3.5);
  loop.Step(0.1);
  EXPECT_THAT(said, ElementsAre("beat", "beat", "beat"));
}

TEST_F(AnimatorTest, ATriggerWaitsUntilItIsUsedAndRestartsOrIsDropped) {
  animator->SetTrigger("Open");
  animator->Activate();
  loop.Step(0.3);
  animator->SetTrigger("Open");
  loop.Step(0.3);
  EXPECT_THAT(said, ElementsAre("sound OpenPop", "sound OpenPop"));

  int entered = 0;
  auto counting = animator->Entered.Subscribe([&](auto&) { ++entered; });
  animator->SetBool("IsSad", true);
  for (int i = 0; i < 3; ++i) {
    animator->SetTrigger("Sad");
    EXPECT_EQ(animator->CurrentState(), "Sad");
  }
  EXPECT_EQ(entered, 1);
  animator->SetBool("IsSad", false);
  EXPECT_EQ(animator->CurrentState(), "Idle");
}

TEST_F(AnimatorTest, NobodyWaitsForACueThatDoesNotCome) {
  animator->Activate();
  animator->SetTrigger("Open");
  auto lacking = animator->Awaited("ANIM_End"), later = animator->Awaited("Beat");
  loop.Step(0.2);
  EXPECT_FALSE(lacking.IsDone());
  loop.Step(0.3);
  EXPECT_TRUE(lacking.IsDone());
  EXPECT_FALSE(later.IsDone());  // the clip that follows has it
  loop.Step(1);
  EXPECT_TRUE(later.IsDone());

  animator->SetBool("IsSad", true);  // a state without a clip
  auto never = animator->Awaited("End");
  loop.Step(0.1);
  EXPECT_TRUE(never.IsDone());
  EXPECT_EQ(said.back(), "end");
  auto hidden = animator->Awaited("End");
  animator->Deactivate();
  EXPECT_TRUE(hidden.IsDone());
}

TEST_F(AnimatorTest, DeactivationBeginsAnewUnlessTheStateIsKept) {
  std::vector<std::string> exited;
  auto listening = animator->Exited.Subscribe([&](auto& state) { exited.push_back(state); });
  animator->Activate();
  animator->SetTrigger("Open");
  EXPECT_EQ(animator->CurrentState(), "Open");
  animator->SetTrigger("Sad");
  animator->Deactivate();
  animator->Activate();
  EXPECT_EQ(animator->CurrentState(), "Idle");
  EXPECT_THAT(exited, ElementsAre("Idle"));

  animator->KeepsState = true;
  animator->SetTrigger("Open");
  loop.Step(0.3);
  animator->Deactivate();
  loop.Step(5);
  animator->Activate();
  EXPECT_EQ(animator->CurrentState(), "Open");
  EXPECT_NEAR(panel.Offset.Y, -20, 1e-9);
}

TEST_F(AnimatorTest, SwitchedOffItKeepsItsFirstPose) {
  panel.Opacity = 0.7;
  animator->Activate();
  EXPECT_EQ(panel.Opacity, 0);
  animator->IsEnabled = false;
  loop.Step(0.5);
  EXPECT_EQ(panel.Opacity, 0);
  animator->IsEnabled = true;
  animator->Speed = 0;
  loop.Step(0.5);
  EXPECT_EQ(panel.Opacity, 0);
}

TEST_F(AnimatorTest, CuesAndHooksMayEndIt) {
  animator->Activate();
  auto leaving = animator->Exited.Subscribe([&](auto&) { animator->Deactivate(); });
  animator->SetTrigger("Open");
  loop.Step(0.1);
  loop.Step(2);
  EXPECT_THAT(said, IsEmpty());
  leaving.Dispose();
  animator->Activate();
  animator->SetTrigger("Open");
  onEnd = [this] { animator.reset(); };
  auto end = animator->Awaited("End");
  loop.Step(5);
  EXPECT_TRUE(end.IsDone());
  EXPECT_THAT(said, ElementsAre("sound OpenPop", "end"));
}

TEST_F(AnimatorTest, TracksMoveTheItemsOfAComponent) {
  Window window;
  ListedTarget<Window> target(window);
  TimelinePlayer player;
  auto clip = Timeline::From("open", *ReadJson(R"({"tracks": {
      "box.offset": [[0, [0, 0]], [1, [8, 4]]], "box.scale": [[0, 1], [1, 3]], "box.rotation": [[0, 0], [1, 720]],
      "box.active": [[0, true], [0.5, false]], "box.title": [[0, "before"], [0.5, "after"]], "other.scale": [[0, 1]]}})"));
  player.Play(&clip);
  player.Advance(0.5, target);
  EXPECT_EQ(window.box.Offset(), (Vec2{4, 2}));
  EXPECT_EQ(window.box.Scale(), (Vec2{2, 2}));
  EXPECT_EQ(window.box.Rotation(), (Vec3{0, 0, 360}));
  EXPECT_FALSE(window.box.body->isActive);
  EXPECT_EQ(window.box.body->title.AsText(), "after");
}

TEST_F(AnimatorTest, ATimelineIsReadAsItWasWritten) {
  for (auto& [name, clip] : plan.Clips) {
    auto written = clip.ToValue();
    EXPECT_EQ(Timeline::From(name, written).ToValue(), written);
    EXPECT_EQ(written["tracks"].Members().size(), clip.Tracks.size());
  }
  EXPECT_EQ(WriteJson(plan.Clips.find("breathe")->second.ToValue()),
            R"({"length":1,"loops":true,"tracks":{"panel.Opacity":[[0,0],[1,1]]},"cues":[[1,"Beat"]]})");
}
