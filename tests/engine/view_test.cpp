/*
 * Makes views from QML templates and uses them as a player would, checking components, published
 * data, handlers and taps. The fixture registers components under template names; Templates::Make
 * then builds the items and fills the fields that a component lists, and Get fetches the
 * component. Data goes in through ViewModel::Publish and comes back as calls to what was given to
 * Handle. Hand::Tap returns an empty text on success and otherwise names what was in the way.
 * Components record their life in the shared list steps, which the fixture empties before each
 * test.
 */
#include <gmock/gmock.h>

#include "base/at_end.h"
#include "base/convert.h"
#include "base/loop.h"
#include "engine/controls.h"
#include "engine/hand.h"
#include "engine/qt/element_body.h"
#include "engine/sight.h"
#include "engine/view_model.h"
#include "tests/engine/engine_test.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Card {
  std::string Name;
  FIELDS(Name)
};
struct Model {
  std::string Title;
  std::vector<Card> Cards;
  FIELDS(Title, Cards)
};

std::vector<std::string> steps;

struct Rewards : Component {
  Element title;
  Button claim;
  std::vector<Button> tabs, tab;
  Opt<Element> subtitle;
  FIELDS(title, claim, tab, subtitle)

  void OnMade() override { steps.push_back("made"); }
  void OnStart() override { steps.push_back("start"); }
  void OnShown() override { steps.push_back("shown"); }
  void OnHidden() override { steps.push_back("hidden"); }
  void OnDestroyed() override { steps.push_back("destroyed"); }
};
struct Demanding : Component {
  Button nobody;
  FIELDS(nobody)
};

struct Latecomer : Component {
  void OnMade() override { steps.push_back("late"); }
};

/// Counts for as long as it may.
struct Counter : Component {
  int& frames;
  explicit Counter(int& frames) : frames(frames) {}
  Task<> Count() {
    // The count goes up after the wait, so it holds the frames that have come, not the one
    // awaited. The loop ends only by being cancelled.
    for (;; ++frames) co_await NextFrame();
  }
};

struct ViewTest : EngineTest {
  ViewTest() {
    steps.clear();
    Templates::View<Rewards>("Rewards", "Rewards.qml");
    // The file is the same as for Rewards and has no item for the field nobody, so making this
    // view has to fail.
    Templates::View<Demanding>("Demanding", "Rewards.qml");
  }
};

}  // namespace

TEST_F(ViewTest, AComponentKnowsItsItemsAndSeesItsLifeInOrder) {
  auto view = Templates::Make("Rewards", engine->Canvas(), false);
  ASSERT_TRUE(view);
  auto& rewards = *view.Get<Rewards>();
  EXPECT_EQ(rewards.tab.size(), 2u);
  EXPECT_EQ(rewards.title.Name(), "title");
  engine->Step(0);
  EXPECT_THAT(steps, ElementsAre("made"));
  view.SetActive(true);
  engine->Step(0);
  // Hiding the canvas hides what lies in it. Together with the destruction that follows, this
  // gives hidden only once.
  engine->Canvas().SetActive(false);
  view.Destroy();
  EXPECT_FALSE(view);
  EXPECT_THAT(steps, ElementsAre("made", "shown", "start", "hidden", "destroyed"));
}

TEST_F(ViewTest, WhatAComponentHasStartedEndsWithItsElement) {
  auto view = Templates::Make("Rewards", engine->Canvas(), true);
  int frames = 0;
  auto counting = view.Add<Counter>(frames).Count();
  engine->Step(0);
  EXPECT_EQ(frames, 1);
  view.Destroy();
  EXPECT_TRUE(counting.IsDone());
  EXPECT_THROW(counting.Result(), Cancelled);
}

TEST_F(ViewTest, WhatALoaderBringsLaterHasItsParts) {
  Templates::Part<Latecomer>("Latecomer");
  auto view = Templates::MakeFile("Later.qml", engine->Canvas(), true);
  // The loader drops its part at false and makes a new one at the second true, hence two entries
  // in steps, without any step of the engine.
  for (bool shows : {true, false, true}) view.Set("shows", shows);
  EXPECT_THAT(steps, ElementsAre("late", "late"));
}

TEST_F(ViewTest, WhatCodeHasMadeInARowOfAListGoesWithIt) {
  auto view = Templates::Make("Rewards", engine->Canvas(), true);
  auto* model = view.Get<ViewModel>();
  model->Publish("Model", ToValue(Model{"Today", {{"gem"}}}));
  engine->Step(0);
  // The row exists only once the step above has been taken. The new view lies inside it and has to
  // end when the empty list removes the row.
  auto made = Templates::Make("Rewards", view.Find("card"), true);
  steps.clear();
  model->Publish("Model", ToValue(Model{"Today", {}}));
  engine->Step(0);
  EXPECT_FALSE(made);
  EXPECT_THAT(steps, ElementsAre("hidden", "destroyed"));
}

TEST_F(ViewTest, AMissingFieldIsNamedAndGivesNoView) {
  EXPECT_FALSE(Templates::Make("Demanding", engine->Canvas(), true));
  EXPECT_THAT(logged,
              testing::Contains(testing::AllOf(HasSubstr("Rewards.qml"), HasSubstr("nobody"), HasSubstr("Demanding"))));
}

TEST_F(ViewTest, TemplatesSeePublishedFieldsAndCallOperations) {
  auto view = Templates::Make("Rewards", engine->Canvas(), true);
  auto* model = view.Get<ViewModel>();
  std::vector<std::string> calls;
  model->Handle("Claim", [&](const Value::List& a) { calls.push_back("claim " + std::to_string(a[0].AsWhole())); });
  model->Handle("Pick", [&](const Value::List& a) { calls.push_back(a[1].AsText() + std::to_string(a[0].AsWhole())); });
  model->Publish("Model", ToValue(Model{"Today", {{"gem"}, {"coin"}}}));
  engine->Step(0);
  EXPECT_EQ(view.Find("title").Get("text").AsText(), "Today");
  EXPECT_EQ(Hand::Tap("claim"), "");
  EXPECT_EQ(Hand::Tap("card#1"), "");

  // Rows count from zero: card#1 was the coin and becomes the ticket, while the gem in row 0
  // stays.
  model->PublishRow("Model.Cards", 1, ToValue(Card{"ticket"}));
  engine->Step(0);
  EXPECT_EQ(Hand::Tap("card#1"), "");
  EXPECT_THAT(calls, ElementsAre("claim 1", "coin1", "ticket1"));

  auto best = [&] { return view.Find("best").Get("text").AsText(); };
  EXPECT_EQ(best(), "gem");
  model->Publish("Model", ToValue(Model{"Today", {{"cake"}, {"ticket"}}}));
  // There is no step in between: bindings follow a publish at once.
  EXPECT_EQ(best(), "cake");
  model->PublishRow("Model.Cards", 0, ToValue(Card{"tea"}));
  EXPECT_EQ(best(), "tea");
}

TEST_F(ViewTest, AFieldThatNobodyPublishesIsNamedOnceTheOthersAreThere) {
  auto view = Templates::Make("Rewards", engine->Canvas(), true);
  engine->Step(0);
  EXPECT_THAT(logged, ElementsAre());
  // Until Complete is called, a missing field counts as not yet published and nothing is logged.
  view.Get<ViewModel>()->Complete();
  view.Get<ViewModel>()->Publish("Model", nullptr);
  EXPECT_THAT(logged, testing::Contains(testing::AllOf(HasSubstr("Rewards.qml:11"), HasSubstr("'Title'"))));
}

TEST_F(ViewTest, TheSecondViewOfATemplateIsAsQuietAsTheFirst) {
  for (int i = 0; i < 3; ++i) {
    auto view = Templates::Make("Rewards", engine->Canvas(), true);
    view.Get<ViewModel>()->Publish("Model", ToValue(Model{"Today", {}}));
    engine->Step(0);
  }
  EXPECT_THAT(logged, ElementsAre());
}

TEST_F(ViewTest, AViewThatHasGoneCallsNobody) {
  auto view = Templates::Make("Rewards", engine->Canvas(), true);
  int calls = 0;
  view.Get<ViewModel>()->Handle("Claim", [&](const Value::List&) { ++calls; });
  // The raw item is fetched while the view can still be searched, and used before a step could
  // delete it.
  auto* item = ItemOf(view.Find("claim"));
  view.Destroy();
  QMetaObject::invokeMethod(item, "click");  // its own animations and timers run until the end of the frame
  EXPECT_EQ(calls, 0);
}

TEST_F(ViewTest, AHandlerMayBindItsOwnButtonAnewAndObserversStay) {
  auto view = Templates::Make("Rewards", engine->Canvas(), true);
  Button claim = view.Get<Rewards>()->claim;
  std::vector<int> seen;
  (void)claim.Observe([&] { seen.push_back(0); });
  claim.SetHandler([&] {
    // The handler replaces itself while it runs and must stay alive until it returns, since it
    // still uses seen. The new one serves from the next tap on. Observers come after the handler,
    // which gives 1, 0 and then 2, 0.
    claim.SetHandler([&] { seen.push_back(2); });
    seen.push_back(1);
  });
  EXPECT_EQ(Hand::Tap("claim"), "");
  EXPECT_EQ(Hand::Tap("claim"), "");
  EXPECT_THAT(seen, ElementsAre(1, 0, 2, 0));
}

TEST_F(ViewTest, ACoveredItemFailsTheTapAndNamesItsCover) {
  auto below = Templates::Make("Rewards", engine->Canvas(), true);
  auto above = Templates::Make("Rewards", engine->Canvas(), true);
  above.SetName("second");
  // Both views lie in the same place, and the new name leaves claim to mean the lower button
  // alone.
  above.Find("claim").SetName("cover");
  EXPECT_THAT(Hand::Tap("claim"), HasSubstr("second/cover"));
  above.SetOffset({500, 0});
  EXPECT_EQ(Hand::Tap("claim"), "");
}

TEST_F(ViewTest, AViewMayGoAwayInItsOwnTap) {
  auto view = Templates::Make("Rewards", engine->Canvas(), true);
  view.Get<Rewards>()->claim.SetHandler([&] { view.Destroy(); });
  EXPECT_EQ(Hand::Tap("claim"), "");
  EXPECT_FALSE(view);
  // The next frame has to get by without the view too.
  engine->Step(0);
}

TEST_F(ViewTest, AFreezeMakesNoLongPressOfATap) {
  constexpr double Freeze = 0.33, Tap = 0.2;
  auto view = Templates::Make("Rewards", engine->Canvas(), true);
  auto& claim = view.Get<Rewards>()->claim;
  int taps = 0;
  claim.Set("longPress", 0.4);
  claim.SetHandler([&] { ++taps; });
  EXPECT_EQ(Hand::Press("claim"), "");
  // The press lasts 0.33 + 0.2 = 0.53 s in all, longer than the long press of 0.4 s. The frozen
  // frame must not count in full, so that the 0.2 s after it still make a tap.
  engine->Step(Freeze);
  engine->Pass(Tap);
  Hand::Release();
  EXPECT_EQ(taps, 1);
}

TEST_F(ViewTest, WhatAThumbRestsOnLetsGoWhenTheOtherHandComes) {
  Hand::IsFinger = true;
  // IsFinger is shared by all tests, so it is put back however this one ends.
  AtEnd useMouse([] { Hand::IsFinger = false; });
  auto view = Templates::Make("Rewards", engine->Canvas(), true);
  auto& claim = view.Get<Rewards>()->claim;
  int claims = 0, tabs = 0;
  claim.Set("repeat", 0.1);
  claim.SetHandler([&] { ++claims; });
  Button(view.Find("tab")).SetHandler([&] { ++tabs; });
  Hand::RestThumbAt({100, engine->Canvas().Size().Y - 40});
  engine->Pass(1);
  // The resting thumb repeats claim. Its count goes back to zero here to show that nothing is
  // added after the tap on the tab, though the thumb lies there for another second.
  EXPECT_GT(std::exchange(claims, 0), 0);
  EXPECT_EQ(Hand::Tap("tab"), "");
  EXPECT_TRUE(engine->Pointer().WentDown);
  engine->Pass(1);
  Hand::LiftThumb();
  EXPECT_FALSE(engine->Pointer().WentDown);
  engine->Pass(1);
  EXPECT_EQ(claims, 0);
  EXPECT_EQ(tabs, 1);
}

TEST_F(ViewTest, ANoticeLiesWhereItCoversNothing) {
  auto page = Templates::MakeFile("Crowded.qml", engine->Canvas(), true);
  auto notice = page.Find("notice"), button = page.Find("button");
  page.SetOffset({1, 0});
  page.SetOffset({0, 0});  // from now on it misses the edge by a hair where the window is scaled
  struct Case {
    double x, width, left, room;
  };
  // First, 760 + 400 / 2 = 960 is the middle. Next, the button ends at 1000 and a gap of 16 gives
  // 1016; on its other side, 900 - 16 - 400 = 484 would be farther from 760. Last, 1704 + 16 =
  // 1720 leaves 1920 - 16 - 1720 = 184, so the notice gets narrower.
  for (auto [x, width, left, room] : {Case{1300, 500, 760, 400},  // in the middle
                                      Case{900, 100, 1016, 400},  // beside what stands there
                                      Case{100, 1604, 1720, 184}}) {
    button.Set("x", x);
    button.Set("width", width);
    // 1824 is 0.95 of 1920. Places are given in the canvas's own units, so the expected numbers
    // stay the same in both windows.
    for (int window : {1920, 1824}) {
      engine->Resize(window, window * 9 / 16);
      auto place = FreePlaceFor(notice, page);
      EXPECT_NEAR(place.X, left, 0.01) << window;
      EXPECT_NEAR(place.Width, room, 0.01) << window;
    }
  }
}
