#include <algorithm>
#include <utility>

#include "api/records/maze.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/text_format.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/maze_entrance/maze_entrance.h"
#include "game_ui/page/page.h"
#include "game_ui/services/maze_progress.h"

namespace {

// ---- The area in which a search begins

struct AreaCard {
  i32 Level{};
  std::string Text, EquipmentMaxLevel;
  bool EnableLevelUp{}, IsSelected{};
  FIELDS(Level, Text, EquipmentMaxLevel, EnableLevelUp, IsSelected)
};

class AreaSelectionController : public ModalController<opt<i32>> {
  IMemoryDB& db = Given();

 public:
  void Show(const MazeAreaSelectionArgs& args) {
    Frame = QuestionFrame("探索開始エリア選択", "選択");
    progress = MazeProgressOf(db, args.MazeMasterId);
    Select(args.Level);
  }
  void Select(i32 level) {
    selected = level;
    auto lowest = LowestEquipmentLevel(db);
    std::vector<AreaCard> cards;
    for (auto& area : progress.Levels) {
      if (!progress.CanBeginAt(area->LevelNumber)) continue;
      cards.insert(cards.begin(), {.Level = area->LevelNumber,
                                   .Text = "エリア" + ToUiString(area->LevelNumber, true),
                                   .EquipmentMaxLevel = "LV" + std::to_string(area->EquipmentMaxLevel),
                                   .EnableLevelUp = lowest < area->EquipmentMaxLevel,
                                   .IsSelected = area->LevelNumber == level});
    }
    Cards = std::move(cards);
  }
  void Press(ModalFrameButtonTypes button) {
    Close(button == ModalFrameButtonTypes::Ok ? std::optional(selected) : std::nullopt);
  }
  Property<std::vector<AreaCard>> Cards;
  FIELDS_OF(ModalController, Cards)
  ACTIONS_OF(ModalController, Select)

 private:
  MazeProgressView progress;
  i32 selected{};
};

// ---- What can be achieved

struct AchievementCard {
  std::string HeadText, DetailText;
  i64 Count{}, MaxCount{};
  bool IsReached{};
  FIELDS(HeadText, DetailText, Count, MaxCount, IsReached)
};

/// Of each mission all that is reached, and the next that is not. What is still to do comes first.
std::vector<AchievementCard> AchievementsOf(const IMemoryDB& db) {
  struct Stage {
    AchievementCard Card;
    i32 Order;
  };
  std::vector<Stage> stages;
  for (auto mission : db.MazeMissionsMaster) {
    auto count = db.MazeMissions.Naming(mission).First()->CurrentCount;
    bool hasNext = false;
    for (auto& stage : db.MazeMissionStagesMaster.GetByMazeMissionMasterId[mission->Id]) {
      bool isReached = count >= stage->StageGoalValue;
      if (!isReached && std::exchange(hasNext, true)) continue;
      stages.push_back({{.HeadText = stage->Name,
                         .DetailText = stage->Description,
                         .Count = std::min(count, stage->StageGoalValue),
                         .MaxCount = stage->StageGoalValue,
                         .IsReached = isReached},
                        stage->Order});
    }
  }
  std::ranges::stable_sort(stages, {}, [](auto& stage) { return std::pair(stage.Card.IsReached, stage.Order); });
  std::vector<AchievementCard> cards;
  for (auto& stage : stages) cards.push_back(std::move(stage.Card));
  return cards;
}

class AchievementController : public PageController {
 public:
  void Show() {
    using enum HeaderFlags;
    auto maze = db.MazesMaster.First();
    Stand({.Background = Scenery(AcquireAdventureBackgroundAssetKey(maze->BackgroundAssetId)),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                .TitleText = "実績",
                                .GameGuideType = GameGuideTypes::MazeExploration}});
    Achievements = AchievementsOf(db);
  }
  Property<std::vector<AchievementCard>> Achievements;
  FIELDS(Achievements)
};

class AchievementUnlockedController : public ModalController<bool> {
 public:
  void Show(const MazeAchievementUnlockedArgs& args) {
    Frame = ClosingFrame("実績解除");
    Cards = args.Cards;
  }
  Property<std::vector<MazeAchievementUnlockedArgs::Card>> Cards;
  FIELDS_OF(ModalController, Cards)
};

}  // namespace

void RegisterMazeEntrance(Scope& root) {
  AddWindow<AreaSelectionController, MazeAreaSelectionArgs>(root, "game_ui/maze_entrance/MazeAreaSelectionWindow.qml",
                                                            {.MazeMasterId = 1, .Level = 1});
  AddPage<AchievementController, MazeAchievementArgs>(root, "game_ui/maze_entrance/MazeAchievement.qml");
  AddWindow<AchievementUnlockedController, MazeAchievementUnlockedArgs>(
      root, "game_ui/maze_entrance/MazeAchievementUnlockedWindow.qml");
}
