/*
 * Checks nodes that ride on each other, the projection of points onto a canvas, and the brain that
 * picks a camera and blends the view to it. Cameras are set through their own fields, but the pose
 * is read from the brain, and it follows only after a Step.
 */
#include "base/world/cameras.h"

#include <gtest/gtest.h>

namespace {

void ExpectNear(Vec3 a, Vec3 b) { EXPECT_LT((a - b).Length(), 1e-6) << a.X << " " << a.Y << " " << a.Z; }

struct CamerasTest : testing::Test {
  Loop loop;
  CameraBrain brain;
  std::shared_ptr<Camera> field = brain.Add(2);
};

}  // namespace

TEST(NodeTest, RidesOnItsParentAndKeepsItsPlaceWhenItGetsOff) {
  auto cart = Node::Make({10, 0, 0});
  cart.SetRotation(Turn::Of({0, 90, 0}));
  cart.SetLocalScale({2, 2, 2});
  auto rider = Node::Make({0, 1, 3}, cart);
  // The scale makes (0, 1, 3) into (0, 2, 6), the quarter turn makes that (6, 2, 0), and the cart
  // adds 10 to X.
  ExpectNear(rider.Position(), {16, 2, 0});
  ExpectNear(rider.Rotation() * Vec3{0, 0, 1}, {1, 0, 0});

  // Changing the parent keeps the place in the world, so the rider moves with the cart only while
  // it sits on it.
  rider.SetParent({});
  cart.SetPosition({0, 0, 0});
  ExpectNear(rider.Position(), {16, 2, 0});
  rider.SetParent(cart);
  ExpectNear(rider.Position(), {16, 2, 0});
  cart.SetPosition({0, 0, 5});
  ExpectNear(rider.Position(), {16, 2, 5});
}

TEST(NodeTest, LooksWhereItIsTold) {
  // The last way is straight up, where an upward direction can't tell how to roll.
  for (Vec3 way : {Vec3{0, 0, 2}, {3, 0, 0}, {0, -1, 1}, {-1, 2, -3}, {0, 1, 0}})
    ExpectNear(Turn::Towards(way) * Vec3{0, 0, 1}, way * (1 / way.Length()));
}

TEST(CameraPoseTest, WhoStandsAtTheEdgeIsSeenInEveryWindow) {
  CameraPose pose{.FieldOfView = 90};
  for (Vec2 canvas : {Vec2{1920, 1080}, {1920, 2304}, {2600, 1080}}) {
    // At 90 degrees this point is the upper right corner of a 16:9 view. It must stay 960 and 540
    // from the middle in every window, so a taller one shows more: on 2304 it is at Y 1152 + 540.
    auto edge = pose.ToCanvas({16.0 / 9, 1, 1}, canvas);
    EXPECT_NEAR(edge->X, canvas.X / 2 + 960, 1e-6);
    EXPECT_NEAR(edge->Y, canvas.Y / 2 + 540, 1e-6);
  }
}

TEST_F(CamerasTest, TheHighestPriorityIsLiveAndTheViewBlendsToIt) {
  loop.Step(0);
  auto action = brain.Add(4);
  action->Place.SetPosition({0, 0, 100});
  brain.Blend = {BlendStyle::Linear, 1};
  loop.Step(0.1);
  EXPECT_EQ(brain.Live(), action.get());
  // The step before only began the blend, so this quarter second is a quarter of the way to 100.
  loop.Step(0.25);
  ExpectNear(brain.Pose().Position, {0, 0, 25});

  action->IsEnabled = false;  // goes back from where the view is
  loop.Step(0);
  // The way back starts at 25, where the view was, and not at 100, so half of it is 12.5.
  loop.Step(0.5);
  ExpectNear(brain.Pose().Position, {0, 0, 12.5});

  brain.Blend = {BlendStyle::Cut, 0};
  action.reset();
  // The brain doesn't keep cameras alive: this one is gone at the end of the line, and the field
  // is live despite its lower priority.
  brain.Add(9)->Place.SetPosition({5, 0, 0});  // nobody holds it
  loop.Step(2);
  EXPECT_EQ(brain.Live(), field.get());
}

TEST_F(CamerasTest, FollowsLooksAndKeepsGroupsInSight) {
  auto actor = Node::Make({0, 10, 50}), target = Node::Make({30, 10, 50});
  field->Follow = actor;
  field->FollowOffset = {0, 0, -20};
  field->LookAt = target;
  loop.Step(0);
  ExpectNear(brain.Pose().Position, {0, 10, 30});
  Vec2 canvas{1920, 1080};
  auto middle = brain.Pose().ToCanvas(target.Position(), canvas);
  EXPECT_NEAR(middle->X, 960, 1e-6);
  EXPECT_NEAR(middle->Y, 540, 1e-6);

  CameraGroup group{{{actor, 1, 15}, {target, 1, 15}}};
  field->Group = std::make_shared<CameraGroup>(group);
  loop.Step(0);
  auto top = brain.Pose().ToCanvas(group.Center() + Vec3{0, group.Radius(), 0}, canvas);
  // Y grows upwards, so the top of the group has to lie just below the upper edge, which also
  // rules out a view from too far away.
  EXPECT_GT(top->Y, 1000);
  EXPECT_LE(top->Y, 1080);
}

TEST_F(CamerasTest, WhatLiesBehindTheCameraHasNoPlaceOnTheScreen) {
  field->Place.SetPosition({5, -3, 2});
  field->Place.SetRotation(Turn::Of({10, 40, 5}));
  loop.Step(0);
  auto pose = brain.Pose();
  // Dividing by a negative depth would give a mirrored point on the canvas, so the result is empty
  // behind the camera.
  for (double ahead : {1.0, -1.0}) {
    EXPECT_EQ(pose.ToCanvas(pose.Position + pose.Rotation * Vec3{0, 0, ahead}, {1280, 720}).has_value(), ahead > 0);
  }
}

TEST_F(CamerasTest, NoiseAndPushesLeaveThePlaceAsItWas) {
  field->Noise.Waves = {{3, {1, 0, 0}, {}}};
  field->AmplitudeGain = 2;
  brain.Push({0, 5, 0}, 0.5);
  loop.Step(0.1);
  EXPECT_NE(brain.Pose().Position.X, 0);
  EXPECT_NE(brain.Pose().Position.Y, 0);
  field->AmplitudeGain = 0;
  // Outlasts the push of half a second. With the gain at 0 the view is back at the origin, so
  // neither effect was written into the camera's place.
  loop.Step(1);
  loop.Step(0);
  ExpectNear(brain.Pose().Position, {});
}
