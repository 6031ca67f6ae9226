/*
 * Sells improvements of the maze, and wares, for the ore of a run. TuneUpsOf lists what is on
 * offer, each option under a number that tells its kind, and TuneUp takes such a number back with
 * an amount and passes it to the function for that kind. Equipment and both kinds of bonus go
 * through Buy, which takes the ore and returns the new level and progress; wares have a fixed
 * price and may have a daily limit. The ore and the count of wares bought are in what is
 * remembered of the player, and the levels are in the player's rows.
 */
#include <cmath>

#include "api/records/all.h"
#include "standin/goods.h"
#include "standin/maze_run.h"
#include "standin/status.h"

namespace standin {

namespace {

// An option is its base plus the id of the master row, or plus the place in WaresOnSale. The ids
// of a kind have to stay below 100, or they would run into the next kind.
constexpr i32 Equipments = 100, Incomes = 200, Bonuses = 300, Wares = 400;  // first options of each kind
constexpr i32 HighestBonus = 20;

/// Those of a group have a limit of the day together.
struct Ware {
  i64 item;
  i32 price;
  // 0 stands for no group, and so for no limit.
  i64 group = 0;
};
constexpr i64 Materials = 1, Presents = 2;
// The place in this table is part of the option number: 402 is the third ware, 11003. A ware put
// in between moves the numbers of those after it.
constexpr std::array WaresOnSale{Ware{11001, 15, Materials},
                                 Ware{11002, 15, Materials},
                                 Ware{11003, 15, Materials},
                                 Ware{11004, 15, Materials},
                                 Ware{11005, 15, Materials},
                                 Ware{11006, 15, Materials},
                                 Ware{13001, 15, Materials},
                                 Ware{13002, 15, Materials},
                                 Ware{30001, 10, Presents},
                                 Ware{30003, 25, Presents},
                                 Ware{30007, 25, Presents},
                                 Ware{30012, 25, Presents},
                                 Ware{10001, 4},
                                 Ware{10002, 10},
                                 Ware{20001, 60}};

i32 FullPrice(i32 level) { return 20 + 10 * level; }

/// From here to the highest level. What was paid towards the next one already is taken off.
list<i32> Costs(i32 level, i32 highest, f32 progress) {
  list<i32> costs;
  for (; level < highest; ++level) costs.push_back(FullPrice(level));
  if (!costs.empty()) costs.front() = static_cast<i32>(std::ceil(static_cast<f32>(costs.front()) * (1 - progress)));
  return costs;
}

/// The area that was cleared last decides how far equipment can go.
one<MazeLevelMaster> Area(Call& call) {
  auto reached = call.player.Only<Maze>()->MaxClearedLevelMasterId;
  // Before anything is cleared, the first area counts.
  return reached ? call.world.Find<MazeLevelMaster>(*reached) : call.world.With<&MazeLevelMaster::LevelNumber>(1);
}

struct Growth {
  i32 level;
  f32 progress;
};

/// Whole levels as far as the ore goes; the rest of it counts towards the next one.
Growth Buy(MazeRun& run, Growth from, i32 highest, i32 amount) {
  for (; amount > 0 && from.level < highest && run.Ore > 0; --amount) {
    // The loop condition keeps the level below the highest, so there is a first price to take.
    auto price = Costs(from.level, highest, from.progress).front();
    auto paid = std::min(price, run.Ore);
    run.Ore -= paid;
    if (paid < price) {
      // Progress is a share of the full price, not of what was still open. At level 2 with 0.5,
      // paying 10 of the open 20 adds 10 / 40 and gives 0.75.
      from.progress += static_cast<f32>(paid) / static_cast<f32>(FullPrice(from.level));
      break;
    }
    ++from.level, from.progress = 0;
  }
  return from;
}

void RaiseEquipment(Call& call, i64 master, i32 amount) {
  auto row = call.player.For<&TypeEquipment::TypeEquipmentMasterId>(master);
  auto grown = Buy(call.player.Remember().Maze, {row->Level, row->Progress}, Area(call)->EquipmentMaxLevel, amount);
  call.player.Edit(row, [&](TypeEquipment& equipment) {
    equipment.Progress = grown.progress;
    // The level goes through SetLevel because the three status values have to follow it.
    SetLevel(call.world, equipment, grown.level);
  });
  // Has to come after the edit, so that the power is worked out with the new equipment.
  RefreshCombatPower(call.world, call.player, call.player.All<Character>());
}

/// Both kinds of bonus count their progress in percent.
template <auto Field>
void RaiseBonus(Call& call, i64 master, f32 perLevel, i32 amount) {
  auto row = call.player.For<Field>(master);
  auto grown =
      Buy(call.player.Remember().Maze, {row->Level, static_cast<f32>(row->Progress) / 100}, HighestBonus, amount);
  call.player.Edit(row, [&](auto& bonus) {
    bonus.Level = grown.level;
    // The cast drops what is less than one percent: 10 ore towards a price of 30 are kept as 33.
    bonus.Progress = static_cast<i32>(grown.progress * 100);
    // Worked out anew from whole levels, so progress alone does not raise the bonus yet.
    bonus.BonusValue = perLevel * static_cast<f32>(grown.level);
  });
}

template <class Option, class Row>
Option BonusOption(i32 id, MazeTuneUpOptionCategories category, const Row& row) {
  auto progress = static_cast<f32>(row.Progress) / 100;
  return {.OptionId = id,
          .Category = category,
          .CurrentLevel = row.Level,
          .MaxLevel = HighestBonus,
          .LevelProgress = progress,
          .Costs = Costs(row.Level, HighestBonus, progress)};
}

ItemPurchaseTuneupOption OptionOf(std::size_t place) {
  auto& ware = WaresOnSale[place];
  ItemPurchaseTuneupOption option{
      .OptionId = Wares + static_cast<i32>(place),
      .Category = ware.group ? MazeTuneUpOptionCategories::DailyExchange : MazeTuneUpOptionCategories::Other,
      .Cost = ware.price,
      .ItemMasterId = ware.item};
  if (ware.group) option.DailyLimitGroupId = ware.group;
  return option;
}

// Buys fewer than asked where ore or the daily limit runs short: with 50 ore and a price of 15, at
// most 3 are bought and 5 ore remain.
void BuyWare(Call& call, const Ware& ware, i32 amount) {
  auto& run = call.player.Remember().Maze;
  amount = std::min(amount, run.Ore / ware.price);
  if (ware.group) amount = std::min(amount, LeftToday(call, ware.group));
  // Has to stand before the ore is touched, since a negative amount would add ore instead of
  // taking it.
  if (amount <= 0) return;
  run.Ore -= amount * ware.price;
  if (ware.group) call.player.Remember().MazeWares[ware.group] += amount;
  Things received;
  Give(call, received, ThingTypes::Item, ware.item, amount);
}

}  // namespace

// Builds the values from zero, so it can be called for any level, up or down. Each stage gives its
// bonus for those of its levels that are reached: at level 12, a stage from 1 to 10 counts 10
// levels and one from 11 to 20 counts 2. A stage that begins higher would come out negative and is
// held at 0.
void SetLevel(const GameWorld& world, TypeEquipment& equipment, i32 level) {
  equipment.Level = level;
  equipment.Hp = equipment.Attack = equipment.Defense = 0;
  for (auto& stage : world.Find<TypeEquipmentMaster>(equipment.TypeEquipmentMasterId)->Stages) {
    auto levels = std::max(0, std::min<i32>(level, stage->ToLevel) - stage->FromLevel + 1);
    equipment.Hp += levels * stage->AdditionalHpPerLevel;
    equipment.Attack += levels * stage->AdditionalAttackPerLevel;
    equipment.Defense += levels * stage->AdditionalDefensePerLevel;
  }
}

i32 LeftToday(Call& call, i64 group) {
  i32 limit = 0;
  for (auto& step : call.world.Find<MazeTuneupDailyLimitGroupMaster>(group)->Limits) {
    // The last step that the area reaches wins, so the steps have to be in rising order. Where
    // none is reached, the limit stays 0.
    if (step->LevelNumber <= Area(call)->LevelNumber) limit = step->DailyLimit;
  }
  auto& bought = call.player.Remembered().MazeWares;
  auto today = bought.find(group);
  return today == bought.end() ? limit : limit - today->second;
}

list<ITuneUpOption> TuneUpsOf(Call& call) {
  using enum MazeTuneUpOptionCategories;
  auto& [world, player, now, everyone] = call;
  auto highest = Area(call)->EquipmentMaxLevel;
  list<ITuneUpOption> options;
  for (std::size_t i = 0; i < WaresOnSale.size(); ++i) options.push_back(OptionOf(i));
  for (auto& master : world.All<TypeEquipmentMaster>()) {
    // A row is expected for each equipment; CatchUp adds the missing ones at level 1.
    auto row = player.With<&TypeEquipment::TypeEquipmentMasterId>(master->Id);
    options.push_back(TypeEquipmentTuneUpOption{.OptionId = Equipments + static_cast<i32>(master->Id),
                                                .Category = MazeTuneUpOptionCategories::TypeEquipment,
                                                .CurrentLevel = row->Level,
                                                .MaxLevel = highest,
                                                .LevelProgress = row->Progress,
                                                .Costs = Costs(row->Level, highest, row->Progress),
                                                .TypeEquipmentMasterId = master->Id});
  }
  for (auto& master : world.All<MiningBonusMaster>()) {
    auto option =
        BonusOption<MiningBonusTuneUpOption>(Incomes + static_cast<i32>(master->Id), MazeTuneUpOptionCategories::Mining,
                                             *player.With<&MiningBonus::MiningBonusMasterId>(master->Id));
    option.MiningBonusMasterId = master->Id;
    options.push_back(option);
  }
  for (auto& master : world.All<MazeBonusMaster>()) {
    auto option = BonusOption<MazeBonusTuneUpOption>(Bonuses + static_cast<i32>(master->Id), Artifact,
                                                     *player.With<&MazeBonus::MazeBonusMasterId>(master->Id));
    option.MazeBonusMasterId = master->Id;
    options.push_back(option);
  }
  return options;
}

std::vector<i64> ItemsForOre() {
  std::vector<i64> items;
  for (auto& ware : WaresOnSale) items.push_back(ware.item);
  return items;
}

// The bases are tested from the highest down, since an option above one base is also above those
// below it: 305 is tested against 400, then taken as bonus 5.
void TuneUp(Call& call, i32 option, i32 amount) {
  auto& [world, player, now, everyone] = call;
  if (option >= Wares) {
    // Cannot wrap around, as the option is at least Wares here. With 15 wares, 400 to 414 are
    // accepted.
    auto place = static_cast<std::size_t>(option - Wares);
    if (place >= WaresOnSale.size()) throw Refusal{"maze", "選べません。"};
    BuyWare(call, WaresOnSale[place], amount);
  } else if (option >= Bonuses) {
    auto master = Known(world.Find<MazeBonusMaster>(option - Bonuses));
    RaiseBonus<&MazeBonus::MazeBonusMasterId>(call, master->Id, master->BonusValuePerLevel, amount);
  } else if (option >= Incomes) {
    auto master = Known(world.Find<MiningBonusMaster>(option - Incomes));
    RaiseBonus<&MiningBonus::MiningBonusMasterId>(call, master->Id, master->BonusValuePerLevel, amount);
  } else {
    RaiseEquipment(call, Known(world.Find<TypeEquipmentMaster>(option - Equipments))->Id, amount);
  }
}

}  // namespace standin
