#pragma once

#include "game_ui/services/destination_args.h"
#include "ui_framework/open.h"

// The shop itself is `ShopArgs`. These are the windows and pages around it.

/// Asks before a product is bought. Nothing is bought here: true says that the player wants to and can.
struct ShopProductPurchaseWindowArgs {
  static constexpr auto Window = "GameUi/ShopProductPurchaseWindow";
  using Result = bool;
  i64 ShopProductMasterId{};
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
};
/// Memories that are sold for a short time, each with its picture over the whole page.
struct ShopMemoryArgs {
  static constexpr auto Page = "GameUi/ShopMemory";
};
