#include "game_ui/maze/route_map.h"

#include <algorithm>

#include "assets/keys.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/maze_status/maze_icons.h"

namespace {

/// What lies ahead has pictures of its own, which are fainter.
constexpr auto Ahead = "_nc";

RoutePlaces PlaceOf(std::size_t index, std::size_t count) {
  using enum RoutePlaces;
  constexpr RoutePlaces Places[3][3] = {{Center}, {Top, Bottom}, {Top, Center, Bottom}};
  return count >= 1 && count <= 3 && index < count ? Places[count - 1][index] : None;
}

std::vector<RouteLine> LinesTo(std::size_t count, RouteLineKinds kind) {
  std::vector<RouteLine> lines;
  for (std::size_t i = 0; i < count; ++i) lines.push_back({PlaceOf(i, count), kind});
  return lines;
}

RouteMapCard CardOf(MazeRouteTypes type, const std::string& picture, std::size_t index, std::size_t count) {
  return {.Place = PlaceOf(index, count),
          .Name = TextDefinition::MazeRouteType(type),
          .NameColor = ColorOf(type),
          .Picture = AcquireMazeRouteThumbnailKey(picture)};
}

}  // namespace

std::string ColorOf(MazeRouteTypes type) {
  switch (type) {
    case MazeRouteTypes::BossBattle: return UiColor::ElectricPurple;
    case MazeRouteTypes::EliteBattle: return UiColor::RedRyb;
    default: return UiColor::Azure;
  }
}

std::vector<RouteMapColumn> RouteMapOf(const RouteSelectionPhaseData& phase, i32 chosen) {
  using enum RouteLineKinds;
  std::vector<RouteMapColumn> columns;
  for (std::size_t step = 0; step < phase.Steps.size(); ++step) {
    auto& paths = phase.Steps[step]->Paths;
    std::vector<RouteLine> onward;
    if (step + 1 < phase.Steps.size()) {
      auto& next = phase.Steps[step + 1]->Paths;
      for (std::size_t i = 0; i < next.size(); ++i)
        onward.push_back({PlaceOf(i, next.size()), next[i]->WasSelected ? Walked : Other});
    } else {
      onward = LinesTo(phase.Options.size(), Open);
    }
    RouteMapColumn column;
    for (std::size_t i = 0; i < paths.size(); ++i) {
      auto card = CardOf(paths[i]->Type, paths[i]->AssetId, i, paths.size());
      card.NameColor = UiColor::Azure;
      card.IsPassed = !paths[i]->WasSelected;
      if (paths[i]->WasSelected) card.Lines = onward;
      column.Cards.push_back(std::move(card));
    }
    columns.push_back(std::move(column));
  }

  RouteMapColumn present{.IsPresent = true}, ahead;
  for (std::size_t i = 0; i < phase.Options.size(); ++i) {
    auto& option = *phase.Options[i];
    auto card = CardOf(option.Type, option.AssetId, i, phase.Options.size());
    card.OptionId = option.OptionId;
    card.CanChoose = true;
    card.IsSelected = option.OptionId == chosen;
    for (auto category : option.RelicOptions) card.Relics.push_back(IconOfRelicCategory(category));
    if (card.IsSelected) {
      auto& next = option.NextRoutes;
      card.Lines = LinesTo(next.size(), Other);
      for (std::size_t j = 0; j < next.size(); ++j) {
        ahead.Cards.push_back(CardOf(next[j]->Type, std::string(next[j]->AssetId) + Ahead, j, next.size()));
        ahead.Cards.back().IsAhead = true;
      }
    }
    present.Cards.push_back(std::move(card));
  }
  columns.push_back(std::move(present));
  if (!ahead.Cards.empty()) columns.push_back(std::move(ahead));
  return columns;
}
