/*
 * Checks which costumes the window offers for a character and what its task gives back when it is
 * confirmed, closed or empty. Characters that look the same share one entry, and leaving without a
 * choice gives nullopt.
 */
#include "game_ui/costume/costume.h"

#include "api/records/character.h"
#include "tests/game_ui/fixture/screen_test.h"

using CostumeTest = ScreenTest;

TEST_F(CostumeTest, EachWayToBeDrawnIsOneCostume) {
  RegisterCostume(root);
  db.Update({
      CharacterMaster{.Id = 11, .CharacterBaseMasterId = 1, .AssetId = "100101"},
      CharacterMaster{.Id = 12, .CharacterBaseMasterId = 1, .AssetId = "100101"},
      CharacterMaster{.Id = 13, .CharacterBaseMasterId = 1, .AssetId = "100101", .CustomStandAssetId = "100201"},
      CharacterMaster{.Id = 21, .CharacterBaseMasterId = 2, .AssetId = "100301"},
      CharacterBase{.Id = 1, .CharacterBaseMasterId = 1, .CostumeCharacterMasterId = 12},
  });
  // 99 has no CharacterMaster, so the window must cope with an owned character whose master is
  // unknown.
  for (i64 master : {12, 11, 21, 13, 99}) db.Update({Character{.Id = master, .CharacterMasterId = master}});

  auto chosen = OpenCostumeWindow(Navigator(), {.CharacterBaseMasterId = 1});
  Pass();
  // The first entry has no number, so "costume#2" would be a third: 11 and 12 share one, and 13
  // has its own stand picture.
  EXPECT_FALSE(Hand::Find("costume#2"));
  Tap("costume#1");
  Tap("OkButton");
  EXPECT_EQ(ResultOf(chosen), 13);

  // Of two that are drawn alike, one is listed for both.
  auto alike = OpenCostumeWindow(Navigator(), {.CharacterBaseMasterId = 1, .SelectedCostumeCharacterMasterId = 11});
  Pass();
  Tap("OkButton");
  EXPECT_EQ(ResultOf(alike), 12);

  auto kept = OpenCostumeWindow(Navigator(), {.CharacterBaseMasterId = 1});
  Pass();
  Hand::Back();
  EXPECT_EQ(ResultOf(kept), std::nullopt);

  auto none = OpenCostumeWindow(Navigator(), {.CharacterBaseMasterId = 3});
  Pass();
  EXPECT_FALSE(Button(Hand::Find("OkButton")).IsInteractable());
  Tap("CancelButton");
  EXPECT_EQ(ResultOf(none), std::nullopt);
}
