#pragma once

#include <algorithm>
#include <deque>
#include <iterator>
#include <string>

#include "api/records/chat.h"
#include "game_ui/kit/game_const.h"

/// What has been said in a channel, the newest last. After a lost connection the hub may tell some of it again.
class ChatLog {
 public:
  /// False for a message that is there already.
  bool Add(ChatMessage message) {
    auto known = std::ranges::find(messages.rbegin(), messages.rend(), message.MessageId, &ChatMessage::MessageId);
    if (known != messages.rend()) return false;
    messages.push_back(std::move(message));
    if (std::ssize(messages) > GameConst::ChatMessageLimitCount) messages.pop_front();
    return true;
  }
  const std::deque<ChatMessage>& Messages() const { return messages; }
  std::string LastMessageId() const { return messages.empty() ? "" : std::string(messages.back().MessageId); }

 private:
  std::deque<ChatMessage> messages;
};
