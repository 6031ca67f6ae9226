/*
 * Finds the asset and loop points of a track, by soundtrack id, by `BgmTypes` or by asset id, in
 * the soundtrack table. Where a row is missing, the lookups fall back to the default track or to
 * an asset id without loop points, so the caller still gets something to play. The two title
 * tracks skip the table and carry their loop points here.
 */
#include "game_ui/services/bgm_service.h"

#include <array>

#include "api/records/home.h"
#include "api/store/memory_db.h"

namespace {

/// The ids of the tracks, by `BgmTypes`.
constexpr std::array AssetIds = {"10001", "10002", "10005", "10015", "10016", "10017",
                                 "20001", "20002", "20003", "10010", "50002"};

// The array must follow the order of the enum: `CutePop` is 2 and gives "10005". A value past the
// end makes `at` throw.
const char* AssetIdOf(BgmTypes type) { return AssetIds.at(std::size_t(type)); }

BgmArgs ArgsOf(const HomeSoundtrackMaster& soundtrack) {
  return {.AssetId = soundtrack.AssetId,
          .LoopStartSampleCounts = soundtrack.StartLoopPointSampleCounts,
          .LoopEndSampleCounts = soundtrack.EndLoopPointSampleCounts};
}

}  // namespace

BgmArgs BgmService::GetHomeBgmArgs() const {
  auto chosen = db.HomeSoundtrackConfigurations.First()->HomeSoundtrackMasterId.Find();
  return chosen ? ArgsOf(*chosen) : GetBgmArgs(BgmTypes::PeacefulBright);
}

BgmArgs BgmService::GetBgmArgs(i64 homeSoundtrackMasterId) const {
  auto soundtrack = db.HomeSoundtracksMaster[homeSoundtrackMasterId];
  // An unknown id is itself taken as the asset id, so 10001 becomes "10001".
  return soundtrack ? ArgsOf(*soundtrack) : BgmArgs{.AssetId = std::to_string(homeSoundtrackMasterId)};
}

BgmArgs BgmService::GetBgmArgs(BgmTypes type) const {
  auto soundtrack = db.HomeSoundtracksMaster.GetByAssetId(AssetIdOf(type));
  // Falls back by asset id and not by type, which would call itself forever if the default track
  // had no row either.
  return soundtrack ? ArgsOf(*soundtrack) : GetBgmArgsByAssetId(AssetIdOf(BgmTypes::PeacefulBright));
}

BgmArgs BgmService::GetPrologueTitleBgmArgsRaw() const {
  return {
      .AssetId = AssetIdOf(BgmTypes::LastEmbrace), .LoopStartSampleCounts = 498'070, .LoopEndSampleCounts = 6'972'988};
}

BgmArgs BgmService::GetTitleBgmArgsRaw() const {
  return {
      .AssetId = AssetIdOf(BgmTypes::IndomitableFanfare), .LoopStartSampleCounts = 0, .LoopEndSampleCounts = 4'416'000};
}

BgmArgs BgmService::GetBgmArgsByAssetId(std::string_view assetId) const {
  auto soundtrack = db.HomeSoundtracksMaster.GetByAssetId(assetId);
  return soundtrack ? ArgsOf(*soundtrack) : BgmArgs{.AssetId = std::string(assetId)};
}
