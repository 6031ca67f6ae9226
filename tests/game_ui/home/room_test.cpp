/*
 * Checks the rooms of the home screen and the talk in them. The first tests drive a conversation
 * with rooms made by hand: Next proposes a turn for a tap or for idleness, and Began reports how
 * far the speech has got, which decides where the following turn starts. The later ones build
 * rooms from the store, with their slots, costumes and speeches, and the last feeds such a room to
 * a conversation.
 */
#include <set>

#include "api/records/all.h"
#include "base/random.h"
#include "game_ui/home/home_background.h"
#include "game_ui/services/home_speech_service.h"
#include "game_ui/services/scenario_service.h"
#include "tests/game_ui/services/rules_test.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::Field;

namespace {

HomeBackgroundView RoomWith(std::vector<HomeCharacter> students) {
  return {.Type = HomeBackgroundTypes::CharacterStand, .Characters = std::move(students)};
}
HomeSpeech Speech(std::vector<std::string> lines, bool isIdle = false) {
  HomeSpeech speech;
  for (auto& line : lines) speech.push_back({.Text = line, .IsIdleSpeech = isIdle});
  return speech;
}
// Tells two kinds of nothing apart: no turn at all, and a turn whose speech has no line left.
std::string NextLine(const std::optional<HomeTurn>& turn) {
  if (!turn) return "(silence)";
  return turn->First < turn->Lines.size() ? turn->Lines[turn->First].Text : "(over)";
}

}  // namespace

TEST(HomeConversation, ATapLeadsOnAndNobodySaysTheSameTwice) {
  auto room =
      RoomWith({{.Setting = {.Position = 50}, .Speeches = {Speech({"A1", "A2"}), Speech({"B"}), Speech({"…"}, true)}}});
  HomeConversation talk;
  // Began is left out here, so repeated taps keep choosing a speech instead of leading on through
  // one.
  auto tap = [&] { return NextLine(talk.Next(room, {}, 0.5, false)); };

  std::string before;
  // The choice is random, so it is repeated often enough for a wrong one to show.
  for (int i = 0; i < 20; ++i) {
    auto now = tap();
    EXPECT_NE(now, before);
    EXPECT_NE(now, "…") << "only for who is left alone";
    before = now;
  }
  while (tap() != "A1") continue;
  // The number of lines begun so far, and so the index of the next: after 1 comes "A2", and after
  // 2 the speech is over.
  talk.Began(1);
  EXPECT_EQ(tap(), "A2");
  talk.Began(2);
  EXPECT_EQ(tap(), "(over)");
  EXPECT_EQ(NextLine(talk.Next(room, {}, {}, true)), "…") << "another speech begins with its first line";
}

TEST(HomeConversation, TheNearestAnswersFromTheBeginning) {
  auto room = RoomWith({{.Setting = {.Position = 25}, .Speeches = {Speech({"left 1", "left 2"})}},
                        {.Setting = {.Position = 75}, .Speeches = {Speech({"right 1", "right 2"})}}});
  HomeConversation talk;
  // Positions are percentages and taps are fractions. A tap at 0.5 is 25 away from both, and the
  // first student wins the tie.
  EXPECT_EQ(NextLine(talk.Next(room, {}, 0.5, false)), "left 1");
  talk.Began(1);
  // Now 75 is nearer, 15 against 35. The line begun on the left doesn't count for the student on
  // the right, who starts with the first.
  EXPECT_EQ(NextLine(talk.Next(room, {}, 0.6, false)), "right 1");
}

TEST(HomeConversation, WhoHasNothingToSayIsSilent) {
  HomeConversation talk;
  EXPECT_FALSE(talk.Next({}, {}, 0.5, false));
  EXPECT_FALSE(talk.Next(RoomWith({}), {}, 0.5, false));
  EXPECT_FALSE(talk.Next(RoomWith({{.Speeches = {}}}), {}, 0.5, false));
  // The student has a speech, but none for being left alone.
  EXPECT_FALSE(talk.Next(RoomWith({{.Speeches = {Speech({"Hm."})}}}), {}, {}, true)) << "nobody complains";
}

TEST(HomeRoom, APlaceThatCannotBeReadIsTheUsualOne) {
  struct {
    const char* Stored;
    // Text that is no JSON object gives the usual 30. "{}" is one, so its missing position is read
    // as 0 instead.
    int Position;
  } cases[] = {{"", 30}, {"null", 30}, {"{broken", 30}, {"[1]", 30}, {R"({"Position": 12})", 12}, {"{}", 0}};
  for (auto& [stored, position] : cases) {
    EXPECT_EQ(ParseCharacterSpineSettingJson(stored, 30).Position, position) << stored;
  }
}

struct HomeRoomTest : RulesTest {
  HomeSpeechService speeches{db, time};
  ScenarioService scenarios{db};
};

TEST_F(HomeRoomTest, HomeBeginsWhereThePlayerWasLast) {
  auto slot = [](i64 id, i32 number, opt<HomeBackgroundTypes> type, bool isRated = false) {
    return HomeBackgroundConfigurationSlot{.Id = id, .Slot = number, .Type = type, .IsAdult = isRated};
  };
  constexpr auto Stand = HomeBackgroundTypes::CharacterStand;
  // Two rooms come of these four slots: 3 is rated and 7 has no type, which leaves 6 and 8.
  db.Update({slot(1, 3, Stand, true), slot(2, 6, Stand), slot(3, 7, {}), slot(4, 8, Stand)});
  auto rooms = HomeBackgrounds(db, speeches, scenarios);
  ASSERT_EQ(rooms.size(), 2);
  // Slots 7 and 3 were seen last but have no room, so home begins with the first one, 6.
  for (auto [last, room] : {std::pair(8, 8), {6, 6}, {7, 6}, {3, 6}}) {
    db.Update({HomeBackgroundConfiguration{.Id = 1, .LastViewSlotNumber = last}});
    EXPECT_EQ(rooms[LastSeen(rooms, db)].Slot, room) << last;
  }
}

TEST_F(HomeRoomTest, StudentsWearWhatThePlayerHasChosen) {
  db.Update({CharacterMaster{.Id = 7, .AssetId = "700"},
             CharacterMaster{.Id = 8, .AssetId = "800", .CustomStandAssetId = "801"}});
  struct {
    const char* Place;
    const char* Figure;
  } cases[] = {
      {"", "700"}, {R"({"CostumeCharacterMasterId": 8})", "801"}, {R"({"CostumeCharacterMasterId": 9})", "700"}};
  // No costume means the student's own figure. Costume 8 has a custom stand, which goes before its
  // asset 800, and costume 9 is unknown and falls back to 700.
  for (auto& [place, figure] : cases) {
    auto room = MakeHomeBackground({.Slot = 6,
                                    .Type = HomeBackgroundTypes::CharacterStand,
                                    .CharacterMasterId1 = 7,
                                    .CharacterMasterJson1 = place},
                                   db, speeches, scenarios);
    EXPECT_EQ(room.Characters.at(0).SpineAssetId, figure) << place;
  }
}

TEST_F(HomeRoomTest, SpeechesComeInLinesWithTheirVoicesAndMovements) {
  // Bars part the speech into lines. There are three lines but two voices, so the last one keeps
  // voice "b".
  db.Update({CharacterMaster{.Id = 7, .AssetId = "700"},
             HomeSpeechMaster{.Id = 1,
                              .Type = HomeSpeechTypes::AnimationSpeech2,
                              .CharacterMasterId = 7,
                              .Speech = "Eins|Zwei|Drei",
                              .VoiceAssetId1 = "a",
                              .VoiceAssetId2 = "b"},
             HomeSpeechMaster{.Id = 2, .Type = HomeSpeechTypes::BaseSpeech, .CharacterMasterId = 7, .Speech = "Nein"}});
  auto room = MakeHomeBackground({.Slot = 6, .Type = HomeBackgroundTypes::CharacterAnimation, .CharacterMasterId1 = 7},
                                 db, speeches, scenarios);
  EXPECT_EQ(room.AssetId, "700");
  ASSERT_EQ(room.Characters.size(), 1);
  EXPECT_EQ(room.Characters[0].Setting.Position, 50);
  auto line = [](const char* text, const char* voice, const char* movement) {
    return AllOf(Field(&HomeSpeechLine::Text, text), Field(&HomeSpeechLine::VoiceAssetId, voice),
                 Field(&HomeSpeechLine::SpineTrigger, movement));
  };
  // The BaseSpeech of the same student, "Nein", has no place in an animation room.
  EXPECT_THAT(room.Characters[0].Speeches,
              ElementsAre(ElementsAre(line("Eins", "a", "SecondCameraIn"), line("Zwei", "b", "IdlingLoop"),
                                      line("Drei", "b", "IdlingLoop"))));

  HomeConversation talk;
  // The room's one speech is of type AnimationSpeech2, so it answers a tap on Position2 and not on
  // Position3. The second check uses a new conversation, so the first can't influence it.
  EXPECT_TRUE(talk.Next(room, SpineTapPositionTypes::Position2, {}, false));
  EXPECT_FALSE(HomeConversation().Next(room, SpineTapPositionTypes::Position3, {}, false));
}
