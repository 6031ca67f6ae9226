#pragma once

#include <map>
#include <string>
#include <vector>

#include <gmock/gmock.h>

#include "assets/figures/spine_asset_provider.h"
#include "base/log.h"
#include "engine/asset_files.h"
#include "engine/engine.h"
#include "engine/templates.h"

/// A stepped engine whose assets are those of the test.
struct FiguresTest : testing::Test {
  int argc = 1;
  char program[5] = "test";
  char* argv[2] = {program, nullptr};
  std::vector<std::string> logged;
  std::map<std::string, std::string> files;
  std::unique_ptr<Engine> engine;
  Scope scope;

  FiguresTest() {
    Templates::ReadFrom(TEMPLATES);
    Log::SetSink([this](LogLevel, std::string_view line) { logged.emplace_back(line); });
    engine = std::make_unique<Engine>(argc, argv, EngineOptions{.Stepped = true});
    AssetFiles::SetSource([this](std::string key) -> Task<std::string> { co_return files[key]; });
    scope.Single<UnusedInstanceManager>();
    scope.Single<SpineAssetProvider>();
  }
  ~FiguresTest() override {
    engine.reset();
    AssetFiles::SetSource({});
    Log::SetSink({});
  }

  /// What a task gives, after as many frames as it needs.
  template <class T>
  T Result(Task<T> task) {
    for (int i = 0; i < 100 && !task.IsDone(); ++i) engine->Step(0);
    return task.Result();
  }
};

/// Idles, waves when she is asked to, and has eyes and a mouth for two faces.
extern const char* const Aoi;
