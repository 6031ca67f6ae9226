#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct CharacterBaseMaster; struct CharacterMaster; struct HomeBackgroundConfigurationSlotParametersPayload;
// HomeBackgroundMaster and HomeScenarioMaster are named by HomeBackgroundConfigurationSlot above
// their own RECORD, and MemoryMaster has no RECORD here at all. A ref to a record that comes later
// needs its name declared in this block first.
struct HomeBackgroundMaster; struct HomeScenarioMaster; struct HomeSoundtrackMaster; struct MemoryMaster;

// Each entry states its own Slot, so its place in the list does not have to tell which slot is
// meant. In JSON a null is taken for the opt fields and the texts, but refused for Slot and
// IsAdult.
RECORD(HomeBackgroundConfigurationParameterPayload)
  F(list<one<HomeBackgroundConfigurationSlotParametersPayload>>, SlotParameters) END
RECORD(HomeBackgroundConfigurationSlotParametersPayload)
  F(i32, Slot) F(opt<HomeBackgroundTypes>, Type) F(opt<i64>, HomeBackgroundMasterId) F(opt<i64>, CharacterMasterId1)
  F(text, CharacterJson1) F(opt<i64>, CharacterMasterId2) F(text, CharacterJson2) F(opt<i64>, MemoryMasterId)
  F(opt<i64>, HomeScenarioMasterId) F(bool, IsAdult) END
RECORD(HomeBackgroundConfigurationSettingParameterPayload) F(bool, IsRandom) F(i32, LastViewSlotNumber) END
RECORD(UnlockHomeBackgroundParameterPayload) F(i64, homeBackgroundMasterId) END
/// The texts place the characters: {"Position": 50, "IsFrontPosition": true, "CostumeCharacterMasterId": 1}, or
/// nothing.
RECORD(HomeBackgroundConfigurationSlot, user, 3)
  F(i64, Id) F(i32, Slot) F(opt<HomeBackgroundTypes>, Type) F(opt<ref<HomeBackgroundMaster>>, HomeBackgroundMasterId)
  F(opt<ref<CharacterMaster>>, CharacterMasterId1) F(text, CharacterMasterJson1)
  F(opt<ref<CharacterMaster>>, CharacterMasterId2) F(text, CharacterMasterJson2)
  F(opt<ref<MemoryMaster>>, MemoryMasterId) F(opt<ref<HomeScenarioMaster>>, HomeScenarioMasterId) F(bool, IsAdult) END
RECORD(HomeSoundtrackConfiguration, user, 4) F(i64, Id) F(ref<HomeSoundtrackMaster>, HomeSoundtrackMasterId) END
RECORD(HomeBackgroundMaster, master, 19)
  F(i64, Id) F(text, Name) F(i32, Order) F(opt<i32>, UnlockGemQuantity) F(text, AssetId) END
RECORD(HomeBackground, user, 20) F(i64, Id) F(ref<HomeBackgroundMaster>, HomeBackgroundMasterId) END
RECORD(HomeSoundtrackMaster, master, 21)
  F(i64, Id) F(text, Name) F(i32, Order) F(i32, LengthSeconds) F(bool, IsRequiredUnlock) F(text, AssetId)
  F(i32, StartLoopPointSampleCounts) F(i32, EndLoopPointSampleCounts) F(bool, IsDefault) END
RECORD(HomeSoundtrack, user, 22) F(i64, Id) F(ref<HomeSoundtrackMaster>, HomeSoundtrackMasterId) END
RECORD(HomeScenarioMaster, master, 183)
  F(i64, Id) F(i32, Order) F(opt<i64>, EpisodeMasterId) F(bool, IsAnimation) F(text, AssetId) END
RECORD(HomeBackgroundConfiguration, user, 190) F(i64, Id) F(bool, IsRandom) F(i32, LastViewSlotNumber) END
RECORD(BannerMaster, master, 228)
  F(i64, Id) F(i32, Order) F(text, ImageStaticPath) F(Instant, StartDate) F(opt<Instant>, EndDate)
  F(JumpTypes, JumpType) F(opt<i64>, JumpTargetId) F(RatingFlags, VisibleRatingFlags) F(DeviceFlags, VisibleDeviceFlags)
  END
/// Of the two dates only month and day count.
RECORD(HomeSpeechMaster, master, 253)
  F(i64, Id) F(HomeSpeechTypes, Type) F(opt<ref<CharacterBaseMaster>>, CharacterBaseMasterId)
  F(opt<ref<CharacterMaster>>, CharacterMasterId) F(text, Speech) F(opt<Instant>, OpenMonthDay)
  F(opt<Instant>, EndMonthDay) F(text, VoiceAssetId1) F(text, VoiceAssetId2) END

#include "api/records/end.h"
