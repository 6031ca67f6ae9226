#pragma once

#include <string>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IMemoryDB;

struct ItemRetrieveDetailsResult {
  i64 ItemId{};
  i64 ItemMasterId{};
  std::string Name, Description;
  ItemRarities Rarity{};
  ItemCategories Category{};
  /// A style card shows its character, in the character's attribute.
  std::string AssetId;
  CharacterAttributes Attribute{};
  i64 Stock{};
};

class IItemService {
 public:
  virtual ~IItemService() = default;
  /// By the `Id` of the player's `Item`.
  virtual ItemRetrieveDetailsResult RetrieveDetails(i64 itemId) const = 0;
  /// Whatever the player holds: without an `ItemId` and a `Stock`.
  virtual ItemRetrieveDetailsResult RetrieveDetailsByMasterId(i64 itemMasterId) const = 0;
};

class ItemService : public IItemService {
 public:
  using Exposes = Interfaces<IItemService>;
  explicit ItemService(IMemoryDB& db) : db(db) {}
  ItemRetrieveDetailsResult RetrieveDetails(i64 itemId) const override;
  ItemRetrieveDetailsResult RetrieveDetailsByMasterId(i64 itemMasterId) const override;

 private:
  IMemoryDB& db;
};
