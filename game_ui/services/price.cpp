#include "game_ui/services/price.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/module.h"
#include "api/records/player.h"
#include "api/records/school.h"
#include "api/records/shop.h"
#include "api/records/skill.h"
#include "api/store/memory_db.h"
#include "game_ui/services/character_limit_break_service.h"

namespace {

/// Levels and tiers of modules name what they use in the same way. None for a row that names nothing: it is the last.
template <class Row>
std::optional<Price> PriceOfModuleRow(const Row& row) {
  if (!row.UseItem1MasterId && !row.UseItem2MasterId && !row.UseMoney) return {};
  Price price{.Money = *row.UseMoney};
  price.Add(*row.UseItem1MasterId, *row.UseItem1Quantity);
  price.Add(*row.UseItem2MasterId, *row.UseItem2Quantity);
  return price;
}

}  // namespace

void Price::Add(i64 itemMasterId, i64 quantity) {
  if (itemMasterId == 0) return;
  auto same = std::ranges::find(Items, itemMasterId, &Part::ItemMasterId);
  if (same == Items.end()) {
    Items.push_back({itemMasterId, quantity});
  } else {
    same->Quantity += quantity;
  }
}

Price& Price::operator+=(const Price& more) {
  for (auto& part : more.Items) Add(part.ItemMasterId, part.Quantity);
  Money += more.Money;
  return *this;
}

i64 StockOf(const IMemoryDB& db, i64 itemMasterId) {
  return db.Items.Naming(ref<ItemMaster>(itemMasterId)).First()->Stock;
}
i64 MoneyOf(const IMemoryDB& db) { return db.Currencies.First()->Money; }
i64 FreeGemsOf(const IMemoryDB& db) { return db.Currencies.First()->FreeGem; }

i64 PaidGemsOf(const IMemoryDB& db) {
  i64 gems = 0;
  for (auto batch : db.PaidGems) gems += batch->Gem;
  return gems;
}

bool CanPay(const IMemoryDB& db, const std::optional<Price>& price) {
  return price && MoneyOf(db) >= price->Money &&
         std::ranges::all_of(price->Items, [&](auto& part) { return StockOf(db, part.ItemMasterId) >= part.Quantity; });
}

Price PriceOfLevels(const IMemoryDB& db, i32 from, i32 to) {
  Price price;
  for (auto level = from; level < to; ++level) {
    auto row = db.CharacterLevelsMaster.GetByLevel[level];
    if (!row) break;  // nobody rises any further
    if (row->Quantity1) price.Add(row->ItemMasterId1, row->Quantity1);
    if (row->Quantity2) price.Add(row->ItemMasterId2, row->Quantity2);
    price.Money += *row->Money;
  }
  return price;
}

std::optional<Price> PriceOfLevelUp(const IMemoryDB& db, const Character& character) {
  if (!db.CharacterLevelsMaster.GetByLevel[character.Level]) return {};
  if (character.Level >= LevelLimitOf(db, character)) return {};
  return PriceOfLevels(db, character.Level, character.Level + 1);
}

std::optional<Price> PriceOfOperatingSystemLevelUp(const IMemoryDB& db, const Character& character) {
  auto row =
      db.OperatingSystemLevelsMaster.First([&](auto& row) { return row.Level == character.OperatingSystemLevel; });
  if (!row) return {};
  Price price;
  price.Add(row->ItemMasterId1, row->Quantity1);
  price.Add(*row->ItemMasterId2, *row->Quantity2);
  return price;
}

std::optional<Price> PriceOfModuleStep(const IMemoryDB& db, const Module& module) {
  one<ModuleLevelMaster> present;
  for (auto& row : db.ModuleLevelsMaster.GetByTier[module.Tier]) {
    if (row->Level == module.Level) present = row;
    if (row->Level > module.Level) return PriceOfModuleRow(*present);
  }
  auto type = module.ModuleMasterId->CharacterType;
  return PriceOfModuleRow(
      *db.ModuleTiersMaster.First([&](auto& row) { return row.Tier == module.Tier && row.CharacterType == type; }));
}

std::optional<Price> PriceOfActuatorLevelUp(const IMemoryDB& db, const ActuatorMaster& actuator, i32 level) {
  auto group = actuator.ActuatorRequirementGroupMasterId;
  auto row = db.ActuatorRequirementsMaster.GetByActuatorRequirementGroupMasterId[group].First(
      [&](auto& row) { return row.Level > level; });
  if (!row) return {};
  Price price;
  price.Add(row->ItemMasterId, row->Quontity);
  return price;
}

std::optional<Price> PriceOfAmplification(const IMemoryDB& db, const LevelLink& link) {
  auto row = db.LevelLinkLimitBreaksMaster.GetByLevel[link.MaxLevel];
  if (!row) return {};
  Price price{.Money = *row->Money};
  price.Add(row->ItemMasterId1, row->Quantity1);
  if (row->Quantity2) price.Add(*row->ItemMasterId2, *row->Quantity2);
  return price;
}

Price PriceOfSkillLevelUp(const IMemoryDB& db, i64 skillLevelPatternMasterId, i32 level) {
  Price price;
  for (auto& row : db.SkillLevelsMaster.Naming(ref<SkillLevelPatternMaster>(skillLevelPatternMasterId))) {
    if (row->Level == level) price.Add(row->ItemMasterId, row->Quantity);
  }
  return price;
}
