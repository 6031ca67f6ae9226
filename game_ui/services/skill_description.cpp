/*
 * Turns a skill's master data and a level into the strings that screens show. GetDescription fills
 * the numbers of the level into a text template, and GetStatus gathers kinds, power, cost, targets
 * and cool time into a SkillDisplayStatus, from which KindLine makes its coloured line. Both take
 * their numbers from ValueOf, which reads a tag's rows in the way its interpolation mode asks, and
 * from Written, which shortens them. Whatever has no value is shown as dashes.
 */
#include "game_ui/services/skill_description.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/records/skill.h"
#include "base/text_format.h"
#include "base/words.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/ui_color.h"

namespace {

// ---- Numbers

/// The last row of a table that a level has reached. None if it has reached no row.
template <class Row>
const Row* Reached(const list<one<Row>>& rows, i32 level) {
  // The search runs from the end, so rows must be sorted by rising level. With rows at 1, 5 and
  // 10, level 7 finds the row of 5.
  auto last = std::find_if(rows.rbegin(), rows.rend(), [&](auto& row) { return row->Level <= level; });
  return last == rows.rend() ? nullptr : &**last;
}

// Goes in a straight line from the last row reached to the first one above. With 100 at level 1
// and 200 at level 11, level 6 is half way and gives 150. Below the first row its value holds,
// past the last row that one's, and without rows the result is 0.
float Interpolated(const list<one<TagValue>>& values, i32 level) {
  auto* lower = Reached(values, level);
  auto next = std::ranges::find_if(values, [&](auto& value) { return value->Level > level; });
  if (next == values.end()) return lower ? lower->Value : 0;
  auto& upper = **next;
  if (!lower) return upper.Value;
  // The divisor is above zero, since the upper row lies above the level and the lower one does
  // not.
  float part = static_cast<float>(level - lower->Level) / static_cast<float>(upper.Level - lower->Level);
  return lower->Value + (upper.Value - lower->Value) * std::clamp(part, 0.0f, 1.0f);
}

// A stepped tag that has reached no row falls through to the first row's value, as do the modes
// without a case of their own.
float ValueOf(const SkillTemplateTag& tag, i32 level) {
  switch (tag.InterpolationMode) {
    case ValueInterpolationModes::Linear: return Interpolated(tag.Values, level);
    case ValueInterpolationModes::Stepped:
      if (auto* value = Reached(tag.Values, level)) return value->Value;
      break;
    default: break;
  }
  return tag.Values.empty() ? 0 : tag.Values.front()->Value;
}

/// A number with up to two decimals.
std::string Written(float value) {
  // The two fixed decimals ensure a point at which the cutting of zeros stops: "12.50" becomes
  // "12.5", and "100.00" becomes "100." and then "100", not "1".
  auto text = fmt::format("{:.2f}", value);
  text.resize(text.find_last_not_of('0') + 1);
  if (text.ends_with('.')) text.pop_back();
  // A tiny negative such as -0.001 is rounded to "-0.00" and would be left as "-0".
  return text == "-0" ? "0" : text;
}

/// The value at a level, in the colour of its change since the level before.
std::string Compared(const SkillTemplateTag& tag, i32 level) {
  float now = ValueOf(tag, level), before = ValueOf(tag, level - 1);
  auto text = Written(now);
  // Compares the written texts and not the floats, so that a change too small to be seen gets no
  // colour.
  if (text == Written(before)) return text;
  return Colored(now > before ? UiColor::TropicalOrange : UiColor::Turquoise, text);
}

// A name without a matching tag is returned as it stands, so the field may also hold plain text.
std::string TagText(const SkillMaster& skill, std::string_view name, i32 level) {
  if (name.empty()) return "--";
  auto tag = std::ranges::find_if(skill.TemplateTags, [&](auto& tag) { return tag->TagName == name; });
  return tag == skill.TemplateTags.end() ? std::string(name) : Written(ValueOf(**tag, level));
}

// ---- Whom a skill meets

template <class E>
struct Name {
  E Value;
  const char *Long, *Short;
};
constexpr Name<DisplayTargetTypes> Targets[] = {
    {DisplayTargetTypes::Self, "自分", "自"},
    {DisplayTargetTypes::SelfAndFriends, "味方", "味"},
    {DisplayTargetTypes::Enemies, "敵", "敵"},
    {DisplayTargetTypes::Friends, "他の味方", "他"},
    {DisplayTargetTypes::SelfAndFriendsAndEnemies, "敵味方", "全"},
};
constexpr Name<DisplayTargetRanges> Ranges[] = {
    {DisplayTargetRanges::OnePawn, "単体", "単"},  {DisplayTargetRanges::TwoPawns, "2体", "2"},
    {DisplayTargetRanges::ThreePawns, "3体", "3"}, {DisplayTargetRanges::FourPawns, "4体", "4"},
    {DisplayTargetRanges::AllPawns, "全体", "全"}, {DisplayTargetRanges::Line, "横一列", "横"},
    {DisplayTargetRanges::Column, "前後列", "縦"},
};
/// Players face the other side, so left and right change places.
constexpr Name<DisplayTargetPriorities> Priorities[] = {
    {DisplayTargetPriorities::FrontLine, "前列", "前"},   {DisplayTargetPriorities::BackLine, "後列", "後"},
    {DisplayTargetPriorities::LeftColumn, "右列", "右"},  {DisplayTargetPriorities::CenterColumn, "中央列", "中"},
    {DisplayTargetPriorities::RightColumn, "左列", "左"},
};

// A missing value equals no entry of the table and ends as a dash, like a value that the table
// lacks.
template <class E, std::size_t N>
std::string Called(const Name<E> (&names)[N], const opt<E>& value, bool useShort) {
  auto name = std::ranges::find_if(names, [&](auto& name) { return value == opt<E>(name.Value); });
  if (name == std::end(names)) return useShort ? "-" : "--";
  return useShort ? name->Short : name->Long;
}

// A cool time of 3 reads "3ターン" when it is counted at the end of turns, else "3行動". Zero, or no
// timing, gives dashes.
std::string CoolTimeOf(const SkillMaster& skill) {
  if (!skill.CoolTime || !skill.CoolTimeUpdateTiming) return "--";
  bool isByTurns = *skill.CoolTimeUpdateTiming == CoolTimeUpdateTiming::TurnEnd;
  return std::to_string(skill.CoolTime) + (isByTurns ? "ターン" : "行動");
}

std::string AbilitiesOf(SkillFeatures features) {
  static constexpr Words<SkillFeatures> Labels{{
      {SkillFeatures::DoesNotTriggerProtection, "カバー封じ"},
      {SkillFeatures::IgnoresGuard, "ガード無視"},
      {SkillFeatures::HasExecutionRestriction, "同時発動制限"},
      {SkillFeatures::PreemptiveAttack, "先制攻撃"},
      {SkillFeatures::SureHit, "必中"},
      {SkillFeatures::RequiresCharging, "チャージ"},
      {SkillFeatures::PenetratesDefense, "防御貫通"},
  }};
  std::string text;
  // Labels follow the order of the table, not that of the flag bits, with a slash before each but
  // the first.
  for (auto& [feature, label] : Labels.Rows) {
    if (Has(features, feature)) text.append(text.empty() ? "" : "/").append(label);
  }
  return text.empty() ? "--" : text;
}

}  // namespace

std::string SkillDescriptionBuilder::GetDescription(const SkillMaster& skill, i32 level, bool isAfterSkill) {
  auto* reached = Reached(skill.DescriptionTemplates, level);
  if (!reached) return "";
  std::string text(reached->Template);
  // Each tag replaces its name in braces wherever it occurs. Braces that match no tag stay in the
  // text.
  for (auto& tag : skill.TemplateTags) {
    auto number = isAfterSkill ? Compared(*tag, level) : Written(ValueOf(*tag, level));
    ReplaceAll(text, "{" + std::string(tag->TagName) + "}", number);
  }
  return text;
}

SkillDisplayStatus SkillDescriptionBuilder::GetStatus(const SkillMaster& skill, i32 level, bool useShort) {
  auto kinds = FlagOf(skill.Kind);
  // Kinds add up: every row reached counts, not just the last.
  for (auto& more : skill.AdditionalKinds) {
    if (more->Level <= level) kinds = kinds | more->Value;
  }
  return {
      .HasAttackKind = Has(kinds, AdditionalSkillKindFlags::Attack),
      .HasSupportKind = Has(kinds, AdditionalSkillKindFlags::Support),
      .HasInterferenceKind = Has(kinds, AdditionalSkillKindFlags::Interference),
      .HasRecoveryKind = Has(kinds, AdditionalSkillKindFlags::Recovery),
      .Power = TagText(skill, skill.DisplaySkillPowerTagName, level),
      .AttackCount = TagText(skill, skill.DisplayAttacksCountTagName, level),
      .Cost = ToUiString(skill.ResourceCost),
      .Target = Called(Targets, skill.DisplayTargetType, useShort),
      .TargetRange = Called(Ranges, skill.DisplayTargetRange, useShort),
      .TargetPriority = Called(Priorities, skill.DisplayTargetPriority, useShort),
      .CoolTime = CoolTimeOf(skill),
      .Ability = AbilitiesOf(skill.Features),
  };
}

std::string SkillDescriptionBuilder::KindLine(const SkillDisplayStatus& status) {
  auto word = [](const char* kind, bool isOwn) {
    return Colored(isOwn ? UiColor::White : UiColor::WildBlueYonder, kind);
  };
  // All four words are written for every skill and differ in colour alone, so they keep their
  // places. The spaces belong to the words.
  return word("攻撃 ", status.HasAttackKind) + word("補助 ", status.HasSupportKind) +
         word("回復 ", status.HasRecoveryKind) + word("妨害", status.HasInterferenceKind);
}
