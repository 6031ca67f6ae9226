#pragma once

#include <string>
#include <vector>

#include "api/records/maze_run.h"
#include "base/fields.h"

// What the player chooses in the tune-up store. Nothing of it is known to the server before they leave.

enum class Magnifications { Single, Times10, Max };

/// One thing on offer, as it will be after the choices so far: levels to be raised, or pieces to be bought.
struct TuneUpItem {
  i32 OptionId{};
  bool IsPurchase{};
  std::vector<i32> Costs;  // what is missing for the next level, then those after it; the price of a piece
  i32 Level{}, MaxLevel{};
  double Fill{};  // of the way to the next level
  i64 Stock{}, MaxStock{};
  opt<i64> DailyLimitGroupId;
};

ENUMERATION(TuneUpRefusals, None, MaxLevel, Shortage, OverCost, OverStock)
/// What one press buys, and why it doesn't.
struct TuneUpOffer {
  i32 Cost{}, Count{};
  bool IsWhole{};  // it pays for a level or a piece at least
  TuneUpRefusals Refusal{};
};

struct TuneUpPlan {
  std::vector<TuneUpItem> Items;
  i32 Ore{};
  struct DailyLimit {
    i64 GroupId{};
    i32 Left{};
  };
  std::vector<DailyLimit> DailyLimits;
  list<one<UpgradeOption>> Chosen;  // in the order of the presses

  const TuneUpItem* Find(i32 optionId) const;
  /// Pieces that can still be bought: the day's limit and the room in the stock both count.
  i32 Room(const TuneUpItem& item) const;
  bool IsAtEnd(const TuneUpItem& item) const;
  TuneUpOffer OfferFor(const TuneUpItem& item, Magnifications magnification) const;
  /// Ore that doesn't pay for a whole level counts towards it.
  void Take(i32 optionId, i32 count);
};

std::string ButtonText(const TuneUpItem& item, const TuneUpOffer& offer, Magnifications magnification);

/// Places all over an area for so many texts, none far from all others: as parts of its width and height.
struct ScatteredPoint {
  double X{}, Y{}, Scale{};
};
std::vector<ScatteredPoint> Scatter(int count);
