#pragma once

#include <map>

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/services/price.h"
#include "standin/rows.h"
#include "standin/status.h"
#include "tests/walk/walk.h"

/// A player who can pay for everything, and what that takes from them.
struct PurseWalk : Walk {
  void SetUp() override {
    GoHome();
    api = &Get<IApiClient>();
    db = &Get<IMemoryDB>();
  }
  /// So much of everything that all can be paid.
  void MakeRich() {
    auto& player = *server->NewestPlayer();
    for (auto& item : server->TheWorld().All<ItemMaster>()) {
      player.Edit(player.For<&Item::ItemMasterId>(item->Id), [](Item& own) { own.Stock = 1'000'000; });
    }
    player.Edit(player.Only<Currency>(),
                [](Currency& currency) { currency.Money = 1'000'000'000, currency.FreeGem = 100'000; });
    Refresh();
  }
  /// What has changed on the server comes with any answer.
  void Refresh() { EXPECT_TRUE(Await((*api)(GetApiPartyRental))); }

  /// All students are as far as the level link goes, or so many levels above it.
  void ReachTheLinksLimit(i32 above = 0) {
    auto& player = *server->NewestPlayer();
    for (auto& student : player.All<Character>()) {
      player.Edit(student, [&](Character& c) {
        c.Level = db->LevelLinks.First()->MaxLevel + above;
        c.CharacterRarity = CharacterRarities::LrPlus5;
      });
    }
    standin::RefreshLevelLink(server->TheWorld(), player);
    Refresh();
  }

  static constexpr i64 Money = 0;  // has no id of its own
  std::map<i64, i64> Held() const {
    std::map<i64, i64> held = {{Money, MoneyOf(*db)}};
    for (auto item : db->Items) held[item->ItemMasterId] = item->Stock;
    return held;
  }
  std::map<i64, i64> ChangeSince(std::map<i64, i64> before) const {
    std::map<i64, i64> changes;
    for (auto [id, amount] : Held()) {
      if (amount != before[id]) changes[id] = amount - before[id];
    }
    return changes;
  }
  /// A step takes its price, and nothing else.
  void Costs(const std::optional<Price>& price, auto step) {
    ASSERT_TRUE(price);
    std::map<i64, i64> cost;
    for (auto& part : price->Items) {
      if (part.Quantity) cost[part.ItemMasterId] = -part.Quantity;
    }
    if (price->Money) cost[Money] = -price->Money;
    auto before = Held();
    step();
    EXPECT_EQ(ChangeSince(before), cost);
  }

  IApiClient* api{};
  IMemoryDB* db{};
};
