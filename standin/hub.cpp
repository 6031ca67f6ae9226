/*
 * Runs the chat over web sockets. Each socket belongs to a Visitor; its bytes go to Hear, which
 * settles the handshake, then decodes messages and has Answer pick the method by name. Channels
 * are told apart by the prefix of their id: "w-" for a world, "p-" for two friends and "c-" for a
 * circle. Say numbers a message, keeps it and passes it on to the visitors. Who may read or write
 * is not stored with a channel but worked out anew by MayEnter from the players' present data.
 */
#include "standin/hub.h"

#include <QDateTime>

#include "api/records/all.h"
#include "api/records/codec.h"
#include "api/records/json.h"
#include "standin/profiles.h"
#include "standin/progress.h"

namespace standin {

namespace {

constexpr std::size_t MessagesKept = 200;  // of each channel: as many as a client shows

void Tell(QWebSocket& socket, const HubMessage& message) {
  socket.sendBinaryMessage(QByteArray::fromStdString(WriteHubMessage(message)));
}

template <class T>
void Invoke(QWebSocket& socket, const char* method, T argument) {
  Tell(socket, {.Type = HubMessageTypes::Invocation,
                .Target = method,
                .Arguments = {WriteMessagePack(one<T>(std::move(argument)))}});
}

// An argument that cannot be read becomes a default T, so the methods must cope with empty ids and
// texts.
template <class T>
T Argument(const HubMessage& call) {
  auto read = ReadMessagePack<one<T>>(call.Arguments.empty() ? "" : call.Arguments[0]);
  return read ? **read : T{};
}

void HangUp(QWebSocket& socket) {
  // Cuts the signals first, so that abort() does not set off the handler from Welcome. That one
  // erases from `visitors`, which Drop and Part are walking through at that moment.
  socket.disconnect();
  socket.abort();
}

HubResult Refused(const char* why) { return {.Success = false, .Error = why}; }
const HubResult NoEntry = Refused("このルームには入れません。");

}  // namespace

void Hub::Welcome(std::unique_ptr<QWebSocket> socket, const std::string& userCode) {
  // The handlers below hold this reference. It stays valid when the list grows, because the list
  // owns visitors by pointer.
  auto& visitor = *visitors.emplace_back(std::make_unique<Visitor>(userCode, std::move(socket)));
  auto hear = [this, &visitor](const QByteArray& bytes) { Hear(visitor, bytes); };
  QObject::connect(visitor.socket.get(), &QWebSocket::binaryMessageReceived, hear);
  QObject::connect(visitor.socket.get(), &QWebSocket::textMessageReceived,
                   [hear](const QString& text) { hear(text.toUtf8()); });
  QObject::connect(visitor.socket.get(), &QWebSocket::disconnected, [this, &visitor] {
    // Released before the visitor is erased, or erasing it would delete the socket in the middle
    // of its own signal.
    visitor.socket.release()->deleteLater();  // not at once: this is called by the socket itself
    std::erase_if(visitors, [&](auto& other) { return other.get() == &visitor; });
  });
}

void Hub::Hear(Visitor& visitor, const QByteArray& bytes) {
  auto said = bytes.toStdString();
  // The first bytes are taken as the handshake, whatever they hold, and everything after that as
  // hub messages.
  if (!std::exchange(visitor.hasBegun, true)) {
    bool understood = said == std::string(HubHandshake) + HandshakeEnd;
    auto answer = std::string(understood ? "{}" : R"({"error":"only messagepack is spoken here"})") + HandshakeEnd;
    visitor.socket->sendBinaryMessage(QByteArray::fromStdString(answer));
    return;
  }
  auto messages = ReadHubMessages(said);
  // Bytes that cannot be decoded end the connection, and none of their messages is carried out.
  if (!messages) return visitor.socket->close();
  for (auto& message : *messages) {
    if (message.Type == HubMessageTypes::Ping) Tell(*visitor.socket, {.Type = HubMessageTypes::Ping});
    if (message.Type != HubMessageTypes::Invocation) continue;
    HubMessage answer{.Type = HubMessageTypes::Completion, .InvocationId = message.InvocationId};
    answer.Result = Answer(visitor, message);
    // Answer returns an empty string only for a method it does not know.
    if (answer.Result->empty()) answer.Error = "the hub has no method " + message.Target;
    save();
    Tell(*visitor.socket, answer);
  }
}

// Returns the packed result of a call. Branches that do not return a result of their own end in a
// plain success.
std::string Hub::Answer(Visitor& visitor, const HubMessage& call) {
  auto result = [](auto answer) { return WriteMessagePack(one(std::move(answer))); };
  auto& method = call.Target;
  if (method == "InitializeAsync") return result(Initialize(visitor));
  if (method == "GetLatestMessageAsync") return WriteMessagePack(Latest(visitor.userCode));
  if (method == "ChatSubscribeAsync") return result(Subscribe(visitor, Argument<SubscribeParameters>(call)));
  if (method == "ChatSendMessageAsync") return result(Send(visitor, Argument<SendChatMessageParameters>(call)));
  if (method == "ChatUnsubscribeAsync") {
    visitor.channels.erase(Argument<UnsubscribeParameters>(call).ChannelId);
  } else if (method == "ChatReadMessageAsync") {
    auto read = Argument<ReadChatMessageParameters>(call);
    if (!MayEnter(visitor.userCode, read.ChannelId)) return result(NoEntry);
    channels[read.ChannelId].read[visitor.userCode] = read.MessageId;
  } else if (method == "ChatBlockUserAsync") {
    return result(Block(visitor.userCode, Argument<BlockUserParameters>(call).UserCode, true));
  } else if (method == "ChatUnblockUserAsync") {
    return result(Block(visitor.userCode, Argument<UnblockUserParameters>(call).UserCode, false));
  } else if (method != "ChatReportUserAsync" && method != "UpdateProfileAsync") {
    return {};
  }
  return result(HubResult{.Success = true});
}

HubInitializeResult Hub::Initialize(const Visitor& visitor) const {
  HubInitializeResult result{.Success = true};
  auto* self = everyone.Find(visitor.userCode);
  if (!self) return {};
  for (auto& code : self->Remembered().Blocked) {
    auto* player = everyone.Find(code);
    if (!player) continue;
    auto thumbnail = player->Only<UserThumbnail>();
    result.BlockedUsers.push_back(BlockedUser{code, player->Only<User>()->Name, thumbnail->ThumbnailFrameMasterId,
                                              IdOf(thumbnail->CharacterMasterId), IdOf(thumbnail->MemoryMasterId)});
  }
  // Lists only private rooms in which something was said and whose friendship still stands. A room
  // counts as unread when its last message is from the other side, who is not blocked, and the
  // read mark is not on exactly that message.
  for (auto& [id, channel] : channels) {
    if (!id.starts_with("p-") || !MayEnter(visitor.userCode, id) || channel.messages.empty()) continue;
    auto& last = channel.messages.back();
    auto read = channel.read.find(visitor.userCode);
    bool isForThem = last->SenderCode != visitor.userCode && !HasBlocked(visitor.userCode, last->SenderCode);
    bool isRead = read != channel.read.end() && read->second == last->MessageId;
    result.Channels.push_back(ChannelInfo{id, last->MessageId, isForThem && !isRead});
  }
  return result;
}

HubResult Hub::Subscribe(Visitor& visitor, const SubscribeParameters& wanted) {
  if (!MayEnter(visitor.userCode, wanted.ChannelId)) return NoEntry;
  visitor.channels.insert(wanted.ChannelId);
  auto& messages = channels[wanted.ChannelId].messages;
  // Sends what the client has missed, before the call itself is answered. If 5, 6 and 7 are kept
  // and the client knows 6, it gets 7; if its last message is unknown or already dropped, it gets
  // all that are kept.
  auto known = std::ranges::find(messages, wanted.LastMessageId, [](auto& message) { return message->MessageId; });
  auto first = known != messages.end() ? known + 1 : messages.begin();
  for (; first != messages.end(); ++first) Invoke(*visitor.socket, "OnChatMessage", **first);
  return {.Success = true};
}

HubResult Hub::Send(Visitor& visitor, const SendChatMessageParameters& message) {
  // A visitor must have subscribed first. The right to enter is checked again, since a friendship
  // or circle may have ended in the meantime.
  if (!visitor.channels.contains(message.ChannelId)) return Refused("ルームに入室していません。");
  if (!MayEnter(visitor.userCode, message.ChannelId)) return NoEntry;  // any more
  if (message.Message.Empty() && !message.StampId) return Refused("メッセージを入力してください。");
  Say(visitor.userCode, message);
  return {.Success = true};
}

void Hub::Say(const std::string& userCode, SendChatMessageParameters message) {
  auto* player = everyone.Find(userCode);
  if (!player) return;
  auto thumbnail = player->Only<UserThumbnail>();
  auto now = Instant::FromUnix(std::chrono::milliseconds(QDateTime::currentMSecsSinceEpoch()));
  // Ids rise strictly, even within one second or when the clock is set back: after 5000, a second
  // message in second 5 gets 5001, and one in second 6 gets 6000.
  lastMessage = std::max<std::int64_t>(lastMessage + 1, now.UnixSeconds() * 1000);  // new ones, also after a restart
  one<ChatMessage> said(ChatMessage{.ChannelId = message.ChannelId,
                                    .MessageId = std::to_string(lastMessage),
                                    .DateTime = now,
                                    .SenderCode = userCode,
                                    .SenderName = player->Only<User>()->Name,
                                    .SenderThumbnailFrameMasterId = thumbnail->ThumbnailFrameMasterId,
                                    .SenderCharacterMasterId = IdOf(thumbnail->CharacterMasterId),
                                    .SenderMemoryMasterId = IdOf(thumbnail->MemoryMasterId),
                                    .Content = message.Message.Empty() ? std::nullopt : message.Message,
                                    .StampId = message.StampId});
  auto& messages = channels[message.ChannelId].messages;
  messages.push_back(said);
  // One message was added, so dropping the oldest one is enough to stay within the limit.
  if (messages.size() > MessagesKept) messages.pop_front();
  // Only messages to a circle count towards this mission.
  if (std::string_view(message.ChannelId).starts_with("c-")) {
    Call theirs{world, *player, now, everyone};
    Count(theirs, MissionConditionTypes::SendMessageCircleChat);
  }
  // Subscribers get the message itself, the sender included. The notification goes to everyone
  // connected who may enter, subscribed or not, except the sender and those who have blocked them.
  for (auto& visitor : visitors) {
    if (!MayEnter(visitor->userCode, message.ChannelId)) continue;
    if (visitor->channels.contains(message.ChannelId)) Invoke(*visitor->socket, "OnChatMessage", *said);
    if (visitor->userCode == userCode || HasBlocked(visitor->userCode, userCode)) continue;
    NewChatMessageNotificationContent news{message.ChannelId, now.UnixSeconds()};
    Invoke(*visitor->socket, "NotificationReceived", Notification{news});
  }
}

// Looks through all channels the player may enter, leaving out blocked senders. Of messages with
// the same time, the one met last wins; with none at all the result is null.
one<ChatMessage> Hub::Latest(const std::string& userCode) const {
  one<ChatMessage> latest;
  for (auto& [id, channel] : channels) {
    if (!MayEnter(userCode, id)) continue;
    for (auto& message : channel.messages) {
      if (HasBlocked(userCode, message->SenderCode)) continue;
      if (!latest || message->DateTime >= latest->DateTime) latest = message;
    }
  }
  return latest;
}

// Only announces the end; the connections stay open until Drop.
void Hub::Shutdown() {
  for (auto& visitor : visitors) {
    Tell(*visitor->socket, {.Type = HubMessageTypes::Invocation, .Target = "NotifyServerShutdown"});
  }
}

void Hub::Drop() {
  for (auto& visitor : visitors) HangUp(*visitor->socket);
  visitors.clear();
}

void Hub::Part(const std::string& userCode) {
  // The condition hangs up as a side effect, and only for this player's sockets, of which there
  // may be several.
  std::erase_if(visitors,
                [&](auto& visitor) { return visitor->userCode == userCode && (HangUp(*visitor->socket), true); });
}

std::string Hub::WorldChannelOf(const std::string& userCode) const {
  auto* player = everyone.Find(userCode);
  // The empty string for an unknown player matches no "w-" channel, so MayEnter refuses them.
  return player ? "w-" + std::to_string(player->Only<User>()->WorldMasterId) : "";
}

// An id with neither of the two prefixes must be exactly that of the player's own circle; an empty
// id is refused, too.
bool Hub::MayEnter(const std::string& userCode, const std::string& channel) const {
  if (channel.starts_with("w-")) return channel == WorldChannelOf(userCode);
  if (channel.starts_with("p-")) return IsRoomOfFriends(userCode, channel);
  auto* circle = everyone.CircleOf(userCode);
  return circle && channel == "c-" + circle->Code;
}

bool Hub::IsRoomOfFriends(const std::string& userCode, const std::string& channel) const {
  auto* player = everyone.Find(userCode);
  return player && std::ranges::any_of(player->Remembered().Friends,
                                       [&](auto& other) { return channel == PrivateChannel(userCode, other); });
}

// Works in one direction: it tells whether the first player has blocked the other, not the
// reverse.
bool Hub::HasBlocked(const std::string& userCode, const std::string& other) const {
  auto* player = everyone.Find(userCode);
  return player && std::ranges::find(player->Remembered().Blocked, other) != player->Remembered().Blocked.end();
}

HubResult Hub::Block(const std::string& userCode, const std::string& other, bool isBlocked) {
  auto* player = everyone.Find(userCode);
  if (!player || !everyone.Find(other)) return Refused("プレイヤーが見つかりません。");
  // Asking for what is already so succeeds without a change, which keeps codes from being listed
  // twice.
  if (HasBlocked(userCode, other) == isBlocked) return {.Success = true};
  auto& codes = player->Remember().Blocked;
  if (isBlocked) codes.push_back(other);
  else std::erase(codes, other);
  return {.Success = true};
}

}  // namespace standin
