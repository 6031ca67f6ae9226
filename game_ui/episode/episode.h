#pragma once

#include "api/records/record.h"
#include "ui_framework/open.h"

class Scope;

/// The episodes of a chapter of the main story.
struct MainChapterArgs {
  static constexpr auto Page = "GameUi/MainChapter";
  i64 ChapterId{};
};
/// Those of an event, whose quests open them.
struct EventChapterArgs {
  static constexpr auto Page = "GameUi/EventChapter";
  i64 ChapterId{}, EventGroupMasterId{};
};

void RegisterVoiceSetting(Scope& root);
