#include "api/connection/hub/realtime_hub.h"

#include "api/records/codec.h"
#include "base/log.h"

namespace {

constexpr auto DisconnectedText = "ルームから切断されました。一度退出してください。";

/// The one argument of a pushed call; none where it cannot be read.
template <class T>
one<T> ArgumentOf(const HubMessage& call) {
  auto argument = ReadMessagePack<one<T>>(call.Arguments.empty() ? "" : call.Arguments[0]);
  if (argument) return *argument;
  Log::Warning(call.Target + " cannot be read: " + argument.error());
  return {};
}

}  // namespace

RealtimeHub::RealtimeHub(SignalRHubConfiguration configuration, Callbacks callbacks)
    : SignalRHubBase(std::move(configuration)), callbacks(std::move(callbacks)), publisher(this->callbacks.OnMessage) {}

template <class R>
Task<R> RealtimeHub::Ask(std::string method, std::vector<std::string> arguments, Refusal refusal) {
  R result{.Error = DisconnectedText};
  if (co_await EnsureConnected()) {
    auto answer = co_await connection->Invoke(std::move(method), std::move(arguments));
    if (!answer) co_return R{.Error = answer.error()};
    auto read = ReadMessagePack<one<R>>(*answer);
    if (!read) co_return R{.Error = read.error()};
    result = **read;
    if (result.Success || refusal == Refusal::IsAnAnswer) co_return result;
  }
  if (configuration.OnDisconnected) configuration.OnDisconnected();
  co_return result;
}

Task<HubInitializeResult> RealtimeHub::InitializeAsync() {
  return Ask<HubInitializeResult>("InitializeAsync", {}, Refusal::Disconnects);
}

Task<HubResult> RealtimeHub::SubscribeAsync(SubscribeParameters parameters) {
  auto result = co_await Ask<HubResult>("ChatSubscribeAsync", {WriteMessagePack(parameters)}, Refusal::Disconnects);
  if (result.Success) publisher.Start();
  co_return result;
}

Task<HubResult> RealtimeHub::UnsubscribeAsync(UnsubscribeParameters parameters) {
  return Ask<HubResult>("ChatUnsubscribeAsync", {WriteMessagePack(parameters)}, Refusal::Disconnects);
}
Task<HubResult> RealtimeHub::SendMessageAsync(SendChatMessageParameters parameters) {
  return Ask<HubResult>("ChatSendMessageAsync", {WriteMessagePack(parameters)});
}
Task<HubResult> RealtimeHub::ChatBlockUserAsync(BlockUserParameters parameters) {
  return Ask<HubResult>("ChatBlockUserAsync", {WriteMessagePack(parameters)});
}
Task<HubResult> RealtimeHub::ChatUnblockUserAsync(UnblockUserParameters parameters) {
  return Ask<HubResult>("ChatUnblockUserAsync", {WriteMessagePack(parameters)});
}
Task<HubResult> RealtimeHub::ReportUserAsync(ReportUserParameters parameters) {
  return Ask<HubResult>("ChatReportUserAsync", {WriteMessagePack(parameters)});
}
Task<HubResult> RealtimeHub::ChatReadMessageAsync(ReadChatMessageParameters parameters) {
  return Ask<HubResult>("ChatReadMessageAsync", {WriteMessagePack(parameters)});
}
Task<HubResult> RealtimeHub::UpdateProfileAsync() { return Ask<HubResult>("UpdateProfileAsync", {}); }

Task<one<ChatMessage>> RealtimeHub::GetLatestMessageAsync() {
  if (!co_await EnsureConnected()) co_return {};
  auto answer = co_await connection->Invoke("GetLatestMessageAsync", {});
  if (!answer) co_return {};
  co_return ReadMessagePack<one<ChatMessage>>(*answer).value_or(nullptr);
}

void RealtimeHub::OnCall(const HubMessage& call) {
  if (call.Target == "OnChatMessage") {
    if (auto message = ArgumentOf<ChatMessage>(call)) publisher.Publish(*message);
  } else if (call.Target == "NotificationReceived") {
    if (auto notification = ArgumentOf<Notification>(call)) callbacks.OnNotificationReceived(*notification).Forget();
  } else if (call.Target == "NotifyServerShutdown") {
    callbacks.OnShutdown().Forget();
  }
}
