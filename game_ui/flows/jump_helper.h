/*
 * Declares the jumps to other screens. The public methods come from IJumpHelper, and the private
 * ones handle the destinations that take more than opening a view.
 */
#pragma once

#include "base/container.h"
#include "base/kept.h"
#include "game_ui/services/jump_helper.h"

class IAdjustedTime;
class IEpisodeService;
class IEventService;
class IGameNavigator;
class IMemoryDB;
class IThrottledApiService;
class IToastComponent;

class JumpHelper : public Kept, public IJumpHelper {
 public:
  using Exposes = Interfaces<IJumpHelper>;

  /* Answers false if the player is already there or a story scene is unknown. */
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
  /* Not a Task, because it only shows a toast and has nothing to wait for. */
  void TellOfOtherEvents();
  Task<> MoveToCircleBattle();

  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IThrottledApiService& throttledApi = Given();
  IEventService& events = Given();
  IEpisodeService& episodes = Given();
};
