/*
 * Checks the text that describes a skill at a given level and the short status shown with it. Two
 * helpers build a skill from a template and its tags; GetDescription then picks the template for
 * the level and puts each tag's value in place of its name in braces. The tests pin down
 * interpolation, rounding, colours and the labels that GetStatus gives.
 */
#include "game_ui/services/skill_description.h"

#include <gmock/gmock.h>

#include "api/records/skill.h"

using namespace SkillDescriptionBuilder;
using Modes = ValueInterpolationModes;

namespace {

SkillTemplateTag Tag(const char* name, Modes mode, std::vector<std::pair<i32, f32>> values) {
  SkillTemplateTag tag{.TagName = name, .InterpolationMode = mode};
  for (auto [level, value] : values) tag.Values.push_back(TagValue{.Level = level, .Value = value});
  return tag;
}

// The single template holds from level 1, so a test that wants another text later adds it itself.
SkillMaster Skill(const char* text, std::initializer_list<SkillTemplateTag> tags) {
  SkillMaster skill{.DescriptionTemplates = {{SkillDescriptionTemplate{.Level = 1, .Template = text}}}};
  for (auto& tag : tags) skill.TemplateTags.push_back(tag);
  return skill;
}

}  // namespace

TEST(SkillDescription, FillsInTheNumbersOfTheLevel) {
  // Linear values lie between their neighbours: at level 4 Power is 10 + 20 * 3 / 10 = 16. Stepped
  // ones wait for the next entry, so Hits stays 5 until level 5. Past the last entry both keep its
  // value, and a name without a tag stays as written.
  auto skill = Skill("{Power}%×{Hits}、{Power}%と{Other}", {Tag("Power", Modes::Linear, {{1, 10}, {11, 30}}),
                                                            Tag("Hits", Modes::Stepped, {{1, 5}, {5, 8}, {10, 12}})});
  EXPECT_EQ(GetDescription(skill, 4), "16%×5、16%と{Other}");
  EXPECT_EQ(GetDescription(skill, 9), "26%×8、26%と{Other}");
  EXPECT_EQ(GetDescription(skill, 20), "30%×12、30%と{Other}");

  skill.DescriptionTemplates.push_back(SkillDescriptionTemplate{.Level = 5, .Template = "強化"});
  EXPECT_EQ(GetDescription(skill, 4), "16%×5、16%と{Other}");
  EXPECT_EQ(GetDescription(skill, 5), "強化");
}

TEST(SkillDescription, RoundsTheNumberThatTheDataHold) {
  // A float can hold 0.125 and 0.375 exactly, and these ties go to the even digit. 0.135f lies
  // slightly above its decimal and goes up, 1.005f slightly below and goes down to 1.00, whose
  // zeros are dropped. The zeros of 100 must stay.
  for (auto [value, text] : std::initializer_list<std::pair<f32, const char*>>{{0.125f, "0.12"},
                                                                               {0.375f, "0.38"},
                                                                               {0.135f, "0.14"},
                                                                               {1.005f, "1"},
                                                                               {30, "30"},
                                                                               {12.5f, "12.5"},
                                                                               {100, "100"}}) {
    EXPECT_EQ(GetDescription(Skill("{N}", {Tag("N", Modes::Fixed, {{1, value}})}), 1), text);
  }
}

TEST(SkillDescription, ColoursWhatRoseOrFellWithTheLevel) {
  // The colour tells the direction of the change from level 1 to 2; a value that stays the same
  // gets no tag.
  auto skill =
      Skill("{Up} {Down} {Same}", {Tag("Up", Modes::Stepped, {{1, 100}, {2, 110}}),
                                   Tag("Down", Modes::Stepped, {{1, 3}, {2, 2}}), Tag("Same", Modes::Fixed, {{1, 7}})});
  EXPECT_EQ(GetDescription(skill, 2, true), "<color=#ff701a>110</color> <color=#00AAB9>2</color> 7");
}

TEST(SkillDescription, TellsWhomTheSkillMeetsAndWhatItCan) {
  SkillMaster skill{.Kind = SkillKinds::Attack,
                    .AdditionalKinds = {{AdditionalSkillKind{.Level = 5, .Value = AdditionalSkillKindFlags::Support}}},
                    .CoolTime = 3,
                    .Features = SkillFeatures(1 | 16 | 64),
                    .CoolTimeUpdateTiming = CoolTimeUpdateTiming::ManeuverEnd,
                    .DisplayAttacksCountTagName = "3",
                    .DisplayTargetType = DisplayTargetTypes::Friends,
                    .DisplayTargetPriority = DisplayTargetPriorities::LeftColumn};
  // Level 4 is just below the additional kind's level 5, so Support is missing here and present
  // one level later. Fields with nothing to show become two dashes, and the count "3", which names
  // no tag of the skill, is shown as it is.
  auto status = GetStatus(skill, 4);
  EXPECT_TRUE(status.HasAttackKind);
  EXPECT_FALSE(status.HasSupportKind);
  EXPECT_TRUE(GetStatus(skill, 5).HasSupportKind);
  EXPECT_EQ(status.Power, "--");
  EXPECT_EQ(status.AttackCount, "3");
  EXPECT_EQ(status.Target, "他の味方");
  EXPECT_EQ(status.TargetRange, "--");
  EXPECT_EQ(status.TargetPriority, "右列");
  EXPECT_EQ(GetStatus(skill, 4, true).Target, "他");
  EXPECT_EQ(status.CoolTime, "3行動");
  EXPECT_EQ(status.Ability, "カバー封じ/必中/防御貫通");
}
