#include "api/records/character.h"
#include "api/records/item.h"
#include "api/store/memory_db.h"
#include "game_ui/students/affection_rules.h"
#include "tests/game_ui/services/rules_test.h"

namespace {

constexpr i64 Cake = 1, Book = 2, Stone = 3;

/// Levels take 100, 200 and 300 points, and the fourth is the last. She likes books, of which there is one.
struct AffectionTest : RulesTest {
  AffectionTest() {
    db.Update(
        {CharacterMaster{.Id = 7, .DefaultRarity = CharacterRarities::R},
         CharacterAffectionLimitMaster{
             .Id = 1, .DefaultRarity = CharacterRarities::R, .Rarity = CharacterRarities::R, .MaxAffectionLevel = 4},
         CharacterFavoriteAffectionItemMaster{.Id = 1, .CharacterMasterId = 7, .ItemMasterId = Book}});
    for (i32 level = 1; level <= 4; ++level) {
      db.Update({CharacterAffectionLevelMaster{.Id = level, .AffectionLevel = level, .PointToLevelUp = level * 100}});
    }
    auto add = [&](i64 id, i32 normal, i32 favorite, i64 stock) {
      db.Update({ItemMaster{.Id = id, .Category = ItemCategories::AffectionLevelUp},
                 CharacterAffectionPointMaster{
                     .Id = id, .ItemMasterId = id, .NormalPoint = normal, .FavoritePoint = favorite},
                 Item{.Id = id, .ItemMasterId = id, .Stock = stock}});
    };
    add(Cake, 30, 60, 20);
    add(Book, 30, 60, 1);
    add(Stone, 0, 0, 5);
  }
  AffectionRules RulesAt(i32 level, i32 points) const {
    return {db, Character{.Id = 1,
                          .CharacterMasterId = 7,
                          .CharacterRarity = CharacterRarities::R,
                          .AffectionLevel = level,
                          .AffectionLevelPoint = points}};
  }
};

}  // namespace

TEST_F(AffectionTest, PresentsRaiseHerLevelUpToTheLast) {
  auto rules = RulesAt(1, 50);
  EXPECT_EQ(rules.Percent(rules.Now), 50);
  auto after = rules.After({{Cake, 5}});
  EXPECT_EQ(after, (Affection{2, 100}));
  EXPECT_EQ(rules.Percent(after), 50);

  // The last one may lead beyond the end, and none after it.
  EXPECT_EQ(rules.Most(rules.Find(Cake), after, 5), 19);
  auto full = rules.After({{Cake, 19}});
  EXPECT_EQ(full, (Affection{4, 20}));
  EXPECT_EQ(rules.Percent(full), 100);
  EXPECT_EQ(rules.Most(rules.Find(Cake), full, 19), 19);
  EXPECT_EQ(rules.Most(rules.Find(Stone), rules.Now, 0), 0);
}

TEST_F(AffectionTest, WhatSheLikesIsChosenFirst) {
  auto rules = RulesAt(1, 50);
  EXPECT_EQ(rules.Choose(2), (std::vector<AffectionPresent>{{Book, 1}}));
  EXPECT_EQ(rules.Choose(3), (std::vector<AffectionPresent>{{Book, 1}, {Cake, 7}}));
  // Too little is given all the same.
  EXPECT_EQ(RulesAt(3, 0).Choose(4), (std::vector<AffectionPresent>{{Book, 1}, {Cake, 8}}));
  EXPECT_THAT(RulesAt(4, 0).Choose(4), testing::IsEmpty());
}
