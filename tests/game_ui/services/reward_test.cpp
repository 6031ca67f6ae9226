/*
 * Checks how received students are introduced before the list of rewards. The first tests ask the
 * gacha service for the introduction of single things; the others send things through the reward
 * service and compare what happens on the screen. Fake header, stage and windows write into one
 * shared list, so the order across them can be checked. The fake window runs the callbacks it is
 * given, which lets the service act between the steps.
 */
#include "api/records/character.h"
#include "api/records/item.h"
#include "app/background_manager.h"
#include "app/layout_manager.h"
#include "assets/figures/spine_asset_provider.h"
#include "game_ui/flows/gacha_service.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/header/header.h"
#include "tests/game_ui/fixture/silent_guide.h"
#include "tests/game_ui/services/services_test.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Loads nothing and keeps the kind and id of each preload in call order.
struct Figures : ISpineAssetProvider {
  std::vector<std::pair<FigureKinds, std::string>> Preloaded;
  Task<SpineMecanimPtr> Request(FigureKinds, std::string, Element, bool) override { co_return nullptr; }
  Task<> Preload(FigureKinds kind, std::string id) override {
    Preloaded.emplace_back(kind, id);
    co_return;
  }
  Task<bool> AwaitLost(FigureKinds, std::string, std::function<bool()>) override { co_return false; }
};

/// Two students, of a high and of a low rarity, and the style card of the first.
struct StudentsTest : ServicesTest {
  Figures figures;
  one<ReceivedThing> high = ReceivedThing{.Type = ThingTypes::Character, .Id = 1};
  one<ReceivedThing> low = ReceivedThing{.Type = ThingTypes::Character, .Id = 2};
  // The card leads to a student through the limit break row, which ties item 7 to character 1;
  // item 8 has no such row.
  one<ReceivedThing> card = ReceivedThing{.Type = ThingTypes::Item, .Id = 7, .Quantity = 3};

  StudentsTest() {
    root.ExistingAs<ISpineAssetProvider>(figures);
    db.Update({
        CharacterSchoolMaster{.Id = 1, .Name = "青葉学園"},
        CharacterBaseMaster{.Id = 1, .Name = "ヨリ", .CharacterSchoolMasterId = 1},
        CharacterMaster{.Id = 1,
                        .CharacterBaseMasterId = 1,
                        .Name = "放課後",
                        .DefaultRarity = CharacterRarities::Ssr,
                        .AssetId = "100",
                        .CustomStandAssetId = "100s"},
        CharacterMaster{.Id = 2,
                        .CharacterBaseMasterId = 1,
                        .DefaultRarity = CharacterRarities::R,
                        .AssetId = "200",
                        .CustomStandAssetId = "200s"},
        ItemMaster{.Id = 7, .Category = ItemCategories::CharacterLimitBreak},
        ItemMaster{.Id = 8},
        CharacterLimitBreakItemMaster{.Id = 1, .ItemMasterId = 7, .CharacterMasterId = 1},
    });
  }
};

}  // namespace

struct GachaServiceTest : StudentsTest {
  std::optional<GachaBioResult> Bio(const one<ReceivedThing>& thing, bool withStyleCards) {
    return ResultOf(root.Get<IGachaService>().GenerateBio(thing, nullptr, withStyleCards, true));
  }
};

TEST_F(GachaServiceTest, OnlyStudentsAreIntroduced) {
  EXPECT_TRUE(Bio(card, true));
  EXPECT_FALSE(Bio(card, false));
  // Things without a known student behind them, down to character 99 without a master row, give an
  // empty result rather than an error.
  EXPECT_FALSE(Bio(ReceivedThing{.Type = ThingTypes::Item, .Id = 8}, true));
  EXPECT_FALSE(Bio(ReceivedThing{.Type = ThingTypes::Money}, true));
  EXPECT_FALSE(Bio(ReceivedThing{.Type = ThingTypes::Character, .Id = 99}, true));
}

TEST_F(GachaServiceTest, TheHighestRarityHasAnEntranceAndAPictureOfItsOwn) {
  // The declarations run from left to right, which fixes the order of the preloads compared at the
  // end. The card leads to the same student as the first, so those two preloads are repeated.
  auto first = *Bio(high, true), second = *Bio(low, true), again = *Bio(card, true);
  EXPECT_EQ(first.BioIntro->SecondName, "放課後");
  EXPECT_EQ(first.Bio.SpineAssetId, "100");
  EXPECT_EQ(first.Bio.Rows[0].Text, "青葉学園");
  EXPECT_FALSE(second.BioIntro);
  // R shows the custom stand picture, Ssr the figure under the plain asset id.
  EXPECT_EQ(second.Bio.SpineAssetId, "200s");
  EXPECT_TRUE(first.Bio.IsNew && second.Bio.IsNew && !again.Bio.IsNew);
  EXPECT_EQ(again.StyleCardCount, 3);
  EXPECT_THAT(figures.Preloaded,
              ElementsAre(std::pair(FigureKinds::BattleExtraSkill, "100"), std::pair(FigureKinds::Background, "100"),
                          std::pair(FigureKinds::Adventure, "200s"), std::pair(FigureKinds::BattleExtraSkill, "100"),
                          std::pair(FigureKinds::Background, "100")));
}

namespace {

/// What happens on the screen, in order.
using Happened = std::vector<std::string>;

struct Header : IHeaderComponent {
  Happened& happened;
  // Args keeps returning this title whatever Apply is given, so a restored header shows up as this
  // entry and a hidden one as an empty title.
  HeaderArgs args{.TitleText = "購買部"};
  explicit Header(Happened& happened) : happened(happened) {}
  Task<> Apply(HeaderArgs next) override {
    happened.push_back("header " + next.TitleText);
    co_return;
  }
  void MakeWayFor(const HeaderArgs&) override {}
  const HeaderArgs& Args() const override { return args; }
  void ApplyTmpolaryMoney(std::int64_t) override {}
  void EnableBackspaceAction(bool) override {}
  void Guide() override {}
};

struct Stage : IBackgroundManager {
  Happened& happened;
  BackgroundManagerArgs args{.Key = "shop"};
  explicit Stage(Happened& happened) : happened(happened) {}
  Task<> TransitionTo(BackgroundManagerArgs next) override {
    // A built-in background has no key and is written as the number of its type; the tests build
    // the same number for comparison.
    happened.push_back("stage " + (next.Key.empty() ? std::to_string(int(next.BuiltInType)) : next.Key));
    co_return;
  }
  const BackgroundManagerArgs& Args() const override { return args; }
  Video ShownVideo() const override { return {}; }
  void Blur(double) override {}
  Task<> Zoom(ZoomArgs) override { co_return; }
  void SetActive(bool) override {}
  std::vector<std::pair<Vec2, SpeechBubbleDirection>> SpeechBubblePoints() const override { return {}; }
  std::vector<IStageActor::Locator> LocatorPoints() const override { return {}; }
  std::optional<SpineTapPositionTypes> SpineTapPosition(Vec2) const override { return {}; }
  std::map<SpineTapPositionTypes, std::pair<Vec2, double>> SpineTapBoneScreenPositions() const override { return {}; }
};

struct Layout : IUiLayoutManager {
  Element Scenes() const override { return {}; }
  Element Foreground() const override { return {}; }
  Element System() const override { return {}; }
  Element Overlay() const override { return {}; }
  Element OverlayIncludingOutsideSafeArea() const override { return {}; }
  std::shared_ptr<const void> ShowLoading() override { return nullptr; }
};

/// Introduces the students as the real window does, at once.
struct Show : TestWindows {
  Happened& happened;
  bool Fails = false;
  explicit Show(Happened& happened) : happened(happened) {}
  Task<> ShowWindow(std::string key, ArgsPtr args, Flags flags, WaitForEnd waitForEnd) override {
    if (key == "GameUi/GachaBioPerformanceWindow") {
      auto& show = *args.As<GachaBioPerformanceWindowArgs>();
      // A callback that isn't set is replaced by an empty task, so the steps below can await each
      // one alike.
      auto call = [](auto& callback, auto&... about) { return callback ? callback(about...) : Task<>(); };
      co_await call(show.CallbackAtFirst);
      for (auto& student : show.BioResults) {
        // Both intro callbacks run before CallbackAtStart, and a student without an intro skips
        // them.
        if (student.BioIntro) co_await call(show.CallbackAtIntroStart);
        if (student.BioIntro) co_await call(show.CallbackAtIntroEnd);
        co_await call(show.CallbackAtStart, student.Bio);
        happened.push_back("bio " + student.Bio.SpineAssetId);
        // Thrown after CallbackAtStart, so CallbackAtEnd and CallbackAtLast don't run and can't be
        // what restores the screen.
        if (Fails) throw std::runtime_error("no figure");
        co_await call(show.CallbackAtEnd);
      }
      co_await call(show.CallbackAtLast);
    } else {
      happened.push_back("rewards");
    }
    co_await TestWindows::ShowWindow(key, args, flags, waitForEnd);
  }
};

struct RewardTest : StudentsTest {
  // Declared before the fakes that hold a reference to it, so it outlives them.
  Happened happened;
  Header header{happened};
  Stage stage{happened};
  Layout layout;
  SilentGuide guide;
  Show show{happened};

  RewardTest() {
    root.ExistingAs<IGameNavigator>(show);
    root.ExistingAs<IGuideComponent>(guide);
    root.ExistingAs<IHeaderComponent>(header);
    root.ExistingAs<IBackgroundManager>(stage);
    root.ExistingAs<IUiLayoutManager>(layout);
    root.Get<IGameNotificationsMessageBroker>().TurnOn();
  }
  // Clears the list, starts the reward without waiting for it and gives the loop one step of 0.1.
  // What comes later lands in happened, not in the copy returned.
  Happened After(list<one<ReceivedThing>> things, NavigateRewardArgs args = {}) {
    happened.clear();
    args.RewardModel.ReceivedThings = std::move(things);
    root.Get<IRewardService>().NavigateReward(std::move(args)).Forget();
    loop.Step(0.1);
    return happened;
  }
};

}  // namespace

TEST_F(RewardTest, NewStudentsComeFirstAndTheScreenStepsAsideForThem) {
  auto r = std::to_string(int(BuiltInBackgroundTypes::CharacterProfileR));
  auto ssr = std::to_string(int(BuiltInBackgroundTypes::CharacterProfileSsr));
  // The card is not introduced, though it leads to a student. Header and stage come back once
  // after the last student, not between the two.
  EXPECT_THAT(After({{low, card, high}}), ElementsAre("header ", "stage " + r, "bio 200s", "stage " + ssr, "bio 100",
                                                      "header 購買部", "stage shop", "rewards"));
  EXPECT_THAT(After({{card}}), ElementsAre("rewards"));
  // Without the bio on screen the header gives way just for the intro of the Ssr student, so
  // header and stage are restored before "bio 100".
  EXPECT_THAT(After({{low, high}}, {.EnableCharacterBioOnScreen = false}),
              ElementsAre("bio 200s", "header ", "header 購買部", "stage shop", "bio 100", "rewards"));
  EXPECT_THAT(After({{low}}, {.GenerateHeaderAndBackgroundRestorationAutomatically = false}),
              ElementsAre("bio 200s", "rewards"));
}

TEST_F(RewardTest, AFailedIntroductionLeavesNothingHidden) {
  show.Fails = true;
  // The window throws in the midst of the first student, yet the stage is restored and the rewards
  // still follow.
  EXPECT_EQ(After({{low}}).back(), "rewards");
  EXPECT_EQ(happened[happened.size() - 2], "stage shop");
}

/// Also during the introductions.
TEST_F(RewardTest, WhatThePlayerHasLeftBeforeTheyReadItIsToldAgain) {
  auto told = [&](list<one<ReceivedThing>> things) {
    After(std::move(things));
    // Ten more steps leave time for a missed window to be shown again; the counts include the
    // first showing.
    for (int i = 0; i < 10; ++i) loop.Step(0.1);
    return std::pair<int, int>(std::ranges::count(happened, "bio 200s"), std::ranges::count(happened, "rewards"));
  };
  show.Missed = "RewardModalWindow";
  EXPECT_EQ(told({{card}}), std::pair(0, 2));
  show.Missed = "GachaBioPerformanceWindow";
  // The introductions come twice but the rewards once, so the list waits until the students have
  // been seen.
  EXPECT_EQ(told({{low, card}}), std::pair(2, 1));
  // Nothing of the earlier rewards is left over to be told once more.
  EXPECT_EQ(told({{card}}), std::pair(0, 1));
}
