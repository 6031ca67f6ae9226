/*
 * Copies the active battle to the clipboard as text and builds battles from such a text. The
 * MessagePack copy wraps the result in `BattleData`, which the client replay unpacks into new
 * arguments. The server replay starts with the client replay, then sends the debug data found in
 * it to the server and puts the new result in place of the old one.
 */
#include "game_ui/services/battle_debug_service.h"

#include "api/connection/api_client.h"
#include "api/connection/error_handler.h"
#include "api/endpoints/character.h"
#include "base/base64.h"
#include "base/convert.h"
#include "base/json.h"
#include "base/log.h"
#include "game_ui/services/battle_arguments.h"
#include "platform/platform.h"

namespace {

/// What the copied text holds.
struct BattleData {
  // `CopyActiveArgumentsAsMessagePackObjectToClipBoard` fills these by position, so their order
  // matters there.
  BattleTypes BattleType{};
  i32 VictoryAdditionalMoveBackCount{};
  std::string MessagePackObject;  // the result, in Base64
  FIELDS(BattleType, VictoryAdditionalMoveBackCount, MessagePackObject)
};

// Never gives null: bytes that cannot be read are logged and become an empty result. A client
// replay then still gets a battle, while a server replay stops at the missing debug data.
one<RealBattleResult> ResultOf(const BattleData& data) {
  auto bytes = FromBase64(data.MessagePackObject);
  auto result = bytes ? ReadMessagePack<one<RealBattleResult>>(*bytes) : std::unexpected("it is not Base64");
  if (result && *result) return *result;
  Log::Error("Failed to deserialize from MessagePackObject: " + (result ? "it is empty" : result.error()));
  return RealBattleResult();
}

}  // namespace

// Writes the bare result for reading, without the `BattleData` around it that replays expect.
void BattleDebugService::CopyActiveArgumentsAsJsonToClipBoard() {
  if (!ActiveBattleArguments) return Log::Error("ActiveBattleArguments is null");
  platform.CopyToClipboard(WriteJson(RecordToJson(ActiveBattleArguments->Result)));
}

void BattleDebugService::CopyActiveArgumentsAsMessagePackObjectToClipBoard() {
  if (!ActiveBattleArguments) return Log::Error("ActiveBattleArguments is null");
  BattleData data{ActiveBattleArguments->BattleType, ActiveBattleArguments->WayBack.VictoryAdditionalMoveBackCount,
                  ToBase64(WriteMessagePack(ActiveBattleArguments->Result))};
  platform.CopyToClipboard(WriteJson(ToValue(data)));
}

IBattleDebugService::Battle BattleDebugService::CreateClientReplayBattleArguments(std::string_view json) {
  auto text = ReadJson(json);
  if (!text) Log::Error("Failed to deserialize BattleArguments: " + text.error());
  if (!text || text->IsNothing()) return nullptr;
  BattleData data;
  FromValue(*text, data);
  auto battle = std::make_shared<BattleArguments>();
  battle->Result = ResultOf(data);
  battle->BattleType = data.BattleType;
  // Only the count for a victory travels in the text; the one for a defeat stays 0 in a replay.
  battle->WayBack.VictoryAdditionalMoveBackCount = data.VictoryAdditionalMoveBackCount;
  return battle;
}

Task<IBattleDebugService::Battle> BattleDebugService::CreateServerReplayBattleArguments(std::string json) {
  auto battle = CreateClientReplayBattleArguments(json);
  if (!battle) co_return nullptr;
  if (battle->Result->DebugData.empty()) {
    Log::Error("Server replay data is missing.");
    co_return nullptr;
  }
  auto fought = co_await api(PostApiBattleStartDebug, {.DebugDataBase64 = battle->Result->DebugData});
  if (!fought) co_return nullptr;  // the player has been told why
  // An answer can arrive and still report that the battle failed, so this is checked apart from
  // the call itself.
  if (!fought->IsSuccess) {
    std::string reason(fought->ExceptionMessage);
    Log::Error(reason);
    errors.ThrowError(reason);
  }
  // Only the result is replaced; battle type and way back stay as the text had them.
  battle->Result = *fought;
  co_return battle;
}
