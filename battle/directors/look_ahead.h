#pragma once

#include <set>
#include <string>
#include <vector>

#include "api/records/battle.h"
#include "battle/stage/actor_overseer.h"
#include "battle/stage/cockpit_overseer.h"
#include "battle/stage/visual_effects_overseer.h"

/// Loads what the rest of a battle shows, in the order in which it comes, so that no skill waits for its effect or its
/// film, and no frame for a picture. Faces that only look on come last.
class LookAhead : public Kept, public IDisposable {
 public:
  void Dispose() override { Stop(); }
  void Start(const std::vector<IBattleEngineEvent>& events) {
    loading.Run([&] { return Load(events); }).Forget();
  }
  void Stop() { loading.Stop(); }
  /// Everything is there, up to the end of the battle.
  bool IsOver() const { return isOver; }

 private:
  Task<> Load(std::vector<IBattleEngineEvent> events);
  Task<> LoadFor(IBattleEngineEvent event);
  Task<> LoadSkill(one<PawnsAreTargetedEvent> event);
  Task<> LoadEffect(std::string key);

  BattleDataStorageModel& model = Given();
  ActorOverseer& actors = Given();
  CockpitOverseer& cockpits = Given();
  VisualEffectsOverseer& effects = Given();
  Cache& cache = Given();
  ISpineAssetProvider& figures = Given();
  Latest loading;
  std::set<std::string> begun;  // effects that are there or on their way
  bool isOver = false;
};
