#pragma once

#include "api/records/record.h"
#include "game_ui/sorting/list_tools.h"
#include "ui_framework/open.h"

// clang-format off
ENUMERATION(FriendTabTypes, Friend = 0, Request = 1, PendingRequest = 2)
// clang-format on

/// Friends, and who wants to become one.
struct FriendArgs {
  static constexpr auto Page = "GameUi/Friend";
  FriendTabTypes FirstTabType{};
  ListTools Tools{};
  FIELDS(FirstTabType)
};

/// Asks for a line to look something up by.
struct SearchWindowArgs {
  static constexpr auto Window = "GameUi/SearchWindow";
  using Result = opt<std::string>;
  std::string TitleText{}, HeadText{}, PlaceholderText{}, OkButtonText{}, Text{};
  FIELDS(TitleText, HeadText, PlaceholderText, OkButtonText, Text)
};
