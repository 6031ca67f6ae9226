#pragma once

#include <vector>

#include "api/records/record.h"

class IMemoryDB;
struct Character;

/// How well a student and the player know each other: a level, and points towards the next.
struct Affection {
  i32 Level{};
  i64 Points{};
  bool operator==(const Affection&) const = default;
};
/// A present: a thing, and how many of it she is to get.
struct AffectionPresent {
  i64 ItemMasterId{};
  i64 Quantity{};
  bool operator==(const AffectionPresent&) const = default;
};

/// What presents bring with one student.
class AffectionRules {
 public:
  AffectionRules(const IMemoryDB& db, const Character& student);

  struct Item {
    i64 MasterId{}, Points{}, Stock{};  // points of one, for her
    bool IsFavorite = false;
    /// One that is worth nothing to her stays in the bag.
    bool CanGive() const { return Stock > 0 && Points > 0; }
  };
  /// Those that the player has stand first, and before all others what she likes best.
  std::vector<Item> Items;
  const Item& Find(i64 itemMasterId) const;

  Affection Now;
  i32 MaxLevel{};

  /// Points that are left over at the last level stay.
  Affection After(Affection from, i64 points) const;
  Affection After(const std::vector<AffectionPresent>& presents) const;
  /// How much of the way to the next level is done.
  i32 Percent(Affection at) const;
  /// How many of one thing may be chosen, where so many are chosen already: as many as there are, but none for nothing.
  i64 Most(const Item& item, Affection after, i64 quantity) const;
  /// The presents that lead to a level, the best for her first. All that there are when they don't suffice.
  std::vector<AffectionPresent> Choose(i32 level) const;

 private:
  i64 Needed(const Item& item, Affection from, i32 level) const;
  const IMemoryDB& db;
};
