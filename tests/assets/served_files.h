#pragma once

#include <map>
#include <string>
#include <vector>

#include <gmock/gmock.h>

#include "base/disposable.h"
#include "base/log.h"
#include "base/loop.h"
#include "engine/asset_files.h"
#include "tests/stepped_engine.h"

/// A stepped engine whose assets are those of the test.
struct ServedFilesTest : testing::Test {
  std::vector<std::string> logged;
  std::map<std::string, std::string> files;
  std::map<std::string, double> seconds;  // that some of them are on their way
  std::unique_ptr<SteppedEngine> engine;
  CompositeDisposable listening;

  ServedFilesTest() {
    Log::SetSink([this](LogLevel, std::string_view line) { logged.emplace_back(line); });
    engine = std::make_unique<SteppedEngine>();
    AssetFiles::SetSource([this](this auto, std::string key) -> Task<std::string> {
      if (seconds.contains(key)) co_await Delay(seconds[key]);
      co_return files[key];
    });
  }
  ~ServedFilesTest() override {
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
