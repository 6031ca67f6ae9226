/*
 * Pins the exact keys that ids and enum values turn into, since a store finds a file only under
 * the same text. Nothing is loaded here: each call just gives back a string.
 */
#include "assets/keys.h"

#include <gtest/gtest.h>

#include "assets/textures.h"

TEST(Keys, AreThoseOfTheCatalogs) {
  EXPECT_EQ(AcquireItemIconKey("7"), "TII/7");
  EXPECT_EQ(AcquireItemIconKey(""), "TII/");
  EXPECT_EQ(AcquireRarityHorizontalTextureKey("ssr"), "Local/Ui Textures/rarity_ssr_horizontal.png");
  EXPECT_EQ(AcquireAttributeTextureKey(CharacterAttributes::Shy), "Local/Ui Textures/attribute_shy.png");
  // A number that names no attribute leaves a gap in the key and doesn't throw.
  EXPECT_EQ(AcquireAttributeTextureKey(CharacterAttributes{7}), "Local/Ui Textures/attribute_.png");
  EXPECT_EQ(AcquireRoleTextureKey(CharacterRoleTypes{0}), "Local/Ui Textures/icon_role_.png");
  EXPECT_EQ(AcquireCharacterBattleVoiceKey("1001", "x"), "ASCB/1001/x.ogg");
  EXPECT_EQ(AcquireTalkVoiceKey("1", "2"), "ASTM/1/2");
  EXPECT_EQ(TryAcquireThingThumbnailKey(ThingTypes::Money, "5"), "TEII/money");
  // Empty means that there is no such key.
  EXPECT_EQ(TryAcquireThingThumbnailKey(ThingTypes::Character, "5"), "");
}

TEST(Keys, OneIdLeadsToBothStores) {
  EXPECT_EQ(LoadShopBackgroundTexture("a"), "static:ImageFiles/Backgrounds/Shop/a");
  EXPECT_EQ(LoadShopBackgroundPermanentTexture("a"), "TSB/a");
}
