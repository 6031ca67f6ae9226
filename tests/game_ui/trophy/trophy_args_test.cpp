/*
 * Fills an in-memory database with two trophies, one of them held, and checks what
 * TrophyArgsFactory::Create makes of them. The empty type passed in is a fallback whose use
 * depends on whether the trophy is held, unheld, unnamed or unknown.
 */
#include "game_ui/trophy/trophy_args.h"

#include <gmock/gmock.h>

#include "api/records/player.h"
#include "api/store/memory_db.h"

TEST(TrophyArgs, AnOwnTitleIsShownOnlyWhenItIsHeld) {
  IMemoryDB db;
  db.Update({
      TrophyFrameMaster{.Id = 1, .AssetId = "gold"},
      TrophyIndicatorMaster{.Id = 1, .Progress = 2, .AssetId = "3"},
      TrophyMaster{.Id = 7,
                   .FlavorText = "くつに、すなが。",
                   .TrophyFrameMasterId = 1,
                   .TrophyIndicatorMasterId = 1,
                   .IllustrationAssetId = "shy",
                   .IllustrationType = TrophyIllustrationTypes::Attribute},
      TrophyMaster{.Id = 8, .IllustrationAssetId = "1"},
      Trophy{.Id = 1, .TrophyMasterId = 7},
  });
  using enum TrophyEmptyTypes;
  // Trophy 7 is held, so the Question passed along is ignored and its frame, stage and picture are
  // resolved through the linked masters.
  auto own = TrophyArgsFactory::Create(db, 7, Question);
  EXPECT_EQ(own.EmptyType, None);
  EXPECT_EQ(own.Frame, "TTF/gold");
  EXPECT_EQ(own.StageMark, "TTS/3");
  EXPECT_EQ(own.Progress, 2);
  EXPECT_EQ(own.Illust, "Local/Ui Textures/attribute_shy.png");

  // Trophy 8 has a master but no Trophy record: the fallback wins, yet the id is kept.
  auto others = TrophyArgsFactory::Create(db, 8, Question);
  EXPECT_EQ(others.EmptyType, Question);
  EXPECT_EQ(others.TrophyMasterId, 8);
  EXPECT_EQ(TrophyArgsFactory::Create(db, 8).EmptyType, None);
  EXPECT_EQ(TrophyArgsFactory::Create(db, 8).Illust, "");  // without a kind there is no picture
  EXPECT_EQ(TrophyArgsFactory::Create(db, {}, Plus).EmptyType, Plus);
  // An id without a master gives Empty, unlike a missing id, which takes the caller's fallback.
  EXPECT_EQ(TrophyArgsFactory::Create(db, 9).EmptyType, Empty);
}
