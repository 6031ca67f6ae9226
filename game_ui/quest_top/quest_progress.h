#pragma once

#include <string>

#include "api/records/record.h"

class IMemoryDB;
struct LocationNodeMaster;

// What the hall of quests says about each of its doors.

/// What comes next in the main story: first on the normal way, then on the hard one.
struct MainQuestProgress {
  one<LocationNodeMaster> Next;
  std::string Text;  // "第2章<color=#0096ff>2-3</color>"
};
MainQuestProgress MainQuestProgressOf(const IMemoryDB& db);

/// "第<color=#0096ff>3</color>エリア": the first part of the maze that the player hasn't been through.
std::string MazeProgressText(const IMemoryDB& db);

enum class CircleBattlePhaseTypes { LockedCircle, OutOfPeriod, Battle, ReceiveRewards };
CircleBattlePhaseTypes CircleBattlePhaseOf(const IMemoryDB& db, Instant now, bool canAccessCircles);
