#pragma once

#include <string>
#include <vector>

#include "api/records/maze_run.h"
#include "base/signal.h"
#include "game_ui/icons/icon_args.h"

class IAudioManager;
class IGameNavigator;
class IMazeStateService;
class IMemoryDB;
class IToastComponent;

/// What came of a search.
struct MazeResultsView {
  struct Line {
    std::string Text, Value;
    FIELDS(Text, Value)
  };
  std::string Area, Progress, Defeated;
  bool IsCompleted{}, IsNewRecord{}, CanRetrieve{};
  std::string Total, Gained, Lost;  // ore
  std::vector<Line> Gains, Losses;
  std::vector<IconArgs> Characters, Memories, Relics;
  FIELDS(Area, Progress, Defeated, IsCompleted, IsNewRecord, CanRetrieve, Total, Gained, Lost, Gains, Losses,
         Characters, Memories, Relics)
};

class MazeResults {
 public:
  void Show(const SearchResultsPhaseData& next, i64 level);
  /// Somebody who can still stand is glad, or comforts the player. Empty when nobody can.
  const std::string& Speaker() const { return speaker; }
  Task<> Speak();
  Task<> OpenCharacters();
  Task<> OpenMemories();
  Task<> OpenRelics();
  /// Buys back the ore that the defeat has cost.
  Task<> Retrieve();
  Task<> Next();
  Property<MazeResultsView> View;
  ACTIONS(OpenCharacters, OpenMemories, OpenRelics, Retrieve, Next)

 private:
  IMemoryDB& db = Given();
  IAudioManager& audio = Given();
  IGameNavigator& navigator = Given();
  IMazeStateService& maze = Given();
  IToastComponent& toast = Given();
  SearchResultsPhaseData phase;
  std::string speaker;
};
