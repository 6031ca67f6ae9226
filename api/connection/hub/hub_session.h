#pragma once

#include <expected>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "api/connection/hub/message.h"
#include "base/kept.h"
#include "base/task.h"
#include "engine/web_socket.h"

/// One connection to a hub, from its first word to its end. `MakeKept` makes it.
class HubSession : public Kept {
 public:
  struct Listeners {
    std::function<void(const HubMessage&)> OnCall;
    /// With the reason. `Close` is no loss.
    std::function<void(const std::string&)> OnLost;
  };
  HubSession(std::shared_ptr<IWebSocket> socket, Listeners listeners)
      : socket(std::move(socket)), listeners(std::move(listeners)) {}

  /// Agrees on the protocol. The error says why the hub refuses.
  Task<std::expected<void, std::string>> Begin();
  /// Calls a method of the hub with values as `WriteMessagePack` makes them, and waits for such a value, but not for ever.
  Task<std::expected<std::string, std::string>> Invoke(std::string method, std::vector<std::string> arguments);
  /// The listeners hear nothing any more.
  void Close();

 private:
  Task<> Receive();
  Task<> KeepAlive();
  void GiveUpOldCalls();
  void Take(std::string_view messages);
  void Take(const HubMessage& message);
  void Send(const HubMessage& message);
  void Lose(const std::string& reason);
  void End(const std::string& reason);

  std::shared_ptr<IWebSocket> socket;
  Listeners listeners;
  struct Call {
    OneShot<HubMessage> Answer;
    double Sent{};
  };
  std::map<std::string, Call> waiting;  // by id
  int lastId = 0;
  double lastSent{}, lastReceived{};
  bool hasBegun = false, isOver = false, isClosed = false;
};
