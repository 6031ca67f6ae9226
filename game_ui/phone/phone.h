#pragma once

#include "api/records/enumerations.h"
#include "ui_framework/open.h"

/// The features of the phone that the player has in the game.
enum class DeviceShortcutTypes { None, Device, Tweety, Talk };

struct TalkArgs {
  static constexpr auto Window = "GameUi/TalkWindow";
  using Result = DeviceShortcutTypes;
  i64 TalkMasterId{};  // the call to begin with; 0 for the list of callers
  bool DisableCancel = false;
};
struct TweetyArgs {
  static constexpr auto Window = "GameUi/TweetyWindow";
  using Result = DeviceShortcutTypes;
  i64 SnsTimelineMasterId{};  // the posts to begin with; 0 for the lists
  TimelineTypes CategoryType{};
};

// Each yields the feature to which the player went on, or none.
inline Task<DeviceShortcutTypes> OpenTalkWindow(IGameNavigator& navigator, TalkArgs args = {}) {
  return Open(navigator, args);
}
inline Task<DeviceShortcutTypes> OpenTweetyWindow(IGameNavigator& navigator, TweetyArgs args = {}) {
  return Open(navigator, args);
}
inline Task<DeviceShortcutTypes> OpenSmartDevice(IGameNavigator& navigator) {
  return navigator.OpenWindow<DeviceShortcutTypes>("GameUi/SmartDeviceWindow");
}

/// Goes with the player from one feature to the next.
inline Task<> OpenDevice(IGameNavigator& navigator, DeviceShortcutTypes next) {
  using enum DeviceShortcutTypes;
  for (auto before = None; next != None && next != before;) {
    before = next;
    if (before == Device) next = co_await OpenSmartDevice(navigator);
    if (before == Tweety) next = co_await OpenTweetyWindow(navigator);
    if (before == Talk) next = co_await OpenTalkWindow(navigator);
  }
}
