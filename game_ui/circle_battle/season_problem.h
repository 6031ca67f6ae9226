#pragma once

#include "base/task.h"

class IFunctionBlocker;
class IGameNavigator;

/// Why a page of the battle cannot be shown.
enum class SeasonProblems { None, OutOfPeriod, NotJoinCircle, NotBattleResult, InvalidMasterData };

/// Says so, and leads home. `announcesHome` adds that to the words.
Task<> TellAndGoHome(IGameNavigator& navigator, SeasonProblems problem, bool announcesHome);

/// Whether the server keeps the battle open. Otherwise the player is told, and led to the hall of quests.
Task<bool> CanFight(IGameNavigator& navigator, const IFunctionBlocker& functionBlocker);
Task<> MoveToCircleBattleLocation(IGameNavigator& navigator, const IFunctionBlocker& functionBlocker);
