/*
 * Describes everything the device stores for the player, with the value each setting has before
 * anything was saved. LocalSettings gathers the groups, and the fields listed in FIELDS are what
 * is turned into a stored value and back. LocalSettingsManager hands out one shared LocalSettings:
 * callers Load it, change it in place and Save it, and a change that is not saved is seen by other
 * holders but does not reach the stored text.
 */
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/container.h"
#include "base/fields.h"
#include "base/instant.h"
#include "base/value.h"

// The one object that the device keeps for itself. Its names and numbers are a stored format.

struct LegalSettings {
  // Starts absent, which keeps "nothing accepted yet" apart from every version number, 0 included.
  std::optional<int> AgreementVersion;  // the agreement that the player accepted
  FIELDS(AgreementVersion)
};

struct SystemSettings {
  int QualityLevel = 1;   // 0 low, 1 high
  int SkillMovieCut = 0;  // 0 every time, 1 once a day
  FIELDS(QualityLevel, SkillMovieCut)
};

struct SoundSettings {
  bool AllMute = false, BgmMute = false, SeMute = false, VoiceMute = false;
  int BgmVolume = 50, SeVolume = 50, VoiceVolume = 50;  // 0 to 100
  // Muting leaves the volume as it is, so the old loudness is back when the mute ends. Volume 0
  // counts as off even without a mute: with both mutes false, a BgmVolume of 50 gives true and 0
  // gives false.
  bool EnableBgm() const { return !AllMute && !BgmMute && BgmVolume > 0; }
  bool EnableSe() const { return !AllMute && !SeMute && SeVolume > 0; }
  bool EnableVoice() const { return !AllMute && !VoiceMute && VoiceVolume > 0; }

  FIELDS(AllMute, BgmMute, SeMute, VoiceMute, BgmVolume, SeVolume, VoiceVolume)
  /// The fields, and what follows from them: `EnableBgm` and its like.
  Value ToValue() const;
};

// New names belong at the end. One put before Normal would turn its 2 into 3, and the numbers are
// part of the stored format.
enum class ScenarioTextSpeedTypes { None, Slow, Normal, Fast, Immediately };
enum class ScenarioTextBackGroundAlphaTypes { None, Pale, Normal, Deep };

struct ScenarioSettings {
  ScenarioTextSpeedTypes ScenarioTextSpeed = ScenarioTextSpeedTypes::Normal;
  ScenarioTextBackGroundAlphaTypes ScenarioBackgroundAlpha = ScenarioTextBackGroundAlphaTypes::Normal;
  bool ScenarioVoiceDownload = true, DoNotShowVoiceDownload = false, DoNotShowIfPlayRated = false;
  FIELDS(ScenarioTextSpeed, ScenarioBackgroundAlpha, ScenarioVoiceDownload, DoNotShowVoiceDownload,
         DoNotShowIfPlayRated)
};

// The four notices start switched on and the time setting starts off.
struct NotificationSettings {
  bool NotificationActivityComplete = true, NotificationWorkCompleted = true, NotificationNotLogIn = true,
       NotificationDailyMissionNotCompleted = true, NotificationTimeSetting = false;
  int NotificationStartTime = 0, NotificationEndTime = 23;
  FIELDS(NotificationActivityComplete, NotificationWorkCompleted, NotificationNotLogIn,
         NotificationDailyMissionNotCompleted, NotificationTimeSetting, NotificationStartTime, NotificationEndTime)
};

// The order is stored here too, and None must stay 0, because the empty braces of SortFilterType
// below rely on it.
enum class SortFilterTypes {
  None,
  Character,
  CharacterBase,
  CharacterSsrIllustration,
  CharacterEpisode,
  MemoryEpisode,
  Memory,
  CharacterOrganization,
  MemoryOrganization,
};

struct SortFilterSettingsData {
  SortFilterTypes SortFilterType{};
  bool FilterValid = false;
  int Sort = 0;
  std::map<int, std::vector<int>> Filter;  // chosen values by category
  FIELDS(SortFilterType, FilterValid, Sort, Filter)
};

struct SortFilterSettings {
  // The vector does not enforce this: whoever adds an entry must first look for one with the same
  // SortFilterType and change that instead.
  std::vector<SortFilterSettingsData> SortFilterData;  // at most one for each type
  FIELDS(SortFilterData)
};

struct QuestSettings {
  std::int64_t MainQuestLastPartyId = 0;
  FIELDS(MainQuestLastPartyId)
};

/// A date as stored texts have it: "2026-12-22T23:05:00.0000000Z".
struct StoredDate {
  // Has its own conversions in place of FIELDS, so that it is stored as a single text and not as
  // an object with a field.
  Instant At;
  Value ToValue() const;
  void FromValue(const Value& from);
};

struct GachaSettings {
  // Absent until a first date is set. A present date can still hold the default Instant, which
  // FromValue leaves for an unreadable text, so readers must expect both forms of "never".
  std::optional<StoredDate> LastViewedAt;
  FIELDS(LastViewedAt)
};
struct ShopSettings {
  std::optional<StoredDate> LastViewedAt;
  FIELDS(LastViewedAt)
};

struct ChatSettings {
  std::vector<std::string> NewChatMessageSenderCodes;
  FIELDS(NewChatMessageSenderCodes)
};

struct AssetDownloadSetting {
  bool IsBulkAssetDownloadConfirmed = false;
  FIELDS(IsBulkAssetDownloadConfirmed)
};

struct DebugSettings {
  std::string Magic;
  FIELDS(Magic)
};

// The member DebugSettings has the name of its type, so the type is written with a leading `::` to
// keep the two apart.
struct LocalSettings {
  // The values are bits: a further flag would take 2, then 4. Joining two with | gives an int,
  // which must be cast back to the enum.
  enum PerformanceFlags : int { None = 0, LevelLinkAmplification = 1 };

  LegalSettings Legal;
  SystemSettings System;
  SoundSettings Sound;
  ScenarioSettings Scenario;
  NotificationSettings Notification;
  SortFilterSettings SortFilter;
  QuestSettings Quest;
  GachaSettings Gacha;
  ShopSettings Shop;
  PerformanceFlags DoNotPerformanceFlags = None;
  ChatSettings Chat;
  AssetDownloadSetting AssetDownload;
  ::DebugSettings DebugSettings;
  FIELDS(Legal, System, Sound, Scenario, Notification, SortFilter, Quest, Gacha, Shop, DoNotPerformanceFlags, Chat,
         AssetDownload, DebugSettings)
};

class ILocalSettingsManager {
 public:
  virtual ~ILocalSettingsManager() = default;
  virtual void Save(std::shared_ptr<LocalSettings> settings) = 0;
  /// One shared object: who changes it and saves it changes it for all.
  virtual std::shared_ptr<LocalSettings> Load() = 0;
  virtual void Delete() = 0;
};

class LocalSettingsManager : public ILocalSettingsManager {
 public:
  using Exposes = Interfaces<ILocalSettingsManager>;
  // With another key, the settings already on a device would no longer be found and the player
  // would start from the defaults.
  static constexpr const char* LocalSettingsKey = "Velk_LocalSetting";
  /// A text that could not be read is kept here, for whoever wants to repair it.
  static constexpr const char* DamagedSettingsKey = "Velk_LocalSetting_Damaged";

  void Save(std::shared_ptr<LocalSettings> settings) override;
  std::shared_ptr<LocalSettings> Load() override;
  void Delete() override;

 private:
  // Null until the first Load or Save, and again after Delete. Objects handed out before a Delete
  // live on with their holders, but the next Load makes a new one, and changes to the old are no
  // longer shared.
  std::shared_ptr<LocalSettings> cached;
};
