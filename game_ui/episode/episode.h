#pragma once

#include <string>

#include "api/records/record.h"
#include "game_ui/sorting/list_tools.h"
#include "ui_framework/open.h"

class Scope;
enum class EpisodeTypes;

/// The library. With a name it begins with the students' stories that have something to do with it.
struct EpisodeLibraryArgs {
  static constexpr auto Page = "GameUi/Episode";
  std::string CharacterName{}, MemoryName{};
  EpisodeTypes Type{};  // the shelf; the screen keeps the player's there
  ListTools StudentTools{}, MemoryTools{};
  FIELDS(CharacterName, MemoryName, Type)
};
/// The episodes of a chapter of the main story.
struct MainChapterArgs {
  static constexpr auto Page = "GameUi/MainChapter";
  i64 ChapterId{};
  FIELDS(ChapterId)
};
/// Those of an event, whose quests open them.
struct EventChapterArgs {
  static constexpr auto Page = "GameUi/EventChapter";
  i64 ChapterId{}, EventGroupMasterId{};
  FIELDS(ChapterId, EventGroupMasterId)
};

void RegisterVoiceSetting(Scope& root);
