/*
 * Checks the settings, window shape, build configuration, loading fade, error dialogs and
 * background stage of the app, without a real screen or real time. A stepped engine moves the
 * clock by hand, so each expectation follows a stated number of seconds. The later tests build the
 * real root element from its templates and find the managers in it, while small fakes stand in for
 * the error dialogs and the stage actors. Those fakes write what happened into lists of strings,
 * and the tests compare the order of the entries.
 */
#include <gmock/gmock.h>

#include "app/application_configuration.h"
#include "app/background_manager.h"
#include "app/camera_manager.h"
#include "app/error_handler.h"
#include "app/layout_manager.h"
#include "app/local_settings.h"
#include "app/window_aspect.h"
#include "base/log.h"
#include "engine/hand.h"
#include "engine/preferences.h"
#include "engine/templates.h"
#include "tests/stepped_engine.h"

using testing::ElementsAre;

TEST(LocalSettings, AFreshDeviceHasItsDefaultsAndAllShareOneObject) {
  Preferences::Open("");
  LocalSettingsManager manager;
  auto settings = manager.Load();
  EXPECT_EQ(settings->Sound.BgmVolume, 50);
  EXPECT_TRUE(settings->Sound.EnableBgm());
  EXPECT_EQ(settings->Notification.NotificationEndTime, 23);
  EXPECT_EQ(settings, manager.Load());
  manager.Delete();
  EXPECT_NE(settings, manager.Load());
}

// Three texts go through the store here: one that the manager wrote itself, one written by hand
// with parts left out, and one with an impossible date.
TEST(LocalSettings, WhatWasSavedComesBackAndStoredDerivedValuesAreIgnored) {
  Preferences::Open("");
  LocalSettingsManager first;
  auto settings = first.Load();
  // The filter's key is the number 3, but JSON allows only strings as keys, so it is stored as "3"
  // and must be turned back into a number on loading.
  settings->SortFilter.SortFilterData.push_back({.SortFilterType = SortFilterTypes::Memory, .Filter = {{3, {1, 2}}}});
  settings->Gacha.LastViewedAt = StoredDate{Instant::FromUnixSeconds(1'700'000'000)};
  first.Save(settings);
  EXPECT_THAT(Preferences::Get("Velk_LocalSetting"), testing::HasSubstr("\"Filter\":{\"3\":[1,2]}"));
  EXPECT_THAT(Preferences::Get("Velk_LocalSetting"), testing::HasSubstr("2023-11-14T22:13:20.0000000Z"));
  auto again = LocalSettingsManager().Load();
  EXPECT_EQ(again->SortFilter.SortFilterData[0].Filter.at(3), (std::vector{1, 2}));
  EXPECT_EQ(again->Gacha.LastViewedAt->At, settings->Gacha.LastViewedAt->At);

  // BgmMute and EnableBgm contradict each other on purpose: EnableBgm() is worked out from the
  // mute, so the stored true must lose. A section that is null keeps its defaults. 07:13:20 at
  // +09:00 is 22:13:20 UTC on the day before, the same moment as 1'700'000'000.
  Preferences::Set("Velk_LocalSetting",
                   R"({"Sound":{"BgmMute":true,"EnableBgm":true},"Shop":null,
                       "Gacha":{"LastViewedAt":"2023-11-15T07:13:20+09:00"}})");
  auto partial = LocalSettingsManager().Load();
  EXPECT_FALSE(partial->Sound.EnableBgm());
  EXPECT_FALSE(partial->Shop.LastViewedAt);
  EXPECT_EQ(partial->Gacha.LastViewedAt->At, Instant::FromUnixSeconds(1'700'000'000));

  // A date that cannot be read still leaves LastViewedAt present, but with an instant that is not
  // set, so callers have to ask IsSet() as well.
  Preferences::Set("Velk_LocalSetting", R"({"Gacha":{"LastViewedAt":"99999-12-01T2000000000:00:00"}})");
  EXPECT_FALSE(LocalSettingsManager().Load()->Gacha.LastViewedAt->At.IsSet()) << "no such date";
}

TEST(LocalSettings, ADamagedTextGivesDefaultsAndIsKept) {
  Preferences::Open("");
  // The text breaks off after the colon, so it cannot be parsed. Loading falls back to the
  // defaults and keeps the broken text, unchanged, under a key of its own.
  Preferences::Set("Velk_LocalSetting", "{\"Sound\":");
  EXPECT_EQ(LocalSettingsManager().Load()->Sound.BgmVolume, 50);
  EXPECT_EQ(Preferences::Get(LocalSettingsManager::DamagedSettingsKey), "{\"Sound\":");
}

TEST(WindowAspect, TheInsideStaysSixteenToNine) {
  // The window's rectangle includes its frame, and only the inside has to be 16:9, so these sizes
  // are taken off before fitting and added again afterwards.
  constexpr int FrameWidth = 16, FrameHeight = 39;
  struct Case {
    SizingEdge edge;
    int width, height;  // inside, as dragged
    int fittingWidth, fittingHeight;
  };
  // The dragged edge decides which side leads: the width for left, right and the bottom right
  // corner, the height for top and bottom. The 1 marks the side that must be ignored. Results are
  // rounded, not cut: 853 * 9 / 16 = 479.8 gives 480, and 563 * 16 / 9 = 1000.9 gives 1001, while
  // the tie of 562.5 goes to 562.
  for (auto [edge, width, height, fittingWidth, fittingHeight] :
       {Case{SizingEdge::Right, 1280, 1, 1280, 720}, Case{SizingEdge::Right, 1000, 1, 1000, 562},
        Case{SizingEdge::Left, 1001, 1, 1001, 563}, Case{SizingEdge::Bottom, 1, 563, 1001, 563},
        Case{SizingEdge::Top, 1, 562, 999, 562}, Case{SizingEdge::BottomRight, 853, 1, 853, 480}}) {
    auto fitted = KeepAspect({0, 0, width + FrameWidth, height + FrameHeight}, edge, FrameWidth, FrameHeight);
    EXPECT_EQ(fitted, (WindowRect{0, 0, fittingWidth + FrameWidth, fittingHeight + FrameHeight}));
  }
  // At the top left corner the opposite corner has to stay put. A width of 1280 asks for a height
  // of 720, so the top moves to 500 - 720 = -220 and the bottom remains at 500.
  auto corner = KeepAspect({100, 100, 1380, 500}, SizingEdge::TopLeft, 0, 0);
  EXPECT_EQ(corner, (WindowRect{100, -220, 1380, 500}));
}

TEST(Configuration, ReadsTheBuildsSettings) {
  // Keys that nobody knows are passed over and absent ones keep their defaults, as the log level
  // shows; only text that is not JSON throws.
  auto configuration = ApplicationConfiguration::FromJson(
      R"({"GamePlatform": 1, "VersionCode": 7, "GameZone": "Asia/Tokyo", "Unknown": []})");
  EXPECT_EQ(configuration.GamePlatform, GamePlatforms::Vantor);
  EXPECT_EQ(configuration.VersionCode, 7);
  EXPECT_EQ(configuration.GameZone, "Asia/Tokyo");
  EXPECT_EQ(configuration.MinimalLogLevel, LogLevel::Log);
  EXPECT_THROW(ApplicationConfiguration::FromJson("{"), Error);
}

namespace {

// The engine is declared before the root, so it exists when the canvas is asked for and goes only
// after the root element has gone.
struct HostTest : testing::Test {
  SteppedEngine engine;
  Element root;
  HostTest() {
    // The parts are registered under their template names before Root.qml is made, because the
    // tests look them up by type in the finished tree.
    Templates::ReadFrom(TEMPLATES);
    Templates::Part<LayoutManager>("Layout");
    Templates::Part<CameraManager>("Camera");
    Templates::Part<BackgroundManager>("Background");
    Templates::Part<BackgroundPanel>("BackgroundPanel");
    root = Templates::MakeFile("app/Root.qml", engine.Canvas(), true);
  }
};

struct Screens : IErrorScreens {
  std::vector<std::string> shown;
  OneShot<> closed;
  // Stays open until the test completes or cancels closed, which is how a test plays the user who
  // dismisses a dialog.
  Task<> ShowError(std::string body, std::string, bool) override {
    shown.push_back(body);
    // Each dialog needs a fresh signal, since the one before it has already been completed.
    closed = {};
    co_await closed;
  }
  Task<> MoveToTitle() override {
    shown.push_back("title");
    co_return;
  }
};

}  // namespace

TEST_F(HostTest, TheLoadingFadeCoversScreensAndCatchesTouchesWhileItIsSeen) {
  auto& camera = *root.GetBelow<CameraManager>();
  auto& layout = *root.Get<LayoutManager>();
  camera.PressNekoNoOnaka();
  EXPECT_EQ(camera.loadingFade.Opacity(), 1);
  EXPECT_TRUE(layout.loading.IsActive());
  // The fade runs evenly for 0.2 seconds: half of it is left after 0.1, and it is done after 0.2.
  auto blend = static_cast<IUCSCameraManager&>(camera).BlendToDefaultUi();
  engine.Step(0.1);
  EXPECT_NEAR(camera.loadingFade.Opacity(), 0.5, 0.01);
  EXPECT_TRUE(engine.TopmostAt({960, 540}));
  engine.Step(0.1);
  EXPECT_TRUE(blend.IsDone());
  // The blend is already done, but the cover and the loading sign are checked only after one more
  // frame, which takes no time.
  engine.Step(0);
  EXPECT_FALSE(engine.TopmostAt({960, 540}));
  EXPECT_FALSE(layout.loading.IsActive());
  EXPECT_TRUE(layout.Overlay());
  EXPECT_TRUE(layout.System());
}

TEST_F(HostTest, ErrorsAreShownOneAtATimeOnceTheGameHasStarted) {
  Screens screens;
  ErrorHandler errors(screens);
  // Errors thrown before BeginShowing() are never shown, not even later, so this text is absent
  // from the final list too.
  errors.ThrowError("too early");
  engine.Pass(2);
  EXPECT_THAT(screens.shown, ElementsAre());

  errors.BeginShowing();
  bool followed = false;
  // Taking the lambda itself by value copies its captures into the coroutine. Without that they
  // would belong to the lambda object, which may be gone by the time the dialog closes.
  errors.ThrowError("one", [&](this auto) -> Task<> {
    followed = true;
    co_return;
  });
  // An empty message shows nothing, and equal messages that wait together become one dialog.
  errors.ThrowError("");
  for (int i = 0; i < 3; ++i) errors.ThrowError("said by all calls of a page");
  errors.ThrowError("two", IErrorHandler::ActionTypes::ReturnToTitle);
  errors.ThrowError("dropped by the title");
  engine.Pass(1.1);
  EXPECT_THAT(screens.shown, ElementsAre("one"));
  screens.closed.Complete();
  EXPECT_TRUE(followed);
  engine.Pass(1.1);
  // The same text is on the screen at this moment, so it is not queued again.
  errors.ThrowError("said by all calls of a page");
  screens.closed.Complete();
  engine.Pass(1.1);
  // A cancelled dialog counts as closed: the return to the title that belongs to "two" still
  // happens, and what waited behind it is dropped.
  screens.closed.Cancel();  // a screen move took the dialog away
  engine.Pass(3);
  EXPECT_THAT(screens.shown, ElementsAre("one", "said by all calls of a page", "two", "title"));
  errors.Dispose();
}

namespace {

struct Actors : IStageActors {
  struct Figure : IStageActor {
    Element root;
    // Refers to the list in Actors, which therefore has to outlive its figures, as even their
    // destructors write to it.
    std::vector<std::string>& played;
    Figure(Element root, std::vector<std::string>& played) : root(std::move(root)), played(played) {}
    ~Figure() override { played.push_back("returned"); }
    Element Root() const override { return root; }
    void Play(const std::string& trigger, double, std::function<void()>) override { played.push_back(trigger); }
    bool IsLooping() const override { return true; }
    std::optional<Vec2> Point(std::string_view group, std::string_view) const override {
      if (group == "face_locator") return Vec2{500, 800};
      if (group == "speech_bubble_point") return Vec2{600, 700};
      if (group == "tap_point_c") return Vec2{100, 100};
      if (group == "tap_point_r") return Vec2{100, 150};
      return std::nullopt;
    }
  };
  std::vector<std::string> played;
  bool areLost = false, hasStandIn = false;
  int requests = 0;
  Task<std::shared_ptr<IStageActor>> Request(const BackgroundManagerArgs& args, Element parent) override {
    ++requests;
    if ((areLost && !hasStandIn) || args.Key == "nobody") co_return nullptr;
    co_return std::make_shared<Figure>(parent, played);
  }
  Task<bool> AwaitLost(const BackgroundManagerArgs&) override {
    // Read before the wait, because afterwards areLost is false in any case. The answer tells
    // whether there was anybody to wait for.
    bool wereLost = areLost;
    co_await Until([this] { return !areLost; });
    co_return wereLost;
  }
};

// A base of its own, listed before HostTest, so that it is destroyed after the engine and the
// elements. Figures still on the stage then find the list they write "returned" to.
struct Troupe {
  Actors actors;
};

/// Actors who are still on the stage return when it goes.
struct StageTest : Troupe, HostTest {
  Scope scope;
  BackgroundManager& manager = *root.GetBelow<BackgroundManager>();
  IBackgroundManager& stage = manager;
  StageTest() {
    // The actors must be in the scope before the manager is injected from it.
    scope.ExistingAs<IStageActors>(actors);
    manager.Inject(scope);
  }
};

}  // namespace

TEST_F(StageTest, TheStageCrossFadesAndTheNewestRequestWins) {
  auto first = stage.TransitionToEmpty({1, 0, 0, 0.5}, 1);
  engine.Pass(0.3);
  auto second = stage.TransitionToEmpty({0, 0, 1, 1}, 1);
  engine.Pass(1.2);
  EXPECT_TRUE(first.IsDone());
  // The overtaken request ends normally instead of throwing, so whoever awaits it carries on.
  EXPECT_NO_THROW(first.Result());
  EXPECT_TRUE(second.IsDone());
  EXPECT_EQ(manager.panel[0]->Owner().Opacity() + manager.panel[1]->Owner().Opacity(), 1);
  EXPECT_EQ(stage.Args().Tint, (Color{0, 0, 1, 1}));

  auto figure = stage.TransitionTo({.Type = BackgroundTypes::Spine, .Key = "1", .Trigger = "Greet"});
  engine.Pass(0.5);
  EXPECT_THAT(actors.played, ElementsAre("Greet"));
  // The bubble's point differs from the face's by +100 in x and -100 in y.
  EXPECT_EQ(stage.SpeechBubblePoints().at(0).second, SpeechBubbleDirection::RightBottom);
  // The two tap points are 50 apart. A touch exactly that far from the centre still counts, while
  // (400, 150) is about 304 away.
  EXPECT_EQ(stage.SpineTapPosition({100, 150}), SpineTapPositionTypes::Position1);
  EXPECT_EQ(stage.SpineTapPosition({400, 150}), SpineTapPositionTypes::Other);
  // The same key with another trigger reuses the figure: there is only one "returned" in the list,
  // and it comes after "Smile".
  stage.TransitionTo({.Type = BackgroundTypes::Spine, .Key = "1", .Trigger = "Smile"}).Forget();
  stage.TransitionTo(BuiltInBackgroundTypes::Lobby).Forget();
  engine.Pass(0.5);
  EXPECT_THAT(actors.played, ElementsAre("Greet", "Smile", "returned"));
}

TEST_F(StageTest, ARequestInTheMiddleOfAnotherLeavesNoHoleAndNoTrace) {
  const Color red{1, 0, 0, 1}, blue{0, 0, 1, 1};
  stage
      .TransitionTo(
          {.Type = BackgroundTypes::Color, .Tint = red, .Duration = 1, .Zoom = ZoomArgs{.ScaleArgs = {{2, 5}}}})
      .Forget();
  engine.Pass(0.75);  // red covers everything, and still grows
  auto last = stage.TransitionToEmpty(blue, 1);
  // Right after the new request red must still cover fully; if its panel were taken for blue,
  // whatever lies behind would show through.
  engine.Step(0.01);
  auto covers = [&](Color color) {
    return std::ranges::any_of(manager.panel, [&](auto* panel) {
      return panel->Shown.Tint == color && panel->Owner().Opacity() == 1 && panel->color.IsActive();
    });
  };
  EXPECT_TRUE(covers(red));
  engine.Pass(5);
  EXPECT_TRUE(last.IsDone());
  EXPECT_TRUE(covers(blue));
  // The zoom was cut short, so its scale has to be reset on both panels.
  for (auto* panel : manager.panel) EXPECT_EQ(panel->Owner().Scale(), (Vec2{1, 1}));
}

TEST_F(StageTest, WhoeverWasLostOnTheWayComesUnlessSomethingElseIsShown) {
  // The order of the rounds matters, as the list is not cleared between them: nothing may be
  // played in the first, and the greeting comes in the second.
  for (bool isOver : {true, false}) {
    actors.areLost = true;
    stage.TransitionTo({.Type = BackgroundTypes::Spine, .Key = "1", .Trigger = "Greet"}).Forget();
    engine.Pass(10);
    actors.areLost = false;
    if (isOver) stage.TransitionToEmpty({1, 0, 0, 1}, 1).Forget();
    engine.Pass(30);
    EXPECT_EQ(actors.played.empty(), isOver);
  }
}

TEST_F(StageTest, WhoeverWasLostTakesThePlaceOfTheirStandIn) {
  actors.areLost = actors.hasStandIn = true;
  stage.TransitionTo({.Type = BackgroundTypes::Spine, .Key = "1", .Trigger = "Greet"}).Forget();
  engine.Pass(10);
  EXPECT_THAT(actors.played, ElementsAre("Greet"));
  actors.areLost = false;
  engine.Pass(10);
  EXPECT_THAT(actors.played, ElementsAre("Greet", "Greet", "returned"));
}

TEST_F(StageTest, WhoeverDoesNotExistIsAskedForOnce) {
  stage.TransitionTo({.Type = BackgroundTypes::Spine, .Key = "nobody"}).Forget();
  // Nobody was lost, so AwaitLost() answers false at once and no second request may follow,
  // however long it takes.
  engine.Pass(100);
  EXPECT_EQ(actors.requests, 1);
}

TEST_F(StageTest, WhoTurnsBackFromAnotherSceneryStaysWhereTheyWere) {
  auto show = [&](const char* key, double seconds) {
    stage.TransitionTo({.Type = BackgroundTypes::Spine, .Key = key}).Forget();
    engine.Pass(seconds);
  };
  show("home", 1);
  show("elsewhere", 0.05);  // it has begun to cover the other
  show("home", 1);
  // Turning back brings the old panel to the front again. A second panel made for "home" would
  // also have to be at 1, and one left halfway would fail.
  for (auto* panel : manager.panel) EXPECT_EQ(panel->Owner().Opacity(), panel->Shown.Key == "home" ? 1 : 0);
}
