/*
 * Lets the player draw new effects for the gears of a module, compare the draw with what the
 * module has, and look up the odds of an item. The custom window keeps the chosen indices in its
 * arguments and the locks in `lines`, and rebuilds its model from these and the store after a
 * change. A draw is paid on the server first; its results then travel in the arguments of the
 * result window, whose answer decides whether a second request accepts them. The odds window works
 * from master data alone.
 */
#include <algorithm>
#include <cmath>

#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/records/item.h"
#include "api/records/module.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "game_ui/growth/growth.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/growth/modules.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/services/gear_custom_value_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/tutorial_guide/guided_window.h"

namespace {

/// What was drawn, beside what the module has. True: the player takes it.
struct GearResultArgs {
  static constexpr auto Window = "GameUi/GearResultWindow";
  using Result = bool;
  i64 ModuleId{};
  list<one<ModuleGearResult>> GearResults{};
  FIELDS(ModuleId)
};
/// What can be drawn with an item, and how likely it is.
struct GearProbabilityArgs {
  static constexpr auto Window = "GameUi/GearProbabilityWindow";
  i64 ModuleGearItemMasterId{};
  FIELDS(ModuleGearItemMasterId)
};

// The icon carries the id of the gear item, while rarity, picture and category come from the
// ordinary item behind it, which must exist.
IconArgs IconOf(const ModuleGearItemMaster& row) {
  auto item = row.ItemMasterId.Find();
  return {
      .Id = row.Id,
      .MainArgs = IconItemArgs{
          .MasterId = item->Id, .ItemRarity = item->Rarity, .AssetId = item->AssetId, .ItemCategory = item->Category}};
}

struct GearCustomModel {
  struct Material {
    IconArgs Icon;
    std::string StockCount;
    FIELDS(Icon, StockCount)
  };
  std::vector<IconArgs> Modules;
  std::vector<GearLine> Lines;
  std::vector<Material> Materials;
  CurrencyCard Money;
  bool CanCustomize = false;
  FIELDS(Modules, Lines, Materials, Money, CanCustomize)
};

class GearCustomController : public ModalController<> {
  IApiClient& api = Given();
  IGameNavigator& navigator = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  void Show(GearCustomArgs& args) {
    // Kept as a pointer, not a copy, so that the selected indices are written back into the
    // arguments. These have to stay alive as long as the controller uses them.
    wanted = &args;
    Frame = QuestionFrame("ギアカスタム");
    SelectModule(args.SelectedModuleIndex);
  }
  /// Locks that were not used yet are forgotten.
  void SelectModule(int index) {
    wanted->SelectedModuleIndex = index;
    lines = GearLinesOf(db, *Selected());
    Refresh();
  }
  void SelectItem(int index) {
    wanted->SelectedItemIndex = index;
    Refresh();
  }
  /// What has no effect cannot be kept.
  void ToggleGearLock(std::size_t index) {
    // The bound is tested first, since the other two tests read the line. A press that fails one
    // of them changes nothing and shows no message.
    if (index >= lines.size() || !lines[index].ModuleGearId || lines[index].EffectType == GearEffectTypes::None) return;
    lines[index].IsLocked = !lines[index].IsLocked;
    Refresh();
  }
  Task<> OpenGearProbabilityWindow(std::size_t index) {
    if (auto item = Material(index)) {
      co_await Open(navigator, GearProbabilityArgs{item->Id}, IGameNavigator::DoNotCloseExisting);
    }
  }

  void Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) Close();
  }
  Task<> Execute() {
    // Once the reason is empty, the selected material is known to exist, so the payload below can
    // read its Id.
    if (auto reason = Hindrance(); !reason.empty()) co_return toast.ThrowWarning(reason);
    auto module = Selected();
    ModuleCustomPayload payload{.ModuleId = module->Id, .ModuleItemMasterId = Material(wanted->SelectedItemIndex)->Id};
    for (auto& line : lines) {
      if (line.IsLocked) payload.LockModuleGearIds.push_back(line.ModuleGearId);
    }
    auto drawn = co_await api(PostApiModulesGearsCustomAndLockSetting, payload);
    Refresh();  // it has been paid, whatever the player decides
    if (HasFailed(toast, drawn)) co_return;
    // Answering false keeps the old effects and ends the loop. Answering true leads to Accept:
    // success breaks out, while a failure opens the window again with the same results, which are
    // already paid for.
    while (co_await Open(navigator, GearResultArgs{.ModuleId = module->Id, .GearResults = *drawn},
                         IGameNavigator::DoNotCloseExisting)) {
      if (co_await Accept(module->Id)) break;
    }
    SelectModule(wanted->SelectedModuleIndex);
  }

  Property<GearCustomModel> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, Execute, SelectModule, SelectItem, OpenGearProbabilityWindow)
  CHANGES(ToggleGearLock)

 private:
  /// What could not be accepted is still there to be chosen.
  Task<bool> Accept(i64 moduleId) {
    auto quiet = notifications.Pause();
    if (HasFailed(toast, co_await api(PostApiModulesGearsAccept, moduleId))) co_return false;
    toast.Throw({.CenterArgs = ToastArgs::Center{.Type = ToastArgs::Center::Frames::BlueLong,
                                                 .Text = "新効果を適用しました",
                                                 .AssetId = EnumToAssetId::From(TextImageTypes::GearCustom),
                                                 .PlayEffect = true},
                 .SoundEffect = AudioSoundEffectTypes::EnhanceSkill});
    co_return true;
  }

  one<Module> Selected() const {
    auto modules = ModulesOf(db, wanted->CharacterId);
    // The cast turns a negative index into a huge one, so a single comparison catches both ends
    // and the answer is an empty module.
    auto index = std::size_t(wanted->SelectedModuleIndex);
    return index < modules.size() ? modules[index] : one<Module>();
  }
  one<ModuleGearItemMaster> Material(std::size_t index) const {
    for (auto row : db.ModuleGearItemsMaster) {
      // The index is a position in the table, not an id: with 2, two rows are passed over and the
      // third is returned. Refresh lists the rows in the same order.
      if (index-- == 0) return row;
    }
    return {};
  }
  i64 PriceOfLocks() const {
    // Locks cost money, while the draw itself takes the item. Two locked lines cost twice
    // GearLockRequiredAmount, and without locks the price is 0.
    return GameConst::GearLockRequiredAmount * std::ranges::count(lines, true, &GearLine::IsLocked);
  }
  std::string Hindrance() const {
    // all_of is also true for an empty list, so a module without lines is turned away here too.
    // This test comes first, so its reason wins when material is missing as well.
    if (std::ranges::all_of(lines, &GearLine::IsLocked)) return "抽選スロットが全てロックされています";
    auto material = Material(wanted->SelectedItemIndex);
    bool canPay =
        material && MoneyOf(db) >= PriceOfLocks() && StockOf(db, material->ItemMasterId) >= material->Quantity;
    return canPay ? "" : NotEnoughMaterial;
  }

  void Refresh() {
    auto money = MoneyOf(db);
    GearCustomModel model{
        .Modules = ModuleIconsOf(db, ModulesOf(db, wanted->CharacterId), wanted->SelectedModuleIndex),
        .Lines = lines,
        .Money = CardOf({.Picture = LoadMoneyIconTexture(), .Before = money, .After = money - PriceOfLocks()}),
        .CanCustomize = Hindrance().empty()};
    for (auto row : db.ModuleGearItemsMaster) {
      auto icon = IconOf(*row);
      // The number of materials added so far is the index of this row, so with SelectedItemIndex 1
      // the second icon is marked.
      if (std::ssize(model.Materials) == wanted->SelectedItemIndex) icon.OverlayArgs.Flags = IconOverlayFlags::Select;
      model.Materials.push_back({std::move(icon), CountText(row->Quantity, StockOf(db, row->ItemMasterId), true)});
    }
    Model = std::move(model);
  }

  GearCustomArgs* wanted{};
  std::vector<GearLine> lines;
};

struct GearCustomWindowComponent : GuidedWindow<GearCustomController, GearCustomArgs> {};

struct GearResultModel {
  std::vector<GearLine> Before, After;
  FIELDS(Before, After)
};

class GearResultController : public ModalController<bool> {
  IMemoryDB& db = Given();

 public:
  void Show(const GearResultArgs& args) {
    Frame = ModalFrameArgs{.LocalizationTableTitleKey = "抽選結果",
                           .OkButton = ModalFrameArgs::CustomButton{"新効果を適用"},
                           .CancelButton = ModalFrameArgs::CustomButton{"効果を維持"},
                           .DisableCancelClose = true};
    GearResultModel model{.Before = GearLinesOf(db, *db.Modules[args.ModuleId])};
    // Locked lines are not among the drawn ones, so they are carried over from the module to
    // complete the new side.
    for (auto& line : model.Before) {
      if (line.IsLocked) model.After.push_back(line);
    }
    for (auto& drawn : args.GearResults) {
      // Cuts the share down to hundredths of a percent instead of rounding it: 0.12349 gives
      // 1234.9, then 1234, then 12.34, where ShareText alone would say 12.35.
      auto percent = std::floor(drawn->EffectValue * 10'000) / 100;
      model.After.push_back(
          GearLine{.Order = drawn->Order, .Title = drawn->Title, .Value = ShareText(percent) + "%"}.WithRank(
              drawn->Rank));
    }
    // Until here the locked lines stand first. Sorting puts them back among the drawn ones, so
    // that both sides can be compared place by place.
    std::ranges::stable_sort(model.After, {}, &GearLine::Order);
    Model = std::move(model);
  }
  void Press(ModalFrameButtonTypes button) { Close(button == ModalFrameButtonTypes::Ok); }

  Property<GearResultModel> Model;
  FIELDS_OF(ModalController, Model)
};

struct GearProbabilityModel {
  struct Row {
    std::string Name, Value, Rate;
    FIELDS(Name, Value, Rate)
  };
  IconArgs Icon;
  std::vector<Row> Rows;
  FIELDS(Icon, Rows)
};

class GearProbabilityController : public ModalController<> {
  IMemoryDB& db = Given();
  IGearCustomValueService& gears = Given();

 public:
  void Show(const GearProbabilityArgs& args) {
    Frame = ClosingFrame("抽選確率");
    auto item = db.ModuleGearItemsMaster[args.ModuleGearItemMasterId];
    // The item's LossRate goes into the shown value, so the same gear can have another range with
    // another item.
    auto percentOf = [&](f32 value) { return gears.GetActualGearCustomEffectValue(value, item->LossRate) * 100; };
    GearProbabilityModel model{.Icon = IconOf(*item)};
    for (auto gear : db.ModuleGearsMaster) {
      f32 least = 0, most = 0;
      bool isFirst = true;
      for (auto& effect : db.ModuleGearEffectsMaster.Naming(ref<ModuleGearMaster>(gear->Id))) {
        // The first effect sets `least` outright, since a start from 0 would stay the minimum of
        // positive values. Effects of 0.02, 0.05 and 0.03 leave 0.02 and 0.05.
        least = isFirst ? effect->EffectValue : std::min(least, effect->EffectValue);
        most = std::max(most, effect->EffectValue);
        isFirst = false;
      }
      auto low = percentOf(least), high = percentOf(most);
      // A gear whose highest value comes out as 0 shows "--" instead of a range.
      model.Rows.push_back({.Name = gear->Title,
                            .Value = high != 0 ? ShareText(low) + "％～" + ShareText(high) + "％" : "--",
                            .Rate = ShareText(gear->Rate * 100) + "％"});
    }
    Model = std::move(model);
  }

  Property<GearProbabilityModel> Model;
  FIELDS_OF(ModalController, Model)
};

}  // namespace

void RegisterGearWindows(Scope& root) {
  AddView<GearCustomWindowComponent>(root, "game_ui/growth/GearCustomWindow.qml");
  AddWindow<GearResultController, GearResultArgs>(root, "game_ui/growth/GearResultWindow.qml");
  AddWindow<GearProbabilityController, GearProbabilityArgs>(root, "game_ui/growth/GearProbabilityWindow.qml");
}
