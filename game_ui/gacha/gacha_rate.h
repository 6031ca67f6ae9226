#pragma once

#include <string>
#include <vector>

#include "api/records/gacha.h"
#include "base/fields.h"

/// How likely something is, for some of the cards of a draw.
struct PrizeRate {
  i32 PrizeCount{};  // cards
  f32 RatePercentage{};
};
struct PrizeRateText {
  std::string Caption, Rate;  // "1～9枠目", which only stands where there are several
  FIELDS(Caption, Rate)
};
/// The largest group of cards comes first. Without `none` a rate of zero reads "0.00%".
std::vector<PrizeRateText> TextsOf(std::vector<PrizeRate> rates, const std::string& none = "");

ENUMERATION(GachaRatePickupTypes, None, Pickup, Wishlist)

/// One student, with her chances.
struct CharacterRate {
  i64 CharacterMasterId{};
  std::vector<PrizeRate> PrizeRates;
};
/// In the order in which the boxes name them, the smallest box and those that are featured first.
std::vector<CharacterRate> CharacterRatesOf(list<one<GachaLineupBox>> boxes);
std::vector<PrizeRate> RarityRatesOf(const list<one<GachaLineupBox>>& boxes, GachaRarities rarity);
