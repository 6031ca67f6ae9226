#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "game_ui/maze/encounters.h"
#include "game_ui/maze/maze_results.h"
#include "game_ui/maze_entrance/maze_entrance.h"
#include "game_ui/maze_status/maze_icons.h"
#include "game_ui/maze_tune_up/tune_up_store.h"
#include "game_ui/page/page.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/tutorial_guide/guide.h"

class IBattles;
class IStatusService;
class ITouchBlockComponent;
class ITutorialService;
struct MazeEventRelicResultArgs;
struct MazeState;

/// How near the player stands to what is behind a place.
inline constexpr double MazeNearness = 1.04;

/// Which place of the maze is on the screen, and what stands around each.
struct MazeScreen {
  std::string Panel;   // none before the first answer
  int Place{};         // another one with every step of the way
  bool IsLeaving{};    // for another screen: nothing here can be touched any more
  bool IsSearching{};  // the player decides something: ore, party and relics are in view
  bool CanStop{};
  std::string Progress, Ore, OrePicture;
  std::vector<MazeMemberView> Members;
  std::vector<IconArgs> Relics;
  std::string RunText;  // of a phase that has no place of its own
  FIELDS(Panel, Place, IsLeaving, IsSearching, CanStop, Progress, Ore, OrePicture, Members, Relics, RunText)
};

/// Shows the place at which the server has the player's search, and hands over to battles, stories and the formation.
class MazeController : public PageController {
 public:
  Task<> Show();
  /// The player sees the screen: from here on it may lead elsewhere and open windows.
  void Arrive() { isInView = true; }
  void Leave();

  Task<> StopSearch();
  Task<> OpenSearchStatus();
  Task<> OpenOre();
  Task<> Retry();
  Task<> MoveBack();
  void Speak() { Spoken(); }

  Property<MazeScreen> Screen;
  MazeEntrance Entrance;
  MazeRoute Route;
  MazeRelics Relics;
  MazeShop Shop;
  MazeEvent Event;
  MazeHelp Help;
  MazeResults Results;
  Property<std::vector<TuneUpCard>> TuneUpCards;
  MazeTuneUpStore TuneUp{TuneUpCards};
  FIELDS(Screen, Entrance, Route, Relics, Shop, Event, Help, Results, TuneUp, TuneUpCards)
  ACTIONS(StopSearch, OpenSearchStatus, OpenOre, Retry, MoveBack, Speak)

  // For the view.
  bool HasCleared(const GuideDetailViewModel& step) const;
  Property<std::string> Figure;  // who stands there
  Signal<> Spoken;               // the guardian says her line
  std::function<GuideUiViewModel()> GuideAtEntrance = [] { return GuideUiViewModel(); };
  std::function<GuideUiViewModel()> GuideAtStore = [] { return GuideUiViewModel(); };

 private:
  Task<> Load();
  void Draw(const one<MazeState>& state);
  struct Around {
    std::string Background;
    HeaderArgs Header{};
    std::string Figure{};
  };
  /// Data of another kind than the phase says are told to the developers, and the player can try again.
  template <class Data, class Show>
  void Enter(const MazeState& state, const char* panel, Show show);
  template <class Data>
  void Tell(Task<> (MazeController::*handOver)(one<Data>), const MazeState& state);
  void Lose();

  Task<> TellEntrance();
  Task<> TellRelics(MazeEventRelicResultArgs result);
  Task<> LookAround();
  Task<> TellStore(bool limitWasIncreased);

  Task<> Fight(one<BattlePhaseData> battle);
  Task<> Form(one<PartyFormationPhaseData> formation);
  Task<> End(one<EndingPhaseData> ending);
  Task<> InView();

  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IBattles& battles = Given();
  IEpisodeService& episodes = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IGuideComponent& guide = Given();
  IIconDetailNavigator& details = Given();
  IMazeStateService& maze = Given();
  IStatusService& statuses = Given();
  ITouchBlockComponent& touchBlock = Given();
  ITutorialService& tutorials = Given();

  std::string scenery;
  CompositeDisposable listening;
  std::optional<IGameNotificationsMessageBroker::Paused> quiet;
  Latest telling;
  bool isInView = false, isHandingOver = false, hasDrawn = false;
};
