/*
 * Gives the player guides put together from JSON and checks that they get on, or are set free,
 * wherever such a guide speaks. `Calls` and `At` build the performances, `Begin` or `Teach` hands
 * them over for a stage, and the test then goes to the place where they are performed. `Listen`,
 * `Follow` and `PressOnTo` are three kinds of player: one who reads, one who presses whatever is
 * there and one who wants to reach something. Most tests teach first and move afterwards, and they
 * end by looking for what a stuck guide would leave behind: its cover, a held lock, muted notices
 * or errors.
 */
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "debug_tools/sample_args.h"
#include "game_ui/character/character.h"
#include "game_ui/header/header.h"
#include "game_ui/home/home.h"
#include "game_ui/main_quest/main_quest.h"
#include "game_ui/mining/mining.h"
#include "game_ui/quest_preparation/quest_preparation.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/shop/shop.h"
#include "game_ui/students/character_top.h"
#include "game_ui/title/title.h"
#include "game_ui/tutorial_guide/guide.h"
#include "game_ui/vip/vip.h"
#include "standin/switches.h"
#include "tests/walk/guides_walk.h"
#include "ui_framework/lock.h"
#include "ui_framework/open.h"

// A real server has dozens of guides, made of the same building blocks, and each may be the first thing that a new player
// meets: whoever follows one gets on, and whoever can't is set free.

namespace {

using enum TutorialStageTypes;
using testing::IsEmpty;

// One spoken frame. Tests also search a performance for the word "Text" to learn whether it
// speaks, so the name of a callback used there must not contain it.
constexpr auto Text = R"({"Text": "こんにちは"})";

// Doubled braces stand for single ones in the format: `Calls("GUIDE_PostRead")` gives {"Callback":
// "GUIDE_PostRead"}.
std::string Calls(std::string_view callback) { return fmt::format(R"({{"Callback": "{}"}})", callback); }
// `frames` is pasted in as it is, so it has to be finished JSON objects joined by commas. With no
// frames the list is empty and the callback at the start is all that happens.
std::string At(std::string_view point, std::string_view frames, std::string_view callbackAtStart = "") {
  return fmt::format(R"({{"PerformAt": "{}", "Frames": [{}], "CallbackAtStart": "{}"}})", point, frames,
                     callbackAtStart);
}

struct LeadOnWalk : GuidesWalk {
  /// Its last performance clears its stage, unless the server doesn't know it.
  void Begin(TutorialStageTypes stage, const std::string& performances) {
    // Several performances can be passed as one string, joined by commas. The stage goes into the
    // JSON as its number.
    Teach(stage, fmt::format(R"({{"ProgressTutorials": [{}], "Performances": [{}]}})", int(stage), performances));
  }
  standin::Player& Own() { return *server->NewestPlayer(); }
  // Goes by way of the present box, so that home is entered anew even if the player is already
  // there.
  void ComeHome() {
    Navigator().MoveToComponent("GameUi/PresentBox").Forget();
    Await("PresentBox/receive");
    MoveToHome(Navigator()).Forget();
  }
  /// Reads what the guide says, and whatever else is told, until there has been nothing for a while. How often it spoke.
  int Listen() {
    int heard = 0;
    double quiet = 0;
    // At most 600 steps of 0.1 seconds, which is one minute; six quiet seconds end it earlier.
    for (int frame = 0; frame < 600 && quiet < 6; ++frame) {
      for (auto* told : {"OkButton", "NewsPopWindow/next", "NewsPopWindow/close", "News/CancelButton"}) {
        // The result is ignored, because a button can be seen and still be covered by something
        // else.
        if (IsSeen(told)) (void)Hand::Tap(told);
      }
      // While the text fades in or out it isn't tapped, so one frame isn't counted twice.
      bool canBeRead = IsSeen("guideText") && Hand::Find("guideText").Parent().Opacity() == 1;
      bool isRead = canBeRead && Hand::Tap("guideText").empty();
      heard += isRead;
      // An open window counts as noise too, since the guide may be waiting for it to close.
      quiet = isRead || HasWindow() ? 0 : quiet + 0.1;
      engine.Pass(0.1);
    }
    EXPECT_FALSE(IsSeen("guideCover"));
    return heard;
  }
  /// As somebody who presses whatever is there, until the guide has been silent for a second. A story is another place.
  void Follow(bool isToSpeak) {
    bool hasSpoken = false;
    double quiet = 0;
    // Silence alone isn't enough: a guide that is to speak and hasn't yet is waited for, up to a
    // minute. One that speaks against expectation runs out the same minute and fails below.
    for (int frame = 0; frame < 600 && (quiet < 1 || hasSpoken != isToSpeak); ++frame) {
      hasSpoken |= IsSeen("guideText");
      bool isTold = IsSeen("guideCover"), isPressed = false;
      for (auto* told : {"guideText", "OkButton", "choice0", "playPerformanceButton", "response",
                         "TalkWindow/BackButton", "TalkWindow/CloseButton"}) {
        // Once a tap has succeeded the rest of the list is skipped, so there is at most one press
        // in a step, and earlier names go first.
        isPressed = isPressed || (IsSeen(told) && Hand::Tap(told).empty());
      }
      // The guide covers the page but offers nothing that can be pressed, so the player taps a
      // bare corner of the screen.
      if (isTold && !isPressed) Hand::TapAt({10, 10});
      quiet = isTold ? 0 : quiet + 0.1;
      engine.Pass(0.1);
    }
    if (hasSpoken != isToSpeak) Picture("guides_stuck");
    EXPECT_EQ(hasSpoken, isToSpeak);
  }
  /// Somebody who wants to get on.
  void PressOnTo(std::string_view wanted) {
    // The goal is looked for before each press, so that the player stops on reaching it and
    // doesn't press on past it.
    for (double passed = 0; passed < 60 && !IsSeen(wanted); passed += 0.1) {
      for (auto* told : {"guideText", "choice0", "advance", "OkButton", "playPerformanceButton"}) {
        if (IsSeen(told) && Hand::Tap(told).empty()) break;
      }
      engine.Pass(0.1);
    }
    EXPECT_TRUE(IsSeen(wanted)) << wanted << " did not come";
  }
  void ExpectFreeAtHome() {
    EXPECT_TRUE(IsSeen("menuButton"));
    // A guide switches the notices off while it speaks; left off, they would stay away for good.
    EXPECT_TRUE(Get<IGameNotificationsMessageBroker>().Enabled());
    Tap("footerQuest");
    engine.Pass(1);
    // This button belongs to home. That it is gone shows that the tap on the footer really led
    // away.
    EXPECT_FALSE(IsSeen("screenOnButton"));
  }
};

/// Where guides can stand, and what they can call there.
struct Place {
  // In `Places` this is a component's name without "GameUi/". In EveryEndLeadsSomewhere it is an
  // element whose disappearance shows that the screen has ended.
  const char* View;
  // The point that a performance has to name to be played there; it may differ from the view, as
  // one view can have several.
  const char* PerformAt;
  TutorialStageTypes Stage;
  std::vector<const char*> Callbacks;
};
constexpr auto ToHeader = "GUIDE_TriggerHeaderGuide", Progress = "GUIDE_PostTutorialProgress";

// Built at the first call and kept, so the reference stays valid.
const std::vector<Place>& Places() {
  static const std::vector<Place> all{
      {"MainQuest", "MainQuest", MiningIntro, {ToHeader, Progress}},
      {"MainQuest", "MainQuestCompleteShowHeader", ChapterRelease, {ToHeader, Progress}},
      {"QuestPreparation",
       "QuestPreparation",
       QuserPreparation,
       {"GUIDE_SetPartyForPositionChange", Progress, "GUIDE_DisableOrganizeNavigation",
        "GUIDE_EnableOrganizeNavigation", ToHeader}},
      {"IdleActivityWindow",
       "Mining",
       TutorialStageTypes::Mining,
       {ToHeader, "GUIDE_PostTutorialProgressMiningIntro", "GUIDE_DisableClose", "GUIDE_EnableClose"}},
      {"Shop", "ShopLimitedTime", ShopLimitedPoduct, {ToHeader}},
      {"CharacterList", "CharacterList", AffectionIntro, {"GUIDE_SetTutorialViewOption"}},
      {"CharacterDetail", "CharacterDetail", Module, {ToHeader, Progress}},
      {"CharacterDetail", "CharacterDetailInfoProfile", CharaDetailFeature, {ToHeader, Progress}},
      {"CharacterRoleTipsWindow", "CharacterRole", CharaDetailFeature, {"GUIDE_Wait2Seconds"}},
      {"Affection",
       "Affection",
       AffectionEnhance,
       {"GUIDE_ReceiveTutorialItem", "GUIDE_EnableNotification", "GUIDE_CharacterEpisode", "GUIDE_OpenFirstTalk",
        ToHeader, Progress}},
      {"SevenDaysMission", "SevenDaysMission", BeginnerMissions, {Progress}},
  };
  return all;
}

/// Each callback alone in every position, and after every other.
std::vector<std::string> GuidesAt(const Place& place) {
  // A callback gives 5 orders of frames, 2 uses at the start and one pair with each callback of
  // the place, itself included. A place with 2 callbacks thus yields 2 * (5 + 2 + 2) = 18 guides,
  // and one with 6 yields 78.
  std::vector<std::string> all;
  for (auto* callback : place.Callbacks) {
    auto call = Calls(callback);
    // The same callback in a frame that doesn't move on by itself: such a frame could hold the
    // player if nothing else released it.
    auto stays = fmt::format(R"({{"Callback": "{}", "DisableNextOnCallback": true}})", callback);
    for (auto& frames :
         {call, call + "," + Text, Text + std::string(",") + call, stays, Text + std::string(",") + stays}) {
      all.push_back(At(place.PerformAt, frames));
    }
    for (auto* frames : {"", Text}) all.push_back(At(place.PerformAt, frames, callback));
    for (auto* other : place.Callbacks) all.push_back(At(place.PerformAt, call + "," + Calls(other) + "," + Text));
  }
  return all;
}

}  // namespace

TEST_F(LeadOnWalk, EveryGuideLeadsOnOrEnds) {
  GoFar();
  auto& guide = Get<IGuideComponent>();
  for (auto& place : Places()) {
    auto& view = *Views::Find(std::string("GameUi/") + place.View);
    for (auto& performance : GuidesAt(place)) {
      SCOPED_TRACE(performance);
      // What the previous guide left waiting has to go first, or it would speak in this round.
      guide.Clear();
      Begin(place.Stage, performance);
      OpenScreen(Navigator(), view, SampleArgsOf(view)).Forget();
      engine.Pass(2);
      Follow(performance.contains("Text"));
      EXPECT_FALSE(IsSeen("guideCover"));
      // A point still pending would make the guide speak at some later place.
      EXPECT_THAT(guide.GetDebugInfo().PendingPerformAt, IsEmpty());
      // Views may open windows on top of one another; ten steps back are allowed to close them.
      for (int tries = 0; tries < 10 && HasWindow(); ++tries) {
        Hand::Back();
        engine.Pass(0.5);
      }
      EXPECT_FALSE(HasWindow());
      // Taking the lock succeeds only if no step of the guide still holds it.
      EXPECT_TRUE(Lock::TryAcquire(Lock::Component));
      // After a failure the guide may still cover the page, and the remaining combinations would
      // fail merely for that.
      if (HasFailure()) return;
    }
  }
  EXPECT_THAT(errors, IsEmpty());
}

/// A screen that ends where a guide may lead on from it ends in any case, also where a callback fails.
TEST_F(LeadOnWalk, EveryEndLeadsSomewhere) {
  const Place title{"logo",
                    "TitleEnd",
                    Episode0_1,
                    {"GUIDE_MoveToScenario", "GUIDE_MoveToMainQuest", "GUIDE_MoveToAffectionYorri",
                     "GUIDE_MoveToMaxAffectionCharacter", "GUIDE_MoveToDetailYorri", Progress}},
      story{"advance",
            "ScenarioEnd",
            Episode0_1,
            {"GUIDE_MoveToMainQuest", "GUIDE_PlayerName", Progress, "GUIDE_MoveToAffection", "GUIDE_PostRead"}};
  GoHome();
  auto play = [this](const Place& place, const std::string& performance) {
    SCOPED_TRACE(performance);
    Get<IGuideComponent>().Clear();
    // Made a string so that the letters are compared; two `const char*` would compare their
    // addresses.
    bool isStory = place.PerformAt == std::string("ScenarioEnd");
    if (!isStory) MoveToStartScene(Navigator()).Forget();
    if (!isStory) Await("startButton", 60);
    engine.Pass(1);
    // Comes after the title has appeared and before the start button or the story, so that the new
    // performance is known when the screen ends.
    Begin(place.Stage, performance);
    auto& lesson = *Get<IMemoryDB>().TutorialsMaster.GetByStageType[place.Stage];
    // The stage must have a story of its own, because the optional id is read without a check.
    if (isStory) Get<IEpisodeService>().MoveToScenario(*lesson.EpisodeMasterId, true).Forget();
    else Tap("startButton");
    // The screen has to be seen once; otherwise its absence further down could mean that it hadn't
    // come yet.
    Await(place.View);
    engine.Pass(1);
    for (int frame = 0; frame < 600 && (IsSeen(place.View) || IsSeen("guideCover")); ++frame) {
      for (auto* told : {"guideText", "OkButton", "choice0", "advance"}) {
        if (IsSeen(told) && Hand::Tap(told).empty()) break;
      }
      engine.Pass(0.1);
    }
    EXPECT_FALSE(IsSeen(place.View));
    // Leaves the next page time to load, so that a lock taken for the move is free again unless it
    // is stuck.
    engine.Pass(5);
    EXPECT_TRUE(Lock::TryAcquire(Lock::Component));
  };
  for (auto& place : {title, story}) {
    for (auto* callback : place.Callbacks) {
      play(place, At(place.PerformAt, Calls(callback)));
      play(place, At(place.PerformAt, Text, callback));
      if (HasFailure()) return Picture("guides_stuck");
    }
  }
  // Each also accepts an empty list. It allows this one error, from going to the page of a student
  // whom the story doesn't have, and no other.
  EXPECT_THAT(errors, testing::Each(testing::HasSubstr("characterMasterId must be set"))) << "it is nobody's story";
}

TEST_F(LeadOnWalk, OneOfSeveralSlotsIsToBePressed) {
  GoFar();
  // The frame has a hole, so the guide waits for a press on what the hole shows; tapping its text
  // doesn't dismiss it, as the next lines check.
  Teach(QuserPreparation, "QuestPreparation", R"({"Text": "ここ！", "Hole1": {"Name": "guideMemoryHole"}})");
  MoveTo(Navigator(), QuestPreparationArgs{.PartyId = Own().All<Party>().front()->Id}).Forget();
  Tap("guideText");
  EXPECT_TRUE(IsSeen("guideText"));
  // Several slots share what the hole points at, and pressing one of them is enough.
  Tap("memories/slot#0");
  engine.Pass(2);
  EXPECT_TRUE(IsSeen("MemoryOrganization"));
  EXPECT_FALSE(IsSeen("guideText"));
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(LeadOnWalk, TheTitleLeadsHomeWhateverIsSaidThere) {
  GoHome();
  // Speech before the game starts, speech at the end of the title, and a callback without speech,
  // which leaves nothing to tap.
  for (auto& [stage, performance] : {std::pair{Birthday, At("TitleGameStart", Text)},
                                     {AffectionIntro, At("TitleEnd", Text)},
                                     {AffectionIntro, At("TitleEnd", Calls("GUIDE_PostTutorialProgress"))}}) {
    SCOPED_TRACE(performance);
    MoveToStartScene(Navigator()).Forget();
    Await("startButton", 60);
    engine.Pass(1);
    Begin(stage, performance);
    Tap("startButton");
    if (performance.contains("Text")) Tap("guideText");
    Arrive();
  }
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(LeadOnWalk, AStoryThatHasEndedLeadsBack) {
  GoHome();
  for (auto& frames : {std::string(Text), Calls("GUIDE_PostRead")}) {
    SCOPED_TRACE(frames);
    Begin(Episode0_1, At("ScenarioEnd", frames));
    auto lesson = Get<IMemoryDB>().TutorialsMaster.GetByStageType[Episode0_1];
    // Counted beforehand, because the second round adds to the requests of the first.
    auto read = Asked("/read");
    Get<IEpisodeService>().MoveToScenario(*lesson->EpisodeMasterId, true).Forget();
    Await("advance");
    engine.Pass(2);
    PressOnTo("screenOnButton");
    // The end of the story and the callback could both report it as read; the server is to be told
    // once in either round.
    EXPECT_EQ(Asked("/read") - read, 1);
  }
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(LeadOnWalk, HomeIsReachedWithAndWithoutItsBonuses) {
  GoHome();
  constexpr auto Wait = "GUIDE_WaitLoginBonus", Receive = "GUIDE_ReceiveLoginBonus";
  // First without a new day, then with one. The clock moves on by 24 * 3600 seconds for each
  // performance, so that all three find a new day and not just the first.
  for (bool isNewDay : {false, true}) {
    for (auto& performance : {At("HomeStart", Text, Wait), At("HomeStart", Calls(Receive) + "," + Text),
                              At("HomeStart", Calls(Receive) + "," + Calls(Wait) + "," + Text)}) {
      SCOPED_TRACE(performance);
      Begin(AffectionTalk, performance);
      // The day has to turn before home is entered, since the visit is what brings its bonuses.
      if (isNewDay) server->Set().secondsAhead += 24 * 3600;
      ComeHome();
      // Windows that Listen closes aren't counted, so this is the guide's one sentence, neither
      // swallowed by the bonuses nor repeated.
      EXPECT_EQ(Listen(), 1);
      ExpectFreeAtHome();
    }
  }
  EXPECT_THAT(errors, IsEmpty());
}

/// They are asked for once more, and not for ever.
TEST_F(LeadOnWalk, NewsThatHangKeepNoGuideFromSpeaking) {
  GoHome();
  int asked = 0;
  // Decides for each address whether its answer is held back, and counts the requests for news in
  // passing.
  line.Holds = [&](auto& url) {
    bool isNews = url.ends_with("/announcements/articles");
    asked += isNews;
    return isNews;
  };
  Begin(AffectionTalk,
        At("HomeStart", Calls("GUIDE_ReceiveLoginBonus") + "," + Calls("GUIDE_WaitLoginBonus") + "," + Text));
  server->Set().secondsAhead += 24 * 3600;
  ComeHome();
  for (double passed = 0; passed < 30 && !IsSeen("guideText"); passed += 0.2) CloseWhatIsTold();
  EXPECT_EQ(Listen(), 1);
  ComeHome();
  asked = 0;
  // Five minutes at home would reveal a client that keeps asking for what hangs.
  engine.Pass(300);
  EXPECT_LE(asked, 2);
}

TEST_F(LeadOnWalk, TheHeaderSpeaksOnceAlsoWhereItsGuideAsksForItself) {
  GoHome();
  // The guide of the header calls at its start for the guide of the header, which would begin it
  // again and again if nothing stopped it.
  Begin(AffectionIntro, At("HeaderGuide", Text, "GUIDE_TriggerHeaderGuide"));
  Get<IHeaderComponent>().Guide();
  EXPECT_EQ(Listen(), 1);
  ExpectFreeAtHome();
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(LeadOnWalk, WhoeverWasLedToAStoryFindsThePageAgain) {
  GoHome();
  // Taught without Begin, so it names no stage in `ProgressTutorials`. The callback leads to the
  // story before the text can be read.
  Teach(AffectionIntro, R"({"Performances": [)" + At("Affection", Text, "GUIDE_CharacterEpisode") + "]}");
  auto& db = Get<IMemoryDB>();
  // A student without an episode of her own couldn't be led to one, so the first who has one is
  // taken.
  auto hasEpisode = [&](auto& student) {
    return bool(
        db.EpisodesMaster.First([&](auto& row) { return *row.CharacterMasterId == student.CharacterMasterId; }));
  };
  auto student = db.Characters.First(hasEpisode)->Id;
  Own().Edit(Own().Find<Character>(student), [](Character& own) { own.AffectionLevel = 50; });
  // The edit changed the server's row alone. A request follows it so that its answer can bring the
  // change to the client; the amount doesn't matter.
  Ask(PostApiDebugGiveMoney, 1);
  MoveTo(Navigator(), AffectionArgs{student}).Forget();
  Tap("TextModalWindow/OkButton");
  Await("advance", 60);
  engine.Pass(2);
  PressOnTo("Affection/guideSubmitHole");
  // Back on the page the same guide must not begin again, or it would lead to the story once more.
  EXPECT_EQ(Listen(), 0);
  EXPECT_FALSE(HasWindow());
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(LeadOnWalk, WhoeverHasTheLessonsProductBuysWhatTheyLike) {
  constexpr i64 Pack = 201;
  GoHome();
  Begin(ShopLimitedPoduct, At("ShopLimitedTime", Text) + "," + At("ShopLimitedTimeCompletePurcase", Text));
  auto& db = Get<IMemoryDB>();
  // A copy is changed and then written back with Update. This has to follow Begin, which sets up
  // the lesson.
  auto lesson = *db.TutorialsMaster.GetByStageType[ShopLimitedPoduct];
  lesson.ShopProductMasterId = Pack;
  db.Update({lesson});
  // The product that the lesson wants bought has been bought already, so the lesson can't be
  // finished by buying it.
  Own().Edit(Own().For<&ShopProduct::ShopProductMasterId>(Pack), [](ShopProduct& bought) { bought.BoughtCount = 100; });
  Ask(PostApiDebugGiveMoney, 1);
  MoveTo(Navigator(), ShopArgs{ShopCategoryTypes::LimitedTime}).Forget();
  Tap("guideText");
  // The first tap on a product brings the rest of the lesson, and the second opens the purchase.
  Tap("product#0");
  EXPECT_EQ(Listen(), 1) << "the rest of the lesson";
  Tap("product#0");
  Await("ShopProductPurchaseWindow");
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(LeadOnWalk, NobodyIsKeptInAWindowWhoCannotDoWhatItTeaches) {
  GoHome();
  auto& db = Get<IMemoryDB>();
  // Closing is forbidden at the start and would be allowed again by a performance that follows a
  // completed skip. Stage and record are both called Mining, hence the full names.
  Begin(TutorialStageTypes::Mining,
        At("Mining", Calls("GUIDE_DisableClose") + R"(, {"Text": "ここ！", "Hole1": {"Name": "guideSkipHole"}})") +
            "," + At("MiningCompleteSkip", Calls("GUIDE_EnableClose")));
  // With this many skips used today the skip can't be completed, so the performance that allows
  // closing doesn't come.
  Own().Edit(Own().Only<::Mining>(), [](::Mining& mine) { mine.TodaySkipCount = 99; });
  Ask(PostApiDebugGiveMoney, 1);
  Open(Navigator(), IdleActivityWindowArgs{}).Forget();
  Await("guideText");
  // The tap has to be refused here; two lines further on the same button has to work.
  EXPECT_NE(Hand::Tap("IdleActivityWindow/CancelButton"), "");
  Tap("guideSkipHole");
  Tap("IdleActivityWindow/CancelButton");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("IdleActivityWindow"));

  Begin(CharacterLimitBreak, At("CharacterLimitBreak", Text));
  auto student = Own().All<Character>().front();
  Own().Edit(student, [](Character& own) { own.CharacterRarity = CharacterRarities::LrPlus2; });
  // Without these cards her limit can't be broken, so the guide points at something that she can't
  // carry out.
  for (auto& item : Own().All<Item>()) {
    // An item may have no master row, so this is checked before its category is looked up.
    if (item->ItemMasterId && db.ItemsMaster[item->ItemMasterId]->Category == ItemCategories::CharacterLimitBreak) {
      Own().Edit(item, [](Item& card) { card.Stock = 0; });
    }
  }
  Ask(PostApiDebugGiveMoney, 1);
  MoveTo(Navigator(), CharacterDetailArgs{.CharacterId = student->Id}).Forget();
  Tap("guideLimitBreakHole");
  Await("LimitBreakWindow");
  engine.Pass(1);
  Tap("LimitBreakWindow/CancelButton");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("LimitBreakWindow"));
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(LeadOnWalk, WhatAGuidePointsAtCanBePressedAlsoWhereAnotherWaits) {
  GoHome();
  Begin(MiningIntro, At("MainQuest", R"({"Text": "ここ！", "Hole1": {"Name": "guideNormalQuestStartHole"}})"));
  auto& db = Get<IMemoryDB>();
  Tutorial seen = *db.Tutorials.First();
  // Stage n is bit n - 1 of the first number: for n = 3 the mask clears the value 4. This holds
  // for stages up to 32; later ones would need another number.
  seen.ClearedStages[0] &= ~(1 << (int(ChapterRelease) - 1));
  auto next = *db.TutorialsMaster.GetByStageType[ChapterRelease];
  next.EffectJson = EffectOf("MainQuestCompleteShowHeader", Text);
  // Makes the second guide wait on the client while the first one points at the start button. It
  // comes after Begin so that it isn't overwritten.
  db.Update({seen, next});
  MoveTo(Navigator(), MainQuestArgs{}).Forget();
  AwaitGuide("playPerformanceButton");
  Tap("startButton");
  engine.Pass(3);
  EXPECT_FALSE(IsSeen("startButton"));
  EXPECT_FALSE(IsSeen("guideText")) << "it would speak of the page before";
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(LeadOnWalk, NoticesWaitUntilTheGuideHasSpokenOfANewLevel) {
  GoHome();
  // The first performance makes the player press the button for a level, and the second speaks
  // once the level has come.
  Begin(LevelUp, At("CharacterDetailInfoProfile", R"({"Text": "ここ！", "Hole1": {"Name": "guideEnhanceHole"}})") +
                     "," + At("CharacterCompleteLevelUp", Text));
  Ask(PostApiDebugGiveMoney, 1'000'000);
  MoveTo(Navigator(), CharacterDetailArgs{.CharacterId = Own().All<Character>().front()->Id}).Forget();
  Await("guideText");
  Tap("guideEnhanceHole");
  // A level isn't sent at once with the tap, so its answer needs a moment before the guide can
  // speak of it.
  engine.Pass(3);
  EXPECT_EQ(TextOf("guideText"), "こんにちは");
  auto& notifications = Get<IGameNotificationsMessageBroker>();
  // The notices must wait until the text has been read, and go on right after it.
  EXPECT_FALSE(notifications.Enabled());
  Tap("guideText");
  engine.Pass(1);
  EXPECT_TRUE(notifications.Enabled());
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(LeadOnWalk, AListThatAGuideHasHeldMovesAgain) {
  GoFar();
  // Taught for a function and not for a stage; the button on the page starts it. No callback in it
  // allows scrolling again, so the end of the guide has to do that.
  Teach(UnlockFunctionTypes::VipRank, "Vip", Calls("GUIDE_DisableScroll") + "," + Text);
  MoveTo(Navigator(), VipArgs{}).Forget();
  Tap("GuideButton");
  Await("guideText");
  EXPECT_FALSE(Hand::Find("guidePerkHole").Get("enabled").AsBool());
  Tap("guideText");
  EXPECT_TRUE(Hand::Find("guidePerkHole").Get("enabled").AsBool());
  EXPECT_THAT(errors, IsEmpty());
}

/// Whoever presses start wants to play.
TEST_F(LeadOnWalk, AGuideThatLeadsInACircleIsNotFollowedForEver) {
  constexpr i64 Nowhere = 99'999, First = 91;  // stories
  // Leads from the title into the story. The comma at its end joins it to the performance that
  // follows.
  const auto toStory = At("TitleEnd", Calls("GUIDE_MoveToScenario")) + ",";
  GoHome();
  auto& db = Get<IMemoryDB>();
  auto leadsHome = [&](const char* what, i64 story, const std::string& performances) {
    SCOPED_TRACE(what);
    MoveToStartScene(Navigator()).Forget();
    Await("startButton", 60);
    engine.Pass(1);
    Begin(EpisodeYorri, performances);
    // Begin has to run first: the story is then exchanged in a copy of the lesson, which is
    // written back to the client.
    auto lesson = *db.TutorialsMaster.GetByStageType[EpisodeYorri];
    lesson.EpisodeMasterId = story;
    db.Update({lesson});
    // The guide may throw the player back to the title once; the second start has to lead home.
    for (int starts = 0; starts < 2 && !IsSeen("screenOnButton"); ++starts) {
      Await("startButton");
      engine.Pass(1);
      Tap("startButton");
      engine.Pass(3);
      // Presses through the story for up to 100 seconds, until either the title or home is there.
      for (int i = 0; i < 1000 && !IsSeen("startButton") && !IsSeen("screenOnButton"); ++i) {
        for (auto* told : {"choice0", "advance", "OkButton"}) {
          if (IsSeen(told) && Hand::Tap(told).empty()) break;
        }
        engine.Pass(0.1);
      }
    }
    Arrive();
  };
  // Has to come before the scene is defined below, since this case needs a story that has none.
  leadsHome("a story without scenes", Nowhere, toStory + At("ScenarioEnd", Text));
  SceneMaster scene{.Id = Nowhere, .EpisodeMasterId = Nowhere};
  // Server and client both get to know the scene, but no script belongs to it, so the story fails
  // at a later step than before.
  server->Define(scene);
  db.Update({EpisodeMaster{.Id = Nowhere}, scene});
  leadsHome("a story without a script", Nowhere, toStory + At("ScenarioEnd", Text));
  leadsHome("a student's story that is nobody's", First, toStory + At("ScenarioEnd", Calls("GUIDE_MoveToAffection")));
}

/// The frame may have no number, or the player leaves out the rest of the story.
TEST_F(LeadOnWalk, WhatWaitsForAFrameThatDoesNotComeIsToldAtTheEndOfItsStory) {
  GoHome();
  MoveToStartScene(Navigator()).Forget();
  Await("startButton", 60);
  engine.Pass(1);
  // From the title into the story, a sentence at a certain frame, and then on to the main quest.
  Begin(Episode0_4, At("TitleEnd", Calls("GUIDE_MoveToScenario")) + "," + At("ScenarioFlipFrame", Text) + "," +
                        At("ScenarioEnd", Calls("GUIDE_MoveToMainQuest")));
  auto& db = Get<IMemoryDB>();
  auto lesson = *db.TutorialsMaster.GetByStageType[Episode0_4];
  // Without a number no frame can set off the second performance, so the end of the story has to
  // catch up on it.
  lesson.SceneFrameOrder = {};
  db.Update({lesson});
  Tap("startButton");
  Await("advance");
  engine.Pass(2);
  for (int i = 0; i < 1000 && !IsSeen("guideText"); ++i) {
    (void)Hand::Tap(IsSeen("choice0") ? "choice0" : "advance");
    engine.Pass(0.1);
  }
  Tap("guideText");
  // The text told late must not displace the callback at the end, which still leads to the main
  // quest.
  Await("playPerformanceButton");
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(LeadOnWalk, WhatIsSaidAfterAWindowHasClosedIsReadOnThePage) {
  GoHome();
  // The first frame asks for the window to be closed and the second has no hole. It remains to be
  // read when its window is already gone.
  Begin(CharaDetailFeature,
        At("CharacterAttribute",
           R"({"Text": "とじて！", "Hole1": {"Name": "guideCloseButtonHole"}}, )" + std::string(Text)));
  MoveTo(Navigator(), CharacterDetailArgs{.CharacterId = Own().All<Character>().front()->Id}).Forget();
  Tap("guideAttributeButtonHole");
  Await("guideText");
  Tap("TipsWindow/CancelButton");
  engine.Pass(1);
  EXPECT_FALSE(HasWindow());
  EXPECT_EQ(TextOf("guideText"), "こんにちは");
  Tap("guideText");
  engine.Pass(1);
  // The window is opened again to show that the guide counts as finished, although it ended
  // outside the window.
  Tap("guideAttributeButtonHole");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("guideText")) << "it has been read";
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(LeadOnWalk, NobodyIsToldTwiceWhatAWindowHasSaid) {
  GoHome();
  Begin(CharaDetailFeature, At("CharacterAttribute", Text));
  // The report of progress is held up, so the window is opened again while the server may not know
  // yet that the guide was read. The client has to remember it by itself.
  line.Detour = [](auto& url) { return url.contains("/tutorial/progress") ? 10 : 0; };
  MoveTo(Navigator(), CharacterDetailArgs{.CharacterId = Own().All<Character>().front()->Id}).Forget();
  Tap("guideAttributeButtonHole");
  Await("guideText");
  engine.Pass(1);
  Tap("guideText");
  Tap("TipsWindow/CancelButton");
  engine.Pass(1);
  Tap("guideAttributeButtonHole");
  Await("TipsWindow");
  // Leaves a guide that would start late the time to appear.
  engine.Pass(5);
  EXPECT_FALSE(IsSeen("guideText"));
  EXPECT_THAT(errors, IsEmpty());
}
