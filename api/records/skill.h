/*
 * Ties characters to their skills and the skills to their values by level. A `CharacterSkill`
 * holds the player's level and links to `CharacterSkillMaster`, which links on to `SkillMaster`.
 * That one nests its texts, kinds and tag values, while the items for a level stand in the
 * `SkillLevelMaster` rows with the same `SkillLevelPatternMasterId`. `CoolTimeUpdateTiming` is
 * written with `::` because the field bears the name of its type, and the bare name would change
 * its meaning inside the record.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct AdditionalSkillKind; struct CharacterMaster; struct CharacterSkillMaster; struct ItemMaster;
struct OperatingSystemMaster; struct SkillDescriptionTemplate; struct SkillLevelPatternMaster; struct SkillMaster;
struct SkillTemplateTag; struct TagValue;

// A chain such as `skill.CharacterSkillMasterId->SkillMasterId->Name` meets no null pointer. If
// row 7 is missing, the first step logs it and gives an empty record; the link in there is 0, so
// the second step looks up 0 and, finding no such row, logs that too and gives an empty name.
RECORD(CharacterSkill, user, 55)
  F(i64, Id) F(ref<CharacterMaster>, CharacterMasterId) F(ref<CharacterSkillMaster>, CharacterSkillMasterId)
  F(i32, Level) END
RECORD(CharacterSkillMaster, master, 56)
  F(i64, Id) F(ref<CharacterMaster>, CharacterMasterId) F(ref<SkillMaster>, SkillMasterId) END
RECORD(OperatingSystem, user, 63)
  F(i64, Id) F(ref<OperatingSystemMaster>, OperatingSystemMasterId) F(bool, Equipped) END
RECORD(OperatingSystemLevelMaster, master, 64)
  F(i64, Id) F(i32, Level) F(ref<ItemMaster>, ItemMasterId1) F(i32, Quantity1) F(opt<ref<ItemMaster>>, ItemMasterId2)
  F(opt<i32>, Quantity2) END
RECORD(OperatingSystemMaster, master, 65) F(i64, Id) F(text, Name) F(text, Description) F(text, AssetId) END
/// Of the templates the last one counts whose `Level` has been reached, of the additional kinds all of these.
RECORD(SkillMaster, master, 66)
  F(i64, Id) F(text, Name) F(SkillTypes, Type) F(SkillKinds, Kind) F(list<one<AdditionalSkillKind>>, AdditionalKinds)
  F(i32, ResourceCost) F(i32, CoolTime) F(SkillFeatures, Features) F(i32, DefaultMaxLevel)
  F(opt<::CoolTimeUpdateTiming>, CoolTimeUpdateTiming) F(list<one<SkillDescriptionTemplate>>, DescriptionTemplates)
  F(list<one<SkillTemplateTag>>, TemplateTags) F(ref<SkillLevelPatternMaster>, SkillLevelPatternMasterId)
  F(text, DisplaySkillPowerTagName) F(text, DisplayAttacksCountTagName) F(opt<DisplayTargetTypes>, DisplayTargetType)
  F(opt<DisplayTargetRanges>, DisplayTargetRange) F(opt<DisplayTargetPriorities>, DisplayTargetPriority) END
RECORD(AdditionalSkillKind) F(i32, Level) F(AdditionalSkillKindFlags, Value) END
RECORD(SkillDescriptionTemplate) F(i32, Level) F(text, Template) END
RECORD(SkillTemplateTag)
  F(text, TagName) F(ValueInterpolationModes, InterpolationMode) F(list<one<TagValue>>, Values) END
RECORD(TagValue) F(i32, Level) F(f32, Value) END
RECORD(SkillLevelMaster, master, 67)
  F(i64, Id) F(i32, Level) F(i32, Order) F(ref<ItemMaster>, ItemMasterId) F(i32, Quantity)
  F(ref<SkillLevelPatternMaster>, SkillLevelPatternMasterId) END
RECORD(SkillLevelPatternMaster, master, 152) F(i64, Id) END

#include "api/records/end.h"
