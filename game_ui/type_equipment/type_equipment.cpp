/*
 * Shows the equipment of each character type in a window with one tab per type, and a single piece
 * in a detail window. The list window either leads to the maze or, as a result, shows what raised
 * levels add. Levels come from the database and their effects from the equipment service; TabOf
 * turns both into finished text for the view. The list window only reports the player's choice as
 * its result, and going to the maze is left to whoever opened it.
 */
#include "game_ui/type_equipment/type_equipment.h"

#include <algorithm>

#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/services/type_equipment_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/type_equipment/equipment_icon.h"
#include "ui_framework/views.h"

// Takes the first stage whose ToLevel is not below the level, so Stages must be in ascending order
// of ToLevel. With stages up to 10 and 20, level 10 gives the first, 11 the second and 25 again
// the second. Without stages the result is an empty handle.
one<TypeEquipmentStage> StageOf(const TypeEquipmentMaster& equipment, i32 level) {
  auto stage = std::ranges::find_if(equipment.Stages, [&](auto& stage) { return level <= stage->ToLevel; });
  if (stage != equipment.Stages.end()) return *stage;
  return equipment.Stages.empty() ? one<TypeEquipmentStage>() : equipment.Stages.back();
}

// The stage is dereferenced at once, so the equipment must have at least one.
IconExtraItemArgs EquipmentIcon(const TypeEquipmentMaster& equipment, i32 level) {
  auto stage = StageOf(equipment, level);
  return {
      .ExtraItemType = ExtraItemTypes::TypeEquipment, .TypeEquipmentRarity = stage->Rarity, .AssetId = stage->AssetId};
}

namespace {

struct EquipmentDetailArgs {
  static constexpr auto Window = "GameUi/ClassEquipmentDetailWindow";
  using Result = bool;
  i64 TypeEquipmentMasterId{};
  FIELDS(TypeEquipmentMasterId)
};

// The order here is the order of the tabs in Models.
constexpr std::pair<CharacterTypes, const char*> Tabs[] = {
    {CharacterTypes::Physical, "物理"}, {CharacterTypes::Energy, "EN"}, {CharacterTypes::Agility, "敏捷"}};

/// A number, and in orange what will be added to it.
std::string WithGain(i64 now, opt<i64> after, int size) {
  auto text = ToUiString(now);
  // What counts is whether a later value is given, not whether it differs: 5 and 8 add (+3), while
  // 5 and 5 still add (+0).
  if (after) {
    text += " <size=" + std::to_string(size) + "><color=orange>(+" + ToUiString(*after - now) + ")</color></size>";
  }
  return text;
}

struct EquipmentTab {
  struct Item {
    i64 Id{};
    IconArgs Icon;
    std::string Name, Level, Hp, Attack, Defense;
    FIELDS(Id, Icon, Name, Level, Hp, Attack, Defense)
  };
  std::string Text, Badge;
  std::vector<Item> Items;
  std::string Hp, Attack, Defense;  // of all four
  FIELDS(Text, Badge, Items, Hp, Attack, Defense)
};

class ClassEquipmentController : public ModalController<bool> {
  IMemoryDB& db = Given();
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  ITypeEquipmentService& equipments = Given();
  IUnlockFunctionService& functions = Given();

 public:
  void Show(const ClassEquipmentWindowArgs& args) {
    ModalFrameArgs frame = ClosingFrame(args.IsResult ? "タイプ別装備リザルト" : "タイプ別装備");
    // A result has no OK button, so that form of the window cannot send the player to the maze.
    if (!args.IsResult) frame.OkButton = ModalFrameArgs::CustomButton{"メイズ探索へ"};
    Frame = frame;
    auto mazeState = functions.Retrieve(UnlockFunctionTypes::Maze);
    // Holds the unlock message only while the maze cannot be entered. IsMazeLocked and Press both
    // take an empty text to mean that it is open.
    lock = mazeState.CanAccess ? "" : mazeState.UnlockMessage;
    IsMazeLocked = !lock.empty();
    std::vector<EquipmentTab> tabs;
    for (auto& [type, name] : Tabs) tabs.push_back(TabOf(type, name, args));
    Models = std::move(tabs);
  }
  // Every button but OK closes with false. OK on a locked maze only shows the message and leaves
  // the window open, so true is returned only when the maze can be entered.
  void Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) return Close(false);
    if (!lock.empty()) return toast.ThrowWarning(lock);
    Close(true);
  }
  void Select(int tab) { Current = tab; }
  Task<> OpenItem(i64 id) { co_await Open(navigator, EquipmentDetailArgs{id}, IGameNavigator::DoNotCloseExisting); }

  Property<std::vector<EquipmentTab>> Models;
  Property<int> Current;
  Property<bool> IsMazeLocked;
  FIELDS_OF(ModalController, Models, Current, IsMazeLocked)
  ACTIONS_OF(ModalController, Select, OpenItem)

 private:
  // Builds one tab in a single pass over all equipment, keeping those of the type and adding up
  // their values before and after.
  EquipmentTab TabOf(CharacterTypes type, const char* name, const ClassEquipmentWindowArgs& args) const {
    EquipmentTab tab{.Text = name};
    TypeEquipmentStatus total, totalAfter;
    bool hasAfter = false;
    for (auto master : db.TypeEquipmentsMaster) {
      if (master->CharacterType != type) continue;
      auto level = TypeEquipmentLevelOf(db, type, master->Type);
      auto now = equipments.GetTypeEquipmentStatus(type, master->Type, level);
      auto raised = args.LevelsAfter.find(master->Id);
      bool isRaised = raised != args.LevelsAfter.end();
      // Equipment that was not raised counts with its present values in both sums. If four pieces
      // give 100 each and one rises to 130, the sums are 400 and 430, and the tab shows a gain of
      // 30.
      auto after = isRaised ? equipments.GetTypeEquipmentStatus(type, master->Type, raised->second) : now;
      auto text = [&](i64 before, i64 later) {
        return WithGain(before, isRaised ? std::optional(later) : std::nullopt, 24);
      };
      // The icon is that of the next level: where a stage ends at 10, equipment at level 10
      // already shows the following stage.
      tab.Items.push_back({.Id = master->Id,
                           .Icon = {.MainArgs = EquipmentIcon(*master, level + 1)},
                           .Name = master->Name,
                           .Level = text(level, isRaised ? raised->second : level),
                           .Hp = text(now.Hp, after.Hp),
                           .Attack = text(now.Attack, after.Attack),
                           .Defense = text(now.Defense, after.Defense)});
      total += now;
      totalAfter += after;
      hasAfter |= isRaised;
    }
    // Has to come after the loop, since only then is it known whether anything in the tab was
    // raised. One raised piece is enough for all three sums to show a gain, even one of 0.
    auto text = [&](i64 before, i64 later) {
      return WithGain(before, hasAfter ? std::optional(later) : std::nullopt, 28);
    };
    tab.Badge = hasAfter ? "!" : "";
    tab.Hp = text(total.Hp, totalAfter.Hp);
    tab.Attack = text(total.Attack, totalAfter.Attack);
    tab.Defense = text(total.Defense, totalAfter.Defense);
    return tab;
  }
  std::string lock;  // what opens the maze
};

struct EquipmentDetail {
  IconArgs Icon;
  std::string Name, Level, Hp, Attack, Defense, Detail;
  FIELDS(Icon, Name, Level, Hp, Attack, Defense, Detail)
};
// Shows present values only: the arguments carry no raised levels, so there is no gain to tell.
class EquipmentDetailController : public ModalController<bool> {
  IMemoryDB& db = Given();
  ITypeEquipmentService& equipments = Given();

 public:
  void Show(const EquipmentDetailArgs& args) {
    Frame = ClosingFrame("装備詳細");
    auto master = db.TypeEquipmentsMaster[args.TypeEquipmentMasterId];
    auto level = TypeEquipmentLevelOf(db, master->CharacterType, master->Type);
    auto status = equipments.GetTypeEquipmentStatus(master->CharacterType, master->Type, level);
    // Uses the next level for the icon as TabOf does, so that both windows show the same picture
    // for a piece.
    Model = EquipmentDetail{.Icon = {.MainArgs = EquipmentIcon(*master, level + 1)},
                            .Name = master->Name,
                            .Level = "LV." + std::to_string(level),
                            .Hp = ToUiString(status.Hp),
                            .Attack = ToUiString(status.Attack),
                            .Defense = ToUiString(status.Defense),
                            .Detail = master->Description};
  }
  Property<EquipmentDetail> Model;
  FIELDS_OF(ModalController, Model)
};

}  // namespace

// Both windows are registered here because OpenItem of the first opens the second.
void RegisterTypeEquipment(Scope& root) {
  AddWindow<ClassEquipmentController, ClassEquipmentWindowArgs>(root,
                                                                "game_ui/type_equipment/ClassEquipmentWindow.qml");
  AddWindow<EquipmentDetailController, EquipmentDetailArgs>(
      root, "game_ui/type_equipment/ClassEquipmentDetailWindow.qml", {.TypeEquipmentMasterId = 1});
}
