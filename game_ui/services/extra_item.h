#pragma once

#include "api/records/enumerations.h"

/// What the game gives or shows like an item although it has no row among the items.
ENUMERATION(ExtraItemTypes, None = 0, Money = 1, Gem = 2, Exp = 3, MissionPoint = 4, Ore = 5, Relic = 6,
            TypeEquipment = 7, MazeBonus = 8, CircleExp = 9, Trophy = 10, RelicCategory = 11, LocationUnlockPoint = 12,
            ThumbnailFrame = 13, PaidGem = 14)

/// How it is called and explained. Empty for those that have rows of their own to tell it.
struct ExtraItemDefinition {
  const char *Name = "", *Description = "";
  static ExtraItemDefinition Of(ExtraItemTypes type);
};
