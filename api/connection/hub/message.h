#pragma once

#include <cstdint>
#include <expected>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

enum class HubMessageTypes {
  Invocation = 1,
  StreamItem = 2,
  Completion = 3,
  StreamInvocation = 4,
  CancelInvocation = 5,
  Ping = 6,
  Close = 7,
  Ack = 8,
  Sequence = 9,
};

/// What the client and the realtime hub tell each other. Arguments and results are values as `WriteMessagePack` makes
/// them.
struct HubMessage {
  HubMessageTypes Type{};
  std::string InvocationId;  // empty where nobody waits for an answer
  std::string Target;
  std::vector<std::string> Arguments;
  std::optional<std::string> Result;  // of a completion, or the next item of a stream
  std::string Error;                  // goes before a result
  bool AllowReconnect = false;
  std::int64_t SequenceId{};
};

/// The message behind its length, as it stands in a binary WebSocket message.
std::string WriteHubMessage(const HubMessage& message);

/// All messages of one WebSocket message. Those of an unknown kind are left out.
std::expected<std::vector<HubMessage>, std::string> ReadHubMessages(std::string_view bytes);

/// What either side says first, and how it ends: text that goes before all messages.
inline constexpr std::string_view HubHandshake = R"({"protocol":"messagepack","version":1})";
inline constexpr char HandshakeEnd = '\x1E';
