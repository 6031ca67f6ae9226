#include <gmock/gmock.h>

#include "base/at_end.h"
#include "engine/hand.h"
#include "engine/templates.h"
#include "engine/view_model.h"
#include "tests/stepped_engine.h"

using testing::AllOf;
using testing::Each;
using testing::ElementsAre;
using testing::Ge;
using testing::Le;

namespace {

/// The kit's controls as a player's finger meets them. What they tell goes back into the view, as a controller does it.
struct ControlsTest : testing::Test {
  std::unique_ptr<SteppedEngine> engine;
  Element view;
  ViewModel* model{};
  std::vector<std::string> told;

  ControlsTest() {
    Templates::ReadFrom(SOURCE);
    engine = std::make_unique<SteppedEngine>();
    Value::List rows;
    for (int i = 0; i < 50; ++i) rows.push_back(i);
    view = Templates::MakeFile(
        "tests/templates/Controls.qml", engine->Canvas(), true,
        Value::Object{{"Volume", 0}, {"Count", 1}, {"Rows", rows}, {"OpensAt", 0}, {"Asks", false}});
    model = view.Get<ViewModel>();
    for (auto [action, field] : {std::pair("Moved", "Volume"),
                                 {"Picked", "Count"},
                                 {"Edited", ""},
                                 {"Tapped", ""},
                                 {"Held", ""},
                                 {"Pressed", ""}}) {
      model->Handle(action, [=, this](const Value::List& values) {
        told.push_back(std::string(action) + " " +
                       (values[0].IsText() ? values[0].AsText() : std::to_string(values[0].AsWhole())));
        if (*field) model->Publish(field, values[0]);
      });
    }
    engine->Pass(2);
  }
};

}  // namespace

TEST_F(ControlsTest, ASliderFollowsTheFingerAlsoWithinAList) {
  EXPECT_EQ(Hand::Drag("slider", {100, 60}), "");
  ASSERT_FALSE(told.empty());
  auto volume = view.Find("slider").Get("value").AsNumber();
  EXPECT_THAT(volume, AllOf(Ge(70), Le(75)));
}

TEST_F(ControlsTest, AHeldPlusCountsUpToTheLimit) {
  EXPECT_EQ(Hand::Press("PlusIntervalButton"), "");
  engine->Pass(2);
  Hand::Release();
  EXPECT_EQ(view.Find("stepper").Get("value").AsWhole(), 5);
  EXPECT_EQ(Hand::Type("ItemCountInput", "3"), "");
  EXPECT_EQ(told.back(), "Picked 3") << "before it is finished";
  EXPECT_EQ(Hand::Tap("MinusIntervalButton"), "");
  EXPECT_EQ(told.back(), "Picked 2");
  EXPECT_EQ(Hand::Type("ItemCountInput", "99"), "");
  EXPECT_EQ(told.back(), "Picked 5");
  EXPECT_EQ(view.Find("ItemCountInput").Get("text").AsText(), "5") << "as many as there can be";
  EXPECT_EQ(Hand::Tap("ResetButton"), "");
  EXPECT_EQ(view.Find("ItemCountInput").Get("text").AsText(), "1");
}

/// Of a second tap Qt makes a double click, and after each it tells of a pointer that is elsewhere.
TEST_F(ControlsTest, AFingerThatTapsTwiceIsCountedTwice) {
  Hand::IsFinger = true;
  AtEnd mouse([] { Hand::IsFinger = false; });
  auto plus = view.Find("PlusIntervalButton");
  for (int taps : {1, 2}) {
    for (int i = 0; i < taps; ++i) {
      EXPECT_EQ(Hand::Tap("PlusIntervalButton"), "");
      engine->Pass(0.1);
    }
    engine->Pass(1);
    EXPECT_EQ(view.Find("stepper").Get("value").AsWhole(), 1 + taps * (taps + 1) / 2);
    EXPECT_FALSE(plus.Get("pressed").AsBool());
    EXPECT_FALSE(plus.Get("hovered").AsBool());
  }
  EXPECT_EQ(Hand::Drag("slider", {100, 10}), "");
  EXPECT_THAT(view.Find("slider").Get("value").AsNumber(), AllOf(Ge(70), Le(75)));
  engine->Pass(0.1);
  EXPECT_FALSE(view.Find("slider").Get("hovered").AsBool());
}

TEST_F(ControlsTest, ANumberThatWasOnlyEmptiedComesBack) {
  EXPECT_EQ(Hand::Type("ItemCountInput", "3"), "");
  EXPECT_EQ(Hand::Tap("row"), "");
  EXPECT_EQ(Hand::Tap("ItemCountInput"), "");
  Hand::Key(0x01000003);  // backspace
  EXPECT_EQ(view.Find("ItemCountInput").Get("text").AsText(), "");
  EXPECT_EQ(Hand::Tap("row"), "");
  EXPECT_EQ(view.Find("ItemCountInput").Get("text").AsText(), "3");
  EXPECT_EQ(view.Find("stepper").Get("value").AsWhole(), 3);
}

TEST_F(ControlsTest, WhoCorrectsANumberDoesNotLeaveItsWindow) {
  view.Destroy();
  view = Templates::MakeFile("tests/templates/Amount.qml", engine->Canvas(), true);
  bool hasLeft = false;
  view.Get<ViewModel>()->Handle("Left", [&](auto&) { hasLeft = true; });
  engine->Pass(0.1);
  EXPECT_EQ(Hand::Tap("ItemCountInput"), "");
  Hand::Key(0x01000003);  // backspace
  EXPECT_FALSE(hasLeft);
  Hand::Back();
  EXPECT_TRUE(hasLeft);
}

TEST_F(ControlsTest, AFingerThatLeftThePlusCountsNoMore) {
  EXPECT_EQ(Hand::Drag("PlusIntervalButton", {0, 400}, 2), "");
  EXPECT_EQ(view.Find("stepper").Get("value").AsWhole(), 1);
}

TEST_F(ControlsTest, AFieldTellsWhatWasTypedUpToItsLimit) {
  EXPECT_EQ(Hand::Type("field", "abcdef"), "");
  EXPECT_EQ(told.back(), "Edited abcd");
}

TEST_F(ControlsTest, ACardIsTappedOrHeldAndAScrolledListTakesTheFingerOver) {
  EXPECT_EQ(Hand::Tap("row#1"), "");
  EXPECT_EQ(Hand::Press("row#2"), "");
  engine->Pass(1);
  Hand::Release();
  EXPECT_EQ(Hand::Drag("row#3", {0, 200}), "");
  engine->Pass(1);
  EXPECT_THAT(told, ElementsAre("Tapped 1", "Held 2"));
  EXPECT_GT(view.Find("list").Get("contentY").AsNumber(), 100);
}

TEST_F(ControlsTest, AListKeepsItsPlaceWhileItsRowsChangeAndOpensWhereItShouldWhenFilledAnew) {
  auto list = view.Find("list");
  auto place = [&] { return list.Get("contentY").AsNumber(); };
  auto rows = [](int count, const char* text = "row") { return Value::List(static_cast<std::size_t>(count), text); };
  list.Set("contentY", 700);
  for (int count : {50, 49, 55}) {
    model->Publish("Rows", rows(count));
    engine->Step(0);
    EXPECT_EQ(place(), 700);
  }
  model->Publish("Rows", rows(60, "another category"));
  engine->Step(0);
  EXPECT_LE(place(), 0);
  model->Publish("OpensAt", -1);
  model->Publish("Rows", rows(61));
  engine->Step(0);
  EXPECT_TRUE(list.Get("atEnd").AsBool());
  list.Set("contentY", 700);
  model->TellVisit();
  EXPECT_TRUE(list.Get("atEnd").AsBool());
  model->Publish("OpensAt", 0);
  list.Set("contentY", 700);
  model->TellVisit();
  EXPECT_TRUE(list.Get("atStart").AsBool());
}

TEST_F(ControlsTest, ArrowsGoOnFromWhereTheListStands) {
  auto list = view.Find("list");
  double step = list.Get("contentHeight").AsNumber() / 50;
  auto turn = [&](const char* arrow) {
    EXPECT_EQ(Hand::Tap(arrow), "");
    engine->Pass(1);
    return std::lround(list.Get("contentY").AsNumber() / step);
  };
  EXPECT_EQ(turn("rightArrow"), 1);
  list.Set("contentY", 20 * step);
  EXPECT_EQ(turn("rightArrow"), 21);
  list.Set("contentY", 48 * step);
  auto last = turn("rightArrow");
  EXPECT_EQ(turn("leftArrow"), last - 1);
}

TEST_F(ControlsTest, CardsEnterOnceHoweverOftenTheirRowsChange) {
  auto rows = [](int count, const char* text) { return Value::List(static_cast<std::size_t>(count), text); };
  auto seen = [&] { return view.Find("list").Find("row").Opacity(); };
  view.Find("list").SetActive(false);
  engine->Step(0);
  view.Find("list").SetActive(true);
  model->Publish("Rows", rows(20, "first"));
  engine->Pass(0.2);
  auto before = seen();
  EXPECT_GT(before, 0);
  for (auto& changed : {rows(21, "first"), rows(9, "others")}) {
    model->Publish("Rows", changed);
    engine->Step(1.0 / 60);
    EXPECT_GE(seen(), before);
  }
}

TEST_F(ControlsTest, AWindowTellsWhichOfItsButtonsWasPressed) {
  auto frame = [](bool closable) {
    Value label(Value::Object{{"LocalizationTableKey", ""}});
    return Value::Object{{"LocalizationTableTitleKey", "確認"},
                         {"OkButton", label},
                         {"CancelButton", label},
                         {"CustomFirstButton", nullptr},
                         {"DisableCancelClose", !closable}};
  };
  model->Publish("Frame", frame(true));
  model->Publish("Asks", true);
  engine->Pass(1);
  EXPECT_EQ(Hand::Find("OkButton").Get("text").AsText(), "完了");
  for (auto* button : {"OkButton", "CancelButton", "DialogCloseButton"}) EXPECT_EQ(Hand::Tap(button), "");
  EXPECT_FALSE(Hand::Find("CustomFirstButton"));
  EXPECT_THAT(told, ElementsAre("Pressed 1", "Pressed 0", "Pressed 0"));

  model->Publish("Frame", frame(false));
  engine->Step(0);
  EXPECT_FALSE(Hand::Find("DialogCloseButton"));
  EXPECT_FALSE(Hand::Find("BackGroundCloseButton").Get("interactable").AsBool());
}
