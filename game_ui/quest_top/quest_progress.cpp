/*
 * Turns the player's records into the short texts and phases that the hall's buttons show. WayOf
 * sums up one way of the main story, and MainQuestProgressOf picks between the normal and the hard
 * one. Nothing is stored here, so each call reflects the database and the time it is given.
 */
#include "game_ui/quest_top/quest_progress.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/records/event.h"
#include "api/records/maze.h"
#include "api/records/quest.h"
#include "api/records/story.h"
#include "api/records/tactic.h"
#include "api/store/memory_db.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/services/circle_battle.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/maze_progress.h"

namespace {

struct Way {
  MainQuestProgress Progress;
  bool IsCleared = false;
};
Way WayOf(const IMemoryDB& db, LocationTypes type) {
  auto map = db.LocationsMaster.First([type](auto& location) { return location.Type == type; });
  // A missing map counts as cleared, so without a normal map the hard way is shown.
  if (!map) return {.IsCleared = true};
  auto next = NextPlaceOn(db, type);
  // With no next place left, the last node still stands in, so that its chapter can be shown
  // beside the text.
  if (!next) return {{db.LocationNodesMaster.GetByLocationMasterId[map->Id].Last(), "COMING SOON"}, true};
  auto color = type == LocationTypes::Normal ? UiColor::Azure : UiColor::RedRyb;
  return {{next, std::string(next->ChapterMasterId->Title) + Colored(color, std::string(next->Name))}};
}

}  // namespace

MainQuestProgress MainQuestProgressOf(const IMemoryDB& db) {
  auto normal = WayOf(db, LocationTypes::Normal);
  // When both ways are cleared, this gives the hard way's last node with "COMING SOON".
  return normal.IsCleared ? WayOf(db, LocationTypes::Hard).Progress : normal.Progress;
}

std::string MazeProgressText(const IMemoryDB& db) {
  auto maze = db.MazesMaster.First();
  return "第" + Colored(UiColor::Azure, std::to_string(MazeProgressOf(db, maze->Id).Reachable()->LevelNumber)) +
         "エリア";
}

// The order of the checks matters: a player without access to circles sees LockedCircle even while
// a battle is on.
CircleBattlePhaseTypes CircleBattlePhaseOf(const IMemoryDB& db, Instant now, bool canAccessCircles) {
  using enum CircleBattlePhaseTypes;
  if (!canAccessCircles) return LockedCircle;
  auto battle = CurrentCircleBattle(db, now);
  if (!battle) return OutOfPeriod;
  // An event without a QuestCloseDate counts as being in its reward period, as does one that is
  // closed by now.
  return battle.Event->QuestCloseDate && !battle.IsClosed(now) ? Battle : ReceiveRewards;
}
