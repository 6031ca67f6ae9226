#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/records/character.h"
#include "api/records/skill.h"
#include "api/store/memory_db.h"
#include "game_ui/growth/growth.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/services/character_skill_service.h"
#include "game_ui/services/skill_description.h"

namespace {

/// One step of growth: what it is now, what it will be, and what that costs.
struct StepModel {
  struct Side {
    IconArgs Icon;
    std::string Name, Level, Kinds, Description;
    FIELDS(Icon, Name, Level, Kinds, Description)
  };
  std::string Lead;
  Side Before, After;
  std::vector<IconArgs> Costs;
  bool CanExecute = false;
  FIELDS(Lead, Before, After, Costs, CanExecute)
};

/// Stays open from step to step, as long as there is a next one.
class StepController : public ModalController<> {
 protected:
  IApiClient& api = Given();
  IIconDetailNavigator& details = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

  void Begin(std::string title) { Frame = QuestionFrame(std::move(title), "強化"); }
  virtual Task<> Enhance() = 0;

 public:
  void Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) Close();
  }
  Task<> Execute() {
    if (!Model->CanExecute) co_return toast.ThrowWarning(NotEnoughMaterial);
    co_await Enhance();
  }
  Task<> OpenIconDetailWindow(std::size_t index) {
    if (index < Model->Costs.size()) co_await details.OpenDetailWindow(Model->Costs[index]);
  }

  Property<StepModel> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, Execute, OpenIconDetailWindow)
};

class SkillEnhanceController : public StepController {
 public:
  void Show(const SkillEnhanceArgs& args) {
    wanted = args;
    Begin("スキル強化");
    Refresh();
  }
  void Return() { Refresh(); }

 private:
  const SkillMaster& Skill() const { return *ref<CharacterSkillMaster>(wanted.CharacterSkillMasterId)->SkillMasterId; }
  i32 Level() const {
    auto row = db.CharacterSkills.Naming(ref<CharacterSkillMaster>(wanted.CharacterSkillMasterId)).First();
    return row ? row->Level : 1;
  }

  void Refresh() {
    auto& skill = Skill();
    auto level = Level();
    auto price = PriceOfSkillLevelUp(db, skill.SkillLevelPatternMasterId, level);
    Model = StepModel{
        .Lead = "以下のアイテムを使用して" + std::string(TextDefinition::SkillType(skill.Type)) + "を強化します",
        .Before = SideOf(skill, level, false),
        .After = SideOf(skill, level + 1, true),
        .Costs = CostIconsOf(db, price),
        .CanExecute = CanPay(db, price)};
  }
  StepModel::Side SideOf(const SkillMaster& skill, i32 level, bool isAfter) const {
    auto kinds = AdditionalSkillKindFlags::None;
    for (auto& kind : skill.AdditionalKinds) {
      if (kind->Level <= level) kinds = kind->Value;
    }
    return {.Icon = {.MainArgs = IconSkillArgs{.SkillType = skill.Type,
                                               .SkillKind = skill.Kind,
                                               .AdditionalSkillKindFlag = kinds,
                                               .Level = level}},
            .Name = skill.Name,
            .Level = fmt::format("{}/{}", level, MaxLevelOf(skill, *db.Characters[wanted.CharacterId])),
            .Kinds = SkillDescriptionBuilder::KindLine(SkillDescriptionBuilder::GetStatus(skill, level)),
            .Description = SkillDescriptionBuilder::GetDescription(skill, level, isAfter)};
  }

  Task<> Enhance() override {
    auto before = Level();
    auto raised = co_await api(PostApiCharacterSkillsLevelup, wanted.CharacterId, wanted.CharacterSkillMasterId);
    if (HasFailed(toast, raised)) co_return Refresh();
    if (wanted.Say) wanted.Say(CharacterVoiceTypes::EnhanceSkill);
    Celebrate(toast, TextImageTypes::SkillLvelUp, "スキルレベル Lv.", std::to_string(before), std::to_string(Level()));
    if (Level() >= MaxLevelOf(Skill(), *db.Characters[wanted.CharacterId])) Close();
    else Refresh();
  }

  SkillEnhanceArgs wanted;
};

class OsEnhanceController : public StepController {
 public:
  /// Without a next level there is nothing to show.
  bool Show(const OsEnhanceArgs& args) {
    characterId = args.CharacterId;
    Begin("OS強化");
    return Refresh();
  }
  void Return() { Refresh(); }

 private:
  bool Refresh() {
    auto character = db.Characters[characterId];
    auto price = PriceOfOperatingSystemLevelUp(db, *character);
    if (!character->OperatingSystemLevel || !price) return false;
    auto level = *character->OperatingSystemLevel;
    auto icon = IconOf(*character, character->Level, character->CharacterRarity);
    icon.DisableAutoGenerateParts = true;
    auto name = character->CharacterMasterId->OpetatingSystemMasterId->Name;
    Model =
        StepModel{.Lead = "すべてのスキルのレベル上限が上がります",
                  .Before = {.Icon = icon, .Name = name, .Level = fmt::format("レベル上限 ＋{}", level - 1)},
                  .After = {.Icon = icon,
                            .Name = name,
                            .Level = fmt::format("レベル上限 <color={}>＋{}</color>", UiColor::TropicalOrange, level)},
                  .Costs = CostIconsOf(db, *price),
                  .CanExecute = CanPay(db, price)};
    return true;
  }

  Task<> Enhance() override {
    auto before = Model->Before.Level, after = Model->After.Level;
    auto raised = co_await api(PostApiCharacterOperatingSystemLevelUp, characterId);
    if (HasFailed(toast, raised)) co_return void(Refresh());
    Celebrate(toast, TextImageTypes::OsLevelUp, "", before, after);
    if (!Refresh()) Close();
  }

  i64 characterId{};
};

}  // namespace

void RegisterSkillWindows(Scope& root) {
  AddWindow<SkillEnhanceController, SkillEnhanceArgs>(root, "game_ui/growth/EnhanceWindow.qml");
  AddWindow<OsEnhanceController, OsEnhanceArgs>(root, "game_ui/growth/EnhanceWindow.qml");
}
