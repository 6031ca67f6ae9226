#pragma once

#include <string>
#include <vector>

#include "api/records/maze_run.h"
#include "base/signal.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/maze/route_map.h"

class IAudioManager;
class IGameNavigator;
class IIconArgsFromThing;
class IIconDetailNavigator;
class IMazeStateService;
class IMemoryDB;
class IToastComponent;

// The places of a search at which the player decides something. Each shows what the server offers there and sends the
// choice; the state that answers leads to the next one.

/// Where the way forks.
struct MazeRouteView {
  std::vector<RouteMapColumn> Columns;
  std::string Head, HeadColor, Picture, Detail;  // of the chosen way
  std::vector<IconArgs> Rewards;                 // if there is a battle to be won
  bool HasSetOut{};                              // the player is on it
  FIELDS(Columns, Head, HeadColor, Picture, Detail, Rewards, HasSetOut)
};
class MazeRoute {
 public:
  void Show(const RouteSelectionPhaseData& next);
  void Choose(i32 optionId);
  Task<> Go();
  Task<> OpenReward(std::size_t place);
  Property<MazeRouteView> View;
  ACTIONS(Choose, Go, OpenReward)

 private:
  Task<> Answer();  // somebody who can still stand says that she is ready
  IAudioManager& audio = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  IMazeStateService& maze = Given();
  RouteSelectionPhaseData phase;
  i32 chosen{};
};

/// Relics of which one can be taken.
struct MazeRelicChoice {
  i32 OptionId{};
  IconArgs Icon, CategoryIcon;
  std::string Name, Detail;
  FIELDS(OptionId, Icon, CategoryIcon, Name, Detail)
};
class MazeRelics {
 public:
  void Show(const RelicSelectionPhaseData& phase);
  Task<> Choose(i32 optionId);
  Property<std::vector<MazeRelicChoice>> View;
  ACTIONS(Choose)

 private:
  IMazeStateService& maze = Given();
};

struct MazeCommodity {
  i32 OptionId{};
  IconArgs Icon;
  std::string Name, Detail, Price;
  std::string FullPrice, Discount;  // where it costs less today
  bool IsPurchased{}, IsTooDear{};
  FIELDS(OptionId, Icon, Name, Detail, Price, FullPrice, Discount, IsPurchased, IsTooDear)
};
MazeCommodity CommodityOf(const ShopOption& option, i32 ore);
class MazeShop {
 public:
  void Show(const ShopPhaseData& phase, i32 ore);
  Task<> Buy(std::size_t place);
  Task<> Leave();
  Property<std::vector<MazeCommodity>> View;
  ACTIONS(Buy, Leave)

 private:
  IMazeStateService& maze = Given();
  IToastComponent& toast = Given();
};

/// Something that happens on the way, and what comes of it.
struct MazeEventView {
  struct Option {
    i32 OptionId{};
    std::string Text;
    FIELDS(OptionId, Text)
  };
  std::string Title, Body, Outcome;
  bool IsOutcome{}, IsSuccess{};
  std::string Effect;
  int Plays{};  // how often effects have been played
  std::vector<Option> Options;
  FIELDS(Title, Body, Outcome, IsOutcome, IsSuccess, Effect, Plays, Options)
};
class MazeEvent {
 public:
  void Show(const EncounterDecisionPhaseData& phase);
  void Show(const EncounterOutcomePhaseData& phase);
  Task<> Choose(i32 optionId);
  Task<> Next();
  Property<MazeEventView> View;
  ACTIONS(Choose, Next)

 private:
  IMazeStateService& maze = Given();
};

/// Somebody who helps: first of what kind, then who.
struct MazeHelpView {
  struct Kind {
    i32 OptionId{};
    std::string Name, Picture;
    bool CanSelect{};
    FIELDS(OptionId, Name, Picture, CanSelect)
  };
  struct Helper {
    i32 OptionId{};
    IconArgs Icon;
    std::string Name, Power, ButtonText;
    PlayerText UserName;
    bool IsRental{};
    FIELDS(OptionId, Icon, Name, Power, ButtonText, UserName, IsRental)
  };
  std::vector<Kind> Kinds;
  std::vector<Helper> Helpers;
  FIELDS(Kinds, Helpers)
};
class MazeHelp {
 public:
  void Show(const HelpOptionPhaseData& phase);
  void Show(const HelpDecisionPhaseData& phase);
  Task<> Choose(i32 optionId);
  Task<> Leave();
  Property<MazeHelpView> View;
  ACTIONS(Choose, Leave)

 private:
  IMazeStateService& maze = Given();
};
