#pragma once

#include "app/background_manager.h"
#include "assets/figures/spine_asset_provider.h"

/// Brings students and arranged pictures onto the stage behind the screens.
class StageActors : public IStageActors {
 public:
  using Exposes = Interfaces<IStageActors>;

  explicit StageActors(ISpineAssetProvider& figures) : figures(figures) {}
  Task<std::shared_ptr<IStageActor>> Request(const BackgroundManagerArgs& args, Element parent) override;
  Task<bool> AwaitLost(const BackgroundManagerArgs& args) override;

 private:
  ISpineAssetProvider& figures;
};
