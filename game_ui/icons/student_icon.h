#pragma once

#include "game_ui/icons/icon_args.h"

struct Character;
struct CharacterMaster;

/// A student with her attribute and role. `shown` says what else the icon tells; her rarity is the one that she begins
/// with, or the player's own has, unless it is given:
///
///   IconOfStudent(*style, {.Level = 12})
IconArgs IconOfStudent(const CharacterMaster& style, IconCharacterArgs shown = {});
IconArgs IconOfStudent(const Character& own, IconCharacterArgs shown = {});
/// The same for screens on which her role means nothing.
IconArgs IconWithoutRole(const CharacterMaster& style, IconCharacterArgs shown = {});
