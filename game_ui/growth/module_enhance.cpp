#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "game_ui/growth/growth.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/growth/modules.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/tutorial_guide/guided_window.h"

namespace {

struct ModuleEnhanceModel {
  struct Change {
    std::string Title, Name, Before, After;
    FIELDS(Title, Name, Before, After)
  };
  std::string Lead;
  std::vector<IconArgs> Modules;
  i32 Target{}, Least{}, Most{};  // levels; a tier is raised by itself
  bool IsTierUp = false, IsMaxEnhance = false, CanEnhance = false;
  std::vector<CurrencyCard> Costs;
  std::vector<Change> Changes;
  FIELDS(Lead, Modules, Target, Least, Most, IsTierUp, IsMaxEnhance, CanEnhance, Costs, Changes)
};

class ModuleEnhanceController : public ModalController<> {
  IApiClient& api = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  void Show(const ModuleEnhanceArgs& args) {
    wanted = args;
    SelectSlot(args.SelectSlotIndex);
  }
  void SelectSlot(int index) {
    wanted.SelectSlotIndex = index;
    pressesFrom = 0;  // whoever chooses a module means what it asks for
    Refresh();
  }
  void Choose(i32 level) { Refresh(level); }
  void Refuse(int by) { toast.ThrowWarning(by > 0 ? "これ以上強化できません" : "これ以上減らせません"); }

  void Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) Close();
  }
  Task<> Execute() {
    if (Now() < pressesFrom) co_return IgnoreHaste();
    if (!Model->CanEnhance) co_return toast.ThrowWarning(NotEnoughMaterial);
    auto before = *Selected();
    bool isTierUp = Model->IsTierUp;
    auto raised = co_await (isTierUp ? api(PostApiModulesTierUp, before.Id)
                                     : api(PostApiModulesLevelUp, before.Id, opt<i32>(Model->Target)));
    if (HasFailed(toast, raised)) co_return Refresh();
    auto after = Selected();
    if (isTierUp) {
      Celebrate(toast, TextImageTypes::ModuleRankUp, "モジュール Tier", std::to_string(before.Tier),
                std::to_string(after->Tier));
    } else {
      Celebrate(toast, TextImageTypes::ModuleLevelUp, "モジュール Lv.", std::to_string(before.Level),
                std::to_string(after->Level));
    }
    if (wanted.Say) wanted.Say(CharacterVoiceTypes::EnhanceModule);
    Refresh();
    if (Model->IsTierUp != isTierUp) IgnoreHaste();
  }

  Property<ModuleEnhanceModel> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, Execute, SelectSlot)
  CHANGES(Choose, Refuse)

 private:
  static double Now() { return Loop::Main().Time(TimeKind::Unscaled); }
  /// The button asks for something else by now. Who taps on still means the step before, until they pause.
  void IgnoreHaste() {
    constexpr double Pause = 0.5;
    pressesFrom = Now() + Pause;
  }

  one<Module> Selected() const {
    auto modules = ModulesOf(db, wanted.CharacterId);
    auto index = std::size_t(std::max(0, wanted.SelectSlotIndex));
    return index < modules.size() ? modules[index] : one<Module>();
  }
  /// From one level to another, within a tier.
  Price PriceOfModuleLevels(i32 tier, i32 from, i32 to) const {
    Price price;
    for (auto& row : db.ModuleLevelsMaster.GetByTier[tier]) {
      if (row->Level < from || row->Level >= to) continue;
      price.Add(*row->UseItem1MasterId, *row->UseItem1Quantity);
      price.Add(*row->UseItem2MasterId, *row->UseItem2Quantity);
      price.Money += *row->UseMoney;
    }
    return price;
  }

  void Refresh(i32 target = 0) {
    auto module = Selected();
    ModuleEnhanceModel model{.Modules = ModuleIconsOf(db, ModulesOf(db, wanted.CharacterId), wanted.SelectSlotIndex)};
    auto last = MaxLevelOfTier(db, module->Tier);
    auto tier = module->Tier, level = std::max(module->Level, 1);
    model.IsTierUp = level >= last;
    std::optional<Price> price;
    if (model.IsTierUp) {
      price = PriceOfModuleStep(db, *module);
      model.IsMaxEnhance = !price;
      ++tier;
      level = 1;
    } else {
      model.Least = model.Most = level + 1;
      while (model.Most < last && CanPay(db, PriceOfModuleLevels(tier, level, model.Most + 1))) ++model.Most;
      model.Target = std::clamp(target, model.Least, model.Most);
      price = PriceOfModuleLevels(tier, level, model.Target);
      level = model.Target;
    }
    if (price) {
      model.Costs = CardsOf(db, *price);
      model.CanEnhance = CanPay(db, price);
      model.Changes = ChangesOf(*module, tier, level);
    }
    model.Lead = model.IsTierUp ? "以下のアイテムを使用してランクアップします" : "以下のアイテムを使用して強化します";
    Frame = QuestionFrame(model.IsTierUp ? "モジュールのランクアップ" : "モジュール強化",
                          model.IsTierUp ? "ランクアップ" : "強化");
    Model = std::move(model);
  }
  std::vector<ModuleEnhanceModel::Change> ChangesOf(const Module& module, i32 tier, i32 level) const {
    std::vector<ModuleEnhanceModel::Change> changes;
    auto add = [&](std::string title, std::string name, std::string before, std::string after) {
      if (before != after) changes.push_back({std::move(title), std::move(name), std::move(before), std::move(after)});
    };
    auto before = StatusOf(db, module, module.Tier, module.Level), after = StatusOf(db, module, tier, level);
    add("TIER", "", ToUiString(module.Tier), ToUiString(tier));
    add("LEVEL", "", ToUiString(module.Level), ToUiString(level));
    add("ステータス", before.Name, std::to_string(before.Value), std::to_string(after.Value));
    add("効果", "最大" + before.Name, ShareText(before.Percent) + "%", ShareText(after.Percent) + "%");
    return changes;
  }

  ModuleEnhanceArgs wanted;
  double pressesFrom = 0;
};

struct ModuleEnhanceWindowComponent : GuidedWindow<ModuleEnhanceController, ModuleEnhanceArgs> {
  void Guide(IGuideComponent& guide) override {
    guide
        .PerformIfRequired(GuidePerformanceAt::CharacterModuleEnhance,
                           {.Screen = Owner(), .Holes = {{"guideCancelButtonHole", "CancelButton"}}})
        .Forget();
  }
};

}  // namespace

void RegisterModuleEnhance(Scope& root) {
  AddView<ModuleEnhanceWindowComponent>(root, "game_ui/growth/ModuleEnhanceWindow.qml");
}
