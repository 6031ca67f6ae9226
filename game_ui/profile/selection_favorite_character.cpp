/*
 * Lets the player put students into the five favourite places, and reads and draws those places
 * for the profile window as well. The window works on a copy of the party: clicks change `party`
 * and `selected`, then Refresh rebuilds both icon lists from these two and the db. Nothing reaches
 * the server before UpdateFavoriteCharacters, so closing the window in another way drops the
 * changes. Show has to load the copy before the first Refresh.
 */
#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/records/character.h"
#include "api/records/party.h"
#include "api/store/memory_db.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/profile/profile_windows.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/record_writes.h"
#include "game_ui/sorting/character_sort_filter.h"
#include "ui_framework/views.h"

namespace {

IconArgs IconOf(const Character& character, const LevelLinkStatus& level) {
  return IconOfStudent(character, {.Level = level.Level, .IsLevelLinked = level.Type != LevelLinkTypes::None});
}

}  // namespace

ShowOffParty ShowOffPartyOf(const IMemoryDB& db) {
  ShowOffParty shown;
  auto party = db.Parties.First([](auto& party) { return party.Type == PartyTypes::ShowOff; });
  if (!party) return shown;
  shown.Id = party->Id;
  for (const auto& place : db.PartyCharacters) {
    // Positions count from 1 and the array from 0, so Position 3 goes to index 2. A Position of 0
    // wraps round to a huge unsigned number, which the size check below turns away.
    auto slot = std::size_t(place->Position) - 1;
    bool isFilled = place->PartyId == party->Id && place->CharacterId;
    if (isFilled && slot < shown.CharacterIds.size()) shown.CharacterIds[slot] = i64(*place->CharacterId);
  }
  return shown;
}

IconArgs FavoriteIcon(const IMemoryDB& db, const ILevelLinkService& levels, opt<i64> characterId) {
  // Both an empty place and an id that the db does not find end as null here, and so as a plus.
  auto character = characterId ? db.Characters[*characterId] : one<Character>();
  if (!character) return {.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Plus}};
  return IconOf(*character, levels.Retrieve(*character));
}

namespace {

class SelectionFavoriteCharacterWindowController : public ModalController<> {
  IApiClient& api = Given();
  ILevelLinkService& levels = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();
  RecordWrites& writes = Given();

 public:
  SelectionFavoriteCharacterWindowController() {
    Bar.Changed.Subscribe(disposables, [this] { Refresh(); });
  }
  Task<bool> Show(const SelectionFavoriteCharacterArgs& args) {
    // The party is read only after this wait has succeeded. Otherwise the window reports false and
    // leaves its state as it was.
    if (!co_await writes.HaveArrived(toast)) co_return false;
    Frame = ModalFrameArgs{.LocalizationTableTitleKey = "お気に入りキャラクター",
                           .OkButton = ModalFrameArgs::CustomButton{"決定"},
                           .CancelButton = ModalFrameArgs::CustomButton{"閉じる"},
                           .CustomFirstButton = ModalFrameArgs::CustomButton{"リセット"}};
    party = ShowOffPartyOf(db);
    // A slot outside the range is moved to the nearest end: 7 becomes 4 and -1 becomes 0. NextSlot
    // and Refresh rely on `selected` being from 0 to 4.
    selected = std::clamp(args.SelectedSlotPosition, 0, MaxFavoriteCharacterCount - 1);
    Bar.Restore();
    Refresh();
    co_return true;
  }

  void SelectSlot(int slot) {
    if (slot < 0 || slot >= MaxFavoriteCharacterCount) return;
    selected = slot;
    Refresh();
  }
  /// Whoever is a favourite already stops being one, in whichever place.
  void SelectCharacterIcon(std::size_t row) {
    if (row >= Candidates->size()) return;
    // The row counts in the list as last filtered and sorted, so the id is taken from the shown
    // icon and not from the db.
    opt<i64> id = Candidates->at(row).Id;
    // The search covers all six places, so a student in the last one is taken out and not entered
    // a second time.
    auto place = std::ranges::find(party.CharacterIds, id);
    if (place != party.CharacterIds.end()) *place = {};
    else party.CharacterIds[std::size_t(selected)] = id;
    selected = NextSlot();
    Refresh();
  }
  void RemoveFavoriteCharacters() {
    party.CharacterIds = {};
    Refresh();
  }
  Task<> UpdateFavoriteCharacters() {
    EditPartyParametersPayload payload;
    // Every place is sent, empty ones without an id, so that a removed favourite is cleared too.
    // Counting starts at 1 again, the reverse of the step in ShowOffPartyOf.
    for (i32 position = 1; auto& id : party.CharacterIds) {
      payload.SlotParameters.push_back(EditSlotParametersPayload{.CharacterId = id, .Position = position++});
    }
    auto saved =
        co_await writes.Run([&api = api, id = party.Id, payload] { return api(PostApiPartyCharacters, id, payload); });
    // After a failure the window stays open with the choice intact, so the player can press again.
    if (!HasFailed(toast, saved, "お気に入りを保存できませんでした")) Close();
  }

  SortFilterBarOf<CharacterSortFilterModel> Bar{CharacterSortFilter, CharacterBar(), Given(), Given()};
  Property<std::vector<IconArgs>> FavoriteCharacters, Candidates;
  FIELDS_OF(ModalController, Bar, FavoriteCharacters, Candidates)
  ACTIONS_OF(ModalController, SelectSlot, SelectCharacterIcon, RemoveFavoriteCharacters, UpdateFavoriteCharacters)

 private:
  /// The next free place after this one, or this one.
  int NextSlot() const {
    // The search starts at the selected place and wraps round. With 3 selected and 0, 3 and 4
    // taken, it tries 3, 4 and 0 and returns 1.
    for (int k = 0; k < MaxFavoriteCharacterCount; ++k) {
      int slot = (selected + k) % MaxFavoriteCharacterCount;
      if (!party.CharacterIds[std::size_t(slot)]) return slot;
    }
    return selected;
  }

  void Refresh() {
    std::vector<IconArgs> favorites;
    for (int slot = 0; slot < MaxFavoriteCharacterCount; ++slot) {
      favorites.push_back(FavoriteIcon(db, levels, party.CharacterIds[std::size_t(slot)]));
      if (slot == selected) favorites.back().OverlayArgs.Flags = IconOverlayFlags::Edit;
    }
    FavoriteCharacters = std::move(favorites);

    auto statuses = levels.RetrieveStatuses();
    std::vector<CharacterSortFilterModel> models;
    for (const auto& character : db.Characters) {
      auto& level = statuses[character->Id];
      models.emplace_back(*character, level.Level, level.Type != LevelLinkTypes::None);
    }
    std::vector<IconArgs> icons;
    for (auto& model : Bar.Acquire(std::move(models))) {
      icons.push_back(IconOf(*db.Characters[model.Id], statuses[model.Id]));
      icons.back().OverlayArgs.Flags = OverlayOf(model.Id);
    }
    Candidates = std::move(icons);
  }
  IconOverlayFlags OverlayOf(i64 id) const {
    auto place = std::ranges::find(party.CharacterIds, opt<i64>(id));
    if (place == party.CharacterIds.end()) return IconOverlayFlags::None;
    // A student in the selected place is marked as selected; one in another place is greyed,
    // though a click still removes them.
    bool isHere = place - party.CharacterIds.begin() == selected;
    return isHere ? IconOverlayFlags::Select : IconOverlayFlags::Edit | IconOverlayFlags::GrayOut;
  }

  ShowOffParty party;
  int selected = 0;
};

}  // namespace

void RegisterFavoriteCharacters(Scope& root) {
  AddWindow<SelectionFavoriteCharacterWindowController, SelectionFavoriteCharacterArgs>(
      root, "game_ui/profile/SelectionFavoriteCharacterWindow.qml");
}
