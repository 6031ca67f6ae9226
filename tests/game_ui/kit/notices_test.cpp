/*
 * Drives the toast layer, the touch block and the emergency modal by stepping the engine's clock
 * and looking at what stands on the canvas. Warnings and messages share the element "center",
 * where a newer one replaces the older; banners use "top" and wait in a queue. Times add up over
 * the Pass calls of a test, so changing one moves the checks after it.
 */
#include "game_ui/kit/notices.h"

#include "engine/templates.h"
#include "game_ui/kit/text_modal.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct NoticesTest : ScreenTest {
  // Builds the template on the canvas and hands out its component by reference; the caller does
  // not own it.
  template <class T>
  T& Made(std::string_view file) {
    return *Templates::MakeFile(file, engine.Canvas(), true).Get<T>();
  }
  // An element that is missing counts as opacity 0, so this cannot tell a notice that has gone
  // from one still fully transparent. Where that matters the tests use Hand::Find.
  static double Seen(std::string_view item) {
    auto element = Hand::Find(item);
    return element ? element.Opacity() : 0;
  }
};

}  // namespace

TEST_F(NoticesTest, AWarningComesStaysAndGoesAndTheNextOneTakesItsPlace) {
  IToastComponent& notices = Made<ToastComponent>("game_ui/kit/ToastLayer.qml");
  notices.ThrowWarning("ジェムが足りません", 0.4);
  Pass(0.5);
  EXPECT_EQ(Seen("center"), 1);
  EXPECT_THAT(TextOf("center"), HasSubstr("wing_pink_left> ジェムが足りません <"));
  Pass(0.6);
  EXPECT_EQ(Seen("center"), 1);
  notices.ThrowMessage("保存しました", 0.4);
  // The replacement begins transparent in the same call, before a frame has run. It is full after
  // 1.1 seconds and has left the canvas after 2.1.
  EXPECT_EQ(Seen("center"), 0);
  Pass(1.1);
  EXPECT_EQ(Seen("center"), 1);
  Pass(1);
  EXPECT_FALSE(Hand::Find("center"));
}

TEST_F(NoticesTest, TheSecondPressOfADoublePressIsNotRefused) {
  IToastComponent& notices = Made<ToastComponent>("game_ui/kit/ToastLayer.qml");
  Button receive(Templates::MakeFile("game_ui/kit/Button.qml", engine.Canvas(), true));
  receive.SetName("receive");
  bool hasReceived = false;
  // The exchange returns the old flag: false on the first press, which just sets it, and true from
  // then on, when the handler has a warning to throw.
  receive.SetHandler([&] {
    if (std::exchange(hasReceived, true)) notices.ThrowWarning("受け取れる報酬がありません", 0.4);
  });
  // Returns whether a warning can be read 0.2 seconds after the press. The second press comes too
  // soon after the first to show one, the third does show it.
  auto press = [&] {
    EXPECT_EQ(Hand::Tap("receive"), "");
    Pass(0.2);
    return !TextOf("center").empty();
  };
  press();
  EXPECT_FALSE(press());
  EXPECT_TRUE(press()) << "who goes on reads why";
}

TEST_F(NoticesTest, HoweverOftenAPressIsRefusedNoFrameTakesLonger) {
  IToastComponent& notices = Made<ToastComponent>("game_ui/kit/ToastLayer.qml");
  notices.ThrowWarning("まだスキップできません", 0.4);
  auto toast = Hand::Find("center");
  Button inItsWay(Templates::MakeFile("game_ui/kit/Button.qml", engine.Canvas(), true));
  inItsWay.SetHandler([] {});
  inItsWay.Set("width", 1700);
  inItsWay.Set("height", 1080);
  // Fifty refusals fall into a single frame. The listener then counts how often the toast is
  // placed in the next step: at least once, since the room may have changed, but at most twice,
  // however many presses there were.
  for (int press = 0; press < 50; ++press) notices.ThrowWarning("まだスキップできません", 0.4);
  int placed = 0;
  auto counting = toast.On("roomChanged", [&](auto&) { ++placed; });
  engine.Step(1 / 60.);
  EXPECT_GT(placed, 0) << "there may be more room by now";
  EXPECT_LE(placed, 2);
}

TEST_F(NoticesTest, BannersWaitForEachOtherAndWhoBeganWaitsForAll) {
  IToastComponent& notices = Made<ToastComponent>("game_ui/kit/ToastLayer.qml");
  auto throws = [&](std::string title) {
    return notices.ThrowInQueue({.TopArgs = ToastArgs::Top{std::move(title), ""}});
  };
  // The call that starts the queue gets a task lasting until the queue is empty. The second call
  // joins a running queue and its task is done at once, so awaiting it does not wait for its
  // banner.
  auto first = throws("一"), second = throws("二");
  EXPECT_TRUE(second.IsDone());
  EXPECT_EQ(Hand::Find("top").Get("title").AsText(), "一");
  Pass(2.5);
  EXPECT_EQ(Hand::Find("top").Get("title").AsText(), "二");
  EXPECT_FALSE(first.IsDone());
  Pass(2.5);
  EXPECT_TRUE(first.IsDone());
  // An effect that cannot be had holds nothing up.
  EXPECT_THAT(std::exchange(Complaints, {}), ElementsAre(HasSubstr("VE/volunteer")));
}

TEST_F(NoticesTest, ABannerWaitsUntilTheWindowHasBeenRead) {
  IToastComponent& notices = Made<ToastComponent>("game_ui/kit/ToastLayer.qml");
  auto window = Ask(Navigator(), "報酬を獲得しました");
  Pass();
  notices.ThrowInQueue({.TopArgs = ToastArgs::Top{"達成", ""}}).Forget();
  notices.ThrowWarning("ジェムが足りません", 0.4);
  Pass(0.5);
  EXPECT_FALSE(Hand::Find("top"));
  EXPECT_TRUE(Hand::Find("center")) << "a refusal is told at once";
  // Closing the window is not enough to bring the banner: the warning is then about one second old
  // and still showing. The banner follows once that has gone too.
  Tap("TextModalWindow/CancelButton");
  Pass(0.5);
  EXPECT_FALSE(Hand::Find("top")) << "both have the same place";
  Pass(1.5);
  EXPECT_TRUE(Hand::Find("top"));
  Complaints.clear();  // about the effect that cannot be had
}

TEST_F(NoticesTest, TheTouchBlockGoesWithItsGuard) {
  auto& block = Made<TouchBlockComponent>("game_ui/kit/TouchBlock.qml");
  // Asks what a touch in the middle of the canvas would hit, which is what blocking means to a
  // player.
  auto blocks = [&] { return engine.TopmostAt({960, 540}) == block.Owner(); };
  EXPECT_FALSE(blocks());
  {
    // The guard keeps the block up for as long as it lives, so its scope must enclose the whole
    // time in which touches are to be held back.
    auto held = static_cast<ITouchBlockComponent&>(block).Hold();
    EXPECT_TRUE(blocks());
  }
  EXPECT_FALSE(blocks());
}

TEST_F(NoticesTest, ANewerEmergencyAnswersTheOneBefore) {
  IEmergencyModal& emergency = Made<EmergencyModalComponent>("game_ui/kit/EmergencyModal.qml");
  ModalFrameArgs frame{.OkButton = ModalFrameArgs::CustomButton{"リトライ"}};
  auto first = emergency.Open(frame, "一");
  auto second = emergency.Open(frame, "二");
  // Opening the second modal has already answered the first with false, so whoever awaits the
  // older one is not left hanging.
  EXPECT_FALSE(ResultOf(first));
  EXPECT_EQ(Hand::Tap("OkButton"), "");
  EXPECT_TRUE(ResultOf(second));
  auto third = emergency.Open(frame, "三");  // the one before is still leaving
  Pass();
  EXPECT_EQ(TextOf("body"), "三");
  Hand::Back();
  EXPECT_FALSE(ResultOf(third));
}
