/*
 * Runs the whole way into the game once against a game server over HTTP: environment, login,
 * definitions, then the player's rows. The scope builds the services from one another, and the
 * test steps the engine until the coroutine is through.
 */
#include <gtest/gtest.h>

#include "api/connection/api_client.h"
#include "api/connection/connection_manager.h"
#include "api/endpoints/account.h"
#include "api/records/all.h"
#include "api/store/loading.h"
#include "standin/game_server.h"
#include "standin/rows.h"
#include "tests/api/connection/connection_test.h"
#include "tests/stepped_engine.h"

/// The services as the game has them, over the real network, from the environment to the player's own rows.
TEST(Start, LeadsFromTheEnvironmentToThePlayersRows) {
  SteppedEngine engine;
  GameServer server({.world = WORLD});
  TestBuild build;
  build.ServerEnvironmentUrl = server.EnvironmentUrl();
  ShownErrors errors;

  Scope scope;
  scope.Existing(build);
  scope.ExistingAs<IClientBuild>(build);
  scope.ExistingAs<IErrorHandler>(errors);
  scope.Single<Http>();
  scope.Single<RequestTracker>();
  scope.Single<AdjustedTime>();
  scope.Single<FunctionBlocker>();
  scope.Single<OndravaNetworkUtilizationManager>();
  scope.Single<MemoryDB>();
  scope.Single<ApiClient>();
  auto& api = scope.Get<IApiClient>();
  auto& db = scope.Get<IMemoryDB>();

  std::string token;
  // The token is read anew whenever it is needed. It is empty until the login below fills it.
  scope.Get<IConnectionManager>().Initialize([&] { return token; });
  scope.Get<IAdjustedTimeOnEntry>().Initialize([&] { return !token.empty(); });
  // Taking itself by value puts the lambda, with its captures, into the coroutine's frame.
  // Otherwise they would be gone at the first wait, as the lambda is a temporary.
  auto start = [&](this auto) -> Task<> {
    auto& entry = scope.Get<IMemoryDBOnEntry>();
    co_await entry.Initialize(api);
    token = (co_await api(PostApiAccountVantorAuthClient, {.ViewerId = "1", .OnetimeToken = "once"}))->Token;
    co_await entry.LoadMasterDataAsync();
    co_await entry.LoadUserDataAsync();
  }();
  // Bounded, so that a start that hangs ends the test.
  for (int frame = 0; frame < 1000 && !start.IsDone(); ++frame) engine.Step(0.1);

  start.Result();
  EXPECT_EQ(errors.Texts, std::vector<std::string>());
  EXPECT_EQ(db.Users.First()->Code, server.NewestPlayer()->Only<User>()->Code);
  EXPECT_GT(db.WorldsMaster.size(), 0u);
}
