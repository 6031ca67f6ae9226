#pragma once

#include <deque>
#include <thread>

#include <gmock/gmock.h>

#include "api/connection/api_client.h"
#include "api/connection/connection_manager.h"
#include "api/connection/error_handler.h"
#include "api/store/memory_db.h"
#include "base/log.h"
#include "base/loop.h"
#include "engine/device.h"

/// Answers requests in their order, the last answer again and again, and keeps what was sent.
struct ScriptedHttp : IHttp {
  std::deque<HttpResponse> Answers;
  std::vector<HttpRequest> Sent;

  Task<HttpResponse> Send(HttpRequest request) override {
    Sent.push_back(std::move(request));
    co_await NextFrame();
    auto answer = Answers.front();
    if (Answers.size() > 1) Answers.pop_front();
    co_return answer;
  }
};

struct ShownErrors : IErrorHandler {
  std::vector<std::string> Texts;
  int ReturnsToTitle = 0;
  void ThrowError(std::string body) override { Texts.push_back(body); }
  void ThrowError(std::string body, ActionTypes) override {
    Texts.push_back(body);
    ++ReturnsToTitle;
  }
  void ThrowError(std::string body, std::function<Task<>()>) override { Texts.push_back(body); }
};

struct TestBuild : IClientBuild {
  TestBuild() {
    VersionCode = 57;
    GamePlatform = GamePlatforms::Vantor;
    ServerEnvironmentUrl = "http://game/env";
  }
  GameDevices GameDevice() const override { return GameDevices::Client; }
};

/// The connection with everything around it, on time that passes only in steps.
struct ConnectionTest : testing::Test {
  Loop loop;
  TestBuild build;
  ScriptedHttp http;
  RequestTracker tracker;
  AdjustedTime clock;
  FunctionBlocker blocker;
  ShownErrors errors;
  IMemoryDB db;
  std::vector<std::string> logged;
  CompositeDisposable owner;
  std::shared_ptr<IConnectionManager> connection =
      MakeKept<OndravaNetworkUtilizationManager>(build, http, tracker, clock, blocker);
  std::shared_ptr<ApiClient> client = MakeKept<ApiClient>(build, *connection, db, tracker, errors);
  IApiClient& api = *client;

  ConnectionTest() {
    Log::SetSink([this](LogLevel, std::string_view line) { logged.emplace_back(line); });
    clock.Initialize([] { return true; });
    connection->Initialize([] { return "secret-token"; });
  }
  ~ConnectionTest() override {
    Work::StopAll();
    Log::SetSink({});
  }

  void Pass(double seconds) {
    for (Step(0); seconds > 0; seconds -= 0.5) Step(0.5);
  }
  /// What runs in the background comes in before time moves.
  void Step(double seconds) {
    while (loop.OutsideCount()) {
      loop.TakeIn();
      std::this_thread::yield();
    }
    loop.Step(seconds);
  }
  template <class T>
  T Finish(Task<T> task, double within = 1) {
    Pass(within);
    EXPECT_TRUE(task.IsDone());
    return task.Result();
  }
};
