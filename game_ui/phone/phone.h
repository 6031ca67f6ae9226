#pragma once

#include <optional>

#include "api/records/enumerations.h"
#include "base/task.h"
#include "game_ui/services/jump.h"
#include "ui_framework/open.h"

/// The features of the phone that the player has in the game.
ENUMERATION(DeviceShortcutTypes, None, Device, Tweety, Talk)

/// Tells where the player goes on to from a feature, while it is still there. The phone stays in their hand.
using PhoneWay = std::optional<OneShot<DeviceShortcutTypes>>;

struct TalkArgs {
  static constexpr auto Window = "GameUi/TalkWindow";
  using Result = DeviceShortcutTypes;
  i64 TalkMasterId{};  // the call to begin with; 0 for the list of callers
  bool DisableCancel = false;
  PhoneWay Way{};
  FIELDS(TalkMasterId, DisableCancel)
};
struct TweetyArgs {
  static constexpr auto Window = "GameUi/TweetyWindow";
  using Result = DeviceShortcutTypes;
  i64 SnsTimelineMasterId{};  // the posts to begin with; 0 for the lists
  TimelineTypes CategoryType{};
  PhoneWay Way{};
  FIELDS(SnsTimelineMasterId, CategoryType)
};

// Each yields the feature to which the player went on, or none.
inline Task<DeviceShortcutTypes> OpenTalkWindow(IGameNavigator& navigator, TalkArgs args = {}) {
  return Open(navigator, args);
}
inline Task<DeviceShortcutTypes> OpenTweetyWindow(IGameNavigator& navigator, TweetyArgs args = {}) {
  return Open(navigator, args);
}

/// What the phone offers.
enum class SmartDeviceTypes {
  None,
  Talk,
  Tweety,
  SchoolLevel,
  ClassEquipment,
  Encyclopedia,
  Vip,
  LoginBonus,
  Reminiscence,
  Survey,
};
struct SmartDeviceArgs {
  static constexpr auto Window = "GameUi/SmartDeviceWindow";
  using Result = DeviceShortcutTypes;
  opt<JumpTypes> JumpFrom{};
  opt<SmartDeviceTypes> SmartDeviceFrom{};  // what is on the screen already, below the phone
  Property<JumpViewModel>* ReactiveJumpModel{};
  PhoneWay Way{};
  FIELDS(JumpFrom, SmartDeviceFrom)
};

/// Goes with the player from one feature of the phone to the next. Its menu opens with the same arguments each time.
inline Task<> OpenDevice(IGameNavigator& navigator, std::shared_ptr<SmartDeviceArgs> args,
                         DeviceShortcutTypes next = DeviceShortcutTypes::Device) {
  using enum DeviceShortcutTypes;
  auto untilClosed = [](Task<DeviceShortcutTypes> feature, OneShot<DeviceShortcutTypes> way) -> Task<> {
    try {
      way.Complete(co_await std::move(feature));
    } catch (...) {
      way.Fail(std::current_exception());
    }
  };
  for (auto before = None; next != None && next != before;) {
    before = next;
    OneShot<DeviceShortcutTypes> way;
    args->Way = way;
    untilClosed(before == Device   ? Open(navigator, args)
                : before == Tweety ? OpenTweetyWindow(navigator, {.Way = way})
                                   : OpenTalkWindow(navigator, {.Way = way}),
                way)
        .Forget();
    next = co_await way;
  }
}
