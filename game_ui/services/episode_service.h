#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "api/records/record.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/task.h"

class IApiClient;
class IConnectionManager;
class IGameNavigator;
class ILocalSettingsManager;
class IMemoryDB;
class IToastComponent;
struct SceneFrameMaster;

/// The shelves of the library. The first two hold chapters, the others episodes.
enum class EpisodeTypes { None, Main, Event, Character, Memory };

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
  /// The key of a voice that a script names: "ev_001", or "c100101/3" for one of a character's own.
  virtual std::string ParseScenarioVoice(std::string_view scenarioVoiceIdentifier) const = 0;

  // These begin with the episode's first scene, and ask before it whether its voices shall be loaded.
  virtual Task<> MoveToFirstScene(i64 episodeMasterId) = 0;
  /// Without the question where the tutorial tells the story.
  virtual Task<> MoveToScenario(i64 episodeMasterId) = 0;
  /// False when the player turned back at the question.
  virtual Task<bool> MoveToNewStoryScenario(i64 episodeMasterId, bool forceDoNotShowVoiceDownload) = 0;
};
