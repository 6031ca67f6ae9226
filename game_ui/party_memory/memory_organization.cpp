/*
 * Lets the player put memories into the slots of a party and shows what the selected one does for
 * each student. The controller keeps a working formation of slots and selected slot; the player's
 * actions change it and then call Refresh, which redraws the party, the preview and the cards
 * whose marks differ. Nothing is written until Decide hands the slots to the writer. The component
 * around it announces slots that have just opened and starts the guide.
 */
#include "game_ui/party_memory/memory_organization.h"

#include <unordered_map>

#include "api/records/character.h"
#include "api/records/party.h"
#include "api/store/memory_db.h"
#include "game_ui/kit/notices.h"
#include "game_ui/page/arrival.h"
#include "game_ui/party/formation.h"
#include "game_ui/party/formation_controller.h"
#include "game_ui/party/party_writer.h"
#include "game_ui/party_memory/memory_highlights.h"
#include "game_ui/party_memory/memory_preview.h"
#include "game_ui/party_memory/party_memory_parts.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/sorting/memory_sort_filter.h"
#include "game_ui/tutorial_guide/guide.h"
#include "ui_framework/published_list.h"

namespace {

struct MemoryCard {
  i64 Id{};
  IconArgs Icon;
  FIELDS(Id, Icon)
};

struct MemoryOrganizationModel {
  std::string TopIconText;
  std::vector<IconArgs> BonusCharacters;
  FIELDS(TopIconText, BonusCharacters)
};

class MemoryOrganizationController : public FormationController<MemoryOrganizationArgs> {
 public:
  Task<bool> Show(MemoryOrganizationArgs& next) {
    if (!co_await Begin(next, {.BottomText = {}, .EmptySlot = IconEmptyTypes::Blank})) co_return false;
    StandWith(args.Header.value_or(FormationHeader()));
    // Students handed over win over those of the party. The memories below have no such override:
    // they come from the party, or start as default slots without a PartyId.
    characters = args.Characters ? *args.Characters
                 : args.PartyId  ? strength.CharactersOf(*args.PartyId)
                                 : CharacterSlots();
    formation = {.Slots = args.PartyId ? strength.MemoriesOf(*args.PartyId) : MemorySlots(),
                 .SelectedSlot = args.SelectedSlotPosition};
    // The bar gets its settings back before ShowList, which draws the list through it. ShowList
    // also needs the formation set above, since the marks on the cards depend on it.
    Bar.Restore(next.Tools);
    ShowEnemies();
    ShowParty();
    Preview.Show(SelectedMaster());
    ShowList();
    co_return true;
  }

  // ---- What the player does with the memories

  void SelectSlot(int slot) {
    if (!IsSlot(slot)) return;
    // A locked slot only shows its message; the selection stays where it was.
    if (auto& locked = Memories.Value()[slot].LockMessage; !locked.empty()) return toast.ThrowWarning(locked);
    formation.SelectedSlot = slot;
    Refresh();
  }
  void Drop(int from, int to) {
    formation.Drop(from, to);
    Refresh();
  }
  void Choose(i64 memoryId) {
    formation.Choose(memoryId);
    Refresh();
    // Raised after Refresh, so listeners find the page already showing the choice.
    OnChosen();
  }
  void Reset() {
    // Only the slots are emptied; the selected slot stays, and the saved party is untouched until
    // Decide.
    formation.Slots = {};
    Refresh();
  }
  Task<> Decide() {
    // The page is left only when the writer reports success; otherwise the player stays with the
    // slots as they are.
    if (co_await writer.Memories(*args.PartyId, formation.Slots)) co_await navigator.MoveBack();
  }

  void Refresh() {
    ShowParty();
    Preview.Show(SelectedMaster());
    for (auto& card : Cards.Value()) {
      // Only cards whose mark has changed are made anew. If the selection moves from a slot with
      // memory 5 to one with memory 8, 5 turns from Select to Edit | GrayOut, 8 the other way, and
      // the rest are left alone.
      if (OverlayOf(card.Id) != card.Icon.OverlayArgs.Flags) Cards.Refresh(CardOf(card.Id));
    }
  }

  Signal<> OnChosen;
  SortFilterBarOf<MemorySortFilterModel> Bar{MemorySortFilter, MemoryBar(SortFilterTypes::MemoryOrganization), Given(),
                                             Given()};
  MemoryPreview Preview;
  Property<MemoryOrganizationModel> Model;
  Property<PartyLine> Party;
  Property<std::vector<PartySlotView>> Memories;
  PublishedList<MemoryCard> Cards;
  FIELDS_OF(FormationController, Bar, Preview, Model, Party, Memories, Cards)
  ACTIONS_OF(FormationController, SelectSlot, Drop, Choose, Reset, Decide)

  MemoryOrganizationController() {
    Bar.Changed.Subscribe(disposables, [this] { ShowList(); });
  }

 private:
  const CharacterSlots& Team() const override { return characters; }
  void ShowParty() override {
    Memories = ViewOf(db, formation.Slots, unlockFunctions, formation.SelectedSlot);
    Model = MemoryOrganizationModel{.TopIconText = TopIconText(), .BonusCharacters = BonusIcons()};

    auto line = strength.LineOf(characters, options, {}, EnemyPower());
    // Each student is measured against the memory in the selected slot alone, so a change of
    // selection redraws the whole line. With that slot empty the count is 0 for all and the line
    // is faint throughout, as is a slot without a student.
    for (int slot = 0; slot < std::ssize(characters); ++slot) {
      auto* face = std::get_if<IconCharacterArgs>(&line.Slots[slot].Icon.MainArgs);
      if (face)
        face->MemoryBuffCount = MemoryBuffCount(SelectedMaster(), *ref<CharacterMaster>(face->MasterId).Find(), slot);
      line.Slots[slot].IsFaint = !face || *face->MemoryBuffCount < 1;
    }
    Party = std::move(line);
  }
  // Slots hold ids of the player's own memories, while the preview and the highlights work with
  // master ids. This translates for the selected slot and is empty when nothing lies there.
  opt<i64> SelectedMaster() const {
    auto& memory = formation.Slots[formation.SelectedSlot];
    return memory ? opt<i64>(ref<Memory>(*memory)->MMemoryId) : opt<i64>();
  }

  void ShowList() {
    std::vector<MemorySortFilterModel> models;
    for (auto memory : db.Memories) models.emplace_back(db, *memory);
    std::vector<MemoryCard> cards;
    // Cards take the order in which the bar returns the models.
    for (auto& model : Bar.Acquire(std::move(models))) cards.push_back(CardOf(model.Id));
    Cards = std::move(cards);
  }
  IconOverlayFlags OverlayOf(i64 memoryId) const {
    using enum IconOverlayFlags;
    auto slot = FindSlot(formation.Slots, [&](i64 other) { return other == memoryId; });
    // Tests for absence, not for zero: a memory in slot 0 counts as placed.
    return !slot ? None : *slot == formation.SelectedSlot ? Select : Edit | GrayOut;
  }
  MemoryCard CardOf(i64 memoryId) const {
    auto icon = IconOfMemory(db, *ref<Memory>(memoryId)->MMemoryId.Find());
    icon.OverlayArgs.Flags = OverlayOf(memoryId);
    return {.Id = memoryId, .Icon = std::move(icon)};
  }

  IUnlockFunctionService& unlockFunctions = Given();
  PartyWriter& writer = Given();

  CharacterSlots characters;
  // The working copy that the player edits; Decide saves its slots.
  MemoryFormation formation;
};

/// Places that have just opened show it before the player goes on, and the guide speaks where it is due.
struct MemoryOrganizationComponent : TellingPage<MemoryOrganizationController, MemoryOrganizationArgs> {
  Element party;
  FIELDS(party)
  Use<IGuideComponent> guide;
  Use<ITouchBlockComponent> touchBlock;
  Use<PartyWindows> windows;

  Task<bool> ProcessOnCreate(std::shared_ptr<MemoryOrganizationArgs> args) override {
    // Subscribed before the base class goes on, so no choice can come before its listener.
    GetController().OnChosen.Subscribe(bindings, [this] { Guide(GuidePerformanceAt::MemoryOrganizationSelectMemory); });
    return TellingPage::ProcessOnCreate(std::move(args));
  }

 private:
  Task<> Tell() override {
    if (auto opened = JustOpened(GetController().Memories.Value()); !opened.empty()) {
      // Waited for, so that the guide below starts only after the notice. The Refresh after it
      // builds the slot views again.
      co_await windows->TellOpened(std::move(opened), party, *touchBlock, GetController().Showing());
      GetController().Refresh();
    }
    Guide(GuidePerformanceAt::MemoryOrganization);
  }
  void Guide(const char* point) {
    guide
        ->PerformIfRequired(point, {.Screen = Owner(),
                                    .Holes = {{"guideMemoryMazeHole", "guideMemoryDetailHole/tabs"},
                                              {"guideSubmitHole", "guideMemoryViewHole/decisionButton"}}})
        .Forget();
  }
};

}  // namespace

void RegisterMemoryOrganization(Scope& root) {
  AddView<MemoryOrganizationComponent>(root, "game_ui/party_memory/MemoryOrganization.qml");
}
