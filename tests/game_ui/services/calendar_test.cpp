/*
 * Checks the rules that depend on the date: when events, exchanges, missions, login bonuses and
 * home speeches are open, waiting or over. A test writes records with db.Update, where a record
 * replaces an earlier one of the same type and Id, and then asks the service under test. Dates are
 * mostly offsets from time.Date, so a boundary case is one where a start or an end equals the
 * present moment. For events, two small fakes take the place of the player's progress on the map
 * and of navigation, so that a test can set the first and read back the second.
 */
#include "api/records/account.h"
#include "api/records/event.h"
#include "api/records/exchange.h"
#include "api/records/home.h"
#include "api/records/login_bonus.h"
#include "api/records/maze.h"
#include "api/records/mission.h"
#include "api/records/quest.h"
#include "api/records/shop.h"
#include "api/records/vip.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/services/event_service.h"
#include "game_ui/services/home_speech_service.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/login_bonus_service.h"
#include "game_ui/services/mission_service.h"
#include "game_ui/services/perk_service.h"
#include "tests/game_ui/services/rules_test.h"

using testing::ElementsAre;
using testing::FieldsAre;

namespace {

// Answers two questions about progress from plain fields, so a test needs no quest records to say
// what the player has cleared. The rest of LocationService is inherited and still works on db.
struct Locations : LocationService {
  using LocationService::LocationService;
  i64 ClearedEvent{};
  // Null until a test sets it, which is how a player with no accessible node looks to the service.
  one<LocationNodeMaster> Furthest;
  AccessibleLocationNode MaxAccessibleLocationNode(i64) const override { return {.Node = Furthest}; }
  bool IsClearedAllNormalEventQuest(i64 event) const override { return event == ClearedEvent; }
};

/// Where the player was led, and which button they press in windows.
struct Navigator : IGameNavigator {
  struct Window : UcsComponent {
    // The service waits on this controller through WaitedOn, so closing it is what ends the
    // window.
    Controller<TextModalResult> Controller;
    ControllerBase& WaitedOn() override { return Controller; }
  };
  TextModalResult Answer{};
  std::vector<std::string> Keys;
  i64 Group{};
  Task<> MoveToComponent(std::string key, ArgsPtr args, Flags) override {
    Keys.push_back(key);
    // The group is read from NewStoryQuestArgs, so this fake only suits navigation that carries
    // those arguments.
    Group = args.As<NewStoryQuestArgs>()->EventGroupMasterId;
    co_return;
  }
  Task<> MoveToScene(std::string, ArgsPtr, Flags) override { co_return; }
  Task<> MoveBack(int) override { co_return; }
  bool IsInFront(const ArgsPtr&) const override { return true; }
  void ClearNavigationStack() override {}
  Task<> ShowWindow(std::string key, ArgsPtr, Flags, WaitForEnd waitForEnd) override {
    Keys.push_back(key);
    Window window;
    // The wait has to be set up before Close, so that there is a pending end for the answer to
    // complete. The window is a local of the coroutine and stays alive until that end has been
    // awaited. Nothing here suspends for long, which lets the tests expect a finished task right
    // after the call.
    auto end = waitForEnd(window, {});
    window.Controller.Close(Answer);
    co_await std::move(end);
  }
};

}  // namespace

/// It is noon on the first of May 2024.
struct CalendarTest : RulesTest {
  // Steps of exactly 24 hours from time.Date, negative for the past. The clock is read at each
  // call, so the same argument gives another moment once a test has moved time.Date.
  Instant InDays(int days) const { return time.Date + std::chrono::hours(24 * days); }
};

// The service is built from the two fakes, so they are declared before it. Tests steer it by
// changing their fields between calls.
struct EventTest : CalendarTest {
  Locations locations{db, time};
  Navigator navigator;
  EventService service{db, time, locations, navigator};
};

// The matched fields are whether the event can be accessed, a short label, a longer message and a
// last flag.
TEST_F(EventTest, AClosedEventTellsWhy) {
  auto access = [&](opt<Instant> start, opt<Instant> close) {
    db.Update({EventMaster{.Id = 1, .Type = EventTypes::EventQuest, .StartDate = start, .QuestCloseDate = close}});
    return service.CanAceessEvent(1);
  };
  EXPECT_THAT(access(InDays(-1), InDays(1)), FieldsAre(true, "", "", false));
  EXPECT_THAT(access(InDays(-1), {}), FieldsAre(true, "", "", false));
  EXPECT_THAT(access(InDays(-2), InDays(-1)), FieldsAre(false, "開催終了", "イベントが終了しています", false));
  // A close date in the past wins over a start in the future, so the event counts as ended and not
  // as upcoming.
  EXPECT_THAT(access(InDays(2), InDays(-1)), FieldsAre(false, "開催終了", "イベントが終了しています", false));
  // The start is two days and 90 minutes ahead. The label shows its date, the third of May, and
  // the message counts whole hours, so 90 minutes become one hour.
  EXPECT_THAT(access(InDays(2) + std::chrono::minutes(90), {}),
              FieldsAre(false, "2024/05/03 開催予定", "2日1時間後に解放されます", false));
  // Without a start date the event is still to come, but there is no date to print and no time to
  // count.
  EXPECT_THAT(access({}, {}), FieldsAre(false, "開催予定", "", false));
}

// Challenges and stories of a group are paired by their order in time. By start date challenge 2
// comes before 1, and story 4 before 3, so 2 goes with 4 as the first half and 1 with 3 as the
// second. The ids run against the dates, so ordering by id would swap the halves. Event 5 is the
// oldest story but has no group, and must not be taken for the first half.
TEST_F(EventTest, AChallengeOpensWithTheStoryOfItsHalf) {
  auto event = [&](i64 id, EventTypes type, int start) {
    return EventMaster{.Id = id, .EventGroupMasterId = 9, .Type = type, .StartDate = InDays(start)};
  };
  db.Update({event(1, EventTypes::Challenge, -1), event(2, EventTypes::Challenge, -4),
             event(3, EventTypes::EventQuest, -2), event(4, EventTypes::EventQuest, -5),
             EventMaster{.Id = 5, .Type = EventTypes::EventQuest, .StartDate = InDays(-9)}});
  locations.ClearedEvent = 4;
  EXPECT_THAT(service.CanAceessEvent(2), FieldsAre(true, "ストーリークエスト前半\nクリアで解放",
                                                   "ストーリークエスト前半クリアで解放されます", true));
  // Story 4 is still the cleared one, and it opens only the challenge of its own half.
  EXPECT_FALSE(service.CanAceessEvent(1).CanAccess);
  locations.ClearedEvent = 3;
  EXPECT_THAT(service.CanAceessEvent(1), FieldsAre(true, "ストーリークエスト後半\nクリアで解放",
                                                   "ストーリークエスト後半クリアで解放されます", false));
  // Both questions take the id of the group, not that of an event.
  EXPECT_TRUE(service.IsChallengeEvent(9));
  EXPECT_FALSE(service.IsNewStoryEvent(9));
}

// The stored quantity of 10 already includes the points just added, so the story opens if its
// number lies above the old total and not above the new one. With 3 added the total went from 7 to
// 10 and passed 8. With 2 added it was 8 before, so that story was open already. A story at 11 is
// still out of reach.
TEST_F(EventTest, PointsOpenAStoryWhenTheyReachItsNumber) {
  db.Update({EventMaster{.Id = 1, .EventGroupMasterId = 9}, LocationMaster{.Id = 2, .EventMasterId = 1},
             LocationUnlockPointMaster{.Id = 3, .EventMasterId = 1},
             LocationUnlockPoint{.Id = 4, .LocationUnlockPointMasterId = 3, .Quantity = 10}});
  // No furthest node has been set yet, so there is nothing to unlock.
  EXPECT_FALSE(service.IsNewStoryUnlockedByUnlockPoint(9, 3));
  for (auto [required, added, isOpened] : {std::tuple(8, 3, true), {10, 1, true}, {8, 2, false}, {11, 9, false}}) {
    locations.Furthest = LocationNodeMaster{.RequiredUnlockPoint = required};
    EXPECT_EQ(service.IsNewStoryUnlockedByUnlockPoint(9, added), isOpened) << required;
  }
}

// The window is shown in both calls, and only the answer Ok leads on to the quest. Keys keeps
// growing over the two calls, which is why the second check looks at its last entry.
TEST_F(EventTest, ThePlayerMayGoToTheNewStoryAtOnce) {
  EXPECT_TRUE(service.OpenUnlockedNewStoryQuest(9).IsDone());
  EXPECT_THAT(navigator.Keys, ElementsAre("GameUi/UnlockFeatureWindow"));
  navigator.Answer = TextModalResult::Ok;
  EXPECT_TRUE(service.OpenUnlockedNewStoryQuest(9).IsDone());
  EXPECT_EQ(navigator.Keys.back(), "GameUi/NewStoryQuest");
  EXPECT_EQ(navigator.Group, 9);
}

// Rewards can be received between the close of the quests and the end of the group. With the close
// a day ahead the quests still run, and with the end a day past it is too late.
TEST_F(EventTest, RewardsOutliveTheQuestsAndExchangesHaveBothDates) {
  auto group = [&](int close, int end) {
    db.Update({EventGroupMaster{.Id = 1, .QuestCloseDate = InDays(close), .EndDate = InDays(end)}});
    return service.IsRewardReceivablePeriod(1);
  };
  EXPECT_TRUE(group(-1, 1));
  EXPECT_FALSE(group(1, 2));
  EXPECT_FALSE(group(-2, -1));

  auto exchange = [&](ExchangeTypes type, opt<Instant> end) {
    db.Update({ExchangeMaster{.Id = 1, .Type = type, .StartDate = InDays(-1), .EndDate = end}});
    return service.HasActiveEventExchange();
  };
  EXPECT_TRUE(exchange(ExchangeTypes::Event, InDays(1)));
  // An event exchange without an end date isn't counted as active, although it has started.
  EXPECT_FALSE(exchange(ExchangeTypes::Event, {}));
  EXPECT_FALSE(exchange(ExchangeTypes::Daily, InDays(1)));
}

struct MissionTest : CalendarTest {
  MissionService service{db, time};
};

// Guides are tried by Order, not by Id, and a guide is passed over once its mission's
// ClearedStageOrder has reached its stage. Guide 3 would come first but its stage doesn't exist,
// so it has to be skipped without ending the search.
TEST_F(MissionTest, TheGuideShowsTheFirstMissionThatIsLeft) {
  db.Update({
      MissionMaster{.Id = 1, .Description = "[:param]回クリアしよう", .JumpType = JumpTypes::Maze, .TargetId = 5},
      MissionStageMaster{.Id = 11, .MissionMasterId = 1, .MissionStageOrder = 1, .Description = "はじめよう"},
      MissionStageMaster{.Id = 12, .MissionMasterId = 1, .MissionStageOrder = 2, .StageGoalValue = 1500},
      MissionGuideMaster{.Id = 1, .MissionStageMasterId = 12, .Order = 2},
      MissionGuideMaster{.Id = 2, .MissionStageMasterId = 11, .Order = 1},
      MissionGuideMaster{.Id = 3, .MissionStageMasterId = 99, .Order = 0},  // there is none
  });
  // Stage 11 has its own description, which is preferred to that of the mission.
  EXPECT_EQ(service.CreateGuideMissionArgs()->Description, "はじめよう");
  db.Update({Mission{.Id = 1, .MissionMasterId = 1, .ClearedStageOrder = 1}});
  // Stage 12 has no description, so the mission's is used, with its goal of 1500 put in for the
  // parameter and grouped by thousands. The jump type and target come from the mission as well.
  EXPECT_THAT(*service.CreateGuideMissionArgs(),
              FieldsAre("1,500回クリアしよう", opt<JumpTypes>(JumpTypes::Maze), opt<i64>(5)));
  db.Update({Mission{.Id = 1, .MissionMasterId = 1, .ClearedStageOrder = 2}});
  EXPECT_FALSE(service.CreateGuideMissionArgs());
}

// A group runs from its start up to but not including its end: group 1 starts at this very moment
// and counts, while group 2 ends at it and doesn't. Within the period, a group is dropped when the
// last stage of its missions has been received. Group 3 has received stage 1 of 2 and stays, group
// 4 has received 2 of 2 and goes.
TEST_F(MissionTest, ARunOfSeveralDaysLastsUntilItsLastReward) {
  auto group = [&](i64 id, int start, int end) {
    return GradualMissionGroup{
        .Id = id, .GradualMissionGroupMasterId = id, .StartDate = InDays(start), .EndDate = InDays(end)};
  };
  auto received = [](i64 mission, i32 order) {
    return Mission{.Id = mission, .MissionMasterId = mission, .RewardReceivedStageOrder = order};
  };
  db.Update({group(1, 0, 1), group(2, -1, 0), group(3, -1, 1), group(4, -1, 1),
             MissionMaster{.Id = 1, .GradualMissionGroupMasterId = 1},
             MissionMaster{.Id = 2, .GradualMissionGroupMasterId = 2},
             MissionMaster{.Id = 3, .GradualMissionGroupMasterId = 3},
             MissionMaster{.Id = 4, .GradualMissionGroupMasterId = 4},
             MissionStageMaster{.Id = 1, .MissionMasterId = 3, .MissionStageOrder = 2},
             MissionStageMaster{.Id = 2, .MissionMasterId = 4, .MissionStageOrder = 2}, received(3, 1),
             received(4, 2)});
  EXPECT_THAT(IdsOf(service.GetProcessingGradualMissionGroups()), ElementsAre(1, 3));
  // Mission 5 belongs to group 4 only by way of a day, so the service has to look at the missions
  // of the days too.
  db.Update({GradualMissionMaster{.Id = 1, .GradualMissionGroupMasterId = 4, .Days = 1},
             MissionMaster{.Id = 5, .GradualMissionMasterId = 1},
             MissionStageMaster{.Id = 3, .MissionMasterId = 5, .MissionStageOrder = 1}});
  EXPECT_THAT(IdsOf(service.GetProcessingGradualMissionGroups()), ElementsAre(1, 3, 4)) << "a day has something left";
}

// A daily reward waits when the count has reached the stage's goal, here 3 of 3. It stops
// mattering when the daily points reach the highest goal of the point missions: 99 points are
// below 100 and the reward still counts, with 100 it doesn't.
TEST_F(MissionTest, ARewardWaitsOnlyWhileItMatters) {
  auto mission = MissionMaster{.Id = 1, .Category = MissionCategories::Daily};
  auto progress = Mission{.Id = 1, .MissionMasterId = 1, .CurrentStageId = 1, .CurrentCount = 3};
  db.Update({mission, progress, MissionStageMaster{.Id = 1, .MissionMasterId = 1, .StageGoalValue = 3},
             MissionMaster{.Id = 2, .Category = MissionCategories::DailyMissionPoint},
             MissionStageMaster{.Id = 2, .MissionMasterId = 2, .StageGoalValue = 50},
             MissionStageMaster{.Id = 3, .MissionMasterId = 2, .StageGoalValue = 100},
             MissionPointMaster{.Id = 1, .Type = MissionPointTypes::DailyMission}});
  auto daily = [&] { return service.ExistsUnreceivedMission({MissionCategories::Goal, MissionCategories::Daily}); };
  EXPECT_TRUE(daily());
  EXPECT_FALSE(service.ExistsUnreceivedMission({MissionCategories::Goal}));

  db.Update({MissionPoint{.Id = 1, .MissionPointMasterId = 1, .Quantity = 99}});
  EXPECT_TRUE(daily());
  db.Update({MissionPoint{.Id = 1, .MissionPointMasterId = 1, .Quantity = 100}});
  EXPECT_FALSE(daily());
  // The points go back to zero, so that the next two results can only come from the end date and
  // from the count.
  db.Update({MissionPoint{.Id = 1, .MissionPointMasterId = 1}});

  // The end is exclusive, so a mission that ends now has no waiting reward.
  mission.EndDate = InDays(0);
  db.Update({mission});
  EXPECT_FALSE(daily());
  mission.EndDate = InDays(1);
  progress.CurrentCount = 2;
  db.Update({mission, progress});
  EXPECT_FALSE(daily());
}

// A missed day only raises the badge if a perk allows additional collections. Here the perk is
// reached from the subscription through its reward to the perk group, and its value allows two.
TEST_F(CalendarTest, AMissedLoginBonusWaitsWhileThePlayerMayCollectIt) {
  PerkService perks(db);
  LoginBonusService service(db, time, perks);
  LoginBonusMaster month{.Id = 1, .Type = LoginBonusTypes::Month, .EndDate = InDays(1)};
  db.Update({month, LoginBonus{.Id = 1, .LoginBonusMasterId = 1, .CollectableDays = {{2, 3}}}});
  EXPECT_FALSE(service.HasActiveBadge());

  db.Update(
      {PerkMaster{.Id = 1, .PerkGroupMasterId = 1, .Type = AdditionalPerkTypes::CollectLoginBonusCount, .Value = 2},
       SubscriptionRewardMaster{.Id = 1, .PerkGroupMasterId = 1, .SubscriptionMasterId = 1},
       Subscription{.Id = 1, .SubscriptionMasterId = 1}});
  EXPECT_TRUE(service.HasActiveBadge());
  // One of two additional collections is used in both cases, so CollectedCount makes the
  // difference. Days 2 and 3 are collectable: a count of 3 leaves nothing, a count of 2 leaves the
  // third day.
  db.Update({LoginBonusCollection{.Id = 1, .LoginBonusMasterId = 1, .CollectedCount = 3, .AdditionalCount = 1}});
  EXPECT_FALSE(service.HasActiveBadge());
  db.Update({LoginBonusCollection{.Id = 1, .LoginBonusMasterId = 1, .CollectedCount = 2, .AdditionalCount = 1}});
  EXPECT_TRUE(service.HasActiveBadge());
  time.Date = InDays(1);
  EXPECT_FALSE(service.HasActiveBadge());
  // Asked about one given bonus, the service doesn't look at its end date, so callers of this
  // overload have to do that themselves.
  EXPECT_TRUE(service.HasActiveBadge(month));
}

// A season compares month and day only, so dates given for 2020 hold in 2024, and its last day is
// included. The season from 20 December to 10 January runs over the turn of the year, so its end
// comes before its start in the calendar. The background matters too: greetings and birthdays are
// for a standing character, the movement speech is for an animated one.
TEST_F(CalendarTest, CharactersSpeakOfTheDay) {
  HomeSpeechService service(db, time);
  db.Update({Account{.Id = 1, .BirthdayMonth = 2, .BirthdayDay = 29}});
  using enum HomeSpeechTypes;
  using enum HomeBackgroundTypes;
  auto day = [](const char* date) { return opt<Instant>(*FromIso(date)); };
  auto season = [&](const char* first, const char* last) {
    return HomeSpeechMaster{
        .Type = Season, .CharacterMasterId = 7, .OpenMonthDay = day(first), .EndMonthDay = day(last)};
  };
  auto winter = season("2020-12-20", "2020-12-31"), newYear = season("2020-12-20", "2021-01-10");
  HomeSpeechMaster birthday{.Type = Birthday, .CharacterMasterId = 7},
      greeting{.Type = BaseSpeech, .CharacterMasterId = 7}, movement{.Type = AnimationSpeech2, .CharacterMasterId = 7};
  struct {
    const char* Today;
    const HomeSpeechMaster& Speech;
    HomeBackgroundTypes Background;
    bool IsValid;
  } cases[] = {
      {"2024-12-19", winter, CharacterStand, false},   {"2024-12-20", winter, CharacterStand, true},
      {"2024-12-31", winter, CharacterStand, true},    {"2025-01-01", winter, CharacterStand, false},
      {"2024-12-31", newYear, CharacterStand, true},   {"2025-01-10", newYear, CharacterStand, true},
      {"2025-01-11", newYear, CharacterStand, false},  {"2024-02-29", birthday, CharacterStand, true},
      {"2024-02-28", birthday, CharacterStand, false}, {"2024-02-29", birthday, CharacterAnimation, false},
      {"2024-02-29", greeting, CharacterStand, true},  {"2024-02-29", greeting, MemoryIllustration, false},
      {"2024-02-29", movement, CharacterStand, false}, {"2024-02-29", movement, CharacterAnimation, true},
  };
  for (auto& expected : cases) {
    time.Date = *FromIso(expected.Today);
    EXPECT_EQ(service.IsValidSpeech(expected.Speech, 7, expected.Background), expected.IsValid) << expected.Today;
  }
  // The speech belongs to character 7, so it isn't valid for another one.
  EXPECT_FALSE(service.IsValidSpeech(greeting, 8, CharacterStand));

  // The day begins with midnight in the game's zone.
  SetGameZone("Asia/Tokyo");
  // Tokyo is nine hours ahead of UTC, so this is midnight on 29 February there while the UTC date
  // is still the 28th.
  time.Date = *FromIso("2024-02-28T15:00:00Z");
  EXPECT_TRUE(service.IsValidSpeech(birthday, 7, CharacterStand));
}
