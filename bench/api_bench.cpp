// How fast the game's definitions and the answers of the server reach the store, beside the packaged MessagePack
// library reading the same bytes into plain structs.

#include <fstream>
#include <msgpack.hpp>
#include <variant>

#include <benchmark/benchmark.h>
#include <malloc.h>

#include "api/records/all.h"
#include "api/records/codec.h"
#include "api/store/memory_db.h"
#include "base/log.h"
#include "bench/measure.h"

namespace {

constexpr int Count = 200'000, Rewards = 100'000, Messages = 50'000;

// Three kinds of definition, as somebody would declare them for that library.
struct Reward {
  std::int64_t Id, RewardPackageMasterId;
  int Order, ThingType;
  std::int64_t ThingId;
  int ThingQuantity;
  MSGPACK_DEFINE(Id, RewardPackageMasterId, Order, ThingType, ThingId, ThingQuantity)
};
struct Message {
  std::int64_t Id, TalkMasterId;
  int Order, Speaker;
  std::string Text, VoiceAssetId, VideoBackgroundAssetId, VideoSpineAssetId;
  MSGPACK_DEFINE(Id, TalkMasterId, Order, Speaker, Text, VoiceAssetId, VideoBackgroundAssetId, VideoSpineAssetId)
};
struct Scene {
  std::int64_t Id, EpisodeMasterId;
  int Types, Order;
  bool IsAdult;
  std::string Title, AssetId;
  MSGPACK_DEFINE(Id, EpisodeMasterId, Types, Order, IsAdult, Title, AssetId)
};
constexpr int RewardKey = 5, MessageKey = 95, SceneKey = 13;
using Definition = std::variant<Reward, Message, Scene>;

template <class T>
void Pack(msgpack::packer<msgpack::sbuffer>& to, int key, const T& row) {
  to.pack_array(2).pack(key).pack(row);
}

/// A package of definitions: a list of them, one table after the other, and a version.
std::string Package() {
  msgpack::sbuffer bytes;
  msgpack::packer to(bytes);
  to.pack_array(2).pack_array(Count);
  for (std::int64_t id = 1; id <= Count; ++id) {
    int order = static_cast<int>(id % 20);
    if (id <= Rewards) {
      Pack(to, RewardKey, Reward{id, id / 20, order, 1, 1000 + id % 700, 30});
    } else if (id <= Rewards + Messages) {
      Pack(to, MessageKey,
           Message{id, id / 20, order, 1, "今日の放課後、屋上で待ってるね。", "TM/" + std::to_string(id), "", ""});
    } else {
      Pack(to, SceneKey, Scene{id, id / 20, 0, order, false, "雨の日の約束", "SC/" + std::to_string(id)});
    }
  }
  to.pack("1");
  return {bytes.data(), bytes.size()};
}

Definition Read(const msgpack::object& entry) {
  auto& row = entry.via.array.ptr[1];
  switch (entry.via.array.ptr[0].as<int>()) {
    case RewardKey: return row.as<Reward>();
    case MessageKey: return row.as<Message>();
    default: return row.as<Scene>();
  }
}

std::unique_ptr<IMemoryDB> Load(const std::string& package) {
  auto db = std::make_unique<IMemoryDB>();
  auto read = ReadMessagePack<one<MasterDataPackage>>(package);
  db->Update(std::move(read->Edit().MasterData));
  return db;
}

/// Groups are built when they are first asked for.
void AskForGroups(const IMemoryDB& db) {
  benchmark::DoNotOptimize(db.RewardsMaster.GetByRewardPackageMasterId[1]);
  benchmark::DoNotOptimize(db.TalkMessagesMaster.GetByTalkMasterId[1]);
  benchmark::DoNotOptimize(db.ScenesMaster.GetByEpisodeMasterId[1]);
}

/// Keeps the log out of the figures, and what is taken apart afterwards.
template <class Make>
void Measure(benchmark::State& state, Make make) {
  Log::SetSink([](LogLevel, std::string_view) {});
  for (auto _ : state) {
    auto made = make();
    state.PauseTiming();
    made = {};
    state.ResumeTiming();
  }
}

void DefinitionsIntoTheStore(benchmark::State& state) {
  Measure(state, [package = Package()] { return Load(package); });
}
/// From a package as it comes over the network to a full store: the most memory that this takes, beside what stays.
void MemoryOfDefinitions(benchmark::State& state) {
  Log::SetSink([](LogLevel, std::string_view) {});
  auto package = WriteMessagePack(*ReadMessagePack<one<MasterDataPackage>>(Package()));
  for (auto _ : state) {
    malloc_trim(0);
    auto before = MemoryInUse("VmRSS:");
    std::ofstream("/proc/self/clear_refs") << 5;  // forgets the peak
    auto db = Load(std::string(package));
    auto peak = MemoryInUse("VmHWM:") - before;
    malloc_trim(0);
    state.counters["peak_of_data"] = peak / (MemoryInUse("VmRSS:") - before);
  }
}
void DefinitionsIntoTheStoreAndGrouped(benchmark::State& state) {
  Measure(state, [package = Package()] {
    auto db = Load(package);
    AskForGroups(*db);
    return db;
  });
}
void DefinitionsByThePackagedLibrary(benchmark::State& state) {
  Measure(state, [package = Package()] {
    auto read = msgpack::unpack(package.data(), package.size());
    auto& entries = read->via.array.ptr[0].via.array;
    std::vector<Definition> rows;
    rows.reserve(entries.size);
    for (std::uint32_t i = 0; i < entries.size; ++i) rows.push_back(Read(entries.ptr[i]));
    return rows;
  });
}

/// Fifty changed rows of a full store's largest tables, each of which moves to another group.
void AnAnswerIntoAFullStore(benchmark::State& state) {
  Log::SetSink([](LogLevel, std::string_view) {});
  auto db = Load(Package());
  AskForGroups(*db);
  i64 next = 0;
  for (auto _ : state) {
    state.PauseTiming();
    std::vector<IDataObject> changed;
    for (int i = 0; i < 25; ++i) {
      next = (next + 4001) % Messages;
      changed.push_back(RewardMaster{.Id = 1 + next, .RewardPackageMasterId = next % 5000});
      changed.push_back(TalkMessageMaster{.Id = Rewards + 1 + next, .TalkMasterId = 5000 + next % 2500});
    }
    state.ResumeTiming();
    db->Update(std::move(changed));
  }
}

}  // namespace

BENCHMARK(DefinitionsIntoTheStore)->Unit(benchmark::kMillisecond);
BENCHMARK(DefinitionsIntoTheStoreAndGrouped)->Unit(benchmark::kMillisecond);
BENCHMARK(DefinitionsByThePackagedLibrary)->Unit(benchmark::kMillisecond);
BENCHMARK(AnAnswerIntoAFullStore)->Unit(benchmark::kMicrosecond);
BENCHMARK(MemoryOfDefinitions)->Unit(benchmark::kMillisecond);

int main(int count, char** words) {
  return Measure(count, words,
                 {{"DefinitionsIntoTheStore", "DefinitionsByThePackagedLibrary"},
                  {"AnAnswerIntoAFullStore", 1.0},
                  {"MemoryOfDefinitions/peak_of_data", 3.0}});
}
