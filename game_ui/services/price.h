#pragma once

#include <optional>
#include <vector>

#include "api/records/record.h"

class IMemoryDB;
struct ActuatorMaster;
struct Character;
struct LevelLink;
struct Module;

/// What a step costs, whoever asks: the badge that invites to it, the window that shows it and the button that pays it.
/// The prices of several steps, added up, tell whether the player can pay for all of them.
struct Price {
  struct Part {
    i64 ItemMasterId{};
    i64 Quantity{};
  };

  /// Each item once, in the order in which they were added.
  std::vector<Part> Items;
  i64 Money{};

  /// Rows without an item name 0.
  void Add(i64 itemMasterId, i64 quantity);
  Price& operator+=(const Price& more);
};

// What the player holds: 0 of all that was never received.
i64 StockOf(const IMemoryDB& db, i64 itemMasterId);
i64 MoneyOf(const IMemoryDB& db);
i64 FreeGemsOf(const IMemoryDB& db);
i64 PaidGemsOf(const IMemoryDB& db);

/// "No" where there is nothing to pay for.
bool CanPay(const IMemoryDB& db, const std::optional<Price>& price);

// The next step of each kind of growth; none where the last one has been made.
std::optional<Price> PriceOfLevelUp(const IMemoryDB& db, const Character& character);
/// All levels from one up to another, whoever rises.
Price PriceOfLevels(const IMemoryDB& db, i32 from, i32 to);
std::optional<Price> PriceOfOperatingSystemLevelUp(const IMemoryDB& db, const Character& character);
/// One level, or the next tier after the last level of this one.
std::optional<Price> PriceOfModuleStep(const IMemoryDB& db, const Module& module);
std::optional<Price> PriceOfActuatorLevelUp(const IMemoryDB& db, const ActuatorMaster& actuator, i32 level);
/// Raises the level that a locked link gives to its characters.
std::optional<Price> PriceOfAmplification(const IMemoryDB& db, const LevelLink& link);
/// Some levels of a skill cost nothing; how many there are is the skill's own matter.
Price PriceOfSkillLevelUp(const IMemoryDB& db, i64 skillLevelPatternMasterId, i32 level);
