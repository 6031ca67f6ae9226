/*
 * Holds content at opacity 0 until the registered properties are true together. Both begin true,
 * yet that does not open the gate, and list turning false again keeps it shut.
 */
#include "game_ui/kit/view_ready_gate.h"

#include "tests/game_ui/fixture/screen_test.h"

using GateTest = ScreenTest;

TEST_F(GateTest, ContentAppearsWhenAllOfItIsThere) {
  Property<bool> list(true), banner(true);
  auto content = engine.Canvas();
  ViewReadyGate gate;
  gate.Initialize(true).Register(content, true).Register({&list, &banner});
  auto ready = gate.WhenAllReady({});

  list = true;
  Pass();
  list = false;
  banner = true;
  Pass();
  EXPECT_FALSE(ready.IsDone());
  EXPECT_EQ(content.Opacity(), 0);
  list = true;
  Pass();
  EXPECT_TRUE(ready.IsDone());
  EXPECT_EQ(content.Opacity(), 1);
}
