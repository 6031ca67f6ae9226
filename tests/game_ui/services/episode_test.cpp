/*
 * Checks how episodes are sorted for the library, counted as read, reported to the server and
 * started as scenarios. The service comes from the container of ServicesTest, so it works with the
 * fixture's db and with recorders for requests, files, windows and toasts. Tests put records and
 * prepared answers in first, run a task through ResultOf, and then read what the recorders have
 * kept. Those lists grow over a whole test, so the expected sizes are totals and not counts for
 * the last call.
 */
#include "api/endpoints/story.h"
#include "api/records/character.h"
#include "api/records/event.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/records/response.h"
#include "api/records/story.h"
#include "api/records/tutorial.h"
#include "game_ui/services/episode_service.h"
#include "tests/game_ui/services/services_test.h"

using testing::ElementsAre;
using testing::Pair;
using testing::SizeIs;

struct EpisodeTest : ServicesTest {
  IEpisodeService& episodes = root.Get<IEpisodeService>();
};

// Main and event shelves hold chapter ids, each chapter once however many episodes it has, while
// the character shelf holds episode ids. They are sorted by Order: chapter 11 with 1 comes before
// 10 with 3. A chapter without an event counts as main. Episode 104 names both a character and a
// memory and goes to the character, so the memory shelf is there but empty. Episode 106 is left
// out, as its chapter doesn't exist.
TEST_F(EpisodeTest, TheLibraryHasAShelfForEachKind) {
  db.Update({
      EventMaster{.Id = 1, .Type = EventTypes::MainQuest},
      EventMaster{.Id = 2, .Type = EventTypes::EventQuest},
      ChapterMaster{.Id = 10, .Order = 3},
      ChapterMaster{.Id = 11, .Order = 1, .EventMasterId = 1},
      ChapterMaster{.Id = 12, .Order = 2, .EventMasterId = 2},
      EpisodeMaster{.Id = 100, .ChapterMasterId = 10},
      EpisodeMaster{.Id = 101, .ChapterMasterId = 10},
      EpisodeMaster{.Id = 102, .ChapterMasterId = 11},
      EpisodeMaster{.Id = 103, .ChapterMasterId = 12},
      EpisodeMaster{.Id = 104, .Order = 2, .CharacterMasterId = 5, .MemoryMasterId = 6},
      EpisodeMaster{.Id = 105, .Order = 1, .CharacterMasterId = 5},
      EpisodeMaster{.Id = 106, .ChapterMasterId = 99},
  });
  using enum EpisodeTypes;
  EXPECT_THAT(episodes.GroupEpisodeOrChapterMasterIdByEpisodeType(),
              ElementsAre(Pair(Main, ElementsAre(11, 10)), Pair(Event, ElementsAre(12)),
                          Pair(Character, ElementsAre(105, 104)), Pair(Memory, ElementsAre())));
}

// Episode 200 replaces 100 on node 1, and reading either one counts for both.
TEST_F(EpisodeTest, AnEpisodeIsReadThroughTheOneInWhosePlaceItStands) {
  db.Update({
      LocationNodeMaster{.Id = 1, .EpisodeMasterId = 100},
      OverrideLocationNodeMaster{.Id = 1, .LocationNodeMasterId = 1, .EpisodeMasterId = 200},
      LocationNodeMaster{.Id = 2, .EpisodeMasterId = 101},
      Episode{.Id = 1, .EpisodeMasterId = 102, .IsRead = false},
  });
  auto read = [&] { return std::vector{episodes.IsReadEpisode(100), episodes.IsReadEpisode(200)}; };
  EXPECT_THAT(read(), ElementsAre(false, false));
  db.Update({Episode{.Id = 2, .EpisodeMasterId = 200, .IsRead = true}});
  EXPECT_THAT(read(), ElementsAre(true, true));
  // The same record now names episode 100, so 200 has no read record of its own and is still read
  // through 100.
  db.Update({Episode{.Id = 2, .EpisodeMasterId = 100, .IsRead = true}});
  EXPECT_THAT(read(), ElementsAre(true, true));
  // Three ways of being unread: no record at all, a record that says so, and an episode that isn't
  // known.
  EXPECT_FALSE(episodes.IsReadEpisode(101));
  EXPECT_FALSE(episodes.IsReadEpisode(102));
  EXPECT_FALSE(episodes.IsReadEpisode(999));
}

// The address names the location of the node where the episode stands. Episode 100 stands in two,
// and the flag picks location 20, whose event belongs to a group, or location 10, whose event has
// none. Episode 102 is found only through the override of node 2. Episode 103 stands nowhere and
// gets the address without a location.
TEST_F(EpisodeTest, AnEpisodeIsReadWhereItStandsOnTheMap) {
  db.Update({
      EventMaster{.Id = 1},
      EventMaster{.Id = 2, .EventGroupMasterId = 9},
      LocationMaster{.Id = 10, .EventMasterId = 1},
      LocationMaster{.Id = 20, .EventMasterId = 2},
      LocationNodeMaster{.Id = 1, .LocationMasterId = 20, .Sequence = 1, .EpisodeMasterId = 100},
      LocationNodeMaster{.Id = 2, .LocationMasterId = 10, .Sequence = 2, .EpisodeMasterId = 100},
      LocationNodeMaster{.Id = 3, .LocationMasterId = 20, .EpisodeMasterId = 101},
      OverrideLocationNodeMaster{.Id = 1, .LocationNodeMasterId = 2, .EpisodeMasterId = 102},
  });
  struct Case {
    i64 Episode;
    bool IsNewStory;
    const char* Address;
  };
  for (auto [episode, isNewStory, address] : {
           Case{100, true, "/api/episodes/20/100/read"},
           Case{100, false, "/api/episodes/10/100/read"},
           Case{101, false, "/api/episodes/20/101/read"},
           Case{102, false, "/api/episodes/10/102/read"},
           Case{103, false, "/api/episodes/103/read"},
       }) {
    // Nobody waits for the task, yet the request is checked on the next line, so it has to be made
    // within the call itself.
    episodes.PostRead(episode, isNewStory).Forget();
    EXPECT_EQ(api.Asked.back(), std::string("PostApiEpisodesReadPost ") + address);
  }
}

// The first call fails for want of an answer from the server and the second for want of the file
// it names. Neither failure is remembered. The third succeeds and the fourth is served from what
// was kept, hence three requests for four calls.
TEST_F(EpisodeTest, AScriptIsLoadedOnceAndAskedForAgainAfterAFailure) {
  auto frames = [&](i64 scene) { return ResultOf(episodes.DownloadSceneFrameMasters(scene)).size(); };
  EXPECT_EQ(frames(5), 0);
  api.Answers(GetApiEpisodeScenesDataSource, StringResult{.String = "scenes/5.bin"});
  EXPECT_EQ(frames(5), 0);
  files.Bodies["scenes/5.bin"] = WriteMessagePack(list<one<SceneFrameMaster>>{{SceneFrameMaster{.Order = 1}}});
  EXPECT_EQ(frames(5), 1);
  EXPECT_EQ(frames(5), 1);
  EXPECT_THAT(api.Asked, SizeIs(3));
}

// Episode 101 has only an adult scene and 102 has none, so neither can be played. For 100 the
// first scene is the one with the lowest Order, which is scene 3 and not scene 2.
TEST_F(EpisodeTest, StoriesBeginWithTheirFirstScene) {
  db.Update({
      SceneMaster{.Id = 2, .EpisodeMasterId = 100, .Order = 2},
      SceneMaster{.Id = 3, .EpisodeMasterId = 100, .Order = 1},
      SceneMaster{.Id = 4, .EpisodeMasterId = 101, .IsAdult = true},
      TutorialMaster{.Id = 1, .EpisodeMasterId = 100},
  });
  for (i64 withheld : {101, 102}) EXPECT_FALSE(ResultOf(episodes.MoveToScenario(withheld)));
  EXPECT_THAT(toasts.Texts, ElementsAre("このエピソードは再生できません", "このエピソードは再生できません"));

  EXPECT_FALSE(ResultOf(episodes.MoveToFirstScene(100)));  // the player turned back
  EXPECT_THAT(windows.Opened, ElementsAre("EpisodeVoiceSetting"));
  EXPECT_TRUE(ResultOf(episodes.MoveToScenario(100)));  // the tutorial doesn't ask
  EXPECT_TRUE(ResultOf(episodes.MoveToNewStoryScenario(100, true)));
  // With this setting the voice window is skipped, so the number of opened windows stays at one
  // while the third visit is added.
  settings.Kept->Scenario.DoNotShowVoiceDownload = true;
  EXPECT_TRUE(ResultOf(episodes.MoveToFirstScene(100)));
  EXPECT_THAT(windows.Opened, SizeIs(1));
  EXPECT_THAT(windows.Visited, SizeIs(3));
  EXPECT_EQ(windows.Visited.back().As<ScenarioArgs>()->SceneMasterId, 3);
}

// A plain name is a file of its own. After one or more leading c's come a character and a voice
// number, and further parts are ignored, so "ccc12/3/4" gives the same file as "c12/3". If the
// number is missing the path is empty and a warning is logged, once for each of the last two
// names.
TEST_F(EpisodeTest, AScriptNamesVoicesOfTwoKinds) {
  EXPECT_EQ(episodes.ParseScenarioVoice("ev_001"), "ASA/ev_001.ogg");
  EXPECT_EQ(episodes.ParseScenarioVoice("c12/3"), "ASCM/12/3.ogg");
  EXPECT_EQ(episodes.ParseScenarioVoice("ccc12/3/4"), "ASCM/12/3.ogg");
  EXPECT_EQ(episodes.ParseScenarioVoice("c12"), "");
  EXPECT_EQ(episodes.ParseScenarioVoice("c"), "");
  EXPECT_THAT(warnings, SizeIs(2));
}
