#include "base/motion/animator.h"

#include <gmock/gmock.h>

#include "base/json.h"

using testing::ElementsAre;

namespace {

struct AnimatorTest : testing::Test, ITimelineTarget {
  Loop loop;
  std::map<std::string, Value> written;
  std::vector<std::string> said;
  void Write(const std::string& path, const Value& value) override { written[path] = value; }
  void Cue(const std::string& name, const Value& argument) override { said.push_back(name + argument.AsText()); }

  AnimatorPlan plan = AnimatorPlan::From(*ReadJson(R"({
    "states": {"Idle": {"clip": "idle"}, "Open": {"clip": "open", "restarts": true}, "Sad": {}},
    "ways": [{"to": "Open", "trigger": "Open"}, {"from": "Open", "to": "Idle", "atEnd": true},
             {"from": "Idle", "to": "Sad", "when": "IsSad"}],
    "clips": {"idle": {"length": 1, "loops": true, "cues": [[1, "beat"]]},
              "open": {"tracks": {"panel.offset": [[0, [0, -80]], [0.4, [0, 0]]]},
                       "cues": [[0, "sound", "OpenPop"], [0.4, "end"]]}}})"));
  Animator animator{plan, *this};
};

}  // namespace

TEST_F(AnimatorTest, ATriggerOpensPlaysAndReturns) {
  animator.Activate();
  EXPECT_TRUE(animator.CurrentStateLoops());
  animator.SetTrigger("Open");
  auto end = animator.Awaited("end");
  loop.Step(0.2);
  EXPECT_EQ(written["panel.offset"][1].AsNumber(), -40);
  EXPECT_THAT(said, ElementsAre("soundOpenPop"));
  loop.Step(5);
  EXPECT_THAT(said, ElementsAre("soundOpenPop", "end"));
  EXPECT_TRUE(end.IsDone());
  EXPECT_EQ(animator.CurrentState(), "Idle");
}

TEST_F(AnimatorTest, EachCueComesOnceInALongFrame) {
  animator.Activate();
  loop.Step(3.5);
  EXPECT_THAT(said, ElementsAre("beat", "beat", "beat"));
}

TEST_F(AnimatorTest, AnAwaitedCueThatTheClipLacksComesAtItsEnd) {
  animator.Activate();
  animator.SetTrigger("Open");
  auto never = animator.Awaited("MODAL_EVENT_End");
  loop.Step(0.2);
  EXPECT_FALSE(never.IsDone());
  loop.Step(0.3);
  EXPECT_TRUE(never.IsDone());
}

TEST_F(AnimatorTest, DeactivationBeginsAnewAndForgetsTriggers) {
  animator.Activate();
  animator.SetBool("IsSad", true);
  EXPECT_EQ(animator.CurrentState(), "Sad");
  animator.SetBool("IsSad", false);
  animator.SetTrigger("Open");
  animator.Deactivate();
  animator.Activate();
  EXPECT_EQ(animator.CurrentState(), "Idle");
  animator.SetTrigger("Open");
  animator.IsEnabled = false;
  loop.Step(1);
  EXPECT_TRUE(said.empty());
}
