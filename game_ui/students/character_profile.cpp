/*
 * Fills the profile page of one student: her figure and scenery, and how many of her styles,
 * costumes and episodes the player has. Show keeps the args and hands over to ShowStudent, which
 * reads everything else from the database. Turn puts another student into the same args and goes
 * the same way. An update of the database draws only the figure again, through ShowFigure.
 */
#include <algorithm>
#include <set>

#include <fmt/format.h>

#include "api/endpoints/character.h"
#include "api/records/character.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/circular_data.h"
#include "game_ui/costume/costume.h"
#include "game_ui/episode/episode.h"
#include "game_ui/growth/person.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/student_figure.h"
#include "game_ui/page/page.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/services/location_service.h"
#include "game_ui/students/character_top.h"
#include "game_ui/students/students_parts.h"

namespace {

/// How much of what there is of a student is the player's.
struct CollectionView {
  std::string Affection, Costumes, Styles, Episodes;
  FIELDS(Affection, Costumes, Styles, Episodes)
};

// With 3 owned of 8 the 3 stands at size 36 and the 8 at size 30, parted by a slash.
std::string CountText(std::size_t owned, std::size_t all) {
  return fmt::format("<size=36>{}</size>/<size=30>{}", owned, all);
}

class CharacterProfileController : public PageController {
  IApiClient& api = Given();
  ILocationService& locations = Given();

 public:
  CharacterProfileController() {
    // Subscribed before the first Show, so an update can come while args is still null; the check
    // skips it, as it does once the page's showing has been stopped.
    db.OnUpdated.Subscribe(disposables, [this] {
      if (args && !Showing().stop_requested()) ShowFigure();
    });
  }
  void Show(CharacterProfileArgs& next) {
    using enum HeaderFlags;
    // Kept as a pointer, not copied: Turn writes into the caller's args, which must therefore
    // outlive their use here.
    args = &next;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu, .TitleText = "キャラクターポータル"}});
    ShowStudent();
  }
  /// To those after (1) and before (-1) her, round and round.
  void Turn(int by) {
    if (!*CanTurn) return;
    if (auto* next = Neighbour(args->OrderedIds, args->CharacterBaseMasterId, by)) args->CharacterBaseMasterId = *next;
    ShowStudent();
  }

  Task<> OpenCostumeWindow() {
    // Copied before the first wait, because Turn may put another student into args while the
    // window is open.
    auto student = args->CharacterBaseMasterId;
    // The leading :: reaches the free function; the method of the same name would hide it.
    auto chosen = co_await ::OpenCostumeWindow(navigator, {.CharacterBaseMasterId = student});
    if (!chosen) co_return;
    auto changed = co_await api(PostApiCharacterCostume, student, *chosen);
    if (!HasFailed(toast, changed, "衣装を変更できませんでした")) toast.ThrowMessage("衣装を変更しました");
  }
  Task<> MoveToCharacterList() {
    return MoveTo(navigator, CharacterListArgs{.CharacterBaseMasterId = args->CharacterBaseMasterId});
  }
  Task<> MoveToEpisode() {
    auto library = std::make_shared<EpisodeLibraryArgs>(EpisodeLibraryArgs{.CharacterName = Person->Name});
    return MoveTo(navigator, std::move(library));
  }

  Property<PersonView> Person;
  Property<CollectionView> Collection;
  Property<StudentFigure> Figure;
  Property<bool> CanTurn;
  FIELDS(Person, Collection, Figure, CanTurn)
  ACTIONS(OpenCostumeWindow, MoveToCharacterList, MoveToEpisode)
  CHANGES(Turn)

 private:
  void ShowStudent() {
    auto student = db.CharacterBasesMaster[args->CharacterBaseMasterId];
    auto& order = args->OrderedIds;
    // Turning needs a second student and a place to start from: {5} gives false, and so does {5,
    // 8} while 6 is shown.
    CanTurn = order.size() > 1 && std::ranges::find(order, student->Id) != order.end();
    Person = PersonOf(*student, "");
    Collection = CollectionOf(student->Id);
    ShowFigure();
    Stand(
        {.Background = Scenery(AcquireAdventureBackgroundAssetKey(student->CharacterTeamMasterId->BackgroundAssetId))});
  }
  void ShowFigure() {
    Figure = StudentFigure{
        .Key = AcquireCharacterStandSpineKey(StandAssetIdOf(*StyleWornBy(db, args->CharacterBaseMasterId)))};
  }

  // Walks all styles of the student once. Of two styles that share a costume, with one owned, it
  // makes styles 1 of 2 and costumes 1 of 1, since the sets count a shared costume once.
  CollectionView CollectionOf(i64 student) const {
    std::set<std::string> costumes, ownCostumes;
    std::size_t styles = 0, ownStyles = 0, episodes = 0, ownEpisodes = 0;
    i32 affection = 0, mostAffection = 0;
    for (auto style : db.CharactersMaster) {
      if (style->CharacterBaseMasterId != student) continue;
      auto costume = style->CustomStandAssetId.IsMissing() ? style->AssetId : style->CustomStandAssetId;
      ++styles;
      costumes.insert(costume);
      for (auto episode : db.EpisodesMaster) {
        // Episodes that belong to no style have no id here, which must be checked before it is
        // read.
        if (!episode->CharacterMasterId || *episode->CharacterMasterId != style->Id) continue;
        ++episodes;
        // Adds 1 for true. This runs before the ownership check below, so episodes of styles the
        // player lacks still count towards the total.
        ownEpisodes += locations.CanAceessCharacterEpisode(episode->Id, style->Id).CanAccess;
      }
      auto own = db.Characters.First([&](auto& character) { return character.CharacterMasterId == style->Id; });
      // Affection is summed over owned styles only, in both numbers: levels 4 of 10 and 6 of 20
      // make 10 of 30, and a missing style adds nothing to either.
      if (!own) continue;
      ++ownStyles;
      ownCostumes.insert(costume);
      affection += own->AffectionLevel;
      mostAffection += MaxAffectionLevel(db, *own);
    }
    return {.Affection = AffectionText(affection, mostAffection),
            .Costumes = CountText(ownCostumes.size(), costumes.size()),
            .Styles = CountText(ownStyles, styles),
            .Episodes = CountText(ownEpisodes, episodes)};
  }

  CharacterProfileArgs* args{};
};

}  // namespace

void RegisterCharacterProfile(Scope& root) {
  AddPage<CharacterProfileController, CharacterProfileArgs>(root, "game_ui/students/CharacterProfile.qml");
}
