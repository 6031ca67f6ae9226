#include "api/connection/hub/chat_message_publisher.h"

#include "base/log.h"
#include "base/loop.h"

void ChatMessagePublisher::Start() {
  if (!delivery.IsRunning()) delivery.Run([this] { return Deliver(); }).Forget();
}

Task<> ChatMessagePublisher::Deliver() {
  for (;;) {
    co_await NextFrame();
    auto message = co_await messages.Next();
    try {
      auto taking = callback(std::move(message));  // held, so that it goes on when this is stopped
      co_await taking;
    } catch (...) {
      Log::Exception(std::current_exception(), "a chat message was not taken");
    }
  }
}
