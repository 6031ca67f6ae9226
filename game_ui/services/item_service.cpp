/*
 * Gathers what is shown about an item into one result, from its master row and, for an item the
 * player holds, from their own row as well.
 */
#include "game_ui/services/item_service.h"

#include "api/records/character.h"
#include "api/records/item.h"
#include "api/store/memory_db.h"

ItemRetrieveDetailsResult ItemService::RetrieveDetails(i64 itemId) const {
  auto item = db.Items[itemId];
  auto details = RetrieveDetailsByMasterId(item->ItemMasterId);
  // Set after the shared lookup, which leaves both of these at zero.
  details.ItemId = itemId;
  details.Stock = item->Stock;
  return details;
}

ItemRetrieveDetailsResult ItemService::RetrieveDetailsByMasterId(i64 itemMasterId) const {
  ref<ItemMaster> item(itemMasterId);
  ItemRetrieveDetailsResult details{
      .ItemMasterId = itemMasterId,
      .Name = item->Name,
      .Description = item->Description,
      .Rarity = item->Rarity,
      .Category = item->Category,
      .AssetId = item->AssetId,
  };
  // Only this category replaces the item's own picture and sets an attribute; for all others
  // Attribute keeps its default.
  if (item->Category == ItemCategories::CharacterLimitBreak) {
    auto character = db.CharacterLimitBreakItemsMaster.GetByItemMasterId[itemMasterId].First()->CharacterMasterId;
    details.AssetId = std::string(character->AssetId);
    details.Attribute = character->Attribute;
  }
  return details;
}
