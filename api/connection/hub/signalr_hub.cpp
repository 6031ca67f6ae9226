#include "api/connection/hub/signalr_hub.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

#include "base/log.h"
#include "base/loop.h"

namespace {

constexpr int MaxAttempts = 3;
constexpr double SecondsToOpen = 60;
constexpr std::array<double, 3> BackoffTimes{0, 2, 5};  // the last again and again

}  // namespace

SignalRHubBase::~SignalRHubBase() {
  if (connection) connection->Close();
}

Task<> SignalRHubBase::ConnectAsync() {
  std::exchange(connected, {}).Complete();
  isConnecting = true;
  CompositeDisposable giveUp;  // also when this work is stopped
  giveUp += Disposable::Create([this] {
    if (std::exchange(isConnecting, false)) connected.Complete();
  });
  for (int attempt = 1; attempt <= MaxAttempts; ++attempt) {
    auto opened = co_await Open();
    if (opened) co_return;
    auto& [status, message] = opened.error();
    if (configuration.OnError) configuration.OnError(message);
    if (status == 401 || status == 403) {
      Log::Warning("Authentication failed, aborting retries. " + message);
      break;
    }
    Log::Warning(fmt::format("Failed to connect. {} / {}: {}", attempt, MaxAttempts, message));
    if (attempt < MaxAttempts) co_await Delay(attempt + 1);
  }
  giveUp.Dispose();
  if (configuration.OnConnectionFailed) co_await configuration.OnConnectionFailed();
}

/// The failure has the status of the opening request, or 0.
Task<std::expected<void, IWebSocket::Opened>> SignalRHubBase::Open() {
  auto token = configuration.AuthenticationTokenProvider ? configuration.AuthenticationTokenProvider() : "";
  auto socket = configuration.MakeSocket();
  auto opening = socket->Open(configuration.HubUri, {{"Authorization", "Bearer " + token}});
  co_await Until([&] { return opening.IsDone(); }, SecondsToOpen);
  if (!opening.IsDone()) co_return std::unexpected(IWebSocket::Opened{0, "the hub does not answer"});
  if (!socket->IsOpen()) co_return std::unexpected(opening.Result());

  HubSession::Listeners listeners{.OnCall = [this](auto& call) { OnCall(call); },
                                  .OnLost = [this](auto& reason) { Lose(reason); }};
  auto session = MakeKept<HubSession>(std::move(socket), std::move(listeners));
  if (auto begun = co_await session->Begin(); !begun) {
    session->Close();
    co_return std::unexpected(IWebSocket::Opened{0, begun.error()});
  }
  if (auto before = std::exchange(connection, std::move(session))) before->Close();
  isConnecting = false;
  connected.Complete();
  co_return {};
}

Task<bool> SignalRHubBase::EnsureConnected() {
  if (!connection && isConnecting) co_await connected;
  co_return connection != nullptr;  // who waited longer may have closed it again
}

Task<> SignalRHubBase::CloseAsync() {
  if (reconnecting.IsRunning()) {
    reconnecting.Stop();
    isConnecting = false;
    connected.Complete();
  }
  if (!co_await EnsureConnected()) co_return;
  std::exchange(connection, {})->Close();
  OnClosed();
}

void SignalRHubBase::Lose(const std::string& reason) {
  auto untilDone = Hold();  // whoever is told may let go of this hub
  connection.reset();
  OnClosed();
  if (configuration.OnError) configuration.OnError(reason);
  if (configuration.AllowReconnect) reconnecting.Run([&] { return Reconnect(reason); }).Forget();
}

Task<> SignalRHubBase::Reconnect(std::string reason) {
  Log::Warning("Reconnecting: " + reason);
  connected = {};
  isConnecting = true;
  for (std::size_t tries = 0;; ++tries) {
    co_await Delay(BackoffTimes[std::min(tries, BackoffTimes.size() - 1)]);
    if (co_await Open()) break;
  }
  Log::Warning("Reconnected");
  if (configuration.OnReconnected) configuration.OnReconnected();
}
