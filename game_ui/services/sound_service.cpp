/*
 * Takes the music's arguments from the BGM service and replaces their start when one is given.
 */
#include "game_ui/services/sound_service.h"

#include "game_ui/services/bgm_service.h"

BgmArgs SoundService::GenerateBgmArgs(i64 homeSoundTrackMasterId, opt<i32> startSampleCounts) const {
  auto args = bgm.GetBgmArgs(homeSoundTrackMasterId);
  if (startSampleCounts) args.StartSampleCounts = *startSampleCounts;
  return args;
}
