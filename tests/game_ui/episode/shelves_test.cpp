/*
 * Checks how EpisodeShelves lists the stories of students: which are open, what locks the others
 * and in which order they stand. The fixture writes the records and puts NothingRead in place of
 * the real episode service, so that the outcome rests on ownership and affection.
 */
#include "game_ui/episode/shelves.h"

#include "api/records/all.h"
#include "game_ui/services/episode_service.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;

namespace {

/// Nobody has read anything.
struct NothingRead : IEpisodeService {
  std::map<EpisodeTypes, std::vector<i64>> GroupEpisodeOrChapterMasterIdByEpisodeType() const override { return {}; }
  // As no story counts as read, an open one has to carry the unread badge.
  bool IsReadEpisode(i64) const override { return false; }
  Task<> PostRead(i64, bool) override { co_return; }
  Task<list<one<SceneFrameMaster>>> DownloadSceneFrameMasters(i64) override { co_return list<one<SceneFrameMaster>>(); }
  std::string ParseScenarioVoice(std::string_view) const override { return ""; }
  Task<bool> MoveToFirstScene(i64) override { co_return false; }
  Task<bool> MoveToScene(i64) override { co_return false; }
  Task<bool> MoveToScenario(i64, bool) override { co_return false; }
  Task<bool> MoveToNewStoryScenario(i64, bool) override { co_return false; }
};

}  // namespace

/// The player knows one of two students, at affection 3. She has three stories, the other one has one.
struct ShelvesTest : ScreenTest {
  NothingRead stories;
  EpisodeShelves* shelves;
  static constexpr i64 Known = 10, Unknown = 20;

  ShelvesTest() {
    root.ExistingAs<IEpisodeService>(stories);
    root.Single<EpisodeShelves>();
    shelves = &root.Get<EpisodeShelves>();
    db.Update({CharacterMaster{.Id = Known, .CharacterBaseMasterId = 1},
               CharacterMaster{.Id = Unknown, .CharacterBaseMasterId = 2},
               CharacterAffectionLevelMaster{.Id = 1, .AffectionLevel = 1},
               Character{.Id = 1, .CharacterMasterId = Known, .AffectionLevel = 3}});
    Tell(1, Known, 1);
    Tell(2, Known, 5);
    Tell(3, Known, 7);
    Tell(4, Unknown, 1);
  }
  // One id serves the story and its condition, so the two always belong together.
  void Tell(i64 id, i64 student, i32 affection) {
    db.Update({EpisodeMaster{.Id = id, .CharacterMasterId = student},
               CharacterEpisodeUnlockConditionMaster{.Id = id, .EpisodeMasterId = id, .AffectionLevel = affection}});
  }
};

TEST_F(ShelvesTest, StudentsTellTheirStoriesToThoseWhoAreCloseToThem) {
  auto cells = shelves->CharacterEpisodes({1, 2, 3, 4});
  std::vector<std::string> shown;
  for (auto& cell : cells)
    shown.push_back(std::to_string(cell.Id) + (cell.HasUnreadBadge ? "!" : "") + cell.LockMessage);
  // The open story comes first, then the locked ones of the known student, with level 7 before
  // level 5, and last the student who is not owned.
  EXPECT_THAT(shown, ElementsAre("1!", "3親愛度をLv7に", "2親愛度をLv5に", "4キャラクターを所持していません"));
  // This is story 2. From level 1 to 5, level 3 is half the way, while 3 / 5 would give 0.6.
  EXPECT_DOUBLE_EQ(cells[2].AffectionPart, 0.5);
  // The student without a Character record is left out, though her story is locked too.
  EXPECT_THAT(shelves->CharactersWithLockedEpisodes({1, 2, 3, 4}), ElementsAre(1)) << "once for both stories";
}
