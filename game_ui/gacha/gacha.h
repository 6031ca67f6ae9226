#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "ui_framework/open.h"

class Scope;

struct GachaArgs {
  static constexpr auto Page = "GameUi/Gacha";
  opt<i64> GachaMasterId{};
  // The first draw is a part of the tutorial: one gacha, and back after it.
  bool DisableDetail = false, DisableBanner = false, BackAfterRoll = false;
  FIELDS(GachaMasterId, DisableDetail, DisableBanner, BackAfterRoll)
};
/// How likely each student of a gacha is.
struct GachaRateWindowArgs {
  static constexpr auto Window = "GameUi/GachaRateWindow";
  i64 GachaMasterId{};
  FIELDS(GachaMasterId)
};
/// What a gacha is about, and what holds for all of them.
struct GachaDetailWindowArgs {
  static constexpr auto Window = "GameUi/GachaDetailWindow";
  i64 GachaMasterId{};
  FIELDS(GachaMasterId)
};
/// Whom the player wishes for: four students of each of four attributes.
struct WishlistWindowArgs {
  static constexpr auto Window = "GameUi/WishlistWindow";
  using Result = bool;  // whether the server holds the list that was shown
  i64 GachaMasterId{};
  FIELDS(GachaMasterId)
};
/// The four of one attribute.
struct WishlistCharacterSelectWindowArgs {
  static constexpr auto Window = "GameUi/WishlistCharacterSelectWindow";
  using Result = std::vector<i64>;  // by place, 0 for an empty one; nobody at all when the player has thought better
  i64 GachaMasterId{};
  i32 SlotPosition{};  // the place that is filled first, from 1
  CharacterAttributes Attribute{};
  std::vector<i64> CharacterMasterIds{};  // who stands there now
  FIELDS(GachaMasterId, SlotPosition, Attribute, CharacterMasterIds)
};

void RegisterGacha(Scope& root);
// The files of this folder register their own.
void RegisterGachaRates(Scope& root);
void RegisterWishlist(Scope& root);
