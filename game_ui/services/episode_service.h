#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "api/store/lost_answers.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/task.h"
#include "ui_framework/navigator.h"

class IApiClient;
class IConnectionManager;
class ILocalSettingsManager;
class IMemoryDB;
class IToastComponent;
struct SceneFrameMaster;
struct SceneMaster;

/// The shelves of the library. The first two hold chapters, the others episodes.
ENUMERATION(EpisodeTypes, None, Main, Event, Character, Memory)

// clang-format off

/// What a story can do without.
FLAGS(FunctionFlags,
  None = 0, Background = 1, BGM = 2, Voice = 4, Effect = 8, Model = 16, Text = 32, Menu = 64, Fade = 128, Camera = 256)

// clang-format on

/// Where `GameUi/Scenario` begins: a scene of a story.
struct ScenarioArgs {
  static constexpr auto Page = "GameUi/Scenario";
  i64 SceneMasterId{};
  bool IsNewStory = false;  // one of an event's own
  FunctionFlags DisableFlags{};
  list<one<SceneFrameMaster>> TrialFrames{};  // in place of the scene's own, for those who write stories
  FIELDS(SceneMasterId, IsNewStory, DisableFlags)
};
/// What `GameUi/EpisodeVoiceSetting` asks about: whether the voices shall be loaded. False when the player turns back.
struct EpisodeVoiceSettingArgs {
  static constexpr auto Window = "GameUi/EpisodeVoiceSetting";
  using Result = bool;
  i64 EpisodeMasterId{};
  FIELDS(EpisodeMasterId)
};

/// Between the screens that offer stories and the player that tells them.
class IEpisodeService {
 public:
  virtual ~IEpisodeService() = default;
  /// Ids in the order in which they are shown; every shelf is there.
  virtual std::map<EpisodeTypes, std::vector<i64>> GroupEpisodeOrChapterMasterIdByEpisodeType() const = 0;
  /// Of an episode that takes the place of another one, or the other way round, either counts.
  virtual bool IsReadEpisode(i64 episodeMasterId) const = 0;
  virtual Task<> PostRead(i64 episodeMasterId, bool isNewStory) = 0;

  /// The script of a scene, empty when it did not come.
  virtual Task<list<one<SceneFrameMaster>>> DownloadSceneFrameMasters(i64 sceneMasterId) = 0;
  /// As long as nobody waits for it. Without a line it is empty, and the player hears nothing of that.
  virtual Task<list<one<SceneFrameMaster>>> ForeseeSceneFrameMasters(i64 sceneMasterId) {
    return DownloadSceneFrameMasters(sceneMasterId);
  }
  /// The key of a voice that a script names: "ev_001", or "c100101/3" for one of a character's own.
  virtual std::string ParseScenarioVoice(std::string_view scenarioVoiceIdentifier) const = 0;

  // These begin with the episode's first scene, and ask before it whether its voices shall be loaded. They answer
  // whether the player has got there.
  virtual Task<bool> MoveToFirstScene(i64 episodeMasterId) = 0;
  /// Goes to a scene in the middle of an episode.
  virtual Task<bool> MoveToScene(i64 sceneMasterId) = 0;
  /// Goes to the episode. Where the tutorial tells it, nobody is asked about the voices.
  virtual Task<bool> MoveToScenario(i64 episodeMasterId, bool forceDoNotShowVoiceDownload = false) = 0;
  virtual Task<bool> MoveToNewStoryScenario(i64 episodeMasterId, bool forceDoNotShowVoiceDownload) = 0;
};

class EpisodeService : public Kept, public IEpisodeService {
 public:
  using Exposes = Interfaces<IEpisodeService>;

  std::map<EpisodeTypes, std::vector<i64>> GroupEpisodeOrChapterMasterIdByEpisodeType() const override;
  bool IsReadEpisode(i64 episodeMasterId) const override;
  Task<> PostRead(i64 episodeMasterId, bool isNewStory) override;
  Task<list<one<SceneFrameMaster>>> DownloadSceneFrameMasters(i64 sceneMasterId) override;
  Task<list<one<SceneFrameMaster>>> ForeseeSceneFrameMasters(i64 sceneMasterId) override;
  std::string ParseScenarioVoice(std::string_view scenarioVoiceIdentifier) const override;
  Task<bool> MoveToFirstScene(i64 episodeMasterId) override;
  Task<bool> MoveToScene(i64 sceneMasterId) override;
  Task<bool> MoveToScenario(i64 episodeMasterId, bool forceDoNotShowVoiceDownload) override;
  Task<bool> MoveToNewStoryScenario(i64 episodeMasterId, bool forceDoNotShowVoiceDownload) override;

 private:
  void TellReward(i64 episodeMasterId);
  bool DoNotShowVoiceDownload() const;
  one<SceneMaster> FirstSceneOf(i64 episodeMasterId) const;
  Task<list<one<SceneFrameMaster>>> Download(i64 sceneMasterId, bool isAhead);
  Task<bool> Play(one<SceneMaster> scene, bool doNotShowVoiceDownload, bool isNewStory = false);

  IMemoryDB& db = Given();
  IApiClient& api = Given();
  IConnectionManager& connection = Given();
  IGameNavigator& navigator = Given();
  ILocalSettingsManager& settings = Given();
  IToastComponent& toast = Given();
  LostAnswers lost;
  // By scene. Those that are asked for again on their way come once.
  std::map<i64, list<one<SceneFrameMaster>>> scripts;
  std::map<i64, Task<list<one<SceneFrameMaster>>>> downloads, foreseen;
};
