#pragma once

#include <string>
#include <vector>

#include "game_ui/ranking/rank_card.h"

class IIconArgsFromThing;
struct RankingGoal;
struct RankingResult;
struct RankingScore;
struct RankingSegmentation;

/// "総戦力", "HARD": what counts in rankings of this kind.
std::string GetScoreHead(RankingGroupCategories category);
/// "記録なし" where there is no score.
std::string GetScore(const IMemoryDB& db, RankingGroupCategories category, const one<RankingScore>& score);
/// The coloured word of a difficulty, or nothing.
std::string GetSegmentText(const RankingSegmentation& segmentation);

/// All players of a ranking, the best first.
RankingBoard BoardOf(const IMemoryDB& db, const RankingResult& ranking);
/// Whoever has reached a goal, and when.
std::vector<RankCard> AchieversOf(const RankingGoal& goal);

/// A goal of a ranking has been reached, and its reward waits.
bool CanReceiveReward(const RankingResult& ranking);

/// A goal, as `RewardCard.qml` shows it.
struct RewardCard {
  std::string Detail{};
  bool Completed = false;
  IconArgs RewardIcon{};
  FIELDS(Detail, Completed, RewardIcon)

  one<RankingGoal> Goal{};
};
std::vector<RewardCard> GoalsOf(const IMemoryDB& db, const IIconArgsFromThing& icons, const RankingResult& ranking);

/// The ranking of a category, and of an attribute if there is one; none when the server has no such list.
one<RankingResult> FindRanking(const list<one<RankingResult>>& rankings, RankingGroupCategories category,
                               opt<i64> rankingMasterId, opt<RankingAttributes> attribute);
