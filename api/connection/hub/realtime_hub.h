#pragma once

#include "api/connection/hub/chat_message_publisher.h"
#include "api/connection/hub/signalr_hub.h"
#include "api/records/chat.h"

/// The game's chat and pushed messages. Where the hub cannot be used, an answer without success says so. `MakeKept`
/// makes it.
class RealtimeHub : public SignalRHubBase {
 public:
  struct Callbacks {
    /// Awaited before the next message comes.
    std::function<Task<>(ChatMessage)> OnMessage;
    std::function<Task<>()> OnShutdown;
    std::function<Task<>(Notification)> OnNotificationReceived;
  };
  RealtimeHub(SignalRHubConfiguration configuration, Callbacks callbacks);

  Task<HubInitializeResult> InitializeAsync();
  /// From the first success on, chat messages are handed out.
  Task<HubResult> SubscribeAsync(SubscribeParameters parameters);
  Task<HubResult> UnsubscribeAsync(UnsubscribeParameters parameters);
  Task<HubResult> SendMessageAsync(SendChatMessageParameters parameters);
  Task<HubResult> ChatBlockUserAsync(BlockUserParameters parameters);
  Task<HubResult> ChatUnblockUserAsync(UnblockUserParameters parameters);
  Task<HubResult> ReportUserAsync(ReportUserParameters parameters);
  Task<HubResult> ChatReadMessageAsync(ReadChatMessageParameters parameters);
  Task<HubResult> UpdateProfileAsync();
  /// None while the hub cannot be used, and when there is none.
  Task<one<ChatMessage>> GetLatestMessageAsync();

 private:
  /// Whether a refusal means that the hub is lost to this client.
  enum class Refusal { IsAnAnswer, Disconnects };
  template <class R>
  Task<R> Ask(std::string method, std::vector<std::string> arguments, Refusal refusal = Refusal::IsAnAnswer);
  void OnCall(const HubMessage& call) override;
  void OnClosed() override { publisher.Stop(); }

  Callbacks callbacks;
  ChatMessagePublisher publisher;
};
