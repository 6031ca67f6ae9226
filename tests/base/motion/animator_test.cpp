/*
 * Runs an animator over a small plan of states, ways and clips, and checks what it writes, which
 * cues it sends and when waiting tasks end. The fixture is itself the target: `Write` puts values
 * into `panel` and `Cue` collects names in `said`. Time passes only in `loop.Step`, while a
 * trigger or a bool can change the state at once. An animator has to be activated before it plays.
 */
#include "base/motion/animator.h"

#include <gmock/gmock.h>

#include "base/convert.h"
#include "base/json.h"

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

struct AnimatorTest : testing::Test, ITimelineTarget {
  Loop loop;
  std::vector<std::string> said;

  Panel panel;
  std::function<void()> onEnd;
  void Write(const std::string& path, const Value& value) override {
    // Compares the path with each field's name, so a path that fits none changes nothing.
    Panel::EachField(panel, [&](std::string_view name, auto& field) {
      if (path == "panel." + std::string(name)) FromValue(value, field);
    });
  }
  void Cue(const std::string& name, const Value& argument) override {
    said.push_back(argument.IsText() ? name + " " + argument.AsText() : name);
    if (name == "End" && onEnd) onEnd();
  }

  // A way without "from" can be taken from other states too. `Open` names no clip and plays the
  // one of its own name; `Sad` has none at all. The cues of `Open` are listed out of order on
  // purpose of the check: `Sound` at 0 must come before `End` at 0.4.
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
  // Made from `plan` and the fixture, so it stands below them. It is optional so that a test can
  // destroy it from within a cue.
  std::optional<Animator> animator{std::in_place, plan, *this};
};

}  // namespace

TEST_F(AnimatorTest, ATriggerOpensPlaysAndReturns) {
  animator->Activate();
  EXPECT_TRUE(animator->CurrentStateLoops());
  animator->SetTrigger("Open");
  auto end = animator->Awaited("End");
  // Half of 0.4: the offset is halfway from -80 to 0, `InQuad` makes 0.5 * 0.5 = 0.25 of the tint,
  // and a text keeps its value until the next key at 0.3.
  loop.Step(0.2);
  EXPECT_EQ(panel.Offset, (Vec2{0, -40}));
  EXPECT_EQ(panel.Tint, (Color{0.25, 0.25, 0.25, 1}));
  EXPECT_EQ(panel.Face, "calm");
  EXPECT_THAT(said, ElementsAre("Sound OpenPop"));
  EXPECT_FALSE(end.IsDone());
  loop.Step(0.7);  // the next state has the half second that is left
  EXPECT_EQ(panel.Face, "happy");
  EXPECT_NEAR(panel.Opacity, 0.5, 1e-9);
  EXPECT_THAT(said, ElementsAre("Sound OpenPop", "End"));
  EXPECT_TRUE(end.IsDone());
  EXPECT_EQ(animator->CurrentState(), "Idle");
}

TEST_F(AnimatorTest, EachCueComesOnceInALongFrame) {
  animator->Activate();
  // The clip lasts 1, so its end is passed at 1, 2 and 3. The short step after it must not repeat
  // a beat.
  loop.Step(3.5);
  loop.Step(0.1);
  EXPECT_THAT(said, ElementsAre("Beat", "Beat", "Beat"));
}

TEST_F(AnimatorTest, ATriggerWaitsUntilItIsUsedAndRestartsOrIsDropped) {
  animator->SetTrigger("Open");
  animator->Activate();
  loop.Step(0.3);
  // At 0.3 the clip hasn't reached its `End` at 0.4. Starting over brings `Sound` again, and after
  // another 0.3 there is still no `End`.
  animator->SetTrigger("Open");
  loop.Step(0.3);
  EXPECT_THAT(said, ElementsAre("Sound OpenPop", "Sound OpenPop"));

  int entered = 0;
  auto counting = animator->Entered.Subscribe([&](auto&) { ++entered; });
  animator->SetBool("IsSad", true);
  // `Sad` may not restart, so the second and third trigger are dropped. If they were kept, they
  // would lead back to `Sad` as soon as the bool lets it go to `Idle`.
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
  // `Open` ends at 0.4, and with it the wait for a cue that neither it nor the next clip has.
  loop.Step(0.3);
  EXPECT_TRUE(lacking.IsDone());
  EXPECT_FALSE(later.IsDone());  // the clip that follows has it
  loop.Step(1);
  EXPECT_TRUE(later.IsDone());

  animator->SetBool("IsSad", true);  // a state without a clip
  auto never = animator->Awaited("End");
  loop.Step(0.1);
  EXPECT_TRUE(never.IsDone());
  // `Beat` was the last cue before, so this `End` was sent by the state without a clip.
  EXPECT_EQ(said.back(), "End");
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
  // Neither `Open` nor a trigger outlasts the deactivation, and `Exited` tells only of the way out
  // of `Idle`.
  EXPECT_EQ(animator->CurrentState(), "Idle");
  EXPECT_THAT(exited, ElementsAre("Idle"));

  animator->KeepsState = true;
  animator->SetTrigger("Open");
  loop.Step(0.3);
  animator->Deactivate();
  loop.Step(5);
  animator->Activate();
  EXPECT_EQ(animator->CurrentState(), "Open");
  // At 0.3 of 0.4 the offset is -80 + 60. The five seconds while it was inactive don't count.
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
  // Deactivates the animator in the middle of a change of state, so `Open` must not go on to send
  // its `Sound`.
  auto leaving = animator->Exited.Subscribe([&](auto&) { animator->Deactivate(); });
  animator->SetTrigger("Open");
  loop.Step(0.1);
  loop.Step(2);
  EXPECT_THAT(said, IsEmpty());
  leaving.Dispose();
  animator->Activate();
  animator->SetTrigger("Open");
  // Destroys the animator inside its own call of `Cue`. The step must not touch it afterwards, the
  // wait still ends, and no `Beat` follows.
  onEnd = [this] { animator.reset(); };
  auto end = animator->Awaited("End");
  loop.Step(5);
  EXPECT_TRUE(end.IsDone());
  EXPECT_THAT(said, ElementsAre("Sound OpenPop", "End"));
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
