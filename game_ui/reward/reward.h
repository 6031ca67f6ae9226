#pragma once

#include <optional>
#include <string>

#include "api/records/item.h"
#include "api/records/maze_run.h"
#include "ui_framework/window_of.h"

/// What the player has received, or can receive: the first of the lists that has anything.
struct RewardModalWindowArgs {
  std::optional<std::string> Title{}, Message{};  // the usual ones when absent
  list<one<ReceivedThing>> ReceivedThings{};
  list<one<MazeReceivedThing>> MazeReceivedThings{};
  list<one<RewardMaster>> RewardMasters{};
  JumpTypes From{};  // the feature that shows it, to which the details of a thing lead back
};

/// `co_await OpenRewardModalWindow(navigator, {.ReceivedThings = bought});` ends when the player has closed it.
inline Task<> OpenRewardModalWindow(IGameNavigator& navigator, RewardModalWindowArgs args) {
  return OpenWindowOf(navigator, "GameUi/RewardModalWindow", std::move(args));
}
