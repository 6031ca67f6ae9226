#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "api/connection/api_client.h"
#include "api/connection/hub/realtime_hub.h"
#include "api/records/chat.h"
#include "api/records/player.h"
#include "base/signal.h"

class IPlatform;

/// Chat: its channels, messages and players, over the one connection to the realtime hub.
class IRealtimeService {
 public:
  struct Result {
    enum class Reasons { None, IsOpenAlready, Refused, NotConnected };
    bool Success = false;
    std::string ChannelId;
    Reasons Reason{};  // for no success
  };
  struct PrivateChatArgs {
    bool IsUnread = false, HasMessage = false;
    one<::UserProfile> UserProfile;
  };
  using MessageHandler = std::function<Task<>(ChatMessage)>;
  /// The newest line of all channels, or none.
  using LatestMessageHandler = std::function<void(one<ChatMessage>)>;

  virtual ~IRealtimeService() = default;
  virtual Task<> InitializeRealtimeHub() = 0;
  virtual Task<> InitializeRealtimeHubIfNeeded() = 0;
  virtual Task<> ClearRealtimeHub() = 0;

  /// Messages that came before are handed over first. None drops them.
  virtual Task<> RegisterChatMessageHandler(MessageHandler processOnMessage) = 0;
  /// Whoever registers one of these two reads the chat: a connection that is lost, or cannot be made, is then tried for
  /// until it stands. It is a new one, on which channels must be subscribed again.
  virtual void RegisterReconnectedHandler(std::function<Task<>()> processOnReconnected) = 0;
  virtual Task<> RegisterLatestMessageHandler(LatestMessageHandler processOnLatestMessage) = 0;

  static std::string WorldChannel(i64 worldId) { return "w-" + std::to_string(worldId); }
  static std::string CircleChannel(std::string_view code) { return "c-" + std::string(code); }
  /// The hub first tells what has been said there, or what has been said since the message that is known.
  virtual Task<Result> SubscribeChannel(std::string channelId, std::string lastMessageId = {}) = 0;
  virtual Task<Result> Unsubscribe(std::string channelId) = 0;
  virtual Task<> UnsubscribeAll() = 0;

  virtual Task<HubResult> SendChatMessage(SendChatMessageParameters parameters) = 0;
  virtual Task<HubResult> ChatReadMessage(ChatMessage message) = 0;
  virtual Task<one<ChatMessage>> GetLatestMessage() = 0;
  /// One for each friend, or none when the server has not answered. Players hear of that only where they wait for it.
  virtual Task<std::optional<std::vector<PrivateChatArgs>>> GetSortedPrivateChatArgs(bool isAwaited = true) = 0;
  /// `besides` is the channel that is being read.
  virtual bool HasUnreadInPrivateChat(std::string_view besides = {}) const = 0;
  /// A friend has written in this channel.
  virtual const Signal<std::string>& FriendWrote() const = 0;

  virtual const std::vector<BlockedUser>& BlockedUsers() const = 0;
  virtual Task<HubResult> ChatBlockUser(BlockedUser user) = 0;
  virtual Task<HubResult> ChatUnblockUser(BlockedUser user) = 0;
  virtual Task<HubResult> ReportUser(ChatMessage message, ReportReasons reportReason) = 0;
  /// Later messages show the player's changed name, comment and picture.
  virtual Task<HubResult> UpdateProfileAsync() = 0;
};

class RealtimeService : public Kept, public IRealtimeService, public IDisposable {
 public:
  using Exposes = Interfaces<IRealtimeService>;
  void Dispose() override;

  Task<> InitializeRealtimeHub() override;
  Task<> InitializeRealtimeHubIfNeeded() override;
  Task<> ClearRealtimeHub() override;
  Task<> RegisterChatMessageHandler(MessageHandler processOnMessage) override;
  void RegisterReconnectedHandler(std::function<Task<>()> processOnReconnected) override;
  Task<> RegisterLatestMessageHandler(LatestMessageHandler processOnLatestMessage) override;
  Task<Result> SubscribeChannel(std::string channelId, std::string lastMessageId = {}) override;
  Task<Result> Unsubscribe(std::string channelId) override;
  Task<> UnsubscribeAll() override;
  Task<HubResult> SendChatMessage(SendChatMessageParameters parameters) override;
  Task<HubResult> ChatReadMessage(ChatMessage message) override;
  Task<one<ChatMessage>> GetLatestMessage() override;
  Task<std::optional<std::vector<PrivateChatArgs>>> GetSortedPrivateChatArgs(bool isAwaited) override;
  bool HasUnreadInPrivateChat(std::string_view besides = {}) const override;
  const Signal<std::string>& FriendWrote() const override { return friendWrote; }
  const std::vector<BlockedUser>& BlockedUsers() const override { return blockedUsers; }
  Task<HubResult> ChatBlockUser(BlockedUser user) override;
  Task<HubResult> ChatUnblockUser(BlockedUser user) override;
  Task<HubResult> ReportUser(ChatMessage message, ReportReasons reportReason) override;
  Task<HubResult> UpdateProfileAsync() override;

 private:
  struct PrivateChannelState {
    std::string ChannelId;
    bool IsUnread = false, HasMessage = false;
  };
  Task<> Connect();
  Task<> Disconnect();
  Task<> Receive(ChatMessage message);
  Task<> ReceiveNotification(Notification notification);
  void Retry();
  void RetryIfLost();
  Task<bool> LeadsToTitle();
  Task<> RetryConnect();
  Task<> TellLatestMessage();
  PrivateChannelState* StateOf(std::string_view channelId);

  IPlatform& platform = Given();
  IApiClient& api = Given();
  std::shared_ptr<RealtimeHub> hub;  // also while it is connecting
  MessageHandler processOnMessage;
  LatestMessageHandler processOnLatestMessage;
  std::function<Task<>()> processOnReconnected;
  std::deque<ChatMessage> messageQueue;  // came while nobody wanted them
  std::set<std::string> subscribedChannelIds;
  std::vector<BlockedUser> blockedUsers;
  std::vector<PrivateChannelState> privateChannels;
  Signal<std::string> friendWrote;
  bool isPendingLatestMessage = true, isSignedOut = false;
  Latest retrying;
};
