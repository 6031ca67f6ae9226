/*
 * Turns battle events into blocks of log text. Each Describe fills a fixed layout, where LineOf
 * names a pawn from the master data and LinesOf lists the pawns of a targeting event. Nothing is
 * kept between calls and nothing is logged here: HitDirector and SkillDirector ask for the text
 * only in debug mode and write it themselves.
 */
#include "battle/directors/event_lines.h"

#include <algorithm>

#include <fmt/core.h>

namespace {

constexpr std::string_view Rule = "------------------------------\n";

// Gives name, team and data id, or the team alone when the master data does not list the pawn. A
// master record without an Id is passed over, so two missing Ids do not count as a match.
std::string LineOf(const one<PawnView>& pawn, const MasterDataView& data) {
  auto team = name_of(pawn->Team);
  auto known = std::ranges::find_if(data.Pawns, [&](auto& master) { return master->Id && master->Id == pawn->Id; });
  if (known == data.Pawns.end()) return team;
  return fmt::format("{} - {} - {}", std::string_view((*known)->Name), team, (*known)->DataId->Value);
}

// The member pointer chooses which half of a target is listed, its Pawn or its Interceptor, so
// that one loop serves both. Targets without that half are left out; if no line remains, the text
// reads, for example, "No interceptors present".
std::string LinesOf(std::string_view title, const std::vector<one<PawnViewAndInterceptor>>& targets,
                    one<PawnView> PawnViewAndInterceptor::* member, const MasterDataView& data) {
  std::string lines;
  for (auto& target : targets) {
    if ((*target).*member) lines += LineOf((*target).*member, data) + "\n";
  }
  return fmt::format("{}:\n{}", title, lines.empty() ? fmt::format("No {} present\n", title) : lines);
}

}  // namespace

std::string Describe(const PawnReceivedDamageEvent& event, const MasterDataView& data) {
  return fmt::format(
      "PawnReceivedDamageEvent - Data:\n{0}Damage source: {1}\nDamage target: {2}\n{3}\n{0}{4}\n{5}", Rule,
      LineOf(event.SourcePawn, data), LineOf(event.Pawn, data),
      event.OriginalPawn ? "Damage original target: " + LineOf(event.OriginalPawn, data) : "No original target present",
      fmt::format("Damage amount: {}", event.HpDamageAmount),
      event.ShieldDamageAmount ? fmt::format("Shield damage amount: {}", *event.ShieldDamageAmount)
                               : "No shield damage present");
}

std::string Describe(const PawnReceivedHealingEvent& event, const MasterDataView& data) {
  return fmt::format(
      "PawnReceivedHealingEvent - Data:\n{0}Damage source: {1}\nDamage target: {2}\n{0}Healing amount: {3}", Rule,
      LineOf(event.SourcePawn, data), LineOf(event.Pawn, data), event.HealingAmount);
}

std::string Describe(const PawnsAreTargetedEvent& event, const MasterDataView& data, const SkillMasterView& skill,
                     const SkillTargetGroupView& group, const VfxSettings* effect) {
  auto text = fmt::format("PawnsAreTargetedEvent - Data:\n{0}Skill: {1} - {2}\n{0}TargetedBy: {3}\n{0}", Rule,
                          std::string_view(skill.Name), skill.Id->Value, LineOf(event.TargetedBy, data));
  text += LinesOf("targets", event.Targets, &PawnViewAndInterceptor::Pawn, data);
  text += fmt::format("{}", Rule);
  text += LinesOf("interceptors", event.Targets, &PawnViewAndInterceptor::Interceptor, data);
  text += fmt::format("{}", Rule);
  // An asset name that is not set is written as "Empty", as in "MotionName: Empty", so that it is
  // not taken for a broken line.
  auto add = [&](std::string_view name, std::string_view value) {
    text += fmt::format("{}: {}\n", name, value.empty() ? "Empty" : value);
  };
  add("VfxAssetId", group.VfxAssetId);
  add("MotionName", group.MotionName);
  add("CutInAssetId", group.CutInAssetId);
  add("CameraAssetId", group.CameraAssetId);
  add("VoiceAssetId", group.VoiceAssetId);
  add("SubsequentMotionName", group.SubsequentMotionName);
  add("MotionActionOverride", group.MotionActionOverride);
  text += fmt::format("ShowExtraSkillVfx: {}\n{}", group.ShowExtraSkillVfx, Rule);
  return text + (effect ? fmt::format("VfxTargetOverride:\nOverride: {}\nOffset: {}", name_of(effect->Target),
                                      name_of(effect->Offset))
                        : "No VfxTargetOverride present");
}
