#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "ui_framework/open.h"

// clang-format off
ENUMERATION(ShopCategoryTypes, None = 0, LimitedTime = 1, General = 2, MissionPass = 3, Subscription = 4, Gem = 5)
/// The pages to which the door leads.
ENUMERATION(ShopPageTypes, None = 0, Limited = 1, Gem = 2, Exchange = 3)
// clang-format on

struct ShopArgs {
  static constexpr auto Page = "GameUi/Shop";
  ShopCategoryTypes CategoryType{};
  opt<i64> ShopProductMasterId{};
  ShopProductCategories Shelf{};  // where the player is on that page
  FIELDS(CategoryType, ShopProductMasterId)
};

/// Asks before a product is bought. Nothing is bought here: true says that the player wants to and can.
struct ShopProductPurchaseWindowArgs {
  static constexpr auto Window = "GameUi/ShopProductPurchaseWindow";
  using Result = bool;
  i64 ShopProductMasterId{};
  FIELDS(ShopProductMasterId)
};
/// The shop's door: two recommendations, and the ways to its pages.
struct ShopTopWindowArgs {
  static constexpr auto Window = "GameUi/ShopTopWindow";
  using Result = ShopPageTypes;
};
/// What a subscription brings, and what there is to know before one is taken out.
struct SubscriptionPurchaseConfirmationWindowArgs {
  static constexpr auto Window = "GameUi/SubscriptionPurchaseConfirmationWindow";
  using Result = bool;
  i64 SubscriptionMasterId{};
  FIELDS(SubscriptionMasterId)
};
/// Memories that are sold for a short time, each with its picture over the whole page.
struct ShopMemoryArgs {
  static constexpr auto Page = "GameUi/ShopMemory";
  int Tab = 0;
};
