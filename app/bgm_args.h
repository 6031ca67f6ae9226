#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// One piece of music. All positions count samples at 44,100 a second, whatever the rate of the clip.
struct BgmArgs {
  std::string AssetId;
  std::optional<std::int64_t> LoopStartSampleCounts, LoopEndSampleCounts, StartSampleCounts;
};
