#pragma once

#include <string>
#include <vector>

#include <fmt/format.h>

#include "api/records/item.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "standin/rows.h"
#include "tests/walk/walk.h"

/// Plays guides that the sample world doesn't have.
struct GuidesWalk : Walk {
  static constexpr i64 Spare = 26;  // a tutorial that becomes those that the sample world lacks
  /// All features are open, and their guides have been seen.
  void GoFar() {
    GoHome();
    FoundCircle();
    auto& db = Get<IMemoryDB>();
    for (auto master : db.UnlockFunctionsMaster) {
      auto known = db.UnlockFunctions.Naming(master).First();
      UnlockFunction own{.Id = known ? known->Id : 1000 + master->Id, .UnlockFunctionMasterId = master->Id};
      own.UnlockFunctionViewPhase = UnlockFunctionViewPhases::OpenViewed;
      db.Update({own});
    }
  }
  /// Only this guide is due.
  void Teach(TutorialStageTypes stage, const char* point, std::string frames) {
    Teach(stage, EffectOf(point, std::move(frames)));
  }
  void Teach(TutorialStageTypes stage, std::string effect) {
    auto& db = Get<IMemoryDB>();
    auto bit = int(stage) - 1;
    Tutorial seen = *db.Tutorials.First();
    seen.ClearedStages = {-1, -1};
    seen.ClearedStages[bit / 32] &= ~(1u << bit % 32);
    auto master = db.TutorialsMaster.GetByStageType[stage];
    auto lesson = master ? *master : TutorialMaster{.Id = Spare, .StageType = stage};
    auto known = *server->TheWorld().Find<TutorialMaster>(lesson.Id);
    known.StageType = stage;
    server->Define(known);
    lesson.EffectJson = std::move(effect);
    db.Update({seen, lesson});
    server->NewestPlayer()->Edit(server->NewestPlayer()->Only<Tutorial>(), [&](Tutorial& own) { own = seen; });
  }
  /// The title of the feature's page begins this guide.
  void Teach(UnlockFunctionTypes feature, const char* point, std::string frames) {
    auto& db = Get<IMemoryDB>();
    auto master = *db.UnlockFunctionsMaster.GetByUnlockFunctionType[feature];
    master.EffectJson = EffectOf(point, std::move(frames));
    db.Update({master});
  }
  static std::string EffectOf(const char* point, std::string frames) {
    return fmt::format(R"({{"Performances": [{{"PerformAt": "{}", "Frames": [{}]}}]}})", point, frames);
  }
  /// Shows each part in turn.
  static std::string Show(const std::vector<const char*>& parts) {
    std::string frames;
    for (auto* part : parts) {
      frames += fmt::format(R"({}{{"Text": "{}", "Hole1": {{"Name": "{}", "Block": true}}}})",
                            frames.empty() ? "" : ", ", part, part);
    }
    return frames;
  }
  /// Some pages begin with a story.
  void AwaitGuide(const char* button) {
    for (double passed = 0; passed < 60 && !IsSeen("guideText"); passed += 0.1) {
      for (auto* told : {"choice0", "advance", "OkButton", "playPerformanceButton", button}) {
        if (IsSeen(told)) (void)Hand::Tap(told);
      }
      engine.Pass(0.1);
    }
    engine.Pass(1);
  }
};
