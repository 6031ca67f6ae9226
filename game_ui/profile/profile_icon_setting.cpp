/*
 * Lets the player put together a profile icon from a student or a memory and a frame, with a
 * preview, and saves it on request. The choice lives in type, illustMasterId and frameMasterId;
 * Show fills them from what is stored, and a tap on an icon changes them and calls Refresh, which
 * redraws the preview and both lists. Nothing reaches the server before PostThumbnail. The kind of
 * picture being browsed, IllustType, is separate from the kind chosen, so looking through memories
 * does not give up a chosen student.
 */
#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/account.h"
#include "api/records/by_name.h"
#include "api/records/character.h"
#include "api/records/party.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "game_ui/icons/avatar_icon.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/profile/profile_windows.h"
#include "game_ui/services/realtime_service.h"
#include "game_ui/sorting/character_sort_filter.h"
#include "game_ui/sorting/memory_sort_filter.h"
#include "ui_framework/views.h"

namespace {

ENUMERATION(ThumbnailCategoryTypes, None, Illust, Frame)
using IllustTypes = IconAvatarIllustAssetTypes;

struct PreviewViewModel {
  IconArgs PlayerIconArgs, IllustIconArgs, FrameIconArgs;
  FIELDS(PlayerIconArgs, IllustIconArgs, FrameIconArgs)
};

IconArgs IconOf(const CharacterMaster& master, CharacterRarities rarity) {
  return IconWithoutRole(master, {.CharacterRarity = rarity});
}
IconArgs IconOf(const MemoryMaster& master) {
  // The id is that of the master record, not of the player's copy; selecting and marking both rely
  // on it.
  return {
      .Id = master.Id,
      .MainArgs =
          IconMemoryArgs{.MasterId = master.Id, .MemoryRarity = master.Rarity, .AssetId = std::string(master.AssetId)},
      .DisableAutoGenerateParts = true};
}
IconArgs IconOfFrame(const ThumbnailFrameMaster& master) {
  return {.Id = master.Id, .MainArgs = IconAvatarArgs{.FrameAssetId = std::string(master.AssetId)}};
}

/// What others see of the player is made of two things: a student or a memory, and a frame.
class ProfileIconSettingWindowController : public ModalController<> {
  IApiClient& api = Given();
  IMemoryDB& db = Given();
  IRealtimeService& realtime = Given();
  IToastComponent& toast = Given();

 public:
  ProfileIconSettingWindowController() {
    // Either bar redraws the one list they share, which takes its content from the bar that
    // belongs to IllustType.
    for (SortFilterBar* bar : {static_cast<SortFilterBar*>(&Characters), static_cast<SortFilterBar*>(&Memories)}) {
      bar->Changed.Subscribe(disposables, [this] { RefreshIllust(); });
    }
  }
  void Show() {
    Frame = QuestionFrame("プロフィールアイコン設定");
    auto stored = AvatarIconArgsFactory::Create(db);
    type = stored.Type, illustMasterId = stored.IllustMasterId, frameMasterId = stored.FrameMasterId;
    Category = ThumbnailCategoryTypes::Illust;
    // Both bars get their settings back before Refresh, which sorts and filters the first list by
    // them.
    Characters.Restore();
    Memories.Restore();
    Refresh();
  }

  void RefreshCategory(ByName<ThumbnailCategoryTypes> category) { Category = category; }
  void SelectIllustType(ByName<IllustTypes> type) {
    // The list below knows students and memories; a request for another kind leaves the view as it
    // is.
    if (type != IllustTypes::Character && type != IllustTypes::Memory) return;
    IllustType = type;
    RefreshIllust();
  }
  void SelectIllustIcon(std::size_t row) {
    if (row >= Illusts->size()) return;
    // The kind is taken over together with the id, since an id alone does not say whether it means
    // a student or a memory.
    type = *IllustType;
    illustMasterId = Illusts->at(row).Id;
    Refresh();
  }
  void SelectFrameIcon(std::size_t row) {
    if (row >= Frames->size()) return;
    frameMasterId = Frames->at(row).Id;
    Refresh();
  }
  Task<> PostThumbnail() {
    auto& operation =
        type == IllustTypes::Memory ? PostApiAccountUserMemoryThumbnail : PostApiAccountUserCharacterThumbnail;
    auto saved = co_await api(operation, frameMasterId, illustMasterId);
    // On failure the window stays open with the choice intact, so the player can try again.
    if (HasFailed(toast, saved, "アイコンを変更できませんでした")) co_return;
    // Sent only after the save has succeeded, and not waited for, so the window closes without
    // delay.
    realtime.UpdateProfileAsync().Forget();
    Close();
  }

  SortFilterBarOf<CharacterSortFilterModel> Characters{CharacterSortFilter, CharacterBar(), Given(), Given()};
  SortFilterBarOf<MemorySortFilterModel> Memories{MemorySortFilter, MemoryBar(), Given(), Given()};
  Property<ByName<ThumbnailCategoryTypes>> Category;
  Property<ByName<IllustTypes>> IllustType{IllustTypes::Character};
  Property<PreviewViewModel> Preview;
  Property<std::vector<IconArgs>> Illusts, Frames;
  FIELDS_OF(ModalController, Characters, Memories, Category, IllustType, Preview, Illusts, Frames)
  ACTIONS_OF(ModalController, RefreshCategory, SelectIllustType, SelectIllustIcon, SelectFrameIcon, PostThumbnail)

 private:
  void Refresh() {
    // Only one of the two picture ids is filled, according to type; the frame is set in either
    // case and must exist among the master records.
    Thumbnail chosen({}, {}, frameMasterId);
    if (type == IllustTypes::Character) chosen.CharacterMasterId = illustMasterId;
    if (type == IllustTypes::Memory) chosen.MemoryMasterId = illustMasterId;
    Preview = PreviewViewModel{AvatarIconArgsFactory::CreateFrom(chosen).Args, IllustIcon(),
                               IconOfFrame(*db.ThumbnailFramesMaster[frameMasterId])};
    RefreshIllust();
    RefreshFrames();
  }
  IconArgs IllustIcon() const {
    if (type == IllustTypes::Memory) return IconOf(*db.MemoriesMaster[illustMasterId]);
    // With neither a student nor a memory chosen, an avatar of another kind stands in, and
    // illustMasterId is not looked up.
    if (type != IllustTypes::Character) return {.MainArgs = IconAvatarArgs{.IllustType = IllustTypes::ScenarioLog}};
    // The rarity comes from the player's own student, so the chosen one has to be among those
    // held. The list offers no others.
    auto own = db.Characters.First([&](auto& character) { return character.CharacterMasterId == illustMasterId; });
    return IconOf(*db.CharactersMaster[illustMasterId], own->CharacterRarity);
  }

  void RefreshIllust() {
    std::vector<IconArgs> icons;
    if (*IllustType == IllustTypes::Memory) {
      std::vector<MemorySortFilterModel> models;
      for (const auto& memory : db.Memories) models.emplace_back(db, *memory);
      // The bar works on models and hands back those to show, in their order. Their ids are those
      // of the player's records, so each leads through its record to the master that the icon is
      // made from.
      for (auto& model : Memories.Acquire(std::move(models))) {
        icons.push_back(IconOf(*db.Memories[model.Id]->MMemoryId.Find()));
      }
    } else {
      std::vector<CharacterSortFilterModel> models;
      for (const auto& character : db.Characters) {
        models.emplace_back(*character, character->Level, false);
      }
      for (auto& model : Characters.Acquire(std::move(models))) {
        auto character = db.Characters[model.Id];
        icons.push_back(IconOf(*character->CharacterMasterId.Find(), character->CharacterRarity));
      }
    }
    // Marks only while the chosen kind is on show. With student 5 chosen, a memory whose master id
    // is also 5 would otherwise look selected.
    if (type == *IllustType) Mark(icons, illustMasterId);
    Illusts = std::move(icons);
  }
  void RefreshFrames() {
    std::vector<IconArgs> icons;
    for (const auto& master : db.ThumbnailFramesMaster) {
      // Frames that everybody owns from the start count as held without a record of their own.
      bool isHeld = master->IsInitialOwnership || !db.ThumbnailFrames.Naming(master).empty();
      if (isHeld) icons.push_back(IconOfFrame(*master));
    }
    Mark(icons, frameMasterId);
    Frames = std::move(icons);
  }
  static void Mark(std::vector<IconArgs>& icons, i64 chosen) {
    for (auto& icon : icons) {
      // Only sets the mark and never clears one; that suffices because the icons are built anew
      // for each refresh. If several share the chosen id, all of them are marked.
      if (icon.Id == chosen) icon.OverlayArgs.Flags = IconOverlayFlags::Select;
    }
  }

  IllustTypes type{};
  i64 illustMasterId{}, frameMasterId{};
};

}  // namespace

void RegisterProfileIcon(Scope& root) {
  AddWindow<ProfileIconSettingWindowController, ProfileIconSettingArgs>(root,
                                                                        "game_ui/profile/ProfileIconSettingWindow.qml");
}
