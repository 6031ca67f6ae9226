/*
 * Feeds the same bytes to several readers and aborts when a value that could be read does not
 * survive being written and read again. Input that is refused counts as a pass.
 */
#include "tests/api/records/fuzz.h"

#include <cstdio>
#include <cstdlib>

#include "api/records/api_response.h"
#include "api/records/battle.h"
#include "api/records/codec.h"
#include "api/records/item.h"
#include "api/records/json.h"
#include "api/records/maze_run.h"
#include "base/log.h"

namespace {

[[noreturn]] void Stop(const std::string& why) {
  std::fputs(why.c_str(), stderr);
  std::abort();
}

template <class T>
void FuzzAs(std::string_view bytes) {
  auto value = ReadMessagePack<T>(bytes);
  if (!value) return;
  // The first writing is the reference, not the input, which may hold surplus fields or wider
  // numbers than the writer uses.
  auto written = WriteMessagePack(*value);
  auto again = ReadMessagePack<T>(written);
  if (!again) Stop(again.error());
  if (WriteMessagePack(*again) != written) Stop("written differently");
  T copy{};
  if (auto read = RecordFromJson(RecordToJson(*value), copy); !read) Stop(read.error());
}

}  // namespace

void Fuzz(std::string_view bytes) {
  FuzzAs<list<IDataObject>>(bytes);
  FuzzAs<list<IBattleEngineEvent>>(bytes);
  FuzzAs<MazeState>(bytes);
  FuzzAs<ItemCharacterWeightMaster>(bytes);
  // The results are dropped: here it only matters that reading comes to an end.
  ReadApiResponse<one<RealBattleResult>>("application/vnd.msgpack", bytes);
  ReadApiResponse<one<RealBattleResult>>("application/json", bytes);
}

extern "C" int LLVMFuzzerTestOneInput(const char* bytes, std::size_t size) {
  Log::SetFilter(LogLevel::Exception);
  Fuzz({bytes, size});
  return 0;
}
