#pragma once

#include <string>
#include <vector>

#include "api/records/record.h"
#include "game_ui/ranking/rank_card.h"
#include "ui_framework/open.h"

struct RankingResult;

/// Who has reached a goal.
struct RankingWindowArgs {
  static constexpr auto Window = "GameUi/RankingWindow";
  using Result = bool;
  std::string BodyText{};  // the goal
  std::vector<RankCard> Cards{};
  FIELDS(BodyText)
};
/// The goals of a ranking, and what they bring.
struct RankingAchievementRewardWindowArgs {
  static constexpr auto Window = "GameUi/RankingAchievementRewardWindow";
  using Result = bool;
  one<RankingResult> Ranking{};
};
