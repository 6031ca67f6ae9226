/*
 * Works out who somebody is and how strong: a student of the player, a style from the master
 * tables or an enemy. Show takes in the entity and its limits and resets what belonged to the one
 * before. Refresh then follows the path that fits, which writes person, numbers and traits into
 * members, and publishes the working copy view as View at the end. The switches flip a flag in
 * that copy and call Refresh again, so the numbers are worked out anew.
 */
#include "game_ui/character/info_tab.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/records/battle.h"
#include "api/records/item.h"
#include "api/records/maze_run.h"
#include "api/records/module.h"
#include "api/records/quest.h"
#include "api/records/skill.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "game_ui/character/character.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/level_link/level_link.h"
#include "game_ui/party_memory/memory_detail.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/school_tactical_exercise_service.h"

namespace {

// Level 12 with a limit of 80 reads 12 in large type and /80 in small; without a limit, just the
// 12.
std::string LevelText(i32 level, opt<i32> limit) {
  return limit ? fmt::format("<size=60>{}</size><size=30>/{}</size>", level, *limit)
               : fmt::format("<size=60>{}</size>", level);
}

}  // namespace

InfoTab::InfoTab(TabNews& news) : news(news) {}

void InfoTab::Show(const CharacterDetailEntity& next, Limits nextLimits) {
  celebration.Stop();
  quiet.reset();
  isRaising = false;
  view.Gain = {};  // may still shine beside the numbers of whoever stood here before
  entity = next;
  limits = nextLimits;
  // The player's own student wins over CharacterMasterId. With neither, style stays null and
  // Refresh turns to the enemy.
  student = entity.CharacterId ? db.Characters[*entity.CharacterId] : one<Character>();
  style = student                    ? student->CharacterMasterId.Find()
          : entity.CharacterMasterId ? db.CharactersMaster[*entity.CharacterMasterId]
                                     : one<CharacterMaster>();
  // Bare means a style without somebody's values. Level and rarity must both be given to count, so
  // a level of 40 without a rarity is still bare.
  bool isBare = !student && style && !(entity.Level && entity.Rarity);
  // Fresh models put both switches back to their defaults, so a choice made for the last one shown
  // isn't carried over.
  view.AtBest = SwitchModel{.IsActive = isBare};
  view.Restricted = SwitchModel{.IsActive = student && (limits.MaxCharacterLevel || limits.FixedCharacterLevel)};
  memory = 0;
  if (isBare) {
    for (auto episode : db.EpisodesMaster) {
      if (*episode->CharacterMasterId != style->Id || !episode->RewardPackageMasterId) continue;
      auto reward = db.RewardsMaster.GetByRewardPackageMasterId[*episode->RewardPackageMasterId].First(
          [](auto& row) { return row.ThingType == ThingTypes::Memory; });
      // The first memory found among the episode rewards is kept and later ones are passed over.
      // memory stays 0 when there is none, and OpenMemoryDetailWindow then does nothing.
      if (reward && !memory) memory = reward->ThingId;
    }
  }
  view.HasMemory = memory != 0;
  Refresh();
  if (student) news.Reached(GuidePerformanceAt::CharacterDetailInfoProfile);
}

// The order of the tests matters: a student also has a style, so she must be asked for first. An
// enemy entity has to bring its Level. View is assigned last, so that nobody sees half-filled
// numbers.
void InfoTab::Refresh() {
  if (student) ShowOwned();
  else if (style) ShowStyle();
  else if (entity.EnemyMasterId) ShowEnemy(*entity.EnemyMasterId, *entity.Level);
  ShowLevelUps();
  ShowLimitBreak();
  View = view;
}

// ---- Who is shown

void InfoTab::ShowPerson(const CharacterMaster& master, CharacterRarities rarity) {
  // Kept for OpenTips, which explains the traits of whoever was shown last.
  traits = {master.Attribute, master.Type, master.RoleType, master.PositionType};
  view.Person = PersonModel{.Name = master.Name,
                            .BaseName = master.CharacterBaseMasterId->Name,
                            .Position = std::string(TextDefinition::CharacterPositionType(master.PositionType)),
                            .RarityPicture = LoadRarityHorizontalTexture(EnumToAssetId::From(rarity)),
                            .AttributePicture = LoadAttributeTexture(master.Attribute),
                            .TypePicture = LoadCharacterTypeTexture(EnumToAssetId::From(master.Type)),
                            .RolePicture = LoadRoleTexture(master.RoleType)};
}

/// Numbers are written in full, with the grade that the style has in each of them.
void InfoTab::ShowStatus(const StatusCalculateResult& result, const CharacterMaster& master) {
  // The rows go into the Status already there, so callers set view.Status first. HP has to stay
  // the first row, because ShowEnemy overwrites row 0.
  shown = result;
  auto grade = [](StatusGradeTypes rank) {
    return int(rank) ? LoadCharacterEvaluationTexture(EnumToAssetId::From(rank)) : "";
  };
  view.Status.Rows = {{"HP", ToUiString(result.Hp, true), grade(master.HpGrade)},
                      {"攻撃力", ToUiString(result.Attack, true), grade(master.AttackGrade)},
                      {"防御力", ToUiString(result.Defence, true), grade(master.DefenceGrade)},
                      {"会心率", ShareText(result.CriticalRate) + "%", grade(master.CriticalRateGrade)},
                      {"行動速度", ToUiString(result.Speed, true), grade(master.SpeedGrade)},
                      {"AP", ToUiString(result.ActionPoint, true), ""},
                      {"PP", ToUiString(result.PassivePoint, true), ""}};
}

// Empty means that no restriction applies. A fixed level replaces hers in both directions, whereas
// a maximum can just lower it: with 50, a level of 72 becomes 50 and one of 30 stays 30.
opt<i32> InfoTab::RestrictedLevel() const {
  if (!view.Restricted.IsOn) return {};
  if (limits.FixedCharacterLevel) return limits.FixedCharacterLevel;
  return std::min(*limits.MaxCharacterLevel, Now().Level);
}

// Without a restriction it takes the level from the level link, which may differ from her own.
StatusCalculateResult InfoTab::StatusNow() const {
  auto now = Now();
  auto level = RestrictedLevel();
  return status.Calculate(StatusArgsOf(db, now, level ? *level : levelLink.Retrieve(now).Level));
}

void InfoTab::ShowOwned() {
  auto now = Now();
  ShowPerson(*style, now.CharacterRarity);
  auto link = levelLink.Retrieve(now);
  auto restricted = RestrictedLevel();
  auto result = StatusNow();
  shownLevel = restricted ? *restricted : link.Level;
  // The affection limit depends on both the rarity the style began with and the one she has now.
  // Without such a row the level is shown with no maximum behind it.
  auto most = db.CharacterAffectionLimitsMaster.First(
      [&](auto& row) { return row.DefaultRarity == style->DefaultRarity && row.Rarity == now.CharacterRarity; });
  auto affection = Colored(UiColor::Fukushia, ToUiString(now.AffectionLevel));
  if (most) affection += fmt::format("/<size=30><color={}>{}", UiColor::Arsenic, ToUiString(most->MaxAffectionLevel));
  // A restricted level is shown without an upper limit. Resetting is offered when the level is
  // neither linked nor restricted, and locked while her own is still 1.
  view.Status = StatusModel{.Power = ToUiString(result.CombatPower),
                            .Level = restricted ? LevelText(*restricted, {}) : LevelText(link.Level, link.UpperLevel),
                            .Affection = affection,
                            .Link = link.Type == LevelLinkTypes::Sync            ? "Sync"
                                    : link.Type == LevelLinkTypes::Amplification ? "Amplification"
                                                                                 : "",
                            .CanReset = link.Type == LevelLinkTypes::None && !restricted,
                            .IsResetLocked = now.Level <= 1};
  ShowStatus(result, *style);
}

void InfoTab::ShowStyle() {
  // These values stand for a bare style with AtBest off. The branches below overwrite them with
  // somebody's values or with the best that can be reached.
  StatusCalculateArgs::Character args{.CharacterMasterId = style->Id,
                                      .Level = 1,
                                      .AffectionLevel = db.CharacterAffectionLevelsMaster.MinLevel(),
                                      .CharacterRarity = style->DefaultRarity,
                                      .IsActuatorStatusIgnored = true};
  auto limitOf = [&](CharacterRarities rarity) {
    return db.CharacterLevelLimitsMaster.GetByCharacterRarity[rarity]->MaxLevel;
  };
  bool isSomebodys = entity.Level && entity.Rarity;
  if (isSomebodys) {
    args.Level = *entity.Level;
    args.CharacterRarity = *entity.Rarity;
    args.AffectionLevel = entity.AffectionLevel ? *entity.AffectionLevel : 1;
    args.EquipmentLevel = entity.EquipmentLevel;
    args.IsActuatorStatusIgnored = bool(entity.EquipmentLevel);
    for (auto& skill : db.CharacterSkillsMaster.GetByCharacterMasterId[style->Id]) {
      auto known = std::ranges::find(entity.CharacterSkills, i64(skill->SkillMasterId),
                                     [](auto& row) { return row->SkillMasterId; });
      // A skill that the entity doesn't list counts as level 1. Three skills, two of them listed
      // at 5 and 3, add 5 + 3 + 1 = 9.
      args.TotalSkillLevel += known == entity.CharacterSkills.end() ? 1 : (*known)->Level;
    }
    for (auto& module : entity.CharacterModules) {
      args.Modules.push_back(
          ::Module{.ModuleMasterId = module->ModuleMasterId, .Tier = module->Tier, .Level = module->Level});
      for (auto& gear : module->ModuleGears) {
        args.ModuleGears.push_back(ModuleGear{.ModuleGearEffectMasterId = gear->ModuleGearEffectMasterId,
                                              .ModuleGearItemMasterId = gear->ModuleGearItemMasterId});
      }
    }
  } else if (view.AtBest.IsOn) {
    for (auto step : db.CharacterLimitBreaksMaster) {
      if (step->DefaultRarity != style->DefaultRarity || step->Rarity < args.CharacterRarity) continue;
      // Climbs to one above the highest step of her default rarity. Steps with the values 3, 4 and
      // 5 lead from 3 to 6 in any row order, as those below the rarity reached are skipped.
      args.CharacterRarity = static_cast<CharacterRarities>(int(step->Rarity) + 1);
    }
    // Has to follow the loop, since the maximum level belongs to the rarity reached there.
    args.Level = limitOf(args.CharacterRarity);
    auto most = db.CharacterAffectionLimitsMaster.First(
        [&](auto& row) { return row.DefaultRarity == style->DefaultRarity && row.Rarity == args.CharacterRarity; });
    if (most) args.AffectionLevel = most->MaxAffectionLevel;
  }
  ShowPerson(*style, args.CharacterRarity);
  auto result = status.Calculate(args);
  auto limit = limitOf(args.CharacterRarity);
  // Without somebody's values the power comes ready from the master record. Level is then either 1
  // or the limit, and the comparison tells which of the two applies; the status rows still use
  // result.
  auto power = isSomebodys ? result.CombatPower : args.Level == limit ? style->MaxCombatPower : style->MinCombatPower;
  view.Status = StatusModel{.Power = ToUiString(power),
                            .Level = LevelText(args.Level, isSomebodys ? opt<i32>() : opt<i32>(limit)),
                            .Affection = Colored(UiColor::Fukushia, ToUiString(args.AffectionLevel))};
  ShowStatus(result, *style);
}

void InfoTab::ShowEnemy(i64 enemyId, i32 level) {
  auto enemy = db.EnemiesMaster[enemyId];
  traits = {enemy->Attribute, enemy->Type, enemy->RoleType, {}};
  view.Person = PersonModel{.BaseName = enemy->Name,
                            .RarityPicture = LoadRarityHorizontalTexture(EnumToAssetId::From(enemy->Rarity)),
                            .AttributePicture = LoadAttributeTexture(enemy->Attribute),
                            .TypePicture = LoadCharacterTypeTexture(EnumToAssetId::From(enemy->Type)),
                            .RolePicture = LoadRoleTexture(enemy->RoleType),
                            .IsEnemy = true};
  auto result = status.Calculate(StatusCalculateArgs::Enemy{.EnemyMasterId = enemyId, .Level = level});
  view.Status = StatusModel{.Power = ToUiString(result.CombatPower), .Level = LevelText(level, {})};
  // A temporary record to carry the enemy's grades, as ShowStatus reads nothing else from it.
  ShowStatus(result, CharacterMaster{.HpGrade = enemy->HpGrade,
                                     .AttackGrade = enemy->AttackGrade,
                                     .DefenceGrade = enemy->DefenseGrade,
                                     .SpeedGrade = enemy->SpeedGrade,
                                     .CriticalRateGrade = enemy->CriticalRateGrade});
  // How much the strongest of the exercise can take remains to be found out.
  if (limits.QuestMasterId && exercises.IsMaxDifficulty(*limits.QuestMasterId)) {
    // Must come after ShowStatus, which rewrites the rows. Just the text changes; shown keeps the
    // calculated HP.
    view.Status.Rows[0].Value = "-";
  }
}

void InfoTab::SwitchAtBest() {
  view.AtBest.IsOn = !view.AtBest.IsOn;
  Refresh();
}
void InfoTab::SwitchRestricted() {
  // Cleared as in Show, since the level on view is about to change. Refresh then also settles anew
  // whether CanReset holds.
  isRaising = false;
  view.Restricted.IsOn = !view.Restricted.IsOn;
  Refresh();
}

// ---- Where else it leads

Task<> InfoTab::OpenLevelLinkWindow() {
  auto body = fmt::format(
      "<size=54><color={}>レベルリンク中\n</"
      "color><size=10><br><size=40>レベルリンクに設定中のキャラクターは\nレベルアップが制限されます",
      UiColor::Azure);
  if (co_await Ask(navigator, std::move(body), {.Ok = "レベルリンク", .Cancel = "閉じる"})) {
    co_await MoveTo(navigator, LevelLinkArgs{});
  }
}

Task<> InfoTab::OpenMemoryDetailWindow() {
  if (memory) co_await Open(navigator, MemoryDetailWindowArgs{memory}, IGameNavigator::DoNotCloseExisting);
}

Task<> InfoTab::OpenTips(ByName<CharacterTips> kind) {
  using enum CharacterTips;
  // The reports wait until the tips call has finished; a kind other than these three reports
  // nothing.
  co_await OpenCharacterTips(navigator, kind, traits);
  if (kind == Attribute) news.Reached(GuidePerformanceAt::CharacterCompleteAttribute);
  if (kind == Type) news.Reached(GuidePerformanceAt::CharacterCompleteType);
  if (kind == Role) news.Reached(GuidePerformanceAt::CharacterCompleteRole);
}
