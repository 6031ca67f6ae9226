#pragma once

#include <QImage>
#include <QTemporaryDir>
#include <memory>
#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "base/log.h"
#include "engine/templates.h"
#include "tests/stepped_engine.h"

/// A stepped engine without a display, with the templates of these tests and a log to look at.
struct EngineTest : testing::Test {
  std::vector<std::string> logged;
  std::unique_ptr<SteppedEngine> engine;

  EngineTest() {
    Templates::ReadFrom(TEMPLATES);
    Log::SetSink([this](LogLevel, std::string_view line) { logged.emplace_back(line); });
    engine = std::make_unique<SteppedEngine>();
  }
  ~EngineTest() override {
    engine.reset();
    Log::SetSink({});
  }

  /// What a player would see, in pixels of the window.
  QImage Screen() {
    QTemporaryDir folder;  // tests run side by side
    auto file = folder.filePath("screen.png");
    EXPECT_TRUE(engine->SavePicture(file.toStdString()));
    return QImage(file);
  }
};
