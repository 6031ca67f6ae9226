/*
 * Checks where WorldView puts flat items on the canvas when they are tied to nodes and seen
 * through a camera. Nodes are moved between steps, and OnCanvas and Hand::Tap tell the outcome.
 * The expected numbers are counted from the middle of the canvas, 960 by 540.
 */
#include "engine/world.h"

#include "engine/hand.h"
#include "tests/engine/engine_test.h"

using WorldTest = EngineTest;

TEST_F(WorldTest, PlanesStandWhereTheCameraSeesThem) {
  auto stage = Templates::MakeFile("World.qml", engine->Canvas(), true);
  auto& world = stage.Add<WorldView>();
  CameraBrain brain;
  auto camera = brain.Add();
  camera->FieldOfView = 90;  // as much to each side as there is way
  world.Watch(brain);
  auto near = stage.Find("near"), far = stage.Find("far"), floor = stage.Find("floor");
  auto at = Node::Make({0, 0, 540});
  world.Show(near, at);
  world.Show(far, Node::Make({100, 0, 1080}));
  auto ground = Node::Make({0, -200, 800});
  ground.SetRotation(Turn::Of({90, 0, 0}));
  world.Show(floor, ground);
  engine->Step(0);

  // At depth 540 one unit is one pixel. At 1080 sizes and distances halve, so an x of 100 becomes
  // 50.
  EXPECT_EQ(near.OnCanvas(), (Rect{960 - 100, 540 - 50, 200, 100}));
  EXPECT_EQ(far.OnCanvas(), (Rect{960 + 50 - 50, 540 - 25, 100, 50}));
  EXPECT_EQ(Hand::Tap("far"), "far is covered by near");
  if (auto* picture = std::getenv("WORLD_PICTURE")) engine->SavePicture(picture);

  at.SetPosition({-400, 0, 540});
  engine->Step(0);
  EXPECT_EQ(Hand::Tap("far"), "");
  EXPECT_EQ(near.OnCanvas().X, 960 - 500);
  near.SetOffset({10, 0});  // its own moves are seen from the same camera
  at.SetPosition({-400, 0, 1080});
  engine->Step(0);
  // Twice as far, -400 becomes -200, half the width 50 and the offset 5: 960 - 200 - 50 + 5.
  EXPECT_EQ(near.OnCanvas().X, 960 - 250 + 5);

  world.Leave(near);
  near.SetOffset({});
  engine->Step(0);
  EXPECT_EQ(near.OnCanvas().Width, 200);
}

TEST_F(WorldTest, WhatAppearsBetweenTwoFramesHasItsPlace) {
  auto stage = Templates::MakeFile("World.qml", engine->Canvas(), true);
  auto& world = stage.Add<WorldView>();
  CameraBrain brain;
  auto camera = brain.Add();
  camera->FieldOfView = 90;
  world.Watch(brain);
  auto near = stage.Find("near");
  auto at = Node::Make({0, 0, 540});
  near.SetActive(false);
  world.Show(near, at);
  engine->Step(0);
  at.SetPosition({100, 0, 540});
  near.SetActive(true);
  // No step lies between the move and this reading, so the place must already be right.
  EXPECT_EQ(near.OnCanvas().X, 960 + 100 - 100);
}
