#pragma once

#include <optional>
#include <string>

#include "api/records/item.h"
#include "api/records/maze_run.h"
#include "game_ui/icons/icon_args.h"
#include "ui_framework/open.h"

class Scope;

/// What the player has received, or can receive: the first of the lists that has anything.
struct RewardModalWindowArgs {
  static constexpr auto Window = "GameUi/RewardModalWindow";
  std::optional<std::string> Title{}, Message{};  // the usual ones when absent
  list<one<ReceivedThing>> ReceivedThings{};
  list<one<MazeReceivedThing>> MazeReceivedThings{};
  list<one<RewardMaster>> RewardMasters{};
  JumpTypes From{};  // the feature that shows it, to which the details of a thing lead back
  FIELDS(Title, Message, From)
};

/// `co_await OpenRewardModalWindow(navigator, {.ReceivedThings = bought});` ends when the player has closed it.
inline Task<> OpenRewardModalWindow(IGameNavigator& navigator, RewardModalWindowArgs args,
                                    IGameNavigator::Flags flags = IGameNavigator::None) {
  return Open(navigator, std::move(args), flags);
}

/// What a chest of a point gauge holds.
struct PointRewardWindowArgs {
  static constexpr auto Window = "GameUi/PointRewardWindow";
  list<one<RewardMaster>> RewardMasters{};
};

/// What can be won at each stage, rank or level. The list opens at the first row with a mark.
struct TitledRewardWindowArgs {
  static constexpr auto Window = "GameUi/TitledRewardWindow";
  struct Row {
    std::string Title{};
    std::optional<std::string> MarkedText{};  // "NEXT"
    std::vector<IconArgs> RewardItems{};      // rows without any are left out
    std::vector<IconArgs> Illust300x188s{};
  };
  std::string Title{}, Message{};
  std::vector<Row> Rewards{};
  JumpTypes JumpFrom{};
  FIELDS(Title, Message, JumpFrom)
};
Task<> OpenTitledRewardWindow(IGameNavigator& navigator, TitledRewardWindowArgs args);

/// All things of one present.
struct PresentDetailWindowArgs {
  static constexpr auto Window = "GameUi/PresentDetailWindow";
  std::vector<IconArgs> Icons{};
};
Task<> OpenPresentDetailWindow(IGameNavigator& navigator, PresentDetailWindowArgs args);

void RegisterReward(Scope& root);
