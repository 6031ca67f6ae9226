/*
 * Fills the window that describes one thing and lists the places where more of it can be had. Show
 * takes the args, Describe picks a builder by their Type, and the finished view model is published
 * in one piece. For items the master rows of their locations are gathered, sorted and checked for
 * access, so that each entry already knows whether it is locked and why. JumpLocationView later
 * works from these entries and doesn't check the access again. The args are kept by pointer and
 * read by nearly every step, so Show has to come first.
 */
#include "game_ui/item_detail/item_detail.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/records/by_name.h"
#include "api/records/character.h"
#include "api/records/event.h"
#include "api/records/home.h"
#include "api/records/item.h"
#include "api/records/player.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "base/error.h"
#include "engine/templates.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/item_detail/icon_detail_navigator.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/maze_state_service.h"
#include "game_ui/services/price.h"
#include "game_ui/services/thing_service.h"
#include "game_ui/services/tutorial_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/trophy/trophy_args.h"
#include "ui_framework/views.h"

namespace {

// FIELDS lists the name, the lock and CanJump; the message and the jump itself are there for
// JumpLocationView.
struct ItemAcquisitionLocation {
  std::string LocationName, LockingDescription;
  bool IsLocationLocking = false, CanJump = false;
  JumpTypes JumpType{};
  opt<i64> JumpTargetId;
  FIELDS(LocationName, IsLocationLocking, CanJump)
};

// A trophy fills Trophy and leaves Icon empty; the other kinds do the reverse. Locations stay
// empty for whatever is not an item.
struct ItemDetailViewModel {
  std::string ItemName, Description;
  std::optional<IconArgs> Icon;
  std::optional<TrophyArgs> Trophy;
  std::vector<ItemAcquisitionLocation> Locations;
  FIELDS(ItemName, Description, Icon, Trophy, Locations)
};

class ItemDetailWindowController : public ModalController<> {
 public:
  void Show(const ItemDetailWindowArgs& shown) {
    args = &shown;
    auto model = Describe();
    // Emptying the list also disables the jumps, since JumpLocationView finds no entry at any
    // place. Until the tutorial is completed the player therefore can't leave through this window.
    if (args->DisableItemLocation || !tutorials.HasCompleted()) model.Locations.clear();
    Frame = ClosingFrame("");
    Model = std::move(model);
    SelectedDetailViewType = args->View;
  }
  void SelectDetailViewType(ByName<DetailViewType> type) { SelectedDetailViewType = type; }

  // The order of the checks matters: a locked place only tells its reason, even if it is the one
  // that the player came from.
  Task<> JumpLocationView(std::size_t place) {
    if (place >= Model->Locations.size()) co_return;
    auto location = Model->Locations[place];
    if (location.IsLocationLocking) co_return toast.ThrowWarning(location.LockingDescription);
    // A location with a target goes through MoveTo even when its type equals JumpFrom, because the
    // same type can stand for another target.
    if (location.JumpType == args->JumpFrom && !location.JumpTargetId) co_return Close();  // the player came from there
    co_await jumps.MoveTo(location.JumpType, location.JumpTargetId, {}, args->ReturnQuantity);
  }

  Property<ItemDetailViewModel> Model;
  Property<ByName<DetailViewType>> SelectedDetailViewType;
  FIELDS_OF(ModalController, Model, SelectedDetailViewType)
  ACTIONS_OF(ModalController, SelectDetailViewType, JumpLocationView)

 private:
  // ThingId names a row of a different table in each case, so Type and ThingId must be set
  // together. None and Reilic have no case and throw; a relic's details come as an ExtraItem.
  ItemDetailViewModel Describe() const {
    switch (args->Type) {
      case ItemDetailTypes::Thing: return Thing();
      case ItemDetailTypes::EpisodeThing: return Episode(args->ThingId);
      case ItemDetailTypes::ExtraItem: return ExtraItem();
      case ItemDetailTypes::Trophy: {
        ref<TrophyMaster> trophy(args->ThingId);
        return {.ItemName = trophy->Name,
                .Description = trophy->UnlockDescription,
                .Trophy = TrophyArgsFactory::Create(db, args->ThingId)};
      }
      case ItemDetailTypes::SoundTrack: {
        ref<HomeSoundtrackMaster> track(args->ThingId);
        return {.ItemName = track->Name,
                .Description = "ホームで設定可能なBGMです",
                .Icon = IconArgs{.MainArgs = IconSoundTrackArgs{.AssetId = track->AssetId}}};
      }
      case ItemDetailTypes::ThumbnailFrame: {
        ref<ThumbnailFrameMaster> frame(args->ThingId);
        return {.ItemName = frame->Name,
                .Description = frame->Description,
                .Icon = IconArgs{.MainArgs = IconAvatarArgs{.FrameAssetId = frame->AssetId}}};
      }
      default: throw Error(Error::Kinds::Argument, "there are no details of such a thing");
    }
  }

  ItemDetailViewModel Thing() const {
    // Type and id together name the thing; for money or gems the id stays 0.
    auto details = things.RetrieveDetails(args->ThingType, args->ThingId);
    return {.ItemName = details.Name,
            .Description = details.Description,
            .Icon = icons.From(GrantedThing(args->ThingType, 0, args->ThingId)).Args,
            .Locations = args->ThingType == ThingTypes::Item ? LocationsOf(args->ThingId)
                                                             : std::vector<ItemAcquisitionLocation>()};
  }

  // The picture comes from the character, while the episode type is taken from the args and not
  // from the row.
  ItemDetailViewModel Episode(ref<EpisodeMaster> episode) const {
    auto character = episode->CharacterMasterId;
    auto name = TextDefinition::CharacterDisplayName(character->CharacterBaseMasterId->Name, character->Name);
    return {.ItemName = episode->SubTitle,
            .Description = character ? name + "のエピソードです。" : "",
            .Icon = IconArgs{.MainArgs = IconEpisodeArgs{.EpisodeMasterId = episode,
                                                         .AssetId = character->AssetId,
                                                         .EpisodeType = args->EpisodeType},
                             .Shape = IllustShapeTypes::Size_300x188}};
  }

  // Name and description given by the caller replace the type's own, each by itself. The quantity
  // is what the player holds now and can't be given.
  ItemDetailViewModel ExtraItem() const {
    if (!args->ExtraItem) throw Error(Error::Kinds::Argument, "extraItemArgs must be set");
    auto& extra = *args->ExtraItem;
    return {.ItemName = extra.Name.value_or(ExtraItemDefinition::Name(extra.Type)),
            .Description = extra.Description.value_or(ExtraItemDefinition::Description(extra.Type)),
            .Icon = IconArgs{.MainArgs = IconExtraItemArgs{.ExtraItemType = extra.Type,
                                                           .Quantity = QuantityOf(extra.Type),
                                                           .AssetId = extra.AssetId}}};
  }

  // Empty means that no number is known, which is not the same as 0: without an ore amount from
  // the maze service the icon gets none.
  opt<i64> QuantityOf(ExtraItemTypes type) const {
    switch (type) {
      case ExtraItemTypes::Money: return MoneyOf(db);
      case ExtraItemTypes::Gem: return FreeGemsOf(db);
      case ExtraItemTypes::PaidGem: return PaidGemsOf(db);
      case ExtraItemTypes::Ore: return maze.OreAmount() ? opt<i64>(*maze.OreAmount()) : std::nullopt;
      default: return std::nullopt;
    }
  }

  // An item without a group has no locations. Otherwise the whole table is searched for rows of
  // the group.
  std::vector<ItemAcquisitionLocation> LocationsOf(ref<ItemMaster> item) const {
    auto group = item->ItemAcquisitionLocationGroupMasterId;
    if (!group) return {};
    std::vector<one<ItemAcquisitionLocationMaster>> masters;
    for (const auto& location : db.ItemAcquisitionLocationsMaster) {
      if (location->ItemAcquisitionLocationGroupMasterId == *group) masters.push_back(location);
    }
    // Rows of equal Order keep the sequence of the table: orders 2, 1, 2 become 1, then the first
    // 2, then the second.
    std::ranges::stable_sort(masters, {}, [](auto& location) { return location->Order; });
    std::vector<ItemAcquisitionLocation> locations;
    for (auto& location : masters) {
      // A row without a jump type is still listed, but with CanJump false.
      auto jump = location->JumpType ? *location->JumpType : JumpTypes::Unknown;
      auto access = AccessTo(jump, location->JumpTargetId);
      locations.push_back({.LocationName = location->Location,
                           .LockingDescription = access.UnlockMessage,
                           .IsLocationLocking = !access.CanAccess,
                           .CanJump = jump != JumpTypes::Unknown,
                           .JumpType = jump,
                           .JumpTargetId = location->JumpTargetId});
    }
    return locations;
  }
  /// What remains of an event's items is kept longer than the event.
  JumpAccess AccessTo(JumpTypes jump, opt<i64> target) const {
    // Only an event's row has its target read here, so it must have one. If the group isn't found,
    // the usual unlock rules decide.
    auto event = jump == JumpTypes::EventTop ? db.EventGroupsMaster[*target] : nullptr;
    // An event whose end is exactly now still counts as running. This check comes before the
    // unlock rules, so an ended event is locked whatever they say.
    if (event && event->EndDate < time.Now()) return {false, "このイベントは終了しました"};
    return functions.CanAccess(jump, target);
  }

  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IThingService& things = Given();
  IIconArgsFromThing& icons = Given();
  IMazeStateService& maze = Given();
  IToastComponent& toast = Given();
  IUnlockFunctionService& functions = Given();
  ITutorialService& tutorials = Given();
  IJumpHelper& jumps = Given();
  const ItemDetailWindowArgs* args{};  // the window keeps them
};

}  // namespace

void RegisterItemDetail(Scope& root) {
  // Registered at the root together with the window that it opens.
  root.Single<IconDetailNavigator>();
  AddWindow<ItemDetailWindowController, ItemDetailWindowArgs>(root, "game_ui/item_detail/ItemDetailWindow.qml");
}

Task<> OpenItemDetailWindow(IGameNavigator& navigator, ItemDetailWindowArgs args, IGameNavigator::Flags flags) {
  return Open(navigator, std::move(args), flags);
}
