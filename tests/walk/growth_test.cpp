/*
 * Plays the ways in which a student grows, from levels, skills and rarity to modules and the level
 * link, by tapping through the pages, and compares what the page shows, what the client's `db`
 * holds and what the server holds. The fixture prepares a rich player and one student at level 5;
 * a test then changes the server's rows where it needs to, opens a page and taps. The seconds
 * passed between a tap and a check are part of what is tested. Several tests count requests,
 * because quick taps are gathered into one.
 */
#include <algorithm>

#include "api/endpoints/debug.h"
#include "app/audio_manager.h"
#include "assets/figures/figure_controller.h"
#include "base/text_format.h"
#include "game_ui/character/character.h"
#include "game_ui/growth/modules.h"
#include "game_ui/level_link/level_link.h"
#include "game_ui/shop/shop.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/purse.h"
#include "ui_framework/open.h"

using testing::IsEmpty;

namespace {

/// A student of the highest rarity, and the ways in which she grows: each is asked for once and paid once, and the
/// player sees what the server holds.
struct GrowthWalk : PurseWalk {
  // Chosen in SetUp and fixed from then on; the helpers below read, change and show this student.
  i64 id{};

  void SetUp() override {
    PurseWalk::SetUp();
    MakeRich();
    auto& player = Held();
    // Each function is marked as opened and already viewed, not merely as open, before a page is
    // visited.
    for (auto& function : server->TheWorld().All<UnlockFunctionMaster>()) {
      player.Edit(player.For<&UnlockFunction::UnlockFunctionMasterId>(function->Id),
                  [](UnlockFunction& open) { open.UnlockFunctionViewPhase = UnlockFunctionViewPhases::OpenViewed; });
    }
    auto isRare = [](auto& student) { return student.CharacterMasterId->DefaultRarity == CharacterRarities::Ssr; };
    id = db->Characters.First(isRare)->Id;
    // The tests count from this 5: a gain of 3 has to be offered as level 8, and a reset has to
    // return the price of the levels from 1 to 5.
    Change([](Character& student) { student.Level = 5; });
  }
  // The server's copy of the player, as opposed to the client's copy in `db`. A check on both
  // shows that they agree.
  standin::Player& Held() { return *server->NewestPlayer(); }
  one<Character> Student() { return Held().Find<Character>(id); }
  // The edit reaches the server's row alone, and Refresh brings it to the client. A test that
  // calls `Held().Edit` itself has to refresh as well.
  void Change(auto change) {
    Held().Edit(Student(), change);
    Refresh();
  }
  void GoTo(CharacterDetailTabTypes tab) {
    // She comes first and the others follow in the order of `db->Characters`, so the right arrow
    // leads from her to the first of the others.
    CharacterDetailArgs args{.CharacterId = id, .TabType = tab, .OrderedCharacterIds = {id}};
    for (auto other : db->Characters) {
      if (other->Id != id) args.OrderedCharacterIds.push_back(other->Id);
    }
    MoveTo(Navigator(), std::move(args)).Forget();
    Await("swipeablePanel");
    engine.Pass(1.5);
  }
  void GoToLink() { Navigator().MoveToComponent("GameUi/LevelLink", std::make_shared<LevelLinkArgs>()).Forget(); }
  void GoToLinkBeforeItsLastLevel() {
    EXPECT_TRUE(Await((*api)(PostApiDebugGiveCharacters)));
    for (int i = 0; i < 20; ++i) CloseWhatIsTold();
    // One level below the limit, so that a single tap is the last one possible.
    ReachTheLinksLimit(-1);
    GoToLink();
    Await("leader");
    engine.Pass(1.5);
  }
  void Press(std::string_view button) {
    // Tap returns an empty text when it succeeds and a reason otherwise. Tests that depend on what
    // happens within the second after a tap call `Hand::Tap` directly.
    EXPECT_EQ(Hand::Tap(button), "") << button;
    engine.Pass(1);
  }
  std::ptrdiff_t Calls(std::string_view path) const {
    // The path may stand anywhere in the request, so "/levelup" would also count
    // "/character/levelups".
    return std::ranges::count_if(server->Requests(), [&](auto& request) { return request.contains(path); });
  }
  /// The same for a step in a window.
  void Costs(const std::optional<Price>& price, auto step) {
    // The base class has to be named here, or this overload would call itself. The two seconds go
    // inside the step, so that its answer can arrive before the purse is compared.
    PurseWalk::Costs(price, [&] {
      step();
      engine.Pass(2);
    });
  }
};

}  // namespace

TEST_F(GrowthWalk, AHeldButtonRaisesAHundredLevelsAndAsksOnce) {
  Change([](Character& student) { student.CharacterRarity = CharacterRarities::LrPlus5; });
  GoTo(CharacterDetailTabTypes::Info);
  auto money = MoneyOf(*db);
  auto text = [](const char* item) { return Hand::Find(item).Get("text").AsText(); };
  EXPECT_EQ(Hand::Press("guideEnhanceHole"), "");
  // A held button is followed in steps of about a sixtieth of a second. 2000 of them are 34
  // seconds, after which the loop gives up and the checks below report how far it got.
  for (int gain = 0, frames = 0; gain < 100 && frames < 2000; ++frames) {
    engine.Pass(0.017);
    // atoi reads "+12" as 12 and an empty label as 0, so the loop may start before the first level
    // has come.
    gain = std::atoi(text("levelGain").c_str());
    auto offer = text("bulkLevel");  // comes with the first level
    ASSERT_TRUE(offer.empty() || offer.contains("</size>" + std::to_string(5 + gain) + " ")) << gain << offer;
  }
  Hand::Release();
  Picture("growth_hundred");
  // Nothing is sent as long as the button is held; the whole gain goes out in one request within
  // two seconds of letting go.
  EXPECT_EQ(Calls("/levelup"), 0);
  engine.Pass(2);
  EXPECT_EQ(Calls("/levelup"), 1);
  auto reached = Student()->Level;
  // 5 + 100, or more if the last frame brought several levels at once. The price below is
  // therefore reckoned from the level reached and not from 105.
  EXPECT_GE(reached, 105);
  EXPECT_EQ(db->Characters[id]->Level, reached);
  EXPECT_EQ(MoneyOf(*db), money - PriceOfLevels(*db, 5, reached).Money);
  EXPECT_TRUE(TextOf("levelText").contains(">" + std::to_string(reached) + "<"));
  EXPECT_EQ(TextOf("powerText"), ToUiString(db->Characters[id]->CombatPower)) << "to the last digit";
  EXPECT_THAT(errors, IsEmpty());
}

/// Whoever turns to the next student or leaves at once has raised whom they saw.
TEST_F(GrowthWalk, ALevelBelongsToHerForWhomItWasPressed) {
  GoTo(CharacterDetailTabTypes::Info);
  // Found in the same order as GoTo hands to the page, so this is the student whom the right arrow
  // shows.
  auto next = db->Characters.First([&](auto& other) { return other.Id != id; })->Id;
  auto level = db->Characters[next]->Level;
  EXPECT_EQ(Hand::Tap("guideEnhanceHole"), "");
  EXPECT_EQ(TextOf("levelGain"), "+1");
  EXPECT_EQ(Hand::Tap("rightArrow"), "");
  // Her gain is still waiting to be sent, but it must not be shown as that of the next student.
  EXPECT_EQ(TextOf("levelGain"), "");
  EXPECT_EQ(Hand::Tap("guideEnhanceHole"), "");
  // Leaving at once, with the second student's level not yet sent, must not lose it.
  Hand::Back();
  engine.Pass(1.2);
  EXPECT_FALSE(Get<IAudioManager>().IsVoicePlaying()) << "she would speak on another page";
  engine.Pass(2);
  EXPECT_EQ(Student()->Level, 6);
  EXPECT_EQ(Held().Find<Character>(next)->Level, level + 1);
  // Two students, two requests: levels are gathered for one student at a time.
  EXPECT_EQ(Calls("/levelup"), 2);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(GrowthWalk, SkillsAndTheirOperatingSystemRise) {
  Change([](Character& student) { student.CharacterRarity = CharacterRarities::Lr, student.OperatingSystemLevel = 1; });
  GoTo(CharacterDetailTabTypes::Skill);
  auto skill = db->CharacterSkillsMaster.GetByCharacterMasterId[Student()->CharacterMasterId].First();
  // Looks the row up anew at each call, because a value kept from before the tap would not show
  // the rise.
  auto level = [&] { return Held().With<&CharacterSkill::CharacterSkillMasterId>(skill->Id)->Level; };
  auto before = level();
  Press("guideSkillEnhanceHole");
  Picture("growth_skill");
  EXPECT_THAT(TextOf("SkillEnhanceWindow/afterLevel"), testing::HasSubstr(std::to_string(before + 1) + "/"));
  // The price is worked out before Costs runs the tap, hence from the old level. The same holds
  // for the operating system below.
  Costs(PriceOfSkillLevelUp(*db, skill->SkillMasterId->SkillLevelPatternMasterId, before),
        [&] { Press("SkillEnhanceWindow/OkButton"); });
  Picture("growth_skill_done");
  EXPECT_EQ(level(), before + 1);
  Press("SkillEnhanceWindow/CancelButton");

  Press("osEnhanceButton");
  Picture("growth_os");
  Costs(PriceOfOperatingSystemLevelUp(*db, *db->Characters[id]), [&] { Press("OsEnhanceWindow/OkButton"); });
  EXPECT_EQ(*Student()->OperatingSystemLevel, 2);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(GrowthWalk, ALimitIsBrokenWithHerOwnCardsOrWithAnyOfHerAttribute) {
  GoTo(CharacterDetailTabTypes::Info);
  // At the first rarity OK can be pressed straight away; at the second the cards have to be chosen
  // first through the batch button.
  for (auto rarity : {CharacterRarities::Ssr, CharacterRarities::LrPlus2}) {
    Change([&](Character& student) { student.CharacterRarity = rarity; });
    // Going to another tab and back makes the page take up the rarity that was changed beneath it.
    Press("tab#1");
    Press("tab#0");
    Press("guideLimitBreakHole");
    if (rarity != CharacterRarities::Ssr) {
      Press("batchButton");
      Picture("growth_limit_break_cards");
      Press("StyleCardSelectionWindow/CustomFirstButton");
    }
    Picture(rarity == CharacterRarities::Ssr ? "growth_limit_break" : "growth_limit_break_any");
    // A bare tap, because the pictures are to begin half a second after it.
    EXPECT_EQ(Hand::Tap("LimitBreakWindow/OkButton"), "");
    for (int i = 0; i < 10; ++i) {
      engine.Pass(0.5);
      Picture("growth_new_rarity_" + std::to_string(i));
      // The fourth round is two seconds into the scene; by then a figure must stand below
      // `breaker`.
      if (i == 3) EXPECT_FALSE(Hand::Find("breaker").GetAllBelow<FigureController>().empty()) << "she is there herself";
    }
    EXPECT_EQ(int(Student()->CharacterRarity), int(rarity) + 1);
  }
  EXPECT_EQ(Calls("/rarity/activate/"), 2);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(GrowthWalk, ModulesRiseAndTheirGearsAreDrawnAnew) {
  GoTo(CharacterDetailTabTypes::Module);
  auto module = db->Modules.Naming(ref<Character>(id)).First();
  Press("guideModuleEnhanceHole");
  Picture("growth_module");
  Costs(PriceOfModuleStep(*db, *module), [&] { Press("ModuleEnhanceWindow/OkButton"); });
  Press("ModuleEnhanceWindow/CancelButton");

  // Reads the effects from the server, so gears that are merely shown as a result don't count yet.
  auto gears = [&] {
    std::vector<i64> effects;
    for (auto& gear : Held().AllWith<&ModuleGear::ModuleId>(module->Id))
      effects.push_back(gear->ModuleGearEffectMasterId);
    return effects;
  };
  Press("gearCustomButton");
  Press("GearCustomWindow/OkButton");
  Picture("growth_gears_drawn");
  // Only the acceptance of the result is refused: the draw has gone through before, and the fault
  // is lifted a second after the tap.
  server->Set().fault = "混みあっています";
  Press("GearResultWindow/OkButton");
  server->Set().fault.clear();
  EXPECT_THAT(gears(), IsEmpty());
  // A refusal may leave more than one message; up to five are closed, so that the same OK button
  // can be pressed again.
  for (int i = 0; i < 5 && IsSeen("system/CancelButton"); ++i) Press("system/CancelButton");
  Press("GearResultWindow/OkButton");
  EXPECT_EQ(gears().size(), 3u) << "what was drawn is still there after a refusal";
  engine.Pass(2);

  auto kept = gears().front();
  Press("lockButton#0");
  Picture("growth_gears");
  auto money = MoneyOf(*db);
  Press("GearCustomWindow/OkButton");
  // The draw itself costs the money, before its result has been accepted.
  EXPECT_EQ(MoneyOf(*db), money - 10'000);
  Picture("growth_gears_kept");
  // Numbering runs through both rows: 0 to 2 are the old gears and 3 to 5 the new ones.
  EXPECT_TRUE(Hand::Find("GearResultWindow/gear#5"));
  EXPECT_FALSE(Hand::Find("GearResultWindow/gear#6")) << "three places before, and three after";
  Press("GearResultWindow/OkButton");
  EXPECT_EQ(gears().front(), kept);
}

/// Whoever taps fast has not read yet that the button asks for something else by now.
TEST_F(GrowthWalk, WhoTapsFastRaisesAModulesLevelsButNotItsRank) {
  GoTo(CharacterDetailTabTypes::Module);
  auto first = db->Modules.Naming(ref<Character>(id)).First()->Id;
  auto module = [&] { return Held().Find<Module>(first); };
  auto tier = module()->Tier, last = MaxLevelOfTier(*db, tier);
  // Two levels below the last: of the eight taps that follow, the first two raise the level, and
  // the other six meet a button that by then asks for the rank.
  Held().Edit(module(), [&](Module& own) { own.Level = last - 2; });
  Refresh();
  Press("guideModuleEnhanceHole");
  for (int taps = 0; taps < 8; ++taps) {
    // The six surplus taps still succeed as taps; they just must not lead to anything.
    EXPECT_EQ(Hand::Tap("ModuleEnhanceWindow/OkButton"), "");
    engine.Pass(0.25);
  }
  Picture("growth_module_rank");
  EXPECT_EQ(module()->Tier, tier);
  EXPECT_EQ(module()->Level, last);

  // Together with the last quarter of a second in the loop this makes 0.75 seconds without a tap,
  // after which the button counts as read and the rank rises.
  engine.Pass(0.5);
  EXPECT_EQ(Hand::Tap("ModuleEnhanceWindow/OkButton"), "");
  engine.Pass(0.3);
  EXPECT_EQ(module()->Tier, tier + 1);

  auto next = ModulesOf(*db, id)[1]->Id;
  EXPECT_EQ(Hand::Tap("ModuleEnhanceWindow/module#1"), "");
  // No pause comes before this tap: choosing another module lifts the wait.
  EXPECT_EQ(Hand::Tap("ModuleEnhanceWindow/OkButton"), "");
  engine.Pass(0.3);
  EXPECT_EQ(Held().Find<Module>(next)->Level, 2) << "whoever chooses another module knows what it asks for";
  EXPECT_EQ(Hand::Tap("ModuleEnhanceWindow/CancelButton"), "");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("ModuleEnhanceWindow")) << "all other buttons answer at once";
}

TEST_F(GrowthWalk, AResetGivesBackWhatHerLevelsCost) {
  GoTo(CharacterDetailTabTypes::Info);
  auto gems = FreeGemsOf(*db), money = MoneyOf(*db);
  Press("guideLevelResetHole");
  Picture("growth_reset");
  // The number stands behind markup, so the text is compared from the closing bracket on; that way
  // a longer number with the same ending doesn't pass.
  EXPECT_THAT(TextOf("LevelResetWindow/afterStockText"), testing::EndsWith(">" + ToUiString(gems - 100)));
  Press("LevelResetWindow/OkButton");
  EXPECT_EQ(Student()->Level, 1);
  EXPECT_EQ(FreeGemsOf(*db), gems - 100);
  EXPECT_EQ(MoneyOf(*db), money + PriceOfLevels(*db, 1, 5).Money);
  EXPECT_THAT(errors, IsEmpty());
}

/// Whether or not it has reached the server: what costs something is not asked for twice.
TEST_F(GrowthWalk, ALostAnswerIsPaidOnce) {
  GoTo(CharacterDetailTabTypes::Skill);
  auto skill = db->CharacterSkillsMaster.GetByCharacterMasterId[Student()->CharacterMasterId].First();
  auto level = [&] { return Held().With<&CharacterSkill::CharacterSkillMasterId>(skill->Id)->Level; };
  auto before = level();
  Press("guideSkillEnhanceHole");
  // The very next call is carried out by the server but its answer is lost, so the client can't
  // know whether it has paid.
  server->Set().losesAnswers = true;
  server->Set().callsUntilDrop = 0;
  Press("SkillEnhanceWindow/OkButton");
  Tap("system/OkButton");
  // The message leads back to the title, where the player starts from what the server holds.
  // Sending the call again would raise the skill twice.
  Await("startButton");
  EXPECT_EQ(level(), before + 1);
  EXPECT_EQ(Calls("/levelup"), 1);
}

TEST_F(GrowthWalk, FiveStudentsLendTheirLevelToOthers) {
  EXPECT_TRUE(Await((*api)(PostApiDebugGiveCharacters)));
  for (int i = 0; i < 20; ++i) CloseWhatIsTold();
  GoToLink();
  Await("leader");
  engine.Pass(1.5);
  // Bound once and read again after later requests, so the test relies on this row being updated
  // in place.
  auto& link = *db->LevelLinks.First();
  auto linked = [&] { return TextOf("linkLevelText"); };
  auto before = linked();
  Picture("link");
  for (int i = 0; i < 3; ++i) EXPECT_EQ(Hand::Tap("guideEnhanceButtonHole"), "");
  // The label follows the taps at once, before any time has passed for a request.
  EXPECT_NE(linked(), before);
  Picture("link_rises");
  engine.Pass(2);
  EXPECT_EQ(Calls("/character/levelups"), 1);

  Press("slot#0");
  Press("candidate#0");
  Picture("link_candidates");
  Press("LevelLinkCharacterSelectionWindow/OkButton");
  Picture("link_question");
  Press("LevelLinkCharacterRegistrationWindow/OkButton");
  // Positions on the server count from 1 and the slots on the page from 0: `slot#0` is position 1
  // and `slot#2` is position 3.
  auto slot = [&](i32 position) { return Held().With<&LevelLinkSlot::Position>(position); };
  EXPECT_TRUE(slot(1)->CharacterMasterId);
  // Pressing a filled slot opens the same window, whose OK button now takes the student out and
  // starts the cooling time.
  Press("slot#0");
  Press("LevelLinkCharacterRegistrationWindow/OkButton");
  EXPECT_FALSE(slot(1)->CharacterMasterId);
  EXPECT_THAT(TextOf("slot#0/coolTime"), testing::MatchesRegex("冷却時間\n[0-9]+:[0-5][0-9]:[0-5][0-9]"));
  // This slot has to be bought; its row is looked for on the server after the payment.
  Press("slot#2");
  Press("CurrencyConsumptionWindow/OkButton");
  EXPECT_TRUE(slot(3));

  // At the link's own limit, or above it, it goes on without its leaders.
  ReachTheLinksLimit(2);
  GoToLink();
  Await("LevelLinkAmplificationConfirmationWindow/OkButton");
  engine.Pass(1);
  Picture("link_amplification");
  Press("LevelLinkAmplificationConfirmationWindow/OkButton");
  auto level = link.MaxLevel;
  Press("guideOverLimitButtonHole");
  Picture("link_amplify");
  Press("LevelLinkAmplificationWindow/OkButton");
  engine.Pass(1);
  Picture("link_amplified");
  EXPECT_EQ(link.MaxLevel, level + 1);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(GrowthWalk, TheLastLevelOfTheLinkLeadsOnAtOnce) {
  GoToLinkBeforeItsLastLevel();
  // Her page stays open here, so the question has to come from the answer to this tap and not from
  // a new visit.
  EXPECT_EQ(Hand::Tap("guideEnhanceButtonHole"), "");
  Await("LevelLinkAmplificationConfirmationWindow/OkButton");
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(GrowthWalk, WhoLeavesWithTheLastLevelOfTheLinkIsAskedAtTheNextVisit) {
  GoToLinkBeforeItsLastLevel();
  // The answer is delayed so that the player is already on the way to the shop when it comes. The
  // window must not open there, and the question must not be lost either.
  line.Delay = 1;
  EXPECT_EQ(Hand::Tap("guideEnhanceButtonHole"), "");
  MoveTo(Navigator(), ShopArgs{}).Forget();
  Await("Shop");
  engine.Pass(3);
  EXPECT_FALSE(HasWindow());
  GoToLink();
  Await("LevelLinkAmplificationConfirmationWindow/OkButton");
}
