#pragma once

#include <functional>
#include <memory>

#include "api/records/quest.h"
#include "base/task.h"
#include "game_ui/services/battle_arguments.h"

/// What a battle is started for. A party of the player fights a quest.
struct BattleStart {
  one<::QuestMaster> QuestMaster;
  i64 PartyId{};
  BattleWayBack WayBack{};
  BattleTypes BattleType{};
  /// Lasts while the player is where they set out. Who goes back to the title meanwhile is told afterwards what it brought.
  StopToken Here{};
  /// Once the server has fought it, before the scene changes.
  std::function<Task<>()> OnStarted{};
};

/// The way into battles, for all screens.
class IBattles {
 public:
  virtual ~IBattles() = default;
  /// Loads what a battle begins with, in the order in which it needs it, for a player who is still on the way there.
  virtual void LoadAhead(const ::QuestMaster& quest, i64 partyId) = 0;
  /// Has the server fight, and plays what it answers. False when the player stays where they are: they have been told
  /// why.
  virtual Task<bool> MoveToBattle(BattleStart start) = 0;
  /// Plays a battle that the server has fought already, in the maze or for developers.
  virtual Task<bool> MoveToBattle(std::shared_ptr<BattleArguments> fought) = 0;
};
