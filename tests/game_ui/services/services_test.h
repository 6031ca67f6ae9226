#pragma once

#include <memory>

#include "api/connection/api_client.h"
#include "app/local_settings.h"
#include "base/container.h"
#include "base/loop.h"
#include "game_ui/services/services.h"
#include "tests/game_ui/fixture/screen_test.h"
#include "tests/game_ui/services/rules_test.h"

struct TestSettings : ILocalSettingsManager {
  std::shared_ptr<LocalSettings> Kept = std::make_shared<LocalSettings>();
  void Save(std::shared_ptr<LocalSettings>) override {}
  std::shared_ptr<LocalSettings> Load() override { return Kept; }
  void Delete() override {}
};

/// The game's services as they work together. The server answers what a test tells it, and fails otherwise.
struct ServicesTest : RulesTest {
  Loop loop;
  TestApi api;
  TestSettings settings;
  TestFunctions functions;
  Scope root;

  ServicesTest() {
    RegisterServices(root);
    root.Existing(db);
    root.ExistingAs<IAdjustedTime>(time);
    root.ExistingAs<IApiClient>(api);
    root.ExistingAs<ILocalSettingsManager>(settings);
    root.ExistingAs<IUnlockFunctionService>(functions);
  }

  Instant InHours(int hours) const { return time.Date + std::chrono::hours(hours); }
  bool ResultOf(const Task<bool>& task) {
    for (int frame = 0; frame < 10 && !task.IsDone(); ++frame) loop.Step(0.1);
    return task.Result();
  }
};
