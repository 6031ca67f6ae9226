/*
 * Furnishes home, chooses its music and changes the settings. The tests work on the pages as a
 * player would and then read the server's rows through Own() and Slot(), because a choice that is
 * seen on the page is not saved until the decision button is pressed. Several of them therefore
 * look twice, once before that press and once after. Faults and delays of the server are switched
 * on for single steps and show what becomes of a choice that is refused or late.
 */
#include "api/connection/api_client.h"
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/settings/settings.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"

/// A player who furnishes home.
struct FurnishingWalk : Walk {
  standin::Player& Own() { return *server->NewestPlayer(); }
  // Looks the row up by its number at each call, so it shows the present state. The result is
  // empty if the player has no such row, and callers that read a field from it rely on the row
  // being there.
  one<HomeBackgroundConfigurationSlot> Slot(i32 number) {
    for (auto& slot : Own().All<HomeBackgroundConfigurationSlot>()) {
      if (slot->Slot == number) return slot;
    }
    return {};
  }
  // Goes from home through the settings to one of their pages. The pauses let each page settle
  // before it is pictured or tapped.
  void Enter(std::string_view way, std::string_view arrival) {
    GoHome();
    Tap("homeSettingsButton");
    Await(way);
    engine.Pass(1.5);
    Picture("home_settings");
    Tap(way);
    Await(arrival);
    engine.Pass(1.5);
  }
};

TEST_F(FurnishingWalk, TwoStudentsMoveIntoAnotherRoomAndHomeShowsThem) {
  Enter("displaySettingButton", "decisionButton");
  Picture("home_display");
  Tap("thing#1");
  engine.Pass(1);
  Tap("lists/tab#1");
  engine.Pass(0.5);
  Picture("home_display_backgrounds");
  Tap("thing#3");
  engine.Pass(1);
  Tap("previewModeButton");
  engine.Pass(1);
  Picture("home_preview");
  EXPECT_EQ(Hand::Drag("slideBar#1", {200, 0}), "");
  Tap("swapFrontAndBackCharacterButton");
  engine.Pass(0.5);
  Picture("home_preview_moved");
  Tap("fullScreenOnButton");
  engine.Pass(1);
  Picture("home_preview_alone");
  // The first Back leaves the full screen and the second the preview. Neither may save or throw
  // away what was chosen.
  Hand::Back();
  engine.Pass(0.5);
  Hand::Back();
  engine.Pass(1);
  EXPECT_EQ(Slot(6)->HomeBackgroundMasterId, opt<ref<HomeBackgroundMaster>>(1)) << "nothing is saved yet";

  Tap("decisionButton");
  Await("displaySettingButton");
  engine.Pass(1);
  auto slot = Slot(6);
  // Things are counted from 0 and backgrounds from 1, so thing#3 is background 4. Before the
  // decision the slot still had background 1.
  EXPECT_EQ(slot->HomeBackgroundMasterId, opt<ref<HomeBackgroundMaster>>(4));
  EXPECT_TRUE(slot->CharacterMasterId2);
  // The swap has put the first student behind the other, and the drag of 200 has moved the second
  // one away from position 70.
  EXPECT_THAT(std::string(slot->CharacterMasterJson1), testing::HasSubstr("\"IsFrontPosition\":false"));
  EXPECT_THAT(std::string(slot->CharacterMasterJson2), testing::Not(testing::HasSubstr("\"Position\":70")));
  Tap("BackButton");
  Await("screenOnButton");
  engine.Pass(1);
  Picture("home_furnished");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(FurnishingWalk, StudentsChangeTheirClothesAndFillTheScreenInMotion) {
  GoHome();
  auto& db = Get<IMemoryDB>();
  auto given = Get<IApiClient>()(PostApiDebugGiveEnhanceCharacters);
  engine.Pass(1);
  auto hinata = db.Characters.First([](auto& own) { return own.CharacterMasterId == 100101; });
  // A copy is changed and put into the client's store alone. The server's row keeps its old
  // rarity.
  auto grown = *hinata;
  grown.CharacterRarity = CharacterRarities::UrPlus;
  db.Update({grown});
  Tap("homeSettingsButton");
  Await("displaySettingButton");
  engine.Pass(1);
  Tap("displaySettingButton");
  Await("decisionButton");
  engine.Pass(1);

  Tap("slot#1");
  engine.Pass(1);
  Picture("home_memory");
  Tap("slot#3");
  engine.Pass(1);
  Picture("home_empty_slot");
  Tap("thing");
  Tap("previewModeButton");
  engine.Pass(1);
  Tap("costumeChangeIcon");
  Await("CostumeWindow");
  engine.Pass(0.5);
  Picture("home_costumes");
  Tap("costume#1");
  Tap("OkButton");
  engine.Pass(1.5);
  Picture("home_costume");
  // Costumes are changed in the preview, while slots are chosen in the setting mode, so the page
  // has to go back before the next slot is tapped.
  Tap("settingModeButton");
  engine.Pass(1);

  Tap("slot#4");
  Tap("tab#2");
  Tap("thing");
  engine.Pass(2);
  Picture("home_in_motion");
  Tap("lists/tab#1");
  Tap("thing");
  engine.Pass(2);
  Picture("home_skill");
  Tap("previewModeButton");
  engine.Pass(1);
  Picture("home_skill_preview");
  Tap("settingModeButton");
  engine.Pass(1);
  Tap("decisionButton");
  Await("displaySettingButton");
  // The page counts slots from 0 and the rows begin at 6: slot#3 is row 9, which now has the new
  // costume, and slot#4 is row 10.
  EXPECT_THAT(std::string(Slot(9)->CharacterMasterJson1), testing::HasSubstr("100102"));
  EXPECT_EQ(Slot(10)->Type, opt(HomeBackgroundTypes::ExSkillAnimation));
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(FurnishingWalk, WhatTheServerRefusesStaysToBeTriedAgain) {
  Enter("displaySettingButton", "decisionButton");
  // With every slot cleared the decision must not lead away from the page. One thing is then put
  // back, so that the next decision is a valid one which only the server's fault can stop.
  Tap("slotsClearButton");
  Tap("decisionButton");
  engine.Pass(0.5);
  EXPECT_TRUE(IsSeen("decisionButton")) << "a home without any room";
  Tap("thing");
  server->Set().fault = "だめです";
  Tap("decisionButton");
  engine.Pass(1);
  Tap("CancelButton");
  engine.Pass(1);
  EXPECT_TRUE(IsSeen("decisionButton"));
  // The server still has its old furnishing in this slot although the page shows it cleared. Once
  // the fault is gone, the same press saves the choice without it being made again.
  EXPECT_TRUE(Slot(7)->Type);
  server->Set().fault = "";
  Tap("decisionButton");
  Await("displaySettingButton");
  EXPECT_FALSE(Slot(7)->Type);
}

TEST_F(FurnishingWalk, ARoomIsBoughtOnce) {
  Enter("displaySettingButton", "decisionButton");
  Tap("lists/tab#1");
  engine.Pass(0.5);
  Tap("thing#5");
  Await("CurrencyConsumptionWindow");
  engine.Pass(1);
  Picture("home_unlock_room");
  Tap("OkButton");
  engine.Pass(1.5);
  // Ends the test if nothing was bought, since the next check reads the first element.
  ASSERT_EQ(Own().All<HomeBackground>().size(), 1);
  EXPECT_EQ(Own().All<HomeBackground>()[0]->HomeBackgroundMasterId, 6);
  // The room is owned now, so this tap chooses it. Buying alone does not furnish home; the slot
  // gets background 6 only with the decision.
  Tap("thing#5");
  engine.Pass(1);
  Picture("home_unlocked_room");
  Tap("decisionButton");
  Await("displaySettingButton");
  EXPECT_EQ(Slot(6)->HomeBackgroundMasterId, opt<ref<HomeBackgroundMaster>>(6));
}

TEST_F(FurnishingWalk, AnotherRecordPlaysAtHome) {
  Enter("bgmSettingButton", "settingButton");
  Picture("home_music");
  auto saved = [this] { return i64(Own().Only<HomeSoundtrackConfiguration>()->HomeSoundtrackMasterId); };
  Tap("prevButton");
  engine.Pass(1);
  EXPECT_EQ(TextOf("trackTitle"), "放課後へ") << "the last one comes before the first";
  Tap("track#1");
  Tap("playOrStopButton");
  engine.Pass(1);
  Picture("home_music_stopped");
  // Listening, stopping and changing the record save nothing; the server still has the first
  // choice.
  EXPECT_EQ(saved(), 10001);
  // From track#1 the first step back leads to track#0 and the second round to the last one, which
  // is what has to be saved below.
  for (int i = 0; i < 2; ++i) Tap("prevButton");
  Tap("settingButton");
  Await("bgmSettingButton");
  EXPECT_EQ(saved(), 50002) << "also one that has to be earned";
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(FurnishingWalk, SettingsAreHeardAtOnceAndTheServerKeepsInvitations) {
  GoHome();
  auto invited = [this] { return Own().Only<User>()->IsReceiveCircleInvitation; };
  OpenSystemSettingWindow(Navigator()).Forget();
  Await("invitations");
  engine.Pass(1);
  Picture("settings_system");
  Tap("invitations/tab#1");
  engine.Pass(0.5);
  EXPECT_FALSE(invited());
  Tap("initializationButton");
  engine.Pass(0.5);
  EXPECT_TRUE(invited());
  // Each answer now takes 3 seconds, so all three taps are made before the first one is answered.
  // An early answer that arrives late must not undo the last choice.
  line.Delay = 3;
  for (auto* tab : {"invitations/tab#1", "invitations/tab#0", "invitations/tab#1"}) EXPECT_EQ(Hand::Tap(tab), "");
  engine.Pass(10);
  EXPECT_FALSE(invited()) << "the last choice counts, however slow the line is";

  Tap("pages/tab#1");
  // These settings are loaded once and read again after each tap, so the object has to show
  // changes that the window makes later.
  auto settings = Get<ILocalSettingsManager>().Load();
  Tap("AllMute");
  EXPECT_TRUE(settings->Sound.BgmMute && settings->Sound.VoiceMute);
  Tap("initializationButton");
  EXPECT_FALSE(settings->Sound.BgmMute || settings->Sound.AllMute);
  Tap("BgmMute");
  Tap("pages/tab#2");
  engine.Pass(3);
  Picture("settings_scenario");
  // A new manager has none of the state of the one in use and can only know what was stored. The
  // three seconds above give the game time to store it while the window is still open.
  EXPECT_TRUE(LocalSettingsManager().Load()->Sound.BgmMute) << "also when the game ends here";
  Tap("SystemSettingWindow/CancelButton");
  EXPECT_THAT(errors, testing::IsEmpty());
}
