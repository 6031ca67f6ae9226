#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "ui_framework/open.h"

class Scope;
struct RankingResult;

// Who is best at what.

enum class RankingTypes { Permanent, Tactic, Circle };
/// The first of every ranking.
struct RankingArgs {
  static constexpr auto Page = "GameUi/Ranking";
  RankingTypes Type{};
  FIELDS(Type)
};
/// One ranking in full. The screen fetches what it isn't given, and keeps it here.
struct RankingDetailsArgs {
  static constexpr auto Page = "GameUi/RankingDetails";
  RankingGroupCategories Category{};
  opt<i64> RankingMasterId{};
  one<RankingResult> Ranking{};
  bool DisableReward = false;
  bool HasChanged = false;  // rewards may have been received since
  FIELDS(Category, RankingMasterId, DisableReward)
};

void RegisterRankingDetails(Scope& root);
void RegisterRankingWindows(Scope& root);
