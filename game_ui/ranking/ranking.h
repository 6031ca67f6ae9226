#pragma once

#include <string>
#include <vector>

#include "api/records/record.h"
#include "game_ui/ranking/rank_card.h"
#include "game_ui/services/destination_args.h"
#include "ui_framework/open.h"

class Scope;

// Who is best at what. `RankingDetailsArgs` shows one ranking in full; it stands with the other destinations.

enum class RankingTypes { Permanent, Tactic, Circle };
/// The first of every ranking.
struct RankingArgs {
  static constexpr auto Page = "GameUi/Ranking";
  RankingTypes Type{};
};
/// Who has reached a goal.
struct RankingWindowArgs {
  static constexpr auto Window = "GameUi/RankingWindow";
  using Result = bool;
  std::string BodyText{};  // the goal
  std::vector<RankCard> Cards{};
};
/// The goals of a ranking, and what they bring.
struct RankingAchievementRewardWindowArgs {
  static constexpr auto Window = "GameUi/RankingAchievementRewardWindow";
  using Result = bool;
  one<RankingResult> Ranking{};
};

void RegisterRankingDetails(Scope& root);
void RegisterRankingWindows(Scope& root);
