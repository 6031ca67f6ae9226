#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/signal.h"
#include "base/task.h"
#include "game_ui/services/jump.h"

enum class ShopPageTypes : std::int32_t;
struct SmartDeviceArgs;

/// Leads to the feature that the game's data name.
class IJumpHelper {
 public:
  virtual ~IJumpHelper() = default;
  /// False when the player stays where they are: in `jumpFrom`. Some destinations show how many of a thing are to be
  /// brought back.
  virtual Task<bool> MoveTo(opt<JumpTypes> type, opt<i64> value = {}, opt<JumpTypes> jumpFrom = {},
                            i32 returnQuantity = 0) = 0;
  Task<> MoveTo(JumpViewModel jump, JumpTypes jumpFrom) { co_await MoveTo(jump.JumpType, jump.TargetValue, jumpFrom); }

  /// Lets the player choose one of the shop's pages. A screen that has pages itself takes the choice into its own.
  virtual Task<> OpenShopTopNavigation(ShopPageTypes atPresent, Property<ShopPageTypes>* own = nullptr) = 0;
  virtual Task<> MoveToFromShopTop(ShopPageTypes page) = 0;
  /// The player's phone, and whatever they go on to there.
  virtual Task<> OpenPhone(SmartDeviceArgs args) = 0;
};
