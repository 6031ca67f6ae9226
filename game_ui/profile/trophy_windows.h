#pragma once

#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "base/fields.h"
#include "game_ui/trophy/trophy_args.h"

class IMemoryDB;
class ITrophyService;
struct TrophyMaster;

/// A title to choose, whether or not the player holds it.
struct SelectionTrophyCellArgs {
  i64 Id{};        // of the `TrophyMaster`; 0 for none
  i64 TrophyId{};  // of the player's `Trophy`
  TrophyArgs Args{.EmptyType = TrophyEmptyTypes::Empty};
  std::string Name{}, Introduction{};
  bool New = false, HasNewRankTrophy = false;
  bool Selected = false;
  bool IsReleaseButton = false;  // takes the title off
  bool HasTrophy = false, IsOnlyOneRank = true;
  FIELDS(Id, Args, Name, Introduction, New, HasNewRankTrophy, Selected, IsReleaseButton, HasTrophy, IsOnlyOneRank)
};
SelectionTrophyCellArgs GenerateTrophyCellArgs(const IMemoryDB& db, const TrophyMaster& master, i64 selectedId);

struct TitleOrder {
  bool UnownedDisplay = false;
  bool Sort = false;  // the oldest first
};
/// One title of each group. Where there is any to choose, the first row takes the title off.
std::vector<SelectionTrophyCellArgs> GenerateTrophyArgs(const IMemoryDB& db, const ITrophyService& trophies,
                                                        TrophyTypes type, TitleOrder order, i64 selectedId);
/// All ranks of the group to which this title belongs.
std::vector<SelectionTrophyCellArgs> RanksOf(const IMemoryDB& db, i64 trophyMasterId);
