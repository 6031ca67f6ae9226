#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/signal.h"
#include "base/task.h"
#include "game_ui/phone/phone.h"
#include "game_ui/services/jump.h"
#include "game_ui/shop/shop.h"

class IDestinations;
class IEpisodeService;
class IEventService;
class IGameNavigator;
class IMemoryDB;
class IToastComponent;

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

class JumpHelper : public Kept, public IJumpHelper {
 public:
  using Exposes = Interfaces<IJumpHelper>;

  Task<bool> MoveTo(opt<JumpTypes> type, opt<i64> value, opt<JumpTypes> jumpFrom, i32 returnQuantity) override;
  Task<> OpenShopTopNavigation(ShopPageTypes atPresent, Property<ShopPageTypes>* own) override;
  Task<> MoveToFromShopTop(ShopPageTypes page) override;
  Task<> OpenPhone(SmartDeviceArgs args) override;

 private:
  Task<ShopPageTypes> ChooseShopPage();
  Task<bool> MoveToStory(i64 sceneMasterId);
  Task<> MoveToSimulation();
  Task<> MoveToEvent(i64 eventMasterId);
  Task<> MoveToEventTop(i64 eventGroupMasterId);
  void TellOfOtherEvents();

  IDestinations& destinations = Given();
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  IMemoryDB& db = Given();
  IEventService& events = Given();
  IEpisodeService& episodes = Given();
};
