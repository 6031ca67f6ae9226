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
      co_await callback(std::move(message));
    } catch (...) {
      Log::Exception(std::current_exception(), "a chat message was not taken");
    }
  }
}
