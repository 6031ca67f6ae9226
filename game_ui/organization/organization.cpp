/*
 * Lets the player put students into the six slots of a party, from a list that can be sorted and
 * filtered, and hands the result to the party writer or, in the maze, to the maze service. `Show`
 * fills `formation`, `before` and `characters` and draws everything from them. A tap changes
 * `formation` alone; `Change` then draws the party anew and corrects the marks on the cards, while
 * the order of the list stays. A card is known by its place in `characters`, so reloading those
 * means building the list again.
 */
#include "game_ui/organization/organization.h"

#include <algorithm>
#include <unordered_map>

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "game_ui/character/character.h"
#include "game_ui/kit/notices.h"
#include "game_ui/organization/character_preview.h"
#include "game_ui/party/formation.h"
#include "game_ui/party/formation_controller.h"
#include "game_ui/party/party_writer.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/maze_state_service.h"
#include "game_ui/services/notifications_broker.h"
#include "ui_framework/published_list.h"

namespace {

/// What the page says besides the party, its enemies and the list.
struct OrganizationModel {
  std::string TopIconText, BottomText;
  // Empty where the level rule or the page sets no such limit.
  std::string FixedLevel, LimitedLevel, AttributePicture;
  std::vector<IconArgs> BonusCharacters;
  bool CanDecide = true;
  FIELDS(TopIconText, BottomText, FixedLevel, LimitedLevel, AttributePicture, BonusCharacters, CanDecide)
};

/// What changes on a card while the player plans.
struct CharacterMarks {
  IconOverlayFlags Overlay{};
  bool HasPenalty = false;
  bool operator==(const CharacterMarks&) const = default;
};
// The page gets the place and the finished icon. The marks are already drawn into that icon and
// stay here only for `MarkList` to compare.
struct CharacterCard {
  i64 Id{};  // its place among all who can be chosen
  IconArgs Icon;
  CharacterMarks Marks;
  FIELDS(Id, Icon)
};

class OrganizationController : public FormationController<OrganizationArgs> {
 public:
  Task<bool> Show(OrganizationArgs& next) {
    // Nothing below may run when this fails: `args`, read from here on, belongs to the arrival
    // that `Begin` prepares.
    if (!co_await Begin(next, {.WrongRow = PartyIconOptions::WrongRowMarks::Penalty})) co_return false;
    StandWith(args.Header.value_or(FormationHeader()));
    // The maze's slots go before a saved party; with neither, the page starts with no one chosen.
    // The cards take their marks from this, so it stands before the list is built.
    formation = {.Slots = args.InMaze    ? args.InMaze->Slots
                          : args.PartyId ? strength.CharactersOf(*args.PartyId, args.Levels)
                                         : CharacterSlots(),
                 .SelectedSlot = args.SelectedSlotPosition};
    // Taken once per arrival. Later changes to the slots leave it alone, so cards don't jump about
    // while the player plans.
    before = CharacterMasterIdsOf(formation.Slots);
    Bar.Restore(next.Tools);
    // Where the page admits a single attribute, filtering by attribute has nothing left to do.
    Bar.ApplyFilterButtonActivate(i32(CharacterFilterTypes::Attribute), !args.SpecifiedAttribute);
    ShowEnemies();
    LoadCharacters();
    ShowParty();
    ShowList();
    if (args.InMaze) HoldBackNews().Forget();
    co_return true;
  }

  // ---- What the player does with the party

  void SelectSlot(int slot) { Change(formation.SelectSlot(slot)); }
  void Drop(int from, int to) { Change(formation.Drop(from, to)); }
  void Choose(i64 place) {
    // The place comes from the page as a plain number and is used as an index right after.
    if (!IsCandidate(place)) return;
    auto member = characters[place].Member;
    // One of the player's own is built afresh from the database under the level rule; the others
    // go in as they stand in the list.
    if (auto own = OwnOf(member)) member = strength.MemberOf(*own, args.Levels);
    Change(formation.Choose(member));
  }
  void Reset() {
    formation.Reset();
    // An empty refusal brings no toast, only the redrawing.
    Change("");
  }
  Task<> Decide() {
    if (!CanDecide()) co_return toast.ThrowWarning("生徒が1名以上編成されていないため、決定できません");
    // `HasGoneOn` is asked only when saving did not succeed: if the maze has already left the
    // formation phase, there is nothing more to decide here and the page closes too.
    if (co_await Save() || HasGoneOn()) co_await navigator.MoveBack();
  }

  // ---- Windows that tell more

  Task<> OpenSlotDetail(int slot) {
    if (!IsSlot(slot) || !formation.Slots[slot]) co_return;
    std::vector<CharacterDetailEntity> entities;
    i32 selected = 0;
    for (int i = 0; i < std::ssize(formation.Slots); ++i) {
      // The window's list has no gaps, so the index is the number of filled slots before this one:
      // with slots 0, 2 and 3 filled, slot 3 becomes 2.
      if (i == slot) selected = i32(entities.size());
      if (formation.Slots[i]) entities.push_back(EntityOf(*formation.Slots[i]));
    }
    co_await OpenDetail(selected, std::move(entities));
  }
  Task<> OpenCharacterDetail(i64 place) {
    std::vector<CharacterDetailEntity> entities;
    // Stays -1 when the card is no longer in the list, and then no window opens.
    i32 selected = -1;
    // Goes through the cards rather than `characters`, so the window pages through the same
    // students in the same order as the filtered list.
    for (auto& card : Characters.Value()) {
      if (card.Id == place) selected = i32(entities.size());
      entities.push_back(EntityOf(characters[card.Id].Member));
    }
    if (selected >= 0) co_await OpenDetail(selected, std::move(entities));
  }

  SortFilterBarOf<CharacterSortFilterModel> Bar{CharacterSortFilter,
                                                CharacterBar(SortFilterTypes::CharacterOrganization), Given(), Given()};
  Property<OrganizationModel> Model;
  Property<PartyLine> Party;
  Property<CharacterPreview> Preview;  // of the selected slot, where no enemies need the room
  PublishedList<CharacterCard> Characters;
  FIELDS_OF(FormationController, Bar, Model, Party, Preview, Characters)
  ACTIONS_OF(FormationController, SelectSlot, Drop, Choose, Reset, Decide, SwitchBottomText, OpenSlotDetail,
             OpenCharacterDetail, OpenEnemyDetail)

  OrganizationController() {
    Bar.Changed.Subscribe(disposables, [this] { ShowList(); });
  }

 private:
  /// A search goes on here: its news wait until the player is out of it.
  Task<> HoldBackNews() {
    // The pause lasts as long as this local lives. The condition below never comes true, so the
    // wait ends only with `Showing()`.
    auto quiet = notifications.Pause();
    co_await Until([] { return false; }, Showing());
  }

  // Outside the maze an empty party may be saved; in it at least one slot must be filled.
  bool CanDecide() const { return !args.InMaze || CountFilled(formation.Slots) > 0; }
  /// The player has decided on another device.
  bool HasGoneOn() const { return args.InMaze && *maze.State && (*maze.State)->Phase != MazePhases::PartyFormation; }
  Task<bool> Save() {
    if (!args.InMaze) return writer.Characters(*args.PartyId, formation.Slots);
    // An empty slot is sent without an id, so the others keep their positions.
    auto at = [&](int slot) { return formation.Slots[slot] ? formation.Slots[slot]->OptionId : opt<i32>(); };
    return maze.PostCommand(SetPartyFormationCommand{.Position1Id = at(0),
                                                     .Position2Id = at(1),
                                                     .Position3Id = at(2),
                                                     .Position4Id = at(3),
                                                     .Position5Id = at(4),
                                                     .Position6Id = at(5)});
  }

  // Takes what `formation` answered: empty when the change was made, otherwise the text to show.
  // Both ways end in the same redrawing.
  void Change(const std::string& refusal) {
    if (!refusal.empty()) toast.ThrowWarning(refusal);
    ShowParty();
    MarkList();
  }

  const CharacterSlots& Team() const override { return formation.Slots; }
  void ShowParty() override {
    Party = strength.LineOf(formation.Slots, options, formation.SelectedSlot, EnemyPower());
    Model = OrganizationModel{
        .TopIconText = TopIconText(),
        .BottomText = BottomText(),
        .FixedLevel = args.Levels.FixedLevel ? ToUiString(*args.Levels.FixedLevel) : "",
        .LimitedLevel = args.Levels.MaxCharacterLevel ? ToUiString(*args.Levels.MaxCharacterLevel) : "",
        .AttributePicture = args.SpecifiedAttribute ? AcquireAttributeTextureKey(*args.SpecifiedAttribute) : "",
        .BonusCharacters = BonusIcons(),
        .CanDecide = CanDecide()};
    // With enemies on the page the preview is emptied, so that nothing of an earlier one remains.
    Preview = Enemies.Value() ? CharacterPreview() : PreviewOfSelected();
  }
  CharacterPreview PreviewOfSelected() const {
    auto& member = formation.Slots[formation.SelectedSlot];
    if (!member) return {};
    // One of the player's own is read by id, with the skill levels reached. The rest, those of the
    // maze among them, get the skills that `EntityOf` finds.
    if (member->CharacterId && !member->OptionId) return PreviewOf(db, *member->CharacterId);
    return PreviewOf(db, member->CharacterMasterId, EntityOf(*member).CharacterSkills);
  }

  // ---- Those who can be chosen

  void LoadCharacters() {
    characters.clear();
    if (args.InMaze) {
      // The maze has settled who walks it, so neither the attribute nor level links are applied
      // here.
      characters = args.InMaze->Characters;
      return;
    }
    auto links = levelLinks.RetrieveStatuses();
    for (auto character : db.Characters) {
      // Left out before the list is made, so places count only those who fit.
      if (args.SpecifiedAttribute && character->CharacterMasterId->Attribute != *args.SpecifiedAttribute) continue;
      auto& link = links[character->Id];
      bool isLinked = link.Type != LevelLinkTypes::None;
      characters.push_back({.Member = {.CharacterMasterId = character->CharacterMasterId,
                                       .CharacterId = character->Id,
                                       .Level = args.Levels(link.Level),
                                       .IsLevelLinked = isLinked,
                                       .Rarity = character->CharacterRarity},
                            .SortFilterArgs = CharacterSortFilterModel(*character, link.Level, isLinked)});
    }
  }

  /// Whoever was in the party when the page was opened comes first, in the order of the slots.
  void ShowList() {
    std::vector<CharacterSortFilterModel> models;
    // The bar gives back sorted and filtered models, not places; this leads from a model's id back
    // to its index in `characters`.
    std::unordered_map<i64, i64> places;
    for (auto i = 0uz; i < characters.size(); ++i) {
      models.push_back(characters[i].SortFilterArgs);
      places.emplace(characters[i].SortFilterArgs.Id, i);
    }
    std::vector<CharacterCard> cards;
    for (auto& model : Bar.Acquire(std::move(models))) cards.push_back(CardOf(places[model.Id]));
    // The key is the position in `before`, or its size for those who were not there. With `before`
    // {30, 10}, the masters 10, 20, 30 get 1, 2, 0 and come out as 30, 10, 20. Being stable, the
    // sort leaves the rest in the order of the bar.
    std::ranges::stable_sort(cards, {}, [&](auto& card) {
      return std::ranges::find(before, characters[card.Id].Member.CharacterMasterId) - before.begin();
    });
    Characters = std::move(cards);
  }
  /// Only what has changed is drawn anew.
  void MarkList() {
    for (auto& card : Characters.Value()) {
      if (MarksOf(card.Id) != card.Marks) Characters.Refresh(CardOf(card.Id));
    }
  }
  // Depends on the selected slot as well as on the party: the penalty asks whether this student
  // would stand in the wrong row there. Selecting another slot can therefore change cards whose
  // students did not move.
  CharacterMarks MarksOf(i64 place) const {
    using enum IconOverlayFlags;
    auto& character = characters[place];
    auto slot = FindSlot(formation.Slots, [&](auto& other) { return character.Member.Is(other); });
    return {.Overlay = !slot                             ? None
                       : *slot == formation.SelectedSlot ? Select
                                                         : Edit | GrayOut,
            .HasPenalty = FightsInWrongRow(character.SortFilterArgs.PositionType, formation.SelectedSlot)};
  }
  CharacterCard CardOf(i64 place) const {
    auto marks = MarksOf(place);
    auto icon = IconOfCandidate(characters[place].Member, marks.HasPenalty);
    icon.OverlayArgs.Flags = marks.Overlay;
    return {.Id = place, .Icon = std::move(icon), .Marks = marks};
  }
  // Compared as signed numbers, so a negative place is refused instead of turning into a huge one.
  bool IsCandidate(i64 place) const { return place >= 0 && place < std::ssize(characters); }
  /// Those who walk the maze are as strong as it says.
  one<Character> OwnOf(const PartyMember& member) const {
    // An `OptionId` marks a member from the maze. Yielding none for it keeps its given level from
    // being replaced by that in the database.
    return member.CharacterId && !member.OptionId ? db.Characters[*member.CharacterId] : one<Character>();
  }

  // Points into `characters`, so the result holds only until `LoadCharacters` fills that again.
  const SelectableCharacter* Known(const PartyMember& member) const {
    auto known = std::ranges::find_if(characters, [&](auto& character) { return member.Is(character.Member); });
    return known == characters.end() ? nullptr : &*known;
  }

  // ---- Details

  CharacterDetailEntity EntityOf(const PartyMember& member) const {
    if (member.CharacterId && !member.OptionId) {
      // The level is named only where a rule changes it; otherwise the id alone says who is meant.
      return {.CharacterId = member.CharacterId, .Level = args.Levels.IsSet() ? opt<i32>(member.Level) : opt<i32>()};
    }
    if (member.IsTrial()) return LentEntity(db, *member.TrialPartyCharacterMasterId);
    CharacterDetailEntity entity{
        .CharacterMasterId = member.CharacterMasterId, .Level = member.Level, .Rarity = member.Rarity};
    // The member itself carries no skills or modules. They come from its entry in the list;
    // without one these fields keep their defaults.
    if (auto* known = Known(member)) {
      entity.AffectionLevel = known->AffectionLevel;
      entity.CharacterSkills = known->CharacterSkills;
      entity.CharacterModules = known->CharacterModules;
    }
    return entity;
  }
  /// The player may come back with stronger students.
  Task<> OpenDetail(i32 selected, std::vector<CharacterDetailEntity> entities) {
    co_await windows.OpenCharacterDetail({.SelectedIndex = selected,
                                          .Entities = std::move(entities),
                                          .MaxCharacterLevel = args.Levels.MaxCharacterLevel,
                                          .FixedCharacterLevel = args.Levels.FixedLevel});
    // Only the player's own are built anew. Empty slots, lent students and those of the maze stay
    // as they are.
    for (auto& slot : formation.Slots) {
      auto own = slot ? OwnOf(*slot) : one<Character>();
      if (own) slot = strength.MemberOf(*own, args.Levels);
    }
    // The list holds copies of levels and sort values, so it is loaded again before cards are made
    // from it.
    LoadCharacters();
    ShowParty();
    ShowList();
  }

  IGameNotificationsMessageBroker& notifications = Given();
  ILevelLinkService& levelLinks = Given();
  IMazeStateService& maze = Given();
  PartyWriter& writer = Given();

  CharacterFormation formation;
  std::vector<SelectableCharacter> characters;
  std::vector<i64> before;  // masters of those who were in the party
};

}  // namespace

void RegisterOrganization(Scope& root) {
  AddPage<OrganizationController, OrganizationArgs>(root, "game_ui/organization/Organization.qml");
}
