#pragma once

#include <string>
#include <vector>

#include "api/records/chat.h"
#include "game_ui/services/chat_args.h"
#include "ui_framework/open.h"

// Players talk in the channels of their world and their circle, and in rooms with one friend. `chat_args.h` has the way
// there.

/// Whom the player does not want to read. Closes with the code of the one who is to be read again, or an empty one.
struct ChatBlockUserWindowArgs {
  static constexpr auto Window = "GameUi/ChatBlockUserWindow";
  using Result = std::string;
  std::vector<BlockedUser> BlockedUsers{};
};

/// What is wrong with a message. Closes with the reasons, in the order in which they were ticked.
struct ChatReportWindowArgs {
  static constexpr auto Window = "GameUi/ChatReportWindow";
  using Result = std::vector<ReportReasons>;
  one<ChatMessage> Message{};
};
