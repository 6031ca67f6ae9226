/*
 * Gathers what a preview of a character shows: names, pictures, ranks and skills. Both forms of
 * PreviewOf go through ContentOf, which reads the master data, and differ in where the skill
 * levels come from: the player's own records or a list handed in. SkillOf then works out the
 * figures of a skill at its level.
 */
#include "game_ui/organization/character_preview.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/records/maze_run.h"
#include "api/records/skill.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/text_format.h"
#include "base/words.h"
#include "game_ui/services/skill_description.h"

namespace {

// The grade is the index into the table, so 5 gives S; a grade outside of it reads as a dash.
std::string RankOf(StatusGradeTypes grade) {
  constexpr const char* Ranks[] = {"-", "D", "C", "B", "A", "S"};
  auto place = static_cast<std::size_t>(grade);
  return Ranks[place < std::size(Ranks) ? place : 0];
}

std::string PositionOf(CharacterPositionTypes position) {
  switch (position) {
    case CharacterPositionTypes::Front: return "前衛";
    case CharacterPositionTypes::Back: return "後衛";
    case CharacterPositionTypes::FrontBack: return "前/後";
    default: return "-";
  }
}

CharacterPreview::Skill SkillOf(const CharacterSkillMaster& row, i32 level) {
  auto skill = row.SkillMasterId.Find();
  auto status = SkillDescriptionBuilder::GetStatus(*skill, level, true);
  return {.Icon = {.Id = row.Id, .MainArgs = IconSkillArgs{.SkillType = skill->Type, .SkillKind = skill->Kind}},
          .SkillKind = SkillDescriptionBuilder::KindLine(status),
          .Cost = status.Cost,
          .Ct = status.CoolTime,
          .Power = status.Power,
          .Hit = status.AttackCount,
          .Target = status.Target,
          .TargetPriority = status.TargetPriority,
          .TargetRange = status.TargetRange,
          .Feature = status.Ability};
}

// The source of the levels is passed in as a function, called once for each skill of the
// character. An id without a master row gives a default preview, without IsEmpty being set to
// false.
template <class LevelOf>
CharacterPreview ContentOf(const IMemoryDB& db, ref<CharacterMaster> id, LevelOf levelOf) {
  auto master = id.Find();
  if (!master) return {};
  CharacterPreview preview{
      .IsEmpty = false,
      .BaseName = master->CharacterBaseMasterId->Name,
      .Name = master->Name,
      .Position = PositionOf(master->PositionType),
      .TypePicture = AcquireCharacterTypeTextureKey(EnumToAssetId::From(master->Type)),
      .AttributePicture = AcquireAttributeTextureKey(master->Attribute),
      .RolePicture = AcquireRoleTextureKey(master->RoleType),
      .HpRank = RankOf(master->HpGrade),
      .AttackRank = RankOf(master->AttackGrade),
      .DefenseRank = RankOf(master->DefenceGrade),
      .CriticalRank = RankOf(master->CriticalRateGrade),
      .Ap = ToUiString(master->ActionPoint),
      .Pp = ToUiString(master->PassivePoint),
  };
  // Levels below 1 are raised to 1, so a skill at level 0 is described as it would be at its first
  // level.
  for (auto& skill : db.CharacterSkillsMaster.Naming(master))
    preview.Skills.push_back(SkillOf(*skill, std::max(1, levelOf(*skill))));
  return preview;
}

}  // namespace

CharacterPreview PreviewOf(const IMemoryDB& db, i64 characterId) {
  auto character = ref<Character>(characterId).Find();
  auto skills = db.CharacterSkills.Naming(character->CharacterMasterId);
  // The player's records are matched by the id of the character's skill row, not by the skill that
  // the row refers to.
  return ContentOf(db, character->CharacterMasterId, [&](const CharacterSkillMaster& skill) {
    return skills.First([&](auto& own) { return own.CharacterSkillMasterId == skill.Id; })->Level;
  });
}

// Works without a character of the player's own: the id is that of the master row, and levels are
// matched by SkillMasterId.
CharacterPreview PreviewOf(const IMemoryDB& db, i64 characterMasterId, const list<one<SkillAndLevel>>& skills) {
  return ContentOf(db, characterMasterId, [&](const CharacterSkillMaster& skill) {
    auto own = std::ranges::find_if(skills, [&](auto& own) { return own->SkillMasterId == skill.SkillMasterId; });
    // A skill that the list doesn't name is shown at level 1.
    return own == skills.end() ? 1 : (*own)->Level;
  });
}
