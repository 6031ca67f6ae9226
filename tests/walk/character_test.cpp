/*
 * Opens the page or the window of a student and checks that what is shown agrees with the local
 * store: levels and money, locks and badges, the first tab, and the order in which figures load.
 * GoTo is the common way to the page; windows are opened directly with a list of entities. Tests
 * note values or set view phases in the store first, act by tapping, let time pass for the
 * server's answer, and then read the store or the page again.
 */
#include "api/records/character.h"

#include "api/connection/api_client.h"
#include "api/endpoints/debug.h"
#include "api/records/item.h"
#include "api/records/module.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "assets/asset_bundles.h"
#include "engine/picture.h"
#include "game_ui/character/character.h"
#include "game_ui/services/module_service.h"
#include "game_ui/services/price.h"
#include "tests/walk/walk.h"

namespace {

struct CharacterWalk : Walk {
  void GoTo(CharacterDetailTabTypes tab, i64 student) {
    CharacterDetailArgs args{.CharacterId = student, .TabType = tab};
    // The whole list goes along with the chosen student, in the order of the store.
    for (auto other : Get<IMemoryDB>().Characters) args.OrderedCharacterIds.push_back(other->Id);
    MoveTo(Navigator(), std::move(args)).Forget();
    Await("swipeablePanel");
    engine.Pass(1.5);
  }
  /// The first of the player's students of whom this holds.
  i64 Student(auto&& holds) { return Get<IMemoryDB>().Characters.First(holds)->Id; }
};

}  // namespace

TEST_F(CharacterWalk, AStudentGrowsInEveryWay) {
  GoHome();
  auto& db = Get<IMemoryDB>();
  auto id = Student([](auto& student) { return student.Level < 10; });
  GoTo(CharacterDetailTabTypes::Info, id);
  Picture("student");
  auto& name = db.Characters[id]->CharacterMasterId->CharacterBaseMasterId->Name;
  EXPECT_THAT(TextOf("guideNameHole"), testing::StartsWith(std::string(name)));

  // Presses are seen at once, and go to the server together.
  auto level = db.Characters[id]->Level;
  // Money and price are taken before the first tap, as the level changes with it. From level 5
  // this would be the price of reaching 8.
  auto money = MoneyOf(db), price = PriceOfLevels(db, level, level + 3).Money;
  for (int i = 0; i < 3; ++i) {
    // An empty answer means that the tap has landed; otherwise it tells what was in the way.
    ASSERT_EQ(Hand::Tap("guideEnhanceHole"), "");
    engine.Pass(0.1);
  }
  Picture("student_rises");
  engine.Pass(3);
  // Exactly three levels for three taps: none is lost and none counted twice when they are sent
  // together.
  EXPECT_EQ(db.Characters[id]->Level, level + 3);
  EXPECT_EQ(MoneyOf(db), money - price);

  // Tabs count from 0, and the page has opened on the first, so the others begin at 1.
  for (auto [tab, place] : {std::pair{"skill", 1}, {"module", 2}, {"profile", 3}}) {
    ASSERT_EQ(Hand::Tap("tab#" + std::to_string(place)), "");
    engine.Pass(1.5);
    Picture(std::string("student_") + tab);
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(CharacterWalk, HerModulesAndGearsOpenBeforeThePlayersEyes) {
  GoHome();
  auto& db = Get<IMemoryDB>();
  auto& api = Get<IApiClient>();
  for (auto type : {UnlockFunctionTypes::Module, UnlockFunctionTypes::GearCustom}) {
    api(PostApiDebugUnlockFunctionOpen, db.UnlockFunctionsMaster.GetByUnlockFunctionType[type]->Id).Forget();
  }
  api(PostApiDebugGiveEnhanceCharacters).Forget();
  engine.Pass(2);
  for (int i = 0; i < 8; ++i) CloseWhatIsTold();
  for (auto function : db.UnlockFunctions) {  // that has not been seen yet
    auto open = *function;
    open.UnlockFunctionViewPhase = UnlockFunctionViewPhases::Notification;
    auto type = open.UnlockFunctionMasterId->UnlockFunctionType;
    // Only these two are set back to not yet seen; the remaining functions keep their phase.
    if (type == UnlockFunctionTypes::Module || type == UnlockFunctionTypes::GearCustom) db.Update({open});
  }
  auto own = Student([](auto&) { return true; });
  i64 style = db.Characters[own]->CharacterMasterId;
  // The first entry names only a style, the second a student whom the player owns. The swipe below
  // leads from one to the other, and only there may the lock be announced.
  Open(Navigator(), CharacterDetailWindowArgs{.Entities = {{.CharacterMasterId = style}, {.CharacterId = own}}})
      .Forget();
  Await("swipeablePanel");
  engine.Pass(3);
  EXPECT_FALSE(IsSeen("TextModalWindow")) << "a guest has none";
  EXPECT_EQ(Hand::Drag("swipeablePanel", {-400, 0}), "");
  Tap("TextModalWindow/CancelButton");
  Hand::Back();
  engine.Pass(1);

  GoTo(CharacterDetailTabTypes::Info, own);
  ASSERT_EQ(Hand::Tap("tab#2"), "");
  // Short enough to catch the lock while it is still opening.
  engine.Pass(0.7);
  Picture("student_gears_open");
  // Here the tap is meant to be refused, and the answer names the layer that lies over the button.
  EXPECT_THAT(Hand::Tap("gearCustomButton"), testing::HasSubstr("covered by layers/notices"))
      << "the lock springs open";
  Tap("TextModalWindow/CancelButton");
  engine.Pass(1);
  Picture("student_modules");
  for (auto* button : {"guideModuleEnhanceHole", "gearCustomButton"}) {
    Tap(button);
    engine.Pass(1);
    Picture(std::string("student_") + button);
    Hand::Back();
    engine.Pass(1);
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(CharacterWalk, WhatIsLockedHasNothingToDo) {
  GoHome();
  Ask(PostApiDebugGiveEnhanceCharacters);
  for (int i = 0; i < 8; ++i) CloseWhatIsTold();
  auto& db = Get<IMemoryDB>();
  // She must have something to enhance, or the badge would be missing in both rounds and the
  // locked one would prove nothing.
  auto canGrow = Student([this](auto& own) { return Get<IModuleService>().CanEnhanceModules(own); });
  auto function = db.UnlockFunctionsMaster.GetByUnlockFunctionType[UnlockFunctionTypes::Module];
  for (bool isOpen : {false, true}) {
    // The rounds differ only in the view phase: with None the badge is empty, with OpenViewed it
    // is "!".
    db.Update({UnlockFunction{
        .Id = 1000 + function->Id,
        .UnlockFunctionMasterId = function->Id,
        .UnlockFunctionViewPhase = isOpen ? UnlockFunctionViewPhases::OpenViewed : UnlockFunctionViewPhases::None}});
    GoTo(CharacterDetailTabTypes::Info, canGrow);
    EXPECT_EQ(Hand::Find("tab#2").Get("modelData")["Badge"].AsText(), isOpen ? "!" : "");
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(CharacterWalk, AWindowBeginsWithWhatSheIsLike) {
  GoHome();
  // The first round leaves the window on its second tab; the next must begin on the first tab all
  // the same.
  for (bool isFirst : {true, false}) {
    Open(Navigator(), CharacterDetailWindowArgs{.Entities = {{.CharacterId = Student([](auto&) { return true; })}}})
        .Forget();
    Await("swipeablePanel");
    engine.Pass(1);
    EXPECT_TRUE(Hand::Find("tab").Get("on").AsBool()) << isFirst;
    Tap("tab#1");
    engine.Pass(0.5);
    Hand::Back();
    engine.Pass(1);
  }
}

TEST_F(CharacterWalk, HerOwnFigureComesBeforeThoseOfHerNeighbours) {
  GoHome();
  // Both caches are emptied and the line is slowed, so that the figures really have to be fetched
  // and their order shows.
  ClearBundleCache();
  Pictures::Clear();
  line.BytesPerSecond = 100'000;
  auto id = Student([](auto& student) { return student.CharacterMasterId->DefaultRarity < CharacterRarities::Ssr; });
  auto her = "/SCS/" + std::string(Get<IMemoryDB>().Characters[id]->CharacterMasterId->AssetId);
  bool hasCome = false, isFirst = true;
  // Nothing is held or lost here: both hooks answer false and only watch the requests. If another
  // figure is asked for before hers has come, isFirst turns false and, because of &=, stays so.
  line.Holds = [&](auto& url) {
    if (url.contains("/SCS/") && !url.contains(her)) isFirst &= hasCome;
    return false;
  };
  line.Loses = [&](auto& url) {
    // Her atlas passing by is taken as the sign that her figure has come.
    hasCome |= url.contains(her + ".atlas");
    return false;
  };
  GoTo(CharacterDetailTabTypes::Info, id);
  engine.Pass(20);
  // Needed beside the next check, because isFirst would also stay true if no figure had been asked
  // for at all.
  EXPECT_TRUE(hasCome);
  EXPECT_TRUE(isFirst);
}
