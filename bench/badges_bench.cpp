// All badges that the header asks for at every redraw, for a player who has played long and finds nothing new, so that
// no rule ends early. Together they have a millisecond.

#include <benchmark/benchmark.h>

#include "bench/measure.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/jump_helper.h"
#include "tests/game_ui/services/services_test.h"

namespace {

constexpr i64 Characters = 300, Items = 2'000, Missions = 1'500, Products = 300, Memories = 200;

// Borrows the fixture of the service tests as an ordinary object, to have its store, clock and
// settings without running a test.
struct World : ServicesTest {
  UnlockFunctionService features{db, api, windows, root.Get<IJumpHelper>()};
  IBadgeService& badges;

  // The comma puts the unlock service into the root before the badge service is fetched from it.
  // This also relies on features being declared above badges, since members are built in that
  // order.
  World() : badges((root.ExistingAs<IUnlockFunctionService>(features), root.Get<IBadgeService>())) {
    settings.Kept->Gacha.LastViewedAt = settings.Kept->Shop.LastViewedAt = StoredDate{time.Date};
    for (auto type : {UnlockFunctionTypes::BattleSimulator, UnlockFunctionTypes::Maze, UnlockFunctionTypes::Circle,
                      UnlockFunctionTypes::Spot}) {
      db.Update({UnlockFunctionMaster{.Id = i64(type), .UnlockFunctionType = type}});
    }
    AddCharacters();
    // Each item has 49 in stock where a single use takes 100, so none can be consumed and the
    // search has to go through all of them.
    for (i64 id = 1; id <= Items; ++id) {
      db.Update({ItemMaster{.Id = id, .Category = ItemCategories::Consume, .ConsumeRequiredQuantity = 100},
                 Item{.Id = id, .ItemMasterId = id, .Stock = 49}});
    }
    // The reward of the only cleared stage, 1, has been received already, so no mission has
    // anything left to give.
    for (i64 id = 1; id <= Missions; ++id) {
      db.Update({MissionMaster{.Id = id, .Category = MissionCategories::CircleDaily},
                 Mission{.Id = id, .MissionMasterId = id, .ClearedStageOrder = 1, .RewardReceivedStageOrder = 1}});
    }
    for (i64 id = 1; id <= Products; ++id) {
      db.Update({ShopProductMaster{.Id = id, .Category = ShopProductCategories::Daily},
                 ShopProduct{.Id = id, .ShopProductMasterId = id}});
    }
    db.Update({VipRank{.Id = 1, .RewardReceivableAt = time.Date}, SpotDaily{.Id = 1, .Count = 5}});
  }
  // The test base class leaves this pure virtual; without it World couldn't be created.
  void TestBody() override {}

  /// Every second of them needs cards of its whole attribute, and all stories have been read.
  void AddCharacters() {
    using enum CharacterRarities;
    db.Update({CharacterLimitBreakMaster{.Id = 1, .DefaultRarity = Sr, .Rarity = Ur, .Quantity = 50},
               CharacterLimitBreakMaster{
                   .Id = 2, .DefaultRarity = Ssr, .Rarity = Ur, .ConsumeAnyCharacterAllowed = true, .Quantity = 100}});
    // Odd ids start as Sr and even ones as Ssr, and the attributes run from 1 to 6: id 5 gets 6,
    // id 6 gets 1. The limit break items 1 to 300 are the consumables that the constructor adds,
    // so their stock of 49 is one short of the 50 that an Sr character needs.
    for (i64 id = 1; id <= Characters; ++id) {
      db.Update(
          {CharacterMaster{.Id = id, .DefaultRarity = id % 2 ? Sr : Ssr, .Attribute = CharacterAttributes(1 + id % 6)},
           Character{.Id = id, .CharacterMasterId = id, .CharacterRarity = Ur, .AffectionLevel = 9},
           CharacterLimitBreakItemMaster{.Id = id, .ItemMasterId = id, .CharacterMasterId = id},
           EpisodeMaster{.Id = id, .CharacterMasterId = id}, Episode{.Id = id, .EpisodeMasterId = id, .IsRead = true}});
    }
    // Episodes of memories get the ids 1'001 to 1'200, clear of the characters' episodes at 1 to
    // 300, which they would otherwise replace.
    for (i64 id = 1; id <= Memories; ++id) {
      db.Update({Memory{.Id = id, .MMemoryId = id}, EpisodeMaster{.Id = 1'000 + id, .MemoryMasterId = id},
                 Episode{.Id = 1'000 + id, .EpisodeMasterId = 1'000 + id, .IsRead = true}});
    }
  }

  // Added up rather than joined with ||, which would stop at the first lit badge and leave the
  // remaining rules out of the measurement.
  int CountLit() const {
    return badges.CanLevelUpActuators() + badges.CanReceiveVipRankRewards() + badges.HasLoginBonus() +
           badges.HasTweetyBadge() + badges.HasTalkBadge() + badges.CanReceiveMazeRewards() +
           badges.IsRemainingTacticChallengeCount() + badges.HasVolunteerBadge() + badges.HasSpotBadge() +
           badges.HasCharacterLimitBreakBadge() + badges.HasLevelLinqBadge() +
           badges.HasViewableUnreadCharacterEpisodes() + badges.HasViewableUnreadMemoryEpisodes() +
           badges.CanConsumeItem() + bool(badges.GetLatestGachaStartDate(GachaTypes::PickUp)) +
           bool(badges.GetLatestGachaStartDate(GachaTypes::LimitedPickUp)) + badges.HasShopBadge() +
           badges.IsShopNewLineup() + badges.IsOpenCircleBattle() + badges.CanReceiveCircleMissionRewards();
  }
};

void AllBadgesOfTheHeader(benchmark::State& state) {
  World world;
  for (auto _ : state) {
    // A lit badge would make the time look better than it is, so the run is reported as failed
    // instead.
    if (world.CountLit() != 0) state.SkipWithError("a badge is lit, and its rule ended early");
  }
}

}  // namespace

BENCHMARK(AllBadgesOfTheHeader)->Unit(benchmark::kMicrosecond);

int main(int count, char** words) { return Measure(count, words, {{"AllBadgesOfTheHeader", 1.0}}); }
