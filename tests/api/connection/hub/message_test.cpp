#include "api/connection/hub/message.h"

#include <cstdio>
#include <filesystem>

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "api/records/chat.h"
#include "api/records/codec.h"

using testing::StartsWith;

namespace {

std::string OutputOf(const std::string& command) {
  std::string said;
  auto* pipe = popen((command + " 2>/dev/null").c_str(), "r");
  for (int c; (c = std::fgetc(pipe)) != EOF;) said += static_cast<char>(c);
  return pclose(pipe) == 0 ? said : "";
}

bool HasPeer() {
  if (std::filesystem::exists(NPM_FOLDER "/node_modules/@microsoft/signalr-protocol-msgpack")) return true;
  return !OutputOf("npm install --prefix '" NPM_FOLDER "' @microsoft/signalr-protocol-msgpack").empty();
}

std::string ToHex(std::string_view bytes) {
  std::string hex;
  for (unsigned char byte : bytes) hex += fmt::format("{:02x}", byte);
  return hex;
}

std::string FromHex(std::string_view hex) {
  std::string bytes;
  for (std::size_t i = 0; i + 1 < hex.size(); i += 2) {
    bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
  }
  return bytes;
}

}  // namespace

TEST(HubMessages, AreThoseOfThePublishedProtocol) {
  if (!HasPeer()) GTEST_SKIP() << "the published protocol could not be installed: npm or the network is missing";

  using enum HubMessageTypes;
  std::string frames;
  for (auto& message : std::vector<HubMessage>{
           {.Type = Invocation,
            .InvocationId = "1",
            .Target = "ChatSubscribeAsync",
            .Arguments = {WriteMessagePack(SubscribeParameters{.ChannelId = "w-1"})}},
           {.Type = Invocation, .Target = std::string(200, 'x')},
           {.Type = Completion, .InvocationId = "2"},
           {.Type = Completion, .InvocationId = "3", .Result = "\x05", .Error = "no"},
           {.Type = Invocation,
            .Target = "ChatSendMessageAsync",
            .Arguments = {WriteMessagePack(SubscribeParameters{.ChannelId = std::string(200, 'x')})}},
           {.Type = Ping},
           {.Type = Close},
       }) {
    frames += WriteHubMessage(message);
  }
  auto said = OutputOf("NODE_PATH='" NPM_FOLDER "/node_modules' node '" PEER "' " + ToHex(frames));
  std::vector<std::string> lines;
  for (std::size_t end; (end = said.find('\n')) != said.npos; said.erase(0, end + 1))
    lines.push_back(said.substr(0, end));

  ASSERT_EQ(lines.size(), 8u);
  EXPECT_EQ(lines[0], R"({"arguments":[["w-1",""]],"headers":{},"invocationId":"1","streamIds":[],)"
                      R"("target":"ChatSubscribeAsync","type":1})");
  EXPECT_EQ(lines[3], R"({"error":"no","headers":{},"invocationId":"3","type":3})");
  EXPECT_THAT(lines[4], StartsWith(R"({"arguments":[[{"type":98,)")) << "a compressed argument";

  auto read = ReadHubMessages(FromHex(lines[7]));
  ASSERT_TRUE(read) << read.error();
  ASSERT_EQ(read->size(), 8u);
  EXPECT_EQ((*ReadMessagePack<SubscribeParameters>((*read)[0].Arguments[0])).LastMessageId, std::string(200, 'x'));
  EXPECT_EQ((*read)[1].InvocationId, "7");
  EXPECT_EQ((*read)[2].Result, "\x92\xC3\xC0");
  EXPECT_FALSE((*read)[3].Result);
  EXPECT_EQ((*read)[4].Error, "no");
  EXPECT_EQ((*read)[7].SequenceId, 5);
}

TEST(HubMessages, DamagedFramesAreRefusedAndUnknownOnesLeftOut) {
  std::string ping = "\x02\x91\x06", unknown = "\x03\x92\x0A\x01";
  EXPECT_EQ(ReadHubMessages(ping + unknown + ping)->size(), 2u);
  EXPECT_EQ(ReadHubMessages("")->size(), 0u);
  for (std::string damaged :
       {"\x03\x91\x06", "\xFF\xFF\xFF\xFF\xFF\x01", "\x80", "\x06\x95\x03\x80\xA1\x31\x07", "\x02\xC1\x06"}) {
    EXPECT_FALSE(ReadHubMessages(damaged)) << ToHex(damaged);
  }
}
