#include "api/records/character.h"
#include "api/records/circle.h"
#include "api/store/memory_db.h"
#include "game_ui/circle/circle_parts.h"
#include "game_ui/circle/circle_rules.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/sorting/character_sort_filter.h"
#include "game_ui/tutorial_guide/guided_window.h"

namespace {

struct SupportPlaceView {
  std::string Name;  // while it is empty
  IconArgs Icon;
  FIELDS(Name, Icon)
};

/// Which students the player lends to the others: one for each type.
class CircleSelectionSupportCharacterWindowController : public ModalController<opt<SupportCharacters>> {
  IMemoryDB& db = Given();
  ILevelLinkService& levels = Given();
  IToastComponent& toast = Given();

 public:
  CircleSelectionSupportCharacterWindowController() {
    Bar.Changed.Subscribe(disposables, [this] { Refresh(); });
  }

  void Show(const CircleSelectionSupportCharacterWindowArgs& args) {
    Frame = ModalFrameArgs{.LocalizationTableTitleKey = "サポート生徒設定",
                           .OkButton = ModalFrameArgs::CustomButton{"決定"},
                           .CancelButton = ModalFrameArgs::CustomButton{"キャンセル"},
                           .CustomFirstButton = ModalFrameArgs::CustomButton{"リセット"}};
    chosen = args.Characters;
    auto place = std::ranges::find(SupportPlaces, args.Type, &SupportPlace::Type);
    Current = place == SupportPlaces.end() ? 0 : static_cast<int>(place - SupportPlaces.begin());
    Bar.Restore();
    Refresh();
  }
  void Press(ModalFrameButtonTypes button) {
    if (button == ModalFrameButtonTypes::CustomFirst) {
      chosen = {};
      Refresh();
    } else if (button != ModalFrameButtonTypes::Ok) {
      Close(opt<SupportCharacters>());
    } else if (!*CanDecide) {
      toast.ThrowWarning("設定しているキャラクターがいません");
    } else {
      Close(opt<SupportCharacters>(chosen));
    }
  }

  void SelectCharacterType(int place) {
    if (place < 0 || place >= std::ssize(SupportPlaces)) return;
    Current = place;
    Refresh();
  }
  /// The one who is there already goes.
  void SelectCharacter(std::size_t row) {
    if (row >= Candidates->size()) return;
    auto& own = chosen.*Place().Character;
    auto id = Candidates->at(row).Id;
    own = own == opt<i64>(id) ? opt<i64>() : opt<i64>(id);
    Refresh();
  }

  SortFilterBarOf<CharacterSortFilterModel> Bar{CharacterSortFilter, CharacterBar(), Given(), Given()};
  Property<int> Current;
  Property<std::vector<SupportPlaceView>> Places;
  Property<std::vector<IconArgs>> Candidates;
  Property<bool> CanDecide;
  FIELDS_OF(ModalController, Bar, Current, Places, Candidates, CanDecide)
  ACTIONS_OF(ModalController, SelectCharacterType, SelectCharacter)

 private:
  const SupportPlace& Place() const { return SupportPlaces[std::size_t(*Current)]; }

  void Refresh() {
    std::vector<SupportPlaceView> places;
    for (auto& place : SupportPlaces) {
      auto character = chosen.*place.Character;
      places.push_back({character ? "" : place.Name, SupportIcon(character)});
      if (&place == &Place()) places.back().Icon.OverlayArgs.Flags = IconOverlayFlags::Edit;
    }
    Places = std::move(places);
    CanDecide = chosen.AttackerCharacterId || chosen.DefenderCharacterId || chosen.SupporterCharacterId;

    auto statuses = levels.RetrieveStatuses();
    std::vector<CharacterSortFilterModel> models;
    for (auto character : db.Characters) {
      if (character->CharacterMasterId->Type != Place().Type) continue;
      auto& level = statuses[character->Id];
      models.emplace_back(*character, level.Level, level.Type != LevelLinkTypes::None);
    }
    std::vector<IconArgs> icons;
    for (auto& model : Bar.Acquire(std::move(models))) {
      icons.push_back(SupportIcon(model.Id));
      if (chosen.*Place().Character == opt<i64>(model.Id)) icons.back().OverlayArgs.Flags = IconOverlayFlags::Select;
    }
    Candidates = std::move(icons);
  }

  SupportCharacters chosen;
};

}  // namespace

void RegisterCircleSupport(Scope& root) {
  AddView<GuidedWindow<CircleSelectionSupportCharacterWindowController, CircleSelectionSupportCharacterWindowArgs>>(
      root, "game_ui/circle/CircleSelectionSupportCharacterWindow.qml");
}
