/*
 * Builds the asset id of a memory's frame; a shape other than these two gives an empty string.
 */
#include "game_ui/kit/icon_types.h"

std::string EnumToAssetId::FromToIconFrame(MemoryRarities rarity, IllustShapeTypes shapeType) {
  switch (shapeType) {
    case IllustShapeTypes::Size_300x168: return "memory_" + From(rarity);
    case IllustShapeTypes::Size_188x188: return "memory_" + From(rarity) + "_188";
    default: return "";
  }
}
