#pragma once

#include <string>
#include <vector>

#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/ranking/reward_band.h"
#include "game_ui/services/boss.h"
#include "game_ui/services/circle_battle.h"

struct CircleBattleBossMaster;
struct LocationNodeMaster;
struct QuestMaster;

/// "2026年12月24日 12:00まで"
std::string PeriodText(opt<Instant> end);
/// "50:05:09", which never runs below zero.
std::string CountdownText(Instant now, opt<Instant> until);

one<CircleBattleBossMaster> BossOf(const IMemoryDB& db, const LocationNodeMaster& node);
/// Who waits on a half's map. Bosses of the second half have only a level for a name.
std::string BossName(const IMemoryDB& db, const one<LocationMaster>& location);

/// Where the circle stands on its way: the first place that it hasn't won, or the last one.
one<LocationNodeMaster> CurrentNode(const IMemoryDB& db, const one<LocationMaster>& location);
/// The second half's boss for practice is the one that the circle meets.
one<LocationNodeMaster> MockNode(const IMemoryDB& db, const CircleBattleSeason& season);

/// Tries that are left today.
i32 TriesLeft(const IMemoryDB& db, const one<LocationMaster>& location);

/// The first victory's and those of every victory.
std::vector<IconArgs> RewardIcons(const IMemoryDB& db, const IIconArgsFromThing& icons, const QuestMaster& quest);
