/*
 * Lets tests talk to a running GameServer over HTTP, either with whole devices or with the bare
 * Client defined here. The fixture steps the engine until a task is done, and Client builds each
 * request from an Op, waits for it through the fixture and splits the answer into result, faults
 * and changed rows. A Client signs in and enters a world when it is made, so its later calls carry
 * that world's token.
 */
#pragma once

#include <memory>
#include <string>

#include <gmock/gmock.h>

#include "api/endpoints/account.h"
#include "api/records/all.h"
#include "api/records/api_response.h"
#include "api/records/codec.h"
#include "engine/http.h"
#include "standin/game_server.h"
#include "standin/switches.h"
#include "tests/chance.h"
#include "tests/stepped_engine.h"

/// A server on the real network, and devices without a screen that play on it.
struct ServerTest : testing::Test {
  SteppedEngine engine;
  Http http;
  std::unique_ptr<GameServer> server = std::make_unique<GameServer>(GameServerOptions{.world = WORLD});

  ServerTest() {
    FixChance();
    server->Set().guidesAreSeen = true;
  }
  ~ServerTest() override { FreeChance(); }

  /// Time stands still for the devices meanwhile, so that none takes the other side for lost.
  template <class Condition>
  void Until(Condition condition) {
    // The limit is five seconds of real time, because the engine's own clock does not move with
    // Step(0). Until then returns even if the condition does not hold.
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
    while (!condition() && std::chrono::steady_clock::now() < end) engine.Step(0);
  }
  template <class T>
  T Await(Task<T> task) {
    Until([&] { return task.IsDone(); });
    return task.Result();
  }
  std::string Url(const std::string& path) const {
    auto url = server->EnvironmentUrl();
    return url.substr(0, url.rfind('/')) + path;
  }
};

/// What can stand in an address. Everything else comes in a body.
template <class T>
constexpr bool IsText = requires(T value) { op::TextsOf(value); };
// A list is judged by its elements, and a list of lists down to the innermost ones.
template <class T>
constexpr bool IsText<list<T>> = IsText<T>;

struct Client {
  ServerTest* test;
  std::string token, userCode;
  /// Of the last answer.
  HttpResponse response;
  list<one<Fault>> faults;
  list<IDataObject> present;
  list<one<DeletedDataObject>> deleted;
  list<INotificationContent> notifications;

  // The first call goes out without a token. The one it brings is good for entering the world,
  // whose own token then replaces it.
  Client(ServerTest& test, const std::string& viewer) : test(&test) {
    auto signedIn = (*this)(PostApiAccountVantorAuthClient, {.ViewerId = viewer, .OnetimeToken = "once"});
    token = signedIn->Token;
    userCode = signedIn->UserCode;
    token = (*this)(PostApiWorldsLogin, signedIn->WorldId)->String;
  }

  template <class R, class... A>
  R operator()(const Op<R(A...)>& op, std::type_identity_t<A>... arguments) {
    std::vector<op::Texts> texts;
    std::optional<std::string> body;
    // Takes the arguments from left to right. If the call has a body, the last argument becomes
    // it: with three arguments, two texts are collected first, and 2 + 1 == 3 marks the third.
    auto take = [&](auto& argument) {
      if (op.HasBody() && texts.size() + 1 == sizeof...(A)) {
        if constexpr (std::is_aggregate_v<std::decay_t<decltype(argument)>>) body = WriteMessagePack(one(argument));
        else body = WriteMessagePack(argument);
      } else if constexpr (IsText<std::decay_t<decltype(argument)>>) {
        texts.push_back(op::TextsOf(argument));
      }
    };
    (take(arguments), ...);
    HttpRequest request{.Method = op.IsPost() ? HttpMethod::Post : HttpMethod::Get,
                        .Url = test->Url(op::Url(op.Path, texts)),
                        .Body = body};
    if (!token.empty()) request.Headers = {{"Authorization", "Bearer " + token}};
    response = test->Await(test->http.Send(request));

    if (response.StatusCode != 200) return {};
    auto answer = ReadApiResponse<R>(response.Body);
    EXPECT_TRUE(answer) << op.Name << ": " << (answer ? "" : answer.error());
    if (!answer) return {};
    faults = answer->Errors;
    present = answer->Present;
    deleted = answer->Deleted;
    notifications = answer->Notifications;
    return answer->Result;
  }

  /// The row of this type among those that the last answer changed.
  template <class T>
  one<T> Changed() const {
    for (auto& row : present) {
      if (row.template As<T>()) return row.template Hold<T>();
    }
    return {};
  }
};
