#pragma once

#include "game_ui/icons/icon_detail_navigator.h"
#include "ui_framework/open.h"

enum class ItemDetailTypes { None, Thing, EpisodeThing, ExtraItem, Reilic, Trophy, SoundTrack, ThumbnailFrame };
ENUMERATION(DetailViewType, None, Description, ItemLocation)

/// What a thing is, and where the player can get more of it.
struct ItemDetailWindowArgs {
  static constexpr auto Window = "GameUi/ItemDetailWindow";
  ItemDetailTypes Type = ItemDetailTypes::Thing;
  ThingTypes ThingType{};  // of a `Thing`
  i64 ThingId{};           // the master row of whatever it is
  std::optional<ExtraItemArgs> ExtraItem{};
  IconEpisodeAssetTypes EpisodeType{};
  JumpTypes JumpFrom{};  // a place that leads back to it closes the window
  DetailViewType View = DetailViewType::Description;
  i32 ReturnQuantity{};
  bool DisableItemLocation = false;
  FIELDS(Type, ThingType, ThingId, EpisodeType, JumpFrom, View, ReturnQuantity, DisableItemLocation)
};
Task<> OpenItemDetailWindow(IGameNavigator& navigator, ItemDetailWindowArgs args,
                            IGameNavigator::Flags flags = IGameNavigator::None);

void RegisterItemDetail(Scope& root);
