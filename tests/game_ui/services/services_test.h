#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "api/connection/api_client.h"
#include "api/connection/connection_manager.h"
#include "app/local_settings.h"
#include "base/container.h"
#include "base/loop.h"
#include "game_ui/flows/flows.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/services/services.h"
#include "tests/game_ui/fixture/screen_test.h"
#include "tests/game_ui/fixture/test_platform.h"
#include "tests/game_ui/services/rules_test.h"
#include "ui_framework/open.h"

struct TestSettings : ILocalSettingsManager {
  std::shared_ptr<LocalSettings> Kept = std::make_shared<LocalSettings>();
  void Save(std::shared_ptr<LocalSettings>) override {}
  std::shared_ptr<LocalSettings> Load() override { return Kept; }
  void Delete() override {}
};

/// Files by their addresses. Each can be had once.
struct TestFiles : IConnectionManager {
  std::map<std::string, std::string> Bodies;
  void Initialize(std::function<std::string()>) override {}
  void SetMasterDataVersion(std::string) override {}
  Task<Answer> MakeRequest(HttpRequest request, RequestParameters, StopToken) override {
    auto file = Bodies.extract(request.Url);
    if (!file) co_return HttpResponse{.State = HttpState::Finished, .StatusCode = 404};
    co_return HttpResponse{.State = HttpState::Finished, .StatusCode = 200, .Body = file.mapped()};
  }
};

/// Windows close as soon as they are open, with the button that the test presses.
struct TestWindows : IGameNavigator {
  struct Window : UcsComponent {
    Controller<TextModalResult> Controller;
    ControllerBase& WaitedOn() override { return Controller; }
  };
  TextModalResult Button{};
  std::string Missed;               // the player leaves before this one comes into view, once
  std::vector<std::string> Opened;  // "TextModalWindow"
  std::vector<ArgsPtr> Args;
  std::vector<ArgsPtr> Visited;  // what the screens were given to which the player was led

  /// What the newest window was given.
  template <class T>
  const T& Given() const {
    return *Args.back().As<T>();
  }
  Task<> ShowWindow(std::string key, ArgsPtr args, Flags, WaitForEnd waitForEnd) override {
    Opened.push_back(key.substr(key.find('/') + 1));
    Args.push_back(std::move(args));
    if (Opened.back() == Missed) {
      Missed.clear();
      throw NeverSeen{};
    }
    Window window;
    auto end = waitForEnd(window, {});
    window.Controller.Close(Button);
    co_await std::move(end);
  }
  Task<> MoveToComponent(std::string, ArgsPtr args, Flags) override {
    Visited.push_back(std::move(args));
    co_return;
  }
  Task<> MoveToScene(std::string, ArgsPtr, Flags) override { co_return; }
  Task<> MoveBack(int) override { co_return; }
  bool IsInFront(const ArgsPtr&) const override { return true; }
  void ClearNavigationStack() override {}
};

/// The game's services as they work together. The server answers what a test tells it, and fails otherwise.
struct ServicesTest : RulesTest {
  Loop loop;
  TestApi api;
  TestSettings settings;
  TestFunctions functions;
  TestFiles files;
  TestLoading loading;
  TestToasts toasts;
  TestWindows windows;
  TestPlatform platform;
  TestErrors errors;
  Scope root;

  ServicesTest() {
    RegisterServices(root);
    RegisterFlows(root);
    root.Existing(db);
    root.ExistingAs<IAdjustedTime>(time);
    root.ExistingAs<IApiClient>(api);
    root.ExistingAs<ILocalSettingsManager>(settings);
    root.ExistingAs<IUnlockFunctionService>(functions);
    root.ExistingAs<IConnectionManager>(files);
    root.ExistingAs<IMemoryDBOnEntry>(loading);
    root.ExistingAs<IToastComponent>(toasts);
    root.ExistingAs<IGameNavigator>(windows);
    root.ExistingAs<IPlatform>(platform);
    root.ExistingAs<IErrorHandler>(errors);
  }
  ~ServicesTest() override { Work::StopAll(); }  // while what it uses is there

  Instant InHours(int hours) const { return time.Date + std::chrono::hours(hours); }
  template <class T>
  T ResultOf(const Task<T>& task) {
    for (int frame = 0; frame < 10 && !task.IsDone(); ++frame) {
      while (loop.OutsideCount() > 0) loop.TakeIn();  // workers read files
      loop.Step(0.1);
    }
    return task.Result();
  }
};
