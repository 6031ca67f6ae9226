#pragma once

#include <string>
#include <vector>

#include "api/connection/adjusted_time.h"
#include "api/records/by_name.h"
#include "game_ui/page/ticker.h"
#include "game_ui/phone/phone.h"
#include "game_ui/services/badge_service.h"
#include "ui_framework/views.h"

class Scope;

/// A way from one feature of the phone to another, at its lower edge.
struct PhoneShortcut {
  ByName<DeviceShortcutTypes> Type;
  std::string Name{}, Icon{};
  bool HasBadge = false;
  FIELDS(Type, Name, Icon, HasBadge)
};

/// What all features of the phone have: its clock, and the ways to the others.
class PhoneController : public Controller<DeviceShortcutTypes> {
  IAdjustedTime& time = Given();

 public:
  Property<std::string> Clock, Day;
  Property<std::vector<PhoneShortcut>> Shortcuts;  // none while the player is to stay
  FIELDS(Clock, Day, Shortcuts)

  virtual void CloseWindow() { Close(DeviceShortcutTypes::None); }

 protected:
  IBadgeService& badges = Given();

  /// To another feature. This one goes when that one has come.
  void GoOn(DeviceShortcutTypes type);
  PhoneWay way;

  void StartClock();
  /// Badges follow when the server has answered.
  void ShowShortcuts(bool areShown, bool hasFeedBadge = false);

 private:
  void ShowTime();
  Task<> ShowDeviceBadge();
  Task<> Leave();
  Latest asking, leaving;
  Ticker ticker;
};

void RegisterTalk(Scope& root);
void RegisterTweety(Scope& root);
void RegisterSmartDevice(Scope& root);
