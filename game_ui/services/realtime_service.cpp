/*
 * Holds the one connection to the hub, and beside it what the server has told over it: waiting
 * messages, open channels, blocked players and private chats. Connect fills the last two from the
 * hub's welcome, and Disconnect empties all four, so that they belong to the connection of the
 * moment. What comes in passes through the callbacks given to the hub and on to the handlers that
 * were registered here. Since `hub` can be replaced during an await, the longer methods compare it
 * with the one they began with before they touch shared state.
 */
#include "game_ui/services/realtime_service.h"

#include <algorithm>

#include "api/endpoints/friends.h"
#include "api/records/notification.h"
#include "api/records/response.h"
#include "base/log.h"
#include "base/loop.h"
#include "platform/platform.h"

namespace {

/// The hub stands at a path of its own, whatever path the game's address has.
std::string HubOf(std::string_view backendUrl) {
  auto host = backendUrl.find("//");
  auto path = host == backendUrl.npos ? host : backendUrl.find('/', host + 2);
  return std::string(backendUrl.substr(0, path)) + "/realtime";
}

/// The token is no longer valid.
bool IsUnwelcome(const std::string& error) {
  return error.contains("status code: 401") || error.contains("status code: 403");
}

}  // namespace

void RealtimeService::Dispose() {
  // Retrying ends first, so that its loop does not connect anew after the hub has been let go.
  retrying.Stop();
  hub.reset();
}

Task<> RealtimeService::InitializeRealtimeHub() {
  co_await ClearRealtimeHub();
  co_await OnItsOwn(Connect());  // for everybody
}

Task<> RealtimeService::InitializeRealtimeHubIfNeeded() {
  if (hub && !hub->IsLost()) co_return;
  // Has to be asked before, because InitializeRealtimeHub stops the loop by way of
  // ClearRealtimeHub. If the single attempt then leaves no hub, the loop takes up again for
  // whoever relied on it.
  bool wasRetrying = retrying.IsRunning();
  co_await InitializeRealtimeHub();
  if (!hub && wasRetrying) Retry();
}

Task<> RealtimeService::Connect() {
  // Shared with the callback, which the hub keeps and may call when this coroutine has already
  // ended.
  auto failed = std::make_shared<bool>(false);
  // The lambdas that are coroutines take themselves by value (`this auto`), so that their captures
  // live in the coroutine and not in a lambda that may be gone when it resumes.
  SignalRHubConfiguration configuration{.HubUri = HubOf(api.Environment()->BackendUrl),
                                        .OnDisconnected = [] { Log::Warning("Disconnected!"); },
                                        .OnConnectionFailed = [failed](this auto) -> Task<> {
                                          *failed = true;
                                          co_return;
                                        },
                                        .AuthenticationTokenProvider = [token = platform.Token()] { return token; },
                                        .OnError =
                                            [this](auto& error) {
                                              Log::Warning("On error: " + error);
                                              // Set anew by each error: a 401 raises it, and a
                                              // later error of another kind lowers it again.
                                              // RetryConnect reads it between two attempts.
                                              isSignedOut = IsUnwelcome(error);
                                              RetryIfLost();
                                            }};
  RealtimeHub::Callbacks callbacks{
      .OnMessage = [this](ChatMessage message) { return Receive(std::move(message)); },
      .OnShutdown = [this](this auto) -> Task<> {
        Retry();
        co_return;
      },
      .OnNotificationReceived = [this](Notification told) { return ReceiveNotification(std::move(told)); }};
  // `hub` is set before the connection stands, so that Disconnect can find and replace it
  // meanwhile. `made` keeps this one alive over the awaits. Once the two differ nothing more may
  // be written here, as the lists then belong to a newer connection.
  auto made = hub = MakeKept<RealtimeHub>(std::move(configuration), std::move(callbacks));
  co_await made->ConnectAsync();
  if (hub != made) co_return;  // another one has taken its place
  if (*failed) {
    Log::Warning("Connection failed");
    // This leaves `hub` null, which is how the callers of Connect learn that it failed.
    co_return co_await Disconnect();
  }

  auto welcome = co_await made->InitializeAsync();
  if (hub != made) co_return;
  if (!welcome.Success) {  // nobody knows who is blocked
    Log::Warning("The hub does not welcome the player: " + std::string(welcome.Error));
    co_return co_await Disconnect();
  }
  // Emptied once more, although Disconnect has done so: a notification that came during
  // InitializeAsync may have added a channel, which the welcome would then double.
  privateChannels.clear();
  for (auto& channel : welcome.Channels) {
    privateChannels.push_back({channel->ChannelId, channel->HasUnreadMessages, !channel->LastMessageId.empty()});
  }
  blockedUsers.clear();
  for (auto& user : welcome.BlockedUsers) {
    // One entry for each code, the first one winning: A, B, A becomes A, B. ChatBlockUser keeps to
    // the same rule.
    if (!std::ranges::count(blockedUsers, user->UserCode, &BlockedUser::UserCode)) blockedUsers.push_back(*user);
  }
}

Task<> RealtimeService::ClearRealtimeHub() {
  retrying.Stop();
  // Without a hub the handler stays, so one that is registered before the first connection still
  // gets its messages. The other two handlers are kept in either case.
  if (hub) processOnMessage = nullptr;
  return Disconnect();
}

/// Whoever reads the chat stays, and reads on with the next connection.
Task<> RealtimeService::Disconnect() {
  if (!hub) co_return;
  // `hub` is null before the closing begins, so that whoever resumes from here on sees that this
  // connection no longer counts.
  auto left = std::exchange(hub, nullptr);
  messageQueue.clear();
  subscribedChannelIds.clear();
  blockedUsers.clear();
  privateChannels.clear();
  // Something may be said while nobody is connected, so the newest line has to be told again
  // afterwards.
  isPendingLatestMessage = true;
  left->CloseAsync().Forget();  // while it is still connecting, that may take minutes
}

/// The server goes down for a moment.
void RealtimeService::Retry() {
  retrying.Run([this] { return RetryConnect(); }).Forget();
}

/// Somebody reads the chat, or its newest line at home, and nothing more would come.
void RealtimeService::RetryIfLost() {
  // A handler for messages alone does not count as reading. A loop that is already running is left
  // to go on.
  bool isRead = processOnReconnected || processOnLatestMessage;
  if (isRead && !retrying.IsRunning() && (!hub || hub->IsLost())) Retry();
}

void RealtimeService::RegisterReconnectedHandler(std::function<Task<>()> next) {
  // An empty function signs the reader off. With a real one and no hub, the retry begins at once,
  // so registering can be what makes the first connection.
  processOnReconnected = std::move(next);
  RetryIfLost();
}

/// Any call tells the player why they are signed out, unless it hangs on the line.
Task<bool> RealtimeService::LeadsToTitle() {
  using enum FailureReasons;
  auto answer = co_await api.Meanwhile(GetApiFriends);
  // Other failures, such as a server that is down, yield false, and RetryConnect goes on trying.
  co_return !answer && (answer.Error().Reason == SessionExpired || answer.Error().Reason == LoggedInElsewhere);
}

Task<> RealtimeService::RetryConnect() {
  co_await Disconnect();
  co_await Connect();
  // Ends with a hub that stands, or without one when the player is led to the title; in the latter
  // case no handler is called.
  while (!hub || hub->IsLost()) {
    if (isSignedOut && co_await LeadsToTitle()) co_return;
    co_await Delay(3, TimeKind::Unscaled);
    // A lost hub is still set here. It has to be closed and its lists emptied before Connect puts
    // another in its place.
    co_await Disconnect();
    co_await Connect();
  }
  if (processOnReconnected) co_await processOnReconnected();
  co_await TellLatestMessage();
}

// ---- Messages

Task<> RealtimeService::Receive(ChatMessage message) {
  if (processOnMessage) {
    co_await processOnMessage(std::move(message));
  } else {
    messageQueue.push_back(std::move(message));
  }
}

Task<> RealtimeService::RegisterChatMessageHandler(MessageHandler next) {
  processOnMessage = std::move(next);
  while (!messageQueue.empty()) {
    // Taken out of the queue before the await, since Disconnect may clear the queue while the
    // handler is at work.
    auto oldest = std::move(messageQueue.front());
    messageQueue.pop_front();
    // Asked on each turn, as the handler may be taken away during an await. The rest of the queue
    // is then dropped.
    if (processOnMessage) co_await processOnMessage(std::move(oldest));
  }
}

Task<> RealtimeService::ReceiveNotification(Notification notification) {
  auto* told = notification.Content.As<NewChatMessageNotificationContent>();
  if (!told) co_return;
  std::string channel(told->ChannelId);
  if (channel.contains("p-")) {
    // The old entry goes before the new one is put in front, so a channel is listed once: a, b
    // becomes b, a when b is written in.
    std::erase_if(privateChannels, [&](auto& state) { return state.ChannelId == channel; });
    privateChannels.insert(privateChannels.begin(), {.ChannelId = channel, .IsUnread = true, .HasMessage = true});
    friendWrote(channel);
  }
  co_await TellLatestMessage();
}

/// At once, or as soon as somebody wants to know.
Task<> RealtimeService::TellLatestMessage() {
  // Raised before the handler is looked for. If there is none, the flag stays up and
  // RegisterLatestMessageHandler finds it.
  isPendingLatestMessage = true;
  if (!processOnLatestMessage) co_return;
  auto latest = co_await GetLatestMessage();
  // The reader may have left during the await, and calling an empty std::function throws.
  if (!processOnLatestMessage) co_return;
  processOnLatestMessage(latest);
  isPendingLatestMessage = false;
}

Task<> RealtimeService::RegisterLatestMessageHandler(LatestMessageHandler next) {
  processOnLatestMessage = std::move(next);
  if (!processOnLatestMessage) co_return;
  co_await InitializeRealtimeHubIfNeeded();
  if (isPendingLatestMessage) co_await TellLatestMessage();
  // The attempt above is made once. If it has failed, the loop takes over from here.
  RetryIfLost();
}

Task<one<ChatMessage>> RealtimeService::GetLatestMessage() {
  if (!hub) co_return {};
  co_return co_await hub->GetLatestMessageAsync();
}

Task<HubResult> RealtimeService::SendChatMessage(SendChatMessageParameters parameters) {
  if (!hub) co_return {};
  auto sent = co_await hub->SendMessageAsync(std::move(parameters));
  // The player's own line may now be the newest.
  if (sent.Success) co_await TellLatestMessage();
  co_return sent;
}

Task<HubResult> RealtimeService::ChatReadMessage(ChatMessage message) {
  if (!hub) co_return {};
  auto read = co_await hub->ChatReadMessageAsync({.ChannelId = message.ChannelId, .MessageId = message.MessageId});
  // Looked up after the await, because the list may have changed meanwhile and an earlier pointer
  // would dangle.
  auto* state = StateOf(message.ChannelId);
  if (read.Success && state) state->IsUnread = false;
  co_return read;
}

// ---- Channels

Task<IRealtimeService::Result> RealtimeService::SubscribeChannel(std::string channelId, std::string lastMessageId) {
  using enum Result::Reasons;
  if (!hub) co_return {false, channelId, NotConnected};
  if (subscribedChannelIds.contains(channelId)) co_return {false, channelId, IsOpenAlready};
  auto asked = hub;
  auto answer = co_await asked->SubscribeAsync({.ChannelId = channelId, .LastMessageId = lastMessageId});
  // The answer came from a connection that no longer counts. Noting the channel would make the
  // next attempt end in IsOpenAlready, though the new hub knows nothing of it.
  if (asked != hub || asked->IsLost()) co_return {false, channelId, NotConnected};
  if (answer.Success) subscribedChannelIds.insert(channelId);
  co_return {answer.Success, channelId, answer.Success ? None : Refused};
}

Task<IRealtimeService::Result> RealtimeService::Unsubscribe(std::string channelId) {
  if (!hub || !subscribedChannelIds.erase(channelId)) co_return {};  // at once: the player may come back meanwhile
  auto answer = co_await hub->UnsubscribeAsync({.ChannelId = channelId});
  co_return {answer.Success, channelId};
}

Task<> RealtimeService::UnsubscribeAll() {
  std::vector<Task<>> leaving;
  // Goes over a copy, since Unsubscribe erases from the set itself.
  for (auto& channel : std::vector(subscribedChannelIds.begin(), subscribedChannelIds.end())) {
    leaving.push_back([](Task<Result> left) -> Task<> { (void)co_await std::move(left); }(Unsubscribe(channel)));
  }
  return WhenAll(std::move(leaving));
}

// The pointer holds only until `privateChannels` changes, so it must not be kept over an await.
// Null for an unknown channel.
RealtimeService::PrivateChannelState* RealtimeService::StateOf(std::string_view channelId) {
  auto state = std::ranges::find(privateChannels, channelId, &PrivateChannelState::ChannelId);
  return state == privateChannels.end() ? nullptr : &*state;
}

bool RealtimeService::HasUnreadInPrivateChat(std::string_view besides) const {
  return std::ranges::any_of(privateChannels,
                             [&](auto& state) { return state.IsUnread && state.ChannelId != besides; });
}

Task<std::optional<std::vector<IRealtimeService::PrivateChatArgs>>> RealtimeService::GetSortedPrivateChatArgs(
    bool isAwaited) {
  auto friends = co_await (isAwaited ? api(GetApiFriends) : api.Meanwhile(GetApiFriends));
  if (!friends) co_return std::nullopt;
  // What somebody has written who is no friend any more cannot be read.
  std::erase_if(privateChannels, [&](auto& state) {
    return std::ranges::none_of(*friends, [&](auto& profile) { return profile->ChatChannelId == state.ChannelId; });
  });
  std::vector<PrivateChatArgs> chats;
  std::vector<PrivateChatArgs> unread, unknown, read;
  for (auto& profile : *friends) {
    auto* state = StateOf(profile->ChatChannelId);
    // Unread chats come first, then friends without a known channel, then read ones; within a
    // group the order of the friends stays. A read, B unknown, C unread gives C, B, A.
    auto& group = !state ? unknown : state->IsUnread ? unread : read;
    group.push_back({state && state->IsUnread, state && state->HasMessage, profile});
  }
  for (auto* group : {&unread, &unknown, &read}) chats.insert(chats.end(), group->begin(), group->end());
  co_return chats;
}

// ---- Players

Task<HubResult> RealtimeService::ChatBlockUser(BlockedUser user) {
  if (!hub) co_return {};
  auto answer = co_await hub->ChatBlockUserAsync({.UserCode = user.UserCode});
  if (answer.Success) {
    // Taken out first, so that blocking somebody twice leaves one entry, with the newer data.
    std::erase_if(blockedUsers, [&](auto& blocked) { return blocked.UserCode == user.UserCode; });
    blockedUsers.push_back(std::move(user));
    co_await TellLatestMessage();
  }
  co_return answer;
}

Task<HubResult> RealtimeService::ChatUnblockUser(BlockedUser user) {
  if (!hub) co_return {};
  auto answer = co_await hub->ChatUnblockUserAsync({.UserCode = user.UserCode});
  if (answer.Success) {
    std::erase_if(blockedUsers, [&](auto& blocked) { return blocked.UserCode == user.UserCode; });
    co_await TellLatestMessage();
  }
  co_return answer;
}

Task<HubResult> RealtimeService::ReportUser(ChatMessage message, ReportReasons reportReason) {
  // Without a sender's code there is nobody to report, and the hub is not asked.
  if (!hub || message.SenderCode.IsMissing()) co_return {};
  co_return co_await hub->ReportUserAsync({.UserCode = message.SenderCode,
                                           .MessageId = message.MessageId,
                                           .ChannelId = message.ChannelId,
                                           .Reason = reportReason});
}

Task<HubResult> RealtimeService::UpdateProfileAsync() {
  if (!hub) co_return {};
  co_return co_await hub->UpdateProfileAsync();
}
