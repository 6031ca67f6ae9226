/*
 * Gives tests of rules a common base: a fresh in-memory store, a clock that stands still until a
 * test moves it, features that can be locked one by one and a list of logged warnings. Tests
 * derive from RulesTest, write rows into db and call the rule. Zone and log sink are set through
 * global functions, so the fixture resets them when it ends.
 */
#pragma once

#include <set>
#include <string>
#include <vector>

#include <gmock/gmock.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/game_zone.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "base/log.h"
#include "game_ui/services/unlock_function_service.h"

/// The player's clock, set by the test.
struct TestTime : IAdjustedTime {
  Instant Date = *FromIso("2024-05-01T12:00:00Z");
  Instant Now() const override { return Date; }
};

/// All features are open but those that the test locks.
struct TestFunctions : IUnlockFunctionService {
  std::set<UnlockFunctionTypes> Locked;

  bool CanAccess(UnlockFunctionTypes type) const override { return !Locked.contains(type); }
  // Jumps don't consult Locked; their result stays at its defaults.
  JumpAccess CanAccess(JumpTypes, opt<i64>) const override { return {}; }
  bool CanAccessFunction(UnlockFunctionTypes type) const override { return CanAccess(type); }
  std::string GetUnlockDescription(UnlockFunctionTypes) const override { return ""; }
  UnlockFunctionState Retrieve(UnlockFunctionTypes type) const override { return {.CanAccess = CanAccess(type)}; }
  UnlockFunctionState RetrieveByPerformAt(std::string_view) const override { return {}; }
  Task<> UnlockFunctionOpenViewed(UnlockFunctionTypes) override { co_return; }
  Task<> OpenUnlockWindow(UnlockFunctionTypes, IGameNavigator::Flags) override { co_return; }
  Task<bool> OpenUnlockFunctionWindow(i64, opt<JumpTypes>) override { co_return false; }
};

/// A store of its own and a clock for each test of a rule, in the zone UTC.
struct RulesTest : testing::Test {
  IMemoryDB db;
  TestTime time;
  std::vector<std::string> warnings;

  RulesTest() {
    SetGameZone("UTC");
    Log::SetSink([this](LogLevel level, std::string_view line) {
      // The text is copied, since a view need not outlive the call.
      if (level == LogLevel::Warning) warnings.emplace_back(line);
    });
  }
  ~RulesTest() override {
    // The sink captures this and writes to warnings, so it must go before the members do.
    Log::SetSink({});
    SetGameZone("");
  }
};

template <class Rows>
std::vector<i64> IdsOf(const Rows& rows) {
  std::vector<i64> ids;
  for (const auto& row : rows) ids.push_back(row->Id);
  return ids;
}
