/*
 * Walks through the screens about students with simulated presses and compares what they show with
 * the rows in IMemoryDB. The first test goes from the menu to the affection list, gives a present
 * there, and ends in the portal and a profile. The second drags one student's picture aside and
 * checks where the next one stands. Both go home first, and only then use the navigator and the
 * rows.
 */
#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "game_ui/character/character_illust_viewer.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/students/character_top.h"
#include "tests/walk/walk.h"

using StudentsWalk = Walk;

TEST_F(StudentsWalk, FromTheMenuToEachOfThem) {
  GoHome();
  auto& db = Get<IMemoryDB>();
  auto& navigator = Navigator();
  auto look = [&](const char* item, const char* name) {
    Await(item);
    engine.Pass(1.5);
    Picture(name);
  };
  Open(navigator, CharacterTopArgs{}).Forget();
  look("menuButtons", "students_menu");
  engine.Pass(2);
  Tap("TextModalWindow/CancelButton");  // what has opened meanwhile
  ASSERT_EQ(Hand::Tap("feature#1"), "");
  look("student", "students_affection_list");
  Tap("affectionViewToggleButton");
  engine.Pass(0.5);
  Picture("students_list");
  Tap("affectionViewToggleButton");

  ASSERT_EQ(Hand::Tap("student#2"), "");
  look("present", "affection");
  // Levels and points as they were before the present. Comparing them afterwards shows that
  // exactly one student has gained from it.
  std::map<i64, std::pair<i32, i32>> known;
  for (auto student : db.Characters) known[student->Id] = {student->AffectionLevel, student->AffectionLevelPoint};
  Tap("guideAutoPresentHole");
  engine.Pass(0.5);
  Picture("affection_chosen");
  auto foretold = TextOf("affectionLevel");
  Tap("guideSubmitHole");
  engine.Pass(1.5);
  Picture("affection_given");
  // MatchesRegex compares the whole text, hence the ".*" at both ends. The level has to fill the
  // space between > and <: a told level of 1 does not match a foretold ">12<".
  EXPECT_THAT(foretold, testing::MatchesRegex(".*≫.*>" + TextOf("LevelUpWindow/currentText") + "<.*"));
  int changed = 0;
  for (auto student : db.Characters) {
    changed += known[student->Id] != std::pair{student->AffectionLevel, student->AffectionLevelPoint};
  }
  EXPECT_EQ(changed, 1);
  CloseWhatIsTold();

  Get<IJumpHelper>().MoveTo(JumpTypes::CharacterPortal).Forget();
  look("card", "portal");
  Tap("TextModalWindow/CancelButton");  // an episode has opened: that is told wherever the player goes
  engine.Pass(1);
  ASSERT_EQ(Hand::Tap("team#1"), "");
  engine.Pass(1);
  Picture("portal_team");
  ASSERT_EQ(Hand::Tap("card#1"), "");
  look("costumeButton", "profile");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(StudentsWalk, TheNextOneStandsInTheMiddleAgain) {
  GoHome();
  std::vector<double> places;
  for (auto student : Get<IMemoryDB>().Characters) {
    MoveTo(Navigator(), CharacterIllustViewerArgs{.CharacterMasterId = student->CharacterMasterId}).Forget();
    Await("standing");
    engine.Pass(1);
    places.push_back(Hand::Find("standing").OnCanvas().X);
    Hand::DragAt({900, 500}, {200, 150});
    EXPECT_GT(Hand::Find("standing").OnCanvas().X, places.back() + 100);
    Hand::Back();
    engine.Pass(1);
    // Two students are enough: the first one's picture has been dragged away before the second
    // one's place is noted.
    if (places.size() == 2) break;
  }
  EXPECT_EQ(places.front(), places.back());
}
