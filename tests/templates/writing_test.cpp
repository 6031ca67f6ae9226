/*
 * Writes into text fields through simulated keys and input method commits, and checks both what
 * the fields hold and what they tell their view model. The fixture records each action of the view
 * in told, so the tests can compare what was told, and in which order. Focus events sent straight
 * to the window play the part of a player who switches to another program, and publishing
 * IsCovered or Name plays the part of the game. Since bindings need time to follow, the engine has
 * to pass a moment between such a change and the next look.
 */
#include <QCoreApplication>
#include <QFocusEvent>
#include <QQuickWindow>

#include <gmock/gmock.h>

#include "base/same.h"
#include "engine/hand.h"
#include "engine/qt/engine_parts.h"
#include "engine/templates.h"
#include "engine/view_model.h"
#include "tests/stepped_engine.h"

using testing::ElementsAre;

namespace {

// The values of Qt::Key for these keys.
constexpr int Return = 0x01000004, Backspace = 0x01000003, Left = 0x01000012, Tab = 0x01000001, Home = 0x01000010;

/// The kit's fields as a player writes in them, by keys and by an input method.
struct WritingTest : testing::Test {
  std::unique_ptr<SteppedEngine> engine;
  Element view;
  ViewModel* model{};
  std::vector<std::string> told;

  WritingTest() {
    Templates::ReadFrom(SOURCE);
    engine = std::make_unique<SteppedEngine>();
    view = Templates::MakeFile("tests/templates/Writing.qml", engine->Canvas(), true,
                               Value::Object{{"Name", "結衣"}, {"IsCovered", false}});
    model = view.Get<ViewModel>();
    // An entry is the action and its first value, as in "Edited abc" or "Picked 12". Values that
    // are not text are written as whole numbers, hence "Left 0".
    for (auto action : {"Edited", "Finished", "Picked", "Written", "Pressed", "Left"}) {
      model->Handle(action, [=, this](const Value::List& values) {
        told.push_back(std::string(action) + " " +
                       (values[0].IsText() ? values[0].AsText() : std::to_string(values[0].AsWhole())));
      });
    }
    engine->Pass(0.5);
  }
  std::string TextIn(const char* field) { return Hand::Find(field).Get("text").AsText(); }
  void Cover(bool isCovered) {
    model->Publish("IsCovered", isCovered);
    engine->Pass(0.1);
  }
  void LookAway() { Focus(QEvent::FocusOut); }
  void LookBack() { Focus(QEvent::FocusIn); }

 private:
  void Focus(QEvent::Type type) {
    // Qt announces a change of focus before a window loses it, and Qt Quick then commits what the
    // input method is still composing. So this event has to go ahead of the real one.
    QEvent before(QEvent::FocusAboutToChange);
    QFocusEvent event(type);
    for (auto* part : {&before, static_cast<QEvent*>(&event)})
      QCoreApplication::sendEvent(&EngineParts::Window(*engine), part);
    engine->Pass(0.1);
  }
};

}  // namespace

TEST_F(WritingTest, WhatHasNoRoomIsWhatWasAdded) {
  EXPECT_EQ(Hand::Type("line", "abcdef"), "");
  // The six letters fill the field. The cursor goes between c and d, where x is refused instead of
  // pushing f out. Backspace then takes c, and the one free place is too small for an emoji, which
  // needs two UTF-16 units.
  for (int i = 0; i < 3; ++i) Hand::Key(Left);
  Hand::Write("x");
  EXPECT_EQ(TextIn("line"), "abcdef");
  Hand::Key(Backspace);
  Hand::Compose("", "😀");
  EXPECT_EQ(TextIn("line"), "abdef") << "half a letter is none";

  std::string full(40, 'a');
  EXPECT_EQ(Hand::Type("area", full), "");
  EXPECT_GT(Hand::Find("area/page").Get("contentY").AsNumber(), 0) << "the last line is in sight";
  // The text is one letter repeated, so it does not matter which one Backspace takes: 39 of 40
  // remain, and again the emoji needs two places.
  Hand::Key(Home);
  Hand::Compose("", "放課後😀");
  EXPECT_EQ(TextIn("area"), full);
  Hand::Key(Backspace);
  Hand::Compose("", "😀");
  EXPECT_EQ(TextIn("area"), full.substr(1));
}

TEST_F(WritingTest, ALineTakesNoBreaksAndKeepsNoBlanksAroundItsWords) {
  EXPECT_EQ(Hand::Type("line", "!"), "");
  Hand::Key(Home);
  // Tab and line break are dropped, the wide blank stays while writing goes on. "C " then fills
  // the sixth place, Return trims the blank in front, and of "D\nEFG" only D fits into the place
  // this made free.
  Hand::Compose("", "　A\tB\n");
  EXPECT_EQ(TextIn("line"), "　AB!");
  Hand::Write("C ");
  EXPECT_EQ(told.back(), "Edited 　ABC !");
  Hand::Key(Return);
  EXPECT_EQ(told.back(), "Finished ABC !");
  Hand::Compose("", "D\nEFG");
  EXPECT_EQ(TextIn("line"), "ABC D!") << "nor more than it has room for";
}

TEST_F(WritingTest, AnAmountCanBeWrittenInWideDigits) {
  EXPECT_EQ(Hand::Tap("ItemCountInput"), "");
  Hand::Compose("", "１２");
  EXPECT_THAT(told, ElementsAre("Picked 12"));
}

/// What is written there would be published otherwise.
TEST_F(WritingTest, WhoLooksElsewhereGoesOnWhereTheyWere) {
  EXPECT_EQ(Hand::Type("line", "a"), "");
  // Composed but not committed. Looking away has to turn it into text, or "Edited aほう" would not
  // be told.
  Hand::Compose("ほう");
  LookAway();
  EXPECT_EQ(told.back(), "Edited aほう");
  LookBack();
  Hand::Write("b");
  Cover(true);
  Hand::Write("x");
  Cover(false);
  Hand::Write("c");
  EXPECT_EQ(told.back(), "Edited aほうbc");
  told.clear();
  // Once the view has been left, x must not cause another "Edited".
  Hand::Back();
  Hand::Write("x");
  EXPECT_THAT(told, ElementsAre("Left 0"));
}

TEST_F(WritingTest, TheTabKeyLeadsBackIntoAFieldThatWasLeft) {
  EXPECT_EQ(Hand::Type("area", "a"), "");
  EXPECT_EQ(Hand::Tap("elsewhere"), "");
  EXPECT_EQ(Hand::Type("line", "b"), "");
  Hand::Key(Tab);
  Hand::Write("c");
  // Two letters prove that Tab led to the area; had c gone into the line, there would be one.
  EXPECT_EQ(TextIn("area").size(), 2);
}

TEST_F(WritingTest, TheWayBackClosesAFieldWhoseWordsWaitThere) {
  EXPECT_EQ(Hand::Tap("name/editButton"), "");
  engine->Pass(0.1);
  Hand::Write("凛");
  // The first way back only closes the field, so nothing is told. Its words wait, and the next
  // edit goes on behind them.
  Hand::Back();
  engine->Pass(0.1);
  EXPECT_THAT(told, testing::IsEmpty());
  EXPECT_EQ(Hand::Tap("name/editButton"), "");
  engine->Pass(0.1);
  Hand::Write("花");
  EXPECT_EQ(TextIn("name/input"), "凛花");
  Hand::Key(Return);
  // Return has only sent the name. The field closes when the view model publishes the same one,
  // and then Back leaves the view.
  model->Publish("Name", "凛花");
  engine->Pass(0.1);
  EXPECT_FALSE(Hand::Find("name/input"));
  Hand::Back();
  EXPECT_THAT(told, ElementsAre("Written 凛花", "Left 0"));

  EXPECT_EQ(Hand::Tap("name/editButton"), "");
  engine->Pass(0.1);
  Hand::Write("葵");
  Hand::Back();
  // Ends what was kept for this player: the field starts from the published name and not from 葵.
  SamePlayer::End();
  EXPECT_EQ(Hand::Tap("name/editButton"), "");
  engine->Pass(0.1);
  EXPECT_EQ(TextIn("name/input"), "凛花") << "somebody else plays now";

  Hand::Compose("ほう");
  Hand::Back();
  engine->Pass(0.1);
  EXPECT_FALSE(Hand::Find("name/input"));
  EXPECT_EQ(Hand::Tap("name/editButton"), "");
  engine->Pass(0.1);
  EXPECT_EQ(TextIn("name/input"), "ほう") << "also what the input method had not turned into words yet";
}

TEST_F(WritingTest, WhoeverLeavesByAPressHasNotFinishedEither) {
  for (auto way : {"back", "close"}) {
    told.clear();
    EXPECT_EQ(Hand::Tap("name/editButton"), "");
    engine->Pass(0.1);
    Hand::Write("凛");
    // A press that is dragged off the button does not count, so the field stays open and 花 still
    // gets into it.
    EXPECT_EQ(Hand::Drag(way, {0, 300}), "");
    Hand::Write("花");
    // Only the end is compared, because in the second round words kept from the first may stand in
    // front.
    EXPECT_THAT(TextIn("name/input"), testing::EndsWith("凛花")) << "who thinks better of it writes on";
    EXPECT_EQ(Hand::Tap(way), "");
    engine->Pass(0.1);
    EXPECT_FALSE(Hand::Find("name/input"));
    EXPECT_EQ(Hand::Type("line", "a"), "");
    EXPECT_EQ(Hand::Tap(way), "");
    EXPECT_THAT(told,
                ElementsAre(testing::StartsWith("Left"), testing::StartsWith("Edited"), testing::StartsWith("Left")));
  }
  EXPECT_EQ(Hand::Type("line", "b"), "");
  EXPECT_EQ(Hand::Tap("elsewhere"), "");
  EXPECT_THAT(told, testing::Contains("Finished aab"));
}

TEST_F(WritingTest, WhatWasRefusedStaysToBeWrittenOn) {
  EXPECT_EQ(Hand::Tap("name/editButton"), "");
  engine->Pass(0.1);
  Hand::Write("凛");  // over what stands there
  Hand::Key(Return);
  EXPECT_EQ(Hand::Tap("elsewhere"), "");
  EXPECT_THAT(told, ElementsAre("Written 凛", "Pressed 0")) << "nobody is refused twice";
  Hand::Back();
  EXPECT_EQ(told.back(), "Left 0") << "nobody writes there any more";
  model->Publish("Name", "葵");
  engine->Pass(0.1);
  EXPECT_EQ(Hand::Tap("name/editButton"), "");
  engine->Pass(0.1);
  EXPECT_EQ(TextIn("name/input"), "凛") << "the server has another name, and not this one";
  EXPECT_EQ(Hand::Type("name/input", "花"), "");
  EXPECT_EQ(Hand::Tap("elsewhere"), "");
  // The fourth entry, after "Written 凛", "Pressed 0" and "Left 0". The words have changed since
  // the refusal, so now leaving the field sends them again.
  EXPECT_EQ(told[3], "Written 凛花");
  model->Publish("Name", "凛花");
  engine->Pass(0.1);
  EXPECT_EQ(Hand::Find("name/text").Get("text").AsText(), "凛花");
}
