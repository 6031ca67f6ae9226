#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "api/connection/api_client.h"
#include "api/connection/hub/realtime_hub.h"
#include "api/records/chat.h"
#include "api/records/player.h"

class IPlatform;

/// Chat: its channels, messages and players, over the one connection to the realtime hub.
class IRealtimeService {
 public:
  struct Result {
    bool Success = false;
    std::string ChannelId;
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
  /// The connection is a new one: channels must be subscribed again.
  virtual void RegisterReconnectedHandler(std::function<Task<>()> processOnReconnected) = 0;
  virtual Task<> RegisterLatestMessageHandler(LatestMessageHandler processOnLatestMessage) = 0;

  virtual Task<Result> SubscribeChannel(std::string channelId) = 0;
  Task<Result> SubscribeWorldChannel(i64 worldId) { return SubscribeChannel("w-" + std::to_string(worldId)); }
  Task<Result> SubscribeCircleChannel(std::string_view code) { return SubscribeChannel("c-" + std::string(code)); }
  virtual Task<Result> Unsubscribe(std::string channelId) = 0;
  virtual Task<> UnsubscribeAll() = 0;

  virtual Task<HubResult> SendChatMessage(SendChatMessageParameters parameters) = 0;
  virtual Task<HubResult> ChatReadMessage(ChatMessage message) = 0;
  virtual Task<one<ChatMessage>> GetLatestMessage() = 0;
  virtual Task<std::vector<PrivateChatArgs>> GetSortedPrivateChatArgs() = 0;
  virtual bool HasUnreadInPrivateChat() const = 0;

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
  RealtimeService(IPlatform& platform, IApiClient& api) : platform(platform), api(api) {}
  void Dispose() override;

  Task<> InitializeRealtimeHub() override;
  Task<> InitializeRealtimeHubIfNeeded() override;
  Task<> ClearRealtimeHub() override;
  Task<> RegisterChatMessageHandler(MessageHandler processOnMessage) override;
  void RegisterReconnectedHandler(std::function<Task<>()> processOnReconnected) override {
    this->processOnReconnected = std::move(processOnReconnected);
  }
  Task<> RegisterLatestMessageHandler(LatestMessageHandler processOnLatestMessage) override;
  Task<Result> SubscribeChannel(std::string channelId) override;
  Task<Result> Unsubscribe(std::string channelId) override;
  Task<> UnsubscribeAll() override;
  Task<HubResult> SendChatMessage(SendChatMessageParameters parameters) override;
  Task<HubResult> ChatReadMessage(ChatMessage message) override;
  Task<one<ChatMessage>> GetLatestMessage() override;
  Task<std::vector<PrivateChatArgs>> GetSortedPrivateChatArgs() override;
  bool HasUnreadInPrivateChat() const override;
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
  Task<> RetryConnect();
  Task<> TellLatestMessage();
  PrivateChannelState* StateOf(std::string_view channelId);

  IPlatform& platform;
  IApiClient& api;
  std::shared_ptr<RealtimeHub> hub;  // also while it is connecting
  MessageHandler processOnMessage;
  LatestMessageHandler processOnLatestMessage;
  std::function<Task<>()> processOnReconnected;
  std::deque<ChatMessage> messageQueue;  // came while nobody wanted them
  std::set<std::string> subscribedChannelIds;
  std::vector<BlockedUser> blockedUsers;
  std::vector<PrivateChannelState> privateChannels;
  bool isPendingLatestMessage = true;
  Latest retrying;
};
