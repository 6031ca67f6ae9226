/*
 * Offers music arguments through an interface, so that callers need not know the class behind it.
 * That class holds a reference to the BGM service, which must outlive it.
 */
#pragma once

#include "api/records/record.h"
#include "app/audio_manager.h"
#include "base/container.h"

class IBgmService;

class ISoundService {
 public:
  virtual ~ISoundService() = default;
  /// A piece of music from a chosen place on.
  virtual BgmArgs GenerateBgmArgs(i64 homeSoundTrackMasterId, opt<i32> startSampleCounts) const = 0;
};

class SoundService : public ISoundService {
 public:
  using Exposes = Interfaces<ISoundService>;
  explicit SoundService(IBgmService& bgm) : bgm(bgm) {}
  BgmArgs GenerateBgmArgs(i64 homeSoundTrackMasterId, opt<i32> startSampleCounts) const override;

 private:
  IBgmService& bgm;
};
