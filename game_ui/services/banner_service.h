#pragma once

#include <optional>
#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IAdjustedTime;
class IApplicationConfiguration;
class IMemoryDB;

/// A banner as screens draw it. A tap leads to `Type` and `TargetValue`.
struct BannerArgs {
  i64 Id{};
  JumpTypes Type{};
  std::string AssetId;
  std::string ExpireDate;  // "あと2日5時間"; empty when it has no end
  opt<i64> TargetValue;
};

class IBannerService {
 public:
  virtual ~IBannerService() = default;
  /// All that may be shown now.
  virtual std::vector<BannerArgs> AcquireBanners() const = 0;
  /// Events whose quests are open, until these close.
  virtual std::vector<BannerArgs> AcquireEventBannersForHeader() const = 0;
  /// These, and those whose rewards can still be received until they end.
  virtual std::vector<BannerArgs> AcquireEventBannersForQuestTop() const = 0;
};

class BannerService : public IBannerService {
 public:
  using Exposes = Interfaces<IBannerService>;
  BannerService(IMemoryDB& db, IAdjustedTime& time, IApplicationConfiguration& build)
      : db(db), time(time), build(build) {}
  std::vector<BannerArgs> AcquireBanners() const override;
  std::vector<BannerArgs> AcquireEventBannersForHeader() const override;
  std::vector<BannerArgs> AcquireEventBannersForQuestTop() const override;

 private:
  IMemoryDB& db;
  IAdjustedTime& time;
  IApplicationConfiguration& build;
};
