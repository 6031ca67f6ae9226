#include "api/connection/hub/message.h"

#include <fmt/format.h>

#include "api/records/failure.h"
#include "api/records/messagepack.h"
#include "base/text_format.h"

namespace {

using enum HubMessageTypes;

enum ResultKinds { HasError = 1, HasNothing = 2, HasResult = 3 };

void WriteText(MessagePackWriter& to, const std::string& text) {
  if (text.empty()) {
    to.Nil();
  } else {
    to.Text(text);
  }
}

std::string ReadText(MessagePackReader& from) { return from.TakeNil() ? std::string() : AsUtf8(from.Text()); }

void SkipHeaders(MessagePackReader& from) {
  for (auto pairs = from.Map(); pairs > 0; --pairs) from.Skip(), from.Skip();
}

/// The elements of one message, and how many there are.
struct Elements {
  MessagePackWriter values;
  std::size_t count{};
  MessagePackWriter& Next() {
    ++count;
    return values;
  }
};

void WriteResult(Elements& to, const HubMessage& message) {
  if (!message.Error.empty()) {
    to.Next().Whole(HasError);
    to.Next().Text(message.Error);
  } else if (message.Result) {
    to.Next().Whole(HasResult);
    to.Next().Raw(*message.Result);
  } else {
    to.Next().Whole(HasNothing);
  }
}

void ReadResult(MessagePackReader& from, HubMessage& message) {
  switch (auto kind = from.Whole()) {
    case HasError: message.Error = ReadText(from); break;
    case HasNothing: break;
    case HasResult: message.Result = from.Skip(); break;
    default: records::Fail(fmt::format("Unknown resultKind: {}", kind));
  }
}

void WriteCall(Elements& to, const HubMessage& message) {
  to.Next().Text(message.Target);
  to.Next().Array(message.Arguments.size());
  for (auto& argument : message.Arguments) to.values.Raw(argument);
}

void ReadCall(MessagePackReader& from, HubMessage& message) {
  message.Target = ReadText(from);
  for (auto count = from.Array(); count > 0; --count) message.Arguments.emplace_back(from.Skip());
}

bool HasHeaders(HubMessageTypes type) { return type >= Invocation && type <= CancelInvocation; }

std::optional<HubMessage> Read(std::string_view bytes) {
  MessagePackReader from(bytes);
  auto count = from.Array();
  HubMessage message{.Type = static_cast<HubMessageTypes>(from.Whole())};
  if (HasHeaders(message.Type)) {
    SkipHeaders(from);
    message.InvocationId = ReadText(from);
  }
  switch (message.Type) {
    case Invocation:
    case StreamInvocation: ReadCall(from, message); break;
    case StreamItem: message.Result = from.Skip(); break;
    case Completion: ReadResult(from, message); break;
    case CancelInvocation:
    case Ping: break;
    case Close:
      if (count > 1) message.Error = ReadText(from);
      if (count > 2) message.AllowReconnect = from.Flag();
      break;
    case Ack:
    case Sequence: message.SequenceId = from.Whole(); break;
    default: return {};
  }
  return message;
}

/// Lengths stand in groups of seven bits, the lowest first.
std::string WriteLength(std::size_t length) {
  std::string bytes;
  for (; length > 0x7F; length >>= 7) bytes += static_cast<char>(length | 0x80);
  return bytes += static_cast<char>(length);
}

std::size_t TakeLength(std::string_view& bytes) {
  std::size_t length{};
  for (int shift = 0; shift < 35 && !bytes.empty(); shift += 7) {
    auto group = static_cast<unsigned char>(bytes[0]);
    bytes.remove_prefix(1);
    length |= std::size_t(group & 0x7F) << shift;
    if (group < 0x80) return length;
  }
  records::Fail("the length of a hub message is damaged");
}

}  // namespace

std::string WriteHubMessage(const HubMessage& message) {
  Elements to;
  to.Next().Whole(static_cast<int>(message.Type));
  if (HasHeaders(message.Type)) {
    to.Next().Map(0);
    WriteText(to.Next(), message.InvocationId);
  }
  switch (message.Type) {
    case Invocation:
    case StreamInvocation: WriteCall(to, message); break;
    case StreamItem: to.Next().Raw(message.Result.value()); break;
    case Completion: WriteResult(to, message); break;
    case CancelInvocation:
    case Ping: break;
    case Close: WriteText(to.Next(), message.Error); break;
    case Ack:
    case Sequence: to.Next().Whole(message.SequenceId); break;
  }
  MessagePackWriter all;
  all.Array(to.count);
  all.Raw(to.values.Bytes());
  return WriteLength(all.Bytes().size()) + all.Bytes();
}

std::expected<std::vector<HubMessage>, std::string> ReadHubMessages(std::string_view bytes) {
  std::vector<HubMessage> messages;
  try {
    while (!bytes.empty()) {
      auto length = TakeLength(bytes);
      if (length > bytes.size()) records::Fail("a hub message ends too early");
      if (auto message = Read(bytes.substr(0, length))) messages.push_back(std::move(*message));
      bytes.remove_prefix(length);
    }
  } catch (const Error& error) {
    return std::unexpected(error.what());
  }
  return messages;
}
