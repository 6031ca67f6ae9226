#pragma once

#include <algorithm>
#include <deque>
#include <ranges>
#include <string>

#include "api/records/chat.h"
#include "game_ui/kit/game_const.h"

/// What has been said in a channel, the newest last. After a lost connection the hub may tell some of it again.
class ChatLog {
 public:
  /// False for a message that is there already.
  bool Add(ChatMessage message) {
    if (std::ranges::any_of(messages, [&](auto& known) { return IsSame(known, message); })) return false;
    messages.push_back(std::move(message));
    if (std::ssize(messages) > GameConst::ChatMessageLimitCount) messages.pop_front();
    return true;
  }
  const std::deque<ChatMessage>& Messages() const { return messages; }
  std::string LastMessageId() const {
    for (auto& message : messages | std::views::reverse) {
      if (!message.MessageId.empty()) return std::string(message.MessageId);
    }
    return "";
  }

 private:
  /// What the system says has no id.
  static bool IsSame(const ChatMessage& a, const ChatMessage& b) {
    if (!a.MessageId.empty() || !b.MessageId.empty()) return a.MessageId == b.MessageId;
    return a.DateTime == b.DateTime && a.Content.Raw() == b.Content.Raw();
  }

  std::deque<ChatMessage> messages;
};
