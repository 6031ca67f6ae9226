/*
 * Presents the teams as a row of emblems and, for the selected team, its logo, some of its members
 * and a school. Show settles which teams are offered and which one is selected, then Refresh fills
 * all properties from that; SelectTeam changes the selection and goes through Refresh again. The
 * selection lives in the page arguments, so a later Show with the same arguments starts from it.
 * Places coming from the view are indexes into the teams or cards, which therefore keep the same
 * order as what is shown.
 */
#include <algorithm>

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "game_ui/page/page.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/students/character_top.h"
#include "game_ui/students/students_parts.h"

namespace {

struct TeamView {
  std::string Name, Logo;
  FIELDS(Name, Logo)
};
struct SchoolView {
  std::string Name, Logo;
  i64 Id{};
  FIELDS(Name, Logo)
};
struct EmblemView {
  std::string Picture;
  bool Selected = false;
  FIELDS(Picture, Selected)
};
// The base id is left out of FIELDS; the controller uses it to get from a card's place back to the
// student.
struct StudentCard {
  i64 CharacterBaseMasterId{};
  std::string Name, Picture, NamePlate;
  bool IsOwned = false;
  FIELDS(Name, Picture, NamePlate, IsOwned)
};

class CharacterPortalController : public PageController {
  // Limits the cards only; the profile page still gets all members.
  static constexpr std::size_t MaxCharacterCount = 5;

 public:
  void Show(CharacterPortalArgs& next) {
    using enum HeaderFlags;
    args = &next;
    teams.clear();
    for (auto team : db.CharacterTeamsMaster) {
      // With a filter, teams without a single wanted student are dropped. Without one, empty teams
      // stay too.
      if (!args->FilteredCharacterBaseMasterIds || !MembersOf(team->Id).empty()) teams.push_back(team->Id);
    }
    // A selection that the arguments bring along is kept; otherwise the first team is taken,
    // before Refresh looks it up.
    if (!args->SelectedTeamMasterId && !teams.empty()) args->SelectedTeamMasterId = teams.front();
    Refresh();
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = args->BackgroundAssetKey.empty() ? BuiltIn(BuiltInBackgroundTypes::Portal)
                                                          : Scenery(args->BackgroundAssetKey),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                .TitleText = "キャラクターポータル",
                                .JumpFrom = JumpTypes::CharacterPortal}});
  }
  /// The cards come in, one after another.
  void ShowCharacterCards() { Entrances = *Entrances + 1; }

  void SelectTeam(std::size_t place) {
    // Selecting the current team again does nothing, so its cards don't come in a second time.
    if (place >= teams.size() || teams[place] == args->SelectedTeamMasterId) return;
    args->SelectedTeamMasterId = teams[place];
    Refresh();
    ShowCharacterCards();
  }
  /// The school beside the team is that of whoever the player points at.
  void Point(std::size_t place) {
    if (place >= Cards->size()) return;
    auto& student = db.CharacterBasesMaster[Cards->at(place).CharacterBaseMasterId]->CharacterSchoolMasterId;
    // A student without a school leaves the last one standing.
    if (student) ShowSchool(student.Find());
  }
  Task<> MoveToCharacterProfile(std::size_t place) {
    if (place >= Cards->size()) co_return;
    CharacterProfileArgs profile{.CharacterBaseMasterId = Cards->at(place).CharacterBaseMasterId};
    // Taken from the team and not from the cards, so with seven members the player can turn
    // through seven, though five are shown.
    for (auto& member : MembersOf(args->SelectedTeamMasterId)) profile.OrderedIds.push_back(member->Id);
    co_await MoveTo(navigator, std::move(profile));
  }

  Property<TeamView> Team;
  Property<SchoolView> School;
  Property<std::vector<EmblemView>> Emblems;
  Property<std::vector<StudentCard>> Cards;
  // A count and not a flag, so that each call gives a new value and a repeated entrance still is a
  // change.
  Property<int> Entrances;
  FIELDS(Team, School, Emblems, Cards, Entrances)
  ACTIONS(MoveToCharacterProfile)
  CHANGES(SelectTeam, Point)

 private:
  std::vector<one<CharacterBaseMaster>> MembersOf(i64 team) const {
    std::vector<one<CharacterBaseMaster>> members;
    auto& wanted = args->FilteredCharacterBaseMasterIds;
    for (auto student : db.CharacterBasesMaster.GetByTeamMasterId[team]) {
      // No filter at all lets everybody through, while an empty one lets nobody through.
      if (!wanted || std::ranges::find(*wanted, student->Id) != wanted->end()) members.push_back(student);
    }
    return members;
  }

  void Refresh() {
    std::vector<EmblemView> emblems;
    for (auto id : teams) {
      emblems.push_back(
          {AcquireTeamEmblemKey(db.CharacterTeamsMaster[id]->LogoAssetId), id == args->SelectedTeamMasterId});
    }
    Emblems = std::move(emblems);

    auto team = db.CharacterTeamsMaster[args->SelectedTeamMasterId];
    auto members = MembersOf(args->SelectedTeamMasterId);
    std::vector<StudentCard> cards;
    for (auto& student : members) {
      // Members past the fifth get no card; the order is that of the team's index.
      if (cards.size() < MaxCharacterCount) cards.push_back(CardOf(*student));
    }
    Cards = std::move(cards);
    Team = TeamView{team->Name, AcquireTeamLogoKey(team->LogoAssetId)};
    // Until the player points at somebody, the first member decides the school. A team without
    // members keeps the school shown before.
    if (!members.empty()) ShowSchool(members.front()->CharacterSchoolMasterId.Find());
  }
  StudentCard CardOf(const CharacterBaseMaster& student) const {
    // The player's record only decides IsOwned; name, picture and name plate are there for
    // students not owned as well.
    auto own = db.CharacterBases.First([&](auto& base) { return base.CharacterBaseMasterId == student.Id; });
    return {.CharacterBaseMasterId = student.Id,
            .Name = student.Name,
            .Picture = AcquireCharacterVerticalIllustAssetKey(StandAssetIdOf(*StyleWornBy(db, student.Id))),
            .NamePlate = AcquireCharacterNamePlateKey(student.BackgroundAssetId),
            .IsOwned = bool(own)};
  }
  void ShowSchool(const one<CharacterSchoolMaster>& school) {
    // The Id is kept in the view for this comparison: pointing at classmates in turn doesn't set
    // the property again.
    if (school && school->Id != School->Id)
      School = SchoolView{school->Name, AcquireSchoolLogoKey(school->AssetId), school->Id};
  }

  CharacterPortalArgs* args{};
  std::vector<i64> teams;
};

struct CharacterPortalComponent : PageComponent<CharacterPortalController, CharacterPortalArgs> {
 private:
  Task<> ProcessOnComplete() override {
    // The first entrance waits until the page is complete; later ones come from SelectTeam.
    GetController().ShowCharacterCards();
    co_return;
  }
};

}  // namespace

// Takes the base id of a student, not the id of the player's record. For an owned student it gives
// the costume chosen in that record, for others the style marked as default, so that they have a
// picture too.
one<CharacterMaster> StyleWornBy(const IMemoryDB& db, i64 student) {
  auto own = db.CharacterBases.First([&](auto& base) { return base.CharacterBaseMasterId == student; });
  if (own) return own->CostumeCharacterMasterId.Find();
  return db.CharactersMaster.First(
      [&](auto& style) { return style.CharacterBaseMasterId == student && style.IsDefaultCharacter; });
}

void RegisterCharacterPortal(Scope& root) {
  AddView<CharacterPortalComponent>(root, "game_ui/students/CharacterPortal.qml");
}
