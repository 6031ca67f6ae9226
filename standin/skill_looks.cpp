/*
 * Turns a skill and its user into the names of motions, effects, voice and camera. LookOf fills in
 * what depends on the type of skill, then leaves attacks to Attack and the effects of other kinds
 * to HelpOf. The face across the screen is chosen last, since it depends on the motion picked
 * before.
 */
#include "standin/skill_looks.h"

#include <algorithm>
#include <string>

#include "api/records/skill.h"

namespace standin::contest {

namespace {

// Factor that leaves room for the club in a look's id. Clubs must stay between 0 and 9, or two
// looks would share one id.
constexpr i64 Clubs = 10;
constexpr int MostBlows = 3, MostCasts = 2;

bool IsFromAfar(const Fighter& user) { return user.view.Type == CharacterTypes::Energy; }

std::string HelpOf(const Skill& skill) {
  if (skill.master->Kind == SkillKinds::Recovery) return "Heal";
  if (skill.master->Kind == SkillKinds::Interference) return "Hinder";
  return ValueOf(skill, "シールド") > 0 ? "Cover" : "Cheer";
}

void Attack(SkillTargetGroupView& look, const Skill& skill, const Fighter& user) {
  auto club = "_" + std::to_string(user.club);
  auto hits = HitsOf(skill);
  auto casts = std::to_string(std::min(hits, MostCasts));
  if (skill.master->Type == SkillTypes::Extra) {
    look.MotionName = IsFromAfar(user) ? "ExtraCast" : "Extra";
    look.VfxAssetId = (IsFromAfar(user) ? "FinaleCast" : "Finale") + casts + club;
    if (!IsFromAfar(user)) look.CameraAssetId = "Finale";
  } else if (IsFromAfar(user)) {
    // A single target is thrown at, several stand in the same light.
    bool isThrown = hits == 1 && skill.master->DisplayTargetRange == DisplayTargetRanges::OnePawn;
    look.MotionName = isThrown ? "Throw" : "Cast";
    look.VfxAssetId = isThrown ? "Volley" + club : "Cast" + casts + club;
  } else {
    static const char *motions[] = {"Default", "Double", "Triple"}, *effects[] = {"Strike", "Double", "Triple"};
    // HitsOf gives at least 1, so the index starts at 0. Five hits give min(5, 3) - 1 = 2, the
    // last entry of both arrays; MostBlows must match their length.
    auto blows = std::min(hits, MostBlows) - 1;
    look.MotionName = motions[blows];
    look.VfxAssetId = effects[blows] + club;
    if (skill.master->DisplayTargetRange == DisplayTargetRanges::Column) look.MotionActionOverride = "SlideFromLeft";
  }
}

}  // namespace

// A value of zero or less still counts as one hit, on which the index in Attack relies.
int HitsOf(const Skill& skill) { return std::max(1, static_cast<int>(ValueOf(skill, "回数"))); }

// Reads the timing from the wording of the first description, so a change of that text can change
// when the skill answers. Skills that aren't passive have no timing.
opt<SkillTriggerTimings> TimingOf(const SkillMaster& skill) {
  if (skill.Type != SkillTypes::Passive) return {};
  std::string_view text = skill.DescriptionTemplates.front()->Template;
  if (text.starts_with("ターン終了時")) return SkillTriggerTimings::TurnEnd;
  if (text.find("攻撃する前") != text.npos) return SkillTriggerTimings::BeforeSkillUse;
  return SkillTriggerTimings::TurnStart;
}

SkillTargetGroupId LookIdOf(const Skill& skill, const Fighter& user) {
  i64 isOpponent = user.team == Teams::Enemy;
  // Skill 12 used by an enemy of club 3 gives (12 * 2 + 1) * 10 + 3 = 253; on the other team it
  // gives 243.
  return SkillTargetGroupId{(skill.master->Id * 2 + isOpponent) * Clubs + user.club};
}

SkillTargetGroupView LookOf(const Skill& skill, const Fighter& user) {
  bool isExtra = skill.master->Type == SkillTypes::Extra, isPassive = skill.master->Type == SkillTypes::Passive;
  SkillTargetGroupView look{.Id = LookIdOf(skill, user),
                            .ShowExtraSkillVfx = isExtra,
                            .VoiceAssetId = isExtra     ? "EXSkill"
                                            : isPassive ? "PassiveSkill1"
                                                        : "ActiveSkill1"};
  if (skill.master->Kind == SkillKinds::Attack) {
    Attack(look, skill, user);
  } else {
    look.VfxAssetId = HelpOf(skill);
    if (!isPassive) look.MotionName = isExtra ? "ExtraCast" : "Support";
  }
  // Expensive skills that are cast show the user's face across the screen. Only the player's students have such faces.
  if (user.team == Teams::Player && user.club <= 4 && skill.master->Type == SkillTypes::Active &&
      skill.master->ResourceCost > 1 && (look.MotionName == "Support" || look.MotionName == "Cast")) {
    look.CutInAssetId = "CutIn_" + std::to_string(user.club);
  }
  return look;
}

}  // namespace standin::contest
