#pragma once

#include <optional>
#include <string>

#include "game_ui/icons/icon_args.h"
#include "ui_framework/navigator.h"

/// What the maze has besides things with a master row: its ore, a relic.
struct ExtraItemArgs {
  ExtraItemTypes Type{};
  std::string AssetId{};
  std::optional<std::string> Name{}, Description{};  // the type's own when absent
};

struct IconDetailOptions {
  std::optional<ExtraItemArgs> ExtraItem{};
  JumpTypes JumpFrom{};  // the feature that shows the icon
  i32 ReturnQuantity{};
  bool DisableItemLocation = false;
  IGameNavigator::Flags Flags = IGameNavigator::None;
};

/// Opens the window that tells about the thing of an icon, and ends when it closes.
class IIconDetailNavigator {
 public:
  virtual ~IIconDetailNavigator() = default;
  virtual Task<> OpenDetailWindow(IconArgs icon, IconDetailOptions options = {}) = 0;
};
