/*
 * Fills the tune-up page with one card per type equipment. Show sets up the background and header
 * first, then joins each master record with the player's own record of it. The cards are gathered
 * in a local list and handed to TuneUps in one go. RegisterMazeTuneUp ties the controller and its
 * arguments to the QML page.
 */
#include "game_ui/maze_tune_up/maze_tune_up.h"

#include "api/records/maze.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "game_ui/page/page.h"
#include "game_ui/type_equipment/equipment_icon.h"

namespace {

struct EquipmentCard {
  IconArgs Icon;
  std::string Name, Description;
  i32 Level{}, MaxLevel{};
  double Progress{};
  FIELDS(Icon, Name, Description, Level, MaxLevel, Progress)
};

class MazeTuneUpController : public PageController {
 public:
  void Show() {
    using enum HeaderFlags;
    Stand({.Background = Scenery(AcquireAdventureBackgroundAssetKey(db.MazesMaster.First()->BackgroundAssetId)),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                .TitleText = "チューンナップ",
                                .GameGuideType = GameGuideTypes::MazeExploration}});
    std::vector<EquipmentCard> cards;
    for (auto master : db.TypeEquipmentsMaster) {
      auto own = db.TypeEquipments.Naming(master).First();
      // MaxLevel is the ToLevel of the stage found for the present level, so it can change as the
      // level rises.
      cards.push_back({.Icon = {.MainArgs = EquipmentIcon(*master, own->Level)},
                       .Name = master->Name,
                       .Description = master->Description,
                       .Level = own->Level,
                       .MaxLevel = StageOf(*master, own->Level)->ToLevel,
                       .Progress = own->Progress});
    }
    TuneUps = std::move(cards);
  }
  Property<std::vector<EquipmentCard>> TuneUps;
  FIELDS(TuneUps)
};

}  // namespace

void RegisterMazeTuneUp(Scope& root) {
  AddPage<MazeTuneUpController, MazeTuneUpArgs>(root, "game_ui/maze_tune_up/MazeTuneUp.qml");
}
