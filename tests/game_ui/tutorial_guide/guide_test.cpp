/*
 * Runs the tutorial guide on a small test screen, from JSON configuration to spoken steps, touches
 * and the progress request. A test writes a tutorial with Teach, asks for a named point with Ask
 * or PerformIfRequired, then moves through the steps with TapAnywhere or by pressing the button in
 * a hole. Results are read from the text shown, the log of callbacks and buttons, and the requests
 * recorded by the API fake. Later tests hand a running guide between a page and a window, and the
 * last one builds a lesson in code instead of JSON.
 */
#include "game_ui/tutorial_guide/guide.h"

#include "api/endpoints/home.h"
#include "api/records/event.h"
#include "api/records/inbox.h"
#include "api/records/maze.h"
#include "api/records/mining.h"
#include "api/records/player.h"
#include "api/records/quest.h"
#include "api/records/story.h"
#include "api/records/tutorial.h"
#include "app/audio_manager.h"
#include "assets/asset_bundles.h"
#include "engine/templates.h"
#include "engine/view_model.h"
#include "game_ui/tutorial_guide/guide_configuration.h"
#include "game_ui/tutorial_guide/guide_processor.h"
#include "tests/game_ui/fixture/screen_test.h"
#include "tests/game_ui/services/services_test.h"

using testing::ElementsAre;
using testing::IsEmpty;

// Covers the leniency of the reader: PERFORMAT and positionType match despite their case, the key
// Unknown is skipped, and null leaves an optional field empty. Enum values may be names or
// numbers, so CharacterType 2 reads as Tips and condition 17 as AffectionTalk. A document that is
// just null yields no configuration.
TEST(GuideConfigurationTest, KeysComeInAnyCaseAndValuesByNameOrNumber) {
  auto read = ReadGuideConfiguration(R"({
    "performances": [{"PERFORMAT": "Mining", "branchGroup": null, "Unknown": 1, "Frames": [
      {"PositionType": "Bottom", "CharacterType": 2, "hole2": {"Name": "receive", "ArrowDirection": "Upward"}},
      {"positionType": 1, "Hole1": {"Name": "all", "arrowDirection": 0}, "Hole3": null}]}],
    "Conditions": [17], "ProgressTutorials": [34, 35]})");
  ASSERT_TRUE(read) << read.error();
  EXPECT_THAT(read->Conditions, ElementsAre(TutorialStageTypes::AffectionTalk));
  auto& performance = read->Performances.at(0);
  EXPECT_EQ(performance.PerformAt, "Mining");
  EXPECT_FALSE(performance.BranchGroup);
  auto &first = performance.Frames.at(0), &second = performance.Frames.at(1);
  EXPECT_EQ(first.PositionType, NarrationPositionTypes::Bottom);
  EXPECT_EQ(first.CharacterType, NarrationCharacterTypes::Tips);
  EXPECT_EQ(first.Hole2->ArrowDirection, GuideArrowDirection::Upward);
  EXPECT_EQ(second.PositionType, NarrationPositionTypes::Center);
  EXPECT_FALSE(second.Hole3);
  EXPECT_FALSE(ReadGuideConfiguration("null"));
}

namespace {

/// A sound file of one silent sample.
const std::string Silence("RIFF\x26\0\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x80\x3e\0\0\2\0\x10\0data\2\0\0\0\0\0",
                          46);

/// Has only silence, and keeps what it was asked for.
struct Assets : IAddressablesAssetProvider {
  // Keys in the order of loading, so a test can tell which voice was requested for a step.
  std::vector<std::string> Asked;
  Task<std::expected<std::string, std::string>> Load(std::string key) override {
    Asked.push_back(key);
    // Whatever key is asked for gets the same valid sound, so a VoiceAssetId cannot fail a step
    // for want of a file.
    co_return Silence;
  }
  Task<> Initialize(std::string) override { co_return; }
  void SetCacheLimit(std::int64_t) override {}
  Task<> Reload() override { co_return; }
  bool Exists(std::string_view) const override { return false; }
  std::vector<std::string> Keys() const override { return {}; }
  std::int64_t MissingBytes(const std::vector<std::string>&) const override { return 0; }
  Task<bool> Fetch(std::vector<std::string>, std::function<void(std::int64_t)>, StopToken) override { co_return true; }
};

constexpr auto SaysHello = R"({"Text": "こんにちは"})";

// Builds one performance by pasting text, without escaping. Several frames go into one string
// separated by commas, and whatever is passed as more must begin with its own comma, because it
// lands right behind the closing bracket of Frames.
std::string Performance(std::string_view at, std::string frames, std::string more = "") {
  return R"({"PerformAt": ")" + std::string(at) + R"(", "Frames": [)" + frames + "]" + more + "}";
}

}  // namespace

/// A screen with two buttons and two arrows, and the overlay of the scene.
struct GuideTest : ScreenTest {
  // Assets and files must stay declared before guide: members are initialised in order of
  // declaration, and the initialiser of guide already hands both to root.
  Assets assets;
  TestFiles files;
  Element screen = Templates::MakeFile("tests/game_ui/tutorial_guide/Screen.qml", Layer("scenes"), true,
                                       Value::Object{{"Students", Value::List{"ひなた", "ヨリ", "ミチル"}}});
  IGuideComponent& guide;
  std::vector<std::string> log;  // what the screen's callbacks and buttons did

  // The comma operator runs Register before MakeGuide, so the services are in root by the time the
  // guide is made from it.
  GuideTest() : guide((Register(), MakeGuide(Layer("guide"), root))) {
    // The pointer is captured by value and points to a string literal, so the handler may outlive
    // the loop.
    for (auto* name : {"first", "second"}) {
      Button(screen.Find(name)).SetHandler([this, name] { log.emplace_back(name); });
    }
    // The arrows that follow the tutorial lead up to the end of the second chapter.
    db.Update({EventMaster{.Id = 1, .Type = EventTypes::MainQuest},
               ChapterMaster{.Id = 1, .Order = 1, .EventMasterId = 1},
               ChapterMaster{.Id = 2, .Order = 2, .EventMasterId = 1}, LocationMaster{.Id = 1, .EventMasterId = 1},
               LocationNodeMaster{.Id = 1, .LocationMasterId = 1, .Sequence = 1, .ChapterMasterId = 2}});
    root.Get<IUCSCameraManager>().BlendToDefaultUi().Forget();
    Pass();
  }
  void Register() {
    RegisterTutorialGuide(root);
    root.ExistingAs<IAddressablesAssetProvider>(assets);
    root.ExistingAs<IConnectionManager>(files);
    root.Single<AudioManager>();
  }
  Element Layer(std::string_view name) { return engine.Canvas().Find(name); }
  /// A tutorial whose last performance clears its own stage.
  void Teach(TutorialStageTypes stage, std::string performances, std::string more = "") {
    // The stage number serves as record id and as the stage to be progressed. Mining is 34, which
    // is why finishing it asks for mTutorialId=34. Teaching a stage again writes to the same id,
    // which the tests with loops rely on.
    auto number = std::to_string(int(stage));
    db.Update({TutorialMaster{.Id = i64(stage),
                              .StageType = stage,
                              .EffectJson = R"({"ProgressTutorials": [)" + number + R"(], "Performances": [)" +
                                            performances + "]" + more + "}"}});
  }
  GuideUiViewModel Ui() {
    GuideUiViewModel ui{.Screen = screen};
    // Taking the closure itself by value (this auto) copies its captures into the coroutine frame.
    // Without that, the captured pointer would dangle if the stored callback went away while the
    // task is suspended.
    ui.Callbacks["note"] = [this](this auto, const GuideDetailViewModel& detail) -> Task<> {
      log.push_back("note " + detail.PerformAt);
      co_return;
    };
    // Waits a frame before it throws, so the failure comes out of a suspended task and not out of
    // the call itself.
    ui.Callbacks["fail"] = [](const GuideDetailViewModel&) -> Task<> {
      co_await NextFrame();
      throw Error(Error::Kinds::Missing, "the callback failed");
    };
    ui.Validators["no"] = [](const GuideDetailViewModel&) { return false; };
    ui.FreeArrows = {{TutorialFreeNavigationTypes::Mining, {screen.Find("miningArrow")}},
                     {TutorialFreeNavigationTypes::Present, {screen.Find("presentArrow")}}};
    return ui;
  }
  // True means that the request was accepted within 0.1 seconds. False covers both a refusal and a
  // request still waiting, so tests that must tell these apart hold the task themselves.
  bool Ask(std::string_view at) {
    auto asked = guide.PerformIfRequired(std::string(at), Ui());
    Pass(0.1);
    return asked.IsDone() && asked.Result();
  }
  // Gives an empty string when no guide text is on the screen, so comparing with "" checks that
  // the guide is silent.
  std::string Said() { return Hand::Find("guideText") ? TextOf("guideText") : ""; }
  // Touches the corner at 10, 10, away from the buttons under test. It expects the cover to be
  // there, so it also fails where no guide is running.
  void TapAnywhere() {
    EXPECT_TRUE(Hand::Find("guideCover"));
    Pass(0.5);  // the words come softly, and nobody passes over them before
    Hand::TapAt({10, 10});
    Pass();
  }
};

// Walks through five steps. The second waits for the button in its hole while the blocked hole
// beside it stays closed, the third is skipped by its validator, and the fourth runs its callback
// without its text being seen, so pressing first leads straight to the last words.
TEST_F(GuideTest, WhatIsToBeTouchedLeadsOn) {
  Teach(TutorialStageTypes::Mining, Performance("Mining",
                                                R"({"Text": "やあ", "VoiceAssetId": "v1"},
                       {"Text": "ここ！", "Hole1": {"Name": "first"}, "Hole2": {"Name": "second", "Block": true}},
                       {"Text": "見えない", "Validator": "no"}, {"Callback": "note", "Text": "x"}, {"Text": "おわり"})",
                                                R"(, "CallbackAtStart": "note", "CallbackAtEnd": "note")"));
  EXPECT_TRUE(Ask("Mining"));
  EXPECT_EQ(Said(), "やあ");
  EXPECT_THAT(assets.Asked, ElementsAre("ASA/v1.ogg"));
  // Hand::Tap returns a complaint when the touch does not get through, so a text that is not empty
  // means the cover holds the button back.
  EXPECT_NE(Hand::Tap("first"), "");
  TapAnywhere();
  EXPECT_EQ(Said(), "ここ！");
  TapAnywhere();  // waits for the button
  EXPECT_NE(Hand::Tap("second"), "");
  EXPECT_EQ(Said(), "ここ！");
  Tap("first");
  EXPECT_EQ(Said(), "おわり");
  EXPECT_THAT(api.Asked, IsEmpty());
  TapAnywhere();
  EXPECT_EQ(Said(), "");
  // The notes come from CallbackAtStart, the fourth step and CallbackAtEnd, with the press of the
  // button between the first two.
  EXPECT_THAT(log, ElementsAre("note Mining", "first", "note Mining", "note Mining"));
  EXPECT_THAT(api.Asked, ElementsAre("PostApiTutorialProgress /api/tutorial/progress?mTutorialId=34"));
  // With the guide over, the same button that was covered at the start can be pressed again.
  Tap("first");
}

// A tutorial with two performances stays open between them. Until MiningCompleteSkip has been
// read, no progress is sent and SchoolLevel is refused; afterwards SchoolLevel may begin.
TEST_F(GuideTest, AGuideGoesOnAtItsNextPointAndNoOtherBegins) {
  Teach(TutorialStageTypes::Mining,
        Performance("Mining", SaysHello) + "," + Performance("MiningCompleteSkip", SaysHello));
  Teach(TutorialStageTypes::SchoolLevel, Performance("SchoolLevel", SaysHello));
  EXPECT_TRUE(Ask("Mining"));
  TapAnywhere();
  EXPECT_THAT(api.Asked, IsEmpty());
  EXPECT_FALSE(Ask("SchoolLevel"));
  EXPECT_EQ(guide.GetDebugInfo().PendingPerformAt, std::vector<std::string>{"MiningCompleteSkip"});
  EXPECT_TRUE(Ask("MiningCompleteSkip"));
  TapAnywhere();
  EXPECT_THAT(api.Asked, ElementsAre("PostApiTutorialProgress /api/tutorial/progress?mTutorialId=34"));
  EXPECT_TRUE(Ask("SchoolLevel"));
}

TEST_F(GuideTest, ItIsOverWhenAllOfItHasBeenSeen) {
  Teach(TutorialStageTypes::Mining,
        Performance("Mining", SaysHello) + "," + Performance("MiningCompleteSkip", SaysHello));
  EXPECT_TRUE(Ask("Mining"));
  // Asked while the first performance is still speaking. The request is taken up after the first
  // tap, and progress follows after the second, when both performances have been read.
  auto next = guide.PerformIfRequired("MiningCompleteSkip", Ui());  // waits for its turn
  TapAnywhere();
  EXPECT_TRUE(next.IsDone());
  EXPECT_THAT(api.Asked, IsEmpty());
  TapAnywhere();
  EXPECT_EQ(api.Asked.size(), 1);
}

// All three performances share branch group 1. Beginning at CharacterType, in group 2, leaves
// group 1 behind: CharacterCompleteType stays pending, and CharacterAttribute is refused from then
// on.
TEST_F(GuideTest, OneBranchTakesPlaceAndItsGroupsInTheirOrder) {
  auto branch = [](std::string_view at, int group) {
    return Performance(at, SaysHello, R"(, "BranchGroup": 1, "Group": )" + std::to_string(group));
  };
  Teach(TutorialStageTypes::CharaDetailFeature,
        branch("CharacterAttribute", 1) + "," + branch("CharacterType", 2) + "," + branch("CharacterCompleteType", 2));
  auto pending = [&] { return guide.GetDebugInfo().PendingPerformAt; };
  EXPECT_TRUE(Ask("CharacterType"));
  TapAnywhere();
  EXPECT_THAT(pending(), ElementsAre("CharacterCompleteType"));
  EXPECT_FALSE(Ask("CharacterAttribute"));
}

TEST_F(GuideTest, AnotherGuideBeginsWhereOneWasRefused) {
  Teach(TutorialStageTypes::Mining, Performance("Mining", SaysHello));
  Teach(TutorialStageTypes::SchoolLevel, Performance("SchoolLevel", SaysHello));
  // The predicate turns the performance down at the last moment. The refused tutorial must not
  // count as begun, or it would shut out SchoolLevel the way an open one does.
  auto refused = guide.PerformIfRequired("Mining", Ui(), [](auto&) { return false; });
  EXPECT_FALSE(ResultOf(refused));
  EXPECT_TRUE(Ask("SchoolLevel"));
}

TEST_F(GuideTest, RequestsWaitForEachOtherAndForTheirEnd) {
  Teach(TutorialStageTypes::Mining, Performance("Mining", R"({"Text": "一", "Complete": true})"));
  Teach(TutorialStageTypes::SchoolLevel, Performance("SchoolLevel", R"({"Text": "二"})"));
  Teach(TutorialStageTypes::Circle, Performance("Circle", R"({"Text": "三"})"));
  // The last argument makes the task wait for the end of the performance and not just for its
  // acceptance, which is why first is still open while its words are shown.
  auto first = guide.PerformIfRequired("SchoolLevel", Ui(), {}, true);
  auto second = guide.PerformIfRequired("Mining", Ui(), {}, true);
  auto third = guide.PerformIfRequired("Circle", Ui());
  Pass(0.1);
  EXPECT_EQ(Said(), "二");
  EXPECT_FALSE(first.IsDone());
  // A single tap is enough to get from the first request to the third: it closes 二, and 一 carries
  // Complete, so it asks for no touch of its own before 三 takes its turn.
  TapAnywhere();
  EXPECT_TRUE(first.IsDone());
  EXPECT_TRUE(second.IsDone());  // as soon as its last step is seen
  EXPECT_EQ(Said(), "三");
  guide.Clear();
  EXPECT_EQ(Said(), "");
}

// The error in the second step drops the rest of the guide, so 二 is not shown and no progress is
// sent. The tutorial therefore stays open and can be asked for again.
TEST_F(GuideTest, AFailedCallbackEndsTheGuideWithoutItsProgress) {
  Teach(TutorialStageTypes::Mining, Performance("Mining", R"({"Text": "一"}, {"Callback": "fail"}, {"Text": "二"})"));
  EXPECT_TRUE(Ask("Mining"));
  TapAnywhere();
  EXPECT_EQ(Said(), "");
  EXPECT_THAT(api.Asked, IsEmpty());
  // Taking the complaints out with std::exchange checks them and leaves the list empty in one go.
  EXPECT_EQ(std::exchange(Complaints, {}).size(), 1);
  EXPECT_TRUE(Ask("Mining"));  // from its beginning
}

// Shows two ways of losing a button. One is destroyed while its step waits, the other does not
// exist at all and is reported. In both cases a touch on the background leads on, even where
// DisableBackgroundButton would forbid it.
TEST_F(GuideTest, NobodyIsTrappedWhenAButtonGoes) {
  Teach(TutorialStageTypes::Mining,
        Performance("Mining",
                    R"({"Text": "一", "Hole1": {"Name": "first"}}, {"Text": "二", "DisableBackgroundButton": true,
                                 "Hole1": {"Name": "third"}}, {"Text": "三"})"));
  EXPECT_TRUE(Ask("Mining"));
  screen.Find("first").Destroy();
  Pass(0.1);
  TapAnywhere();
  EXPECT_EQ(Said(), "二");
  TapAnywhere();
  EXPECT_EQ(Said(), "三");
  EXPECT_THAT(std::exchange(Complaints, {}), ElementsAre("not found third in holes"));
}

TEST_F(GuideTest, WhoeverPressesOnHearsOfItAnotherTime) {
  Teach(TutorialStageTypes::Mining,
        Performance("Mining", R"({"Text": "ここ！", "Hole1": {"Name": "first"}}, {"Text": "おわり"})"));
  EXPECT_TRUE(Ask("Mining"));
  // Hiding the screen from outside ends the guide without progress, so that it begins anew when
  // the page returns.
  screen.SetActive(false);
  Pass(0.1);
  EXPECT_EQ(Said(), "");
  EXPECT_THAT(api.Asked, IsEmpty());

  screen.SetActive(true);
  EXPECT_TRUE(Ask("Mining"));
  // Now the press itself hides the screen. As the guide asked for that press, it goes on to its
  // last words and is counted as seen, although its screen is no longer active.
  Button(screen.Find("first")).SetHandler([this] { screen.SetActive(false); });
  Tap("first");
  EXPECT_EQ(Said(), "おわり") << "where the guide has led";
  TapAnywhere();
  EXPECT_EQ(api.Asked.size(), 1);
}

TEST_F(GuideTest, WhateverATouchThroughAHolePressesLeadsOn) {
  using Case = std::pair<std::string, std::string>;
  // The first name is the hole and the second the button that gets pressed. For inside and over
  // the two differ: the touch lands on below, and the guide must still take it as the awaited one.
  for (auto& [place, button] : {Case{"below", "below"}, {"inside", "below"}, {"over", "below"}, {"late", "late"}}) {
    SCOPED_TRACE(place);
    screen.Get<ViewModel>()->Publish("HasTab", false);
    Teach(TutorialStageTypes::Mining, Performance("Mining", R"({"Text": "ここ！", "DisableBackgroundButton": true,
                                                   "Hole1": {"Name": ")" +
                                                                place + R"("}}, {"Text": "おわり"})"));
    EXPECT_TRUE(Ask("Mining"));
    // HasTab changes only after the guide has begun, so the screen is altered under a step that is
    // already waiting.
    screen.Get<ViewModel>()->Publish("HasTab", true);
    Pass(0.1);
    TapAnywhere();
    EXPECT_EQ(Said(), "ここ！");
    Tap(button);
    EXPECT_EQ(Said(), "おわり");
    TapAnywhere();
  }
}

// The same hole is used twice. Without DisableBackgroundButton the first tap passes over it; with
// it the second tap leaves おして！ standing, and it takes a press on aside to lead on.
TEST_F(GuideTest, WhoeverIsOnlyToLookNeedsNoButton) {
  Teach(TutorialStageTypes::Mining, Performance("Mining", R"({"Text": "見て！", "Hole1": {"Name": "area"}},
                       {"Text": "おして！", "DisableBackgroundButton": true, "Hole1": {"Name": "area"}}, {"Text": "おわり"})"));
  EXPECT_TRUE(Ask("Mining"));
  for (int i = 0; i < 2; ++i) TapAnywhere();
  EXPECT_EQ(Said(), "おして！");
  Tap("aside");
  EXPECT_EQ(Said(), "おわり");
}

// A touch on the words does not count for the row, though the step does not set
// DisableBackgroundButton. Pressing one member of the row, right, is enough to go on.
TEST_F(GuideTest, OneOfARowIsWaitedForAlsoWhereItsMiddleIsEmpty) {
  Teach(TutorialStageTypes::Mining,
        Performance("Mining", R"({"Text": "おして！", "Hole1": {"Name": "row"}}, {"Text": "おわり"})"));
  EXPECT_TRUE(Ask("Mining"));
  Tap("guideText");
  EXPECT_EQ(Said(), "おして！");
  Tap("right");
  EXPECT_EQ(Said(), "おわり");
}

// The request is answered as soon as it is accepted, while CallbackAtStart is still waiting and
// nothing has been said. An asker that awaits the answer is therefore not held up by the callback.
TEST_F(GuideTest, WhoeverAsksGoesOnMeanwhile) {
  Teach(TutorialStageTypes::Mining, Performance("Mining", SaysHello, R"(, "CallbackAtStart": "wait")"));
  OneShot<> asker;
  auto ui = Ui();
  // asker is captured by reference and awaited in the coroutine, so it has to be declared outside
  // and live until the guide has moved on.
  ui.Callbacks["wait"] = [&](this auto, auto&) -> Task<> { co_await asker; };
  EXPECT_TRUE(ResultOf(guide.PerformIfRequired("Mining", ui)));
  EXPECT_EQ(Said(), "");
  asker.Complete();
  Pass(0.1);
  EXPECT_EQ(Said(), "こんにちは");
}

TEST_F(GuideTest, OneThatAsksForItselfIsToldOnce) {
  auto ui = Ui();
  // The callback hands on the very view model it is stored in. Capturing ui by reference makes
  // that possible, as the entry does not exist yet when the lambda is made.
  ui.Callbacks["ask"] = [&](auto&) {
    log.emplace_back("ask");
    guide.PerformIfRequired("Mining", ui).Forget();
  };
  Teach(TutorialStageTypes::Mining, Performance("Mining", R"({"Callback": "ask"}, {"Text": "一"}, {"Callback": "ask"})",
                                                R"(, "CallbackAtStart": "ask", "CallbackAtEnd": "ask")"));
  guide.PerformIfRequired("Mining", ui).Forget();
  Pass(0.1);
  EXPECT_EQ(Said(), "一");
  TapAnywhere();
  EXPECT_EQ(Said(), "");
  // Four calls come from the start, the two callback steps and the end. Each asks for Mining again
  // while it is running, yet the words come once and progress is sent once.
  EXPECT_EQ(log.size(), 4);
  EXPECT_EQ(api.Asked.size(), 1);
}

TEST_F(GuideTest, WhoeverWaitsInLineIsNotHeardOnTheNextPage) {
  Teach(TutorialStageTypes::SchoolLevel, Performance("SchoolLevel", SaysHello));
  Teach(TutorialStageTypes::Mining, Performance("Mining", R"({"Text": "前のページ"})"));
  // Without a view model the request belongs to no screen, so hiding the screen does not end it.
  // It keeps the line busy while Mining waits behind it.
  guide.PerformIfRequired("SchoolLevel").Forget();  // of no screen
  // Ask is true for a request that has merely been put in line, so this does not mean that Mining
  // is already speaking.
  EXPECT_TRUE(Ask("Mining"));
  screen.SetActive(false);
  TapAnywhere();
  EXPECT_EQ(Said(), "");
  screen.SetActive(true);
  // The waiting request was dropped when its screen was hidden, but the tutorial was not used up,
  // so asking again brings the words.
  EXPECT_TRUE(Ask("Mining"));
  EXPECT_EQ(Said(), "前のページ");
}

// GiveBack must run both when the guide is cleared and when its words are read. MiningCompleteSkip
// is still pending in the second case, so it is the end of a performance, not of the whole
// tutorial, that gives back.
TEST_F(GuideTest, WhatItTakesFromThePlayerIsTheirsAgain) {
  Teach(TutorialStageTypes::Mining, Performance("Mining", R"({"Callback": "take"}, {"Text": "一"})") + "," +
                                        Performance("MiningCompleteSkip", SaysHello));
  bool isTaken = false;
  auto ui = Ui();
  ui.Callbacks["take"] = [&](auto&) { isTaken = true; };
  ui.GiveBack = [&] { isTaken = false; };
  // The unary plus turns both lambdas into plain function pointers; without it their types would
  // differ and the list could not be deduced.
  for (auto end : {+[](GuideTest& test) { test.guide.Clear(); }, +[](GuideTest& test) { test.TapAnywhere(); }}) {
    guide.PerformIfRequired("Mining", ui).Forget();
    Pass(0.1);
    EXPECT_TRUE(isTaken);
    end(*this);
    EXPECT_FALSE(isTaken);
  }
}

/// A screen that has come to its end goes on by itself unless somebody leads the player on.
TEST_F(GuideTest, AScreenKnowsWhetherItsEndHasLedElsewhere) {
  struct Case {
    const char* Frames;
    GuidedTo LedTo;
  };
  // What a callback returns decides the result: true means Elsewhere, false means Nowhere, and one
  // without a value leaves it at Here.
  auto ui = Ui();
  ui.Callbacks["open"] = [](auto&) -> Task<bool> { co_return true; };
  ui.Callbacks["closed"] = [](auto&) -> Task<bool> { co_return false; };
  for (auto& [frames, ledTo] : {Case{"", GuidedTo::Here},
                                {SaysHello, GuidedTo::Here},
                                {R"({"Callback": "note"})", GuidedTo::Here},
                                {R"({"Callback": "open"})", GuidedTo::Elsewhere},
                                {R"({"Callback": "open"}, {"Text": "ここから"})", GuidedTo::Elsewhere},
                                {R"({"Callback": "closed"})", GuidedTo::Nowhere}}) {
    SCOPED_TRACE(frames);
    // A case may end with words still on the screen, as ここから does, and these would hold up the
    // next one.
    guide.Clear();
    Teach(TutorialStageTypes::Episode0_1, Performance("TitleEnd", frames));
    auto led = guide.Lead("TitleEnd", ui);
    Pass(0.1);
    // Plain words have to be read before Lead answers. The other cases are done without a touch,
    // even the one that still speaks after it has led elsewhere.
    if (frames == std::string(SaysHello)) {
      EXPECT_FALSE(led.IsDone());
      TapAnywhere();
    }
    ASSERT_TRUE(led.IsDone());
    EXPECT_EQ(led.Result(), ledTo);
  }
  // A point that no tutorial names also counts as Here, so the screen goes on by itself.
  EXPECT_EQ(ResultOf(guide.Lead("ScenarioEnd", ui)), GuidedTo::Here);
}

/// Nothing that its author has forgotten keeps the player there.
TEST_F(GuideTest, EachStepIsLeftSomehow) {
  // DisableBind keeps the press from leading on, and DisableBackgroundButton keeps a touch
  // elsewhere from doing so. Together they would lock the step, so once first has been pressed,
  // the background opens.
  constexpr auto Locked = R"({"Text": "一", "DisableBackgroundButton": true,
                              "Hole1": {"Name": "first", "DisableBind": true}})";
  Teach(TutorialStageTypes::Mining, Performance("Mining", std::string(Locked) + R"(, {}, {"Text": "二"})"));
  EXPECT_TRUE(Ask("Mining"));
  TapAnywhere();
  EXPECT_EQ(Said(), "一");
  Tap("first");
  EXPECT_EQ(Said(), "一");
  TapAnywhere();
  EXPECT_EQ(Said(), "");
  // The step {} has neither words nor a callback to end it. It shows nothing and gives way to 二
  // within these three seconds.
  Pass(3);
  EXPECT_EQ(Said(), "二") << "an empty step passes by itself";
  TapAnywhere();

  // What the player does may ask for the next of it.
  Teach(TutorialStageTypes::SchoolLevel, Performance("SchoolLevel", Locked) + "," + Performance("Mining", SaysHello));
  // Here the press asks for the next performance of the same tutorial. That replaces the locked
  // step directly, without the further touch on the background that was needed above.
  Button(screen.Find("first")).SetHandler([this] { guide.PerformIfRequired("Mining", Ui()).Forget(); });
  EXPECT_TRUE(Ask("SchoolLevel"));
  Tap("first");
  Pass(0.1);
  EXPECT_EQ(Said(), "こんにちは");
}

/// Whoever comes back to the page finds it, in place of the next round.
TEST_F(GuideTest, OneThatStaysOpenLeadsAwayOnce) {
  // Written without Teach because this tutorial must have no ProgressTutorials: reading it sends
  // nothing that would close it, so the guide itself has to remember that it was shown.
  db.Update(
      {TutorialMaster{.Id = 13,
                      .StageType = TutorialStageTypes::AffectionIntro,
                      .EffectJson = R"({"Performances": [)" +
                                    Performance("Affection", SaysHello, R"(, "CallbackAtStart": "leave")") + "]}"}});
  auto ui = Ui();
  // Hides the screen and returns true, which tells the guide that the hiding was its own doing.
  // The words are still heard, unlike when a screen is hidden from outside.
  ui.Callbacks["leave"] = [this](this auto, auto&) -> Task<bool> {
    screen.SetActive(false);
    co_return true;
  };
  guide.PerformIfRequired("Affection", ui).Forget();
  Pass(0.1);
  EXPECT_EQ(Said(), "こんにちは") << "where it has led";
  TapAnywhere();
  screen.SetActive(true);
  EXPECT_FALSE(ResultOf(guide.PerformIfRequired("Affection", ui)));
}

// The words are placed at the top, centre and bottom in turn, and the button in the hole must be
// reachable each time. Pressing it ends the single step, so the next round can begin.
TEST_F(GuideTest, WordsLeaveFreeWhatIsToBeTouched) {
  for (std::string place : {"Top", "Center", "Bottom"}) {
    SCOPED_TRACE(place);
    Teach(TutorialStageTypes::Mining, Performance("Mining", R"({"Text": "ここ！", "Hole1": {"Name": "second"},
                                                   "PositionType": ")" +
                                                                place + R"("})"));
    EXPECT_TRUE(Ask("Mining"));
    Pass(0.5);
    Tap("second");
  }
}

TEST_F(GuideTest, NobodyPassesOverWhatAGuideDoes) {
  Teach(TutorialStageTypes::Mining, Performance("Mining", R"({"Text": "一"}, {"Callback": "wait"}, {"Text": "二"})"));
  OneShot<> answer;
  auto ui = Ui();
  ui.Callbacks["wait"] = [&](this auto, auto&) -> Task<> {
    co_await answer;
    throw Error(Error::Kinds::Missing, "no answer");
  };
  guide.PerformIfRequired("Mining", ui).Forget();
  Pass(0.1);
  TapAnywhere();
  EXPECT_EQ(Said(), "") << "it has been read";
  // Three touches with time between them, while the callback is still waiting. None may skip the
  // callback or bring up 二 early.
  for (int i = 0; i < 3; ++i) Hand::TapAt({10, 10}), Pass(0.5);
  EXPECT_EQ(Said(), "");
  // The callback now fails, which ends the guide: 二 stays unsaid, no progress is sent and one
  // complaint is left.
  answer.Complete();
  Pass(0.1);
  EXPECT_EQ(Said(), "");
  EXPECT_THAT(api.Asked, IsEmpty());
  EXPECT_EQ(std::exchange(Complaints, {}).size(), 1);
}

// With DisableNextOnCallback the step does not go on by itself after its callback. The guide must
// still not block others, so SchoolLevel is accepted and speaks.
TEST_F(GuideTest, ACallbackThatLeadsAwayLeavesTheWayOpen) {
  Teach(TutorialStageTypes::Mining, Performance("Mining", R"({"Callback": "note", "DisableNextOnCallback": true})"));
  Teach(TutorialStageTypes::SchoolLevel, Performance("SchoolLevel", SaysHello));
  EXPECT_TRUE(Ask("Mining"));
  EXPECT_TRUE(Ask("SchoolLevel"));
  EXPECT_EQ(Said(), "こんにちは");
}

// The hole must follow the row by its content and not by its place or its old element, since the
// list is published anew while the step waits.
TEST_F(GuideTest, ATouchGoesThroughToTheRightRowOfAListThatIsDrawnAnew) {
  auto& model = *screen.Get<ViewModel>();
  model.Handle("Greet", [this](const Value::List& greeted) { log.push_back(greeted[0].AsText()); });
  Teach(TutorialStageTypes::Mining,
        Performance("Mining", R"({"Text": "一", "Hole1": {"Name": "student"}}, {"Text": "二"})"));
  // Holes translates the name used in the configuration, student, into the label of the row to be
  // found, ヨリ.
  guide.PerformIfRequired("Mining", {.Screen = screen, .Holes = {{"student", "ヨリ"}}}).Forget();
  Pass(0.1);
  // ヨリ starts at index 1, then moves to index 2 of three rows and to index 0 of four. After each
  // change the other rows must be covered and the step still waiting.
  for (auto& students : {Value::List{"あかり", "つばさ", "ヨリ"}, Value::List{"ヨリ", "あかり", "つばさ", "ミチル"}}) {
    model.Publish("Students", students);
    Pass(1);
    EXPECT_NE(Hand::Tap("あかり"), "");
    EXPECT_NE(Hand::Tap("つばさ"), "");
    TapAnywhere();  // waits for the row
    EXPECT_EQ(Said(), "一");
  }
  Tap("ヨリ");
  EXPECT_EQ(Said(), "二");
  EXPECT_THAT(log, ElementsAre("ヨリ"));
}

TEST_F(GuideTest, FeaturesAreExplainedAfterTheTutorialAndWhenAsked) {
  // autoPlay is pasted in as bare JSON, so it has to be the word true or false.
  auto explain = [&](std::string_view autoPlay) {
    db.Update({UnlockFunctionMaster{.Id = 3,
                                    .UnlockFunctionType = UnlockFunctionTypes::Maze,
                                    .EffectJson = R"({"EnableAutoPlayUnlockFunction": )" + std::string(autoPlay) +
                                                  R"(, "Performances": [)" + Performance("Maze", SaysHello) + "]}"}});
  };
  explain("true");
  Teach(TutorialStageTypes::AffectionTalk, "");
  // The feature is set to play by itself, but the player has not completed the tutorial, so it is
  // held back until the User record says so.
  EXPECT_FALSE(Ask("Maze"));
  db.Update({User{.Id = 1, .IsTutorialCompleted = true}});
  EXPECT_TRUE(Ask("Maze"));
  TapAnywhere();
  // A feature reports to an endpoint of its own, with the id of the unlock master, and not to the
  // tutorial progress.
  auto viewed = "PostApiUnlockFunctionTutorialViewed /api/unlockFunction/3/tutorialViewed";
  EXPECT_THAT(std::exchange(api.Asked, {}), ElementsAre(viewed));

  explain("false");
  // Without auto play, PerformIfRequired refuses the same feature; it takes Perform to show it.
  EXPECT_FALSE(Ask("Maze"));
  db.Update({UnlockFunctionTutorial{.Id = 1, .UnlockFunctionMasterId = 3}});
  // Once it is recorded as viewed, Perform narrowed to UnlockFunction refuses, while Perform
  // without that type shows it again and sends no second report.
  EXPECT_FALSE(ResultOf(guide.Perform("Maze", Ui(), {}, false, GuideTypes::UnlockFunction)));
  EXPECT_TRUE(ResultOf(guide.Perform("Maze", Ui())));
  TapAnywhere();
  EXPECT_THAT(api.Asked, IsEmpty());
}

TEST_F(GuideTest, ArrowsLeadOnAsLongAsNobodySpeaks) {
  db.Update({Inbox{.Id = 1, .ExpiredAt = time.Date}, MiningMinute{.Id = 1}});
  auto shown = [&] { return std::pair(screen.Find("miningArrow").IsActive(), screen.Find("presentArrow").IsActive()); };
  // Mining has not been started, so its arrow is shown and the one for the present stays hidden,
  // though both have a reason to appear.
  guide.RefreshFreeArrows(Ui().FreeArrows);
  EXPECT_EQ(shown(), std::pair(true, false));
  Teach(TutorialStageTypes::Mining, Performance("Mining", SaysHello));
  EXPECT_TRUE(Ask("Mining"));
  // A refresh in the middle of a guide must not bring the arrows back over the words.
  guide.RefreshFreeArrows(Ui().FreeArrows);
  EXPECT_EQ(shown(), std::pair(false, false));
  db.Update({MiningMinute{.Id = 1, .StartedAt = time.Date}});
  // Nothing calls for a refresh here: the end of the guide brings the arrows up to date itself. As
  // StartedAt is now set, the present takes its turn.
  TapAnywhere();
  EXPECT_EQ(shown(), std::pair(false, true));
}

TEST_F(GuideTest, AWindowGoesOnWithTheGuideAboveItself) {
  Teach(TutorialStageTypes::Mining,
        Performance("Mining", SaysHello) + "," + Performance("MiningCompleteSkip", R"({"Text": "窓"})"));
  EXPECT_TRUE(Ask("Mining"));
  auto& own = MakeGuide(Layer("overlay"), root);
  // Handing over silences the page at once. The window's guide then knows which tutorial is open
  // and can go on at its next point.
  guide.TakeOverTo(own);
  Pass(0.1);
  EXPECT_EQ(Said(), "");
  EXPECT_TRUE(ResultOf(own.PerformIfRequired("MiningCompleteSkip", Ui())));
  Pass(0.1);
  EXPECT_EQ(Said(), "窓");
  EXPECT_FALSE(Ask("MiningCompleteSkip"));  // what one has shown is over for the other, too
}

TEST_F(GuideTest, AWindowsOwnGuideWaitsForWhatIsToBeTouched) {
  Teach(TutorialStageTypes::Mining,
        Performance("Mining", R"({"Text": "ここ！", "Hole1": {"Name": "first"}}, {"Text": "おわり"})"));
  auto window = root.MakeChild();
  // This guide is laid over the screen itself and made from a child container, yet its step must
  // wait for the button just as the page's guide does.
  EXPECT_TRUE(ResultOf(MakeGuide(screen, *window).PerformIfRequired("Mining", Ui())));
  Pass(0.1);
  TapAnywhere();
  EXPECT_EQ(Said(), "ここ！");
  Tap("first");
  EXPECT_EQ(Said(), "おわり");
}

TEST_F(GuideTest, WhatFollowsAGuideFollowsAlsoWhenAWindowCutsItShort) {
  Teach(TutorialStageTypes::Mining, Performance("Mining", SaysHello, R"(, "CallbackAtEnd": "next")") + "," +
                                        Performance("MiningCompleteSkip", R"({"Text": "つぎ"})"));
  auto ui = Ui();
  // Runs at the end of the first performance and asks the page's guide for the next one, not the
  // window's.
  ui.Callbacks["next"] = [this](this auto, auto&) -> Task<> {
    guide.PerformIfRequired("MiningCompleteSkip", Ui()).Forget();
    co_return;
  };
  guide.PerformIfRequired("Mining", ui).Forget();
  Pass(0.1);
  auto window = root.MakeChild();
  // The words have not been read when the window takes over, but CallbackAtEnd still runs.
  // Otherwise つぎ would not be asked for, and the tutorial would stay open.
  guide.TakeOverTo(MakeGuide(Layer("overlay"), *window));
  Pass(0.1);
  EXPECT_EQ(Said(), "つぎ");
  TapAnywhere();
  EXPECT_EQ(api.Asked.size(), 1);
}

TEST_F(GuideTest, AWindowThatClosesInTheMiddleLeavesTheRestOfTheGuide) {
  Teach(TutorialStageTypes::LimitBreak, Performance("CharacterDetailInfoProfile", SaysHello) + "," +
                                            Performance("CharacterLimitBreak", SaysHello) + "," +
                                            Performance("CharacterCompleteLevelUp", SaysHello));
  EXPECT_TRUE(Ask("CharacterDetailInfoProfile"));
  TapAnywhere();
  auto window = root.MakeChild();
  auto& own = MakeGuide(Layer("overlay"), *window);
  guide.TakeOverTo(own);
  EXPECT_TRUE(ResultOf(own.PerformIfRequired("CharacterLimitBreak", Ui())));
  // Clearing the window's guide in the middle still leaves the tutorial open on the page. The last
  // performance can then be asked for there, and reading it sends the progress for stage 36.
  own.Clear();
  EXPECT_TRUE(Ask("CharacterCompleteLevelUp"));
  TapAnywhere();
  EXPECT_THAT(api.Asked, ElementsAre("PostApiTutorialProgress /api/tutorial/progress?mTutorialId=36"));
}

/// What the window has begun still takes its time.
TEST_F(GuideTest, TheRestFollowsOnThePageUnlessThePlayerHasLeftTheGame) {
  Teach(TutorialStageTypes::Mining,
        Performance("Mining", std::string(R"({"Hole1": {"Name": "first"}}, {"Callback": "wait"}, )") + SaysHello));
  // In each round the window gives its guide back while a callback is still waiting. The words
  // that follow appear on the page in the first round, but not once the window's container is
  // released or the game has ended.
  for (auto* meanwhile : {"nothing", "the window's memory goes", "the title"}) {
    SCOPED_TRACE(meanwhile);
    auto window = root.MakeChild();
    auto& own = MakeGuide(Layer("overlay"), *window);
    bool isDone = false;
    auto ui = Ui();
    // isDone belongs to this round and is captured by reference, so the wait must be over before
    // the round ends.
    ui.Callbacks["wait"] = [&isDone](const GuideDetailViewModel&) { return Until([&isDone] { return isDone; }); };
    EXPECT_TRUE(ResultOf(own.PerformIfRequired("Mining", std::move(ui))));
    Pass(0.1);
    Tap("first");
    // Must come before the container is released: the rest of the guide is passed on while the
    // window's guide still exists.
    own.GiveBackTo(guide);
    // The comparison goes through string_view because comparing two char pointers would compare
    // addresses and not text.
    if (meanwhile == std::string_view("the title")) SameGame::End();
    if (meanwhile == std::string_view("the window's memory goes")) window->Release();
    isDone = true;
    Pass(0.5);
    EXPECT_EQ(Said(), meanwhile == std::string_view("nothing") ? "こんにちは" : "");
    guide.Clear();
  }
}

TEST_F(GuideTest, AScreenGoesWithTheEndOfItsGuideOrBeforeItsServices) {
  // Static because a local struct cannot use the automatic variables of the function around it.
  static bool hasServices;
  struct Service {
    Service() { hasServices = true; }
    ~Service() { hasServices = false; }
  };
  Teach(TutorialStageTypes::Mining, Performance("Mining", SaysHello));
  auto window = root.MakeChild();
  auto& own = MakeGuide(Layer("overlay"), *window);
  window->Single<Service>();
  window->Get<Service>();
  // The round that releases the window comes last, since it takes the services with it that the
  // other round needs.
  for (bool isSeen : {true, false}) {
    SCOPED_TRACE(isSeen);
    bool hasGone = false;
    auto ui = Ui();
    // A shared_ptr made from nullptr with a deleter still calls it when its last owner goes.
    // hasGone becomes true only if the service is alive at that moment, so one flag checks both
    // the release and its order.
    std::shared_ptr<void> page(nullptr, [&](void*) { hasGone = hasServices; });
    ui.Owner = page;
    EXPECT_TRUE(ResultOf(own.PerformIfRequired("Mining", std::move(ui))));
    // Gives up the test's own share, so that what the guide holds through Owner is what keeps the
    // page alive until the words are read or the window goes.
    page = nullptr;
    Pass(0.1);
    EXPECT_FALSE(hasGone);
    if (isSeen) TapAnywhere();
    else window->Release();
    EXPECT_TRUE(hasGone);
  }
}

TEST_F(GuideTest, CodeTeachesToo) {
  TutorialGuideProcessor lesson(guide);
  // Append only collects steps, and Process starts them. The callback is a step of its own and
  // runs when its turn comes.
  lesson.Append({.Says = {{"一"}}})
      .Append({.Says = {{"二"}}, .Holes = {{{screen.Find("first")}}}, .DisableBackgroundButton = true})
      .AppendCallback([this] { log.emplace_back("over"); })
      .Process();
  Pass(0.1);
  TapAnywhere();
  Tap("first");
  TapAnywhere();
  // Unlike a configured step, this one stays after its button has been pressed and the background
  // touched. Next has to be called to leave it, and the callback step then runs.
  EXPECT_EQ(Said(), "二");
  lesson.Next();
  Pass(0.1);
  EXPECT_EQ(Said(), "");
  EXPECT_THAT(log, ElementsAre("first", "over"));

  lesson.Process();
  // Completing right after Process ends the lesson before its first words are seen.
  lesson.Complete();
  Pass(0.1);
  EXPECT_EQ(Said(), "");
}
