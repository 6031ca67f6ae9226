/*
 * Works out what presents do for one student's affection. The constructor copies her level, her
 * points and the worth and stock of each affection item; the methods then only calculate from
 * these copies and the level table, and neither use up stock nor change her record. Whoever gives
 * presents needs a new object afterwards, as the copies don't follow the database. The database is
 * held by reference and must outlive the object.
 */
#include "game_ui/students/affection_rules.h"

#include <algorithm>
#include <tuple>

#include "api/records/character.h"
#include "api/records/item.h"
#include "api/store/memory_db.h"
#include "game_ui/growth/person.h"
#include "game_ui/services/price.h"

AffectionRules::AffectionRules(const IMemoryDB& db, const Character& student)
    : Now{student.AffectionLevel, student.AffectionLevelPoint}, MaxLevel(MaxAffectionLevel(db, student)), db(db) {
  auto favorites = db.CharacterFavoriteAffectionItemsMaster.GetByCharacterMasterId[student.CharacterMasterId];
  for (auto item : db.ItemsMaster) {
    if (item->Category != ItemCategories::AffectionLevelUp) continue;
    bool isFavorite = std::ranges::any_of(favorites, [&](auto& row) { return row->ItemMasterId == item->Id; });
    auto worth = db.CharacterAffectionPointsMaster.GetByItemMasterId[item->Id];
    Items.push_back({.MasterId = item->Id,
                     .Points = isFavorite ? worth->FavoritePoint : worth->NormalPoint,
                     .Stock = StockOf(db, item->Id),
                     .IsFavorite = isFavorite});
  }
  // False sorts before true: first what is in stock, then favorites, then the lower id.
  std::ranges::sort(Items, {}, [](auto& item) { return std::tuple(item.Stock < 1, !item.IsFavorite, item.MasterId); });
}

const AffectionRules::Item& AffectionRules::Find(i64 itemMasterId) const {
  // Callers always get a reference; an unknown id gives an item worth 0 points, which adds nothing
  // in After.
  static const Item none;
  auto item = std::ranges::find(Items, itemMasterId, &Item::MasterId);
  return item == Items.end() ? none : *item;
}

Affection AffectionRules::After(Affection from, i64 points) const {
  // Points count from the start of the current level. With steps of 100 and 150, level 1 with 50
  // points and 220 more has 270, then 170 at level 2 and 20 at level 3.
  from.Points += points;
  while (from.Level < MaxLevel) {
    auto step = db.CharacterAffectionLevelsMaster.GetByAffectionLevel[from.Level];
    if (!step || from.Points < step->PointToLevelUp) break;
    from.Points -= step->PointToLevelUp;
    ++from.Level;
  }
  return from;
}

Affection AffectionRules::After(const std::vector<AffectionPresent>& presents) const {
  i64 points = 0;
  for (auto& present : presents) points += present.Quantity * Find(present.ItemMasterId).Points;
  return After(Now, points);
}

i32 AffectionRules::Percent(Affection at) const {
  if (at.Level >= MaxLevel) return 100;
  auto toNext = db.CharacterAffectionLevelsMaster.GetByAffectionLevel[at.Level]->PointToLevelUp;
  return toNext ? static_cast<i32>(at.Points * 100 / toNext) : 0;
}

i64 AffectionRules::Needed(const Item& item, Affection from, i32 level) const {
  // Points she already has count against the way. The division rounds up: 101 missing at 20 each
  // makes (101 + 19) / 20 = 6.
  i64 missing = -from.Points;
  for (auto at = from.Level; at < level; ++at) {
    auto step = db.CharacterAffectionLevelsMaster.GetByAffectionLevel[at];
    if (!step) break;
    missing += step->PointToLevelUp;
  }
  return missing > 0 && item.Points > 0 ? (missing + item.Points - 1) / item.Points : 0;
}

i64 AffectionRules::Most(const Item& item, Affection after, i64 quantity) const {
  // The level passed in already includes the chosen quantity. With 10 in stock, 3 chosen and 4
  // more needed, the answer is 3 + min(7, 4) = 7.
  return quantity + std::max<i64>(0, std::min(item.Stock - quantity, Needed(item, after, MaxLevel)));
}

std::vector<AffectionPresent> AffectionRules::Choose(i32 level) const {
  auto candidates = Items;
  std::erase_if(candidates, [](auto& item) { return !item.CanGive(); });
  std::ranges::stable_sort(candidates, std::greater(),
                           [](auto& item) { return std::tuple(item.IsFavorite, item.Points, item.Stock); });
  std::vector<AffectionPresent> chosen;
  auto reached = Now;
  for (auto& item : candidates) {
    auto needed = Needed(item, reached, level);
    auto count = std::min(needed, item.Stock);
    if (count > 0) chosen.push_back({item.MasterId, count});
    // Enough of this one reaches the level, and a need of 0 ends the search too. Otherwise its
    // whole stock is used and the next item starts from the level reached so far.
    if (item.Stock >= needed) break;
    reached = After(reached, item.Points * count);
  }
  return chosen;
}
