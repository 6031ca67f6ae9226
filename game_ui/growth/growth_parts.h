#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "game_ui/icons/icon_args.h"
#include "game_ui/kit/currency_card.h"
#include "game_ui/kit/icon_types.h"
#include "game_ui/services/price.h"
#include "game_ui/tutorial_guide/guide.h"

class IToastComponent;
struct Character;

// What the windows of growth have in common.

inline constexpr auto NotEnoughMaterial = "必要な素材が足りません";

/// "12.35" of 12.3456: two decimals at most, and halves go to the even neighbour.
std::string ShareText(double percent);

/// What the player has, and will have after paying. Money stands last.
std::vector<CurrencyCard> CardsOf(const IMemoryDB& db, const Price& price);
/// The same as icons that say "required/owned", red where it is too little.
std::vector<IconArgs> CostIconsOf(const IMemoryDB& db, const Price& price);
/// "required" over "/owned": below an icon. Large numbers are cut short, unless they are to be `isWhole`.
std::string CountText(i64 required, i64 owned, bool isWhole = false);

/// One of the player's students at a level and a rarity that she may not have yet.
IconArgs IconOf(const Character& character, i32 level, CharacterRarities rarity, bool isLevelLinked = false);
/// A style card, or the empty place for one of an attribute: 0.
IconArgs StyleCardIconOf(IMemoryDB& db, i64 itemMasterId, CharacterAttributes attribute, i64 quantity,
                         IconEmptyTypes empty);

/// "スキルレベル Lv. 3 >>> 4" with a picture of words, over whatever is shown.
void Celebrate(IToastComponent& toast, TextImageTypes words, const std::string& head, const std::string& before,
               const std::string& after);

void RegisterLimitBreak(Scope& root);
void RegisterSkillWindows(Scope& root);
void RegisterLevelWindows(Scope& root);
void RegisterModuleEnhance(Scope& root);
void RegisterGearWindows(Scope& root);
