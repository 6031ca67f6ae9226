#pragma once

#include <string>
#include <vector>

#include "base/fields.h"
#include "game_ui/icons/icon_args.h"

class IMemoryDB;
struct SkillAndLevel;

/// One student at a glance: what she is, how strong, and what her skills do. `CharacterPreview.qml` shows it.
struct CharacterPreview {
  struct Skill {
    IconArgs Icon;
    std::string SkillKind, Cost, Ct, Power, Hit, Target, TargetPriority, TargetRange, Feature;
    FIELDS(Icon, SkillKind, Cost, Ct, Power, Hit, Target, TargetPriority, TargetRange, Feature)
  };
  bool IsEmpty = true;
  std::string BaseName, Name, Position;
  std::string TypePicture, AttributePicture, RolePicture;
  std::string HpRank, AttackRank, DefenseRank, CriticalRank, Ap, Pp;
  std::vector<Skill> Skills;
  FIELDS(IsEmpty, BaseName, Name, Position, TypePicture, AttributePicture, RolePicture, HpRank, AttackRank, DefenseRank,
         CriticalRank, Ap, Pp, Skills)
};

/// One of the player's own, with the skill levels that the player has reached.
CharacterPreview PreviewOf(const IMemoryDB& db, i64 characterId);
/// Somebody else's. Skills that are not named are at their first level.
CharacterPreview PreviewOf(const IMemoryDB& db, i64 characterMasterId, const list<one<SkillAndLevel>>& skills);
