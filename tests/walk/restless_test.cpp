/*
 * Plays the game by chance through its own screens and fails on errors, dead ends and rows where
 * client and server disagree. Play seeds the dice, lets the player in and repeats random touches
 * in rounds of 60, each of which must end at home. After the last round the line is mended,
 * waiting notices are worked off, and the client's tables are compared with the server's. Presses
 * draw on `chance`, while a bad line has a generator of its own from the same seed. Environment
 * variables choose the seed, the length, the kind of player, where to begin and how fast the line
 * is.
 */
#include <array>
#include <deque>
#include <map>
#include <random>

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "api/records/json.h"
#include "api/store/memory_db.h"
#include "base/json.h"
#include "engine/device.h"
#include "game_ui/services/notifications_broker.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/watch.h"
#include "ui_framework/views.h"

namespace {

// A variable that is not set comes out as an empty string, which Play takes for "nothing special
// was asked for".
std::string Word(const char* name) {
  auto* text = std::getenv(name);
  return text ? text : "";
}
// The usual value holds only while the variable is not set. One that is set to something without a
// number, such as `abc`, counts as 0, since atoi gives that.
int Setting(const char* name, int usual) {
  auto* text = std::getenv(name);
  return text ? std::atoi(text) : usual;
}

/// Somebody who presses, drags and types whatever there is, without reading any of it. `tools/restless` lets them play
/// for longer.
struct RestlessPlayer : Watch {
  // The whole run hangs on the order of draws. One more or one less call of Below, even for
  // something small, makes the same seed play another game from there on.
  std::mt19937 chance;
  std::deque<std::string> last;  // what was done

  RestlessPlayer() {
    // Pages that are opened by chance get a yes and stay closed. The answer is set for the device
    // and not for this object, so the destructor has to take it back.
    Device::SetBrowser([](auto&) { return true; });
  }
  ~RestlessPlayer() override { Device::SetBrowser({}); }

  void Play(bool isLineBad);
  void BreakLine(unsigned seed);
  void BecomeRich();
  void ArriveAsNewPlayer();
  void BeginOn(const std::string& part);

  // Gives 0 to most - 1, so `Below(100) < 6` holds about six times in a hundred. `most` must be
  // above 0, as a remainder by zero is undefined.
  int Below(int most) { return static_cast<int>(chance() % static_cast<unsigned>(most)); }

  // Climbs to the canvas and puts each name in front of what it has, leaving out those without
  // one: a `label` in a nameless box in `Shop` becomes `Shop/label`. Nothing at all gives an empty
  // string.
  static std::string NameOf(Element element) {
    std::string name;
    for (; element && element.Name() != "canvas"; element = element.Parent()) {
      if (!element.Name().empty()) name = element.Name() + (name.empty() ? "" : "/" + name);
    }
    return name;
  }

  /// One of the things that could be touched, each as likely as the next.
  std::optional<Vec2> SomePlace() {
    // Looks at the middle of each cell of a grid. A canvas of 1920 by 1080 gives cells of 60 by
    // 60, the first looked at in (30, 30), so what is smaller than a cell may lie between the
    // points and not be found.
    constexpr int Columns = 32, Lines = 18;
    auto size = engine.Canvas().Size();
    std::map<std::string, std::vector<Vec2>> places;
    for (int column = 0; column < Columns; ++column) {
      for (int line = 0; line < Lines; ++line) {
        Vec2 point{(column + 0.5) * size.X / Columns, (line + 0.5) * size.Y / Lines};
        auto top = engine.TopmostAt(point);
        if (!top) continue;
        auto at = top.Size();
        // Things with the same path and the same whole size share one entry, so a list of equal
        // tiles weighs no more than a single button.
        places[NameOf(top) + std::to_string(int(at.X)) + std::to_string(int(at.Y))].push_back(point);
      }
    }
    // Must come before the draw, which cannot choose among none.
    if (places.empty()) return {};
    // Draws a thing first and one of its points afterwards. Drawing among all points at once would
    // favour whatever is large: a backdrop with 400 points would nearly always win over a button
    // with one.
    auto& chosen = std::next(places.begin(), Below(static_cast<int>(places.size())))->second;
    return chosen[std::size_t(Below(static_cast<int>(chosen.size())))];
  }

  void Note(std::string what) {
    last.push_back(std::move(what));
    // Twelve steps are enough to print with a failure; the oldest makes room.
    if (last.size() > 12) last.pop_front();
  }
  // One number from 0 to 99 decides: below 6 goes back, 6 to 15 drags, 16 to 25 taps twice, the
  // rest taps once. Where nothing can be touched, it goes back whatever was drawn. Each step is
  // noted before it is done, since afterwards something else may lie at that point and give its
  // name.
  void DoSomething() {
    auto place = SomePlace();
    auto what = Below(100);
    if (!place || what < 6) {
      Note("back");
      Hand::Back();
    } else if (what < 16) {
      Note("drags " + NameOf(engine.TopmostAt(*place)));
      Hand::DragAt(*place, {double(Below(1200) - 600), double(Below(800) - 400)});
    } else {
      bool isTwice = what < 26;
      Note((isTwice ? "taps twice " : "taps ") + NameOf(engine.TopmostAt(*place)));
      Hand::TapAt(*place);
      if (isTwice) {
        // Half of the second taps follow after 0.05 seconds, the others after 0.2 to 0.39, so they
        // meet the first tap's effect at different stages.
        engine.Pass(Below(2) ? 0.05 : 0.2 + Below(20) / 100.0);
        Hand::TapAt(*place);
      }
      // Only 95 to 99 get here, which are single taps. The longer text carries a tag and a
      // placeholder, so a place that reads what players write as markup or as a format gets
      // something to stumble over.
      if (what > 94) Hand::Write(Below(2) ? "7" : "文化祭 <b>{0}");
    }
    LookOn(Below(4) ? 0.2 : 1.5);
  }

  // The button of home may be seen behind something that can be closed, which does not count as
  // being there.
  bool IsHome() { return IsSeen("screenOnButton") && !IsSeen("BackGroundCloseButton"); }
  /// Whatever is shown, it ends, or leads back.
  bool FindsHome() {
    // Takes turns between agreeing, going back, the button for home and a random step, which helps
    // where the other three lead nowhere. The random steps draw on `chance` too, so a longer
    // search changes the presses that follow it.
    for (int tries = 0; tries < 200; ++tries) {
      if (IsHome()) return true;
      // Gives a download up to 60 steps of 60 seconds, but stops as soon as a window stands there,
      // since that may wait for an answer.
      for (int minutes = 0; minutes < 60 && IsSeen("AssetBatchDownload") && !HasWindow(); ++minutes) engine.Pass(60);
      // Reads a story to its end. Tap gives an empty string when it worked, so a tap that fails
      // ends the loop as well.
      for (int lines = 0; lines < 300 && IsSeen("advance") && Hand::Tap("advance").empty(); ++lines) engine.Pass(0.5);
      switch (tries % 4) {
        case 0: Hand::Tap("OkButton"); break;  // what was pressed by chance may ask
        case 1: Hand::Back(); break;
        case 2: Hand::Tap("homeButton"); break;
        default: DoSomething();
      }
      engine.Pass(1);
    }
    return false;
  }
};

/// One file in ten does not come, and one answer in sixty is somebody else's. Calls are lost while they play.
void RestlessPlayer::BreakLine(unsigned seed) {
  // The generator is shared through a pointer because both rules below copy this lambda. With a
  // generator held by value each copy would repeat the same numbers. It is also kept apart from
  // `chance`, so a request does not use up a number meant for a press.
  auto happens = [luck = std::make_shared<std::mt19937>(seed)](unsigned once) { return (*luck)() % once == 0; };
  // Files are lost and calls are spoiled, not the other way round. Lost calls are the server's
  // part, which Play counts down with `callsUntilDrop`.
  auto isCall = [](const std::string& url) { return url.contains("/api/"); };
  line.Loses = [=](auto& url) { return !isCall(url) && happens(10); };
  line.Spoils = [=](auto& url) { return isCall(url) && happens(60); };
}

// One of these pieces anywhere in an error excuses it on a bad line. They have to follow the
// wording of the messages, and a piece that is too general would hide errors that have another
// cause.
bool ComesOfTheLine(const std::string& error) {
  constexpr std::array Texts{
      "通信が途切れ",       "サーバーに接続できません", "サーバーの応答を読み取れません", "an answer cannot be read",
      "The store did not ", "Purchase Failed",          "Failed SendWebRequest",          "has no script",
      "CouldNotConfirm",
  };
  return std::ranges::any_of(Texts, [&](auto* text) { return error.contains(text); });
}

/// Everything is open to them, and they can pay for it.
void RestlessPlayer::BecomeRich() {
  // Play calls this before it slows or breaks the line, so these requests are not spoiled by it.
  Ask(PostApiDebugYokubari);
  Ask(PostApiDebugModifyLocation, opt<i64>(), opt<i32>());
  Ask(PostApiDebugUnlockFunctionOpen, opt<i64>());
}

/// Through the title and the first stories, with every other press on what leads on.
void RestlessPlayer::ArriveAsNewPlayer() {
  Start();
  for (int presses = 0; presses < 20'000 && !IsHome(); ++presses) {
    // The order is the order of preference, with cancelling last. The coin is tossed for each name
    // anew, so a button that stays where it is cannot keep those behind it from their turn.
    for (auto* next :
         {"termsTick", "privacyTick", "guideText", "OkButton", "choice0", "advance", "skipButton", "NextButton",
          "sortieButton", "startButton", "playPerformanceButton", "homeButton", "CancelButton"}) {
      if (Below(2) && IsSeen(next) && Hand::Tap(next).empty()) break;
    }
    engine.Pass(0.2);
    if (Below(4) == 0) DoSomething();
  }
  if (!IsHome()) Picture("restless_lost");
  ASSERT_TRUE(IsHome()) << "never arrived, after " << testing::PrintToString(last);
}

/// What opens without anything chosen before.
constexpr const char* Places[] = {"Maze",
                                  "MazeAchievement",
                                  "MazeTuneUp",
                                  "MainQuest",
                                  "QuestTop",
                                  "Simulate",
                                  "SimulateStageSelection",
                                  "SubContent",
                                  "SchoolTacticalExercise",
                                  "ChallengeEvent",
                                  "ChallengeStage",
                                  "NewStoryEvent",
                                  "NewStoryQuest",
                                  "Circle",
                                  "CircleManagement",
                                  "CircleMemberList",
                                  "CircleMission",
                                  "CircleBattleTop",
                                  "CircleBattleLocation",
                                  "CharacterList",
                                  "CharacterPortal",
                                  "LevelLink",
                                  "CharacterTopWindow",
                                  "SchoolLevel",
                                  "ClassEquipmentWindow",
                                  "Gacha",
                                  "WishlistWindow",
                                  "Shop",
                                  "ShopMemory",
                                  "ShopTopWindow",
                                  "Exchange",
                                  "ItemList",
                                  "Vip",
                                  "Episode",
                                  "MainChapter",
                                  "EventChapter",
                                  "Encyclopedia",
                                  "EncyclopediaDetail",
                                  "HelpWindow",
                                  "ChatWindow",
                                  "SmartDeviceWindow",
                                  "TalkWindow",
                                  "TweetyWindow",
                                  "Friend",
                                  "UserProfileWindow",
                                  "Ranking",
                                  "Spot",
                                  "SpotArea",
                                  "MeetupSelector",
                                  "VolunteerWindow",
                                  "IdleActivityWindow",
                                  "Mission",
                                  "PresentBox",
                                  "HomeSettings",
                                  "HomeDisplaySetting",
                                  "HomeBgmSetting",
                                  "SystemSettingWindow",
                                  "News"};

/// Opens a place that has this in its name, and goes on from there into a battle, or a search.
void RestlessPlayer::BeginOn(const std::string& part) {
  bool isInCircle = !Get<IMemoryDB>().CircleMembers.empty();  // they may have left it
  std::vector<const Views::Row*> views;
  for (auto* place : Places) {
    auto key = std::string("GameUi/") + place;
    // The part may fit several places: `Shop` leaves Shop, ShopMemory and ShopTopWindow to choose
    // from. Capitals count.
    if (!key.contains(part)) continue;
    // Comes after the match, so whoever asks for `CircleBattle` without being in a circle still
    // gets a page, the one of `GameUi/Circle`.
    if (key.contains("Circle") && !isInCircle) key = "GameUi/Circle";
    views.push_back(Views::Find(key));
  }
  ASSERT_FALSE(views.empty()) << "no place is called " << part;
  auto* view = views[std::size_t(Below(static_cast<int>(views.size())))];
  ASSERT_TRUE(view);
  if (Below(3) == 0) server->Set().secondsAhead += 24 * 3600;  // a new day has more to tell
  Note("opens " + view->Key);
  if (view->IsWindow) Navigator().OpenWindow(view->Key, view->SampleArgs()).Forget();
  else Navigator().MoveToComponent(view->Key, view->SampleArgs()).Forget();
  LookOn(2);
  // Each button that is seen is pressed two times out of three, in the order that leads from a
  // page into battle. Otherwise the random presses begin one step earlier.
  for (auto* next : {"startButton", "questPreparationButton", "sortieButton"}) {
    if (Below(3) && IsSeen(next) && Hand::Tap(next).empty()) LookOn(2);
  }
}

// Comparing rows as text needs no comparison for each record, and a failure prints both rows with
// their fields.
std::string TextOf(const auto& row) { return WriteJson(RecordToJson(row)); }

/// What the client shows of the player, against what the server holds.
template <class T>
void ExpectSame(IMemoryDB& db, const standin::Player& player) {
  auto& shown = static_cast<const MemoryTable<T>&>(*db.FindTable(T::record));
  auto held = player.All<T>();
  // The loop below goes only over the server's rows, so a row that only the client has shows up in
  // this count alone: with 1, 2, 3 here and 1, 2 there, both pairs agree but the sizes do not.
  EXPECT_EQ(shown.size(), held.size()) << T::record.name;
  for (auto& row : held) EXPECT_EQ(TextOf(*shown[row->Id]), TextOf(*row)) << T::record.name;
}

template <class... T>
void ExpectAllSame(IMemoryDB& db, const standin::Player& player) {
  (ExpectSame<T>(db, player), ...);
}

// A player who is not new comes home, and gets rich, while the line is still good. A new one
// arrives only after it has been set, and so meets its troubles in the first stories already.
void RestlessPlayer::Play(bool isLineBad) {
  auto seed = Setting("RESTLESS_SEED", 1), presses = Setting("RESTLESS_PRESSES", 250);
  std::printf("seed %d\n", seed);
  chance.seed(static_cast<unsigned>(seed));
  FixChance(static_cast<unsigned>(seed));
  auto who = Word("RESTLESS_PLAYER"), begin = Word("RESTLESS_BEGIN");
  if (who != "new") GoHome();
  if (who == "rich") BecomeRich();
  line.Delay = Setting("RESTLESS_DELAY", 100) / 1e3;
  line.BytesPerSecond = Setting("RESTLESS_SPEED", 0) * 1e3;
  if (isLineBad) BreakLine(static_cast<unsigned>(seed));
  IsLineBad = isLineBad;
  if (who == "new") ArriveAsNewPlayer();
  if (!begin.empty()) FoundCircle();  // so that its rooms and battles are theirs, too
  // A failed assertion leaves only the function it stands in, so the way in may have failed and
  // still have come back here.
  if (HasFailure()) return;
  constexpr int Round = 60;
  for (int done = 0; done < presses; ++done) {
    // Taken before a place is opened, so errors of the opening are judged together with this
    // press.
    auto before = errors.size();
    if (done % Round == 0 && !begin.empty()) BeginOn(begin);
    // A new count is drawn only when the last has run out. Drawing at each press would put the
    // loss off again and again.
    if (isLineBad && server->Set().callsUntilDrop < 0) {  // one call in twenty is lost, before or after it was heard
      server->Set().callsUntilDrop = Below(40);
      server->Set().losesAnswers = Below(2);
    }
    if (Below(120) == 0) {
      Note("lets hours pass");
      server->Set().secondsAhead += 3600 * (1 + Below(30));
    }
    DoSomething();
    for (auto i = before; i < errors.size(); ++i) {
      if (isLineBad && ComesOfTheLine(errors[i])) continue;
      ADD_FAILURE() << errors[i].substr(0, 600) << "\nafter " << testing::PrintToString(last);
    }
    // Within a round of 60 the comparison comes once at press 30, wherever the player stands then,
    // and once after press 59, at home. The usual 250 presses make four whole rounds, and the ten
    // left over end with the search for home below.
    if (done % Round == Round / 2) CompareWithCalmVisit();
    if (done % Round != Round - 1) continue;
    if (!FindsHome()) {
      Picture("restless_lost");
      FAIL() << "there was no way home after " << testing::PrintToString(last);
    }
    CompareWithCalmVisit();
  }
  // From here on nothing is lost or spoiled any more, so what still differs cannot be put down to
  // the line.
  server->Set().callsUntilDrop = -1;
  line.Loses = line.Spoils = {};
  ASSERT_TRUE(FindsHome());
  engine.Pass(10);  // what was lost last is read anew
  auto& notifications = Get<IGameNotificationsMessageBroker>();
  for (int i = 0; i < 100 && notifications.HasPending(); ++i) {
    if (!FindsHome()) break;  // what is told may lead elsewhere
    engine.Pass(1);
  }
  EXPECT_THAT(notifications.PendingNotifications(), testing::IsEmpty()) << "somebody has something to tell still";
  auto& db = Get<IMemoryDB>();
  auto& player = *server->FindPlayer(db.Users.First()->Code);  // they may have gone to another world
  Ask(GetApiPartyRental);                                      // any answer brings what has changed meanwhile
  // Only the records named here are compared. One that is added to the client's tables has to be
  // added here by hand.
  ExpectAllSame<Account, Actuator, Character, CharacterBase, CharacterSkill, CircleBattle, CircleMember, Currency,
                Episode, EventGroup, ExchangeThing, FavoriteEpisode, Flash, Gacha, GachaStep, GachaWish,
                GradualMissionGroup, HomeBackground, HomeSoundtrack, Inbox, Item, LevelLink, LevelLinkSlot, Location,
                LoginBonus, Maze, MazeMission, Memory, Mining, Mission, MissionPoint, Module, ModuleGear,
                OperatingSystem, PaidGem, Party, PartyCharacter, PartyMemory, QuestPass, SceneBranch, ShopProduct,
                Simulation, SpotAreaOpen, SpotCharacter, SpotDaily, SpotMeeting, Subscription, Tactic, Talk,
                ThumbnailFrame, Trophy, Tutorial, TypeEquipment, UnlockFunction, User, VipRank, Volunteer>(db, player);
}

}  // namespace

// On a good line no error is excused.
TEST_F(RestlessPlayer, FindsNoWayToBreakTheGame) { Play(false); }
// Differs from the good line in its presses too, though the seed is the same, since the counts
// until a call is lost are drawn from `chance` as well.
TEST_F(RestlessPlayer, FindsTheWayOnABadLineToo) { Play(true); }
