/*
 * Runs what the phone's features share: clock, shortcuts and the change from one feature to the
 * next. GoOn announces the next feature through the way while this window stays, and Leave closes
 * it once it is covered.
 */
#include <fmt/format.h>

#include "api/connection/game_zone.h"
#include "game_ui/phone/phone_page.h"

using enum DeviceShortcutTypes;

void PhoneController::GoOn(DeviceShortcutTypes type) {
  if (leaving.IsRunning()) return;  // the next one is on its way
  // Nobody is waiting on a way here, so the result of the window carries the choice.
  if (!way || way->IsCompleted()) return Close(type);
  // Started before the way is completed, so a second press during the opening is already turned
  // away.
  leaving.Run([this] { return Leave(); }).Forget();
  way->Complete(type);
}

Task<> PhoneController::Leave() {
  co_await Until([this] { return IsCovered; }, Showing());
  Close(None);
}

void PhoneController::StartClock() {
  ShowTime();
  ticker.Follow(Showing(), [this] { ShowTime(); });
}

void PhoneController::ShowTime() {
  constexpr const char* Weekdays[] = {"日", "月", "火", "水", "木", "金", "土"};
  auto now = GameDate::From(time.Now());
  Clock = fmt::format("{}:{:02}", now.Hour, now.Minute);
  Day = fmt::format("{}月{}日（{}）", now.Month, now.Day, Weekdays[now.Weekday]);
}

void PhoneController::ShowShortcuts(bool areShown, bool hasFeedBadge) {
  asking.Stop();
  if (!areShown) return void(Shortcuts = std::vector<PhoneShortcut>());
  // The old badge stays until the answer comes. Device must remain first, as ShowDeviceBadge
  // writes to the front.
  bool hasDeviceBadge = !Shortcuts->empty() && Shortcuts->front().HasBadge;
  Shortcuts = std::vector<PhoneShortcut>{{Device, "ホーム", "home", hasDeviceBadge},
                                         {Tweety, "つぶやき", "megaphone", hasFeedBadge},
                                         {Talk, "トーク", "phone"}};
  asking.Run([this] { return ShowDeviceBadge(); }).Forget();
}

Task<> PhoneController::ShowDeviceBadge() {
  bool hasBadge = co_await badges.HasSmartDeviceBadge();
  Shortcuts.Update([=](auto& shortcuts) {
    // The shortcuts may have been taken away during the wait.
    if (!shortcuts.empty()) shortcuts.front().HasBadge = hasBadge;
  });
}

void RegisterPhone(Scope& root) {
  RegisterSmartDevice(root);
  RegisterTweety(root);
  RegisterTalk(root);
}
