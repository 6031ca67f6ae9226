#pragma once

#include <set>
#include <string>
#include <vector>

#include "assets/text_videos.h"
#include "engine/element.h"

class IAddressablesAssetProvider;
class IBgmService;
class ScenarioController;
class ScenarioStage;
struct ScenarioFrameViewModel;

/// Loads what the next frames show while the player reads, so that it is there when their turn comes.
class Foresight : public Kept {
 public:
  explicit Foresight(ScenarioStage*& stage) : stage(stage) {}

  void BeginScene();
  void LookAhead();
  void Stop();

  /// The film of the frame that is told now. It may be on its way already.
  Task<IDirectAssetProvider::Content> Film(std::string id);

 private:
  Task<> PrepareAll(std::vector<ScenarioFrameViewModel> coming);
  Task<> Prepare(ScenarioFrameViewModel next);
  Task<IDirectAssetProvider::Content> Load(std::string id);

  ScenarioStage*& stage;
  Use<ScenarioController> story;
  Use<IAddressablesAssetProvider> assets;
  Use<IBgmService> music;
  Use<IVideoAssetProvider> films;

  Latest preparing;
  std::set<i64> prepared;  // frames of this scene
  bool isNextScenePrepared = false;
  std::vector<std::string> filmsAhead;  // still to be fetched, when nothing else waits behind them
  std::string filmId;
  Task<IDirectAssetProvider::Content> film;
};
