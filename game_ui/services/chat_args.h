#pragma once

#include <string>

#include "api/records/record.h"

// clang-format off
ENUMERATION(ChatCategoryTypes, None = 0, World = 1, Circle = 2, Private = 3)
// clang-format on

/// `GameUi/ChatWindow`, with a channel to begin with. A private chat needs to know with whom.
struct ChatWindowArgs {
  static constexpr auto Window = "GameUi/ChatWindow";
  ChatCategoryTypes Type = ChatCategoryTypes::World;
  std::string UserCode{};
  FIELDS(Type, UserCode)
  bool operator==(const ChatWindowArgs&) const = default;
};
