#pragma once

#include <string_view>

#include "api/records/record.h"
#include "app/audio_manager.h"
#include "base/container.h"

class IMemoryDB;

enum class BgmTypes {
  PeacefulBright,
  PeacefulCalm,
  CutePop,
  BravePreBattle1,
  BravePreBattle2,
  IntenseBattle,
  HappyEpilogue1,
  HappyEpilogue2,
  CalmLightMood,
  LastEmbrace,
  IndomitableFanfare,
};

/// The music of each screen, ready for `IAudioManager::PlayBgm`.
class IBgmService {
 public:
  virtual ~IBgmService() = default;
  /// What the player has chosen for the home screen.
  virtual BgmArgs GetHomeBgmArgs() const = 0;
  virtual BgmArgs GetBgmArgs(i64 homeSoundtrackMasterId) const = 0;
  virtual BgmArgs GetBgmArgs(BgmTypes type) const = 0;
  /// Both titles play before the game's data are there.
  virtual BgmArgs GetPrologueTitleBgmArgsRaw() const = 0;
  virtual BgmArgs GetTitleBgmArgsRaw() const = 0;
  virtual BgmArgs GetBgmArgsByAssetId(std::string_view assetId) const = 0;
};

class BgmService : public IBgmService {
 public:
  using Exposes = Interfaces<IBgmService>;
  explicit BgmService(IMemoryDB& db) : db(db) {}
  BgmArgs GetHomeBgmArgs() const override;
  BgmArgs GetBgmArgs(i64 homeSoundtrackMasterId) const override;
  BgmArgs GetBgmArgs(BgmTypes type) const override;
  BgmArgs GetPrologueTitleBgmArgsRaw() const override;
  BgmArgs GetTitleBgmArgsRaw() const override;
  BgmArgs GetBgmArgsByAssetId(std::string_view assetId) const override;

 private:
  IMemoryDB& db;
};
