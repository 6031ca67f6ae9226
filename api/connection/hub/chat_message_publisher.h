#pragma once

#include <functional>

#include "api/records/chat.h"
#include "base/kept.h"
#include "base/task.h"

/// Hands out chat messages one at a time. What a busy channel has to tell is there at once; a burst beyond that takes
/// several frames, so that it does not hold up the game.
class ChatMessagePublisher : public Kept {
 public:
  using Callback = std::function<Task<>(ChatMessage)>;
  explicit ChatMessagePublisher(Callback callback) : callback(std::move(callback)) {}

  void Publish(ChatMessage message) { messages.Push(std::move(message)); }
  /// Messages that came before wait for this.
  void Start();
  void Stop() { delivery.Stop(); }

 private:
  Task<> Deliver();

  Callback callback;
  TaskQueue<ChatMessage> messages;
  Latest delivery;
};
