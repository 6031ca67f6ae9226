/*
 * Shows all maze guarders as a list and each one on a page with its data and pictures. The list
 * opens a guarder according to the characters the player has, and hands its id to the second page.
 * There, pictures are unlocked by the episodes that have been read. Each change of picture goes
 * through ShowIllustration, which stores the id in the page's arguments and rebuilds icons,
 * picture, background and header from it. Show must therefore set the arguments and the list of
 * pictures first.
 */
#include "game_ui/encyclopedia/encyclopedia.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/records/maze.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/circular_data.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/notices.h"
#include "game_ui/page/page.h"
#include "game_ui/phone/phone.h"
#include "game_ui/students/character_top.h"

namespace {

/// One of the machines. The screen keeps the shown picture here.
struct EncyclopediaDetailArgs {
  static constexpr auto Page = "GameUi/EncyclopediaDetail";
  i64 MazeGuarderMasterId{};
  i64 SelectedIllustrationMasterId{};  // 0: the first that can be seen
  FIELDS(MazeGuarderMasterId, SelectedIllustrationMasterId)
};

std::string Backdrop() { return AcquireAdventureBackgroundAssetKey(AssetIds::EncyclopediaAdventureBackground); }

// ---- All of them

struct EncyclopediaCell {
  i64 Id{};
  std::string Name, Picture;
  bool HasPilot = false;  // whom the player knows, or needs none
  FIELDS(Name, Picture, HasPilot)
};

class EncyclopediaController : public PageController {
 public:
  void Show() {
    using enum HeaderFlags;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = Scenery(Backdrop()),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                .TitleText = "図鑑",
                                .JumpFrom = JumpTypes::Encyclopedia,
                                .SmartDeviceFrom = SmartDeviceTypes::Encyclopedia,
                                .GameGuideType = GameGuideTypes::Encyclopedia}});
    std::vector<EncyclopediaCell> cells;
    for (auto guarder : db.MazeGuardersMaster) {
      auto pilots = db.MazeGuarderPilotsMaster.Naming(guarder);
      // A pilot is known when the player has a record of that character, whatever the style.
      auto isKnown = [&](auto& pilot) { return !db.CharacterBases.Naming(pilot->CharacterBaseMasterId).empty(); };
      // One known pilot is enough: with pilots A and B, having only B opens the guarder. One
      // without pilots is open from the start.
      bool isOpen = pilots.empty() || std::ranges::any_of(pilots, isKnown);
      // A closed guarder keeps its place and its picture in the list; here only the name is
      // withheld.
      cells.push_back({.Id = guarder->Id,
                       .Name = isOpen ? std::string(guarder->Name) : "？？？",
                       .Picture = LoadMazeGuarderThumbnailTexture(guarder->AssetId),
                       .HasPilot = isOpen});
    }
    Cells = std::move(cells);
  }
  Task<> SelectCell(std::size_t place) {
    if (place >= Cells->size()) co_return;
    // Closed cells can still be touched, and then explain what opens them.
    if (!Cells->at(place).HasPilot) co_return toast.ThrowWarning("搭乗するパイロットを所持することで閲覧できます");
    co_await MoveTo(navigator, EncyclopediaDetailArgs{.MazeGuarderMasterId = Cells->at(place).Id});
  }

  Property<std::vector<EncyclopediaCell>> Cells;
  FIELDS(Cells)
  ACTIONS(SelectCell)

 private:
};

// ---- One of them

struct GuarderProfile {
  std::string Name, TypeName, Identification, Height, Affiliation, Description;
  bool HasPilots = false;
  FIELDS(Name, TypeName, Identification, Height, Affiliation, Description, HasPilots)
};

class EncyclopediaDetailController : public PageController {
 public:
  void Show(EncyclopediaDetailArgs& next) {
    // Kept as a pointer so that a later choice is written into the page's own arguments. They must
    // live as long as this controller uses them.
    args = &next;
    auto guarder = db.MazeGuardersMaster[next.MazeGuarderMasterId];
    Profile = GuarderProfile{.Name = guarder->Name,
                             .TypeName = guarder->Type,
                             .Identification = guarder->Identification,
                             .Height = guarder->Height,
                             .Affiliation = guarder->Affiliation,
                             .Description = guarder->Description,
                             .HasPilots = !db.MazeGuarderPilotsMaster.Naming(guarder).empty()};
    // Show may run again for the same controller, and the pictures would otherwise pile up.
    illustrations.clear();
    for (auto& illustration : db.MazeGuarderIllustrationsMaster.Naming(guarder)) illustrations.push_back(illustration);
    auto viewable = Viewable();
    // The kept picture is shown again only if it is among those that can be seen. With 3 and 5
    // visible, a kept 5 stays, while 0 or an unknown id gives 3. With none visible the result is
    // 0.
    bool isKept = std::ranges::count(viewable, next.SelectedIllustrationMasterId) > 0;
    ShowIllustration(isKept ? next.SelectedIllustrationMasterId : viewable.empty() ? 0 : viewable.front());
  }

  void SelectIllustration(std::size_t place) {
    if (place >= illustrations.size()) return;
    // The place counts locked pictures too, since they have icons as well.
    auto& illustration = *illustrations[place];
    if (IsUnlocked(illustration)) return ShowIllustration(illustration.Id);
    // Only a picture tied to an episode can be locked, so there is an episode to name here.
    auto episode = illustration.MEpisodeId.Find();
    toast.ThrowWarning(std::string(episode->Title) + std::string(episode->SubTitle) + "のシナリオ読了後に解放されます");
  }
  /// To the pictures after (1) and before (-1) this one, round and round.
  void Turn(int by) {
    // Locked pictures are passed over. With 3, 5 and 8 visible, turning by 1 from 8 leads to 3.
    // When no neighbour is found, nothing changes.
    auto viewable = Viewable();
    if (auto* next = Neighbour(viewable, args->SelectedIllustrationMasterId, by)) ShowIllustration(*next);
  }
  /// The picture alone, over the whole screen.
  void SwitchFullScreen(bool on) {
    // Without a picture there is nothing to fill the screen with, so the request is treated as
    // switching off.
    on = on && !Picture->empty();
    IsFullScreen = on;
    using enum HeaderFlags;
    // Background and header are set together: the picture with default header arguments, or the
    // usual backdrop with title and currencies.
    Stand({.Background = Scenery(on ? Picture.Value() : Backdrop()),
           .Header = on ? HeaderArgs()
                        : HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                     .TitleText = "図鑑",
                                     .GameGuideType = GameGuideTypes::Encyclopedia}});
  }
  Task<> MoveToCharacterPortal() {
    std::vector<i64> pilots;
    // Gathers the pilots of this guarder so that the portal lists just these characters.
    for (auto& pilot : db.MazeGuarderPilotsMaster.Naming(ref<MazeGuarderMaster>(args->MazeGuarderMasterId))) {
      pilots.push_back(pilot->CharacterBaseMasterId);
    }
    return MoveTo(navigator,
                  CharacterPortalArgs{.FilteredCharacterBaseMasterIds = pilots, .BackgroundAssetKey = Backdrop()});
  }

  Property<GuarderProfile> Profile;
  Property<std::vector<IconArgs>> Icons;
  Property<std::string> Picture;
  Property<bool> IsFullScreen, CanTurn;
  FIELDS(Profile, Icons, Picture, IsFullScreen, CanTurn)
  ACTIONS(MoveToCharacterPortal)
  CHANGES(SelectIllustration, Turn, SwitchFullScreen)

 private:
  /// Some pictures tell too much before their story has been read.
  bool IsUnlocked(const MazeGuarderIllustrationMaster& illustration) const {
    // A picture without an episode is free from the start; any other follows the read mark of its
    // episode.
    return !illustration.MEpisodeId || db.Episodes.Naming(*illustration.MEpisodeId).First()->IsRead;
  }
  // Worked out anew on each call and kept in the order of the pictures, which is also the order in
  // which Turn moves.
  std::vector<i64> Viewable() const {
    std::vector<i64> ids;
    for (auto& illustration : illustrations) {
      if (IsUnlocked(*illustration)) ids.push_back(illustration->Id);
    }
    return ids;
  }

  /// Shows this picture. It is 0 where the player can't see any yet.
  void ShowIllustration(i64 id) {
    // Turn starts from this id, and Show finds it here when the page is shown again.
    args->SelectedIllustrationMasterId = id;
    std::vector<IconArgs> icons;
    std::string picture;
    for (auto& illustration : illustrations) {
      // The type decides where the asset belongs: story pictures are adventure backgrounds, the
      // others have keys of their own. Icon and large picture must both follow it.
      bool isStory = illustration->IllustType == MazeGuarderIllustTypes::ADV;
      using enum IconOverlayFlags;
      bool isShown = illustration->Id == id;
      // Being locked goes before being shown, so a locked picture is grayed out and never marked
      // as selected.
      icons.push_back({.Id = illustration->Id,
                       .MainArgs = IconEpisodeArgs{.AssetId = illustration->AssetId,
                                                   .EpisodeType = isStory ? IconEpisodeAssetTypes::Adventure
                                                                          : IconEpisodeAssetTypes::MazeGuarder},
                       .OverlayArgs = {.Flags = !IsUnlocked(*illustration) ? GrayOut
                                                : isShown                  ? Select
                                                                           : None},
                       .Shape = IllustShapeTypes::Size_300x168});
      // No picture has to match: for the id 0 the key normally stays empty, and that keeps full
      // screen off.
      if (isShown) {
        picture = isStory ? AcquireAdventureBackgroundAssetKey(illustration->AssetId)
                          : AcquireMazeGuarderIllustBackgroundKey(illustration->AssetId);
      }
    }
    Icons = std::move(icons);
    Picture = std::move(picture);
    // Turning needs at least two visible pictures; with one it would lead back to itself.
    CanTurn = Viewable().size() > 1;
    // Has to come after Picture is set, which it reads. It also gives the page its first
    // background and header, as Show sets neither, and it ends full screen whenever the picture
    // changes.
    SwitchFullScreen(false);
  }

  EncyclopediaDetailArgs* args{};
  std::vector<one<MazeGuarderIllustrationMaster>> illustrations;
};

}  // namespace

void RegisterEncyclopedia(Scope& root) {
  AddPage<EncyclopediaController, EncyclopediaArgs>(root, "game_ui/encyclopedia/Encyclopedia.qml");
  AddPage<EncyclopediaDetailController, EncyclopediaDetailArgs>(root, "game_ui/encyclopedia/EncyclopediaDetail.qml",
                                                                {.MazeGuarderMasterId = 1});
}
