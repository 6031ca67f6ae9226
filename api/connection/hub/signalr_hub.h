#pragma once

#include <functional>
#include <memory>
#include <string>

#include "api/connection/hub/hub_session.h"

struct SignalRHubConfiguration {
  std::string HubUri;
  /// An operation found the hub unusable, or the server refused it.
  std::function<void()> OnDisconnected;
  /// All attempts to connect have failed.
  std::function<Task<>()> OnConnectionFailed;
  /// Asked anew for each connection.
  std::function<std::string()> AuthenticationTokenProvider;
  std::function<void(const std::string&)> OnError;
  std::function<void()> OnReconnected;
  /// Connects again by itself whenever the connection is lost.
  bool AllowReconnect = false;
  std::function<std::shared_ptr<IWebSocket>()> MakeSocket = [] { return std::make_shared<WebSocket>(); };
};

/// A client of a realtime hub: at most one connection at a time. `MakeKept` makes it.
class SignalRHubBase : public Kept {
 public:
  virtual ~SignalRHubBase();

  /// Tries three times. Failure is told through the configuration alone.
  Task<> ConnectAsync();
  /// Whether the hub can be used; waits while a connection is being made.
  Task<bool> EnsureConnected();
  /// It had a connection, and nobody is making a new one.
  bool IsLost() const { return !connection && !isConnecting; }
  Task<> CloseAsync();

 protected:
  explicit SignalRHubBase(SignalRHubConfiguration configuration) : configuration(std::move(configuration)) {}

  /// The server calls a method of the client.
  virtual void OnCall(const HubMessage& call) = 0;
  /// The connection is over, closed or lost.
  virtual void OnClosed() = 0;

  const SignalRHubConfiguration configuration;
  std::shared_ptr<HubSession> connection;  // none while the hub cannot be used

 private:
  Task<std::expected<void, IWebSocket::Opened>> Open();
  Task<> Reconnect(std::string reason);
  void Lose(const std::string& reason);

  OneShot<> connected;  // ends every wait for a connection, also where none came
  bool isConnecting = false;
  Latest reconnecting;
};
