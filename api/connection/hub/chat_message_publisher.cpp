#include "api/connection/hub/chat_message_publisher.h"

#include "base/log.h"
#include "base/loop.h"

namespace {

constexpr int MessagesAtOnce = 500;

}  // namespace

void ChatMessagePublisher::Start() {
  if (!delivery.IsRunning()) delivery.Run([this] { return Deliver(); }).Forget();
}

Task<> ChatMessagePublisher::Deliver() {
  for (int taken = 0;; ++taken) {
    if (taken % MessagesAtOnce == 0) co_await NextFrame();
    auto message = co_await messages.Next();
    try {
      co_await OnItsOwn(callback(std::move(message)));
    } catch (...) {
      Log::Exception(std::current_exception(), "a chat message was not taken");
      taken = -1;  // the next one waits for a frame, where this ends if it was stopped
    }
  }
}
