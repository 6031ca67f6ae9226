#pragma once

#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "api/records/maze_run.h"
#include "base/fields.h"
#include "game_ui/icons/icon_args.h"

// clang-format off
/// Where a card stands in its column: a single one in the middle, two above and below it.
ENUMERATION(RoutePlaces, None = 0, Top = 1, Center = 2, Bottom = 3)
/// What a way is to the player: one that others took, one that is open, and the one that was walked.
ENUMERATION(RouteLineKinds, Other = 0, Open = 1, Walked = 2)
// clang-format on

struct RouteLine {
  ByName<RoutePlaces> To;
  ByName<RouteLineKinds> Kind;
  FIELDS(To, Kind)
};
struct RouteMapCard {
  i32 OptionId{};
  ByName<RoutePlaces> Place;
  std::string Name, NameColor, Picture;
  bool CanChoose{}, IsSelected{};  // among the present ways
  bool IsPassed{};                 // a way that was not taken
  bool IsAhead{};                  // beyond the one that is chosen
  std::vector<IconArgs> Relics;
  std::vector<RouteLine> Lines;
  FIELDS(OptionId, Place, Name, NameColor, Picture, CanChoose, IsSelected, IsPassed, IsAhead, Relics, Lines)
};
struct RouteMapColumn {
  bool IsPresent{};
  std::vector<RouteMapCard> Cards;
  FIELDS(IsPresent, Cards)
};

/// The steps that were walked, the present ways, and those to which the chosen one leads.
std::vector<RouteMapColumn> RouteMapOf(const RouteSelectionPhaseData& phase, i32 chosen);
std::string ColorOf(MazeRouteTypes type);
