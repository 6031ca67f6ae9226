/*
 * Lists the skills of an owned student, of a style the player only looks at, or of an enemy, and
 * details the selected one. Show decides which of the three it is through `student` and `style`;
 * with neither, it is an enemy. Skills then gathers rows and levels, and Refresh turns them into
 * the published model, together with the operating system from OsOf. Choosing an icon, switching
 * the preview and coming back from an enhancing window all run Refresh again.
 */
#include "game_ui/character/skill_tab.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/records/battle.h"
#include "api/records/character.h"
#include "api/records/maze_run.h"
#include "api/records/quest.h"
#include "api/records/skill.h"
#include "api/store/memory_db.h"
#include "game_ui/character/character.h"
#include "game_ui/growth/growth.h"
#include "game_ui/help/help.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/services/character_operating_system_service.h"
#include "game_ui/services/character_skill_service.h"
#include "game_ui/services/skill_description.h"
#include "game_ui/tutorial_guide/guide.h"

namespace {

constexpr i32 LevelsByOperatingSystem = 5;
constexpr auto IsHighest = "最大レベルです";
constexpr Words<SkillTypes> CostTitles{
    {{SkillTypes::Active, "消費AP"}, {SkillTypes::Passive, "消費PP"}, {SkillTypes::Extra, "消費ポイント"}}};

/// A character's icon shows the last kind that has been opened, an enemy's all of them.
AdditionalSkillKindFlags KindsOf(const SkillMaster& skill, i32 level, bool isEnemy) {
  auto kinds = AdditionalSkillKindFlags::None;
  for (auto& kind : skill.AdditionalKinds) {
    // The last matching row wins for a character, so the order of the rows matters. With kinds at
    // levels 1 and 11, level 12 gives a character the second alone and an enemy both; level 5
    // gives either of them the first.
    if (kind->Level <= level) kinds = isEnemy ? kinds | kind->Value : kind->Value;
  }
  return kinds;
}

}  // namespace

void SkillTab::Show(const CharacterDetailEntity& next) {
  entity = next;
  student = entity.CharacterId ? db.Characters[*entity.CharacterId] : one<Character>();
  style = student                    ? student->CharacterMasterId.Find()
          : entity.CharacterMasterId ? db.CharactersMaster[*entity.CharacterMasterId]
                                     : one<CharacterMaster>();
  // The preview is offered just for a style that isn't owned and comes without skills of its own.
  // It starts switched off with each Show.
  atBest = PreviewModel{.IsActive = !student && style && entity.CharacterSkills.IsMissing()};
  selected = 0;
  Refresh();
  if (student) news.Reached(GuidePerformanceAt::CharacterSkill);
}

std::vector<SkillTab::Skill> SkillTab::Skills() const {
  std::vector<Skill> all;
  // Without a style the entity must name an enemy, as its id is dereferenced here.
  if (!style) {
    for (auto& row : db.EnemySkillsMaster.GetByEnemyMasterId[*entity.EnemyMasterId]) {
      all.push_back({row->Id, row->SkillMasterId.Find(), row->Level});
    }
    return all;
  }
  for (auto& row : db.CharacterSkillsMaster.GetByCharacterMasterId[style->Id]) {
    // Level 1 holds unless one of the branches below finds or sets another.
    Skill skill{row->Id, row->SkillMasterId.Find(), 1};
    if (student) {
      if (auto reached = db.CharacterSkills.Naming(ref<CharacterSkillMaster>(row->Id)).First()) {
        skill.Level = reached->Level;
      }
      skill.MaxLevel = MaxLevelOf(*skill.Master, *student);
    } else if (atBest.IsActive) {
      skill.MaxLevel = skill.Master->DefaultMaxLevel;
      if (atBest.IsOn) {
        // A default maximum of 10 becomes 15 from Ssr upwards, and Level follows it. With the
        // preview off, Level stays 1 beside a maximum of 10.
        if (style->DefaultRarity >= CharacterRarities::Ssr) skill.MaxLevel += LevelsByOperatingSystem;
        skill.Level = skill.MaxLevel;
      }
    } else {
      for (auto& known : entity.CharacterSkills) {
        // These levels came with the entity; no maximum is set for them, and none is looked up.
        if (known->SkillMasterId == row->SkillMasterId) skill.Level = known->Level;
      }
    }
    all.push_back(std::move(skill));
  }
  return all;
}

void SkillTab::Refresh() {
  auto all = Skills();
  // Keeps the index inside a list that may have become shorter: index 3 among three skills becomes
  // 2. The check for an empty list is needed because its size less one would wrap round.
  selected = std::min(selected, all.empty() ? 0 : all.size() - 1);
  Model model{.Os = OsOf(), .AtBest = atBest};
  for (auto& skill : all) {
    IconArgs icon{.Id = skill.RowId,
                  .MainArgs = IconSkillArgs{.SkillType = skill.Master->Type,
                                            .SkillKind = skill.Master->Kind,
                                            .AdditionalSkillKindFlag = KindsOf(*skill.Master, skill.Level, !style),
                                            .Level = skill.Level}};
    // The number of icons so far is the index of the one about to be added.
    if (model.Icons.size() == selected) icon.OverlayArgs.Flags = IconOverlayFlags::Select;
    model.Icons.push_back(std::move(icon));
  }
  // Published without a detail, since there is no all[selected] to read.
  if (all.empty()) return void(View = std::move(model));

  auto& [row, skill, level, maxLevel] = all[selected];
  auto status = SkillDescriptionBuilder::GetStatus(*skill, level);
  auto levelText = fmt::format("<size=64>{}</size>", level);
  if (maxLevel) levelText += fmt::format("<size=34>/{}</size>", maxLevel);
  // Only an owned student can rise. This looks at the level and not at the cost, so the window can
  // be opened without the badge, which also asks the skill service.
  bool canRise = student && level < maxLevel;
  model.Detail = {
      .Type = std::string(TextDefinition::SkillType(skill->Type)),
      .Level = levelText,
      .Name = skill->Name,
      .Kinds = SkillDescriptionBuilder::KindLine(status),
      .Description = SkillDescriptionBuilder::GetDescription(*skill, level),
      .Power = status.Power,
      .HitCount = status.AttackCount,
      .CostTitle = std::string(CostTitles(skill->Type)),
      .Cost = status.Cost,
      .Target = status.Target,
      .Range = status.TargetRange,
      .Priority = status.TargetPriority,
      .CoolTime = status.CoolTime,
      .Trait = status.Ability,
      .CanGrow = bool(student),
      .CanExecute = canRise,
      .HasBadge = canRise && skills.CanEnhanceCharacterSkill(skill->SkillLevelPatternMasterId, opt<i32>(level))};
  View = std::move(model);
}

SkillTab::OsModel SkillTab::OsOf() const {
  // Answers an inactive model for enemies, for other default rarities, and for a style that isn't
  // owned while its preview is off.
  if (!style || style->DefaultRarity != CharacterRarities::Ssr || (!student && !atBest.IsOn)) return {};
  OsModel model{.IsActive = true, .IsMaxLevel = true, .Name = style->OpetatingSystemMasterId->Name};
  // These values serve the preview; an owned student replaces both.
  auto rarity = CharacterRarities::LrPlus5;
  i32 level = 1;
  if (student) {
    rarity = student->CharacterRarity;
    level = *student->OperatingSystemLevel;
    model.CanEnhance = true;
    model.IsLocked = rarity < CharacterRarities::Lr;
    model.IsMaxLevel = operatingSystems.IsMaxLevel(*student);
    model.HasBadge = !model.IsLocked && !model.IsMaxLevel && operatingSystems.CanLevelUp(*student);
  } else {
    // One more than the highest row: if that is 9, the preview shows level 10. An empty table
    // leaves 1.
    for (auto row : db.OperatingSystemLevelsMaster) level = std::max(level, row->Level + 1);
  }
  model.Level = fmt::format("Lv.{}", level);
  model.Icon = {.MainArgs = IconCharacterArgs{.CharacterRarity = rarity, .AssetId = style->AssetId},
                .DisableAutoGenerateParts = true};
  return model;
}

void SkillTab::SelectIcon(std::size_t index) {
  // Any index will do, as Refresh brings it back into range.
  selected = index;
  Refresh();
}
void SkillTab::SwitchAtBest() {
  atBest.IsOn = !atBest.IsOn;
  Refresh();
}

Task<> SkillTab::OpenSkillEnhance() {
  // CanExecute is true only with an owned student, so student->Id can be read below.
  if (!View->Detail.CanExecute) co_return toast.ThrowWarning(IsHighest);
  co_await Open(navigator,
                SkillEnhanceArgs{.CharacterId = student->Id,
                                 .CharacterSkillMasterId = Skills()[selected].RowId,
                                 .Say = [this](CharacterVoiceTypes line) { news.Says(line); }},
                IGameNavigator::DoNotCloseExisting);
  Refresh();
  news.Grown();
}
Task<> SkillTab::OpenOsEnhance() {
  if (View->Os.IsLocked) co_return toast.ThrowWarning("専用OSはレアリティLRから選択できます");
  // The preview has IsMaxLevel set, so it stops here, before student->Id is needed.
  if (View->Os.IsMaxLevel) co_return toast.ThrowWarning(IsHighest);
  co_await Open(navigator, OsEnhanceArgs{student->Id}, IGameNavigator::DoNotCloseExisting);
  Refresh();
  news.Grown();
}
Task<> SkillTab::OpenOsHelp() { return OpenHelpWindow(navigator, GameGuideTypes::OS); }
