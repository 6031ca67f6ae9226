#pragma once

#include "api/records/item.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/sorting/list_tools.h"
#include "ui_framework/open.h"

class IMemoryDB;

ENUMERATION(ItemListTypes, None, Consumable, Material, Memory)

/// Everything that the player has collected. The screen keeps the player's shelf here.
struct ItemListArgs {
  static constexpr auto Page = "GameUi/ItemList";
  ItemListTypes Type = ItemListTypes::Consumable;
  ListTools Tools{};
  FIELDS(Type)
};

/// Uses an item that brings others, and closes with these.
struct ItemContainerWindowArgs {
  static constexpr auto Window = "GameUi/ItemContainerWindow";
  using Result = list<one<ReceivedThing>>;
  i64 ItemMasterId{};
  FIELDS(ItemMasterId)
};

/// For how long an item lets the mine work: "1時間". Empty for others.
std::string ClockTextOf(const IMemoryDB& db, i64 itemMasterId);

void RegisterItemContainer(Scope& root);
