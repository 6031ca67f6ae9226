#pragma once

#include <array>

#include "api/records/gacha.h"
#include "standin/rows.h"

namespace standin {

/// Whom each draw may bring, and how likely each of them is: the same for everybody, as it is written on the draw.
void AddGachaLineups(GameWorld& world);

/// The same for one player, who may have wishes, or know some of them already.
GachaLineup LineupFor(const GameWorld& world, const Player& player, const GachaDetailMaster& detail);

/// Clients show the chances of their rows. Where those of a player differ from everybody's, they get rows of their own.
void RefreshLineups(const GameWorld& world, Player& player);

/// The places of a wishlist: four for each attribute.
inline auto PlacesOf(GachaWish& w) {
  return std::array{&w.AggressiveCharacterMasterId1, &w.AggressiveCharacterMasterId2, &w.AggressiveCharacterMasterId3,
                    &w.AggressiveCharacterMasterId4, &w.SmartCharacterMasterId1,      &w.SmartCharacterMasterId2,
                    &w.SmartCharacterMasterId3,      &w.SmartCharacterMasterId4,      &w.ShyCharacterMasterId1,
                    &w.ShyCharacterMasterId2,        &w.ShyCharacterMasterId3,        &w.ShyCharacterMasterId4,
                    &w.CuteCharacterMasterId1,       &w.CuteCharacterMasterId2,       &w.CuteCharacterMasterId3,
                    &w.CuteCharacterMasterId4};
}
/// Whom the player wishes for. Wishes do not count before all places are filled.
std::vector<i64> WishesOf(GachaWish wish);

}  // namespace standin
