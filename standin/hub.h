#pragma once

#include <QWebSocket>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "api/connection/hub/message.h"
#include "api/records/chat.h"
#include "standin/everyone.h"

namespace standin {

/// The realtime hub: chat between the players of this server, and what the server tells them by itself. The newest
/// messages are kept until the server ends.
class Hub {
 public:
  /// `save` keeps what has changed before anybody hears of it.
  Hub(const GameWorld& world, Everyone& everyone, std::function<bool()> save)
      : world(world), everyone(everyone), save(std::move(save)) {}
  ~Hub() { Drop(); }

  void Welcome(std::unique_ptr<QWebSocket> socket, const std::string& userCode);
  /// Somebody is gone for good.
  void Part(const std::string& userCode);
  /// Tells all who are connected that the server goes down, and ends their connections.
  void Shutdown();
  /// Breaks all connections, as a network does that fails.
  void Drop();

  std::string WorldChannelOf(const std::string& userCode) const;
  /// Someone says something, also without a connection.
  void Say(const std::string& userCode, SendChatMessageParameters message);

 private:
  struct Visitor {
    std::string userCode;
    std::unique_ptr<QWebSocket> socket;
    std::set<std::string> channels;
    bool hasBegun = false;
  };
  struct Channel {
    std::deque<one<ChatMessage>> messages;    // the newest
    std::map<std::string, std::string> read;  // the last message that each user code has read
  };

  void Hear(Visitor& visitor, const QByteArray& bytes);
  /// What a call answers, as `WriteMessagePack` makes it.
  std::string Answer(Visitor& visitor, const HubMessage& call);
  HubInitializeResult Initialize(const Visitor& visitor) const;
  HubResult Subscribe(Visitor& visitor, const SubscribeParameters& wanted);
  HubResult Send(Visitor& visitor, const SendChatMessageParameters& message);
  one<ChatMessage> Latest(const std::string& userCode) const;
  /// The world's channel is for all, those of circles and friends for their members.
  bool MayEnter(const std::string& userCode, const std::string& channel) const;
  bool IsRoomOfFriends(const std::string& userCode, const std::string& channel) const;
  bool HasBlocked(const std::string& userCode, const std::string& other) const;
  HubResult Block(const std::string& userCode, const std::string& other, bool isBlocked);

  const GameWorld& world;
  Everyone& everyone;
  std::function<bool()> save;
  std::vector<std::unique_ptr<Visitor>> visitors;
  std::map<std::string, Channel> channels;
  std::int64_t lastMessage = 0;
};

}  // namespace standin
