#include "engine/drawing.h"
#include "tests/walk/walk.h"
#include "ui_framework/views.h"

/// Lists and forms keep no device busy: once they stand there, nothing is drawn until somebody does something.
TEST_F(Walk, WhereNothingMovesNothingIsDrawn) {
  GoHome();
  auto& navigator = Navigator();
  for (auto* key : {"GameUi/Mission", "GameUi/Encyclopedia", "GameUi/LevelLink", "GameUi/QuestPreparation",
                    "GameUi/CharacterDetail", "GameUi/MazeAchievement"}) {
    navigator.MoveToComponent(key, Views::Find(key)->SampleArgs()).Forget();
    engine.Pass(4);
    DrawChanges();
    int drawn = 0;
    for (int frame = 0; frame < 60; ++frame) {
      engine.Step(1.0 / 60);
      drawn += DrawChanges();
    }
    EXPECT_LE(drawn, 1) << key << " was drawn anew";  // a clock may tell the next minute
  }
}
