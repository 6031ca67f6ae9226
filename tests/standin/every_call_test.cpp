/*
 * Calls the handler of each registered route 200 times, directly and without a network, with
 * made-up arguments and bodies. One player and one world go through it all, so what an earlier
 * call has kept is there for the later ones. A refusal or another standard exception is an
 * accepted answer. The test fails when the process dies, when too few routes ever succeed, or when
 * the shared definitions have changed.
 */
#include <fstream>
#include <random>
#include <set>
#include <sstream>

#include <gtest/gtest.h>

#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/newcomers.h"
#include "standin/till.h"
#include "tests/api/records/samples.h"

using namespace standin;

namespace {

std::string TextOf(const std::string& path) {
  std::stringstream text;
  text << std::ifstream(path).rdbuf();
  return text.str();
}

/// Ids that mean something, and what a broken client may send in their place.
std::vector<i64> Numbers(const Rows& world, const Rows& player) {
  std::vector<i64> numbers;
  for (auto& row : world.Everything()) numbers.push_back(row.Id());
  // The fixed seed makes a failing run repeatable. Of the shuffled ids 1,000 stay, so that the
  // player's own and the small numbers added below are still drawn often.
  std::shuffle(numbers.begin(), numbers.end(), std::mt19937(7));
  numbers.resize(1'000);
  for (auto& row : player.Everything()) numbers.push_back(row.Id());
  for (i64 small = -1; small < 300; ++small) numbers.push_back(small);
  // Twenty copies raise the chance of each extreme: 100 entries against some 1,300 others and the
  // player's rows.
  for (auto odd : {i64(-5), i64(INT32_MAX), i64(INT32_MIN), i64(INT64_MAX), i64(INT64_MIN)}) {
    numbers.insert(numbers.end(), 20, odd);
  }
  return numbers;
}

}  // namespace

TEST(EveryCall, LeavesTheServerRunning) {
  auto world = GameWorld::Read(WORLD);
  Everyone everyone;
  auto now = Instant::FromUnixSeconds(std::time(nullptr));
  auto startingRows = TextOf(WORLD "/players/new.json");
  MoveNeighboursIn(world, everyone, now, startingRows, TextOf(WORLD "/players/neighbours.json"));
  Call call{world, everyone.Players["P1"], now, everyone};
  BeginPlayer(call, "P1", startingRows);
  Routes routes;
  Switches switches;
  Till till;
  AddAllAnswers(routes, switches, till);

  std::mt19937 random(7);
  auto numbers = Numbers(world, call.player);
  Samples samples(7, numbers);
  auto any = [&](auto& list) { return list[random() % list.size()]; };
  std::vector<const records::Type*> bodies;
  for (auto* type : records::AllTypes()) {
    if (type->name.ends_with("Payload")) bodies.push_back(type);
  }
  auto body = [&] {
    auto* type = any(bodies);
    auto sample = samples.Make(*type);
    auto bytes = records::Write({.form = records::Form::One, .record = type}, &sample);
    // 0x92 opens a MessagePack array of two, so about one body in four is the same record twice in
    // a list.
    return random() % 4 ? bytes : "\x92" + bytes + bytes;  // some take a list
  };

  auto definitions = [&] {
    std::string all;
    for (auto& row : world.Everything()) {
      all += records::Write({.form = records::Form::One, .record = &row.RecordType()}, &row);
    }
    return all;
  };
  auto before = definitions();
  std::set<std::string_view> answered;
  for (int round = 0; round < 200; ++round) {
    call.now = now + std::chrono::hours(round);
    for (auto& route : routes.All()) {
      std::vector<op::Texts> arguments(op::Places(route.path));
      for (auto& argument : arguments) {
        // About one argument in eight stays empty, as if the client had left it out.
        if (random() % 8) argument = {std::to_string(any(numbers))};
      }
      Transaction changes(everyone);
      try {
        route.handler(call, arguments, body());
        answered.insert(route.name);
        // Keep comes after the handler, so a call that throws midway never reaches it.
        changes.Keep();
      } catch (const Refusal&) {
      } catch (const std::exception&) {
      }
      call.player.ForgetChanges();
    }
  }
  EXPECT_GT(answered.size(), routes.All().size() * 2 / 3);
  EXPECT_TRUE(definitions() == before) << "the game's definitions are the same for everybody";
}
