#include "api/connection/hub/hub_session.h"

#include <algorithm>

#include "base/json.h"
#include "base/log.h"
#include "base/loop.h"

namespace {

constexpr double SecondsBetweenPings = 15, SecondsUntilLost = 30, SecondsToAnswer = 10;

double Now() { return Loop::Main().Time(TimeKind::Unscaled); }

}  // namespace

Task<std::expected<void, std::string>> HubSession::Begin() {
  Loop::Outside outside(Loop::Main());
  lastSent = lastReceived = Now();
  KeepAlive().Forget();
  socket->Send(std::string(HubHandshake) + HandshakeEnd);
  auto reply = co_await socket->Receive();
  auto end = reply ? reply->find(HandshakeEnd) : std::string::npos;
  if (end == std::string::npos) co_return std::unexpected("the hub does not answer the handshake");

  auto answer = ReadJson(std::string_view(*reply).substr(0, end));
  if (!answer || !(*answer)["error"].IsNothing()) {
    co_return std::unexpected(answer ? (*answer)["error"].AsText() : answer.error());
  }
  hasBegun = true;
  Take(std::string_view(*reply).substr(end + 1));
  Receive().Forget();
  co_return {};
}

Task<std::expected<std::string, std::string>> HubSession::Invoke(std::string method,
                                                                 std::vector<std::string> arguments) {
  if (isOver) co_return std::unexpected("the connection is over");
  Loop::Outside outside(Loop::Main());
  auto id = std::to_string(++lastId);
  auto answer = waiting.emplace(id, Call{.Sent = Now()}).first->second.Answer;
  Send({.Type = HubMessageTypes::Invocation,
        .InvocationId = id,
        .Target = std::move(method),
        .Arguments = std::move(arguments)});
  auto completion = co_await answer;
  if (!completion.Error.empty()) co_return std::unexpected(completion.Error);
  co_return completion.Result.value_or("\xC0");
}

Task<> HubSession::Receive() {
  while (auto messages = co_await socket->Receive()) {
    lastReceived = Now();
    Take(*messages);
  }
  Lose("the connection is lost: " + socket->CloseReason());
}

/// Tells the hub now and then that the client is there, and notices when the hub no longer is.
Task<> HubSession::KeepAlive() {
  while (!isOver) {
    co_await Delay(1, TimeKind::Unscaled);
    if (Now() - lastReceived >= SecondsUntilLost) Lose("the hub has fallen silent");
    if (Now() - lastSent >= SecondsBetweenPings) Send({.Type = HubMessageTypes::Ping});
    GiveUpOldCalls();
  }
}

void HubSession::GiveUpOldCalls() {
  auto isOld = [now = Now()](auto& call) { return now - call.second.Sent >= SecondsToAnswer; };
  for (auto old = waiting.begin(); (old = std::ranges::find_if(waiting, isOld)) != waiting.end();) {
    waiting.extract(old).mapped().Answer.Complete(HubMessage{.Error = "the hub does not answer"});
  }
}

void HubSession::Take(std::string_view bytes) {
  auto messages = ReadHubMessages(bytes);
  if (!messages) return Lose(messages.error());
  for (auto& message : *messages) Take(message);
}

void HubSession::Take(const HubMessage& message) {
  if (isOver) return;  // the listeners may be gone
  switch (message.Type) {
    case HubMessageTypes::Invocation:
      listeners.OnCall(message);
      if (!message.InvocationId.empty()) {
        Send({.Type = HubMessageTypes::Completion, .InvocationId = message.InvocationId});
      }
      break;
    case HubMessageTypes::Completion:
      if (auto call = waiting.extract(message.InvocationId)) call.mapped().Answer.Complete(message);
      break;
    case HubMessageTypes::Close:
      Lose(message.Error.empty() ? "the hub has closed the connection" : message.Error);
      break;
    default: break;  // this hub streams nothing
  }
}

void HubSession::Send(const HubMessage& message) {
  if (isOver) return;
  lastSent = Now();
  socket->Send(WriteHubMessage(message));
}

void HubSession::Lose(const std::string& reason) {
  if (isOver) return;
  End(reason);
  if (hasBegun && !isClosed) listeners.OnLost(reason);  // whoever still waited may have let go of it
}

void HubSession::Close() {
  isClosed = true;
  End("the connection is closed");
}

void HubSession::End(const std::string& reason) {
  if (std::exchange(isOver, true)) return;
  socket->Close();
  for (auto& [id, call] : std::exchange(waiting, {})) call.Answer.Complete(HubMessage{.Error = reason});
}
