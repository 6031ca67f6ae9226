#include "engine/drawing.h"
#include "game_ui/home/home.h"
#include "tests/walk/walk.h"
#include "ui_framework/views.h"

namespace {

struct Quiet : Walk {
  /// How many frames of a second are drawn, and what the last was for.
  std::pair<int, std::vector<std::string>> Drawn() {
    int frames = 0;
    std::vector<std::string> reasons;
    for (int frame = 0; frame < 60; ++frame) {
      engine.Step(1.0 / 60);
      auto changed = ChangedItems();
      if (!DrawChanges()) continue;
      reasons = changed;
      ++frames;
    }
    return {frames, reasons};
  }
  void WaitUntouched() {
    engine.Pass(2);
    DrawChanges();  // the first time the pointer enters the window, which is a touch
    for (int step = 0; step < 60; ++step) engine.Step(1.0 / 3);
  }
  void ExpectNothingIsDrawn(std::string_view place) {
    WaitUntouched();
    for (int frame = 0; frame < 20 && DrawChanges(); ++frame) engine.Step(1.0 / 60);  // texts become sharp
    auto [frames, reasons] = Drawn();
    EXPECT_LE(frames, 1) << place << " is drawn for " << testing::PrintToString(reasons);  // a clock may go on
  }
};

}  // namespace

/// Light, dust and students who only breathe move in the same frames, half of the usual ones.
TEST_F(Quiet, WhoeverIsAtEaseIsDrawnHalfAsOften) {
  GoHome();
  auto expectEase = [this](std::string_view place) {
    WaitUntouched();
    auto [frames, reasons] = Drawn();
    EXPECT_LE(frames, 31) << place << " is drawn for " << testing::PrintToString(reasons);
    EXPECT_GE(frames, 29) << place;
  };
  expectEase("home");
  for (auto* page : {"GameUi/CharacterList", "GameUi/ItemList"}) {  // where somebody keeps a new player company
    Navigator().MoveToComponent(page, Views::Find(page)->SampleArgs()).Forget();
    expectEase(page);
  }
}

/// Lists and forms keep no device busy: where nobody touches anything, nothing is drawn, also when they stand in front
/// of home.
TEST_F(Quiet, WhereNothingMovesNothingIsDrawn) {
  GoHome();
  auto& navigator = Navigator();
  for (auto* page :
       {"GameUi/CharacterDetail", "GameUi/MemoryOrganization", "GameUi/Shop", "GameUi/Gacha", "GameUi/PresentBox",
        "GameUi/QuestTop", "GameUi/QuestPreparation", "GameUi/Encyclopedia", "GameUi/SchoolLevel", "GameUi/SpotArea",
        "GameUi/Vip", "GameUi/MazeAchievement", "GameUi/Mission"}) {
    navigator.MoveToComponent(page, Views::Find(page)->SampleArgs()).Forget();
    ExpectNothingIsDrawn(page);
  }
  navigator.MoveToComponent("GameUi/Organization", Views::Find("GameUi/Organization")->SampleArgs()).Forget();
  WaitUntouched();
  Hand::TapAt({960, 2});
  EXPECT_GT(Drawn().first, 50) << "the chosen place no longer asks to be noticed";

  for (auto* window : {"GameUi/News", "GameUi/ChatWindow", "GameUi/TipsWindow"}) {
    navigator.OpenWindow(window, Views::Find(window)->SampleArgs()).Forget();
    ExpectNothingIsDrawn(window);
  }
  MoveToHome(navigator).Forget();
  engine.Pass(1);
  navigator.OpenWindow("GameUi/SystemSettingWindow", Views::Find("GameUi/SystemSettingWindow")->SampleArgs()).Forget();
  ExpectNothingIsDrawn("home behind a window");
}
