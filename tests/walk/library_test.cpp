#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/episode/episode.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/notifications_broker.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/open.h"

/// What was read in the story stands in the library, from its shelves to the story itself.
struct LibraryWalk : Walk {
  void Open(EpisodeTypes shelf) {
    EpisodeLibraryArgs args;
    args.Type = shelf;
    MoveTo(Navigator(), std::move(args)).Forget();
    Await("category");
    engine.Pass(1.5);
  }
};

TEST_F(LibraryWalk, AStoryIsReadAgainWithItsVoices) {
  GoHome();
  Get<ILocalSettingsManager>().Load()->Scenario.DoNotShowVoiceDownload = false;
  Open(EpisodeTypes::Main);
  Picture("library");
  Tap("chapter");
  Await("chapterTitle");
  engine.Pass(1.5);
  Picture("library_chapter");
  Tap("episode");
  Await("doNotShowToggleButton");
  Picture("library_voices");
  TapUntil("OkButton", "advance");

  Open(EpisodeTypes::Event);
  Picture("library_events");
  EXPECT_TRUE(IsSeen("event"));
  EXPECT_FALSE(IsSeen("unread")) << "nothing is new that is still locked";
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(LibraryWalk, StudentsStoriesAreFoundAndMarked) {
  GoHome();
  auto quiet = Get<IGameNotificationsMessageBroker>().Pause();
  auto nearer = Get<IApiClient>()(PostApiDebugCharactersMaxAffection);
  while (!nearer.IsDone()) engine.Pass(0.1);
  Open(EpisodeTypes::Character);
  Picture("library_students");
  Tap("favoriteButton");
  // The answer is lost, and a second call would take the mark away.
  server->Set().losesAnswers = true;
  server->Set().callsUntilDrop = 0;
  Tap("story");
  engine.Pass(3);
  Picture("library_favorites");
  auto marked = server->NewestPlayer()->All<FavoriteEpisode>();
  EXPECT_EQ(std::ranges::count_if(marked, [](auto& row) { return row->IsFavorite; }), 1);
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Any style of hers can open it.
TEST_F(LibraryWalk, AClosedStoryLeadsToTheStyleThatThePlayerHas) {
  constexpr i64 LaterStyle = 100302;  // of somebody whom new players don't know
  GoHome();
  auto& player = *server->NewestPlayer();
  player.Edit(player.All<Character>().back(),
              [](Character& own) { own.CharacterMasterId = LaterStyle, own.AffectionLevel = 1; });
  Ask(GetApiPartyRental);  // what has changed comes with any answer
  std::string name(Get<IMemoryDB>().CharactersMaster[LaterStyle]->CharacterBaseMasterId->Name);
  MoveTo(Navigator(), EpisodeLibraryArgs{.CharacterName = name}).Forget();
  Await("story");
  engine.Pass(1.5);
  Tap("story");
  Tap("TextModalWindow/OkButton");
  Await("Affection/characterName");
  engine.Pass(1);
  Picture("library_closer");
  EXPECT_THAT(TextOf("Affection/characterName"), testing::StartsWith(name));
}
