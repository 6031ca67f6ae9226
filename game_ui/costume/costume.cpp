/*
 * Lets the player choose among the looks of a character and hands back the id of the chosen style,
 * storing nothing. The owned styles are first reduced to one per stand asset, and the window keeps
 * that list: a card's place in the view is an index into it. Show has to fill the list before it
 * works out the worn look, because that search runs over the list. Each selection then redraws the
 * icons from the list, the worn id and the selected id.
 */
#include "game_ui/costume/costume.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "engine/templates.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/services/asset_id_service.h"
#include "ui_framework/views.h"

std::vector<one<CharacterMaster>> CostumesOf(const IMemoryDB& db, i64 characterBaseMasterId) {
  std::vector<one<CharacterMaster>> costumes;
  for (const auto& owned : db.Characters) {
    auto master = owned->CharacterMasterId.Find();
    if (!master || master->CharacterBaseMasterId != characterBaseMasterId) continue;
    // The first owned style of each look stands for it. If styles 11 and 12 are drawn alike and 11
    // is met first, only 11 enters the list.
    bool isKnown =
        std::ranges::any_of(costumes, [&](auto& known) { return StandAssetIdOf(*known) == StandAssetIdOf(*master); });
    if (!isKnown) costumes.push_back(master);
  }
  return costumes;
}

namespace {

class CostumeWindowController : public ModalController<opt<i64>> {
 public:
  void Show(const CostumeWindowArgs& args) {
    costumes = CostumesOf(db, args.CharacterBaseMasterId);
    // A style named by the caller goes before the player's stored one. Either is turned into the
    // id of its card, because Draw compares ids and not looks.
    worn = ShownAs(args.SelectedCostumeCharacterMasterId ? *args.SelectedCostumeCharacterMasterId
                                                         : WornBy(args.CharacterBaseMasterId));
    selected = worn;
    Frame = QuestionFrame("衣装変更", "変更");
    Draw();
  }
  void SelectCard(std::size_t place) {
    if (place >= costumes.size()) return;
    selected = costumes[place]->Id;
    Draw();
  }
  void Press(ModalFrameButtonTypes button) {
    // Ok without touching a card gives back the worn card's id, since the selection starts there.
    Close(button == ModalFrameButtonTypes::Ok ? std::optional(selected) : std::nullopt);
  }

  Property<std::vector<IconArgs>> CostumeArgs;
  FIELDS_OF(ModalController, CostumeArgs)
  ACTIONS_OF(ModalController, SelectCard)

 private:
  // Counts on the player having a record for this character.
  i64 WornBy(i64 characterBaseMasterId) const {
    return db.CharacterBases.First([&](auto& base) { return base.CharacterBaseMasterId == characterBaseMasterId; })
        ->CostumeCharacterMasterId;
  }
  /// Several styles can be drawn alike, and have one card.
  i64 ShownAs(i64 style) const {
    auto look = StandAssetIdOf(*db.CharactersMaster[style]);
    auto card = std::ranges::find(costumes, look, [](auto& costume) { return StandAssetIdOf(*costume); });
    // With cards 11 and 20, a style 12 drawn like 11 becomes 11. A look without a card keeps its
    // own id, and then no card is marked.
    return card == costumes.end() ? style : (*card)->Id;
  }

  void Draw() {
    std::vector<IconArgs> icons;
    for (auto& costume : costumes) {
      // The flags add up: on opening, the worn card is both selected and grayed out.
      auto flags = costume->Id == selected ? IconOverlayFlags::Select : IconOverlayFlags::None;
      if (costume->Id == worn) flags = flags | IconOverlayFlags::GrayOut;
      icons.push_back({.Id = costume->Id,
                       .MainArgs = IconCharacterArgs{.MasterId = costume->Id,
                                                     .CharacterRarity = CharacterRarities::R,
                                                     .AssetId = StandAssetIdOf(*costume)},
                       .OverlayArgs = {.Flags = flags, .Text = costume->Id == worn ? "設定中" : ""},
                       .DisableAutoGenerateParts = true});
    }
    CostumeArgs = std::move(icons);
  }

  IMemoryDB& db = Given();
  std::vector<one<CharacterMaster>> costumes;
  i64 worn{}, selected{};
};

}  // namespace

void RegisterCostume(Scope& root) {
  AddWindow<CostumeWindowController, CostumeWindowArgs>(root, "game_ui/costume/CostumeWindow.qml");
}

Task<opt<i64>> OpenCostumeWindow(IGameNavigator& navigator, CostumeWindowArgs args) {
  return Open(navigator, std::move(args));
}
